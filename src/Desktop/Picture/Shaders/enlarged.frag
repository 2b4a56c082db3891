// A small picture on a larger place.
in vec2 vPlace;
uniform sampler2D uPicture;
uniform vec2 uPixel;
out vec4 oColour;

void main()
{
    // Beyond the middle of the last pixel, the other side would shine in.
    oColour = vec4(texture(uPicture, clamp(vPlace, uPixel * 0.5, 1.0 - (uPixel * 0.5))).rgb, 1.0);
}
