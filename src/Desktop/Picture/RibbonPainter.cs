using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Lines, trails and particles: flat pieces that turn towards the camera, built anew for each view.</summary>
internal sealed class RibbonPainter : IDisposable
{
    private const int PiecesOfBeam = 16;

    /// <summary>Smaller puffs are gone before anybody sees where they end. Half of their size, in metres.</summary>
    private const float LeastCloud = 0.12f;

    /// <summary>The part of a cloud's half size that is not clear.</summary>
    private const float RoundPart = 0.9f;

    /// <summary>Frames after which a cloud looks anew for what it reaches into.</summary>
    private const int FramesBetweenLooks = 8;

    private readonly SmallPieces quads = new(4, [0, 1, 2, 0, 2, 3]);
    private readonly List<Seen> seen = [];
    private Vector3 eye;
    private Vector3 right;
    private Vector3 up;

    /// <summary>Adds all that is in sight to the queue: one piece for each look, however many systems and trails have it.</summary>
    public void Gather(ReadOnlySpan<Renderer> renderers, in View view, DrawQueue queue)
    {
        quads.Clear();
        eye = view.Eye;
        right = view.SideUnit;
        up = view.UpUnit;
        seen.Clear();
        foreach (Renderer renderer in renderers)
        {
            if (renderer is LineRenderer or TrailRenderer or ParticleSystem { ParticleCount: > 0 }
                && renderer.OpacityIn(view.Camera) is > 0f and var opacity
                && view.Layers.Contains(renderer.Object.Layer) && renderer.Bounds is var bounds && view.Frustum.MaySee(bounds))
            {
                MaterialLook look = MaterialLook.Of(renderer.SharedMaterials[0]);
                seen.Add(new Seen(renderer, look, Vector3.DistanceSquared(bounds.Centre, eye), opacity));
            }
        }

        // Equal looks together, and of these the far before the near.
        seen.Sort(static (one, other) => one.Look.Key != other.Look.Key
            ? one.Look.Key.CompareTo(other.Look.Key) : other.Distance.CompareTo(one.Distance));
        for (int i = 0, first = 0; i < seen.Count; i++)
        {
            Add(seen[i]);
            if ((i + 1 == seen.Count || seen[i + 1].Look.Key != seen[i].Look.Key) && quads.Count > first)
            {
                queue.AddFarFirst(
                    seen[i].Distance, new DrawQueue.Item(
                        quads.Mesh, quads.EntryOf(first), quads.EntryOf(quads.Count - first), seen[i].Look, false, 0, Instance.Origin));
                first = quads.Count;
            }
        }

        quads.Send();
    }

    public void Dispose() => quads.Dispose();

    private void Add(in Seen piece)
    {
        Vector4 colour = piece.Renderer.Colour.ToLinear() * piece.Look.Colour * new Vector4(1f, 1f, 1f, piece.Opacity);
        switch (piece.Renderer)
        {
            case LineRenderer line:
                AddLine(line, colour);
                break;
            case TrailRenderer trail:
                AddTrail(trail, colour);
                break;
            case ParticleSystem system:
                AddParticles(system, colour);
                break;
        }
    }

    private void AddLine(LineRenderer line, Vector4 colour)
    {
        ReadOnlySpan<Vector3> points = line.PointSpan;
        Vector4 from = line.StartColour.ToLinear() * colour, to = line.EndColour.ToLinear() * colour;
        Transform? own = line.UsesWorldSpace ? null : line.Transform;
        var ribbon = new Ribbon(this);

        // A beam that widens is cut into pieces: the picture on a single one would break along its diagonal.
        int pieces = points.Length == 2 && line.StartWidth != line.EndWidth ? PiecesOfBeam : 1;
        int last = (points.Length - 1) * pieces;
        for (int i = 0; i <= last; i++)
        {
            float part = last > 0 ? (float)i / last : 0f;
            Vector3 place = PlaceOn(points, i, pieces), next = PlaceOn(points, Math.Min(i + 1, last), pieces);
            ribbon.Add(
                own?.ToWorldPoint(place) ?? place, own?.ToWorldPoint(next) ?? next,
                line.StartWidth + ((line.EndWidth - line.StartWidth) * part), Vector4.Lerp(from, to, part), part);
        }
    }

