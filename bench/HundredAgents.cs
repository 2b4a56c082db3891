using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A hundred agents cross the training ground to ever new places. Their plans may take 0.1 ms of a frame.</summary>
internal sealed class HundredAgents : Allowance
{
    private const float Frame = 1 / 60f;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<NavigationAgent> agents = [];

    public HundredAgents()
    {
        scene.LoadLevel("training-ground");
        scene.Frame(Frame);
        for (int i = 0; i < 100; i++)
        {
            agents.Add(scene.Create("Agent", FindGoal()).Add<NavigationAgent>());
        }
    }

    protected override double Seconds => 0.1e-3;

    public override void RunEngine()
    {
        foreach (NavigationAgent agent in agents)
        {
            if (agent.RemainingDistance < 1f)
            {
                // From a roof or a rock no way may lead on.
                agent.Transform.Position = agent.Path.Status == PathStatus.Complete ? agent.Transform.Position : FindGoal();
                agent.Destination = FindGoal();
            }

            agent.OnFrame();

            // Up and down with the ground: whoever floats away from it finds no way any more.
            Vector3 next = agent.Transform.Position + (agent.WantedVelocity * (4f * Frame));
            agent.Transform.Position = agent.FindNearest(next, 1f, out Vector3 ground) ? next with { Y = ground.Y } : next;
        }
    }

    private Vector3 FindGoal()
    {
        Vector3 place;
        while (!scene.Navigation.FindNearest(new Vector3(scene.Random.Range(-40f, 40f), 2f, scene.Random.Range(-40f, 40f)), 4f, out place))
        {
        }

        return place;
    }
}
