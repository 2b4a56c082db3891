namespace Tarnwick.Game;

/// <summary>
/// What tells a player where he aims, leaps or lands stands in his picture alone: his friends have the same marks, and would take it for
/// theirs.
/// </summary>
internal static class ownMark
{
    /// <param name="mark">With all that hangs below it.</param>
    /// <param name="player">Null where nobody looks, such as in a vehicle that drives itself.</param>
    internal static void give(SceneObject? mark, playerCamera? player)
    {
        if (!mark.IsAlive())
        {
            return;
        }

        List<Renderer> parts = spareLists<Renderer>.rent();
        mark.GetInChildren(parts, includeInactive: true);
        foreach (Renderer part in parts)
        {
            part.SeenOnlyBy = player.OrNull()?.mainCamera.OrNull();
        }

        spareLists<Renderer>.giveBack(parts);
    }
}
