namespace Tarnwick.Game;

/// <summary>Bullets, shells and the like come and go by the hundred: those that have done their work wait here to be used again.</summary>
internal sealed class spareObjects
{
    private readonly Dictionary<SceneObject, Stack<SceneObject>> waiting = [];
    private SceneObject? place;

    /// <summary>A copy of the template; one that was used before keeps what was changed on it.</summary>
    public static SceneObject Take(SceneObject template, Vector3 position, Quaternion rotation)
    {
        spareObjects spares = template.Scene.SingleOfLevel<spareObjects>();
        if (spares.waiting.TryGetValue(template, out Stack<SceneObject>? unused))
        {
            while (unused.TryPop(out SceneObject? spare))
            {
                if (spare.IsAlive())
                {
                    spare.Transform.SetPose(position, rotation);
                    spare.SetActive();
                    return spare;
                }
            }
        }

        spares.place = spares.place.OrNull() ?? template.Scene.Create("Shots");
        SceneObject made = template.Scene.Copy(template, position, rotation, spares.place.Transform);
        made.Add<spareObject>().Template = template;
        return made;
    }

    /// <summary>False for what didn't come from here, or left its place: it can only be destroyed.</summary>
    public static bool GiveBack(SceneObject used)
    {
        spareObjects spares = used.Scene.SingleOfLevel<spareObjects>();
        SceneObject? template = used.Get<spareObject>()?.Template;
        if (!template.IsAlive() || used.Transform.Parent?.Object != spares.place)
        {
            return false;
        }

        if (!spares.waiting.TryGetValue(template, out Stack<SceneObject>? unused))
        {
            spares.waiting[template] = unused = [];
        }

        if (used.IsActiveSelf)
        {
            used.SetActive(false);
            unused.Push(used);
        }

        return true;
    }

    /// <summary>It stays where it is now, and is nobody's spare any more.</summary>
    public static void Keep(SceneObject made) => made.Scene.Destroy(made.Get<spareObject>());

    /// <summary>Remembers what an object is a copy of.</summary>
    [BeginsAnew("shots and sparks come and go", Reach = AnewReach.All)]
    private sealed class spareObject : Component
    {
        [NotLevelData] public SceneObject? Template { get; set; }
    }
}
