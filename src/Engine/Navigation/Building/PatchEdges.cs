namespace Tarnwick.Engine;

/// <summary>How the patches of a ground hang together: at the edges that they share, and by links.</summary>
internal sealed class PatchEdges
{
    private readonly int[] firstPortal;
    private readonly Portal[] portals;

    public PatchEdges(CutGround ground, List<(int From, Portal Portal)> links)
    {
        (portals, firstPortal) = PortalFinder.Find(ground.Floors, ground.Patches, ground.PatchOf, links);
        Islands = new Islands(ground.Patches.Length, portals, firstPortal);
    }

    public Islands Islands { get; }

    public ReadOnlySpan<Portal> Of(int patch) => portals.AsSpan(firstPortal[patch]..firstPortal[patch + 1]);
}
