namespace Tarnwick.Game;

/// <summary>Whoever saves with something in his hands, before his gravity gun or dragging it, goes on with it.</summary>
public sealed class savedGrip : ComponentPart<grabObjects>
{
    /// <summary>Metres from where it was held; what the level has moved since is found as well.</summary>
    private const float Reach = 1.5f;

    /// <summary>Seconds in which a gun is drawn.</summary>
    private const float Patience = 5f;

    /// <summary>Seconds in which a gravity zone takes what it finds inside, out of any hands: a loaded game begins inside it.</summary>
    private const float TimeForZones = 0.06f;

    private const string Thing = "holds", Place = "holds it at", Shot = "by gun", Dragged = "drags";

    internal void write(savedValues kept)
    {
        if (Owner.usedByAI)
        {
            return;
        }

        if (Owner.hold.objectHeld is { } thing && !grabGuides.guides(thing))
        {
            put(kept, thing);
        }
        else if (Owner.tool.OrNull()?.objectHeld is { } before)
        {
            put(kept, before);
            kept.put(Shot, true);
        }
        else if (Owner.usingDevicesManager?.use.dragged is { } heavy)
        {
            kept.put(Dragged, savedProgress.pathOf(heavy));
        }
    }

    /// <summary>It hangs in the air where he held it, or will in a moment: somebody may still be making it.</summary>
    internal void takeAgain(savedValues kept)
    {
        if (kept.hasPlace(Place))
        {
            StartRoutine(take(kept.text(Thing), kept.vector(Place), kept.isTrue(Shot)));
        }
        else if (kept.has(Dragged))
        {
            StartRoutine(drag(kept.text(Dragged)));
        }
    }

    private static void put(savedValues kept, SceneObject thing)
    {
        kept.put(Thing, thing.Name);
        kept.put(Place, thing.Transform.Position);
    }

    private IEnumerator<Wait> take(string name, Vector3 place, bool isByGun)
    {
        yield return Wait.Seconds(TimeForZones);
        List<Rigidbody> things = [];
        Scene.FindAll(things);

        // The bones of whoever stands on his feet bear the same names as those of the dead.
        if (things.Where(thing => thing.Object.Name == name && thing.Object.GetInParents<playerController>() == null)
                .MinBy(thing => Vector3.Distance(thing.Transform.Position, place)) is not { } nearest
            || Vector3.Distance(nearest.Transform.Position, place) >= Reach)
        {
            yield break;
        }

        List<gravityGun> guns = [];
        for (double end = Time.Now + Patience; isByGun && Time.Now < end && !Owner.tool.IsAlive() && nearest.IsAlive();)
        {
            guns.Clear();
            Scene.FindAll(guns);
            guns.Find(gun => gun.weaponActive && gun.playerControllerManager == Owner.playerControllerManager)
                ?.grabCurrenObject(nearest.Object);
            yield return Wait.NextFrame;
        }

        if (!isByGun && Owner.hasFreeHands && !Owner.hold.isGrabbedObject())
        {
            Owner.hold.take(nearest.Object);
        }
    }

    /// <summary>As he did then: by its device.</summary>
    private IEnumerator<Wait> drag(string device)
    {
        yield return Wait.Seconds(TimeForZones);
        if (Owner.hasFreeHands && Scene.FindPath(device) is { } heavy)
        {
            Owner.usingDevicesManager?.useCurrentDevice(heavy);
        }
    }
}
