namespace Tarnwick.Engine;

/// <summary>Says what the solids on this object and below it are for those who look for ways.</summary>
public sealed class NavigationArea : Component
{
    /// <summary>0 to 31. Agents choose by their mask where they go; unmarked ground is area 0.</summary>
    public int Area { get; set; }

    /// <summary>Nobody walks on it, though it blocks the way as before.</summary>
    public bool IsForbidden { get; set; }

    /// <summary>Ways lead through it: doors, and whatever else moves out of the way.</summary>
    public bool IsLeftOut { get; set; }
}
