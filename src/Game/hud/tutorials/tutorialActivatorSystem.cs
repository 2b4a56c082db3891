namespace Tarnwick.Game;

/// <summary>Shows a tutorial to the player whom an event hands over, such as the one who walks in here, in whichever body.</summary>
public sealed class tutorialActivatorSystem : Component
{
    /// <summary>Left out, the name of this object.</summary>
    public string tutorialName = "";

    /// <summary>Stands behind the name, so that the players' list can hold several kinds.</summary>
    public string extraString = "Controls";
    public bool tutorialActive = true;

    /// <summary>
    /// What it says, a text for each page, in the words of <see cref="keyHint"/>. Without any, the players' own list has it.
    /// </summary>
    [NameOf<keyHint>(InBraces = true)] public List<string> pages = [];

    /// <inheritdoc cref="playerTutorialSystem.tutorialInfo.opensInFight"/>
    public bool opensInFight;

    [BeginsAnew("who was there last")] public SceneObject? currentPlayer { get; private set; }

    internal string fullName => $"{(tutorialName.Length > 0 ? tutorialName : Object.Name)} {extraString}";

    [ActsOnce]
    public void activateTutorial(SceneObject? newPlayer)
    {
        if (!tutorialActive)
        {
            return;
        }

        currentPlayer = newPlayer.IsAlive() ? Scene.Find<playerCharactersManager>()?.findPlayerIn(newPlayer) ?? newPlayer : null;
        if (currentPlayer == null)
        {
            Print("WARNING: no player has been sent in the function call, check it is properly configured");
        }
        else if (currentPlayer.Get<playerInputManager>()?.pauseManager.OrNull()?.mainPlayerTutorialSystem.OrNull() is { } tutorials)
        {
            writeFor(tutorials);
            tutorials.activateTutorialByName(fullName);
        }
    }

    protected override string? FindGap(NameScope level) =>
        level.FindAll<tutorialActivatorSystem>().Find(other => other.fullName == fullName) is { } first && !first.pages.SequenceEqual(pages)
            ? "is read by nobody: another tutorial has the same name, and other `pages`" : base.FindGap(level);

    internal void writeFor(playerTutorialSystem reader) =>
        reader.write(fullName, pages, opensInFight, Get<Collider>() is { IsTrigger: true } ? Transform : null);
}
