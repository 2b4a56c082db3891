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

    /// <summary>Up to so many point lights reach it.</summary>
    Lamps4 = 16,

    /// <summary>The surface's colour is added to what lies behind.</summary>
    Additive = 32,

    /// <summary>Not the surface itself but the line around it.</summary>
    Outline = 64,

    /// <summary>Parts of it are eaten away.</summary>
    Dissolve = 128,

    /// <summary>Lies flat on another surface and always shows on top of it.</summary>
    Decal = 256,

    /// <summary>Ripples and mirrors the sky.</summary>
    Water = 512,

    Lamps8 = 1024,
    Lamps16 = 2048,
    Lamps24 = 4096,
    Lamps12 = 8192,

    /// <summary>Stands in a <see cref="Tarnwick.Engine.Room"/>.</summary>
    Indoors = 16384,

    /// <summary>Ground below open water.</summary>
    Sunken = 32768,

    /// <summary>Stands before somebody, and opens round him.</summary>
    Opening = 65536,

    /// <summary>Its texture lies in the world, see <see cref="Tarnwick.Engine.Material.IsWorldTextured"/>.</summary>
    WorldTextured = 131072,

    /// <summary>Some of its lamps shine as cones.</summary>
    Spots = 262144,

    /// <summary>Ground that roads and paths lead over.</summary>
    Ways = 524288,

    /// <summary>Water over ground whose height is known.</summary>
    Shores = 1048576,

    /// <summary>The light of some of its lamps ends at a floor or ceiling.</summary>
    Storeys = 2097152,
}
