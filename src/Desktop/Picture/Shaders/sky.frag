in vec3 vDirection;
uniform vec3 uSkyColour;
uniform vec3 uGroundColour;
uniform sampler2D uCloudHills;
uniform float uClouds;
uniform vec2 uWind;
out vec4 oColour;

void main()
{
    vec3 direction = normalize(vDirection);
    float height = direction.y;
    vec3 colour = mix(uHazeColour, uGroundColour, clamp(-height * 1.2, 0.0, 0.5));
    if (height > 0.0)
    {
        colour = mix(uHazeColour, uSkyColour, 1.0 - exp2(-height * 4.0));
        float hills = texture(uCloudHills, direction.xz / (height + 0.3) * 0.35 + uWind).r;
        float edge = 0.95 - 0.8 * uClouds;
        float cloud = smoothstep(edge, edge + 0.35, hills) * smoothstep(0.02, 0.3, height);
        colour = mix(colour, uHazeColour * 1.3, cloud * 0.9);
    }

    // A wide warm glow and a small disc.
    float sun = max(dot(direction, uSunDirection), 0.0);
    float near = sun * sun * sun;
    near *= near * near;

    // To the 24th by hand: a general power costs a processor more than all the rest here.
    float nearest = near * near * near;
    nearest *= nearest;
    nearest *= nearest;
    nearest *= nearest;
    colour += uSunLight * (0.09 * near + 0.25 * nearest + 3.0 * smoothstep(0.9993, 0.9996, sun));
    oColour = vec4(toScreen(colour), 1.0);
}
