namespace Tarnwick.Game;

/// <summary>
/// The ground that carries the character. Whoever stands on something that moves rides along by himself; only what a level names for it
/// becomes his parent.
/// </summary>
public sealed class surfaceCarrier : ComponentPart<gravitySystem>
{
    private Collider? ground;
    private bool isParent;

    /// <summary>What carries the character and moves: the thing itself, or what it belongs to.</summary>
    public SceneObject? fatherDetected { get; private set; }

    internal bool isMoving => fatherDetected.IsAlive();

    /// <summary>What a body needs to stay over the ground, in metres a second.</summary>
    internal Vector3 velocity => ground.IsAlive() ? Owner.body.VelocityOf(ground, Transform.Position) : Vector3.Zero;

    /// <summary>Hangs character and camera on something, or on what that belongs to.</summary>
    public void addParent(SceneObject newParent)
    {
        fatherDetected = belongsTo(newParent);
        isParent = true;
        Owner.character.setPlayerAndCameraParent(fatherDetected.Transform);
    }

    public void removeParent()
    {
        fatherDetected = null;
        ground = null;
        if (isParent)
        {
            isParent = false;
            Owner.character.setPlayerAndCameraParent(null);
        }
    }

    internal void stepOn(SceneObject surface, bool moves)
    {
        if (isParent)
        {
            if (surface.Transform.IsAtOrBelow(fatherDetected.OrNull()?.Transform ?? surface.Transform))
            {
                return;
            }

            removeParent();
        }

        ground = ground.OrNull()?.Object == surface ? ground : surface.Get<Collider>();
        fatherDetected = moves ? belongsTo(surface) : null;
    }

    private static SceneObject belongsTo(SceneObject thing) => thing.Get<parentAssignedSystem>()?.getAssignedParent() ?? thing;
}
