using System.Numerics;
using Tarnwick.Engine;
using Material = Tarnwick.Engine.Material;
using Texture = Tarnwick.Engine.Texture;
using Transform = Tarnwick.Engine.Transform;

namespace Tarnwick.Desktop;

/// <summary>
/// The soft dark under every figure, and in rooms under every thing, which ties it to its ground where no sun throws a shadow; that of a
/// figure in a room also points away from the lamp.
/// </summary>
/// <param name="dot">Dark in the middle, clear at its edges.</param>
internal sealed class ContactShadows(Texture? dot, Lamps lamps, Statistics statistics) : IDisposable
{
    private const float Visible = 25f;

    /// <summary>From the middle of a figure to the ground: whoever is higher up throws none.</summary>
    private const float Deepest = 3f;
    private const float StandingHeight = 1.2f;

    /// <summary>What is steeper is no ground.</summary>
    private const float LeastLevel = 0.5f;
    private const float BodySize = 1.5f;
    private const float BodyStrength = 0.5f;
    private const float FigureHeight = 1.7f;
    private const float ThrownWidth = 0.9f;
    private const float ThrownStrength = 0.5f;

    /// <summary>From a low lamp a shadow would reach through the whole room.</summary>
    private const float LongestThrown = 2.5f;
    private const float FootSize = 0.55f;
    private const float FootStrength = 0.75f;

    /// <summary>So high an ankle is above the ground on which its foot stands.</summary>
    private const float AnkleHeight = 0.12f;
    private const float Lift = 0.012f;

    /// <summary>For the large one, through which every little edge of the ground would look.</summary>
    private const float LargeLift = 0.03f;

    /// <summary>
    /// So high may things lie on the ground that nobody stumbles over, such as painted rings: shadows come nearer to the eye, and stay
    /// where they are in the picture.
    /// </summary>
    private const float ThinThings = 0.022f;

    /// <summary>Where ground rises it would hide a flat shadow. What rises further is a wall or a thing.</summary>
    private const float HighestRise = 0.35f;

    /// <summary>Metres from which one sees at all how things stand.</summary>
    private const float VisibleUnderThings = 12f;
    private const int FramesUntilStanding = 2;
    private const float ShadeStrength = 0.9f;

    private readonly MaterialLook look = MaterialLook.Of(new Material(Shader.UnlitTransparent) { Texture = dot });
    private readonly DrawQueue queue = new(statistics);
    private readonly SmallPieces squares = SmallPieces.Squares();
    private readonly List<DrawnSurface> standing = [];
    private Vector3 eye;

    public void BeginFrame() => standing.Clear();

    /// <summary>Call it for each surface in each frame.</summary>
    public void Add(DrawnSurface surface)
    {
        if (surface.FramesAtRest <= FramesUntilStanding)
        {
            surface.Foot = surface.FramesAtRest == FramesUntilStanding ? FootShade.Of(surface) : null;
        }

        if (surface.Foot != null)
        {
            standing.Add(surface);
        }
    }

    public void Draw(List<DrawnSurface> surfaces, in View view, DrawQueue.UseItem use)
    {
        squares.Clear();
        eye = view.Eye;
        foreach (DrawnSurface surface in surfaces)
        {
            if (surface is { IsSkinned: true, Mesh: not null }
                && surface.Renderer is { CastsShadow: true } figure && figure.OpacityIn(view.Camera) > 0f
                && surface.Bounds.DistanceSquared(view.Eye) < Visible * Visible && view.Layers.Contains(figure.Object.Layer))
            {
                Add(figure, surface.Bounds.Centre, figure.OpacityIn(view.Camera));
            }
        }

        foreach (DrawnSurface thing in standing)
        {
            if (thing.Bounds.DistanceSquared(view.Eye) < VisibleUnderThings * VisibleUnderThings
                && view.MaySee(thing.Renderer.Object.Layer, thing.Bounds))
            {
                Add(thing, thing.Foot!, thing.Renderer.OpacityIn(view.Camera));
            }
        }

        if (squares.Count > 0)
        {
            squares.Send();
            queue.Clear();
            queue.Add(0, new DrawQueue.Item(squares.Mesh, 0, squares.EntryOf(squares.Count), look, false, 0, Instance.Origin));
            queue.Prepare();
            queue.Draw(use);
        }
    }

    public void Dispose()
    {
        queue.Dispose();
        squares.Dispose();
    }

    private void Add(Renderer figure, Vector3 middle, float opacity)
    {
        PhysicsWorld physics = figure.Scene.Physics;
        Transform own = figure.Object.GetInParents<Rigidbody>()?.Transform ?? figure.Transform;
        Vector3 up = physics.UpOf(own.Object);
        if (!physics.LookPast(own, middle, -up, out RayHit ground, Deepest)
            || Vector3.Dot(ground.Normal, up) < LeastLevel || ground.Object.GetInParents<Animator>() != null)
        {
            // Whoever is carried, and who carries him, is no ground: it would stand in the air before his eyes.
            return;
        }

        if (Vector3.Dot(eye - ground.Point, ground.Normal) <= 0f)
        {
            // From below it would lie on the ceiling.
            return;
        }

        float high = MathF.Max(ground.Distance - StandingHeight, 0f) / (Deepest - StandingHeight);
        float round = BodySize * (1f + high);
        WriteOnGround(own, ground, round * 0.5f, BodyStrength * (1f - high) * opacity);
        if (lamps.FindBrightestIndoors(middle, out Vector3 lamp))
        {
            AddThrown(lamp, ground, ThrownStrength * (1f - high) * opacity);
        }

        if (figure.Object.GetInParents<Animator>() is { } animator)
        {
            AddFoot(animator.Bone(HumanBone.LeftFoot), ground, opacity);
            AddFoot(animator.Bone(HumanBone.RightFoot), ground, opacity);
        }
    }

