namespace Tarnwick.Game;

/// <summary>
/// Walls that are too high to jump onto and too low to hang from: whoever falls short of the top, with the stick toward it, pushes himself
/// up.
/// </summary>
public sealed class lowWall : ComponentPart<climbLedgeSystem>
{
    /// <summary>The animation of the climb leads from an edge so high over the feet, and so far ahead.</summary>
    private const float HangingHeight = 2.08f;
    private const float HangingDistance = 0.3f;

    /// <summary>The part of the climb that passes before the body rises.</summary>
    private const float FirstPull = 0.1f;

    /// <summary>Seconds in which the body goes over from its fall to the climb.</summary>
    private const float Catch = 0.15f;

    public string climbLedgeActionName = "Climb Ledge";

    private float part;
    private float firstPart;
    private Vector3 missing;
    private Quaternion startRotation;
    private Quaternion targetRotation;

    /// <summary>The body is on its way up.</summary>
    internal bool isActive { get; private set; }

    /// <summary>Hanging from it, the feet would be in the ground.</summary>
    internal bool isTooLow(float edge) =>
        Owner.probe.cast(Transform.Position + (Transform.Up * edge), -Transform.Up, HangingHeight + 0.1f, out _);

    internal bool find()
    {
        playerController character = Owner.character;
        bool wantsUp = Vector3.Dot(character.moveInput, Transform.Forward) > 0.5f;
        if (!wantsUp || Vector3.Dot(character.mainRigidbody!.Velocity, Transform.Up) > 0f || !Owner.probe.findLowEdge(out RayHit face))
        {
            return false;
        }

        Owner.rules.see(face.Object);
        if (Owner.rules.stopGrabLedge || !Owner.rules.canClimbCurrentLedgeZone || !isTooLow(Owner.probe.topHeight))
        {
            return false;
        }

        Vector3 up = Transform.Up, ahead = -face.Normal.OnPlane(up).Normalized();
        targetRotation = Rotation.Look(ahead, up);
        Vector3 edge = face.Point + (up * Vector3.Dot(Transform.Position + (up * Owner.probe.topHeight) - face.Point, up));
        return Owner.probe.markLowEdge(edge, ahead) && Owner.probe.hasRoomToStand();
    }

    /// <summary>Joins the climb where the body already is.</summary>
    internal void pushUp()
    {
        Owner.grip.holdLowWall(targetRotation);
        Owner.soundClimb();
        isActive = true;
        float risen = Maths.Clamp01(1f - (Owner.probe.topHeight / HangingHeight));
        part = firstPart = FirstPull + ((1f - FirstPull) * (0.5f - MathF.Sin(MathF.Asin(1f - (2f * risen)) / 3f)));
        startRotation = Transform.Rotation;
        missing = Transform.Position - placeAt(part);
        Owner.animator?.CrossFade(climbLedgeActionName, Catch, from: part);
    }

    internal void stop() => isActive = false;

    internal void update()
    {
        float seconds = MathF.Max(Owner.climb.timeToClimbLedgeThirdPerson, 0.01f);
        part += Time.Delta / seconds;
        float caught = Maths.Clamp01((part - firstPart) * seconds / Catch);
        Quaternion turned = Rotation.Slerp(startRotation, Owner.grip.playerTargetRotation, caught);
        Transform.SetPose(placeAt(part) + (missing * (1f - caught)), turned);
        if (part >= 1f)
        {
            Owner.grip.resumePlayer();
        }
    }

    /// <summary>The way of the feet in the animation: it begins and ends softly.</summary>
    private Vector3 placeAt(float part)
    {
        float passed = Maths.Clamp01((part - FirstPull) / (1f - FirstPull));
        Vector3 top = Owner.probe.climbLedgZone!.Position;
        Vector3 hanging = Owner.probe.holdLedgeZone!.Position
            + Vector3.Transform(new Vector3(0f, -HangingHeight, -HangingDistance), Owner.grip.playerTargetRotation);
        return Vector3.Lerp(hanging, top, passed * passed * (3f - (2f * passed)));
    }
}
