namespace Tarnwick.Game;

/// <summary>
/// Two posts between which a vehicle was driven would hold its sides for ever, whatever its driver does. As long as he wants to get on
/// there, it slips past them.
/// </summary>
public sealed class smoothSides : ComponentPart<motorVehicle>
{
    /// <summary>Metres a second from which on it has come free, unless both sides still touch.</summary>
    private const float Free = 1.5f;

    private static readonly SurfaceMaterial Smooth = new() { Friction = 0f };

    private readonly List<(Collider Solid, SurfaceMaterial? Rough)> sides = [];
    private bool areSmooth;

    internal void prepare()
    {
        List<Collider> solids = [];
        Owner.Object.GetInChildren(solids);
        foreach (Collider solid in solids)
        {
            if (!solid.IsTrigger && solid.Body == Owner.mainRigidbody)
            {
                sides.Add((solid, solid.Material));
            }
        }
    }

    /// <summary>To be called in every frame.</summary>
    internal void watch()
    {
        Rigidbody body = Owner.mainRigidbody!;
        bool isSlow = body.OwnVelocity.Length() < Free;

        // Posts that still touch both sides would stop it again as soon as they are rough.
        bool isWedged = Owner.axes.verticalAxis != 0f && (isSlow == areSmooth ? isSlow : body.FindSupport().IsSqueezed);
        if (isWedged == areSmooth)
        {
            return;
        }

        areSmooth = isWedged;
        foreach ((Collider solid, SurfaceMaterial? rough) in sides)
        {
            if (solid.IsAlive())
            {
                solid.Material = isWedged ? Smooth : rough;
            }
        }
    }
}
