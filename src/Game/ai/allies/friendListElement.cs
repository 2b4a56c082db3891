namespace Tarnwick.Game;

/// <summary>Names the parts of one row in the list of allies.</summary>
public sealed class friendListElement : Component
{
    public friendInfo friendListElementInfo = new();

    /// <summary>One ally with its row.</summary>
    public sealed class friendInfo
    {
        public string Name = "";
        public Text? nameText;
        public Text? currentState;
        public Button? attackButton;
        public Button? followButton;
        public Button? waitButton;
        public Button? hideButton;

        [NotLevelData]
        public Transform? friendTransform;

        /// <summary>Takes the orders.</summary>
        [NotLevelData]
        public remoteEventSystem? friendRemoteEventSystem;

        /// <summary>The row.</summary>
        [NotLevelData]
        public SceneObject? friendListElement;
    }
}
