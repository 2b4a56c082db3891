namespace Tarnwick.Game;

/// <summary>An element of a player's HUD into which missions and races write, one at a time.</summary>
/// <param name="seats">Null where the element belongs to nobody else.</param>
internal sealed class storyText(SceneObject element, Component story, hudSeats? seats)
{
    private readonly Text? text = element.Get<Text>();

    /// <summary>Takes it over from whoever wrote before.</summary>
    public void take() => seats?.take(element, story);

    public bool isTaken => seats?.isFor(element, story) != false;

    /// <summary>Shows it, unless another story came later and isn't done yet.</summary>
    public void show(string words = "")
    {
        if (element.IsAlive() && seats?.isFor(element, story) != false)
        {
            element.SetActive(true);
            text.OrNull()?.Value = words;
        }
    }

    /// <param name="isDone">Else it will be shown again.</param>
    public void hide(bool isDone = true)
    {
        if (element.IsAlive() && seats?.isFor(element, story) != false)
        {
            element.SetActive(false);
            if (isDone)
            {
                seats?.letGo(element);
            }
        }
    }
}
