namespace Tarnwick.Game;

/// <summary>A screen that opens to those who know its code. Its keys are images below one object, each named after what it types.</summary>
public abstract class codeScreen : touchedDevice, ISavedProgress
{
    /// <summary>Of the colours, in parts a second.</summary>
    private const float FadeSpeed = 3f;

    /// <summary>Then the screen says again what it said before, which may be a hint.</summary>
    private const double SecondsToReadRefusal = 2.5;

    private static readonly Colour WrongColour = new(1f, 0.32f, 0.24f, 1f);

    private readonly List<SceneObject> found = [];
    private (string words, Colour colour)? regularState;
    private double lastRefusal = double.PositiveInfinity;

    /// <summary>Says "Unlocked" in the end.</summary>
    public Text? stateText;
    public string code = "";

    /// <summary>What the background and the state turn to when it is unlocked.</summary>
    public Colour unlockedColor = new(0f, 0f, 0f, 0f);
    public Image? wallPaper;
    public AudioClip? keyPressSound;
    public AudioClip? wrongPassSound;
    public AudioClip? corretPassSound;

    /// <summary>The player's own keys type too.</summary>
    public bool allowToUseKeyboard;

    private protected readonly List<Image> keysList = [];

    [BeginsAnew("whoever used it stands before it")] public bool usingDevice { get; private protected set; }

    public bool unlocked { get; private protected set; }

    /// <summary>The colours have arrived.</summary>
    public bool changedColor { get; private set; }

    private protected override bool isTouchable => usingDevice && !unlocked;

    void ISavedProgress.write(savedValues kept) => keep(kept);

    /// <summary>Who typed the code once needn't again, and what it opened is open.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("unlocked"))
        {
            open(kept);
        }

        goOn(kept);
    }

    /// <summary>Presses something on the screen.</summary>
    public abstract void checkButton(SceneObject button);

    private protected virtual void keep(savedValues kept) => kept.put("unlocked", unlocked);

    /// <summary>As if somebody had typed the code.</summary>
    private protected abstract void open(savedValues kept);

    private protected virtual void goOn(savedValues kept)
    {
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Time.Now > lastRefusal + SecondsToReadRefusal)
        {
            beginAnew();
        }

        if (unlocked && !changedColor)
        {
            float step = FadeSpeed * Time.Delta;
            changedColor = fade(wallPaper.OrNull(), step) & fade(stateText.OrNull(), step);
        }
    }

    private protected override SceneObject? touch(Touch pointer)
    {
        pressAt(pointer.Position);
        return null;
    }

    private protected void pressAt(Vector2 pixel)
    {
        found.Clear();
        Scene.Interface.RayCast(pixel, found);
        for (int i = 0; i < found.Count && isTouchable; i++)
        {
            checkButton(found[i]);
        }
    }

    /// <summary>To be heard and to be read for a moment, or until <see cref="beginAnew"/>.</summary>
    private protected void refuse(string words)
    {
        lastRefusal = Time.Now;
        play(wrongPassSound);
        if (stateText.IsAlive())
        {
            regularState ??= (stateText.Value, stateText.Colour);
            (stateText.Value, stateText.Colour) = (words, WrongColour);
        }
    }

    /// <summary>The next try has nothing of the last one.</summary>
    private protected void beginAnew()
    {
        lastRefusal = double.PositiveInfinity;
        if (regularState is { } regular && stateText.IsAlive() && !unlocked)
        {
            (stateText.Value, stateText.Colour) = regular;
        }
    }

    private protected void unlock()
    {
        beginAnew();
        play(corretPassSound);
        write(stateText, "Unlocked");
        unlocked = true;
        savedDeeds.count(this);
    }

    private protected static void write(Text? text, string value)
    {
        if (text.IsAlive())
        {
            text.Value = value;
        }
    }

    private bool fade(Graphic? part, float step)
    {
        if (part == null)
        {
            return true;
        }

        part.Colour = Maths.MoveTowards(part.Colour, unlockedColor, step);
        return part.Colour == unlockedColor;
    }
}
