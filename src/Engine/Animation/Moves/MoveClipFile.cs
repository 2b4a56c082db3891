using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A clip as its file says it.</summary>
internal sealed class MoveClipFile
{
    /// <summary>In seconds; by default the time of the last key.</summary>
    public float Length { get; set; }

    /// <summary>Slows down at each key; else it moves evenly from key to key.</summary>
    public bool Smooth { get; set; } = true;

    public List<Part> Parts { get; set; } = [];

    public sealed class Part
    {
        /// <summary>
        /// From the object with the player down to the one that moves: "Frame/Left Wing"; empty for the player's own object.
        /// </summary>
        public string Path { get; set; } = "";

        public List<Key> Keys { get; set; } = [];
    }

    /// <summary>What holds at one time; what is left out runs on from the key before to the next that has it.</summary>
    public sealed class Key
    {
        public float At { get; set; }

        /// <summary>From the object above; in canvas units for a widget.</summary>
        public Vector3? Position { get; set; }

        /// <summary>In degrees. Each angle runs from key to key, so a whole turn is 0 to 360.</summary>
        public Vector3? Rotation { get; set; }

        public Vector3? Scale { get; set; }

        /// <summary>Width and height of a widget.</summary>
        public Vector2? Size { get; set; }

        /// <summary>How much of a widget shows, with all below it.</summary>
        public float? Opacity { get; set; }
    }
}
