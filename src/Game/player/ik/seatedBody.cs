namespace Tarnwick.Game;

/// <summary>A body in the seat of a vehicle: hands on the wheel, swaying in curves, the head where the road goes.</summary>
public sealed class seatedBody : ComponentPart<IKSystem>
{
    private const string Seated = "Seated";
    private const string Standing = "Grounded";

    /// <summary>How much body, head and eyes follow the wheel.</summary>
    public IKSystem.IKSettings settings = new();

    /// <summary>Seconds for which he looks at what startled him, and in which his head gets there and back.</summary>
    private const float Stare = 2f;
    private const float SecondsToTurn = 0.25f;

    private IKDrivingSystem.IKDrivingInformation? seat;
    private Transform? startling;
    private double staresUntil;
    private float turned;

    public bool driving { get; private set; }

    /// <summary>Of his own eyes.</summary>
    internal bool looksOut => seat?.vehicleSeatInfo.currentlyOnFirstPerson == true;

    public void setDrivingState(bool state, IKDrivingSystem.IKDrivingInformation? IKPositions)
    {
        driving = state;
        seat = state ? IKPositions : null;
        Owner.animator?.SetBool(Seated, state);
        if (!Owner.boarding.isUnderWay)
        {
            settle();
        }
    }

    /// <summary>Nobody saw him get here: in the seat he sits, and beside it he stands, from the first picture on.</summary>
    internal void settle()
    {
        string pose = driving ? Seated : Standing;
        if (Owner.animator is { } animator && animator.GetStates().Contains(pose))
        {
            animator.CrossFade(pose, 0f);
        }
    }

    internal void lookAt(Transform thing) => (startling, staresUntil) = (thing, Time.Now + Stare);

    internal void lead(Animator posed)
    {
        if (seat == null)
        {
            return;
        }

        if (seat.vehicleSeatInfo.seatTransform.IsAlive())
        {
            Transform.Position = seat.vehicleSeatInfo.seatTransform.Position;
            Transform.Rotation = seat.vehicleSeatInfo.seatTransform.Rotation;
        }

        foreach (IKDrivingSystem.IKDrivingPositions limb in seat.IKDrivingPos)
        {
            if (limb.position.IsAlive())
            {
                Owner.limbs.lead(limb.limb, limb.position, 1f);
            }
        }

        foreach (IKDrivingSystem.IKDrivingKneePositions knee in seat.IKDrivingKneePos)
        {
            Owner.limbs.bend(knee.knee, knee.position, 1f);
        }

        if (seat.useSteerDirection && seat.steerDirecion.IsAlive())
        {
            posed.SetLookAtPosition(seat.steerDirecion.Position + seat.steerDirecion.Forward);
            posed.SetLookAtWeight(settings.weight, settings.bodyWeight, settings.headWeight, settings.eyesWeight, settings.clampWeight);
        }

        if (seat.shakePlayerBodyOnCollision)
        {
            sway(seat);
        }

        if (seat.useHeadLookPosition && seat.headLookPosition.IsAlive())
        {
            posed.SetLookAtWeight(1f, 0f, 1f);
            posed.SetLookAtPosition(seat.headLookPosition.Position);
        }

        bool isStaring = startling.IsAlive() && Time.Now < staresUntil && !looksOut;
        turned = Maths.MoveTowards(turned, isStaring ? 1f : 0f, Scene.Animation.Delta / SecondsToTurn);
        if (turned > 0f && startling.IsAlive())
        {
            posed.SetLookAtWeight(Maths.Ease(turned), 0.2f, 1f);
            posed.SetLookAtPosition(startling.Position + startling.Up);
        }
    }

    /// <summary>After the body is posed.</summary>
    internal void turnHead()
    {
        if (seat is { useHeadLookDirection: true } && seat.headLookDirection.IsAlive() && Owner.animator?.Bone(HumanBone.Head) is { } head)
        {
            Vector3 ahead = Vector3.Transform(seat.headLookDirection.Forward, head.Rotation.Inverse());
            head.LocalEulerAngles = -Rotation.FromTo(ahead, Vector3.UnitZ).ToEuler();
        }
    }

    /// <summary>The bounds of the first and last axis are crossed over, as the forces of the seat are.</summary>
    private void sway(IKDrivingSystem.IKDrivingInformation seat)
    {
        seat.currentSeatShake = Maths.Lerp(seat.currentSeatShake, Vector3.Zero, Time.Delta * seat.shakeFadeSpeed);
        float side = Time.Wave(seat.shakeSpeed), along = Time.Wave(seat.shakeSpeed, MathF.PI / 2f);
        Vector3 lean = (seat.currentAngularDirection * seat.forceDirection)
            + (new Vector3(along * 0.5f, -along, side * -0.5f) * seat.currentSeatShake);
        (Vector3 least, Vector3 most) = (seat.forceDirectionMinClamp, seat.forceDirectionMaxClamp);
        lean = new Vector3(
            Maths.Clamp(lean.X, least.Z, most.Z), Maths.Clamp(lean.Y, least.Y, most.Y), Maths.Clamp(lean.Z, least.X, most.X));
        seat.currentSeatUpRotation = lean;
        if (seat.playerBodyParent.IsAlive())
        {
            seat.playerBodyParent.LocalRotation = Rotation.Lerp(
                seat.playerBodyParent.LocalRotation, Rotation.Euler(lean), Time.Delta * seat.stabilitySpeed);
        }
    }
}
