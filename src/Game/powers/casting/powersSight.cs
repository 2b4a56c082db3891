namespace Tarnwick.Game;

/// <summary>Where powers are aimed: what the middle of the picture shows.</summary>
public sealed class powersSight : ComponentPart<otherPowers>
{
    /// <summary>What can be aimed at. Left out, it is what the character's weapons can hurt.</summary>
    public LayerMask layerToDamage;

    /// <summary>What shots leave marks on. Left out, it is what the character's weapons mark.</summary>
    public LayerMask targetForScorchLayer;

    /// <summary>Along the player's aim, or from the eyes of a character without a camera.</summary>
    internal Transform eye =>
        Owner.playerCameraManager?.aiming.eye
        ?? Owner.playerControllerManager?.playerCameraGameObject.OrNull()?.Transform ?? Transform;

    internal bool isFirstPerson => Owner.playerCameraManager?.firstPersonActive ?? false;

    /// <summary>Beside the character's chest.</summary>
    internal Vector3 origin => Owner.playerCameraManager?.aiming.start ?? eye.Position;

    /// <summary>The first thing there that is no part of the character.</summary>
    /// <param name="layers">Left out, they are those that powers hurt.</param>
    internal bool find(out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Physics.LookPast(Transform, origin, eye.Forward, out hit, distance, layers ?? layerToDamage);

    internal void begin()
    {
        if (layerToDamage == LayerMask.Nothing)
        {
            layerToDamage = Owner.weaponsManager?.targetToDamageLayer ?? LayerMask.Everything;
        }
    }
}
