// Haze and tone: what all that is drawn into the world ends with.
uniform vec3 uEye;
uniform vec3 uSunDirection;
uniform vec3 uSunLight;
uniform vec3 uHazeColour;
uniform float uHazeDensity;
uniform float uExposure;

// How much of a place's own colour the haze leaves.
float clearness(vec3 world)
{
    vec3 way = world - uEye;
    return exp2(-dot(way, way) * uHazeDensity * uHazeDensity);
}

vec3 toScreen(vec3 light)
{
    // A soft shoulder keeps bright colours from washing out; the root stands in for the display's curve.
    light *= uExposure;
    return sqrt(clamp(light * (1.0 + light * 0.12) / (1.0 + light * 0.62), 0.0, 1.0));
}
