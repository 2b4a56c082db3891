namespace Tarnwick.Game;

/// <summary>
/// A device whose user touches things on it: with the mouse, with fingers, or with a gamepad. A pointer that went down on something may
/// hold it until it is let go, and what is held is let go too when the use ends.
/// </summary>
public abstract class touchedDevice : Component
{
    private readonly List<(int finger, SceneObject thing)> held = [];

    /// <summary>Those of whoever uses it.</summary>
    internal readonly devicePointers pointers;

    private protected touchedDevice() => pointers = new(this);

    private protected AudioSource? audioSource { get; private set; }

    private protected electronicDevice? adapter { get; private set; }

    /// <summary>Pointers count only now.</summary>
    private protected abstract bool isTouchable { get; }

    protected override void OnCreate()
    {
        audioSource = Get<AudioSource>();
        adapter = Get<electronicDevice>();
    }

    protected override void OnFrame()
    {
        if (!isTouchable)
        {
            dropAll();
            return;
        }

        if (Time.Scale <= 0f)
        {
            return;
        }

        IReadOnlyList<Touch> touches = Scene.Interface.PointerTouches;
        for (int i = 0; i < touches.Count && isTouchable; i++)
        {
            follow(touches[i]);
        }
    }

    protected override void OnDisable() => dropAll();

    /// <summary>A pointer went down.</summary>
    /// <returns>What it holds from now on, if anything.</returns>
    private protected abstract SceneObject? touch(Touch pointer);

    /// <summary>A pointer is somewhere, pressed or not.</summary>
    private protected virtual void hover(Touch pointer)
    {
    }

    /// <summary>In each frame in which it is held.</summary>
    private protected virtual void drag(SceneObject thing, Touch pointer)
    {
    }

    /// <param name="pointer">Null when the use ended instead.</param>
    private protected virtual void letGo(SceneObject thing, Touch? pointer)
    {
    }

    private protected bool isHeld(SceneObject thing)
    {
        foreach ((_, SceneObject one) in held)
        {
            if (one == thing)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whatever pointer holds it loses it.</summary>
    private protected void drop(SceneObject thing)
    {
        if (held.RemoveAll(one => one.thing == thing) > 0)
        {
            letGo(thing, null);
        }
    }

    private protected void dropAll()
    {
        while (held.Count > 0)
        {
            drop(held[^1].thing);
        }
    }

    private protected void play(AudioClip? clip)
    {
        Tarnwick_Utils.checkAudioSourcePitch(audioSource);
        audioSource.OrNull()?.PlayOnce(clip);
    }

    /// <summary>So that the user sees first what happened.</summary>
    private protected void endUseIn(float seconds) => StartRoutine(endUse(seconds));

    private IEnumerator<Wait> endUse(float seconds)
    {
        yield return Wait.Seconds(seconds);
        adapter.OrNull()?.stopUsindDevice();
    }

    private int placeOf(int finger)
    {
        for (int i = 0; i < held.Count; i++)
        {
            if (held[i].finger == finger)
            {
                return i;
            }
        }

        return -1;
    }

    private void follow(Touch pointer)
    {
        int place = placeOf(pointer.FingerId);
        if (place < 0 && !pointers.isMine(pointer))
        {
            return;
        }

        hover(pointer);
        if (pointer.Phase == TouchPhase.Began && place < 0)
        {
            if (touch(pointer).OrNull() is { } thing)
            {
                held.Add((pointer.FingerId, thing));
            }
        }
        else if (place >= 0 && pointer.Phase == TouchPhase.Ended)
        {
            SceneObject thing = held[place].thing;
            held.RemoveAt(place);
            letGo(thing, pointer);
        }
        else if (place >= 0 && held[place].thing is var thing)
        {
            if (thing.IsAlive())
            {
                drag(thing, pointer);
            }
            else
            {
                drop(thing);
            }
        }
    }
}
