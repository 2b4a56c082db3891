namespace Tarnwick.Engine;

/// <summary>Simple forms that levels build with. Each fills its size and stands around the object's own place.</summary>
public enum Shape
{
    /// <summary>No simple form: the mesh counts.</summary>
    None,

    Box,
    Sphere,
    Cylinder,
    Capsule,
    Cone,

    /// <summary>Flat, seen from above.</summary>
    Plane,

    /// <summary>Rises along z.</summary>
    Ramp,

    /// <summary>Rise along z.</summary>
    Stairs,

    /// <summary>A wall with a round-topped passage along z.</summary>
    Arch,

    /// <summary>A roof whose ridge runs along z.</summary>
    Wedge,

    /// <summary>An upright tube, open at both ends.</summary>
    Pipe,

    /// <summary>Flat and upright, seen from its -z side. It shows a texture once, as a poster or screen does.</summary>
    Panel,
}
