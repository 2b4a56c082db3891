namespace Tarnwick.Game;

/// <summary>
/// What any picture on the screen shows, be it a player's half or a chapter's last: nothing appears out of nothing before somebody's eyes.
/// </summary>
internal static class anyPicture
{
    /// <param name="thing">Hides nothing from anybody.</param>
    /// <param name="place">On the ground. A metre above it is what one would see.</param>
    /// <param name="tiny">Metres from which nobody sees it come or go.</param>
    public static bool shows(Transform thing, Vector3 place, float tiny)
    {
        Vector3 middle = place + thing.Up;
        IReadOnlyList<Camera> cameras = thing.Scene.Rendering.Cameras;
        for (int i = 0; i < cameras.Count; i++)
        {
            if (cameras[i] is { Target: null } camera && camera.Transform.Position is var eye
                && Vector3.Distance(eye, middle) < tiny && overlayPoint.Of(middle, camera, Vector2.One).IsOnScreen
                && plainSight.reaches(viewerOf(camera), eye, thing, middle, LayerMask.Of(0)))
            {
                return true;
            }
        }

        return false;
    }

    private static playerController? viewerOf(Camera camera)
    {
        foreach (playerController player in localPlayers.In(camera.Scene))
        {
            if (player.playerCameraManager?.mainCamera == camera)
            {
                return player;
            }
        }

        return null;
    }
}
