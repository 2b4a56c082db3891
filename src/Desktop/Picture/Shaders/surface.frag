in vec3 vFromEye;
in vec3 vNormal;
in vec4 vColour;
in vec2 vTexture;
in vec3 vSun;

// Let them be few: a processor that paints gathers each number anew for every sixteen pixels, which takes it longer than most sums.
uniform sampler2D uTexture;
uniform sampler2DShadow uShadow;
uniform vec3 uCoarseOffset;
uniform vec3 uSkyLight;
uniform vec3 uGroundLight;
uniform vec3 uGlow;
#ifdef WATER
uniform vec3 uSkyColour;
uniform float uTime;
#endif
#ifdef WAYS
uniform vec3 uWayColour;
#endif
#ifdef OUTLINE
uniform vec3 uOutlineColour;
#endif
#ifdef DISSOLVE
uniform sampler2D uDissolveTexture;
uniform float uDissolveAmount;
uniform vec4 uDissolveColour;
#endif
#ifdef LAMPS
uniform vec4 uLamps[LAMPS * 2];
#endif
#ifdef SPOTS
uniform vec4 uCones[LAMPS / 2];
#endif
#ifdef STOREYS
uniform vec4 uStoreys[LAMPS];
#endif
#ifdef SUNKEN
uniform mat4 uSunView;
uniform float uWaterLevel;
#endif
#ifdef INDOORS
uniform vec4 uRooms[ROOMS_OF_ONE * 2];
#endif
#ifdef OPENING
uniform vec4 uSubject;
uniform float uLeastPlain;
#endif
uniform float uRoughness;
#ifdef WORLDTEXTURED
uniform vec4 uTextureArea;
#endif
#if defined(WATER) || defined(WORLDTEXTURED)
uniform vec3 uEye;
#endif

out vec4 oColour;

float readShadow(vec3 place)
{
#ifdef WATER
    // Waves blur the edges of shadows anyway.
    return texture(uShadow, place);
#else
    // Four smoothed samples, weighted so that a square of three by three texels moves evenly over the map: edges have no steps.
    vec2 size = vec2(textureSize(uShadow, 0)), at = place.xy * size + 0.5, texel = floor(at), part = at - texel;
    vec2 before = 3.0 - 2.0 * part, after = 1.0 + 2.0 * part;
    vec2 first = (texel + (2.0 - part) / before - 1.5) / size, second = (texel + part / after + 0.5) / size;
    return (before.x * before.y * texture(uShadow, vec3(first, place.z)) + after.x * after.y * texture(uShadow, vec3(second, place.z))
        + after.x * before.y * texture(uShadow, vec3(second.x, first.y, place.z))
        + before.x * after.y * texture(uShadow, vec3(first.x, second.y, place.z))) / 16.0;
#endif
}

// The light at a place of the map. What floats, and dips into the water a little, shades that, not the ground below it once more.
float readLight(vec3 place, float depthScale)
{
#ifdef SUNKEN
    float below = uWaterLevel - vFromEye.y, share = clamp(below / 0.7, 0.0, 1.0), lit = share, weight = 1.0;
    int rounds = below > 0.0 ? 2 : 1;
    float toSurface = max(below - 0.7, 0.0) / max(uSunDirection.y, 0.1);
    float nearer = (uSunView * vec4(uSunDirection, 0.0)).z * toSurface * depthScale;
    int i = 0;
    do
    {
        lit += weight * readShadow(place);
        place.z += nearer;
        weight = -share;
    }
    while (++i < rounds);

    return lit;
#else
    return readShadow(place);
#endif
}

