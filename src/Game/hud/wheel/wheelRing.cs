namespace Tarnwick.Game;

/// <summary>How a <see cref="wheelMenu"/> answers when the arrow comes to another slot.</summary>
public sealed class wheelRing : ComponentPart<wheelMenu>
{
    public bool useSoundOnSlot;
    public AudioClip? soundEffect;
    public AudioSource? mainAudioSource;

    /// <summary>The slot under the arrow grows.</summary>
    public bool changeCurrentSlotSize;

    /// <summary>To this size, by as much a second.</summary>
    public float changeCurrentSlotMultiplier = 1.2f;

    /// <summary>What the arrow points at.</summary>
    public wheelSlot? closestSlot { get; private set; }

    /// <param name="setRegularSize">Back to its own size.</param>
    public void changeSlotSize(wheelSlot slotInfo, bool setRegularSize, float sizeMultiplier, bool smoothSizeChange)
    {
        StopRoutine(slotInfo.sizeCoroutine);
        if (!slotInfo.slotCenter.IsAlive())
        {
            return;
        }

        Vector3 target = Vector3.One * (setRegularSize ? 1f : sizeMultiplier);
        if (smoothSizeChange)
        {
            slotInfo.sizeCoroutine = StartRoutine(resize(slotInfo.slotCenter, target));
        }
        else
        {
            slotInfo.slotCenter.LocalScale = target;
        }
    }

    public void playSound(AudioClip? clip)
    {
        if (clip != null)
        {
            mainAudioSource.OrNull()?.PlayOnce(clip);
        }
    }

    /// <summary>Copies the template of a slot, which is hidden afterwards.</summary>
    internal List<SceneObject> make(SceneObject? template, Transform? parent, int number, string name)
    {
        List<SceneObject> made = [];
        for (int place = 1; place <= number && template.IsAlive(); place++)
        {
            SceneObject slot = Scene.Copy(template, parent.OrNull() ?? template.Transform.Parent);
            slot.Name = $"{name} {place}";
            made.Add(slot);
        }

        template.OrNull()?.SetActive(false);
        return made;
    }

    internal void highlight(wheelSlot slot)
    {
        if (changeCurrentSlotSize)
        {
            if (closestSlot != null)
            {
                changeSlotSize(closestSlot, true, changeCurrentSlotMultiplier, true);
            }

            changeSlotSize(slot, false, changeCurrentSlotMultiplier, true);
        }

        closestSlot = slot;
        name(slot.Name);
        if (useSoundOnSlot)
        {
            playSound(soundEffect);
        }
    }

    /// <summary>Only this slot holds what the character has in hand.</summary>
    internal void mark(wheelSlot? selected)
    {
        foreach (wheelSlot slot in Owner.places)
        {
            slot.selectedMark.OrNull()?.SetActive(slot == selected);
        }
    }

    internal void name(string words)
    {
        if (Owner.title is { } title && title.IsAlive())
        {
            title.Value = words;
        }
    }

    internal void forget()
    {
        if (closestSlot != null && changeCurrentSlotSize)
        {
            changeSlotSize(closestSlot, true, changeCurrentSlotMultiplier, false);
        }

        closestSlot = null;
    }

    private IEnumerator<Wait> resize(Transform centre, Vector3 target)
    {
        while (centre.IsAlive() && centre.LocalScale != target)
        {
            // At real speed, also while the open wheel slows the game down.
            float change = Scene.Interface.FrameSeconds * changeCurrentSlotMultiplier;
            centre.LocalScale = Maths.MoveTowards(centre.LocalScale, target, change);
            yield return Wait.NextFrame;
        }
    }
}
