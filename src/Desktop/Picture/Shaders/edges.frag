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
    vec3 left = texelFetch(uPicture, pixel - ivec2(1, 0), 0).rgb;
    vec3 right = texelFetch(uPicture, pixel + ivec2(1, 0), 0).rgb;
    vec3 below = texelFetch(uPicture, pixel - ivec2(0, 1), 0).rgb;
    vec3 above = texelFetch(uPicture, pixel + ivec2(0, 1), 0).rgb;

    // The steeper the picture rises to one side, the more the neighbours on the other two sides count.
    vec2 rise = vec2(brightness(right - left), brightness(above - below));
    vec2 share = rise * rise;
    float strength = share.x + share.y;
    vec3 along = ((left + right) * share.y + (below + above) * share.x) / (2.0 * strength + 0.00001);
    oColour = vec4(mix(centre, along, 0.6 * smoothstep(0.002, 0.02, strength)), 1.0);
}