    private static Vector3 PlaceOn(ReadOnlySpan<Vector3> points, int piece, int pieces)
    {
        (int first, int rest) = Math.DivRem(piece, pieces);
        return rest == 0 ? points[first] : Vector3.Lerp(points[first], points[first + 1], (float)rest / pieces);
    }

    private void AddTrail(TrailRenderer trail, Vector4 colour)
    {
        ReadOnlySpan<TrailPoint> points = trail.Points;
        Vector4 from = trail.StartColour.ToLinear() * colour, to = trail.EndColour.ToLinear() * colour;
        double now = trail.Scene.Time.Elapsed;
        Vector3 head = trail.Transform.Position;
        var ribbon = new Ribbon(this);
        for (int i = 0; i <= points.Length && points.Length > 0; i++)
        {
            // From the tail to the object itself; what is older is further along.
            bool isHead = i == points.Length;
            float age = isHead ? 0f : Maths.Clamp01((float)(now - points[i].Time) / MathF.Max(trail.Lifetime, 1e-4f));
            ribbon.Add(
                isHead ? head : points[i].Position, i + 1 >= points.Length ? head : points[i + 1].Position,
                trail.StartWidth + ((trail.EndWidth - trail.StartWidth) * age), Vector4.Lerp(from, to, age), age);
        }
    }

    private void AddParticles(ParticleSystem system, Vector4 colour)
    {
        Vector4 from = system.StartColour.ToLinear() * colour, to = system.EndColour.ToLinear() * colour;
        Transform? own = system.MovesAlong ? system.Transform : null;
        long turn = system.Scene.Time.FrameCount;
        foreach (ref Particle particle in system.Particles)
        {
            turn++;
            if (quads.IsFull)
            {
                return;
            }

            Vector3 centre = own == null ? particle.Position : own.Position + own.ToWorldDirection(particle.Position);
            float half = system.HalfSizeOf(particle);
            (float sin, float cos) = MathF.SinCos(particle.Turn);
            Vector3 x = ((right * cos) + (up * sin)) * half, y = ((up * cos) - (right * sin)) * half;
            Vector4 tint = Vector4.Lerp(from, to, particle.Age);
            if (half > LeastCloud && turn % FramesBetweenLooks == 0)
            {
                particle.Face = FindFace(system.Scene.Physics, centre, half);
            }

            // A cloud right before the eye would be a veil over the whole picture.
            tint.W *= half > LeastCloud ? Maths.Clamp01(Vector3.Distance(centre, eye) / (half * 3f)) : 1f;

            Fade fade = new(particle.Face, centre, x, y);
            AddQuad(
                new Vertex(centre - x - y, Vector3.UnitY, new Vector2(0f, 0f), fade.At(tint, -1f, -1f)),
                new Vertex(centre - x + y, Vector3.UnitY, new Vector2(0f, 1f), fade.At(tint, -1f, 1f)),
                new Vertex(centre + x + y, Vector3.UnitY, new Vector2(1f, 1f), fade.At(tint, 1f, 1f)),
                new Vertex(centre + x - y, Vector3.UnitY, new Vector2(1f, 0f), fade.At(tint, 1f, -1f)));
        }
    }

    /// <summary>The nearest of what stands fast beside, above and below a cloud, as one sees it.</summary>
    private Plane FindFace(PhysicsWorld physics, Vector3 centre, float half)
    {
        Plane face = default;
        foreach (Vector3 way in (ReadOnlySpan<Vector3>)[-up, right, -right, up])
        {
            if (physics.Look(centre, way, out RayHit hit, half) && hit.Body == null)
            {
                half = hit.Distance;
                face = new Plane(hit.Normal, -Vector3.Dot(hit.Normal, hit.Point));
            }
        }

        return face;
    }

