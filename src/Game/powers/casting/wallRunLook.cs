namespace Tarnwick.Game;

/// <summary>Trails and another look show that a runner could run up walls.</summary>
public sealed class wallRunLook : ComponentPart<otherPowers>
{
    /// <summary>Seconds that trails last: as long as a swing of the hand. Longer ones would be lines across the picture.</summary>
    private const float TrailSeconds = 0.16f;

    /// <summary>Of the left hand and of the right one.</summary>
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

    internal void begin()
    {
        for (int i = 0; i < trails.Count; i++)
        {
            follow(trails[i].Transform, isLeft: i == 0);
        }
    }

    internal void show(bool state)
    {
        wear(state);
        if (!Owner.settings.trailsActive || (state && Owner.sight.isFirstPerson))
        {
            return;
        }

        trailTimer = state ? -1f : TrailSeconds;
        for (int i = 0; i < trails.Count && state; i++)
        {
            if (trails[i].IsAlive())
            {
                trails[i].Enabled = true;
                trails[i].Lifetime = TrailSeconds;
            }
        }
    }

    /// <summary>Swinging hands draw arcs, where the back would draw lines as straight as a ruler.</summary>
    private void follow(Transform trail, bool isLeft)
    {
        if (Owner.Get<Animator>()?.Bone(isLeft ? HumanBone.LeftHand : HumanBone.RightHand) is { } hand && trail.Parent != hand)
        {
            trail.SetParent(hand, keepPose: false);
            trail.LocalPosition = Vector3.Zero;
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
