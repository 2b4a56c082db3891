#version 330
// A picture with round corners, in the library's own flat drawing.
in vec2 fragTexCoord;
in vec4 fragColor;
uniform sampler2D texture0;

// Width and height, and the corners' radius.
uniform vec3 uShape;

// The part of the texture that fills the area: where it begins, and its size.
uniform vec4 uPart;
out vec4 oColour;

void main()
{
    vec2 beyond = abs((fragTexCoord - uPart.xy) / uPart.zw - 0.5) * uShape.xy - uShape.xy * 0.5 + uShape.z;
    float outside = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - uShape.z;
    float covered = clamp(0.5 - outside / max(fwidth(outside), 1e-4), 0.0, 1.0);
    oColour = texture(texture0, fragTexCoord) * fragColor * vec4(1.0, 1.0, 1.0, covered);
}
