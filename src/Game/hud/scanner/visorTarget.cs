namespace Tarnwick.Game;

/// <summary>What the player looks at through the visor, and how far it is scanned.</summary>
public sealed class visorTarget : ComponentPart<scannerSystem>
{
    private const string IconClip = "scannerTarget";
    private const string Idle = "SCAN VISOR ACTIVE";

    /// <summary>Glides over the thing in the visor.</summary>
    public SceneObject? scanIcon;
    public Element? iconRectTransform;
    public ClipPlayer? iconAnimation;
    public Slider? slider;
    public Text? objectName;
    public Text? objectInfo;
    public Text? scanStatus;

    /// <summary>Of the bar, a second.</summary>
    public float scanSpeed;

    /// <summary>Of the icon, in canvas units a second.</summary>
    public float scaneIconMovementSpeed;
    public LayerMask layer;
    public AudioSource? completedSound;

    /// <summary>Seconds. Whoever holds the key longer doesn't press it, but looks for something to scan.</summary>
    private const float Press = 0.3f;

    private bool isComplete;
    private float heldFor;
    private long heldIn;

    /// <summary>Also in vain: it was too far away, or he lost it from his eyes.</summary>
    internal bool triedToScan => heldFor > Press && Time.FrameCount <= heldIn + 1;

    public SceneObject? scannedObject { get; private set; }

    public scanElementInfo? currentObjectToScan { get; private set; }

    /// <summary>The player looks at something that can be scanned.</summary>
    public bool lookingObject { get; private set; }

    /// <summary>In each frame in which the scan key is held.</summary>
    public void inputHoldScanner()
    {
        heldFor = (Time.FrameCount <= heldIn + 1 ? heldFor : 0f) + Time.RealDelta;
        heldIn = Time.FrameCount;
        if (!Owner.scannerModeIsActivated || !slider.IsAlive() || currentObjectToScan.OrNull() is not { } element)
        {
            return;
        }

        if (!element.isScanned())
        {
            write(scanStatus, "SCANNING...");
            slider.Value += Time.Delta * scanSpeed;
            if (slider.Value < slider.Max)
            {
                return;
            }

            element.scanObject();
        }

        if (!isComplete)
        {
            isComplete = true;
            completedSound.OrNull()?.Play();
            slider.Value = slider.Max;
            write(objectInfo, element.dataObject.info);
            write(objectName, element.dataObject.name);
            write(scanStatus, "SCAN COMPLETED");
        }
    }

    public void reset()
    {
        isComplete = false;
        slider.OrNull()?.Value = 0f;
        write(scanStatus, Idle);
        write(objectInfo, "...");
        write(objectName, "");
        scannedObject = null;
        currentObjectToScan = null;
        Owner.labels.clear();
    }

    /// <summary>The key was let go: half a scan counts nothing, and a whole one can be read until the player looks away.</summary>
    internal void letGo()
    {
        if (scannedObject != null && !isComplete)
        {
            reset();
        }
    }

    internal void forget()
    {
        lookingObject = false;
        reset();
        scanIcon.OrNull()?.SetActive(false);
    }

    internal void follow(Camera camera, Vector2 canvas)
    {
        if (scannedObject == null)
        {
            // Between two things the icon glides on. Whoever looked away from both keeps no frame in the air.
            if (!lookingObject)
            {
                scanIcon.OrNull()?.SetActive(false);
            }

            return;
        }

        overlayPoint place = scannedObject.IsAlive() ? overlayPoint.Of(placeOf(scannedObject), camera, canvas) : default;
        if (!place.IsOnScreen && !(scannedObject.IsAlive() && lookingObject))
        {
            iconRectTransform.OrNull()?.Offset = Vector2.Zero;
            scanIcon.OrNull()?.SetActive(false);
            reset();
            return;
        }

        if (scanIcon.IsAlive() && !scanIcon.IsActive)
        {
            scanIcon.SetActive(true);
            iconAnimation.OrNull()?.SetNormalizedTime(IconClip, 1f);
            iconAnimation.OrNull()?.PlayBackward(IconClip);
        }

        if (iconRectTransform.IsAlive())
        {
            // Of something large or near one sees only a part: that in the middle.
            Vector2 goal = place.IsOnScreen ? place.Offset : Vector2.Zero, way = goal - iconRectTransform.Offset;
            float reach = Time.Delta * scaneIconMovementSpeed;
            iconRectTransform.Offset = way.Length() <= reach ? goal : iconRectTransform.Offset + (Vector2.Normalize(way) * reach);
        }
    }

    internal void look(Transform eye, float distance)
    {
        // A body has many colliders, and is one thing.
        scanElementInfo? seen = Physics.LookPast(Transform, eye.Position, eye.Forward, out RayHit hit, layers: layer)
            ? hit.Object.GetInParents<scanElementInfo>() : null;
        bool canBeScanned = seen is { Enabled: true };
        lookingObject = canBeScanned && hit.Distance <= distance;
        if (scannedObject == null)
        {
            write(scanStatus, canBeScanned && !lookingObject ? "TOO FAR AWAY" : Idle);
        }

        if (!lookingObject || seen == currentObjectToScan)
        {
            return;
        }

        bool isNext = scannedObject != null;
        reset();
        if (!isNext)
        {
            scannedObject = hit.Object;
            currentObjectToScan = seen;
            Owner.labels.take(seen!.dataGameObject);
        }
    }

    /// <summary>The dot that only the visor shows over it; without one, the middle of what the player looks at.</summary>
    private Vector3 placeOf(SceneObject thing)
    {
        if (currentObjectToScan.OrNull()?.Transform is { } whole && Owner.eye.scannerMainCamera.OrNull() is { } glass)
        {
            for (int i = 0; i < whole.ChildCount; i++)
            {
                if (glass.Layers.Contains(whole.Child(i).Object.Layer))
                {
                    return whole.Child(i).Position;
                }
            }
        }

        return thing.Get<Collider>() is { } collider ? collider.Bounds.Centre : thing.Transform.Position;
    }

    private static void write(Text? text, string words) => text.OrNull()?.Value = words;
}
