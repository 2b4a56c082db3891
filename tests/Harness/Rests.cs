using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Where crates, cars, balls and the fallen lie. What nobody touches in one game lies at that place in the other, too.</summary>
internal sealed class Rests
{
    /// <summary>Metres a second.</summary>
    private const float LeastSpeed = 0.05f;

    /// <summary>Metres.</summary>
    private const float Untouched = 0.03f, HandsBreadth = 0.1f;

    private readonly List<Thing> things = [];

    private Rests()
    {
    }

    /// <param name="stool">On which a player stands. Whether he slips off with it is a matter of millimetres.</param>
    public static Rests Of(TestGame game, SceneObject? stool)
    {
        var rests = new Rests();
        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);

        // Limbs settle anew. Where the whole body lies, its hips say.
        rests.things.AddRange(bodies.Where(static one => !one.IsKinematic && one.Get<CharacterJoint>() == null).Select(one =>
            new Thing(one, one.Object.Path, one.Transform.Position, one.Object != stool && one.ComingVelocity.Length() < LeastSpeed)));
        return rests;
    }

    /// <summary>Looks where they lie now.</summary>
    public void Follow() => things.ForEach(static one => one.Last = one.Body.IsAlive() ? one.Body.Transform.Position : null);

    public IEnumerable<SceneReading.Difference> Compare(Rests other)
    {
        foreach (Thing thing in things.Where(static one => one.IsUntouched))
        {
            // Of several with one name, the one that lies there.
            Vector3? nearest = other.things.Where(one => one.Path == thing.Path).Select(static one => one.Last)
                .MinBy(place => place is { } there ? Vector3.Distance(there, thing.First) : float.MaxValue);
            if (nearest is { } found && Vector3.Distance(found, thing.First) > HandsBreadth)
            {
                yield return new SceneReading.Difference(thing.Path, "place where it lay", thing.First, found);
            }
        }
    }

    private sealed record Thing(Rigidbody Body, string Path, Vector3 First, bool IsStill)
    {
        public Vector3? Last { get; set; }

        public bool IsUntouched => IsStill && Last is { } last && Vector3.Distance(First, last) < Untouched;
    }
}
