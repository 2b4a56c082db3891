namespace Tarnwick.Game;

/// <summary>
/// The kinds of surfaces in a level, and what hits do to each: a sound, a mark and particles. What a thing is made of, it says itself or
/// its material does. Whoever hits something asks the static operations; they mean the table that began last. All effects are shared, so
/// that shooting for hours makes no new objects.
/// </summary>
public sealed partial class decalManager : Component
{
    /// <summary>Nothing is known about the surface.</summary>
    private const int Unknown = -1;

    /// <summary>A landscape, whose ground decides.</summary>
    private const int Terrain = -2;

    [Part] internal readonly impactSounds sounds = new();
    [Part] internal readonly impactMarks marks = new();
    [Part] internal readonly fallSounds falls = new();

    /// <summary>An entry's place is the number by which objects name their surface.</summary>
    public List<impactInfo> impactListInfo = [];

    /// <summary>The entry for things that say nothing, nor does their material. Without it, shots bring their own effects there.</summary>
    public string defaultSurfaceName = "";

    private static decalManager? findTable() => Scene.Current.Single<chosenTable>().Table.OrNull();

    /// <summary>The number of an object's surface: -1 when it has none, -2 for a landscape.</summary>
    public static int checkIfHasDecalImpact(SceneObject objectToCheck)
    {
        int told = objectToCheck.Get<decalTypeInformation>()?.impactDecalIndex
            ?? objectToCheck.Get<characterDamageReceiver>()?.getDecalImpactIndex()
            ?? objectToCheck.Get<vehicleDamageReceiver>()?.getDecalImpactIndex()
            ?? objectToCheck.Get<health>()?.impactDecalIndex
            ?? Unknown;
        return told != Unknown
            ? told : Landscape.Of(objectToCheck) != null ? Terrain : findTable()?.indexOf(surfaceNames.Find(objectToCheck)) ?? Unknown;
    }

    /// <summary>
    /// Sound, mark and particles of a shot that hits something now, where it is now. False when the table doesn't know the surface: the
    /// shot then uses its own.
    /// </summary>
    /// <param name="projectileRayDistance">How far ahead of the shot the surface may lie.</param>
    public static bool setImpactDecal(
        int impactIndex, SceneObject projectile, SceneObject objectToDamage, float projectileRayDistance, LayerMask layer) =>
        findTable()?.answer(impactIndex, projectile.Transform, objectToDamage, projectileRayDistance, layer) == true;

    /// <summary>Only the sound of something that hits the surface.</summary>
    public static void playImpact(SceneObject target, Vector3 place, float loudness)
    {
        if (findTable() is { } table && table.find(target, place) is { } surface)
        {
            table.sounds.play(surface, place, loudness);
        }
    }

    /// <summary>What lands there is heard by nobody.</summary>
    public static bool isSilent(SceneObject target, Vector3 place) => findTable()?.find(target, place) is { useNoise: false };

    /// <summary>A shot's own mark. Characters get none.</summary>
    public static void setScorch(Quaternion rotation, SceneObject scorch, RayHit hit, SceneObject collision)
    {
        if (collision.Get<characterDamageReceiver>() == null && findTable() is { } table)
        {
            table.marks.add(rotation, scorch, hit, 1f, table.fadeDecals ? table.fadeSpeed : 0f);
        }
    }

    /// <summary>Puts a shot's own sound object with the other effects.</summary>
    public static void setImpactSoundParent(SceneObject impactSound) => impactSound.Transform.SetParent(decalParent(), keepPose: true);

    /// <summary>The kind of ground that there is most of at a place; beyond the rim, that of the rim.</summary>
    public static int GetMainTexture(Vector3 position, Landscape terrain) => (int)terrain.GroundAt(position).Main;

    /// <summary>Whether impacts on this surface can be heard by others.</summary>
    public bool surfaceUseNoise(int surfaceIndex) =>
        surfaceIndex >= 0 && surfaceIndex < impactListInfo.Count && impactListInfo[surfaceIndex].useNoise;

    /// <summary>Holds effects that belong to nothing that moves.</summary>
    internal static Transform decalParent() => commonPlaces.Find(Scene.Current, "Decal Parent");

    /// <summary>The entry for a hit at this place; null where the table doesn't know the surface.</summary>
    internal impactInfo? find(SceneObject target, Vector3 place) => entryAt(checkIfHasDecalImpact(target), target, place);

    protected override void OnStart()
    {
        Scene.Single<chosenTable>().Table = this;
        falls.begin();
    }

    protected override void OnStep() => falls.listen();

    private int indexOf(string? name)
    {
        int index = name == null ? Unknown : impactListInfo.FindIndex(entry => entry.name == name);
        return index != Unknown ? index : impactListInfo.FindIndex(entry => entry.name == defaultSurfaceName);
    }

    private impactInfo? entryAt(int index, SceneObject target, Vector3 place)
    {
        if (index == Terrain && Landscape.Of(target) is { } terrain)
        {
            int ground = GetMainTexture(place, terrain);
            index = impactListInfo.FindIndex(entry => entry.checkTerrain && entry.terrainTextureIndex == ground);
        }

        return index >= 0 && index < impactListInfo.Count ? impactListInfo[index] : null;
    }

    private bool answer(int index, Transform shot, SceneObject target, float reach, LayerMask layers)
    {
        if (shallows.Find(shot, out RayHit splash) && find(splash.Object, splash.Point) is { } water)
        {
            sounds.play(water, splash.Point);
            emit(water, splash, shot);
            return true;
        }

        if (entryAt(index, target, shot.Position) is not { } surface)
        {
            return false;
        }

        sounds.play(surface, shot.Position);

        // Whom nothing hurts doesn't bleed, either.
        if (!applyDamage.isInvincible(target) && surfacePlace.FindEntry(shot, target, reach, layers, out RayHit hit))
        {
            if (surface.scorch.IsAlive())
            {
                marks.add(shot.Rotation, surface.scorch, hit, surface.scorchScale, surface.fadeScorch ? surface.timeToFade : 0f);
            }

            emit(surface, hit, shot);
        }

        return true;
    }

    private static void emit(impactInfo surface, RayHit hit, Transform shot)
    {
        if (surface.impactParticles.IsAlive())
        {
            particleEmitters.Emit(surface.impactParticles, decalParent(), hit.Point, hit.Normal, shot.Object);
        }
    }

    /// <summary>One kind of surface.</summary>
    public sealed class impactInfo
    {
        public string name = "";
        public AudioClip? impactSound;

        /// <summary>Others of the same kind, so that no two in a row sound alike.</summary>
        public List<AudioClip> moreImpactSounds = [];

        /// <summary>A template with <see cref="Marks"/>; its scale is the mark's size in metres.</summary>
        public SceneObject? scorch;
        public float scorchScale = 1f;
        public bool fadeScorch;

        /// <summary>Alpha a second.</summary>
        public float timeToFade;

        /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst is emitted.</summary>
        public SceneObject? impactParticles;

        /// <summary>The entry stands for a kind of ground of a landscape.</summary>
        public bool checkTerrain;

        /// <summary>The number of that <see cref="GroundKind"/>.</summary>
        public int terrainTextureIndex;

        /// <summary>Impacts can be heard by others.</summary>
        public bool useNoise = true;

        internal int lastSound = -1;
    }

    private sealed class chosenTable
    {
        public decalManager? Table { get; set; }
    }
}
