namespace Tarnwick.Game;

/// <summary>What an activity takes from a character for as long as it lasts, see <see cref="characterActivity.occupy"/>.</summary>
[Flags]
public enum claims
{
    none = 0,

    /// <summary>The character doesn't walk.</summary>
    legs = 1,

    /// <summary>It neither jumps nor dashes nor climbs.</summary>
    jumping = 1 << 1,

    /// <summary>Its hands hold or operate something.</summary>
    hands = 1 << 2,

    /// <summary>It draws and fires no weapon.</summary>
    weapons = 1 << 3,

    /// <summary>It uses no power.</summary>
    powers = 1 << 4,

    /// <summary>It uses no device beside the one that claims this.</summary>
    devices = 1 << 5,

    /// <summary>It can't look around.</summary>
    view = 1 << 6,

    /// <summary>The picture comes from elsewhere than from the character's own camera rig.</summary>
    camera = 1 << 7,

    /// <summary>Something else moves the body: a seat, a hand, a ragdoll.</summary>
    body = 1 << 8,

    /// <summary>Nobody sees the body.</summary>
    appearance = 1 << 9,

    /// <summary>Neither hits nor falls reach it.</summary>
    health = 1 << 10,
}
