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
    // A soft shoulder keeps bright colours from washing out, and what a lamp shines on from near keeps its edges: nothing ever gets quite white.
    // The root stands in for the display's curve.
    light = max(light * uExposure, 0.0);
    vec3 shown = light * (1.0 + light * 0.12) / (1.0 + light * 0.62);
    vec3 bright = max(shown - 0.75, 0.0);
    return sqrt(shown - bright + 0.25 * bright / (bright + 0.25));
}
