namespace Tarnwick.Game;

/// <summary>Trails and another look show that a runner could run up walls.</summary>
public sealed class wallRunLook : ComponentPart<otherPowers>
{
    /// <summary>Seconds that trails last, and take to fade.</summary>
    private const float TrailSeconds = 1f;
    private const float FadeSeconds = 2f;

    public List<TrailRenderer> trails = [];

    /// <summary>Left out, it is the character's model.</summary>
    public Renderer? playerRenderer;

    private Material[]? mats;
    private float trailTimer = -1f;

    public void setMeshCharacter(SkinnedRenderer currentMeshCharacter)
    {
        wear(false);
        playerRenderer = currentMeshCharacter;
    }

    internal void show(bool state)
    {
        wear(state);
        if (!Owner.settings.trailsActive || (state && Owner.sight.isFirstPerson))
        {
            return;
        }

        trailTimer = state ? -1f : FadeSeconds;
        foreach (TrailRenderer trail in trails)
        {
            if (trail.IsAlive() && state)
            {
                trail.Enabled = true;
                trail.Lifetime = TrailSeconds;
            }
        }
    }

    internal void fade()
    {
        if (trailTimer < 0f)
        {
            return;
        }

        trailTimer -= Time.Delta;
        foreach (TrailRenderer trail in trails)
        {
            if (trail.IsAlive())
            {
                // In first person none was drawn.
                trail.Enabled &= trailTimer > 0f;
                trail.Lifetime = MathF.Max(trail.Lifetime - Time.Delta, 0f);
            }
        }
    }

    private void wear(bool state)
    {
        playerRenderer = playerRenderer.OrNull()
            ?? Owner.playerControllerManager?.characterMeshGameObject.OrNull()?.GetInChildren<SkinnedRenderer>();
        if (!playerRenderer.IsAlive() || Owner.settings.runMat is not { } look || state == (mats != null))
        {
            return;
        }

        if (state)
        {
            mats = playerRenderer.Materials;
            playerRenderer.Materials = Array.ConvertAll(mats, _ => look);
        }
        else
        {
            playerRenderer.Materials = mats!;
            mats = null;
        }
    }
}
