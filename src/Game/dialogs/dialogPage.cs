/*
 * Lays out one line of a conversation at a time: text, speaker's name, answers, and the buttons to
 * go on or close. show fills everything anew and notes frame and time, which follow and giveAnswer
 * then check before they let an answer through. follow has to run each frame while a conversation
 * lasts, giveAnswer when the use key is pressed on a question. Neither picks an answer itself:
 * both click its button, whose handler hands the choice to the owner's lines. Answer buttons are
 * kept from page to page and only grow in number.
 */
namespace Tarnwick.Game;

/// <summary>The window with the line and its answers.</summary>
public sealed class dialogPage : ComponentPart<dialogSystem>
{
    public SceneObject? dialogPanel;
    public Text? currentDialogOwnerNameText;
    public SceneObject? dialogContentWithoutOptions;
    public SceneObject? dialogContentWithOptions;
    public Text? mainLineText;

    /// <summary>Where the line stands alone, and where above answers.</summary>
    public Element? mainLineTextWithoutOptions;
    public Element? mainLineTextWithOptions;
    public SceneObject? dialogOptionsPanel;
    public Element? dialogOptionsPanelRectTransform;
    public SceneObject? dialogOptionsParent;
    public SceneObject? nextLineButton;
    public SceneObject? closeDialogButton;
    public ScrollView? dialogOptionsScrollRect;
    public Element? dialogOptionsScrollRectRectTransform;

    /// <summary>The button that all answers are copied from. A second text in it names the answer's number key.</summary>
    public SceneObject? dialogOptionPrefab;

    /// <summary>Place and size of the answers below a line, and without one.</summary>
    public Element? dialogOptionsWithDialogLinePosition;
    public Element? dialogOptionsWithoutDialogLinePosition;
    public Element? dialogOptionsListSizeWithDialog;
    public Element? dialogOptionsListSizeWithoutDialog;

    /// <summary>Name the key that goes on, which fingers don't need.</summary>
    public List<SceneObject> keySigns = [];

    /// <summary>Whoever hurries through the lines doesn't answer before he sees the question.</summary>
    private const float SecondsToSee = 0.4f;

    /// <summary>
    /// In the order of the answers: button i shows answer i of the current line. Those beyond the
    /// current answers stay in the list, inactive.
    /// </summary>
    private readonly List<dialogPanelInfo> buttons = [];
    /// <summary>
    /// Waits to be focused by follow, which clears it, so each page moves the focus once and the
    /// player can then move it freely.
    /// </summary>
    private Control? wanted;
    /// <summary>
    /// Height and width of the ground before it was first shrunk. No place is copied onto the
    /// ground, so without this each question would shrink it further.
    /// </summary>
    private Vector2? fullGround;
    private long frameOfPage;
    private double timeOfPage;

    /// <summary>The buttons for answers that were made so far.</summary>
    [NotLevelData]
    public IReadOnlyList<dialogPanelInfo> dialogPanelInfoList => buttons;

    internal void show(dialogInfo line, string lineBefore, dialogContentSystem content)
    {
        List<dialogLineInfo> answers = line.dialogLineInfoList;
        bool asks = line.asks, repeats = answers.Count > 0 && line.showPreviousDialogLineOnOptions;
        // A question may keep the line before it on screen instead of its own text, but only if it
        // has answers.
        mainLineText.OrNull()?.Value = repeats ? lineBefore : line.dialogContent;
        copyPlace(asks ? mainLineTextWithOptions : mainLineTextWithoutOptions, mainLineText.OrNull()?.Get<Element>());
        dialogContentWithoutOptions.OrNull()?.SetActive(!asks);
        dialogContentWithOptions.OrNull()?.SetActive(asks);
        if (asks)
        {
            // Decided by the line's own text unless the earlier line is repeated; a question
            // without either gives its answers the place for no line.
            bool hasLine = repeats || line.dialogContent.Length > 0;
            copyPlace(hasLine ? dialogOptionsWithDialogLinePosition : dialogOptionsWithoutDialogLinePosition,
                dialogOptionsPanelRectTransform);
            copyPlace(hasLine ? dialogOptionsListSizeWithDialog : dialogOptionsListSizeWithoutDialog, dialogOptionsScrollRectRectTransform);
        }

        // The line's own name goes before the speaker's; if names are turned off, the text is
        // emptied so that no earlier name stays.
        currentDialogOwnerNameText.OrNull()?.Value =
            !content.showDialogOnwerName ? "" : line.dialogOwnerName.Length > 0 ? line.dialogOwnerName : content.speakerName;
        nextLineButton.OrNull()?.SetActive(!line.isLast && !asks);
        closeDialogButton.OrNull()?.SetActive(line.isLast);
        dialogOptionsPanel.OrNull()?.SetActive(asks);
        showAnswers(answers);
        if (asks)
        {
            takeOnlyTheRoomNeeded();
        }

        foreach (SceneObject sign in keySigns)
        {
            sign.OrNull()?.SetActive(!asks && Owner.playerInput?.usingTouchControls != true);
        }

        // The first answer is on top, whatever was scrolled before.
        dialogOptionsScrollRect.OrNull()?.ScrollPosition = new Vector2(0.5f, 1f);
        // Comes after showAnswers, which ties answers to buttons, and after the close button was
        // switched, because firstButton looks at both.
        wanted = firstButton(answers);
        frameOfPage = Time.FrameCount;
        timeOfPage = Time.RealNow;
    }

