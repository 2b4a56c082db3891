namespace Tarnwick.Engine;

/// <summary>Patches where lately nobody got past something: for a while they count as a long way, so that others are tried first.</summary>
internal sealed class ShutPatches
{
    private const float Toll = 60f;
    private const float Seconds = 5f;

    private readonly List<(int Patch, double Until)> patches = [];

    public float TollOf(int patch)
    {
        foreach ((int shut, _) in patches)
        {
            if (shut == patch)
            {
                return Toll;
            }
        }

        return 0f;
    }

    /// <summary>False if it is shut already.</summary>
    public bool Close(int patch, double now)
    {
        if (TollOf(patch) > 0f)
        {
            return false;
        }

        patches.Add((patch, now + Seconds));
        return true;
    }

    /// <summary>Lets those be tried again whose time is over.</summary>
    public void Open(double now)
    {
        for (int i = patches.Count - 1; i >= 0; i--)
        {
            if (patches[i].Until < now)
            {
                patches.RemoveAt(i);
            }
        }
    }
}
