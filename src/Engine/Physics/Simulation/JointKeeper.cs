namespace Tarnwick.Engine;

/// <summary>Knows which joints hold which bodies, and makes their constraints anew when one of the bodies was.</summary>
internal sealed class JointKeeper(PhysicsWorld world)
{
    private const float MostStretch = 0.005f;
    private const int Rounds = 10;

    private readonly List<Joint> running = [];
    private readonly List<Joint> stale = [];
    private float lastStep;

    public bool IsUpToDate => stale.Count == 0;

    /// <summary>Those with constraints. The limbs of whoever stands on his feet have none.</summary>
    public int TiedCount { get; set; }

    public void Enter(Joint joint)
    {
        if (joint.Owner == null && !joint.IsLeaving)
        {
            joint.Owner = joint.Object.Get<Rigidbody>();
            joint.Owner?.Joints.Add(joint);
            joint.ConnectedBody?.Joints.Add(joint);
            running.Add(joint);
            TieLater(joint);
        }
    }

    public void Leave(Joint joint)
    {
        if (joint.Owner is { } owner)
        {
            joint.Untie();
            running.Remove(joint);
            joint.Owner = null;
            owner.Joints.Remove(joint);
            joint.ConnectedBody?.Joints.Remove(joint);
            owner.Sim?.Wake();
            joint.ConnectedBody?.Sim?.Wake();
        }
    }

    public void TieLater(Joint joint)
    {
        if (joint.Owner != null && !joint.IsStale)
        {
            joint.IsStale = true;
            stale.Add(joint);
        }
    }

    /// <summary>Call it when all bodies stand and are weighed.</summary>
    public void TieStale()
    {
        for (int i = 0; i < stale.Count; i++)
        {
            Joint joint = stale[i];
            joint.IsStale = false;
            joint.Untie();
            if (joint.Owner?.Sim is not { } own)
            {
                continue;
            }

            if (joint.ConnectedBody is null)
            {
                joint.Tie(own, null);
            }
            else if (joint.ConnectedBody.Sim is { } other && other != own)
            {
                Part(own, other);
                joint.Tie(own, other);
            }
        }

        stale.Clear();
    }

    /// <summary>Before a step of this length.</summary>
    public void Follow(float step)
    {
        if (step != lastStep)
        {
            lastStep = step;
            running.ForEach(static joint => joint.StepChanged());
        }
    }

    /// <summary>After a step: limbs that were torn out by an impact go back into their sockets.</summary>
    public void Tighten()
    {
        bool isLoose = TiedCount > 0;
        for (int round = 0; isLoose && round < Rounds; round++)
        {
            isLoose = false;
            foreach (Joint joint in running)
            {
                isLoose |= joint.IsTied && joint.Tighten(MostStretch);
            }
        }
    }

    private void Part(SimBody one, SimBody other)
    {
        foreach (Collider collider in one.Colliders)
        {
            foreach (Collider neighbour in other.Colliders)
            {
                world.Contacts.Part(collider, neighbour);
            }
        }
    }
}
