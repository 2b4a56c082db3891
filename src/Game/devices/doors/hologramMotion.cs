/*
 * Switches a door's panel between an idle clip on its pictures and a clip on its rings that runs
 * forward on arrival and backward on leaving. The clip players are collected once by begin; update
 * is then told whether somebody is inside, and settle winds the rings back. The two share
 * insidePlayed, so an arrival starts the rings once until settle has run.
 */
namespace Tarnwick.Game;

/// <summary>How a door's panel of light moves: by itself, and while somebody stands before it.</summary>
public sealed class hologramMotion : ComponentPart<hologramDoor>
{
    /// <summary>The clip that plays on <see cref="hologramLook.holograms"/> while nobody is there.</summary>
    public string hologramIdle = "";

    /// <summary>The clip that plays on the rings when somebody comes, and backward when he leaves.</summary>
    public string hologramInside = "";
    public List<SceneObject> hologramCentralRing = [];

    private readonly List<ClipPlayer> bodies = [];
    private readonly List<ClipPlayer> rings = [];
    /// <summary>
    /// Set by the first update with somebody inside and cleared only by settle; update with nobody
    /// inside leaves it alone.
    /// </summary>
    private bool insidePlayed;

    internal void begin()
    {
        collect(Owner.look.holograms, bodies);
        collect(hologramCentralRing, rings);
    }

    internal void update(bool inside)
    {
        if (!inside)
        {
            foreach (ClipPlayer body in bodies)
            {
                if (body.IsAlive() && !body.IsPlaying(hologramIdle))
                {
                    body.Play(hologramIdle);
                }
            }
        }
        else if (!insidePlayed)
        {
            insidePlayed = true;
            // The idle clip stops before the rings start, and is started again by the next update
            // with nobody inside.
            foreach (ClipPlayer body in bodies)
            {
                body.OrNull()?.Stop();
            }

            playRings(forward: true);
        }
    }

    internal void settle()
    {
        if (insidePlayed)
        {
            insidePlayed = false;
            playRings(forward: false);
        }
    }

    private static void collect(List<SceneObject> items, List<ClipPlayer> players)
    {
        foreach (SceneObject item in items)
        {
            if (item.IsAlive() && item.Get<ClipPlayer>() is { } player)
            {
                players.Add(player);
            }
        }
    }

    private void playRings(bool forward)
    {
        foreach (ClipPlayer ring in rings)
        {
            if (ring.IsAlive())
            {
                // Only a ring at rest is put at the clip's start or end. One that is still playing
                // keeps its place and just changes direction: left at 0.4, it runs back from 0.4
                // instead of jumping to 1.
                if (!ring.IsPlaying(hologramInside))
                {
                    ring.SetNormalizedTime(hologramInside, forward ? 0f : 1f);
                }

                ring.SetSpeed(hologramInside, forward ? 1f : -1f);
                ring.Play(hologramInside);
            }
        }
    }
}
