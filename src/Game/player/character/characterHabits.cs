namespace Tarnwick.Game;

/// <summary>
/// How a place made him walk and jump, which lasts when he has left it: in a loaded game, too. While he is in it, the place says so by
/// itself, and he may go on elsewhere: then he is as he was before.
/// </summary>
public sealed class characterHabits : characterPart
{
    private (float Pace, bool Jumps, bool JumpsTwice) before;
    private (float Pace, bool Jumps, bool JumpsTwice)? loaded;
    private Collider? place;
    private bool isChanged;

    /// <summary>What changed him for good, by the paths that a saved game knows. The last word holds.</summary>
    private readonly List<string> zones = [];

    private (float Pace, bool Jumps, bool JumpsTwice) now =>
        (Owner.gait.pace, Owner.leaps.enabledRegularJump, Owner.leaps.enabledDoubleJump);

    /// <summary>Before something changes him that belongs to this place. The second time it does so on his way out.</summary>
    internal void enter(Collider? zone)
    {
        place = zone != place.OrNull() ? zone : null;
        before = now;
        isChanged = true;
    }

    internal void rememberZone(SceneObject zone)
    {
        string path = savedProgress.pathOf(zone);
        zones.Remove(path);
        zones.Add(path);
    }

    internal void write(savedValues kept)
    {
        for (int i = 0; i < zones.Count; i++)
        {
            kept.put($"zone {i}", zones[i]);
        }

        if (isChanged && !Owner.requests.usedByAI)
        {
            (float pace, bool jumps, bool jumpsTwice) = place.OrNull()?.Bounds.Overlaps(shape.Bounds) == true ? before : now;
            kept.put("pace", pace);
            kept.put("jumps", jumps);
            kept.put("jumps twice", jumpsTwice);
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; kept.has($"zone {i}"); i++)
        {
            zones.Add(kept.text($"zone {i}"));
        }

        if (kept.has("pace"))
        {
            loaded = (kept.number("pace"), kept.isTrue("jumps"), kept.isTrue("jumps twice"));
        }
    }

    internal void tellAgain()
    {
        foreach (string zone in zones)
        {
            Scene.FindPath(zone)?.Get<changePlayerStateOnTriggerSystem>()?.tellAgain(Owner);
        }
    }

    internal void begin()
    {
        if (loaded is { } habits)
        {
            isChanged = true;
            Owner.gait.setWalkSpeedValue(habits.Pace);
            Owner.leaps.enableOrDisableJump(habits.Jumps);
            Owner.leaps.enableOrDisableDoubleJump(habits.JumpsTwice);
        }
    }
}
