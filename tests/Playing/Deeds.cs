/*
 * Keeps a tally, by deed, of how long and how often a player did something. Watch is called again
 * and again with the present moment; Look then names what he does just now, and Watch credits the
 * time since the last call to those names. Two sets, of this call and of the last one, tell a new
 * beginning from a going on. The thing in his hands is remembered from call to call until Forget
 * drops it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What somebody spent his time with: a player who never leaves the first wall finds no faults.</summary>
public sealed class Deeds
{
    /// <summary>Metres a second; what was only put down is slower.</summary>
    private const float Thrown = 4f;

    /// <summary>Metres a second.</summary>
    private const float Moving = 2f;

    private readonly SortedDictionary<string, double> seconds = [];
    private readonly SortedDictionary<string, int> times = [];
    private readonly HashSet<string> now = [];
    private readonly HashSet<string> before = [];
    private SceneObject? held;
    private double last;

    public double SecondsOf(string deed) => seconds.GetValueOrDefault(deed);

    public int TimesOf(string deed) => times.GetValueOrDefault(deed);

    public void Watch(Scene scene, string level, double moment)
    {
        // Moments count from zero, so the first call credits all the time up to it. Walking seen
        // at 1, 1.5 and 2 makes 2 seconds of "walks" and one time; with a call between that sees
        // no walking it would be two times.
        double passed = moment - last;
        last = moment;
        now.Clear();
        Look(scene, level);
        foreach (string deed in now)
        {
            seconds[deed] = SecondsOf(deed) + passed;
            if (!before.Contains(deed))
            {
                times[deed] = TimesOf(deed) + 1;
            }
        }

        before.Clear();
        before.UnionWith(now);
    }

    /// <summary>What is held belongs to the level.</summary>
    public void Forget() => held = null;

    public override string ToString() => string.Join(", ", seconds.Select(deed => $"{deed.Key} {deed.Value:0} s ({TimesOf(deed.Key)})"));

    private void Look(Scene scene, string level)
    {
        if (scene.ActiveLevel != level || scene.Find<menuPause>() is not { } menus || menus.playerControllerManager is not { } player)
        {
            now.Add("elsewhere");
            return;
        }

        // The first that fits wins, so a dead man in a paused game is "dead" and nothing else.
        if (scene.Find<levelEnd>() is { } end && menus.isHeldBy(end))
        {
            now.Add("won");
        }
        else if (menus.dead)
        {
            now.Add("dead");
        }
        else if (menus.gamePaused)
        {
            now.Add("paused");
        }
        else if (menus.playerMenuActive)
        {
            now.Add("menu");
        }
        else if (player.driving)
        {
            SceneObject? vehicle = player.getCurrentVehicle();
            // Without a body the speed is null, and null is not less than anything: such a vehicle
            // flies or drives, but never sits.
            now.Add(vehicle?.Get<Rigidbody>()?.Velocity.Length() < Moving
                ? "sits" : vehicle?.Get<flyingController>() != null ? "flies" : "drives");
        }
        else if (player.isPlayerDead())
        {
            now.Add("lies");
        }
        else if (scene.Find<dialogSystem>()?.dialogActive == true)
        {
            now.Add("talks");
        }
        else if (player.usingDevice)
        {
            now.Add("device");
        }
        else if (player.gravityManager?.powerActivated == true)
        {
            now.Add("bends gravity");
        }
        else if (Vector3.Dot(player.Transform.Up, Vector3.UnitY) < 0.9f)
        {
            now.Add("on a wall");
        }
        else
        {
            now.Add(player.mainRigidbody!.Velocity.Length() > 0.5f ? "walks" : "stands");
        }

        SceneObject? holds = player.Get<grabObjects>()?.objectHeld;
        if (holds != null)
        {
            now.Add("holds");
        }
        else if (held.IsAlive() && held.Get<Rigidbody>()?.Velocity.Length() > Thrown)
        {
            now.Add("throws");
        }

        // A throw is seen only in the first call after the hands are empty. Whoever takes another
        // thing at once just "holds".
        held = holds;
    }
}
