using System.Numerics;

namespace Tarnwick.Game;

/// <summary>
/// With a wall at his back there is no room for a camera, and one would see nothing of him, or nothing else. So it stays before that wall,
/// and its picture is taken from within.
/// </summary>
public sealed class roomBehind : ComponentPart<playerCamera>
{
    /// <summary>Metres from where he fills two thirds of the picture's height.</summary>
    private const float Wanted = 1.6f;

    /// <summary>Beside other walls, from where the picture would show much of their insides, it is taken from nearer.</summary>
    private const float Nearest = 1.25f;

    /// <summary>Metres ahead up to which a wall beside him goes on. Shorter ones hide nothing.</summary>
    private const float GoesOn = 1.5f;
    private const float Touching = 0.1f;

    private const float Behind = 0.02f;
    private const float InCorner = 0.03f;

    /// <summary>Metres past the picture's edge up to which walls beside him are looked for: those at the back may lead there.</summary>
    private const float Beyond = 4f;

    private readonly List<RayHit> sides = [];
    private float distance = Wanted;
    private bool isUsed;

    /// <summary>Metres from the camera back to where the picture is taken.</summary>
    internal float stepBack { get; private set; }

    /// <summary>Once it keeps in front of walls.</summary>
    /// <param name="place">Where the camera is, seen from the pivot.</param>
    /// <param name="free">Where it would be without walls.</param>
    internal void take(Vector3 place, Vector3 free)
    {
        Camera camera = Owner.mainCamera!;
        List<Plane> cuts = camera.Cuts;
        cuts.Clear();
        sides.Clear();
        isUsed = true;
        float wanted = MathF.Min(Wanted, -free.Z), missing = wanted + place.Z;
        if (missing <= 0f)
        {
            (stepBack, distance) = (0f, wanted);
            return;
        }

        Transform view = Owner.pivotCameraTransform!;
        Vector3 eye = view.ToWorldPoint(place);
        float height = MathF.Tan(camera.FieldOfView * 0.5f * Maths.DegreesToRadians), width = height * camera.Aspect;
        Plane back = findWall(eye, -view.Forward, missing, out RayHit wall) ? planeOf(wall)
            : new Plane(view.Forward, Touching - Vector3.Dot(view.Forward, eye));
        camera.CutWall = wall.Collider.OrNull()?.Object.Get<MeshRenderer>();
        cuts.Add(back);
        float room = missing;
        foreach ((Vector3 side, float size) in (ReadOnlySpan<(Vector3, float)>)
            [(view.Right, width), (-view.Right, width), (-view.Up, height), (view.Up, height)])
        {
            // Along the wall at the back, which would else be found again.
            if (findWall(eye, side.OnPlane(back.Normal).Normalized(), (wanted * size) + Beyond, out wall))
            {
                // All that one sees past a wall at the back lies before it.
                bool isAtBack = Vector3.Dot(wall.Normal, view.Forward + (side * size)) > 0f;
                room = isAtBack ? room : MathF.Min(room, wall.Distance / size);
                sides.Add(wall);
            }
        }

        float goal = Maths.Clamp(room - place.Z, MathF.Min(Nearest, wanted), wanted);
        distance = Maths.Lerp(distance, goal, pace.glide(Owner.movementLerpSpeed, Owner.follow.getCurrentDeltaTime()));
        stepBack = MathF.Max(0f, distance + place.Z);
        cut(eye, back);
        Vector3 foot = Owner.playerControllerGameObject!.Transform.Position;
        camera.Floor = new Plane(Transform.Up, -Vector3.Dot(Transform.Up, foot));
    }

    /// <summary>The picture may come from elsewhere.</summary>
    internal void show()
    {
        stepBack = isUsed && Owner.sight.isFromBehindHim ? stepBack : 0f;
        isUsed = false;
        Owner.mainCamera!.StepBack = stepBack;
    }

    /// <summary>Leaves out what stands behind the walls around.</summary>
    private void cut(Vector3 eye, Plane back)
    {
        List<Plane> cuts = Owner.mainCamera!.Cuts;
        Vector3 ahead = Owner.pivotCameraTransform!.Forward, start = eye - (ahead * stepBack);
        foreach (RayHit side in sides)
        {
            Plane wall = planeOf(side);
            Vector3 edge = Vector3.Cross(wall.Normal, back.Normal), along = ahead.OnPlane(wall.Normal).Normalized() * GoesOn;
            Vector3 farther = side.Point + (wall.Normal * Touching) + along;
            if (edge.Length() < 0.2f || !Physics.Look(farther, -wall.Normal, Touching * 2f, Owner.settings.layer))
            {
                continue;
            }

            if (Plane.DotCoordinate(wall, start) > 0f)
            {
                // It is seen from before it, up to where it meets the wall at the back. Past that edge one would look behind it.
                Vector3 corner = (((InCorner - wall.D) * Vector3.Cross(back.Normal, edge))
                    + ((InCorner - back.D) * Vector3.Cross(edge, wall.Normal))
                    + (Vector3.Dot(edge, eye) * edge)) / edge.LengthSquared();
                Vector3 inwards = Vector3.Cross(edge, corner - start).Normalized();
                inwards *= MathF.Sign(Vector3.Dot(inwards, ahead));
                wall = new Plane(inwards, -Vector3.Dot(inwards, start));
            }

            if (cuts.Count < Camera.MostCuts)
            {
                cuts.Add(wall);
            }
        }
    }

    /// <summary>A little behind its surface, which is still to be seen.</summary>
    private static Plane planeOf(in RayHit wall) => new(wall.Normal, Behind - Vector3.Dot(wall.Normal, wall.Point));

    private bool findWall(Vector3 eye, Vector3 way, float length, out RayHit hit) =>
        Physics.Look(eye, way, out hit, length, Owner.settings.layer) && cameraWalls.isWall(hit.Collider, Transform.Up);
}
