namespace Tarnwick.Game;

/// <summary>The colliders through which a character is hit.</summary>
public sealed class bodyParts : ComponentPart<health>
{
    /// <summary>Of spots that a level gives no colour.</summary>
    private static readonly Colour Deadly = new(1f, 0.2f, 0.15f), Weak = new(1f, 0.6f, 0.15f), Hard = new(0.45f, 0.75f, 0.9f);

    private readonly List<characterDamageReceiver> damageReceiverList = [];
    private readonly List<characterDamageReceiver> markedParts = [];

    /// <summary>Until the character has limbs: afterwards each of them says what a hit does there.</summary>
    private SceneObject? markOfAll;

    /// <summary>For the scan visor: a coloured mesh on each body part.</summary>
    public bool showWeakSpotsInScannerMode;
    public SceneObject? weakSpotMesh;

    /// <summary>0 leaves the mesh its own.</summary>
    public float weakSpotMeshAlphaValue;

    /// <summary>Gives every solid collider of the character a receiver, as after building a ragdoll.</summary>
    public void addDamageReceiversToRagdoll()
    {
        if (!Owner.advancedSettings.haveRagdoll)
        {
            return;
        }

        List<Collider> colliders = [];
        Object.GetInChildren(colliders, includeInactive: true);
        foreach (Collider collider in colliders)
        {
            if (!collider.IsTrigger)
            {
                collider.Object.GetOrAdd<characterDamageReceiver>();
            }
        }

        bind();
    }

    /// <summary>Whoever has no body parts is one: every character can be hit through a receiver.</summary>
    internal void bind()
    {
        damageReceiverList.Clear();
        Object.GetInChildren(damageReceiverList);
        if (damageReceiverList.Count == 0)
        {
            damageReceiverList.Add(Object.Add<characterDamageReceiver>());
        }

        foreach (characterDamageReceiver receiver in damageReceiverList)
        {
            receiver.setCharacter(Object);
            if (Owner.advancedSettings is { notHuman: true, useWeakSpots: true } settings && receiver.damageMultiplier == 1f
                && settings.weakSpots.Find(spot => spot.spotTransform == receiver.Transform) is { } own)
            {
                receiver.damageMultiplier = own.damageMultiplier;
            }

            mark(receiver);
        }

        if (damageReceiverList.Count > 1)
        {
            markOfAll.OrNull()?.Destroy();
        }
    }

    private void mark(characterDamageReceiver part)
    {
        if (!showWeakSpotsInScannerMode || !weakSpotMesh.IsAlive() || markedParts.Contains(part) || part.Get<Collider>() is not { } shape)
        {
            return;
        }

        markedParts.Add(part);
        if (part.Object != Object)
        {
            showWeakSpot(part.Transform, part.Transform.Position, weakSpotMesh);
        }
        else if (damageReceiverList.Count == 1)
        {
            // Its own place is at its feet.
            markOfAll = showWeakSpot(part.Transform, shape.Bounds.Centre, weakSpotMesh);
        }
    }

    private SceneObject showWeakSpot(Transform part, Vector3 place, SceneObject mesh)
    {
        SceneObject shown = Scene.Copy(mesh, place, part.Rotation, part);
        shown.Transform.LocalScale = Vector3.One;
        if (shown.Get<Renderer>() is { } renderer && Owner.advancedSettings.weakSpots.Find(spot => spot.spotTransform == part) is { } weak)
        {
            Colour colour = weak.weakSpotColor != default ? weak.weakSpotColor
                : weak.killedWithOneShoot ? Deadly : weak.damageMultiplier > 1f ? Weak : Hard;
            renderer.Colour = colour.WithAlpha(weakSpotMeshAlphaValue > 0f ? weakSpotMeshAlphaValue : renderer.Colour.A);
        }

        return shown;
    }
}
