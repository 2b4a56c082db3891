using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Where the triangles of a resting renderer stand within the two meshes of a block.</summary>
internal readonly record struct SceneryPart(SceneryBlock Block, MeshPart Near, MeshPart Far);
