namespace Tarnwick.Game;

/// <summary>Pushes from outside.</summary>
public sealed class characterPushes : characterPart
{
    private bool externalForceActive;
    private Vector3 externalForceValue;

    /// <summary>A push at once, as strong for a heavy character as for a light one.</summary>
    public void addExternalForce(Vector3 forceDireciton) => body.AddForce(forceDireciton * body.Mass, ForceMode.Impulse);

    /// <summary>Adds this velocity once, at the end of the next step.</summary>
    public void externalForce(Vector3 direction)
    {
        externalForceValue = direction;
        externalForceActive = true;
    }

    public void setRigidbodyVelocityToZero() => body.Velocity = Vector3.Zero;

    /// <summary>Throws the character into the air; its own jump comes on top.</summary>
    public void useJumpPlatform(Vector3 direction, ForceMode forceMode)
    {
        Owner.leaps.launch();
        if (forceMode == ForceMode.VelocityChange)
        {
            Owner.stopAtOnce();
        }

        body.AddForce(direction, forceMode);
    }

    public void ejectPlayerFromVehicle(float force)
    {
        Owner.leaps.launch();
        body.AddForce(Owner.currentNormal * force, ForceMode.Impulse);
    }

    internal void applyExternalForce()
    {
        if (externalForceActive)
        {
            body.Velocity += externalForceValue;
            externalForceActive = false;
        }
    }
}
