namespace Tarnwick.Game;

/// <summary>
/// What a saved game keeps of things that come and go: which of the level's are used up, which pickups lie about that weren't there at
/// first, and where trees and rocks found room between them all.
/// </summary>
public sealed class savedThings : ComponentPart<gameManager>
{
    private const string Gone = "gone ";
    private const string Strewn = "strewn ";
    private const string Rest = "rest ";

    /// <summary>A damaged number must not fill the level.</summary>
    private const int MostLeftBehind = 1000;

    /// <summary>The level's own, by the names that they had at its beginning. What is gone may leave the memory, too.</summary>
    private readonly Dictionary<string, WeakReference<Component>> ofLevel = [];
    private readonly Dictionary<string, Scatter> strewers = [];

    /// <summary>What is made of this in a loaded game lies there already: the saved game knows where.</summary>
    internal static bool isBack(SceneObject template) => template.Scene.IsReplay && template.Get<pickUpObject>() != null;

    /// <summary>Before the things themselves come to life.</summary>
    internal void begin()
    {
        List<IUsedUp> things = [];
        List<Scatter> scatters = [];
        Scene.FindAll(things, includeInactive: true);
        Scene.FindAll(scatters, includeInactive: true);
        List<Shuttle> shuttles = [];
        Scene.FindAll(shuttles, includeInactive: true);
        shuttles.ForEach(static shuttle => shuttle.Object.GetOrAdd<savedShuttle>());

        foreach (Scatter scatter in scatters)
        {
            strewers.Add(Owner.progress.nameOf(scatter), scatter);
        }

        foreach (Component thing in things.Cast<Component>())
        {
            ofLevel.Add(Owner.progress.nameOf(thing), new WeakReference<Component>(thing));
            Owner.progress.reserveNames(thing);
        }
    }

    internal void write(savedValues kept)
    {
        foreach ((string name, WeakReference<Component> known) in ofLevel)
        {
            if (!known.TryGetTarget(out Component? thing) || !thing.IsAlive() || ((IUsedUp)thing).isUsedUp)
            {
                kept.put(Gone + name, true);
            }
            else if (thing is pickUpObject { isRest: true } rest)
            {
                rest.write(kept, Rest + name);
            }
            else if (thing is destroyGameObject { secondsLeft: { } seconds })
            {
                kept.put(Rest + name, seconds);
            }
        }

        foreach ((string name, Scatter scatter) in strewers)
        {
            kept.put(Strewn + name, scatter.Found ?? "");
        }

        List<pickUpObject> pickups = [];
        Scene.FindAll(pickups);
        int count = 0;
        foreach (pickUpObject pickup in pickups)
        {
            if (pickup.Object.Template is { } template && !pickup.isUsedUp && pickup.Object.GetInParents<chestSystem>() == null)
            {
                string name = $"left {count++}";
                kept.put(name, template);
                kept.put($"{name} name", pickup.Object.Name);
                kept.put($"{name} size", pickup.Transform.LocalScale);
                pickup.write(kept, name);
                movedThings.writePlace(kept, name, pickup);
            }
        }

        kept.put("left", count);
    }

    internal void read(savedValues kept)
    {
        foreach ((string name, Scatter scatter) in strewers)
        {
            // One that slept has nothing yet, and still looks for places when it wakes.
            scatter.Found = kept.text(Strewn + name) is { Length: > 0 } found ? found : null;
        }

        foreach ((string name, WeakReference<Component> known) in ofLevel)
        {
            if (!known.TryGetTarget(out Component? thing))
            {
                continue;
            }

            if (kept.isTrue(Gone + name))
            {
                thing.Object.DestroyNow();
            }
            else if (thing is pickUpObject pickup)
            {
                pickup.read(kept, Rest + name);
            }
            else if (thing is destroyGameObject timed && kept.has(Rest + name))
            {
                timed.goOnWith(kept.number(Rest + name));
            }
        }
    }

    /// <summary>What catches them is there now.</summary>
    internal void tellAgain(savedValues kept)
    {
        for (int i = 0; i < Math.Min(kept.whole("left"), MostLeftBehind); i++)
        {
            layDown(kept, $"left {i}");
        }
    }

    private void layDown(savedValues kept, string name)
    {
        if (kept.hasPlace($"{name} place") && Scene.FindTemplate(kept.text(name)) is { } template)
        {
            SceneObject made = Scene.Copy(template, kept.vector($"{name} place"), Rotation.Euler(kept.vector($"{name} turn")));
            made.Name = kept.text($"{name} name");
            made.Transform.LocalScale = kept.vector($"{name} size");
            made.SetActive();
            if (made.Get<pickUpObject>() is { } pickup)
            {
                pickup.read(kept, name);
                markRegister.Of(Scene).noticeDropped(pickup);
            }

            movedThings.readMotion(kept, name, made);
        }
    }
}
