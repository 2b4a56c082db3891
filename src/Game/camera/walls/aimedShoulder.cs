namespace Tarnwick.Game;

/// <summary>
/// Over which shoulder somebody aims. It is chosen when he begins to, or wants the other one himself. From then on he may be shooting, and
/// the cross would slide off whom he aims at: it only changes where he would see next to nothing.
/// </summary>
public sealed class aimedShoulder : ComponentPart<playerCamera>
{
    /// <summary>Seconds after he begins to aim. The part of its distance that the camera needs later.</summary>
    private const float SecondsToChoose = 0.25f;
    private const float TightAim = 0.55f;

    /// <summary>
    /// Metres before him, and degrees to the outside: a wall there fills the picture's half, and shots past his shoulder land on it.
    /// </summary>
    private const float BeforeTheAim = 3f;
    private const float OutsideTheAim = 8f;

    /// <summary>The shoulder over which he wants to aim: 1 is the right one, -1 the left one, and 0 that he doesn't aim.</summary>
    private int wanted;
    private double choosesUntil;
    private bool isOther;

    /// <returns>The place of the camera, as seen from his head; null if he doesn't aim.</returns>
    internal Vector3? choose(Vector3 head, Vector3 overShoulder)
    {
        if (!Owner.views.aimingInThirdPerson)
        {
            wanted = 0;
            return null;
        }

        int side = MathF.Sign(overShoulder.X);
        if (wanted != side)
        {
            wanted = side;
            choosesUntil = Time.Now + SecondsToChoose;
            isOther = false;
        }

        Vector3 other = overShoulder with { X = -overShoulder.X };
        (Vector3 now, Vector3 then) = isOther ? (other, overShoulder) : (overShoulder, other);
        float room = Owner.room.foresee(head, now), roomThen = Owner.room.foresee(head, then);
        bool isChoosing = Time.Now < choosesUntil;
        if (!isChoosing && room >= TightAim)
        {
            return now;
        }

        float view = looksAtWall(head, now) ? room - 1f : room, viewThen = looksAtWall(head, then) ? roomThen - 1f : roomThen;
        if (viewThen > view + (isChoosing ? 0.05f : 0.2f) && (isChoosing || Owner.cross.isSeenFrom(eyeAt(head, then))))
        {
            isOther = !isOther;
            return then;
        }

        return now;
    }

    private Vector3 eyeAt(Vector3 head, Vector3 overShoulder) =>
        head + Owner.pivotCameraTransform!.ToWorldDirection(overShoulder * Owner.room.find(head, overShoulder, cameraRoom.Margin));

    /// <summary>Along a wall one sees from the shoulder that is away from it.</summary>
    private bool looksAtWall(Vector3 head, Vector3 overShoulder)
    {
        Transform view = Owner.pivotCameraTransform!;
        Vector3 eye = eyeAt(head, overShoulder);
        Vector3 outwards = Rotation.AngleAxis(MathF.Sign(overShoulder.X) * OutsideTheAim, Transform.Up).Rotate(view.Forward);
        float length = BeforeTheAim - overShoulder.Z;
        return Owner.room.findObstacle(eye, view.Forward, Owner.maxCheckDist, length) < length
            || Owner.room.findObstacle(eye, outwards, Owner.maxCheckDist, length) < length;
    }
}
