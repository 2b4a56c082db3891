/*
 * Shows one page of the open tutorial at a time, and builds tutorials out of plain texts. Keys and
 * the end of a film come in through setNextPanelOnTutorial. Each turn passes through turnTo, which
 * sets the index that the film is then looked up by, so the film has to be started after it.
 */
using static Tarnwick.Game.playerTutorialSystem;

namespace Tarnwick.Game;

/// <summary>Pages forward and back.</summary>
[ActsOnce]
public sealed class tutorialPages : ComponentPart<playerTutorialSystem>
{
    /// <summary>Whoever was about to press something else reads at least a word first.</summary>
    private const float SecondsToRead = 1.5f;

    public int currentTutorialPanelIndex { get; private set; }

    /// <summary>After the last page the tutorial closes.</summary>
    public void setNextPanelOnTutorial()
    {
        if (!Owner.tutorialOpened || Owner.currentTutorialInfo is not { } tutorial)
        {
            return;
        }

        // Of three pages the last has index 2, and 2 + 1 >= 3 closes. A tutorial without pages
        // closes at the first call.
        if (currentTutorialPanelIndex + 1 >= tutorial.tutorialPanelList.Count)
        {
            Owner.closeTutorial();
            return;
        }

        turnTo(tutorial, currentTutorialPanelIndex + 1);
        Owner.film.playTutorialVideo(tutorial);
    }

    /// <summary>Before the first page there is none, and its film goes on.</summary>
    public void setPreviousPanelOnTutorial()
    {
        if (Owner.tutorialOpened && currentTutorialPanelIndex > 0 && Owner.currentTutorialInfo is { } tutorial)
        {
            turnTo(tutorial, currentTutorialPanelIndex - 1);
            Owner.film.playTutorialVideo(tutorial);
        }
    }

    /// <summary>
    /// Unlike the turns forward and back, this starts no film.
    /// </summary>
    internal void showFirst(tutorialInfo tutorial)
    {
        tutorial.panelGameObject.OrNull()?.SetActive(true);
        turnTo(tutorial, 0);
    }

    internal void hide(tutorialInfo tutorial)
    {
        turnTo(tutorial, 0);
        tutorial.panelGameObject.OrNull()?.SetActive(false);
    }

    /// <summary>Pages with nothing but a text each.</summary>
    internal tutorialInfo write(string tutorialName, List<string> texts, SceneObject page)
    {
        SceneObject screen = Scene.Create(tutorialName, Owner.tutorialsPanel.OrNull());
        screen.Add<Element>().Anchor = Anchor.Stretch;
        // Stays hidden until showFirst switches it on.
        screen.SetActive(false);
        var tutorial = new tutorialInfo
        {
            Name = tutorialName,
            panelGameObject = screen,
            pressAnyButtonToNextTutorial = true,
            timeToEnableKeys = SecondsToRead,
            playTutorialOnlyOnce = true,
            texts = texts,
            actions = [.. texts.SelectMany(keyHint.actionsIn).Distinct()],
        };
        foreach (string text in texts)
        {
            SceneObject copy = Scene.Copy(page, screen.Transform);
            // The count is taken before the page is added, so the first is "Page 1".
            copy.Name = $"Page {tutorial.tutorialPanelList.Count + 1}";
            List<keyHint> hints = [];
            // The copies lie under a screen that is switched off, so without includeInactive their
            // hints could be missed and keep the template's words.
            copy.GetInChildren(hints, includeInactive: true);
            hints.ForEach(hint => hint.words = text);
            tutorial.tutorialPanelList.Add(new panelInfo { Name = copy.Name, panelGameObject = copy });
        }

        return tutorial;
    }

    private void turnTo(tutorialInfo tutorial, int index)
    {
        // Page and film share one index: the film of page 2 has to be second in videoInfoList,
        // even if page 1 has none.
        currentTutorialPanelIndex = tutorial.currentVideoIndex = index;
        for (int i = 0; i < tutorial.tutorialPanelList.Count; i++)
        {
            tutorial.tutorialPanelList[i].panelGameObject.OrNull()?.SetActive(i == index);
        }
    }
}
