namespace Tarnwick.Game;

/// <summary>The dark tracks that sliding tyres leave, of all vehicles. Old ones make room for new ones.</summary>
public sealed class skidsManager : Component
{
    /// <summary>In metres and as a cosine: a wheel that hops from the ground to a wall leaves no track between them.</summary>
    private const float LongestPiece = 1.6f;
    private const float SharpestBend = 0.9f;

    /// <summary>Metres over which a track grows dark: a wheel that slides for less leaves a breath, no square patch.</summary>
    private const float Beginning = 1.5f;

    /// <summary>Pieces of tracks that stay.</summary>
    [Within(0, 100000)] public int maxMarks = 1000;

    /// <summary>Metres.</summary>
    public float markWidth = 0.3f;

    /// <summary>Metres above the ground.</summary>
    public float groundOffset = 0.02f;

    /// <summary>Shows them; without one, the manager makes one itself.</summary>
    public MeshRenderer? originalMesh;

    private Mesh? tracks;
    private markSection[] sections = [];
    private int numMarks;
    private bool updated;

    /// <summary>That of the level, or a new one where a level has none.</summary>
    public static skidsManager of(Scene scene) => scene.Find<skidsManager>() ?? scene.Create("Skid Marks").Add<skidsManager>();

    /// <summary>
    /// Adds a piece to a wheel's track and returns its number, which the wheel gives as <paramref name="lastIndex"/> with the next piece.
    /// -1 begins a new track, and is returned when nothing was added.
    /// </summary>
    public int AddSkidMark(Vector3 pos, Vector3 normal, float intensity, int lastIndex)
    {
        if (!(intensity >= 0f) || tracks == null || maxMarks <= 0)
        {
            return -1;
        }

        int slot = numMarks % sections.Length;
        ref markSection section = ref sections[slot];
        section = new markSection { position = pos + (normal * groundOffset), normal = normal, intensity = MathF.Min(intensity, 1f) };
        section.positionLeft = section.positionRight = section.position;
        bool isLinked = lastIndex >= 0 && lastIndex > numMarks - sections.Length
            && continues(sections[lastIndex % sections.Length], section);
        if (isLinked)
        {
            ref markSection last = ref sections[lastIndex % sections.Length];
            Vector3 side = Vector3.Cross(section.position - last.position, normal).Normalized() * (markWidth * 0.5f);
            section.positionLeft = section.position + side;
            section.positionRight = section.position - side;
            if (last.positionLeft == last.positionRight)
            {
                last.positionLeft = last.position + side;
                last.positionRight = last.position - side;
            }

            section.intensity = MathF.Min(
                section.intensity, last.intensity + (Vector3.Distance(section.position, last.position) / Beginning));
            draw(slot, last, section);
        }
        else
        {
            end(lastIndex);
            section.intensity = 0f;
            draw(slot, section, section);
        }

        updated = true;
        return numMarks++;
    }

    /// <summary>Tracks fade in and out; what a wheel leaves that only touches down is no board on the grass.</summary>
    public void end(int lastIndex)
    {
        if (tracks == null || lastIndex < 0 || lastIndex <= numMarks - sections.Length)
        {
            return;
        }

        int slot = lastIndex % sections.Length;
        sections[slot].intensity = 0f;
        tracks.Colours[(slot * 4) + 2] = tracks.Colours[(slot * 4) + 3] = new Colour(0f, 0f, 0f, 0f);
        updated = true;
    }

    protected override void OnStart()
    {
        sections = new markSection[Math.Max(1, maxMarks)];
        tracks = new Mesh
        {
            Vertices = new Vector3[sections.Length * 4],
            Normals = new Vector3[sections.Length * 4],
            Colours = new Colour[sections.Length * 4],
            TextureCoordinates = new Vector2[sections.Length * 4],
            Triangles = [.. Enumerable.Range(0, sections.Length)
                .SelectMany(static i => (int[])[i * 4, (i * 4) + 2, (i * 4) + 1, (i * 4) + 2, (i * 4) + 3, (i * 4) + 1])],
        };
        if (!originalMesh.IsAlive())
        {
            originalMesh = Scene.Create("Tracks", Transform).Add<MeshRenderer>();
            originalMesh.Material = new Material(Shader.SkidMarks) { Colour = new Colour(1f, 1f, 1f, 0.55f) };
            originalMesh.CastsShadow = false;
        }

        // The corners stand in the world's own space.
        originalMesh.Transform.Parent = Transform;
        originalMesh.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        originalMesh.Mesh = tracks;
    }

    protected override void OnAfterFrame()
    {
        if (updated)
        {
            updated = false;
            tracks!.MeasureBounds();
            tracks.MarkChanged();
        }
    }

    private static bool continues(in markSection last, in markSection next) =>
        Vector3.DistanceSquared(last.position, next.position) < LongestPiece * LongestPiece
        && Vector3.Dot(last.normal, next.normal) > SharpestBend;

    private void draw(int slot, in markSection from, in markSection to)
    {
        int corner = slot * 4;
        Mesh mesh = tracks!;
        (mesh.Vertices[corner], mesh.Vertices[corner + 1]) = (from.positionLeft, from.positionRight);
        (mesh.Vertices[corner + 2], mesh.Vertices[corner + 3]) = (to.positionLeft, to.positionRight);
        mesh.Normals[corner] = mesh.Normals[corner + 1] = from.normal;
        mesh.Normals[corner + 2] = mesh.Normals[corner + 3] = to.normal;
        mesh.Colours[corner] = mesh.Colours[corner + 1] = new Colour(0f, 0f, 0f, from.intensity);
        mesh.Colours[corner + 2] = mesh.Colours[corner + 3] = new Colour(0f, 0f, 0f, to.intensity);
        (mesh.TextureCoordinates[corner + 1], mesh.TextureCoordinates[corner + 2],
            mesh.TextureCoordinates[corner + 3]) = (Vector2.UnitX, Vector2.UnitY, Vector2.One);
    }

    private struct markSection
    {
        public Vector3 position;
        public Vector3 normal;
        public Vector3 positionLeft;
        public Vector3 positionRight;
        public float intensity;
    }
}
