namespace Tarnwick.Game;

/// <summary>
/// A game against the clock: a row of arrows wants to be entered in order, with keys, a gamepad or by swiping. A success calls what the
/// level wires to it, such as the unlocking of a terminal.
/// </summary>
public sealed partial class hackTerminal : touchedDevice, ISavedProgress
{
    public const int timeOut = -1;

    /// <summary>In which the bar runs empty, however full it was.</summary>
    private const float SecondsToEmpty = 0.5f;
    private const float FadeSpeed = 3f;

    private readonly List<int> order = [];
    private readonly List<RawImage> iconsImage = [];
    private ClipPlayer? hackHudAnimation;
    private int currentButtonIndex;
    private float hackTimer;
    private bool setSliderToZero;
    private bool disableHud;
    private bool changeColor;

    /// <summary>Holds raw images that show the arrows in their order: at least as many as there are <see cref="icons"/>.</summary>
    public SceneObject? hackHud;

    /// <summary>A clip that closes the window, and opens it backward.</summary>
    public string hackingAnimation = "";

    /// <summary>The access terminal that this belongs to.</summary>
    public SceneObject? objectToHack;

    /// <summary>Shows a sign for each character of the code, or the code.</summary>
    public Text? currentPasswordText;

    /// <summary>Left, right, up, down. As many arrows are asked for; the last picture never is.</summary>
    public List<Texture> icons = [];

    /// <summary>Where the slider ends, the time does.</summary>
    public Slider? timeSlider;

    /// <summary>Units of the slider a second.</summary>
    public float timerSpeed = 10f;
    public Image? backGround;
    public Colour hackedColor = new(0f, 0f, 0f, 0f);

    /// <summary>After a failure the camera goes back at once.</summary>
    public bool resetAfterIncorrectHack;
    public SceneEvent correctHackedlyFunction = new();
    public SceneEvent incorrectlyHackedFunction = new();

    [Part] internal readonly hackWords words = new();
    [Part] internal readonly hackBody body = new();
    [Part] internal readonly hackCamera cameraWay = new();
    [Part] internal readonly hackHand hand = new();

    /// <summary>The player can enter something, and the time runs.</summary>
    public bool checkHackState { get; private set; }

    public bool usingPanel { get; private set; }

    public bool hacked { get; private set; }

    private protected override bool isTouchable => checkHackState && !isHudMoving;

    /// <summary>What the player's stick says, or the arrows beside it.</summary>
    internal Vector2 stick => pointers.keys.OrNull() is { } keys ? keys.getPlayerRawMovementAxis() + keys.getDirectionPad() : Vector2.Zero;

    private bool isHudMoving => hackHudAnimation.OrNull()?.IsPlaying(hackingAnimation) == true;

    /// <summary>Also for whoever comes back while the window still closes behind him.</summary>
    [ActsOnce]
    public void activeHack()
    {
        if (checkHackState || hacked)
        {
            return;
        }

        body.show();
        cameraWay.come();
        pointers.serve(cameraWay.user);
        pointers.keys.OrNull()?.cursor?.hacked = this;
        hackHud.OrNull()?.SetActive(true);
        hackHudAnimation.OrNull()?.PlayBackward(hackingAnimation);
        setSliderToZero = disableHud = false;

        // Keys and sticks have arrows of their own.
        words.setHackText(pointers.keys.OrNull() is { usingTouchControls: true } ? "Swipe where they point" : "Hacking...");
        ask();
        hand.prepare();
        usingPanel = checkHackState = true;
    }

    /// <param name="pressedButton">0 left, 1 right, 2 up, 3 down; -1 when the time is over.</param>
    [ActsOnce]
    public void checkButton(int pressedButton)
    {
        if (!checkHackState)
        {
            return;
        }

        if (pressedButton != order[currentButtonIndex])
        {
            incorretlyHacked();
            return;
        }

        iconsImage[currentButtonIndex].Colour = Colour.White;
        hand.tellRight();
        if (++currentButtonIndex == order.Count)
        {
            succeed();
        }
    }

    public void incorretlyHacked()
    {
        fail();
        cameraWay.goBack(resetAfterIncorrectHack ? 0f : 1f);
    }

