/*
 * Ends a turret in two stages. death strips it once: it frees the grips, stops the weapons and
 * makes each rendered piece a loose body thrown by an explosion. It leaves the pieces in
 * rendererParts, where fade finds them, lowers their opacity and finally destroys the turret. Call
 * fade once a frame and only after death, since it counts down without looking at dead.
 */
namespace Tarnwick.Game;

/// <summary>The end of a turret: its pieces fly apart, fade and are gone.</summary>
public sealed class turretWreck : ComponentPart<AITurret>
{
    private const float FadeSeconds = 5f;
    private const float Force = 500f;
    private const float Reach = 50f;
    private const float Lift = 3f;

    /// <summary>For the pieces, so that they can fade.</summary>
    public Shader? transparent;

    /// <summary>What one hears and sees of its end, beside the pieces.</summary>
    public SceneObject? destroyedParticles;

    private readonly List<MeshRenderer> rendererParts = [];
    private float alpha = 1f;

    public bool dead { get; private set; }

    /// <param name="position">Where the blow came from.</param>
    public void death(Vector3 position)
    {
        if (dead)
        {
            return;
        }

        letGo();
        dead = true;
        Owner.weapons.deactivateWeapon();
        Owner.targetManager?.setAIStateToDead();
        seenBursts.show(Owner, destroyedParticles);
        int ignored = Scene.Project.FindLayer("Ignore Rays") ?? 0;
        // Gathered before a BoxCollider is added to any piece: collected later, the list would
        // hold the new boxes too and switch them off.
        List<Collider> solids = [];
        Object.GetInChildren(solids, includeInactive: true);
        solids.ForEach(static solid => solid.Enabled = false);
        Object.GetInChildren(rendererParts);
        foreach (MeshRenderer piece in rendererParts)
        {
            piece.Material.Shader = transparent ?? Shader.Transparent;
            // A piece nested in another is lifted out to hang directly below the turret, so it
            // isn't carried along by the other's flight.
            piece.Transform.SetParent(Transform, keepPose: true);
            piece.Object.Layer = ignored;
            piece.Object.Add<BoxCollider>();
            Rigidbody body = piece.Object.GetOrAdd<Rigidbody>();
            body.IsKinematic = false;
            body.ComeOff(Object);
            body.AddExplosionForce(Force, position, Reach, Lift);
        }
    }

    /// <summary>Nobody holds on to grips that fly apart.</summary>
    private void letGo()
    {
        List<electronicDevice> grips = [];
        Object.GetInChildren(grips);
        foreach (electronicDevice grip in grips)
        {
            if (grip.usingDevice)
            {
                grip.activateDevice();
            }

            grip.setDeviceCanBeUsedState(false);
        }
    }

    internal void fade()
    {
        // Opacity goes from 1 to 0 in FadeSeconds: a frame of 0.05 seconds takes 0.01, so about
        // 100 such frames end it.
        alpha -= Time.Delta / FadeSeconds;
        foreach (MeshRenderer piece in rendererParts)
        {
            if (piece.IsAlive())
            {
                piece.Material.Colour = piece.Material.Colour with { A = MathF.Max(alpha, 0f) };
            }
        }

        if (alpha <= 0f)
        {
            Object.Destroy();
        }
    }
}
