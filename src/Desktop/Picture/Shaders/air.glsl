// Haze and tone: what all that is drawn into the world ends with.
uniform vec3 uSunDirection;
uniform vec3 uSunLight;
uniform vec3 uHazeColour;
uniform float uHazeDensity;
uniform float uExposure;

// How much of its own colour the haze leaves to what is seen over this way.
float clearness(vec3 way)
{
    return exp2(-dot(way, way) * uHazeDensity * uHazeDensity);
}

vec3 toScreen(vec3 light)
{
    // A soft shoulder keeps bright colours from washing out, and what a lamp shines on from near keeps its edges: nothing ever gets quite white.
    // From three quarters on it bends once more, in the same fraction, since a division costs a processor much. The root stands in for the
    // display's curve.
    light = max(light * uExposure, 0.0);
    vec3 shown = light * (1.0 + light * 0.12), whole = 1.0 + light * 0.62, isBright = step(0.75 * whole, shown);
    return sqrt((shown - 0.5625 * isBright * whole) / (whole + isBright * (shown - 1.5 * whole)));
}
