namespace Tarnwick.Game;

public sealed partial class inputManager
{
    /// <summary>How an action has to be pressed to count.</summary>
    public enum buttonType
    {
        getKey = 0,
        getKeyDown = 1,
        getKeyUp = 2,
        negMouseWheel = 3,
        posMouseWheel = 4,
    }

    public enum joystickButtons
    {
        None = -1,
        A = 0,
        B = 1,
        X = 2,
        Y = 3,
        LeftBumper = 4,
        RightBumper = 5,
        Back = 6,
        Start = 7,
        LeftStickClick = 8,
        RightStickClick = 9,
        LeftDPadX = 10,
        RightDPadX = 11,
        TopDPadY = 12,
        BottomDPadY = 13,
        LeftTrigger = 14,
        RightTrigger = 15,
    }

    public enum loadType
    {
        loadFile = 0,
        loadEditorConfig = 1,
    }

    /// <summary>A group of actions.</summary>
    public sealed class multiAxes
    {
        [EntryName] public string axesName = "";

        /// <summary>The group has a page in the rebinding menu.</summary>
        public bool currentlyActive = true;
        public List<Axes> axes = [];

        /// <inheritdoc cref="Axes.onlyWhile"/>
        public string onlyWhile { get; set; } = "";

        /// <summary>They open and close menus, where the left mouse button presses what it lies on: none of them can have it.</summary>
        public bool isForMenus { get; set; }
    }

    /// <summary>One action and what it is bound to.</summary>
    public sealed class Axes : INames
    {
        static string INames.Kind => "action";

        static IEnumerable<string>? INames.In(NameScope place) =>
            place.Find<inputManager>()?.multiAxesList.SelectMany(static group => group.axes).Select(static action => action.Name);

        public string Name = "";
        public bool actionEnabled = true;

        /// <summary>The key's name as players see it.</summary>
        public string keyButton = "";
        public joystickButtons joystickButton;

        /// <summary>0 is none; else the place among the touch buttons, counted from 1.</summary>
        public int touchButtonIndex;

        /// <summary>The name of the touch button's object; finds its place by itself.</summary>
        public string touchButtonName = "";

        /// <summary>
        /// What players read on that button and in lists of keys; left empty, the button's own words and the action's name. The file of
        /// bindings has no place for it, and keeps fields only.
        /// </summary>
        public string words { get; set; } = "";

        /// <summary>
        /// The action of the same name to players, whose key and button it always has: it has no row of its own in the menu of keys.
        /// </summary>
        public string sameAs { get; set; } = "";

        /// <summary>
        /// What the player is at, in any words: actions of different times may share a key. Left out, it is that of the group, and without
        /// any it can be done always.
        /// </summary>
        public string onlyWhile { get; set; } = "";

        /// <summary>
        /// On a gamepad it is done while <see cref="gamepadPresses.Shift"/> is held; the button alone does something else.
        /// </summary>
        public bool withShift { get; set; }
        public KeyCode key = KeyCode.A;
        public string? joystickButtonKeyString;
        public bool joystickButtonKeyAssigned;

        /// <summary>What the level binds, before the player's own choice.</summary>
        internal KeyCode levelKey;
        internal joystickButtons levelButton = joystickButtons.None;

        /// <summary>The last frame in which somebody would have answered it.</summary>
        internal long lastAsked = -10;

        /// <summary>What whoever would answer it calls it, or empty.</summary>
        internal string wordsForNow = "";

        /// <summary>The last frame in which what it switches was on.</summary>
        internal long lastOn = -10;
    }

    public sealed class gamepadInfo
    {
        /// <summary>Counted from 1: player n plays with gamepad n, also while an earlier one is unplugged.</summary>
        public int gamepadNumber;
        public string gamepadName = "";
        internal readonly gamepadAxisInfo axes = new();

        /// <summary>
        /// One bit for each button whose last press came with the shift button held. Its release belongs to the same action.
        /// </summary>
        internal int shifted;

        /// <summary>Another button went down since the shift button did.</summary>
        internal bool isShiftSpent;
    }

    /// <summary>One gamepad's analogue controls in this frame, and which were in use in the frame before.</summary>
    public sealed class gamepadAxisInfo
    {
        public bool usingRightTrigger;
        public bool usingLeftTrigger;
        public bool rightTriggerDown;
        public bool leftTriggerDown;
        public bool usingDPadX;
        public bool usingDPadY;

        internal Vector2 dPad { get; private set; }

        internal Vector2 previousDPad { get; private set; }

        internal void read(Vector2 newDPad, bool isLeftPulled, bool isRightPulled)
        {
            usingLeftTrigger = leftTriggerDown;
            usingRightTrigger = rightTriggerDown;
            leftTriggerDown = isLeftPulled;
            rightTriggerDown = isRightPulled;
            previousDPad = dPad;
            dPad = newDPad;
            usingDPadX = previousDPad.X != 0f;
            usingDPadY = previousDPad.Y != 0f;
        }
    }

    public sealed class multiAxesEditButtonInput
    {
        public List<editButtonInput> buttonsList = [];
    }
}
