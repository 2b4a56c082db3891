using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Where crates, cars, balls and the fallen lie. What nobody touches in one game lies at that place in the other, too.</summary>
internal sealed class Rests
{
    /// <summary>Of its differences.</summary>
    public const string Kind = "place where it lay";

    /// <summary>Metres a second.</summary>
    private const float LeastSpeed = 0.05f;

    /// <summary>Metres.</summary>
    private const float Untouched = 0.03f, HandsBreadth = 0.1f;

    /// <summary>Metres. Whoever lies there settles anew, limb by limb, with what lies on him or on a ferry under way.</summary>
    private const float Limp = 0.25f;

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
            new Thing(one, one.Object.Path, one.Transform.Position, IsLimp(one))
            {
                IsStill = one.Object != stool && one.ComingVelocity.Length() < LeastSpeed,
            }));
        return rests;
    }

    /// <summary>Looks where they lie now.</summary>
    public void Follow() => things.ForEach(static one => one.Last = one.Body.IsAlive() ? one.Body.Transform.Position : null);

    /// <param name="isChance">Also tells what differs by half as much.</param>
    public IEnumerable<SceneReading.Difference> Compare(Rests other, bool isChance = false)
    {
        foreach (Thing thing in things.Where(static one => one.IsUntouched))
        {
            // Of several with one name, the one that lies there.
            Vector3? nearest = other.things.Where(one => one.Path == thing.Path).Select(static one => one.Last)
                .MinBy(place => place is { } there ? Vector3.Distance(there, thing.First) : float.MaxValue);
            float least = (thing.IsLimp ? Limp : HandsBreadth) * (isChance ? 0.5f : 1f);
            if (nearest is { } found && Vector3.Distance(found, thing.First) > least)
            {
                yield return new SceneReading.Difference(thing.Path, Kind, thing.First, found);
            }
        }
    }

    private static bool IsLimp(Rigidbody body)
    {
        var ground = Ground.Of(body.Object);
        if (ground.IsLoose || ground.VelocityAt(body.Transform.Position) != Vector3.Zero)
        {
            return true;
        }

        if (body.Get<ragdollActivator>() is { } figure)
        {
            return figure.playerState != ragdollActivator.healthState.alive;
        }

        List<CharacterJoint> joints = [];
        body.Object.GetInChildren(joints);
        return joints.Count > 0;
    }

    private sealed record Thing(Rigidbody Body, string Path, Vector3 First, bool IsLimp)
    {
        public bool IsStill { get; init; }

        public Vector3? Last { get; set; }

        public bool IsUntouched => IsStill && Last is { } last && Vector3.Distance(First, last) < Untouched;
    }
}
