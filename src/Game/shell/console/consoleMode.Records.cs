namespace Tarnwick.Game;

public sealed partial class consoleMode
{
    /// <summary>One command. Those that send values hand over what was typed after their name.</summary>
    public sealed class commandInfo
    {
        public string Name = "";
        public string description = "";
        public string commandExecutedText = "";
        public string incorrectParametersText = "";
        public SceneEvent eventToCall = new();
        public bool eventSendValues;
        public bool containsAmount;
        public bool containsBool;
        public bool containsName;
        public eventToCallWithAmount eventToCallAmount = new();
        public eventToCallWithBool eventToCallBool = new();
        public eventToCallWithName eventToCallName = new();

        internal bool takesParameter => containsAmount || containsBool || containsName;

        /// <summary>Commands with parameters may have their name anywhere in the line.</summary>
        internal bool isMeantBy(string line) => takesParameter
            ? line.Contains(Name, StringComparison.OrdinalIgnoreCase)
            : line.Equals(Name, StringComparison.OrdinalIgnoreCase);

        public sealed class eventToCallWithAmount : SceneEvent<float>;

        public sealed class eventToCallWithBool : SceneEvent<bool>;

        public sealed class eventToCallWithName : SceneEvent<string>;
    }
}
