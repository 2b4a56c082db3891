in vec3 vDirection;
uniform vec3 uSkyColour;
uniform vec3 uGroundColour;
uniform vec3 uSunDirection;
uniform vec3 uSunLight;
out vec4 oColour;

void main()
{
    vec3 direction = normalize(vDirection);
    float height = direction.y;
    vec3 colour = height > 0.0
        ? mix(uHazeColour, uSkyColour, 1.0 - exp2(-height * 5.0))
        : mix(uHazeColour, uGroundColour, 1.0 - exp2(height * 9.0));
    float sun = max(dot(direction, uSunDirection), 0.0);
    float glow = sun * sun;
    glow *= glow;
    glow *= glow;
    colour += uSunLight * (0.05 * glow * glow + 4.0 * smoothstep(0.9994, 0.9997, sun));
    oColour = vec4(toScreen(colour), 1.0);
}
