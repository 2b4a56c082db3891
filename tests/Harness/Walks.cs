using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>How far guards, friends and passers-by went in a while: whoever walked in one game is no statue in the other.</summary>
internal sealed class Walks
{
    /// <summary>Metres of somebody who is under way.</summary>
    private const float Far = 4f;

    /// <summary>Metres of somebody who only turned round.</summary>
    private const float Near = 0.5f;

    /// <summary>Metres in half a second: a friend who was left behind is brought to whom he follows.</summary>
    private const float Leap = 10f;

    /// <summary>Seconds for which somebody goes on looking, also when he was knocked down meanwhile.</summary>
    private const double Lately = 10;

    private readonly Dictionary<string, float> lengths = [];

    private Walks()
    {
    }

    /// <param name="between">Called each half second.</param>
    public static Walks Of(TestGame game, double seconds, Action? between = null)
    {
        var walks = new Walks();
        List<AINavMesh> all = [];
        game.Scene.FindAll(all);

        // Whoever hunts somebody has forgotten him in a loaded game, and is back at his post.
        double lately = game.Passed - Lately;
        HashSet<AINavMesh> hunters = [.. all.Where(one => one.Get<findObjectivesSystem>() is { } mind
            && (mind.onSpotted || mind.hasBeenAttacked || mind.lastTimeSpotted > lately))];
        Dictionary<AINavMesh, Vector3> places = [];
        for (double passed = 0; passed < seconds; passed += 0.5)
        {
            game.Run(0.5);
            between?.Invoke();
            game.Scene.FindAll(all);
            foreach (AINavMesh one in all.Where(one => !hunters.Contains(one) && !applyDamage.checkIfDead(one.Object)))
            {
                Vector3 place = one.Transform.Position;
                string path = one.Object.Path;
                float length = places.TryGetValue(one, out Vector3 before) ? Vector3.Distance(place, before) : 0f;
                walks.lengths[path] = walks.lengths.GetValueOrDefault(path) + (length < Leap ? length : 0f);
                places[one] = place;
            }
        }

        return walks;
    }

    public IEnumerable<SceneReading.Difference> Compare(Walks later)
    {
        foreach ((string path, float length) in lengths)
        {
            if (later.lengths.TryGetValue(path, out float other) && MathF.Min(length, other) < Near && MathF.Max(length, other) > Far)
            {
                yield return new SceneReading.Difference(path, "metres walked", (double)length, (double)other);
            }
        }
    }
}
