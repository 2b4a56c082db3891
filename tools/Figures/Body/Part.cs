using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>A piece of the body, its clothes or gear: one solid in one colour.</summary>
/// <param name="Colour">0xRRGGBB</param>
/// <param name="Triangles">How many it may have, before those are dropped that other parts cover.</param>
/// <param name="Fine">Size of the smallest detail.</param>
/// <param name="Bone">Set where the piece is stiff and hangs on one bone; a piece on both sides names the left one.</param>
/// <param name="Glass">Shiny and faintly lit from within.</param>
/// <param name="Hangs">How much the legs carry of long cloth, so that none of them ever comes through it.</param>
/// <param name="Near">Too small to be seen from afar.</param>
internal sealed record Part(
    string Name, Field Shape, int Colour, int Triangles, float Fine = 0.008f, Bone? Bone = null, bool Glass = false, float Hangs = 0,
        bool Near = false, Dye Dye = Dye.None);

/// <summary>What differs between people of one model: the game gives it a colour that this one is multiplied by.</summary>
internal enum Dye
{
    None,
    Skin,
    Hair,
    Cloth,
}
