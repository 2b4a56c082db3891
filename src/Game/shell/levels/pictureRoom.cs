namespace Tarnwick.Game;

/// <summary>Room for each player in a picture of several people: he stands before nobody, and nobody before him.</summary>
internal sealed class pictureRoom
{
    /// <summary>Metres from the middle of one to that of another, as the picture shows them.</summary>
    private const float Apart = 0.8f;

    /// <summary>Metres by which somebody steps aside, and how often at most.</summary>
    private const float Step = 0.4f;
    private const int MostSteps = 10;

    /// <summary>Metres above the feet, and by which the ground may be higher or lower there.</summary>
    private const float Chest = 1.2f;
    private const float Climb = 1f;

    /// <summary>Of the width of the picture, at its borders.</summary>
    private const float Margin = 0.06f;

    private readonly standingRoom room = new();
    private readonly List<Vector3> others = [];

    internal void clear() => others.Clear();

    internal void add(Transform somebody) => others.Add(somebody.Position);

    /// <summary>To the nearest place where both are seen, or nowhere if there is none.</summary>
    internal void stepAside(playerController player, Camera camera)
    {
        Transform body = player.Transform;
        Vector3 start = body.Position, up = body.Up, aside = camera.Transform.Right.OnPlane(up).Normalized();
        if (!isBeforeSomebody(start, camera, up))
        {
            return;
        }

        for (int i = 1; i <= 2 * MostSteps; i++)
        {
            Vector3 place = start + (aside * (Step * ((i + 1) / 2) * (i % 2 == 0 ? -1f : 1f)));
            if (player.Scene.Physics.LookPast(body, place + (up * Climb), -up, out RayHit ground, 2f * Climb)
                && room.fits(player.Object, ground.Point, up) && isSeen(ground.Point + (up * Chest), body, camera)
                && !isBeforeSomebody(ground.Point, camera, up))
            {
                gravitySystem.bring(player.Object, ground.Point, body.Rotation);
                return;
            }
        }
    }

    private bool isBeforeSomebody(Vector3 place, Camera camera, Vector3 up)
    {
        Vector3 eye = camera.Transform.Position, way = (place - eye).OnPlane(up);
        foreach (Vector3 other in others)
        {
            Vector3 toOther = (other - eye).OnPlane(up);
            float nearer = MathF.Min(way.Length(), toOther.Length());
            if (Vector3.Distance(way.Normalized(), toOther.Normalized()) * nearer < Apart)
            {
                return true;
            }
        }

        return false;
    }

    private static bool isSeen(Vector3 chest, Transform body, Camera camera)
    {
        Vector3 eye = camera.Transform.Position, seen = camera.ToViewport(chest);
        return seen.Z > 0f && seen.X is > Margin and < 1f - Margin
            && !body.Object.Scene.Physics.LookPast(body, eye, chest - eye, out _, Vector3.Distance(eye, chest));
    }
}
