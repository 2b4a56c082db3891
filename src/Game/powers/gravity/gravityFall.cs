namespace Tarnwick.Game;

/// <summary>Deep falls: the picture shakes, and under another gravity the body turns to whatever it falls on.</summary>
public sealed class gravityFall : ComponentPart<gravitySystem>
{
    public bool searchNewSurfaceOnHighFallSpeed = true;
    public float minSpeedToSearchNewSurface = 15f;
    public bool shakeCameraOnHighFallSpeed = true;
    public float minSpeedToShakeCamera = 15f;

    private bool isShaking;

    internal void check()
    {
        playerController character = Owner.character;
        if (character.isPlayerOnGround() || character.isPlayerOnFFOrZeroGravityModeOn() || Owner.choosingDirection || Owner.searchingSurface
            || character.usingJetpack || character.jetPackEquiped || character.flyModeActive || character.isPlayerDead())
        {
            return;
        }

        float speed = -Vector3.Dot(Owner.body.Velocity, Transform.Up);
        if (shakeCameraOnHighFallSpeed && !isShaking && speed > minSpeedToShakeCamera)
        {
            isShaking = true;
            Owner.playerCameraManager.OrNull()?.shakeCamera();
            if (Owner.weaponsManager.OrNull()?.isPlayerCarringWeapon() != true)
            {
                Owner.rotateMeshPlayer();
            }
        }

        if (searchNewSurfaceOnHighFallSpeed && speed > minSpeedToSearchNewSurface && !Owner.isUsingRegularGravity())
        {
            Owner.walk.forgetSurface();
            Owner.flight.searchBelow();
        }
    }

    internal void land()
    {
        if (isShaking)
        {
            isShaking = false;
            Owner.playerCameraManager.OrNull()?.stopShakeCamera();
        }
    }
}
