namespace Tarnwick.Game;

/// <summary>One door or drawer of a closet.</summary>
public sealed class closetDoorInfo
{
    public string Name = "";

    /// <summary>Drawers: metres a second. Doors: one divided by the seconds of a swing.</summary>
    public float openSpeed;

    /// <summary>What moves, and by which the others call it.</summary>
    public Transform? doorTransform;

    /// <summary>Where an open drawer stands.</summary>
    public Transform? openedPosition;

    /// <summary>How an open door is turned.</summary>
    public Transform? rotatedPosition;
    public bool canBeOpened = true;
    public bool canBeClosed = true;

    /// <summary>Half open it is neither. A level may begin with it open.</summary>
    public bool opened;
    public bool closed;

    /// <summary>What appears with it.</summary>
    public List<SceneObject> objectsInDoor = [];

    /// <summary>The closet has no other.</summary>
    public bool onlyOneDoor;

    /// <summary>The other doors before the same things.</summary>
    public List<Transform> othersDoors = [];
    public AudioClip? openSound;
    public AudioClip? closeSound;
    public bool useCloseRotationTransform;
    public Transform? closeRotationTransform;

    internal Vector3 originalPosition;
    internal Quaternion originalRotation;
    internal Mover? mover;
    internal glidePlan motion;
    internal float pace;
    internal bool opens;
    internal bool isMoving;

    /// <summary>When the game was saved.</summary>
    internal bool? wasOpen;
}
