using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Small things on the picture need fewer triangles.</summary>
internal static class SimplerForms
{
    /// <summary>
    /// What takes less of the picture's height than this is drawn in its first simpler form. The player's own figure takes more.
    /// </summary>
    private const float FirstShare = 0.55f;

    /// <summary>So many times smaller it is drawn in each next one.</summary>
    private const float NextShare = 1.7f;

    /// <summary>The simplest form that looks the same.</summary>
    /// <param name="share">Of the picture's height.</param>
    public static Mesh Choose(Mesh mesh, float share)
    {
        int form = 0;
        for (; form < mesh.Simpler.Length && share < FirstShare; share *= NextShare)
        {
            form++;
        }

        return form == 0 ? mesh : mesh.Simpler[form - 1];
    }
}
