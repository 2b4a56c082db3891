in vec3 vWorld;
in vec3 vNormal;
in vec4 vColour;
in vec2 vTexture;
in vec3 vSun;

uniform sampler2D uTexture;
uniform sampler2DShadow uShadow;
uniform vec3 uSunDirection;
uniform vec3 uSunLight;
uniform vec3 uSkyLight;
uniform vec3 uGroundLight;
uniform vec3 uGlow;
uniform float uRoughness;

out vec4 oColour;

float sunReaching(vec3 place)
{
    // Beyond the map all is lit.
    if (max(max(abs(place.x - 0.5), abs(place.y - 0.5)), place.z - 0.5) >= 0.499)
    {
        return 1.0;
    }

    vec2 texel = vec2(SHADOW_TEXEL);
    return 0.25 * (texture(uShadow, place + vec3(-0.75, -0.25, 0.0) * texel.xyx)
        + texture(uShadow, place + vec3(0.25, -0.75, 0.0) * texel.xyx)
        + texture(uShadow, place + vec3(0.75, 0.25, 0.0) * texel.xyx)
        + texture(uShadow, place + vec3(-0.25, 0.75, 0.0) * texel.xyx));
}

void main()
{
    vec3 colour = vColour.rgb;
    float alpha = vColour.a;
#ifdef TEXTURED
    vec4 texel = texture(uTexture, vTexture);
    colour *= texel.rgb * texel.rgb;
    alpha *= texel.a;
#endif
#ifdef LIT
    vec3 normal = normalize(vNormal);
    float facing = dot(normal, uSunDirection);
    float sun = facing > 0.0 ? facing * sunReaching(vSun) : 0.0;
    vec3 light = mix(uGroundLight, uSkyLight, normal.y * 0.5 + 0.5) + uSunLight * sun;
    colour *= light;
#ifdef SHINY
    vec3 toEye = normalize(uEye - vWorld);
    float shine = max(dot(normal, normalize(toEye + uSunDirection)), 0.0);
    float sharpness = exp2(10.0 * (1.0 - uRoughness) + 1.0);
    colour += uSunLight * (sun * pow(shine, sharpness) * (sharpness + 8.0) * 0.005);
    float edge = 1.0 - max(dot(normal, toEye), 0.0);
    colour += uSkyLight * (edge * edge * edge * 0.5 * (1.0 - uRoughness));
#endif
#endif
    colour = seenThroughAir(colour + uGlow, vWorld);
    oColour = vec4(toScreen(colour), clamp(alpha, 0.0, 1.0));
}
