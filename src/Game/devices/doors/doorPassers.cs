namespace Tarnwick.Game;

/// <summary>Lets guards and allies through: they open what they may open, and look for another way where a door stays shut.</summary>
public sealed class doorPassers : ComponentPart<doorSystem>
{
    /// <summary>Metres before the door at which somebody opens it who wants to pass.</summary>
    private const float Reach = 2.5f;

    private NavigationGate? gate;

    private bool canBeOpened => !Owner.bolt.locked && Owner.doorTypeInfo switch
    {
        doorSystem.doorType.shoot => false,
        doorSystem.doorType.trigger => Owner.tagListToOpen.Exists(static tag => tag != "Player"),
        _ => true,
    };

    internal void begin() => gate = Owner.Get<NavigationGate>();

    internal void update()
    {
        if (gate.OrNull() is not { } way)
        {
            return;
        }

        bool isShut = Owner.isDoorClosed(), mayOpen = canBeOpened;
        way.IsClosed = isShut && !mayOpen;
        if (!isShut || !mayOpen || Owner.doorTypeInfo == doorSystem.doorType.trigger)
        {
            return;
        }

        foreach (Collider who in Owner.Inside)
        {
            if (who.Get<AINavMesh>()?.agent is { } agent && agent.WantedVelocity != Vector3.Zero
                && way.IsCrossedBy(agent.Transform.Position, agent.Transform.Position + (agent.WantedVelocity.Normalized() * Reach)))
            {
                open();
                return;
            }
        }
    }

    private void open()
    {
        if (Owner.doorTypeInfo == doorSystem.doorType.hologram && Owner.panel.IsAlive())
        {
            Owner.panel.openCurrentDoor();
        }
        else
        {
            Owner.openDoors();
        }
    }
}
