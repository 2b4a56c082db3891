namespace Tarnwick.Game;

/// <summary>
/// A riddle that a photo solves: from one place, toward one point, with all that belongs into the picture. Within its trigger the phone
/// beeps faster and higher as the player comes near the place.
/// </summary>
public sealed class cameraPerspectiveSystem : Zone<playerController>, ISavedProgress
{
    /// <summary>At the place itself: beeps a second.</summary>
    private const float ShortestPause = 0.06f;

    /// <summary>Who looks this many times further aside than he may still means this picture.</summary>
    private const float Attempt = 3f;

    private const string StandThere = "Not from here: step onto the mark";
    private const string LookThere = "Right place: now get it into the middle";
    private const string ShowAll = "Not everything is in the picture";

    private readonly List<photographer> photographers = [];

    public Transform? positionToStay;
    public Transform? positionToLook;
    public List<SceneObject> objectToLookList = [];

    /// <summary>Metres from the place.</summary>
    public float maxDistance;

    /// <summary>Degrees beside the point.</summary>
    public float maxAngle;
    public bool useCaptureSound;
    public AudioClip? captureSound;
    public bool activateObjectOnCapture;
    public List<SceneObject> objectToActiveList = [];
    public bool disableObjectOnCapture;
    public List<SceneObject> objectToDisableList = [];
    public bool useEventFunction;
    public SceneEvent eventFunction = new();
    public bool useProximitySound;
    public AudioClip? proximitySound;
    public float maxPitchValue = 3f;

    /// <summary>Of whoever may solve it.</summary>
    public LayerMask layerForUsers;
    public AudioSource? bipAudioSource;
    public AudioSource? captureAudioSource;

    public bool captureTakenCorrectly { get; private set; }

    /// <summary>Judges a photo. Whoever took it here reads what is wrong with it.</summary>
    public void checkCurrentPlayerPosition(Vector3 playerPosition, Transform cameraTransform, Camera deviceCamera)
    {
        if (captureTakenCorrectly)
        {
            return;
        }

        if (findFault(playerPosition, cameraTransform, deviceCamera) is { } fault)
        {
            tellWhy(deviceCamera, fault);
            return;
        }

        captureTakenCorrectly = true;
        savedDeeds.count(this);
        playSound();
        open();
    }

    /// <summary>What is wrong with a photo, null if nothing is. Empty for one that wasn't meant for this riddle.</summary>
    internal string? findFault(Vector3 playerPosition, Transform cameraTransform, Camera deviceCamera)
    {
        if (!positionToStay.IsAlive() || !positionToLook.IsAlive())
        {
            return "";
        }

        float away = Vector3.Distance(playerPosition, positionToStay.Position);
        float aside = Maths.Angle(positionToLook.Position - cameraTransform.Position, cameraTransform.Forward);
        bool showsAll = objectToLookList.TrueForAll(thing => thing.IsAlive() && deviceCamera.Sees(thing.Transform.Position));
        if (away > maxDistance)
        {
            // Who stands elsewhere and looks elsewhere takes a picture of his own.
            return aside < maxAngle * Attempt && showsAll ? StandThere : "";
        }

        return aside >= maxAngle ? LookThere : showsAll ? null : ShowAll;
    }

    /// <summary>Somebody got his phone only when he was here already.</summary>
    internal void welcome(smartphoneDevice phone)
    {
        if (photographers.Find(one => one.phone == null && one.who == phone.player.OrNull()?.Transform) is { } one)
        {
            one.phone = phone;
            phone.setCurrentPerspectiveSystem(this);
        }
    }

    void ISavedProgress.write(savedValues kept) => kept.put("solved", captureTakenCorrectly);

    void ISavedProgress.read(savedValues kept) => captureTakenCorrectly = kept.isTrue("solved");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (captureTakenCorrectly)
        {
            open();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    private void open()
    {
        if (activateObjectOnCapture)
        {
            objectToActiveList.ForEach(static thing => thing.OrNull()?.SetActive());
        }

        if (disableObjectOnCapture)
        {
            objectToDisableList.ForEach(static thing => thing.OrNull()?.SetActive(false));
        }

        if (useEventFunction)
        {
            eventFunction.Raise();
        }
    }

    [ActsOnce]
    public void playSound()
    {
        if (useCaptureSound)
        {
            Tarnwick_Utils.checkAudioSourcePitch(captureAudioSource);
            captureAudioSource.OrNull()?.PlayOnce(captureSound);
        }
    }

    protected override playerController? Identify(Collider other) => layerForUsers.Contains(other.Object.Layer)
        && other.Object.GetInParents<playerController>() is { } character && character.Object.Tag == "Player" ? character : null;

    /// <summary>His phone remembers the riddle, also when he steps back out of the trigger.</summary>
    protected override void OnEntered(playerController who)
    {
        smartphoneDevice? phone = who.Transform.Parent.OrNull()?.Object.GetInChildren<smartphoneDevice>();
        phone?.setCurrentPerspectiveSystem(this);
        photographers.Add(new photographer(who.Transform, phone, distanceOf(who.Transform)));
    }

    protected override void OnLeft(playerController who)
    {
        photographers.Find(one => one.who == who.Transform)?.phone.OrNull()?.leave(this);
        photographers.RemoveAll(one => one.who == who.Transform);
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < photographers.Count && !captureTakenCorrectly && useProximitySound; i++)
        {
            if (photographers[i].phone.OrNull() is { isActivated: true } && Time.Now >= photographers[i].nextBeep)
            {
                beep(photographers[i]);
            }
        }
    }

    private void tellWhy(Camera view, string why)
    {
        photographer? taker = photographers.Find(one => one.phone.OrNull()?.getSmarthphoneMainCamera() == view);
        if (why.Length > 0 && taker?.who.OrNull() is { } who)
        {
            who.Object.Get<usingDevicesSystem>()?.messages.refuse(why);
        }
    }

    private void beep(photographer one)
    {
        // Who comes in right at the place is there.
        float far = one.entryDistance > 0.01f ? distanceOf(one.who) / one.entryDistance : 0f;
        if (bipAudioSource.IsAlive())
        {
            bipAudioSource.Pitch = Maths.Clamp(((1f - far) * (maxPitchValue - 1f)) + 1f, 0.1f, maxPitchValue);
            bipAudioSource.PlayOnce(proximitySound);
        }

        one.nextBeep = Time.Now + MathF.Max(ShortestPause, far);
    }

    private float distanceOf(Transform who) => positionToStay.IsAlive() ? Vector3.Distance(who.Position, positionToStay.Position) : 0f;

    /// <summary>Somebody in the trigger.</summary>
    private sealed class photographer(Transform who, smartphoneDevice? phone, float entryDistance)
    {
        public Transform who { get; } = who;

        public smartphoneDevice? phone { get; set; } = phone;

        public float entryDistance { get; } = entryDistance;

        public double nextBeep { get; set; }
    }
}
