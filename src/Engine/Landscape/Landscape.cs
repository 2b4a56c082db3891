using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Rolling ground with plateaus, hollows and ways, to see and to walk on. Its object stands in the middle, at height 0.
/// </summary>
[Order(-200)]
public sealed class Landscape : Component
{
    private LandscapeForm? form;
    private LandscapeGround? ground;
    private MeshCollider? solid;

    /// <summary>Width and depth.</summary>
    public Vector2 Size { get; set; } = new(100f, 100f);

    /// <summary>Length of a triangle's side: smaller is smoother and costs more.</summary>
    public float Cell { get; set; } = 1f;

    /// <summary>Height of the gentle waves that keep flat ground from looking flat.</summary>
    public float Waves { get; set; } = 0.3f;

    /// <summary>How high the ground rises towards its edges, as a valley does.</summary>
    public float Rim { get; set; }

    /// <summary>Over how many metres it rises to the rim.</summary>
    public float RimWidth { get; set; } = 20f;

    /// <summary>How ragged the rim is, 0..1.</summary>
    public float RimRaggedness { get; set; } = 0.4f;

    /// <summary>Ground below this height is sand.</summary>
    public float Shore { get; set; } = -1000f;

    public Colour Grass { get; set; } = new(0.5f, 0.66f, 0.3f);

    /// <summary>Patches among the grass.</summary>
    public Colour DryGrass { get; set; } = new(0.68f, 0.74f, 0.36f);

    public Colour Rock { get; set; } = new(0.62f, 0.58f, 0.54f);

    public Colour Sand { get; set; } = new(0.87f, 0.79f, 0.61f);

    /// <summary>What water left in patches on sand that lies well below the shore; null leaves it clean.</summary>
    public Colour? Silt { get; set; }

    public Colour Earth { get; set; } = new(0.82f, 0.71f, 0.54f);

    /// <summary>Plateaus and hollows. Later ones lie over earlier ones.</summary>
    public List<Place> Places { get; } = [];

    /// <summary>Trodden paths. They lie over the places.</summary>
    public List<Way> Ways { get; } = [];

    /// <summary>Multiplied with the colours above.</summary>
    public Material? Material { get; set; }

    /// <summary>Tufts of short grass on a square metre near whoever looks; 0 has none.</summary>
    [Within(0, 100)] public float GrassDensity { get; set; } = 5f;

    /// <summary>Off for far hills that nobody reaches.</summary>
    public bool IsSolid { get; set; } = true;

    /// <summary>
    /// What is barely too steep to walk up, between 42° and 57°, is made gentler. Off where such banks shall keep vehicles on their way.
    /// </summary>
    public bool HasFairBanks { get; set; } = true;

    /// <summary>How low it lies; null for far hills that nobody reaches.</summary>
    internal GroundRelief? Relief => ground?.Relief;

    /// <inheritdoc cref="Relief"/>
    internal GroundSurface? Face => ground?.Surface;

    private LandscapeForm Form => form ??= new LandscapeForm(this);

    /// <summary>Height of the ground above the object's own.</summary>
    public float HeightAt(float x, float z) => Form.HeightAt(x, z, out _);

    /// <summary>0 on grass, 1 on a trodden path.</summary>
    public float WayAt(float x, float z)
    {
        Form.HeightAt(x, z, out float way);
        return way;
    }

    /// <summary>How a path really runs between its points.</summary>
    public static IReadOnlyList<Vector3> CourseOf(Way way) => new LandscapeTrack(way).Course;

    /// <summary>What the ground is made of at a place of the world; beyond the rim, what it is made of there.</summary>
    public GroundMix GroundAt(Vector3 position)
    {
        Vector3 own = Transform.ToLocalPoint(position);
        Vector2 half = Size * 0.5f;
        return Form.MixAt(Math.Clamp(own.X, -half.X, half.X), Math.Clamp(own.Z, -half.Y, half.Y));
    }

    /// <summary>Whether grass grows at a place of the world, and how high and in which colour the ground lies there.</summary>
    /// <param name="headroom">How far above the ground nothing may stand.</param>
    internal bool FindGrass(Vector3 position, float headroom, out Vector3 ground, out Colour colour)
    {
        Vector3 own = Transform.ToLocalPoint(position);
        ground = default;
        colour = default;
        if (MathF.Abs(own.X) > Size.X * 0.5f || MathF.Abs(own.Z) > Size.Y * 0.5f)
        {
            return false;
        }

        float height = HeightAt(own.X, own.Z);
        Vector3 above = Transform.ToWorldPoint(own with { Y = height + headroom });
        if (!Physics.RayCast(above, -Vector3.UnitY, out RayHit hit, headroom * 2f) || Of(hit.Object) != this)
        {
            return false;
        }

        ground = hit.Point;
        own.Y = height;
        colour = Form.ColourAt(own, hit.Normal.Y);
        return Form.MixAt(own, hit.Normal.Y).Grass > 0.75f;
    }

