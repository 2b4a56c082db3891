namespace Tarnwick.Game;

/// <summary>
/// A lock with a row of number wheels. It opens as soon as they show the code. The `functionToUseDevice` of the
/// <see cref="electronicDevice"/> on this object calls <see cref="activatePadlock"/>.
/// </summary>
public sealed partial class padlockSystem : touchedDevice, ISavedProgress
{
    private readonly List<SceneObject> found = [];
    private examineObjectSystem? examineObjectManager;
    private padlockSystemPlayerManagement? currentPadlockSystemPlayerManagement;
    private bool resetingPadlock;

    /// <summary>In the order of the code.</summary>
    public List<wheelInfo> wheels = [];

    /// <summary>The numbers of all wheels, one after the other.</summary>
    public string correctCode = "";
    public int numbersPerWheel;

    /// <summary>Turns from number to number a second.</summary>
    public float rotateWheelSpeed;

    /// <summary>Puts all wheels to 0.</summary>
    public SceneObject? resetButton;

    /// <summary>Sets the right code.</summary>
    public SceneObject? resolveButton;
    public AudioClip? keyPressSound;
    public AudioClip? corretPassSound;

    /// <summary>Digits set one wheel after the other.</summary>
    public bool allowToUseKeyboard;

    /// <summary>Walking keys and the left stick choose a wheel and turn it.</summary>
    public bool allowKeyboardControls;

    /// <summary>Seconds between unlocking and the end of the use.</summary>
    public float waitDelayAfterUnlock;

    [Part] internal readonly padlockHand hand = new();

    public bool usingDevice { get; private set; }

    public bool unlocked { get; private set; }

    /// <summary>The wheel that keys and sticks turn.</summary>
    [NotLevelData]
    public int currentWheelIndex { get; private set; }

    private protected override bool isTouchable => usingDevice && !unlocked;

    /// <summary>The keys that walk turn its wheels, and not the lock as a whole.</summary>
    internal bool takesWalkingKeys => isTouchable && allowKeyboardControls;

    internal wheelInfo? chosenWheel => currentWheelIndex < wheels.Count ? wheels[currentWheelIndex] : null;

    [ActsOnce]
    public void activatePadlock()
    {
        usingDevice = !usingDevice;
        if (usingDevice)
        {
            pointers.serve(adapter.OrNull()?.getCurrentPlayer());
            currentPadlockSystemPlayerManagement = pointers.user.OrNull()?.GetInChildren<padlockSystemPlayerManagement>();
            currentPadlockSystemPlayerManagement.OrNull()?.setCurrentPadlockSystem(this);
            setCurrentWheelIndex(0);
        }

        currentPadlockSystemPlayerManagement.OrNull()?.setUsingPadlockState(usingDevice);
    }

    /// <param name="wheelNumber">Below 0 turns it on by one, the way that was chosen last.</param>
    public void checkNumber(wheelInfo wheel, int wheelNumber)
    {
        if (unlocked || (wheel.wheelRotating && !resetingPadlock))
        {
            return;
        }

        play(keyPressSound);
        int count = Math.Max(1, numbersPerWheel);
        if (wheelNumber < 0)
        {
            wheelNumber = (wheel.currentNumber + hand.currentWheelRotationDirection + count) % count;
        }

        if (wheelNumber < count)
        {
            wheel.currentNumber = wheelNumber;
            wheel.turning = wheel.wheelTransform.IsAlive() ? new poseGlide(wheel.wheelTransform) : null;
        }

        if (getCurrentCodeOnWheels() == correctCode)
        {
            setLockedState(true);
        }
    }

    [ActsOnce]
    public void checkNumberByKeyboard(int number)
    {
        if (chosenWheel is { wheelRotating: false } wheel)
        {
            checkNumber(wheel, number);
            setCurrentWheelIndex(1);
        }
    }

    /// <summary>Goes on by so many wheels, round and round.</summary>
    [ActsOnce]
    public void setCurrentWheelIndex(int amount)
    {
        if (wheels.Count > 0)
        {
            currentWheelIndex = (((currentWheelIndex + amount) % wheels.Count) + wheels.Count) % wheels.Count;
            hand.mark(wheels[currentWheelIndex]);
        }
    }

    [ActsOnce]
    public void resetPadLock() => setAll(static (_, _) => 0);

