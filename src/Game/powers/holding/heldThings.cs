namespace Tarnwick.Game;

/// <summary>
/// Several things that one power holds and throws together. Those that break, or that somebody else takes, leave it by themselves.
/// </summary>
internal sealed class heldThings
{
    /// <summary>Metres between the middles of things that hang at the same place.</summary>
    private const float Spread = 0.9f;

    private readonly List<heldThing> things = [];
    private readonly Dictionary<heldThing, liftedCharacter> people = [];
    private readonly List<Collider> around = [];

    public holdWay way { get; } = new();

    public bool isEmpty => things.Count == 0;

    public int count => things.Count;

    public heldThing this[int index] => things[index];

    /// <summary>
    /// Takes every loose thing with one of these tags within a ball that no wall keeps from its owner. What somebody has in his hands isn't
    /// loose.
    /// </summary>
    public void take(Component owner, Vector3 centre, float radius, List<string> tags, LayerMask layers)
    {
        owner.Scene.Physics.OverlapSphere(centre, radius, around, layers);
        foreach (Collider part in around)
        {
            SceneObject thing = part.Object;
            if (!part.IsTrigger && tags.Contains(thing.Tag) && thing != owner.Object && thing.Get<Rigidbody>() != null
                && heldThing.Of(thing) == null && !walls.hide(part, owner) && !people.Values.Any(one => one.has(thing)))
            {
                take(thing, owner);
            }
        }
    }

    private void take(SceneObject thing, Component owner)
    {
        var lifted = new liftedCharacter();
        if (heldThing.take(lifted.lift(thing), owner, way, static () => { }) is { } held)
        {
            things.Add(held);
            people[held] = lifted;
        }
        else
        {
            lifted.letGo();
        }
    }

    /// <summary>Forgets what its owner has no longer. Call it before walking through the things.</summary>
    public void tidy(Component owner)
    {
        for (int i = things.Count - 1; i >= 0; i--)
        {
            if (!things[i].IsAlive() || things[i].owner != owner)
            {
                if (people.Remove(things[i], out liftedCharacter? lifted))
                {
                    lifted.letGo();
                }

                things.RemoveAt(i);
            }
        }
    }

    /// <summary>
    /// Hangs all of them about one place, as near to each other as there is room. In a flat world they stay where hands reach them.
    /// </summary>
    public void gather(Vector3 middle, Vector3 up, playerController? holder)
    {
        if (holder is { plane.isOnPlane: true, playerCameraManager: { } view })
        {
            stack(characterPlane.findOnPlane(middle, view), up, view.flatWorld.along);
            return;
        }

        Vector3 ahead = upright.stand(Quaternion.Identity, up).Rotate(Vector3.Forward);
        float size = things.Count > 1 ? Spread * MathF.Cbrt(things.Count) * 0.6f : 0f;
        for (int i = 0; i < things.Count; i++)
        {
            // A sunflower: evenly filled, however many there are.
            float high = things.Count > 1 ? 1f - (2f * i / (things.Count - 1)) : 0f;
            float wide = MathF.Sqrt(MathF.Max(0f, 1f - (high * high)));
            Vector3 aside = Rotation.AngleAxis(i * 137.5f, up).Rotate(ahead) * wide;
            things[i].place = middle + (((up * high) + aside) * size);
        }
    }

    public void letGo()
    {
        foreach (heldThing thing in things)
        {
            thing.letGo();
        }

        forget();
    }

    /// <summary>Throws all of them.</summary>
    /// <param name="target">Where they meet, or null for all alike along the view.</param>
    public void launch(Vector3? target, Vector3 forward, float speed, SceneObject thrower)
    {
        foreach (heldThing thing in things)
        {
            Vector3 way = target is { } place && Vector3.Dot(place - thing.middle, forward) > 0f
                ? (place - thing.middle).Normalized() : forward;
            thing.launch(way * speed, thrower);
        }

        forget();
    }

    private void forget()
    {
        things.Clear();
        foreach (liftedCharacter lifted in people.Values)
        {
            lifted.letGo();
        }

        people.Clear();
    }

    /// <summary>Side by side in rows.</summary>
    private void stack(Vector3 middle, Vector3 up, Vector3 along)
    {
        int inRow = (int)MathF.Ceiling(MathF.Sqrt(things.Count));
        for (int i = 0; i < things.Count; i++)
        {
            float aside = (i % inRow) - ((Math.Min(inRow, things.Count) - 1) * 0.5f);
            things[i].place = middle + (((along * aside) + (up * (i / inRow))) * Spread);
        }
    }
}