    /// <summary>Whether a place of the world lies where the edge of a road or path frays out.</summary>
    internal bool IsBesideWay(Vector3 position)
    {
        Vector3 own = Transform.ToLocalPoint(position);
        return Form.RoadwayAt(own.X, own.Z).Edge is > 0f and < 0.9f;
    }

    /// <summary>Whether a place of the world lies above this ground, and not beside or under it.</summary>
    internal bool IsBelow(Vector3 position)
    {
        Vector3 own = position - Transform.Position;
        return Relief != null && Transform.Rotation.IsIdentity && Transform.Scale == Vector3.One
            && MathF.Abs(own.X) < Size.X * 0.5f && MathF.Abs(own.Z) < Size.Y * 0.5f && own.Y > HeightAt(own.X, own.Z);
    }

    /// <summary>
    /// Metres between a place of the world and the face of the ground above or below it, negative inside the ground; false beyond the edge.
    /// </summary>
    internal bool FindHeight(Vector3 place, out float height, out Vector3 face)
    {
        height = 0f;
        face = default;
        if (Face is not { } surface || !surface.Find(Transform.ToLocalPoint(place), out Vector3 a, out Vector3 b, out Vector3 c))
        {
            return false;
        }

        a = Transform.ToWorldPoint(a);
        face = Vector3.Cross(Transform.ToWorldPoint(b) - a, Transform.ToWorldPoint(c) - a).Normalized();
        height = Vector3.Dot(place - a, face);
        return true;
    }

    internal bool IsSolidFor(Collider other) => solid is { Home: not null, IsTrigger: false } && !solid.Ignores(other);

    /// <summary>The landscape that an object, such as one that a ray hit, is the ground of; or null.</summary>
    public static Landscape? Of(SceneObject ground) => ground.Get<Landscape>() ?? ground.Transform.Parent?.Object.Get<Landscape>();

    protected internal override void OnCreate()
    {
        if (ground != null)
        {
            return;
        }

        ground = Form.Build();
        if (IsSolid)
        {
            Scene.Create("Solid", Transform).Add<MeshCollider>().Mesh = ground.Whole;
            SceneObject meadow = Scene.Create("Meadow", Transform);
            meadow.Layer = Object.Layer;
            meadow.Add<Meadow>();
        }

        // Drawn in tiles, so that what is behind the camera or behind a hill costs little.
        Material plain = Material ?? new Material(), trodden = plain.Copy();
        trodden.IsWorldTextured = true;
        trodden.WayColour = Earth;
        foreach ((Mesh tile, bool hasWays) in ground.Tiles)
        {
            SceneObject part = Scene.Create(tile.Name, Transform);
            part.Layer = Object.Layer;
            MeshRenderer renderer = part.Add<MeshRenderer>();
            renderer.Mesh = tile;
            renderer.Material = hasWays ? trodden : plain;
        }
    }

    /// <summary>The ground itself lies below the object and was copied with it.</summary>
    internal override void OnCopied(Component original)
    {
        var model = (Landscape)original;
        ground = model.ground;
        form = model.form;
    }

    protected internal override void OnEnable()
    {
        Scene.Rendering.Grounds.Add(this);
        if (ground?.Surface is { } surface)
        {
            foreach (Transform child in Transform.ChildList)
            {
                solid = child.Object.Get<MeshCollider>() is { } collider && collider.Mesh == surface.Ground ? collider : solid;
            }

            Physics.Bedrock.Add(this);
        }
    }

    protected internal override void OnDisable()
    {
        Scene.Rendering.Grounds.Remove(this);
        Physics.Bedrock.Remove(this);
    }

    /// <summary>A part of the ground that is brought to one height.</summary>
    public sealed class Place
    {
        /// <summary>The middle of the level place: x and z.</summary>
        public Vector2 At { get; set; }

        /// <summary>Width and depth of what is level.</summary>
        public Vector2 Size { get; set; } = new(10f, 10f);

        /// <summary>Round unless set.</summary>
        public bool IsSquare { get; set; }

        public float Turn { get; set; }

        public float Height { get; set; }

        /// <summary>Over how many metres it passes into the ground around it.</summary>
        public float Slope { get; set; } = 5f;
    }

    /// <summary>A path that winds softly through its points.</summary>
    public sealed class Way
    {
        public List<Vector3> Points { get; } = [];

        public float Width { get; set; } = 2.4f;

        /// <summary>Over how many metres it passes into the ground around it.</summary>
        public float Slope { get; set; } = 3f;
    }
}