    [ActsOnce]
    public void setCorrectCode() =>
        setAll(static (code, wheel) => wheel < code.Length && char.IsAsciiDigit(code[wheel]) ? code[wheel] - '0' : null);

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("unlocked", unlocked);
        kept.put("chosen", currentWheelIndex);
        for (int i = 0; i < wheels.Count; i++)
        {
            kept.put($"wheel {i}", wheels[i].currentNumber);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; i < wheels.Count; i++)
        {
            wheels[i].currentNumber = kept.whole($"wheel {i}");
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        wheels.ForEach(static wheel => wheel.turning = wheel.wheelTransform.IsAlive() ? new poseGlide(wheel.wheelTransform) : null);
        setCurrentWheelIndex(kept.whole("chosen"));
        setLockedState(kept.isTrue("unlocked"));
    }

    /// <summary>True unlocks it; false does nothing.</summary>
    public void setLockedState(bool state)
    {
        if (!state || unlocked)
        {
            return;
        }

        play(corretPassSound);
        unlocked = true;
        savedDeeds.count(this);
        Get<Collider>()?.Enabled = false;
        adapter.OrNull()?.unlockObject();
        endUseIn(waitDelayAfterUnlock);
    }

    /// <summary>The numbers that the wheels show.</summary>
    public string getCurrentCodeOnWheels() => string.Concat(wheels.Select(static wheel => wheel.currentNumber));

    /// <summary>A padlock before the eyes turns with the pointer, unless that holds a wheel.</summary>
    public void changeExamineObjectState(bool state) => examineObjectManager.OrNull()?.setExamineDeviceState(state);

    protected override (string Field, string Text)? FindOversight() =>
        correctCode.All(char.IsAsciiDigit) ? null : ("correctCode", $"is `{correctCode}`, but its wheels have only numbers");

    protected override void OnCreate()
    {
        base.OnCreate();
        examineObjectManager = Get<examineObjectSystem>();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (numbersPerWheel < 1 || rotateWheelSpeed <= 0f)
        {
            Scene.Log.Error($"{Object.Path}: padlockSystem needs `numbersPerWheel` and `rotateWheelSpeed` above 0");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isTouchable && Time.Scale > 0f)
        {
            hand.readKeys();
        }

        // What was set turns to its end, also after the use.
        foreach (wheelInfo wheel in wheels)
        {
            if (wheel.turning?.advance(Time.Delta * rotateWheelSpeed, wheel.wheelTransform!.LocalPosition, turnTo(wheel)) == false)
            {
                wheel.turning = null;
            }
        }
    }

    private protected override SceneObject? touch(Touch pointer)
    {
        found.Clear();
        pointers.findAll(pointer.Position, found);
        if (found.Count == 0)
        {
            return null;
        }

        SceneObject pressed = found[0];
        if (pressed == resetButton)
        {
            resetPadLock();
        }
        else if (pressed == resolveButton)
        {
            setCorrectCode();
        }

        int index = wheels.FindIndex(wheel => wheel.wheelTransform.IsAlive() && pressed.Transform.IsAtOrBelow(wheel.wheelTransform));
        if (index < 0)
        {
            return null;
        }

        changeExamineObjectState(false);
        setCurrentWheelIndex(index - currentWheelIndex);
        hand.take(wheels[index], pointer);
        return wheels[index].wheelTransform!.Object;
    }

    private protected override void drag(SceneObject thing, Touch pointer) => hand.hold(pointer);

    private protected override void letGo(SceneObject thing, Touch? pointer)
    {
        hand.letGo(pointer);
        changeExamineObjectState(usingDevice);
    }

    private Quaternion turnTo(wheelInfo wheel)
    {
        Vector3 angles = wheel.restAngles ??= wheel.wheelTransform!.LocalRotation.ToEuler();
        return Rotation.Euler(angles.X, angles.Y, -360f / numbersPerWheel * wheel.currentNumber);
    }

    private void setAll(Func<string, int, int?> choose)
    {
        resetingPadlock = true;
        for (int i = 0; i < wheels.Count && !unlocked; i++)
        {
            if (choose(correctCode, i) is { } number)
            {
                checkNumber(wheels[i], number);
            }
        }

        resetingPadlock = false;
        currentWheelIndex = 0;
        setCurrentWheelIndex(0);
    }

    /// <summary>One wheel.</summary>
    public sealed class wheelInfo
    {
        /// <summary>For you.</summary>
        public string name = "";
        public int currentNumber;

        /// <summary>Turns about its z axis; it, or something below it, is what pointers touch.</summary>
        public Transform? wheelTransform;

        internal Vector3? restAngles;

        internal poseGlide? turning;

        public bool wheelRotating => turning != null;
    }
}
