using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>A piece of the body, its clothes or gear: one solid in one colour.</summary>
/// <param name="Cell">Size of the triangles along each axis.</param>
/// <param name="Bone">Set where the piece is stiff and hangs on one bone.</param>
/// <param name="Glass">Shiny and faintly lit from within.</param>
sealed record Part(string Name, Field Shape, Vector3 Cell, int Colour, Bone? Bone = null, bool Glass = false);
