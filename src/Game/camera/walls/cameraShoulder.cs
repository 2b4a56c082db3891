namespace Tarnwick.Game;

/// <summary>Over which shoulder the camera looks, or from behind the head: wherever it has room and hides nobody.</summary>
public sealed class cameraShoulder : ComponentPart<playerCamera>
{
    /// <summary>The part of its distance that makes it go on to the other shoulder.</summary>
    private const float NearBehindHead = 0.6f;

    /// <summary>Parts of its distance that another place must be better by.</summary>
    private const float Better = 0.05f;

    /// <summary>
    /// Metres that the camera comes down at most for whoever creeps below a low ceiling, those below his head where it is then, and the
    /// parts of its distance that another height must be better by, and with which it goes up again.
    /// </summary>
    private const float MostLowered = 0.9f;
    private const float BelowTheHead = 0.1f;
    private const float StaysLow = 0.2f;
    private const float RoomToRise = 0.95f;

    /// <summary>Metres beside or above the neck from where the middle of the picture is past it.</summary>
    private const float PastTheNeck = 0.3f;

    /// <summary>
    /// Whoever stands nearer before the character would be hidden behind its back, so the camera looks from here instead for a while.
    /// </summary>
    private const float ArmsLength = 1.6f;
    private const float StaysAside = 1f;

    /// <summary>The part of the way from the middle of the picture to its border that a body may stand aside.</summary>
    private const float WellInside = 0.65f;
    private static readonly Vector3 Aside = new(0.4f, 0.3f, 0f);

    private bool isBehindHead;
    private double lastCompany = double.NegativeInfinity;

    /// <summary>It looks through a pipe, level with his head.</summary>
    internal bool isBelowCeiling { get; private set; }

    /// <summary>
    /// Along a wall on that side, the camera goes from over the shoulder to behind the head instead of coming near, or over the other
    /// shoulder. Who aims would see nothing but his own head from between.
    /// </summary>
    /// <returns>As seen from his head.</returns>
    internal Vector3 choose(Vector3 head)
    {
        Vector3 overShoulder = stepBack(Owner.states.currentState) + (hasCompany() ? Aside : Vector3.Zero);
        if (Owner.aimedShoulder.choose(head, overShoulder) is { } aimed)
        {
            return aimed;
        }

        Vector3 behindHead = overShoulder with { X = 0f };
        if (goBelowCeiling(head, behindHead) is { } level)
        {
            return level;
        }

        if (overShoulder.X == 0f || Owner.orbit.isActive)
        {
            return behindHead;
        }

        float room = Owner.room.foresee(head, overShoulder);
        float roomBehindHead = room < 1f ? Owner.room.foresee(head, behindHead) : 0f;
        if (MathF.Max(room, roomBehindHead) < NearBehindHead)
        {
            Vector3 other = overShoulder with { X = -overShoulder.X };
            if (Owner.room.foresee(head, other) > MathF.Max(room, roomBehindHead) + Better)
            {
                return other;
            }
        }

        // What will be free isn't yet: whoever climbs up beside a wall would have the camera go through its rim.
        isBehindHead = roomBehindHead > room + Better
            || (isBehindHead && Owner.room.find(head, overShoulder) + Better < Owner.room.find(head, behindHead));
        return isBehindHead ? behindHead : overShoulder;
    }

    /// <summary>Between his shoulders the cross would lie on his own neck: from there the camera looks over his head, if it can.</summary>
    internal Vector3 lookPast(Vector3 head, Vector3 place)
    {
        float aside = MathF.Abs(place.X);
        if (Owner.firstPersonActive || isBelowCeiling || aside >= PastTheNeck)
        {
            return place;
        }

        Vector3 above = place with { Y = MathF.Max(place.Y, MathF.Sqrt((PastTheNeck * PastTheNeck) - (aside * aside))) };
        return above == place || Owner.room.foresee(head, above) < 1f ? place : above;
    }

    /// <summary>Of the picture, a metre before the camera.</summary>
    internal float halfWidthOf(float fieldOfView) =>
        MathF.Tan(fieldOfView * 0.5f * Maths.DegreesToRadians) * (Owner.mainCamera.OrNull()?.Aspect ?? 1f);

    /// <summary>
    /// In a pipe, and right after it, the camera would bump against its ceiling and come so near that he is gone from the picture. Level
    /// with his head there is room.
    /// </summary>
    private Vector3? goBelowCeiling(Vector3 head, Vector3 behindHead)
    {
        Vector3 up = Owner.pivotCameraTransform!.ToLocalDirection(Transform.Up);
        float height = Vector3.Dot(behindHead, up);
        float room = Owner.views.crouching && height is > 0f and < MostLowered ? Owner.room.foresee(head, behindHead) : 1f;
        Vector3 level = behindHead - (up * (height + BelowTheHead));
        isBelowCeiling = room < (isBelowCeiling ? RoomToRise : NearBehindHead) && Owner.room.foresee(head, level) > room + StaysLow;
        return isBelowCeiling ? level : null;
    }

    /// <summary>Half of a shared screen is so narrow that whoever aims would stand on its border, cut in two.</summary>
    private Vector3 stepBack(playerCamera.cameraStateInfo state)
    {
        float halfWidth = halfWidthOf(state.initialFovValue);
        Vector3 place = state.camPositionOffset;
        return halfWidth > 0f ? place with { Z = MathF.Min(place.Z, -MathF.Abs(place.X) / (WellInside * halfWidth)) } : place;
    }

    private bool hasCompany()
    {
        if (Owner.firstPersonActive || Owner.views.aimingInThirdPerson || Owner.playerControllerManager is not { } character)
        {
            return false;
        }

        Transform body = character.Transform;
        Vector3 ahead = Owner.pivotCameraTransform!.Forward.OnPlane(body.Up).Normalized();
        if (Owner.room.hasSomebody(body.Position + body.Up, ahead, ArmsLength, 0.2f))
        {
            lastCompany = Time.Now;
        }

        return Time.Now < lastCompany + StaysAside;
    }
}
