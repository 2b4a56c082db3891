namespace Tarnwick.Engine;

/// <summary>A state machine as its file says it.</summary>
internal sealed class AnimatorFile
{
    /// <summary>A file of clips in content/animations.</summary>
    public string Clips { get; set; } = "humanoid";

    public List<string> Floats { get; set; } = [];

    public List<string> Bools { get; set; } = [];

    public List<string> Integers { get; set; } = [];

    /// <summary>The first moves the whole body; each later one lies over those before it.</summary>
    public List<Layer> Layers { get; set; } = [];

    public sealed class Layer
    {
        public string Name { get; set; } = "";

        /// <summary>The layer moves these with all that hangs on them; without any, everything.</summary>
        public List<HumanBone> Bones { get; set; } = [];

        /// <summary>The layer starts in the first.</summary>
        public List<State> States { get; set; } = [];

        /// <summary>Adds a state for each clip, of the same name.</summary>
        public bool EveryClip { get; set; }

        /// <summary>Ways that are open from every state.</summary>
        public List<Exit> Anytime { get; set; } = [];
    }

    public sealed class State
    {
        public string Name { get; set; } = "";

        /// <summary>The only clip; or else <see cref="Clips"/> lists several to mix. Without any, the layers below show.</summary>
        public string Clip { get; set; } = "";

        public List<Place> Clips { get; set; } = [];

        /// <summary>The parameter for the first number of a clip's place, or two as "A * B".</summary>
        public string Across { get; set; } = "";

        /// <summary>The parameter for the second number.</summary>
        public string Along { get; set; } = "";

        public float Speed { get; set; } = 1f;

        /// <summary>Off the ground: while it blends with another state, that one alone says how fast the legs carry the body.</summary>
        public bool Airborne { get; set; }

        public List<Exit> Exits { get; set; } = [];
    }

    public sealed class Place
    {
        public string Clip { get; set; } = "";

        /// <summary>Where the clip has all the weight: one number across, or two.</summary>
        public List<float> At { get; set; } = [];
    }

    public sealed class Exit
    {
        public string To { get; set; } = "";

        /// <summary>
        /// All that must hold, joined by "and": "OnGround", "not OnGround", "Jump &lt; -2", "Action ID = 1",
        /// or "time &gt; 0.9" for how often the state was played through.
        /// </summary>
        public string When { get; set; } = "";

        /// <summary>Seconds that the change takes.</summary>
        public float Blend { get; set; } = 0.2f;
    }
}
