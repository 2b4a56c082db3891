namespace Tarnwick.Game;

/// <summary>
/// What a level has built of its players. Whoever comes while it runs is a copy of one who has played already, and needs none of the signs,
/// rows and icons that play has added to him: he gets his own.
/// </summary>
internal sealed class playersAtStart
{
    private readonly HashSet<SceneObject> parts = [];

    public void note(Transform players)
    {
        parts.Add(players.Object);
        foreach (Transform child in players.ChildList)
        {
            note(child);
        }
    }

    /// <summary>The copy must not have begun to live.</summary>
    public void strip(Transform copy, Transform original)
    {
        for (int i = Math.Min(copy.ChildCount, original.ChildCount) - 1; i >= 0; i--)
        {
            if (parts.Contains(original.Child(i).Object))
            {
                strip(copy.Child(i), original.Child(i));
            }
            else
            {
                copy.Child(i).Object.DestroyNow();
            }
        }
    }
}
