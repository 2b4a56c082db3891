namespace Tarnwick.Desktop;

/// <summary>What a machine can afford.</summary>
internal enum PictureQuality
{
    /// <summary>Paints fewer pixels and enlarges them. Letters on the screen stay sharp.</summary>
    Coarse,

    /// <summary>Leaves out what costs a slow machine much.</summary>
    Plain,

    /// <summary>Smooth edges: what processors can paint without a graphics card.</summary>
    Fine,

    /// <summary>Finer shadows, grass and round forms further away: for graphics cards.</summary>
    Rich,
}
