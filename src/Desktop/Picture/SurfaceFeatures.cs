namespace Tarnwick.Desktop;

/// <summary>What a surface needs of its shader. Each set is compiled once, so that simple surfaces stay cheap.</summary>
[Flags]
internal enum SurfaceFeatures
{
    None = 0,
    Lit = 1,
    Textured = 2,
    Shiny = 4,
    Skinned = 8,

    /// <summary>Point lights reach it.</summary>
    Lamps = 16,
}
