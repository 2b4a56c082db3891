namespace Tarnwick.Game;

/// <summary>How long a message stays on a player's screen.</summary>
internal static class brieflyShown
{
    /// <summary>As long over an open menu, behind which the world stands still; what nobody sees waits to be read.</summary>
    public static IEnumerator<Wait> show(SceneObject? panel, float seconds)
    {
        panel.OrNull()?.SetActive(true);
        for (float left = seconds; left > 0f && panel.IsAlive();)
        {
            yield return Wait.NextFrame;
            left -= panel.OrNull()?.Get<Element>() is { IsSeen: false } ? 0f : panel.Scene.Time.RealDelta;
        }

        panel.OrNull()?.SetActive(false);
    }
}
