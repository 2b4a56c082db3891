// A mesh in the world, once for each instance.
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aTexture;
layout(location = 3) in vec4 aColour;
layout(location = 4) in vec4 aRow0;
layout(location = 5) in vec4 aRow1;
layout(location = 6) in vec4 aRow2;
layout(location = 7) in vec4 aInstanceColour;
#ifdef SKINNED
layout(location = 8) in vec4 aJoints;
layout(location = 9) in vec4 aWeights;

// A row for each mesh, three texels for each bone; the instance tells the row.
uniform sampler2D uBones;
#endif

// For places as seen from the eye.
uniform mat4 uViewProjection;
uniform mat4 uSunView;
uniform vec3 uSunDirection;
uniform vec4 uTextureArea;
uniform vec3 uEye;
#ifdef OUTLINE
uniform float uOutlineWidth;

// In widths, towards the eye.
uniform float uOutlineNearer;
#endif

out vec3 vFromEye;
out vec3 vNormal;
out vec4 vColour;
out vec2 vTexture;
out vec3 vSun;

void main()
{
    vec4 row0 = aRow0, row1 = aRow1, row2 = aRow2;
#ifdef SKINNED
    // Bones lead straight into the world.
    int mesh = int(aRow0.x);
    row0 = row1 = row2 = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        int bone = int(aJoints[i]) * 3;
        row0 += texelFetch(uBones, ivec2(bone, mesh), 0) * aWeights[i];
        row1 += texelFetch(uBones, ivec2(bone + 1, mesh), 0) * aWeights[i];
        row2 += texelFetch(uBones, ivec2(bone + 2, mesh), 0) * aWeights[i];
    }
#endif
    vec4 position = vec4(aPosition, 1.0);
    vec3 world = vec3(dot(row0, position), dot(row1, position), dot(row2, position));
    vFromEye = world - uEye;

    // The cross products of the rows turn normals rightly under any scale.
    vNormal = normalize(vec3(
        dot(cross(row1.xyz, row2.xyz), aNormal), dot(cross(row2.xyz, row0.xyz), aNormal), dot(cross(row0.xyz, row1.xyz), aNormal)));
    vColour = aColour * aInstanceColour;
#ifdef SKINNED
    // Behind the 96 bones lie the colours of skin, hair and clothes. A figure without a texture says there which one is meant.
    vColour.rgb *= texelFetch(uBones, ivec2(288 + clamp(int(aTexture.x), 0, 3), mesh), 0).rgb;
#endif

#ifdef WAYS
    vTexture = aTexture;
#elif defined(SHORES)
    vTexture = world.xz * uTextureArea.xy + uTextureArea.zw;
#else
    vTexture = aTexture * uTextureArea.xy + uTextureArea.zw;
#endif

    // Read the shadow a little off the surface, the more the flatter the sun strikes it: else it would shade itself in stripes.
    float slant = 1.0 - max(dot(vNormal, uSunDirection), 0.0);

    // What is held before the eyes takes none from the head behind them: so near, it would be a few large patches that jump.
    float held = clamp(3.0 - 3.0 * length(vFromEye), 0.0, 1.0);
    vSun = (uSunView * vec4(world + vNormal * (0.02 + 0.1 * slant) + uSunDirection * (0.8 * held), 1.0)).xyz;
    gl_Position = uViewProjection * vec4(vFromEye, 1.0);
#ifdef OUTLINE
    // Grows with the distance, so that the line stays visible from afar.
    float width = uOutlineWidth * max(1.0, gl_Position.w * 0.12);
    vec3 edge = vFromEye + vNormal * width;

    // It looks the same there.
    gl_Position = uViewProjection * vec4(edge - normalize(edge) * width * uOutlineNearer, 1.0);
#endif
#ifdef DECAL
    gl_Position.z -= 0.0004 * gl_Position.w;
#endif
}
