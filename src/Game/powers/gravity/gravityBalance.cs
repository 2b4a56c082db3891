namespace Tarnwick.Game;

/// <summary>Whatever left the character or its view leaning, they come upright again for the gravity in force.</summary>
public sealed class gravityBalance : ComponentPart<gravitySystem>
{
    private const float Speed = 8f;

    /// <summary>Degrees that nobody sees.</summary>
    private const float Unseen = 0.5f;

    /// <summary>In steps, where the body is as it is; between them one sees where it was.</summary>
    internal void keepBodyUpright()
    {
        if (hasGround && isBodyFree())
        {
            raise(Transform);
        }
    }

    internal void keepViewUpright()
    {
        if (hasGround && Owner.rig is { } rig && Owner.playerCameraManager is { showsCharacter: true })
        {
            raise(rig);
        }
    }

    private bool hasGround => !Owner.turn.rotating && !Owner.character.isPlayerOnFFOrZeroGravityModeOn() && !Owner.jump.isJumping;

    private void raise(Transform leaning)
    {
        if (Maths.Angle(leaning.Up, Owner.ownUp.currentNormal) > Unseen)
        {
            leaning.Rotation = Rotation.Slerp(
                leaning.Rotation, upright.stand(leaning.Rotation, Owner.ownUp.currentNormal), 1f - MathF.Exp(-Speed * Time.Delta));
        }
    }

    /// <summary>In flight the body lies; what holds it turns it as it needs.</summary>
    private bool isBodyFree() =>
        Owner.character is { Enabled: true, playerSetAsChildOfParent: false }
        && Owner.character.flight.isUpright && Owner.character.isFree(claims.body | claims.dead);
}
