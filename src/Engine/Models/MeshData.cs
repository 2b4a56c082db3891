using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The corners and triangles of one surface with one material. Seen from the front, a triangle's corners run clockwise.
/// Meshes of loaded models are shared between scenes and must not be changed; meshes made by code may be, followed by <see cref="Touch"/>.
/// </summary>
public sealed class MeshData
{
    public Vector3[] Positions { get; set; } = [];

    public Vector3[] Normals { get; set; } = [];

    /// <summary>Empty, or one a corner: direction, and ±1 in W.</summary>
    public Vector4[] Tangents { get; set; } = [];

    /// <summary>Empty, or one a corner; y runs up from the lower edge of the picture.</summary>
    public Vector2[] TextureCoordinates { get; set; } = [];

    /// <summary>Empty, or one a corner.</summary>
    public Colour[] Colours { get; set; } = [];

    /// <summary>Three corners a triangle.</summary>
    public int[] Triangles { get; set; } = [];

    /// <summary>Empty for a rigid mesh; else the four joints that pull a corner, as places in <see cref="ModelSkin.Joints"/>.</summary>
    public JointIndices[] Joints { get; set; } = [];

    /// <summary>How strongly each of the four joints pulls; the sum is 1.</summary>
    public Vector4[] Weights { get; set; } = [];

    /// <summary>Goes up with each change: who keeps a copy sees that it is old.</summary>
    public int Version { get; private set; }

    public bool IsSkinned => Joints.Length > 0;

    /// <summary>Says that the arrays or their content were changed.</summary>
    public void Touch() => Version++;
}
