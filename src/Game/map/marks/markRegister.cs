namespace Tarnwick.Game;

/// <summary>
/// All marks of the level, one for each thing. Whoever shows marks joins as a face, at any time, and gets those that are there.
/// </summary>
public sealed class markRegister : Component
{
    private readonly Dictionary<SceneObject, mark> byTarget = [];
    private readonly List<mark> marks = [];
    private readonly List<IMarkFace> faces = [];
    private readonly List<pickUpObject> dropped = [];
    private bool isDropDoubtful;
    private mapCreator? level;
    private bool hasLooked;

    public IReadOnlyList<mark> all => marks;

    /// <summary>The level's map, if it has one.</summary>
    internal mapCreator? map
    {
        get
        {
            level = hasLooked ? level.OrNull() : Scene.Find<mapCreator>();
            hasLooked = true;
            return level;
        }
    }

    /// <summary>The level's register. A level without one gets it now.</summary>
    public static markRegister Of(Scene scene) => scene.Find<markRegister>() ?? scene.Create("Marks").Add<markRegister>();

    public void join(IMarkFace face)
    {
        faces.Add(face);
        for (int i = 0; i < marks.Count; i++)
        {
            face.follow(marks[i]);
        }
    }

    public void leave(IMarkFace face) => faces.Remove(face);

    public mark? find(SceneObject target) => byTarget.GetValueOrDefault(target);

    /// <summary>Metres from here to the nearest place that a mission leads players to; without end if there is none.</summary>
    internal float wayToGoal(Vector3 from)
    {
        float shortest = float.PositiveInfinity;
        for (int i = 0; i < marks.Count; i++)
        {
            mark mark = marks[i];
            if (mark.onScreen?.kind.name == mark.GoalKind && mark.target.IsAlive() && mark.target.IsActive)
            {
                shortest = MathF.Min(shortest, Vector3.Distance(mark.place.Position, from));
            }
        }

        return shortest;
    }

    /// <summary>Somebody dropped this. Whoever is to bring it somewhere is led to it until he has it again.</summary>
    internal void noticeDropped(pickUpObject thing)
    {
        dropped.Add(thing);
        isDropDoubtful = true;
    }

    /// <summary>Shows the thing on the players' screens, in place of what was shown there of it.</summary>
    public void put(SceneObject target, screenMark onScreen)
    {
        mark mark = findOrAdd(target);
        mark.onScreen = onScreen;
        tell(mark);
    }

    /// <summary>Shows the thing on maps and compasses, in place of what was shown there of it.</summary>
    public void put(SceneObject target, mapMark onMap)
    {
        mark mark = findOrAdd(target);
        mark.onMap = onMap;
        tell(mark);
    }

    /// <summary>Tells all faces that a mark is no longer what it was.</summary>
    public void tell(mark mark)
    {
        if (mark.onScreen == null && mark.onMap == null)
        {
            drop(mark);
            return;
        }

        for (int i = faces.Count - 1; i >= 0; i--)
        {
            faces[i].follow(mark);
        }
    }

    public void takeFromMap(SceneObject target)
    {
        if (find(target) is { onMap: not null } mark)
        {
            mark.onMap = null;
            tell(mark);
        }
    }

    /// <summary>Takes the thing away everywhere.</summary>
    public void remove(SceneObject target)
    {
        if (find(target) is { } mark)
        {
            mark.onScreen = null;
            mark.onMap = null;
            drop(mark);
        }
    }

    protected override void OnFrame()
    {
        for (int i = marks.Count - 1; i >= 0; i--)
        {
            if (!marks[i].target.IsAlive())
            {
                drop(marks[i]);
            }
        }

        if (dropped.Count > 0)
        {
            isDropDoubtful |= dropped.RemoveAll(static thing => !thing.IsAlive()) > 0;
        }

        if (isDropDoubtful)
        {
            isDropDoubtful = false;
            foreach (mark mark in marks)
            {
                mark.leadTo(mark.target.Get<useInventoryObject>()?.findMissing(dropped));
            }
        }
    }

    private mark findOrAdd(SceneObject target)
    {
        if (!byTarget.TryGetValue(target, out mark? mark))
        {
            mark = new mark(target);
            byTarget.Add(target, mark);
            marks.Add(mark);
            isDropDoubtful |= dropped.Count > 0;
        }

        return mark;
    }

    private void drop(mark mark)
    {
        if (byTarget.Remove(mark.target))
        {
            marks.Remove(mark);
            for (int i = faces.Count - 1; i >= 0; i--)
            {
                faces[i].forget(mark);
            }
        }
    }
}
