namespace Tarnwick.Game;

/// <summary>The slot that was clicked, and what can be done with it.</summary>
public sealed class slotChoice : ComponentPart<saveGameSystem>
{
    /// <summary>Whoever has played no longer than this since the last save loads without being asked.</summary>
    private const float SecondsWithoutQuestion = 10f;

    private Colour originalColor = Colour.White;

    /// <summary>The colour of these buttons shows what can be done with the chosen slot.</summary>
    public Image? saveButton;
    public Image? loadButton;
    public Image? deleteButton;
    public Colour disableButtonsColor;

    /// <summary>
    /// These ask before a game is lost. They close with the choice, or they would still be there when the menu opens again.
    /// </summary>
    public SceneObject? deleteQuestion;

    /// <summary>The question's button saves again, and then over the game in the chosen slot. Without a question nobody is asked.</summary>
    public SceneObject? saveQuestion;

    /// <summary>Its button loads the chosen game after all. Without a question nobody is asked.</summary>
    public SceneObject? loadQuestion;

    /// <summary>
    /// Shown where two have saved the chosen game and a gamepad lies there: on, one of them goes on alone. Without a gamepad he does so
    /// anyway.
    /// </summary>
    public Toggle? aloneSwitch;

    public bool canSave { get; private set; }

    public bool canLoad { get; private set; }

    public bool canDelete { get; private set; }

    public Button? currentButton { get; private set; }

    /// <summary>The chosen slot; -1 is none.</summary>
    public int currentButtonIndex { get; private set; } = -1;

    private bool isOfTwo => Owner.files.progress.countPlayers(currentButtonIndex) > 1;

    public void getSaveButtonSelected(Button button)
    {
        currentButtonIndex = Owner.slots.saveGameListElements.FindLastIndex(slot => slot.button == button);
        saveGameSystem.buttonInfo? slot = currentButtonIndex < 0 ? null : Owner.slots.saveGameListElements[currentButtonIndex];
        currentButton = slot == null ? currentButton : button;
        bool holdsSave = slot is { infoAdded: true }, isCheckpoint = slot is { isCheckpointSave: true };

        // A game in which somebody lies dead would begin with his rise.
        bool isLiving = !applyDamage.checkIfDead(Owner.user);
        changeButtonsColor(
            true, isLiving && slot is { isCheckpointSave: false, holdsCheckpoint: false }, holdsSave, holdsSave && !isCheckpoint);
        if (canSave && saveButton.IsAlive())
        {
            goOnAt(saveButton);
        }
        else if (canLoad)
        {
            goOnAt(loadButton);
        }
    }

    public void changeButtonsColor(bool keepSelection, bool save, bool load, bool delete)
    {
        (canSave, canLoad, canDelete) = (save, load, delete);
        show(saveButton, save);
        show(loadButton, load);
        show(deleteButton, delete);
        if (!keepSelection)
        {
            currentButton = null;
            currentButtonIndex = -1;
            deleteQuestion.OrNull()?.SetActive(false);
            saveQuestion.OrNull()?.SetActive(false);
            loadQuestion.OrNull()?.SetActive(false);
        }

        aloneSwitch.OrNull()?.Object.SetActive(load && isOfTwo && localParty.findsGamepad(Scene));
        for (int i = 0; i < Owner.slots.saveGameListElements.Count; i++)
        {
            Owner.slots.saveGameListElements[i].selectionMark.OrNull()?.Enabled = i == currentButtonIndex;
        }

        void show(Image? image, bool isAvailable)
        {
            if (image.IsAlive())
            {
                image.Colour = isAvailable ? originalColor : disableButtonsColor;
                if (image.Object.GetInParents<Button>() is { } button)
                {
                    button.IsInteractable = isAvailable;
                }
            }
        }
    }

    /// <summary>The list opens at its top, where the latest games are, and keys and gamepads begin at a slot that is seen there.</summary>
    internal void begin()
    {
        if (Owner.slots.findFirst() is { } first)
        {
            Scene.Interface.Focus(first);
            StartRoutine(beginInView(first));
        }
    }

    private IEnumerator<Wait> beginInView(Button first)
    {
        yield return Wait.NextFrame;
        if (first.IsAlive() && first.IsFocused && first.Object.GetInParents<ScrollView>() is { } list && !list.Shows(first.Element))
        {
            Scene.Interface.Focus(Owner.slots.findUppermost());
        }
    }

    /// <summary>Whoever has keys or a gamepad sees the slot, and what it holds now.</summary>
    internal void returnTo(Button? slot)
    {
        if (slot.IsAlive())
        {
            Scene.Interface.Focus(slot);
            StartRoutine(reveal(slot));
        }
    }

    /// <summary>A list that has just been opened has no places yet.</summary>
    private static IEnumerator<Wait> reveal(Button slot)
    {
        yield return Wait.NextFrame;
        if (slot.IsAlive())
        {
            slot.Object.GetInParents<ScrollView>()?.Reveal(slot.Element);
        }
    }

    /// <summary>Somebody else has saved into this slot, or emptied it: whoever had chosen it chooses again.</summary>
    internal void lookAgain(int slot)
    {
        if (slot == currentButtonIndex)
        {
            Button? chosen = currentButton;
            changeButtonsColor(false, false, false, false);
            returnTo(chosen);
        }
    }

    /// <summary>Who loads a game of two says whether his friend comes along.</summary>
    internal void tellParty()
    {
        if (aloneSwitch.IsAlive() && isOfTwo)
        {
            localParty.Of(Scene).goOn(aloneSwitch.IsOn && aloneSwitch.Object.IsActiveSelf);
        }
    }

    /// <summary>"Save" lies beside "Load": whoever misses it mustn't lose the game that he wants to go on with.</summary>
    internal bool asksBeforeSaving() => canLoad && asks(saveQuestion);

    /// <summary>The running game is lost, also for a friend who plays it.</summary>
    internal bool asksBeforeLoading() => Scene.Find<gameManager>()?.playTime > SecondsWithoutQuestion && asks(loadQuestion);

    private static bool asks(SceneObject? window)
    {
        if (window.OrNull() is not { IsActive: false } question)
        {
            return false;
        }

        // A menu that nobody sees can't ask.
        question.SetActive(true);
        return question.IsActive;
    }

    /// <summary>Whoever reached none since he loaded a game goes back to that.</summary>
    internal bool chooseCheckpoint()
    {
        int loaded = Owner.files.saves.getLastSaveNumber();
        currentButtonIndex = Owner.slots.checkpointNumber;
        if (loaded >= 0 && loaded < Owner.slots.saveGameListElements.Count
            && !Owner.saving.loadFile().Exists(entry => entry.saveNumber == currentButtonIndex))
        {
            currentButtonIndex = loaded;
        }

        canLoad = currentButtonIndex >= 0;
        currentButton = canLoad ? Owner.slots.saveGameListElements[currentButtonIndex].button : null;
        return canLoad;
    }

    /// <summary>
    /// Keys and gamepads needn't walk past all other slots to the buttons. "Save" comes first and asks before a game is lost; "Load" lies
    /// beside it.
    /// </summary>
    private void goOnAt(Image? image)
    {
        if (image.OrNull()?.Object.GetInParents<Button>() is { } button)
        {
            Scene.Interface.Focus(button);
        }
    }

    internal void prepare() => originalColor = loadButton.OrNull()?.Colour ?? originalColor;
}
