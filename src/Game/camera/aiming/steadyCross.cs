namespace Tarnwick.Game;

/// <summary>
/// The camera goes to a shoulder, or down with him, while somebody aims: the view turns as far as it needs for the cross to stay on what it
/// was on. On the way back it turns back.
/// </summary>
public sealed class steadyCross : ComponentPart<playerCamera>
{
    /// <summary>Metres a frame. Less is no way, and nothing that comes between meanwhile is what he aims at.</summary>
    private const float Rest = 0.0005f;

    /// <summary>Seconds after he has aimed in which the camera is back.</summary>
    private const float WayBack = 0.5f;

    /// <summary>Seconds in which the camera is where it was when a game was saved, with the look of that moment.</summary>
    private const float Arrival = 1f;

    /// <summary>Metres: what is nearer stands beside him, and would whip the view round.</summary>
    private const float Nearest = 2f;

    /// <summary>Metres before what he aims at, which isn't in its own way.</summary>
    private const float BeforeTheMark = 0.5f;

    private Vector3 neck;
    private Vector3 before;

    /// <summary>From his head to what the cross is on.</summary>
    private float distance = float.PositiveInfinity;
    private bool isUnderWay;
    private double lastAimed = double.NegativeInfinity;
    private double? begunAt;

    /// <summary>Before the camera goes anywhere in this picture.</summary>
    internal void find()
    {
        lastAimed = Owner.views.aimingInThirdPerson && !Owner.targets.lookingAtTarget ? Time.Now : lastAimed;
        begunAt ??= Time.Now;
        before = Owner.mainCameraTransform!.LocalPosition;
        if (isHeld && (!isUnderWay || Owner.look.isMoving))
        {
            distance = Owner.aiming.find(out RayHit hit)
                ? MathF.Max(Nearest, Vector3.Distance(Owner.pivotCameraTransform!.Position, hit.Point)) : float.PositiveInfinity;
        }
    }

    /// <summary>Once it is there.</summary>
    internal void keep()
    {
        Vector3 neckBefore = neck;
        neck = Owner.pivotCameraTransform!.LocalPosition;
        Vector3 now = Owner.mainCameraTransform!.LocalPosition + neck - neckBefore;
        isUnderWay = isHeld && Vector3.Distance(now, before) > Rest;
        if (isUnderWay)
        {
            Owner.look.turnBy(turnFor(before.X) - turnFor(now.X), turnFor(now.Y) - turnFor(before.Y));
        }
    }

    /// <summary>From there the cross could stay on it.</summary>
    internal bool isSeenFrom(Vector3 eye)
    {
        Transform camera = Owner.mainCameraTransform!;
        float length = MathF.Min(distance, Owner.mainCamera!.Far);
        Vector3 way = camera.Position + (camera.Forward * (length - camera.LocalPosition.Z)) - eye;
        return !Physics.LookBetween(eye, eye + (way * (1f - (BeforeTheMark / length))), out _, Owner.settings.layer);
    }

    private bool isHeld => !Owner.firstPersonActive && !Owner.targets.lookingAtTarget && Time.Since(lastAimed) < WayBack
        && (Time.Since(begunAt ?? Time.Now) > Arrival || !savedProgress.isSameMoment(Scene));

    /// <returns>Degrees between what is before his head and before a camera so far beside it.</returns>
    private float turnFor(float aside) => MathF.Asin(Maths.Clamp(aside / distance, -1f, 1f)) * Maths.RadiansToDegrees;
}
