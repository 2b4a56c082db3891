using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// What machines and events made while somebody played: guards, vehicles, crates. A saved game knows where each is, and how.
/// </summary>
public sealed class madeThings : ComponentPart<gameManager>
{
    private const string Count = "made", Shot = "shot ";

    /// <summary>A damaged number must not fill the level.</summary>
    private const int MostMade = 1000;

    private readonly List<(SceneObject Thing, string Name, Vector3 Place, Quaternion Turn)> all = [];

    /// <summary>Also of those that are gone.</summary>
    private int count;
    private bool isLoaded;

    /// <summary>
    /// Copies a template for good. Null where this is only told again: the saved game brings what was made then. Pickups need no more, see
    /// <see cref="savedThings"/>.
    /// </summary>
    internal static SceneObject? make(SceneObject template, Vector3 place, Quaternion turn)
    {
        Scene scene = template.Scene;
        if (savedThings.isBack(template))
        {
            return null;
        }

        return scene.Find<gameManager>()?.made is { } keeper
            && scene.NameOfTemplate(template) != null && template.Get<pickUpObject>() == null
            ? keeper.isLoaded && scene.IsReplay ? null : keeper.make($"{Count} {++keeper.count}", template, place, turn)
            : scene.Copy(template, place, turn);
    }

    /// <summary>The same, out of a machine: what it gives goes on with whatever takes the machine along.</summary>
    internal static SceneObject? give(SceneObject machine, SceneObject template, Vector3 place, Quaternion turn)
    {
        SceneObject? made = make(template, place, turn);
        made?.Get<Rigidbody>()?.ComeOff(machine);
        return made;
    }

    /// <summary>A copy stays for good where it is now, such as a mine that somebody fired at a wall.</summary>
    internal static void keep(SceneObject copy)
    {
        if (copy.Template != null && copy.Scene.Find<gameManager>()?.made is { } keeper && !keeper.all.Exists(one => one.Thing == copy))
        {
            string name = $"{Count} {++keeper.count}";
            keeper.Owner.progress.rename(copy, name);
            keeper.remember(copy, name, copy.Transform.Position, copy.Transform.Rotation);
            spareObjects.Keep(copy);
        }
    }

    internal void write(savedValues kept)
    {
        kept.put(Count, count);
        all.RemoveAll(static one => !one.Thing.IsAlive() || isOver(one.Thing));
        foreach ((SceneObject thing, string name, Vector3 place, Quaternion turn) in all)
        {
            kept.put(name, thing.Template!);
            kept.put($"{name} name", thing.Name);
            movedThings.writePlace(kept, name, thing.Transform);
            if (thing.Get<projectileSystem>() is { } shot)
            {
                var values = new savedValues();
                shot.saved.write(values, Owner.names);
                kept.put($"{name} {Shot}", values);
            }

            if (thing.Get<findObjectivesSystem>() != null)
            {
                // This is its post. Where it was it knows by itself, and whether it goes on there.
                kept.put($"{name} place", place);
                kept.put($"{name} turn", turn.ToEuler());
            }
        }
    }

    internal void read(savedValues kept)
    {
        isLoaded = kept.has(Count);
        count = Math.Max(kept.whole(Count), 0);
    }

    /// <summary>The whole level is there now.</summary>
    internal void tellAgain(savedValues kept)
    {
        // After hours most of what was made is gone, and the others bear high numbers.
        foreach (int number in kept.all.Keys.Select(numberOf).Where(static number => number > 0).Order().Take(MostMade))
        {
            string name = $"{Count} {number}";
            if (kept.hasPlace($"{name} place") && Scene.FindTemplate(kept.text(name)) is { } template)
            {
                SceneObject made = make(name, template, kept.vector($"{name} place"), Rotation.Euler(kept.vector($"{name} turn")));
                made.Name = kept.text($"{name} name");
                movedThings.readMotion(kept, name, made);
                made.Get<projectileSystem>()?.saved.read(kept.below($"{name} {Shot}"), Owner.names);
            }
        }
    }

    private static int numberOf(string key) =>
        key.StartsWith($"{Count} ", StringComparison.Ordinal)
        && int.TryParse(key.AsSpan(Count.Length + 1), NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static bool isOver(SceneObject thing) =>
        IUsedUp.isGone(thing)
        || thing.Get<projectileSystem>()?.explosion.explosionActivatedd == true
        || thing.Get<vehicleHUDManager>()?.destroyed == true
        || (applyDamage.checkIfDead(thing) && thing.Get<ragdollActivator>() == null);

    private SceneObject make(string name, SceneObject template, Vector3 place, Quaternion turn)
    {
        SceneObject made = Owner.progress.make(name, template, place, turn);
        remember(made, name, place, turn);
        return made;
    }

    private void remember(SceneObject made, string name, Vector3 place, Quaternion turn)
    {
        Owner.names.give(made, name);
        all.Add((made, name, place, turn));
    }
}
