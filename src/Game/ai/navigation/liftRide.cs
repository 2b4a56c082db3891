namespace Tarnwick.Game;

/// <summary>Takes a lift: waits before its door, walks in, sends it to the other floor and walks out.</summary>
public sealed class liftRide : ComponentPart<AINavMesh>
{
    /// <summary>Metres from the middle of a cabin within which somebody is in it.</summary>
    private const float CabinReach = 1f;
    private const float Near = 0.25f;

    /// <summary>False when the way doesn't lead through a lift just now.</summary>
    internal bool ride(NavigationAgent agent)
    {
        if (agent.Link is not { } way || way.Link.OrNull()?.Get<elevatorPassage>() is not { } passage
            || passage.elevator.OrNull() is not { } lift)
        {
            return getOut();
        }

        (int from, int to) = passage.floorsOf(way);
        Vector3 cabin = lift.Transform.Position, up = Transform.Up;
        bool isThere = MathF.Abs(Vector3.Dot(way.End - Transform.Position, up)) < 0.5f;
        if (distance(cabin) < CabinReach && MathF.Abs(Vector3.Dot(cabin - Transform.Position, up)) < 0.5f)
        {
            if (isThere && lift.standsOpenAt(to))
            {
                walk(way.End);
            }
            else
            {
                walk(cabin);
                lift.ask(to);
            }
        }
        else if (isThere)
        {
            walk(way.End);
            if (distance(way.End) < Near)
            {
                agent.CompleteLink();
            }
        }
        else if (lift.standsOpenAt(from))
        {
            walk(cabin);
        }
        else
        {
            walk(way.Start);
            lift.askFromOutside(from);
        }

        return true;
    }

    /// <summary>Whoever came along with somebody knows no way from up there, and may find the doors shut behind that one.</summary>
    private bool getOut()
    {
        if (Owner.playerControllerManager?.getCurrentSurfaceBelowPlayer()?.GetInParents<elevatorSystem>() is not { } lift
            || elevatorPassage.findPlaceBefore(lift, lift.floors[lift.currentFloor]) is not { } outside
            || (Owner.choice.currentTarget.OrNull() is { } target && lift.hasInside(target.Object)))
        {
            return false;
        }

        if (lift.standsOpenAt(lift.currentFloor))
        {
            walk(outside);
        }
        else
        {
            walk(lift.Transform.Position);
            lift.ask(lift.currentFloor);
        }

        return true;
    }

    private float distance(Vector3 place) => (place - Transform.Position).OnPlane(Transform.Up).Length();

    private void walk(Vector3 place)
    {
        Vector3 way = (place - Transform.Position).OnPlane(Transform.Up);
        Owner.request.moveNavMesh(way.Length() > Near * 0.6f ? way.Normalized() * MathF.Max(0.4f, Owner.plan.navSpeed) : Vector3.Zero,
            crouch: false, jump: false);
    }
}
