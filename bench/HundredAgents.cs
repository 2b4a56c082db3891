using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A hundred agents cross the training ground to ever new places. Their plans may take 0.5 ms of a frame.</summary>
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

    protected override double Seconds => 0.5e-3;

    public override void RunEngine()
    {
        foreach (NavigationAgent agent in agents)
        {
            if (agent.RemainingDistance < 1f)
            {
                agent.Destination = FindGoal();
            }

            agent.OnFrame();
            agent.Transform.Position += agent.WantedVelocity * (4f * Frame);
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
