namespace Tarnwick.Game;

/// <summary>Where powers are aimed: what the middle of the picture shows.</summary>
public sealed class powersSight : ComponentPart<otherPowers>
{
    private const float ChestHeight = 1.4f;

    /// <summary>What can be aimed at. Left out, it is what the character's weapons can hurt.</summary>
    public LayerMask layerToDamage;

    /// <summary>The player's camera, or the eyes of a character without one.</summary>
    internal Transform eye =>
        Owner.playerCameraManager.OrNull()?.getCameraTransform().OrNull()
        ?? Owner.playerControllerManager.OrNull()?.getPlayerCameraGameObject().OrNull()?.Transform ?? Transform;

    internal bool isFirstPerson => Owner.playerCameraManager.OrNull()?.isFirstPersonActive() ?? false;

    /// <summary>Beside the character's chest. What stands between its back and the camera is in nobody's way.</summary>
    internal Vector3 origin
    {
        get
        {
            Transform from = eye;
            Vector3 chest = Transform.Position + (Physics.UpOf(Object) * ChestHeight);
            return from.Position + (from.Forward * MathF.Max(0f, Vector3.Dot(chest - from.Position, from.Forward)));
        }
    }

    /// <summary>The first thing there that is no part of the character.</summary>
    /// <param name="layers">Left out, they are those that powers hurt.</param>
    internal bool find(out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Physics.LookPast(Transform, origin, eye.Forward, out hit, distance, layers ?? layerToDamage);

    internal void begin()
    {
        if (layerToDamage == LayerMask.Nothing)
        {
            layerToDamage = Owner.weaponsManager.OrNull()?.targetToDamageLayer ?? LayerMask.Everything;
        }
    }
}