    /// <summary>Ends it from outside; whoever does that takes the camera along.</summary>
    [ActsOnce]
    public void stopHacking()
    {
        // Whoever leaves after a failure knows of it.
        if (checkHackState)
        {
            fail();
        }

        leaveCamera();
    }

    /// <summary>The use has ended: the camera no longer comes back to the terminal.</summary>
    [ActsOnce]
    public void leaveCamera() => cameraWay.leave();

    /// <summary>Ends it without an event.</summary>
    public void disableHack(bool state)
    {
        close();
        cameraWay.goBack(state ? 1f : 0f);
    }

    public void setTextContent(string textContent) => currentPasswordText.OrNull()?.Value = textContent;

    void ISavedProgress.write(savedValues kept)
    {
        if (hacked)
        {
            kept.put("hacked", true);
        }
    }

    void ISavedProgress.read(savedValues kept) => hacked = changeColor = kept.isTrue("hacked");

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        body.remember();
        hackHud.OrNull()?.GetInChildren(iconsImage, includeInactive: true);
        hackHud.OrNull()?.SetActive(false);
        hackHudAnimation = hackHud.OrNull()?.Get<ClipPlayer>();
        setTextContent(new string('#', objectToHack.OrNull()?.Get<accessTerminal>()?.code.Length ?? 0));
        if (icons.Count < 2 || iconsImage.Count < icons.Count)
        {
            Scene.Log.Error($"{Object.Path}: hackTerminal has {icons.Count} icons and {iconsImage.Count} places for them");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isTouchable && Time.Scale > 0f)
        {
            hand.read();
            runTimer();
        }

        closeHud();
        words.type(hackHud.OrNull()?.IsActive == true);
        if (changeColor && backGround.IsAlive())
        {
            backGround.Colour = Maths.MoveTowards(backGround.Colour, hackedColor, FadeSpeed * Time.Delta);
            changeColor = backGround.Colour != hackedColor;
        }

        if (hacked && body.isBack && !usingPanel && !cameraWay.isUnderWay)
        {
            Object.SetActive(false);
        }
    }

    private protected override SceneObject? touch(Touch pointer) => hand.begin(pointer);

    private protected override void letGo(SceneObject thing, Touch? pointer)
    {
        if (pointer is { } finger)
        {
            hand.end(finger);
        }
    }

    private void ask()
    {
        (hackTimer, currentButtonIndex) = (0f, 0);
        timeSlider.OrNull()?.Value = 0f;
        order.Clear();
        for (int i = 0; i < icons.Count; i++)
        {
            int wanted = Scene.Random.Range(0, icons.Count - 1);
            order.Add(wanted);
            iconsImage[i].Texture = icons[wanted];
            iconsImage[i].Colour = new Colour(1f, 1f, 1f, 0.5f);
        }
    }

    private void runTimer()
    {
        if (!checkHackState || !timeSlider.IsAlive())
        {
            return;
        }

        hackTimer += Time.Delta * timerSpeed;
        timeSlider.Value = hackTimer;
        if (hackTimer >= timeSlider.Max)
        {
            checkButton(timeOut);
        }
    }

    private void succeed()
    {
        close();
        hacked = changeColor = true;
        savedDeeds.count(this);
        words.setHackText("Hacked Successfully!");
        hand.tellEnd(true);
        cameraWay.goBack(words.secondsLeft);
        correctHackedlyFunction.Raise();
    }

    private void fail()
    {
        close();
        words.setHackText("Hack failed!");
        hand.tellEnd(false);
        incorrectlyHackedFunction.Raise();
    }

    private void close()
    {
        setSliderToZero = true;
        currentButtonIndex = 0;
        checkHackState = false;
    }

    /// <summary>The bar runs empty, then the window closes, then another try may begin.</summary>
    private void closeHud()
    {
        if (setSliderToZero)
        {
            timeSlider.OrNull()?.Value -= hackTimer / SecondsToEmpty * Time.Delta;
            if (timeSlider.OrNull()?.Value is null or <= 0f)
            {
                setSliderToZero = false;
                disableHud = true;
                hackHudAnimation.OrNull()?.PlayForward(hackingAnimation);
            }
        }
        else if (disableHud && !isHudMoving)
        {
            usingPanel = disableHud = false;
            hackHud.OrNull()?.SetActive(false);
        }
    }
}
