namespace Tarnwick.Game;

/// <summary>
/// A gravity of its own for a loose thing: along a direction, or toward a point. What is thrown takes the first surface it hits for its
/// floor. The thing falls as things do, and sleeps where it comes to lie.
/// </summary>
public sealed partial class artificialObjectGravity : Component
{
    [Part] internal readonly fallToSurface surface = new();
    [Part] internal readonly fallToPoint point = new();

    /// <summary>Off, the thing keeps the gravity that it has.</summary>
    public bool active = true;

    /// <summary>Where it falls.</summary>
    public Vector3 normal;

    /// <summary>The thing falls there for good; else the first surface that it hits decides.</summary>
    public bool normalAssigned;

    /// <summary>Metres a second squared; negative pushes away.</summary>
    public float gravityForce = 9.8f;

    private float originalGravityForce;
    private bool objectActivated;

    /// <summary>Since it was last given a direction.</summary>
    private bool fellToPoint;

    internal Rigidbody? body { get; private set; }

    public void getComponents()
    {
        if (!objectActivated)
        {
            objectActivated = true;
            originalGravityForce = gravityForce;
            body = Get<Rigidbody>();
        }
    }

    /// <summary>Falls in this direction until it hits something, which then is its floor.</summary>
    public void enableGravity(LayerMask layer, SurfaceMaterial? frictionMaterial, Vector3 normalDirection)
    {
        surface.layer = layer;
        surface.highFrictionMaterial = frictionMaterial;
        fall(normalDirection, isForGood: false);
    }

    /// <param name="newNormal">Where it falls.</param>
    public void setCurrentGravity(Vector3 newNormal) => fall(newNormal, isForGood: true);

    /// <summary>The thing falls as everything else does.</summary>
    public void removeGravity()
    {
        Object.Layer = 0;
        end();
    }

    /// <summary>The thing floats from now on.</summary>
    public void removeGravityComponent()
    {
        Object.Layer = 0;
        removeJustGravityComponent();
    }

    public void removeJustGravityComponent()
    {
        end();
        body.OrNull()?.UseGravity = false;
    }

    /// <summary>Whether it has weight at all others say.</summary>
    internal void end()
    {
        getComponents();
        body.OrNull()?.OwnGravity = null;
        active = false;
        Scene.Destroy(this);
    }

    public void setGravityForceValue(bool setOriginal, float newValue)
    {
        getComponents();
        gravityForce = setOriginal ? originalGravityForce : newValue;
        pull();
    }

    protected override void OnStart()
    {
        getComponents();
        pull();
    }

    protected override void OnStep()
    {
        if (!body.IsAlive())
        {
            removeGravityComponent();
        }
        else if (point.isActive || fellToPoint)
        {
            pull();
        }
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (active && !normalAssigned && body is { IsKinematic: false })
        {
            surface.meet(collision);
        }
    }

    /// <summary>
    /// Hands the pull to the body, which then does the rest. What fell to a point that is switched off falls as everything else does.
    /// </summary>
    internal void pull()
    {
        if (active && body.IsAlive())
        {
            bool hasPoint = point.findDirection(out Vector3 direction);
            normal = hasPoint ? direction : normal;
            fellToPoint |= point.isActive;
            body.OwnGravity = hasPoint || !fellToPoint ? normal * gravityForce : null;
        }
    }

    private void fall(Vector3 direction, bool isForGood)
    {
        getComponents();
        normal = direction.Normalized();
        normalAssigned = isForGood;
        fellToPoint = false;
        pull();
    }
}