    private void AddQuad(in Vertex a, in Vertex b, in Vertex c, in Vertex d)
    {
        Span<Vertex> corners = quads.Add();
        (corners[0], corners[1], corners[2], corners[3]) = (a, b, c, d);
    }

    /// <summary>
    /// Lets a flat picture that reaches into a face fade towards it, instead of ending in a straight line. Its middle stays as it is, and
    /// its corners are clear anyway.
    /// </summary>
    private readonly ref struct Fade
    {
        private readonly float middle = 1f;
        private readonly Vector2 slope;

        public Fade(in Plane face, Vector3 centre, Vector3 x, Vector3 y)
        {
            if (face.Normal == Vector3.Zero)
            {
                return;
            }

            Vector2 rise = new(Vector3.Dot(face.Normal, x), Vector3.Dot(face.Normal, y));
            float reach = rise.Length() * RoundPart, distance = MathF.Max(Plane.DotCoordinate(face, centre), 0f);
            float inside = Maths.Clamp01((reach - distance) / MathF.Max(reach * 0.5f, 1e-4f)), whole = MathF.Max(distance, reach * 0.8f);
            middle = Maths.Lerp(1f, distance / MathF.Max(whole, 1e-4f), inside);
            slope = rise * (inside / MathF.Max(whole, 1e-4f));
        }

        public Vector4 At(Vector4 colour, float x, float y) => colour with { W = colour.W * (middle + (slope.X * x) + (slope.Y * y)) };
    }

    private readonly record struct Seen(Renderer Renderer, MaterialLook Look, float Distance, float Opacity);

    /// <summary>Strings points together into a band that faces the camera.</summary>
    private ref struct Ribbon(RibbonPainter painter)
    {
        private Vertex left;
        private Vertex middle;
        private Vertex right;
        private Vector3 before;
        private Vector3 way;
        private bool hasStart;

        public void Add(Vector3 place, Vector3 next, float width, Vector4 colour, float along)
        {
            Vector3 leaving = (next - place).Normalized();
            Vector3 direction = (way + leaving).Normalized();
            way = leaving;
            float reach = MathF.Min(Reach(hasStart ? before : place, place), Reach(place, next));
            colour.W *= Maths.Clamp01((2f * reach / MathF.Max(width, 1e-4f)) - 1f);
            before = place;
            Vector3 side = Vector3.Cross(direction, painter.eye - place).Normalized() * (width * 0.5f);
            var newLeft = new Vertex(place - side, Vector3.UnitY, new Vector2(along, 0f), colour);
            var newRight = new Vertex(place + side, Vector3.UnitY, new Vector2(along, 1f), colour);
            var newMiddle = new Vertex(place, Vector3.UnitY, new Vector2(along, 0.5f), colour);
            if (hasStart && !painter.quads.IsFull)
            {
                // In halves: on a whole one that widens, the picture's middle would leave the line.
                painter.AddQuad(left, middle, newMiddle, newLeft);
                if (!painter.quads.IsFull)
                {
                    painter.AddQuad(right, newRight, newMiddle, middle);
                }
            }

            (left, middle, right, hasStart) = (newLeft, newMiddle, newRight, true);
        }

        /// <summary>
        /// From the eye to a piece. Whoever stands in a beam, or right beside a trail, would see that it is flat: there it fades.
        /// </summary>
        private readonly float Reach(Vector3 from, Vector3 to)
        {
            Vector3 piece = to - from;
            float length = piece.LengthSquared();
            float part = length > 0f ? Maths.Clamp01(Vector3.Dot(painter.eye - from, piece) / length) : 0f;
            return Vector3.Distance(painter.eye, from + (piece * part));
        }
    }
}
