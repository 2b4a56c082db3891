using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

internal static class OwnBody
{
    /// <summary>Whether the player's own eyes may meet his body.</summary>
    public static bool SeesHimself(this playerController who) => who.IsSeenBy(who.getPlayerCameraManager()!.getMainCamera()!);

    public static bool IsSeenBy(this playerController who, Camera eyes) => who.OpacityTo(eyes) > 0.5f;

    /// <summary>How much of it: he is a shade while the camera goes past his head.</summary>
    public static float OpacityToHimself(this playerController who) => who.OpacityTo(who.getPlayerCameraManager()!.getMainCamera()!);

    private static float OpacityTo(this playerController who, Camera eyes) =>
        who.characterMeshGameObject!.IsActive ? who.characterMeshGameObject.GetInChildren<Renderer>()!.OpacityIn(eyes) : 0f;
}