float sunReaching()
{
    // Near the camera the fine map, else the coarse one above it, whose shadows fade out towards its border: beyond that all is lit. Only in
    // the narrow strip where one passes into the other are both read.
    vec3 near = vSun, far = vSun * COARSE_SCALE + uCoarseOffset;
    vec2 fromNear = abs(near.xy - 0.5), fromFar = abs(far.xy - 0.5);
    float toFar = clamp((max(fromNear.x, fromNear.y) - 0.43) / 0.065, 0.0, 1.0);
    float beyond = clamp((max(fromFar.x, fromFar.y) - 0.35) * 7.0, 0.0, 1.0);

    // Under a low sun the map reaches far along its rays: a ridge would stain the mountains behind it, and only where the map lies.
    beyond = max(beyond, clamp(length(vFromEye) * 0.01 - 2.0, 0.0, 1.0));

    // Far along the sun's rays, ground is seen in a simpler form than the one that shades it: a little behind that still counts as lit.
    near = vec3(near.x, near.y * FINE_HEIGHT, near.z - 0.02 * max(abs(near.z - 0.5) - 0.15, 0.0));
    far = vec3(far.x * COARSE_WIDTH, FINE_HEIGHT + far.y * (1.0 - FINE_HEIGHT), max(fromFar.x, fromFar.y) > 0.495 ? 0.0 : far.z);
#ifdef WATER
    float spread = 0.0;
#else
    // Right before the eye each texel is as large as a hand: four readings side by side leave a soft edge there instead of stairs.
    float spread = clamp(3.0 - 2.0 * length(vFromEye), 0.0, 1.0);
#endif

    // What only few pixels need is a further round: where a processor paints, both sides of a branch are run for every pixel, but a loop
    // ends as soon as no pixel nearby goes on. The question stands at its end, since each round that has begun is run to its end.
    int rounds = spread > 0.0 ? 4 : toFar > 0.0 && toFar < 1.0 ? 2 : 1;
    float lit = 0.0;
    int i = 0;
    do
    {
        bool isFar = spread == 0.0 && (toFar >= 1.0 || i == 1);
        vec3 place = isFar ? far : near;
        place += spread * vec3(1.33 * (vec2(i & 1, i >> 1) * 2.0 - 1.0) / vec2(textureSize(uShadow, 0)), -0.00015);
        float weight = spread > 0.0 ? 0.25 : isFar ? toFar : 1.0 - toFar;
        lit += weight * readLight(place, isFar ? COARSE_SCALE.z : 1.0);
    }
    while (++i < rounds);

    return mix(lit, 1.0, beyond);
}

#ifdef LAMPS
vec3 lightOf(int lamp, vec3 normal)
{
    vec4 place = uLamps[lamp * 2];
    vec3 way = place.xyz - vFromEye;
    float square = dot(way, way), fade = max(1.0 - square * place.w, 0.0);
#ifdef STOREYS
    fade *= clamp(uStoreys[lamp].y - abs(vFromEye.y - uStoreys[lamp].x) * uStoreys[lamp].z, 0.0, 1.0);
#endif
    return uLamps[lamp * 2 + 1].rgb * (fade * fade * max(dot(normal, way), 0.0) * inversesqrt(square + 0.000001));
}
#endif

#ifdef SPOTS
// Spots open along their cone; for lamps that shine to all sides the cone is everywhere.
float coneOf(int lamp)
{
    vec3 way = uLamps[lamp * 2].xyz - vFromEye;
    float inside = clamp(uCones[lamp].w - dot(way, uCones[lamp].xyz) * inversesqrt(dot(way, way) + 0.000001), 0.0, 1.0);
    return inside * inside;
}
#endif

#ifdef INDOORS
// How much of the sky's light is left in a room, and how much of all light near its edges: a wall dims what meets it, not itself.
vec2 leftIn(int room, vec3 normal)
{
    vec4 middle = uRooms[room * 2], reach = uRooms[room * 2 + 1];
    vec3 apart = reach.xyz - abs(vFromEye - middle.xyz);
    float isInside = step(0.0, min(apart.x, min(apart.y, apart.z)));
    vec3 near = max(1.0 - apart * 0.4, 0.0);
    near = 1.0 - middle.w * isInside * near * near * (1.0 - abs(normal));
    return vec2(1.0 - reach.w * isInside, near.x * near.y * near.z);
}
#endif

#ifdef WORLDTEXTURED
// Laid out in the world, so that neighbours continue each other's pattern, and seen from the side on which a slope is steepest.
vec2 placeInWorld()
{
    vec3 facing = abs(vNormal), world = uEye + vFromEye;
    vec2 place = facing.y > max(facing.x, facing.z) ? world.xz : facing.x > facing.z ? world.zy : world.xy;
    return vec2(place.x, -place.y) * uTextureArea.xy + uTextureArea.zw;
}
#endif

