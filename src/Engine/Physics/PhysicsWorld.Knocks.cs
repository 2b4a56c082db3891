using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>Hard contacts, for whoever wants to hear all things and not just one.</summary>
public sealed partial class PhysicsWorld
{
    private readonly List<Knock> knocks = [];

    /// <summary>What came together more slowly than this is no knock; by default, nothing is.</summary>
    public float LeastKnock { get; set; } = float.PositiveInfinity;

    /// <summary>Those of the last step. One contact of many-cornered things may be several.</summary>
    public ReadOnlySpan<Knock> Knocks => CollectionsMarshal.AsSpan(knocks);

    internal void AddKnock(Knock knock) => knocks.Add(knock);
}
