/*
 * Picks a random vertical and horizontal amount for a shot, each between the X and Y of its range,
 * and passes them to the weapons manager.
 */
namespace Tarnwick.Game;

/// <summary>Each shot throws the view off a little.</summary>
public sealed class holdNoise : ComponentPart<IKWeaponSystem>
{
    public bool useShotCameraNoise;

    /// <summary>The least and the most.</summary>
    public Vector2 verticalShotCameraNoiseAmount;
    public Vector2 horizontalShotCameraNoiseAmount;

    public void setShotCameraNoise()
    {
        if (useShotCameraNoise)
        {
            float vertical = Scene.Random.Range(verticalShotCameraNoiseAmount.X, verticalShotCameraNoiseAmount.Y);
            float horizontal = Scene.Random.Range(horizontalShotCameraNoiseAmount.X, horizontalShotCameraNoiseAmount.Y);
            // X carries the horizontal amount and Y the vertical one, the reverse of the order in
            // which they are picked.
            Owner.weaponsManager.OrNull()?.setShotCameraNoise(new Vector2(horizontal, vertical));
        }
    }
}
