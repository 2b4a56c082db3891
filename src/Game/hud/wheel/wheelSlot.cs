namespace Tarnwick.Game;

/// <summary>A place on the ring of a <see cref="wheelMenu"/>.</summary>
public abstract class wheelSlot
{
    /// <summary>Of what lies there.</summary>
    public string Name = "";

    /// <summary>The slot turns to its place on the ring.</summary>
    public SceneObject? slot;

    /// <summary>The part that grows.</summary>
    public Transform? slotCenter;

    /// <summary>The slot is shown.</summary>
    [NotLevelData] public bool slotActive;
    [NotLevelData] internal Routine? sizeCoroutine;

    /// <summary>What the tip of the arrow is measured against.</summary>
    internal abstract RawImage? picture { get; }

    /// <summary>What is written there.</summary>
    internal abstract Transform? badge { get; }

    /// <summary>The number key that means it: it chooses it on the open wheel, too.</summary>
    internal abstract int key { get; }

    /// <summary>Shown on the one that the character has in hand.</summary>
    internal abstract SceneObject? selectedMark { get; }

    /// <summary>The picture and the words stay upright.</summary>
    internal void show(float angle)
    {
        slotActive = true;
        slot.OrNull()?.SetActive();
        setAngle(slot.OrNull()?.Transform, angle);
        setAngle(picture.OrNull()?.Transform, -angle);
        setAngle(badge, -angle);
    }

    internal void hide()
    {
        slotActive = false;
        slot.OrNull()?.SetActive(false);
    }

    private static void setAngle(Transform? place, float angle)
    {
        if (place.IsAlive())
        {
            place.LocalEulerAngles = new Vector3(0f, 0f, angle);
        }
    }
}
