using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Pulls a way through a row of edges tight, as one would a string: it turns only at the corners it rubs against.</summary>
internal sealed class StringPuller
{
    private readonly List<(Vector3 Left, Vector3 Right)> gates = [];

    public void Pull(Vector3 start, List<Portal> row, Vector3 end, NavigationPath path)
    {
        path.Corners.Clear();
        gates.Clear();
        foreach (Portal portal in row)
        {
            if (portal.Link is { } link)
            {
                Pull(start, portal.Left, path);
                path.Add(portal.Left, link);
                start = portal.Exit;
                gates.Clear();
            }
            else
            {
                gates.Add((portal.Left, portal.Right));
            }
        }

        Pull(start, end, path);
        path.Add(end);
    }

    /// <summary>Adds the start and all corners up to the end, which it leaves to the caller.</summary>
    private void Pull(Vector3 start, Vector3 end, NavigationPath path)
    {
        gates.Add((end, end));
        path.Add(start);
        Vector3 position = start, left = start, right = start;
        int leftGate = -1, rightGate = -1;
        for (int i = 0; i < gates.Count; i++)
        {
            // Each gate narrows the view from both sides. Where one side passes the other, the string rubs and turns.
            (Vector3 nextLeft, Vector3 nextRight) = gates[i];
            if (Turn(position, right, nextRight) >= 0f)
            {
                if (position != right && Turn(position, left, nextRight) > 0f)
                {
                    i = TurnAt(left, leftGate);
                    continue;
                }

                (right, rightGate) = (nextRight, i);
            }

            if (Turn(position, left, nextLeft) <= 0f)
            {
                if (position != left && Turn(position, right, nextLeft) < 0f)
                {
                    i = TurnAt(right, rightGate);
                    continue;
                }

                (left, leftGate) = (nextLeft, i);
            }
        }

        int TurnAt(Vector3 corner, int gate)
        {
            if (corner != position)
            {
                path.Add(corner);
            }

            position = left = right = corner;
            leftGate = rightGate = gate;
            return gate;
        }
    }

    /// <summary>As seen from above: positive when the second point is to the left of the first.</summary>
    private static float Turn(Vector3 position, Vector3 first, Vector3 second) =>
        ((first.X - position.X) * (second.Z - position.Z)) - ((first.Z - position.Z) * (second.X - position.X));
}
