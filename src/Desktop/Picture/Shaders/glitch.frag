// A disturbed transmission: shifted rows, bands that jump up or down, colours that part.
in vec2 vPlace;
uniform sampler2D uPicture;
uniform sampler2D _DispTex;
uniform vec4 _Intensity;
uniform vec4 _ColorIntensity;
uniform vec4 filterRadius;
uniform vec4 direction;
uniform vec4 flip_up;
uniform vec4 flip_down;
uniform vec4 displace;
uniform vec4 scale;
out vec4 oColour;

void main()
{
    vec2 place = vPlace;
    if (place.y < flip_up.x)
    {
        place.y = flip_up.x - place.y;
    }

    if (place.y > flip_down.x)
    {
        place.y = 1.0 - (place.y - flip_down.x);
    }

    vec3 shift = texture(_DispTex, vec2(place.x * scale.x * 0.2, place.y * scale.x)).rgb;
    place.x += (shift.x - 0.5) * displace.x * _Intensity.x * 0.4;
    vec2 apart = direction.xy * filterRadius.x * 0.004;
    vec3 colour = texture(uPicture, place).rgb;
    colour.r = mix(colour.r, texture(uPicture, place + apart).r, min(1.0, abs(filterRadius.x)));
    colour.b = mix(colour.b, texture(uPicture, place - apart).b, min(1.0, abs(filterRadius.x)));
    oColour = vec4(colour, 1.0);
}