void main()
{
    vec3 colour = vColour.rgb;
    float alpha = vColour.a;
#ifdef DISSOLVE
    float left = texture(uDissolveTexture, vTexture).r - uDissolveAmount * 1.02 + 0.01;
    if (left < 0.0)
    {
        discard;
    }
#endif
#ifdef TEXTURED
#ifdef WORLDTEXTURED
    vec4 texel = texture(uTexture, placeInWorld());
#else
    vec4 texel = texture(uTexture, vTexture);
#endif
#endif
#ifdef WAYS
    // The blades of the texture fray the edges. What is painted here, "Roadway" in the engine tells to feet and wheels.
    vec2 way = vec2(abs(vTexture.x), vTexture.y);
#ifdef TEXTURED
    way += 4.0 * (texel.g - 0.88);
#endif
    float rut = way.x - 0.85;
    float earth = clamp(0.5 - 4.0 * way.y, 0.0, 1.0) * (1.0 - clamp(8.0 * alpha - 5.2 - 5.0 * way.x, 0.0, 1.0));
    colour = mix(colour, uWayColour * (1.0 - max(1.2 * alpha - 0.78, 0.0) * max(1.0 - 10.0 * rut * rut, 0.0)), earth);
    alpha = 1.0;
#endif
#ifdef TEXTURED
    colour *= texel.rgb * texel.rgb;
    alpha *= texel.a;
#endif
#ifdef SUNKEN
    // Waves keep a strip of the shore wet. On flats they are lower, or it would be metres wide.
    float above = vFromEye.y - uWaterLevel;
#ifdef WORLDTEXTURED
    vec2 along = uEye.xz + vFromEye.xz;
    float height = 0.015 * clamp(length(vNormal.xz) * 16.0, 0.1, 1.0);
    above += height * (sin(along.x * 1.9 + sin(along.y * 0.8)) + sin(along.y * 2.3 + along.x * 0.7));
#endif
    colour *= 1.0 - 0.4 * clamp(1.0 - above * 4.0, 0.0, 1.0) * clamp(1.0 + above * 3.0, 0.0, 1.0);

    // No grass grows below: mud.
    colour = mix(colour, dot(colour, vec3(0.4)) * vec3(1.1, 0.95, 0.66), clamp(-3.0 * above, 0.0, 0.8));
#endif
#ifdef LIT
    vec3 normal = normalize(vNormal);
#ifdef DISSOLVE
    // Fronts run clockwise here, which the card takes for backs.
    normal = gl_FrontFacing ? -normal : normal;
#endif
#ifdef WATER
    float away = length(vFromEye);
    vec2 world = uEye.xz + vFromEye.xz;

    // Slow waves across each other, bent so that no pattern shows, and calmer from afar, where they would flicker.
    vec2 place = world + 0.7 * sin(world.yx * 0.37 + uTime * 0.2);
    vec3 waves = vec3(dot(place, vec2(1.9, 0.7)), dot(place, vec2(-0.8, 2.3)), dot(place, vec2(3.1, -2.6)));
    vec3 swell = cos(waves + uTime * vec3(1.1, 1.4, 2.1));
    waves = swell * vec3(0.05, 0.045, 0.03) / (1.0 + 0.12 * away);
    normal = normalize(normal + vec3(waves.x - waves.y * 0.4 + waves.z, 0.0, waves.x * 0.4 + waves.y - waves.z));
#endif
    float facing = dot(normal, uSunDirection);
    float reaching = sunReaching();
#ifdef WATER
    // Who wades has the surface below his chin, where texels of his own shadow would be as large as plates.
    reaching = mix(1.0, reaching, clamp(away - 0.6, 0.0, 1.0));
#endif
    float sun = max(facing, 0.0) * reaching;
    vec3 light = mix(uGroundLight, uSkyLight, normal.y * 0.5 + 0.5);
#ifdef INDOORS
    vec2 indoors = leftIn(0, normal) * leftIn(1, normal);
    light *= indoors.x;
#endif
#ifdef WATER
    // Most of what water shows is the sky, which no shadow darkens.
    light += uSunLight * mix(max(facing, 0.0), sun, 0.3);
#else
    light += uSunLight * sun;
#endif
#ifdef LAMPS
    light += LIGHT_OF_LAMPS;
#endif
#ifdef INDOORS
    light *= indoors.y;
#endif
    colour *= light;
#ifdef WATER
    vec3 toWater = normalize(vFromEye);
    vec3 mirrored = reflect(toWater, normal);
    float glancing = 1.0 - max(-dot(toWater, normal), 0.0);
    float mirror = 0.05 + 0.75 * glancing * glancing * glancing;
#ifdef SHORES
    // Clear where it is shallow; where it ends there is neither colour nor sky.
    float depth = abs(uEye.y + vFromEye.y - texture(uTexture, vTexture).r);
    alpha *= 1.0 - exp2(-1.5 * depth);
    mirror *= min(12.0 * depth, 1.0);
#endif
    vec3 sky = mix(uHazeColour, uSkyColour, 1.0 - exp2(-max(mirrored.y, 0.0) * 4.0));

    // Small waves break the sun into sparks: on large ones alone it would lie as one white plate. Each slope leans its own way, else the
    // sparks would stand in rows.
    vec3 ripples = vec3(dot(place, vec2(19.1, 8.3)), dot(place, vec2(-13.7, 23.9)), dot(place, vec2(34.9, -3.4)));
    ripples += 5.0 * swell.yzx + uTime * vec3(2.3, 3.1, 4.3);
    vec2 slope = ripples.xy * 0.3183 + 0.5;
    vec2 chance = fract(floor(slope) * vec2(0.1031, 0.1137));
    chance += dot(chance, chance.yx + 33.33);
    chance = fract((chance.x + chance.y) * chance) - 0.5;
    float bend = smoothstep(1.0, 10.0, away);
    ripples = (sin(ripples) * bend + vec3(chance * (4.8 - 2.4 * bend), 0.0)) / (1.0 + 0.1 * away);
    vec3 sparkling = normalize(normal + 0.14 * vec3(ripples.x + ripples.z * 0.4, 0.0, ripples.y - ripples.z * 0.4));

    // From nearby a whole slope would be one white shard: there it is flat, and only a spot on it shines, which looks as small as from
    // afar, fades out before the slope ends, and is gone right before the eye.
    slope = fract(slope) - 0.5;
    vec2 toEdge = 1.0 - 4.0 * slope * slope, fromMiddle = (slope - 0.5 * chance) / (0.1 * away + 0.01);
    float spark = min(3.0 * toEdge.x * toEdge.y, 1.0) * max(1.0 - dot(fromMiddle, fromMiddle), 0.0) * smoothstep(0.3, 1.2, away);

    // To the 288th by hand, which costs a processor far less than a general power.
    float glint = max(dot(reflect(toWater, sparkling), uSunDirection), 0.0);
    glint *= glint;
    glint *= glint;
    glint *= glint;
    glint *= glint;
    glint *= glint;
    float sharper = glint * glint;
    sharper *= sharper;
    sharper *= sharper;
    alpha = mix(alpha, 1.0, mirror);
    colour = mix(colour, sky, mirror / max(alpha, 0.01)) + uSunLight * (2.0 * sun * spark * glint * sharper);
#elif defined(SHINY)
    vec3 toEye = normalize(-vFromEye);
    float shine = max(dot(normal, normalize(toEye + uSunDirection)), 0.0);
    float sharpness = exp2(10.0 * (1.0 - uRoughness) + 1.0);
    colour += uSunLight * (sun * pow(shine, sharpness) * (sharpness + 8.0) * 0.005);
    float edge = 1.0 - max(dot(normal, toEye), 0.0);
    colour += uSkyLight * (edge * edge * edge * 0.5 * (1.0 - uRoughness));
#endif
#endif
#ifdef DISSOLVE
    colour += uDissolveColour.rgb * uDissolveColour.a * (1.0 - smoothstep(0.0, 0.06, left)) * min(1.0, uDissolveAmount * 20.0);
#endif
#ifdef OUTLINE
    colour = uOutlineColour;
#endif
    colour += uGlow;
#ifdef OPENING
    // Whole beside whom it hides, and gone right before the eye, where it would be a veil over the picture: a trunk down to its foot.
    float beside = length(cross(normalize(vFromEye), uSubject.xyz)) / uSubject.w;
    float whole = mix(1.0, smoothstep(1.0, 4.0, length(vFromEye.xz)), min((1.0 - alpha) * 1.2, 1.0));
    alpha = mix(alpha, 1.0, smoothstep(0.5, 1.5, beside)) * whole;
    if (min(whole, alpha * 2.0) < uLeastPlain)
        discard;
#endif
    alpha = clamp(alpha, 0.0, 1.0);
#ifdef LIT
    colour = max(mix(vec3(dot(colour, vec3(0.3, 0.59, 0.11))), colour, 1.07), 0.0);
    oColour = vec4(toScreen(mix(uHazeColour, colour, clearness(vFromEye))), alpha);
#elif defined(ADDITIVE)
    // Light is added, but dims what lies behind a little: else a bright wall would swallow its colour.
    vec3 shine = sqrt(clamp(colour, 0.0, 1.0)) * clearness(vFromEye) * alpha;
    oColour = vec4(shine, 0.6 * max(shine.r, max(shine.g, shine.b)));
#else
    // Shows the very colours it was given.
    oColour = vec4(mix(toScreen(uHazeColour), sqrt(clamp(colour, 0.0, 1.0)), clearness(vFromEye)), alpha);
#endif
}
