// Smooths jagged edges: where neighbours differ, the picture is blurred a little along the edge.
in vec2 vPlace;
uniform sampler2D uPicture;
uniform vec2 uPixel;
out vec4 oColour;

float brightness(vec3 colour)
{
    return dot(colour, vec3(0.3, 0.59, 0.11));
}

void main()
{
    ivec2 pixel = ivec2(vPlace / uPixel);
    vec3 centre = texelFetch(uPicture, pixel, 0).rgb;
    float own = brightness(centre);
    float left = brightness(texelFetch(uPicture, pixel - ivec2(1, 0), 0).rgb);
    float right = brightness(texelFetch(uPicture, pixel + ivec2(1, 0), 0).rgb);
    float below = brightness(texelFetch(uPicture, pixel - ivec2(0, 1), 0).rgb);
    float above = brightness(texelFetch(uPicture, pixel + ivec2(0, 1), 0).rgb);
    float darkest = min(own, min(min(left, right), min(below, above)));
    float brightest = max(own, max(max(left, right), max(below, above)));
    oColour = vec4(centre, 1.0);
    if (brightest - darkest > max(0.04, brightest * 0.1))
    {
        vec2 rise = vec2(right - left, above - below);
        vec2 along = vec2(-rise.y, rise.x) / max(length(rise), 0.001) * uPixel;
        vec3 near = texture(uPicture, vPlace + along * 0.6).rgb + texture(uPicture, vPlace - along * 0.6).rgb;
        vec3 far = texture(uPicture, vPlace + along * 1.6).rgb + texture(uPicture, vPlace - along * 1.6).rgb;
        oColour.rgb = centre * 0.2 + near * 0.25 + far * 0.15;
    }
}
