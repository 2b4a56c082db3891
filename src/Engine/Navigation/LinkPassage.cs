using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A link as somebody takes it: from where to where.</summary>
public readonly record struct LinkPassage(NavigationLink Link, Vector3 Start, Vector3 End);
