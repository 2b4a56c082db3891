namespace Tarnwick.Game;

/// <summary>Something that breaks for good when it strikes hard, and leaves pieces for a while.</summary>
public abstract class breakableBody : Component, IUsedUp
{
    /// <summary>Of the way it goes to what it touches: less than 6 degrees.</summary>
    private const float ScrapingSlope = 0.1f;

    private readonly looseParts pieces = new();
    private bool isBroken;

    /// <summary>The object's own when none is named.</summary>
    public Rigidbody? mainRigidbody;

    /// <summary>Seconds until the pieces begin to fade.</summary>
    public float timeToRemove = 3f;

    /// <summary>Something drove the whole. Its pieces fall as things do, not where it went.</summary>
    public bool isDriven;

    bool IUsedUp.isUsedUp => isBroken;

    protected bool IsBroken => isBroken;

    /// <summary>Metres a second at which it breaks by itself.</summary>
    protected abstract float BreakingSpeed { get; }

    /// <summary>False while somebody holds it carefully.</summary>
    protected abstract bool MayBreak { get; }

    public void setBarrelRigidbody(Rigidbody rigidbodyToUse) => mainRigidbody = rigidbodyToUse;

    /// <summary>Called once. The object itself is hidden and stands still by then.</summary>
    protected abstract void OnBroken(Vector3 velocity);

    /// <summary>Breaks it, once. Its own death, which this causes, usually calls the same.</summary>
    protected void Break(Vector3 velocity)
    {
        if (isBroken)
        {
            return;
        }

        isBroken = true;
        hideWhole();
        mainRigidbody.OrNull()?.IsKinematic = true;
        OnBroken(velocity);
        if (!applyDamage.checkIfDead(Object))
        {
            applyDamage.checkHealth(
                Object, Object, applyDamage.getCurrentHealthAmount(Object), Vector3.Zero, Transform.Position, Object, damageConstant: false,
                searchClosestWeakSpot: true);
        }

        heldThing.Of(Object)?.lose();
    }

    /// <summary>Puts the pieces in the place of the whole and lets each fly.</summary>
    /// <param name="push">Gets a piece, and the middle of all.</param>
    protected void Scatter(SceneObject? template, AudioClip? sound, Action<Rigidbody, Vector3> push)
    {
        if (!template.IsAlive())
        {
            return;
        }

        SceneObject broken = Scene.Copy(template, Transform.Position, Transform.Rotation, Transform);
        broken.Transform.LocalScale = Vector3.One;
        broken.Get<AudioSource>()?.PlayOnce(sound);
        List<MeshRenderer> parts = [];
        broken.GetInChildren(parts);
        Vector3 middle = parts.Aggregate(Vector3.Zero, static (sum, part) => sum + part.Transform.Position) / MathF.Max(1f, parts.Count);
        foreach (MeshRenderer part in parts)
        {
            push(pieces.loosen(part, isDriven ? null : Object), middle);
        }

        Scene.Find<gameManager>()?.pieces.remember(template, broken.Transform.Scale, pieces, timeToRemove);
    }

    /// <summary>It may break in the moment in which it is made, in a fire or a fight.</summary>
    protected override void OnCreate() => mainRigidbody = mainRigidbody.OrNull() ?? Get<Rigidbody>();

    protected override void OnFrame()
    {
        if (!isBroken)
        {
            return;
        }

        timeToRemove -= Time.Delta;
        if (timeToRemove <= 0f && pieces.fade(Time.Delta))
        {
            Object.Destroy();
        }
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        Vector3 impact = launchedObjects.impactOf(Object, collision);
        if (mainRigidbody.IsAlive() && MayBreak && impact.Length() > BreakingSpeed && !vehicleCrash.isUnseen(collision)
            && !isScraping(impact, collision))
        {
            Break(impact);
        }
    }

    /// <summary>It slides over the ground, and comes from one floor onto the next.</summary>
    private static bool isScraping(Vector3 impact, Collision collision) =>
        MathF.Abs(Vector3.Dot(impact.Normalized(), collision.Normal)) < ScrapingSlope;

    private void hideWhole()
    {
        List<Component> whole = [];
        Object.GetInChildren(whole);
        foreach (Component part in whole)
        {
            if (part is Collider or MeshRenderer)
            {
                part.Enabled = false;
            }
        }

        markSheets.Wipe(Object);
    }
}
