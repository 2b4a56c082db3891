using System.Numerics;

namespace Tarnwick.Desktop;

/// <summary>A corner as the shaders read it; the colour is linear.</summary>
internal readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Texture, Vector4 Colour);
