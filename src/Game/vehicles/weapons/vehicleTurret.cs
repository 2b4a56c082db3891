namespace Tarnwick.Game;

/// <summary>Turns the base of the weapons to the aimed place, as far as it goes.</summary>
public sealed class vehicleTurret : ComponentPart<vehicleWeaponSystem>
{
    public bool hasBaseRotation = true;

    /// <summary>Turns sideways.</summary>
    public SceneObject? baseY;

    /// <summary>Below it, turns up and down.</summary>
    public SceneObject? baseX;
    public float baseYRotationSpeed = 10f;
    public float baseXRotationSpeed = 10f;

    /// <summary>The farthest down, in degrees.</summary>
    public float minimumX = 25f;

    /// <summary>The farthest up: 315 is 45 degrees over the horizon.</summary>
    public float maximumX = 315f;

    /// <summary>To the right, and as an angle below 360 to the left. 360 turns all the way round.</summary>
    public float minimumY = 360f;
    public float maximumY = 360f;

    /// <summary>The aimed place is within its reach: shots go there, and not just ahead.</summary>
    [BeginsAnew("whoever aims shows where")] public bool aimingCorrectly { get; private set; }

    /// <summary>Something turns the barrels.</summary>
    internal bool hasBase => hasBaseRotation && baseY.IsAlive();

    internal void turn()
    {
        if (!hasBase)
        {
            // Nothing turns its barrels: they shoot where they point.
            aimingCorrectly = false;
            return;
        }

        Transform yaw = baseY!.Transform, pitch = baseX.OrNull()?.Transform ?? yaw;
        Vector3 way = Owner.aim.pointTargetPosition - pitch.Position;
        Vector3 local = (yaw.Parent?.Rotation ?? Quaternion.Identity).Inverse().Rotate(way);
        float side = MathF.Atan2(local.X, local.Z) * Maths.RadiansToDegrees;
        float height = -MathF.Atan2(local.Y, new Vector2(local.X, local.Z).Length()) * Maths.RadiansToDegrees;
        float reachableSide = minimumY >= 360f ? side : Maths.Clamp(side, maximumY - 360f, minimumY);
        float reachableHeight = Maths.Clamp(height, maximumX - 360f, minimumX);
        aimingCorrectly = MathF.Abs(side - reachableSide) < 0.5f && MathF.Abs(height - reachableHeight) < 0.5f;
        approach(reachableSide, reachableHeight);
    }

    /// <summary>Nobody is at the weapons.</summary>
    internal void rest()
    {
        if (hasBase)
        {
            approach(0f, 0f);
        }
    }

    private void approach(float side, float height)
    {
        // A loaded game begins where they pointed.
        Transform yaw = baseY!.Transform;
        float seconds = Scene.Animation.Delta;
        yaw.LocalRotation = Rotation.Slerp(yaw.LocalRotation, Rotation.Euler(0f, side, 0f), pace.glide(baseYRotationSpeed, seconds));
        if (baseX.IsAlive())
        {
            baseX.Transform.LocalRotation = Rotation.Slerp(
                baseX.Transform.LocalRotation, Rotation.Euler(height, 0f, 0f), pace.glide(baseXRotationSpeed, seconds));
        }
    }
}
