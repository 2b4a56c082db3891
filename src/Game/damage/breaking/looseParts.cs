namespace Tarnwick.Game;

/// <summary>What is left of something broken: pieces that fly, lie, fade and are gone.</summary>
internal sealed class looseParts
{
    private const float SecondsToFade = 5f;

    private readonly List<Renderer> parts = [];

    /// <summary>Makes a piece fall by itself, where the whole would; without one, as things do.</summary>
    public Rigidbody loosen(MeshRenderer part, SceneObject? whole)
    {
        parts.Add(part);
        SceneObject piece = part.Object;
        if (piece.Get<Collider>() == null)
        {
            piece.Add<BoxCollider>();
        }

        Rigidbody body = piece.GetOrAdd<Rigidbody>();
        body.IsKinematic = false;
        body.ComeOff(whole);
        body.UseGravity = true;
        return body;
    }

    /// <summary>Where they lie or fly.</summary>
    public void write(savedValues kept)
    {
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].IsAlive())
            {
                movedThings.writePlace(kept, $"{i}", parts[i]);
                kept.put($"{i} seen", parts[i].Opacity);
            }
        }
    }

    public void lieAgain(savedValues kept)
    {
        for (int i = 0; i < parts.Count; i++)
        {
            if (kept.hasPlace($"{i} place"))
            {
                parts[i].Transform.SetPose(kept.vector($"{i} place"), kept.turn($"{i} turn"));
                parts[i].Opacity = kept.has($"{i} seen") ? kept.number($"{i} seen") : 1f;
                if (kept.hasPlace($"{i} motion"))
                {
                    movedThings.readMotion(kept, $"{i}", parts[i].Object);
                }
            }
        }
    }

    /// <summary>They had fallen out of the world.</summary>
    public void removeLost(savedValues kept)
    {
        for (int i = 0; i < parts.Count; i++)
        {
            if (!kept.hasPlace($"{i} place"))
            {
                parts[i].Object.DestroyNow();
            }
        }
    }

    /// <summary>
    /// True once nothing can be seen any more. What is gone is nowhere to bump into either, wherever a planet has taken it.
    /// </summary>
    public bool fade(float seconds)
    {
        bool isGone = true;
        foreach (Renderer part in parts)
        {
            if (part.IsAlive())
            {
                part.Opacity -= seconds / SecondsToFade;
                isGone &= part.Opacity <= 0f;
            }
        }

        if (isGone)
        {
            foreach (Renderer part in parts)
            {
                part.OrNull()?.Object.Destroy();
            }

            parts.Clear();
        }

        return isGone;
    }
}