    private void Add(DrawnSurface thing, FootShade foot, float opacity)
    {
        float near = 1f - (MathF.Sqrt(thing.Bounds.DistanceSquared(eye)) / VisibleUnderThings);
        var dark = new Vector4(0f, 0f, 0f, ShadeStrength * Maths.Clamp01(near * 3f) * opacity);
        if (dark.W <= 0f || Vector3.Dot(eye - foot.Middle, foot.Normal) <= 0f)
        {
            return;
        }

        float nearer = FindNearness(foot.Middle, foot.Normal);
        Vector3 lift = foot.Normal * Lift;
        for (int i = 0; i < foot.Rim.Length && !squares.IsFull; i++)
        {
            int next = (i + 1) % foot.Rim.Length;
            Span<Vertex> square = squares.Add();
            square[0] = Corner(foot.Rim[i], 0.5f);
            square[1] = Corner(foot.Rim[next], 0.5f);
            square[2] = Corner(foot.Outer[next], 1f);
            square[3] = Corner(foot.Outer[i], 1f);
        }

        Vertex Corner(Vector3 place, float picture) =>
            new(Vector3.Lerp(place + lift, eye, nearer), foot.Normal, new Vector2(picture, 0.5f), dark);
    }

    /// <summary>From the feet to where the lamp puts the shadow of the head.</summary>
    private void AddThrown(Vector3 lamp, in RayHit ground, float strength)
    {
        Vector3 away = ground.Point - lamp;
        float above = -Vector3.Dot(away, ground.Normal);
        away += ground.Normal * above;
        float aside = away.Length();
        if (above > 0f && aside > 0.01f)
        {
            float length = above > FigureHeight ? MathF.Min(aside * FigureHeight / (above - FigureHeight), LongestThrown) : LongestThrown;
            away /= aside;
            Write(ground.Point + (away * (length * 0.4f)), ground.Normal, away * ((length * 0.8f) + ThrownWidth), ThrownWidth, strength);
        }
    }

    private void AddFoot(Transform? foot, in RayHit ground, float opacity)
    {
        if (foot != null)
        {
            float height = Vector3.Dot(foot.Position - ground.Point, ground.Normal);
            float near = 1f - Maths.Clamp01(MathF.Abs(height - AnkleHeight) * 2.5f);
            Write(foot.Position - (ground.Normal * height), ground.Normal,
                SideOf(ground.Normal) * FootSize, FootSize, FootStrength * near * opacity);
        }
    }

    private static Vector3 SideOf(Vector3 normal) => Vector3.Transform(Vector3.UnitX, Rotation.FromTo(Vector3.UnitY, normal));

    /// <summary>Its corners follow ground that rises around it.</summary>
    private void WriteOnGround(Transform own, in RayHit ground, float half, float strength)
    {
        Vector3 normal = ground.Normal, right = SideOf(normal) * half, ahead = Vector3.Cross(normal, right);
        var colour = new Vector4(0f, 0f, 0f, strength);
        float nearer = FindNearness(ground.Point, normal);
        Vector3 middle = ground.Point + (normal * LargeLift), last = Corner(0);
        for (int i = 1; i <= 4 && strength > 0f && !squares.IsFull; i++)
        {
            // A triangle is a square of which two corners are one.
            Vector3 next = Corner(i);
            Span<Vertex> square = squares.Add();
            square[0] = new Vertex(Vector3.Lerp(middle, eye, nearer), normal, new Vector2(0.5f), colour);
            square[1] = new Vertex(last, normal, Picture(i - 1), colour);
            square[2] = square[3] = new Vertex(next, normal, Picture(i), colour);
            last = next;
        }

        Vector3 Corner(int i)
        {
            Vector2 side = (Picture(i) * 2f) - Vector2.One;
            Vector3 flat = middle + (right * side.X) + (ahead * side.Y);
            return Vector3.Lerp(flat + (normal * RiseAt(own, flat, normal)), eye, nearer);
        }

        static Vector2 Picture(int i) => new(i % 4 is 1 or 2 ? 1f : 0f, i % 4 is 2 or 3 ? 1f : 0f);
    }

    private static float RiseAt(Transform own, Vector3 place, Vector3 normal)
    {
        PhysicsWorld physics = own.Object.Scene.Physics;
        return physics.LookPast(own, place + (normal * HighestRise), -normal, out RayHit hit, HighestRise) && hit.Distance > 0f
            ? HighestRise - hit.Distance + LargeLift : 0f;
    }

    /// <param name="along">From end to end.</param>
    private void Write(Vector3 place, Vector3 normal, Vector3 along, float width, float strength)
    {
        if (strength <= 0f || squares.IsFull)
        {
            return;
        }

        float nearer = FindNearness(place, normal), half = 0.5f * (1f - nearer);
        Vector3 up = along * half, right = Vector3.Normalize(Vector3.Cross(normal, along)) * (width * half);
        squares.AddSquare(Vector3.Lerp(place + (normal * Lift), eye, nearer), right, up, normal, new Vector4(0f, 0f, 0f, strength));
    }

    /// <summary>The part of the way to the eye by which a shadow comes so much higher.</summary>
    private float FindNearness(Vector3 place, Vector3 normal) =>
        Maths.Clamp01(ThinThings / MathF.Max(Vector3.Dot(eye - place, normal), 10f * ThinThings));
}
