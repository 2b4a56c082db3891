namespace Tarnwick.Game;

/// <summary>Whatever left the character or its view leaning, they come upright again for the gravity in force.</summary>
public sealed class gravityBalance : ComponentPart<gravitySystem>
{
    private const float Speed = 8f;

    /// <summary>Degrees that nobody sees.</summary>
    private const float Unseen = 0.5f;

    internal void keepUpright()
    {
        if (Owner.turn.rotating || Owner.character.isPlayerOnFFOrZeroGravityModeOn() || Owner.jump.isJumping)
        {
            return;
        }

        Vector3 up = Owner.currentNormal;
        float part = 1f - MathF.Exp(-Speed * Time.Delta);
        if (isBodyFree() && Maths.Angle(Transform.Up, up) > Unseen)
        {
            Transform.Rotation = Rotation.Slerp(Transform.Rotation, upright.stand(Transform.Rotation, up), part);
        }

        if (Owner.rig is { } rig && Owner.playerCameraManager is { showsCharacter: true } && Maths.Angle(rig.Up, up) > Unseen)
        {
            rig.Rotation = Rotation.Slerp(rig.Rotation, upright.stand(rig.Rotation, up), part);
        }
    }

    /// <summary>In flight the body lies; what holds it turns it as it needs.</summary>
    private bool isBodyFree() =>
        Owner.character is { flyModeActive: false, usingJetpack: false, sphereModeActive: false, actionActive: false, Enabled: true, playerSetAsChildOfParent: false }
        && !Owner.character.flight.isGettingUp && Owner.character.isFree(claims.body) && !Owner.character.isPlayerDead();
}
