namespace Tarnwick.Game;

/// <summary>What devices tell the player who uses them.</summary>
public sealed class deviceMessage : ComponentPart<usingDevicesSystem>
{
    /// <summary>What a friend uses, or whom he talks with.</summary>
    internal const string Busy = "is busy";

    private const string Brief = "reads";

    private const float SecondsOfRefusal = 2f;

    /// <summary>Seconds. A damaged number must not leave it there for ever.</summary>
    private const float LongestVoice = 30f;

    public SceneObject? interactionMessageGameObject;
    public Text? interactionMessageText;

    /// <summary>Heard by whoever reaches for what somebody else has.</summary>
    public AudioClip? refusedSound;

    /// <summary>What was called out while something else was read.</summary>
    private readonly Queue<(string words, float seconds)> voices = [];

    /// <summary>The last one whose turn it was.</summary>
    private (string words, float seconds) voice;
    private Routine? listening;
    private Routine? brief;
    private float secondsLeft;

    /// <summary>Comes back when what was said for a time before it is over.</summary>
    private string? lasting;
    private string? shown;
    private string? refusal;

    /// <summary>Somebody speaks, and he reads along, or will in a moment.</summary>
    internal bool isListening => voices.Count > 0 || isInVoice;

    private bool isInVoice => shown != null && shown == voice.words;

    /// <summary>Without a time it stays until <see cref="stopShowObjectMessage"/>.</summary>
    public void checkShowObjectMessage(string message, float waitTime)
    {
        if (Scene.IsReplay)
        {
            return;
        }

        StopRoutine(brief);
        show(message);
        if (waitTime > 0f)
        {
            brief = StartRoutine(endAfter(waitTime));
        }
        else
        {
            lasting = message;
        }
    }

    /// <summary>Whatever is said ends.</summary>
    public void stopShowObjectMessage()
    {
        voices.Clear();
        StopRoutine(brief);
        lasting = null;
        show(null);
    }

    /// <summary>Somebody calls it out: he lets others finish, and nobody reads half a sentence.</summary>
    internal void hear(string words, float seconds)
    {
        if (seconds <= 0f || Scene.IsReplay)
        {
            checkShowObjectMessage(words, seconds);
            return;
        }

        voices.Enqueue((words, seconds));
        if (listening is not { IsRunning: true })
        {
            listening = StartRoutine(listen());
        }
    }

    /// <summary>For whoever reaches for what somebody else has: else it passes for a broken one.</summary>
    internal void refuse(SceneObject device, string why) => refuse(tell(device, why));

    /// <param name="why">With its name before it, unless it begins with a capital.</param>
    internal static string tell(SceneObject device, string why)
    {
        string name = device.Get<deviceStringAction>()?.deviceName ?? "";
        return char.IsUpper(why[0]) ? why : $"{(name.Length > 0 ? name : "It")} {why}";
    }

    /// <summary>What the player asks for can't be done now. He hears that, and reads why.</summary>
    /// <param name="why">What he reads.</param>
    /// <param name="sound">Instead of the usual one.</param>
    /// <param name="seconds">For which he reads it: more for a longer text.</param>
    internal void refuse(string why, AudioClip? sound = null, float seconds = SecondsOfRefusal)
    {
        refusal = why;
        if (why.Length > 0)
        {
            checkShowObjectMessage(why, seconds);
        }

        soundRefusal(sound);
    }

    /// <summary>For those who write their reasons elsewhere.</summary>
    internal void soundRefusal(AudioClip? sound = null) => Scene.Audio.PlayOnce(sound ?? refusedSound, 1f);

    /// <summary>Now he does it, or wants something else: what he was told is no longer true.</summary>
    internal void endRefusal()
    {
        if (refusal != null)
        {
            endObjectMessage(refusal);
            refusal = null;
        }
    }

    /// <summary>This one ends. What was said since then stays.</summary>
    internal void endObjectMessage(string message)
    {
        lasting = lasting == message ? null : lasting;
        if (shown == message)
        {
            StopRoutine(brief);
            show(lasting);
        }
    }

    /// <summary>
    /// What was called out and not yet read to its end goes on in a loaded game: nobody would say it again. One that saved itself begins it
    /// anew.
    /// </summary>
    internal void write(savedValues kept)
    {
        kept.put("left to read", isInVoice ? secondsLeft : 0f);
        (string, float)[] unread = isInVoice ? [voice, .. voices] : [.. voices];
        for (int i = 0; i < unread.Length; i++)
        {
            (string words, float seconds) = unread[i];
            kept.put($"said {i}", words);
            kept.put($"said {i} for", seconds);
        }

        if (shown != null && !isInVoice && brief is { IsRunning: true })
        {
            kept.put(Brief, shown);
            kept.put($"{Brief} for", secondsLeft);
        }
    }

    internal void hearAgain(savedValues kept)
    {
        if (kept.has(Brief) && savedProgress.isSameMoment(Scene))
        {
            checkShowObjectMessage(kept.text(Brief), Maths.Clamp(kept.number($"{Brief} for"), 0.1f, LongestVoice));
        }

        for (int i = 0; kept.has($"said {i}"); i++)
        {
            hear(kept.text($"said {i}"), Maths.Clamp(kept.number($"said {i} for"), 1f, LongestVoice));
        }

        if (kept.number("left to read") is > 0f and var left && savedProgress.isSameMoment(Scene))
        {
            secondsLeft = MathF.Min(secondsLeft, left);
        }
    }

    /// <summary>During a film or a conversation nobody would read it.</summary>
    internal bool isAside => Owner.playerControllerManager?.activity.occupations.isTakenBeside(claims.hud, claims.atDevice) == true;

    /// <summary>By a menu, or nothing moves yet in a loaded game.</summary>
    private bool isCovered => Owner.playerControllerManager?.isFree(claims.blur) == false
        || Owner.pauseManager?.mainGameManager is { first.isAwaited: true };

    private IEnumerator<Wait> listen()
    {
        while (voices.Count > 0)
        {
            if (shown == lasting && !isAside)
            {
                voice = voices.Dequeue();
                checkShowObjectMessage(voice.words, voice.seconds);
            }

            yield return Wait.NextFrame;
        }
    }

    /// <summary>Behind a menu nobody reads it, and slow motion makes nobody read slowly.</summary>
    private IEnumerator<Wait> endAfter(float seconds)
    {
        for (secondsLeft = seconds; secondsLeft > 0f;)
        {
            yield return Wait.NextFrame;
            secondsLeft -= isCovered ? 0f : Time.RealDelta;
        }

        show(lasting);
    }

    private void show(string? message)
    {
        shown = message;
        write(message ?? "");
        interactionMessageGameObject.OrNull()?.SetActive(message != null);
    }

    /// <summary>Keys stand in braces, and are those of the reader's own device.</summary>
    private void write(string message)
    {
        if (interactionMessageText.OrNull() is not { } text)
        {
            return;
        }

        if (message.Contains('{', StringComparison.Ordinal) || text.Get<keyHint>() != null)
        {
            text.Object.GetOrAdd<keyHint>().say(message);
        }
        else
        {
            text.Value = message;
        }
    }
}
