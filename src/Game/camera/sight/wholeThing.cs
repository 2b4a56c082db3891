namespace Tarnwick.Game;

/// <summary>What belongs to a thing that gives way to a view, and fades with it.</summary>
public sealed class wholeThing : ComponentPart<playerCamera>
{
    /// <summary>What has more parts, or larger ones, fades piece by piece.</summary>
    internal const float Small = 2.5f;
    private const int MostParts = 5;

    /// <summary>Metres from a thing to the middle of a knob on it.</summary>
    private const float Touching = 0.08f;

    /// <summary>Renderers, and the canvases of boards.</summary>
    private readonly List<Component> whole = [];

    /// <summary>
    /// Of what stands behind the subject only crowns fade with the rest: a car that a trunk stops would else stand before thin air.
    /// </summary>
    internal List<Component> gather(Component part, Vector3 subject)
    {
        whole.Clear();
        whole.Add(part);
        if (part.Transform.Parent is not { ChildCount: <= MostParts } parent)
        {
            gatherFixed(part);
            return whole;
        }

        // A tall fir is still one tree.
        float reach = Small * MathF.Max(1f, parent.Scale.Y);
        Vector3 ahead = (subject - Owner.mainCamera!.Transform.Position).OnPlane(Transform.Up);
        for (int i = 0; i < parent.ChildCount; i++)
        {
            Transform other = parent.Child(i);
            Component? rest = other.Object.Get<MeshRenderer>();
            rest ??= other.Object.Get<Canvas>() is { Mode: CanvasMode.World } board ? board : null;

            // What a screen hangs on may be a wall.
            if (rest != null && other != part.Transform && cameraSight.isNear(other, part.Transform.Position, reach)
                && (Vector3.Dot(other.Position - subject, ahead) <= 0f || (rest is MeshRenderer crown && cameraSight.isBulky(crown)))
                && (part is MeshRenderer || Owner.sight.isPassable(other.Object)))
            {
                whole.Add(rest);
            }
        }

        // Knobs and lamps belong to switches, which have no shape themselves.
        int count = whole.Count;
        for (int i = 0; i < parent.ChildCount; i++)
        {
            Transform holder = parent.Child(i);
            for (int k = 0; k < holder.ChildCount && holder.ChildCount <= MostParts; k++)
            {
                if (holder.Child(k).Object.Get<MeshRenderer>() is { } knob && isFixedTo(knob, count))
                {
                    whole.Add(knob);
                }
            }
        }

        return whole;
    }

    /// <summary>A house keeps its walls, but neither the tap of a barrel nor the tins of a shelf stay in the air.</summary>
    private void gatherFixed(Component part)
    {
        if (part is not MeshRenderer { Bounds.Size: var size } || part.Transform.Parent is not { } parent)
        {
            return;
        }

        for (int i = 0; i < whole.Count; i++)
        {
            if (whole[i] is not MeshRenderer { IsClear: false } holder)
            {
                // A pane goes with its frame, and the other posts round it stay.
                continue;
            }

            Bounds held = holder.Bounds;
            held = new Bounds(held.Min - new Vector3(Touching), held.Max + new Vector3(Touching));
            for (int k = 0; k < parent.ChildCount; k++)
            {
                Transform other = parent.Child(k);
                addFixed(other, held, size);

                // The blades of a fan turn about something that has no shape itself.
                for (int n = 0; n < other.ChildCount && other.ChildCount <= MostParts; n++)
                {
                    addFixed(other.Child(n), held, size);
                }
            }
        }
    }

    private void addFixed(Transform other, in Bounds held, Vector3 size)
    {
        if (other.Object.Get<MeshRenderer>() is { } rest && rest.Bounds.Overlaps(held)
            && rest.Bounds.Size.LengthSquared() < size.LengthSquared() && !whole.Contains(rest) && Owner.sight.isPassable(rest.Object))
        {
            whole.Add(rest);
            addWriting(rest);
        }
    }

    /// <summary>No words stay in the air.</summary>
    private void addWriting(MeshRenderer written)
    {
        if (written.Transform.Parent is not { ChildCount: <= MostParts } parent)
        {
            return;
        }

        for (int i = 0; i < parent.ChildCount; i++)
        {
            if (parent.Child(i).Object.Get<Canvas>() is { Mode: CanvasMode.World } board
                && written.Bounds.DistanceSquared(board.Transform.Position) < Touching * Touching)
            {
                whole.Add(board);
            }
        }
    }

    /// <summary>Whether it sits in or on one of the first parts of the whole.</summary>
    private bool isFixedTo(MeshRenderer knob, int parts)
    {
        for (int i = 0; i < parts; i++)
        {
            if (whole[i] is MeshRenderer part && part.Bounds.DistanceSquared(knob.Bounds.Centre) < Touching * Touching)
            {
                return Owner.sight.isPassable(knob.Object);
            }
        }

        return false;
    }
}
