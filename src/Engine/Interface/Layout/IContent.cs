using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What an element without a size of its own takes its size from.</summary>
internal interface IContent
{
    /// <summary>In canvas units; texts break their lines at the given width.</summary>
    Vector2 Measure(float maxWidth);
}
