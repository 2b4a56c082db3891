namespace Tarnwick.Game;

/// <summary>Whoever saves with something in his hands has it in his hands again.</summary>
public sealed class savedGrip : ComponentPart<grabObjects>
{
    /// <summary>Metres from where it was held; what the level has moved since is found as well.</summary>
    private const float Reach = 1.5f;

    private const string Thing = "holds", Place = "holds it at";

    internal void write(savedValues kept)
    {
        if (!Owner.usedByAI && Owner.hold.objectHeld is { } thing && !grabGuides.guides(thing))
        {
            kept.put(Thing, thing.Name);
            kept.put(Place, thing.Transform.Position);
        }
    }

    /// <summary>It hangs in the air where he held it, or will in a moment: somebody may still be making it.</summary>
    internal void takeAgain(savedValues kept)
    {
        if (kept.hasPlace(Place))
        {
            StartRoutine(take(kept.text(Thing), kept.vector(Place)));
        }
    }

    private IEnumerator<Wait> take(string name, Vector3 place)
    {
        yield return Wait.NextFrame;
        List<Rigidbody> things = [];
        Scene.FindAll(things);

        // The bones of whoever stands on his feet bear the same names as those of the dead.
        if (things.Where(thing => thing.Object.Name == name && thing.Object.GetInParents<playerController>() == null)
                .MinBy(thing => Vector3.Distance(thing.Transform.Position, place)) is { } nearest
            && Vector3.Distance(nearest.Transform.Position, place) < Reach && Owner.hasFreeHands && !Owner.hold.isGrabbedObject())
        {
            Owner.hold.take(nearest.Object);
        }
    }
}