    internal void giveAnswer()
    {
        if (Time.RealNow > timeOfPage + SecondsToSee)
        {
            // With no active answer focused, nothing is clicked and the question stays.
            buttons.Find(static answer => answer is { dialogOptionGameObject.IsActive: true, dialogOptionButton.IsFocused: true })
                ?.dialogOptionButton!.Click();
        }
    }

    /// <summary>Keys and gamepads go on from the first answer at once.</summary>
    internal void follow()
    {
        // A page shown in frame 100 gets its focus in frame 102 at the earliest.
        if (wanted.IsAlive() && Time.FrameCount > frameOfPage + 1)
        {
            Scene.Interface.Focus(wanted, isSeen: Owner.playerInput?.usingTouchControls != true);
            wanted = null;
        }

        if (Owner.playerInput is { } hands && Time.RealNow > timeOfPage + SecondsToSee)
        {
            answerByNumber(hands);
        }
    }

    private void answerByNumber(playerInputManager hands)
    {
        int number = 0;
        foreach (dialogPanelInfo answer in buttons)
        {
            // The number rises only for active buttons, because the right side is skipped for the
            // others. With the second of three answers disabled, key 2 gives the third, as its
            // label says.
            if (answer.dialogOptionGameObject.IsActive && hands.wasTyped(++number))
            {
                answer.dialogOptionButton.OrNull()?.Click();
                return;
            }
        }
    }

    /// <summary>
    /// The first enabled answer, else the close button if it is showing, else the one for the next
    /// line.
    /// </summary>
    private Control? firstButton(List<dialogLineInfo> answers) =>
        answers.Find(static answer => !answer.lineDisabled)?.dialogLineButton
        ?? (closeDialogButton.OrNull() is { IsActive: true } close ? close : nextLineButton.OrNull())?.Get<Button>();

    private void showAnswers(List<dialogLineInfo> answers)
    {
        while (buttons.Count < answers.Count && dialogOptionPrefab.IsAlive())
        {
            buttons.Add(makeButton(dialogOptionPrefab));
        }

        int number = 0;
        bool hasKeys = Owner.playerInput is { } hands && hands.hasKeyboard() && !hands.hasGamepadInHand && !hands.usingTouchControls;
        for (int i = 0; i < buttons.Count; i++)
        {
            // Null for buttons left over from a page with more answers, which hides them.
            dialogLineInfo? answer = i < answers.Count ? answers[i] : null;
            buttons[i].dialogOptionGameObject.SetActive(answer is { lineDisabled: false });
            if (answer != null)
            {
                answer.dialogLineButton = buttons[i].dialogOptionButton;
                buttons[i].dialogOptionText.OrNull()?.Value = answer.dialogLineContent;
                number += answer.lineDisabled ? 0 : 1;
                buttons[i].keyText.OrNull()?.Value = hasKeys ? $"[{number}]" : "";
            }
        }
    }

    private dialogPanelInfo makeButton(SceneObject prefab)
    {
        SceneObject copy = Scene.Copy(prefab, dialogOptionsParent.OrNull()?.Transform);
        copy.Name = $"{prefab.Name} {buttons.Count + 1}";
        copy.SetActive(true);
        Button? button = copy.Get<Button>();
        // Added once per button, so it passes the button and not an answer, which changes with
        // each page.
        button?.Clicked.Add(() => Owner.lines.setDialogContentAnswer(button));
        List<Text> texts = [];
        // The order counts: the first text takes the answer, the second the key. Inactive ones are
        // included so that a hidden text doesn't shift it.
        copy.GetInChildren(texts, includeInactive: true);
        return new dialogPanelInfo(copy.Name, copy, button, texts.FirstOrDefault(), texts.ElementAtOrDefault(1));
    }

    /// <summary>Two answers need not hide whoever asked.</summary>
    private void takeOnlyTheRoomNeeded()
    {
        if (dialogOptionsScrollRectRectTransform.OrNull() is not { } window
            || dialogOptionsParent.OrNull()?.Get<LayoutList>() is not { } list
            || dialogOptionPrefab.OrNull()?.Get<Element>() is not { } answer
            || dialogContentWithOptions.OrNull()?.Get<Element>() is not { } ground)
        {
            // If one of the four is missing, the sizes stay as they were copied.
            return;
        }

        int count = buttons.Count(static button => button.dialogOptionGameObject.IsActive);
        // Two answers 40 high, spacing 10 and padding 5 need 2 * 50 - 10 + 10 = 100. A window of
        // 240 then has 140 to spare; if the answers need more than the window, nothing is spared
        // and they scroll.
        float needed = (count * (answer.Size.Y + list.Spacing)) - list.Spacing + (2f * list.Padding.Y);
        var spare = new Vector2(0f, MathF.Max(0f, window.Size.Y - needed));
        fullGround ??= ground.Size;
        ground.Size = fullGround.Value - spare;
        // Window, panel and line are reduced from where they stand, so show has to copy their
        // places before this runs.
        window.Size -= spare;
        dialogOptionsPanelRectTransform.OrNull()?.Size -= spare;
        mainLineText.OrNull()?.Get<Element>()?.Offset -= spare;
    }

    private static void copyPlace(Element? from, Element? to)
    {
        // If either is missing, the target keeps the place it has.
        if (from.IsAlive() && to.IsAlive())
        {
            (to.Anchor, to.Pivot, to.Margin, to.Offset, to.Size) = (from.Anchor, from.Pivot, from.Margin, from.Offset, from.Size);
        }
    }

    /// <summary>A button for answers.</summary>
    public sealed record dialogPanelInfo(
        string Name, SceneObject dialogOptionGameObject, Button? dialogOptionButton, Text? dialogOptionText, Text? keyText);
}
