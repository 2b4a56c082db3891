namespace Tarnwick.Game;

/// <summary>A button to press, or a switch with two states. It tells by events or by a message.</summary>
public sealed class simpleSwitch : Component, ISavedProgress
{
    private const string OnlyWithTwoStates =
        "calls nobody: a push button raises `objectToCallFunctions`; with `useSingleSwitch` false it has two states";

    private const float GestureBlend = 0.15f;

    /// <summary>Off, it does nothing, and offers nothing.</summary>
    public bool buttonEnabled = true;
    public AudioClip? pressSound;

    /// <summary>Who pressed it is told to <see cref="objectToActive"/> too.</summary>
    public bool sendCurrentUser;
    public bool notUsableWhileAnimationIsPlaying = true;

    /// <summary>A push button; off, it has two states.</summary>
    public bool useSingleSwitch = true;
    public string switchAnimationName = "simpleSwitch";
    public float animationSpeed = 1f;

    /// <summary>What the hand of whoever stands before it does, as his animator calls it. Empty is nothing.</summary>
    public string userGesture = "Press Button";

    /// <summary>Off, it sends <see cref="activeFunctionName"/> to <see cref="objectToActive"/>.</summary>
    public bool useDesignerEvents = true;

    /// <summary>The push button was pressed.</summary>
    public SceneEvent objectToCallFunctions = new();
    public SceneEvent turnOnEvent = new();
    public SceneEvent turnOffEvent = new();
    public SceneObject? objectToActive;
    public string activeFunctionName = "";

    /// <summary>The message carries this object.</summary>
    public bool sendThisButton;

    /// <summary>Plays the clip; left out, it is the one on this object.</summary>
    public ClipPlayer? buttonAnimation;
    public deviceStringAction? deviceStringActionManager;

    private AudioSource? audioSource;
    private SceneObject? currentPlayer;
    private bool firstAnimationPlay = true;

    public bool switchTurnedOn { get; private set; }

    [ActsOnce]
    public void activateDevice()
    {
        if (!buttonEnabled || (notUsableWhileAnimationIsPlaying && buttonAnimation.OrNull()?.IsPlaying(switchAnimationName) == true))
        {
            return;
        }

        showHand();
        if (useSingleSwitch)
        {
            playSingleAnimation();
        }
        else
        {
            switchTurnedOn = !switchTurnedOn;
            playDualAnimation(switchTurnedOn);
            setDeviceStringActionState(switchTurnedOn);
        }

        tell(switchTurnedOn);
        if (audioSource is { IsRunning: false })
        {
            // What can be pressed only once often vanishes in the press, and took its sound along.
            Scene.Audio.PlayOnce(pressSound, audioSource.Volume);
        }
    }

    public void setCurrentUser(SceneObject player) => currentPlayer = player;

    public void setCurrentPlayer(SceneObject player) => setCurrentUser(player);

    /// <summary>The prompt says what the next use does.</summary>
    [ActsOnce]
    public void setDeviceStringActionState(bool state) => deviceStringActionManager.OrNull()?.changeActionName(state);

    public void setButtonEnabledState(bool state)
    {
        buttonEnabled = state;
        deviceStringActionManager.OrNull()?.setIconEnabledState(state);
    }

    public void playSingleAnimation()
    {
        if (buttonAnimation.IsAlive())
        {
            buttonAnimation.SetSpeed(switchAnimationName, animationSpeed);
            buttonAnimation.Play(switchAnimationName);
        }

        playSound();
    }

    public void playDualAnimation(bool state)
    {
        if (buttonAnimation.IsAlive())
        {
            if (!buttonAnimation.IsPlaying(switchAnimationName))
            {
                buttonAnimation.SetNormalizedTime(switchAnimationName, state ? 0f : 1f);
            }

            buttonAnimation.SetSpeed(switchAnimationName, state ? 1f : -1f);
            if (firstAnimationPlay)
            {
                buttonAnimation.Play(switchAnimationName);
            }
            else
            {
                buttonAnimation.CrossFade(switchAnimationName);
            }

            firstAnimationPlay = false;
        }

        playSound();
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (switchTurnedOn && savedProgress.isOfLevel(this))
        {
            kept.put("on", true);
        }
    }

    void ISavedProgress.read(savedValues kept) => switchTurnedOn = !useSingleSwitch && kept.isTrue("on");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (switchTurnedOn)
        {
            playDualAnimation(true);
            setDeviceStringActionState(true);
        }
    }

    /// <summary>Only a free hand that reaches it, and not behind his back.</summary>
    private void showHand()
    {
        Transform? handle = deviceStringActionManager.OrNull()?.handle;
        if (userGesture.Length > 0 && currentPlayer.OrNull() is { } user && user.Get<IKSystem>() is { usingHands: false } body
            && (handle == null || body.touching.canReach(handle.Position))
            && Vector3.Dot(user.Transform.Forward, Transform.Position - user.Transform.Position) > 0f)
        {
            user.Get<Animator>()?.CrossFade(userGesture, GestureBlend, manners.Gestures);
        }
    }

    protected override (string Field, string Text)? FindOversight() =>
        useSingleSwitch && turnOnEvent.ListenerCount > 0 ? ("turnOnEvent", OnlyWithTwoStates)
        : useSingleSwitch && turnOffEvent.ListenerCount > 0 ? ("turnOffEvent", OnlyWithTwoStates)
        : !useSingleSwitch && objectToCallFunctions.ListenerCount > 0
            ? ("objectToCallFunctions", "is for push buttons; one with two states raises `turnOnEvent` and `turnOffEvent`")
        : null;

    protected override void OnCreate()
    {
        audioSource = Get<AudioSource>();
        buttonAnimation = buttonAnimation.OrNull() ?? Get<ClipPlayer>();
        deviceStringActionManager = deviceStringActionManager.OrNull() ?? Get<deviceStringAction>();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (!buttonEnabled)
        {
            setButtonEnabledState(false);
        }
    }

    private void tell(bool isOn)
    {
        if (sendCurrentUser && currentPlayer.IsAlive())
        {
            objectToActive.OrNull()?.Send("setCurrentUser", currentPlayer);
        }

        if (useDesignerEvents)
        {
            SceneEvent reaction = useSingleSwitch ? objectToCallFunctions : isOn ? turnOnEvent : turnOffEvent;
            reaction.Raise();
        }
        else
        {
            objectToActive.OrNull()?.SendForLevel(activeFunctionName, sendThisButton ? Object : null, Object);
        }
    }

    private void playSound()
    {
        if (pressSound != null)
        {
            audioSource.OrNull()?.PlayOnce(pressSound);
        }
    }
}
