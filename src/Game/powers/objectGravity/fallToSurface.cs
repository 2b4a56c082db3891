namespace Tarnwick.Game;

/// <summary>The first surface that a thrown thing hits becomes its floor.</summary>
public sealed class fallToSurface : ComponentPart<artificialObjectGravity>
{
    private const float Reach = 3f;

    /// <summary>What can be its floor.</summary>
    public LayerMask layer;

    /// <summary>How it holds on to that.</summary>
    public SurfaceMaterial? highFrictionMaterial;

    internal void meet(Collision collision)
    {
        if (collision.Object.Layer == Scene.Project.FindLayer("Ignore Rays")
            || !Physics.Look(Owner.body!.WorldCentreOfMass, -collision.Normal, out RayHit hit, Reach, layer)
            || !surfaceProbes.isFirm(hit.Collider))
        {
            return;
        }

        if (Maths.Approximately(hit.Normal, Physics.Up))
        {
            Owner.removeGravity();
            return;
        }

        collision.OwnCollider.Material = highFrictionMaterial ?? collision.OwnCollider.Material;
        Owner.setCurrentGravity(-hit.Normal);
    }
}
