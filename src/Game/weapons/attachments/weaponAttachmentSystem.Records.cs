namespace Tarnwick.Game;

public sealed partial class weaponAttachmentSystem
{
    /// <summary>A place on the weapon that carries one attachment at a time.</summary>
    public sealed class attachmentPlace
    {
        public string Name = "";
        public bool attachmentPlaceEnabled = true;

        /// <summary>What the menu calls the choice of nothing.</summary>
        public string noAttachmentText = "";
        public List<attachmentInfo> attachmentPlaceInfoList = [];

        /// <summary>Where the menu shows this place, unless it uses the offset ones.</summary>
        public Transform? attachmentPlaceTransform;

        /// <summary>Where the menu shows it beside the weapon, and to which point of the weapon a line leads from there.</summary>
        public Transform? offsetAttachmentPlaceTransform;
        public Transform? offsetAttachmentPointTransform;

        /// <summary>The same for one weapon of a pair.</summary>
        public Transform? dualWeaponOffsetAttachmentPlaceTransform;

        /// <summary>Parts of the weapon that only show while nothing is mounted here.</summary>
        public List<SceneObject> objectToReplace = [];

        [NotLevelData] public attachmentIcon? attachmentIconManager;

        /// <summary>Counts from 1; 0 is none.</summary>
        [NotLevelData] public int currentAttachmentSelectedIndex;

        public attachmentInfo? chosen =>
            currentAttachmentSelectedIndex > 0 ? attachmentPlaceInfoList[currentAttachmentSelectedIndex - 1] : null;
    }

    /// <summary>Something to mount. What it changes, its events say.</summary>
    public sealed class attachmentInfo
    {
        public string Name = "";

        /// <summary>The player owns it.</summary>
        public bool attachmentEnabled = true;

        /// <summary>The attachment is the chosen one of its place, whether the weapon is in the hands or not.</summary>
        public bool attachmentActive;

        /// <summary>The attachment shows its rounds on the screen: it carries a weapon of its own.</summary>
        public bool attachmentUseHUD;

        /// <summary>The attachment changes the weapon only while that is drawn.</summary>
        public bool onlyEnabledWhileCarrying;
        public SceneObject? attachmentGameObject;

        /// <summary>May be raised again while it is mounted: bind what sets, not what toggles.</summary>
        public SceneEvent activateEvent = new();
        public SceneEvent deactivateEvent = new();
        public AudioClip? selectAttachmentSound;
        public bool useEventOnPress;
        public SceneEvent eventOnPress = new();
        public bool useEventOnPressDown;
        public SceneEvent eventOnPressDown = new();
        public bool useEventOnPressUp;
        public SceneEvent eventOnPressUp = new();

        /// <summary>For what gives the hand another grip.</summary>
        public bool useEventHandPosition;
        [SwitchedBy(nameof(useEventHandPosition))] public SceneEvent activateEventHandPosition = new();
        [SwitchedBy(nameof(useEventHandPosition))] public SceneEvent deactivateEventHandPosition = new();
        public bool useAttachmentHoverInfo;

        /// <summary>What it changes, in a few words.</summary>
        public string attachmentHoverInfo = "";
        public Texture? picture;

        [NotLevelData] public attachmentSlot? attachmentSlotManager;

        /// <summary>The weapon has the effects of this attachment.</summary>
        [NotLevelData] public bool currentlyActive;

        internal string description => useAttachmentHoverInfo ? attachmentHoverInfo : "";

        internal void raise(bool state) => (state ? activateEvent : deactivateEvent).Raise();

        internal void moveHand(bool state)
        {
            if (useEventHandPosition)
            {
                (state ? activateEventHandPosition : deactivateEventHandPosition).Raise();
            }
        }
    }

    /// <summary>What the menu shows of a place.</summary>
    public sealed class attachmentIcon
    {
        public Element? iconRectTransform;
        public Text? attachmentNumberText;
        public Text? attachmentNameText;

        /// <summary>Holds the slots.</summary>
        public Transform? attachmentContent;
        public attachmentSlot notAttachmentButton = new();

        /// <summary>The line leads from the icon to this point over the weapon.</summary>
        public Element? attachmentPointTransform;
        public Element? attachmentLineTransform;

        /// <summary>What the mounted attachment changes.</summary>
        public Text? attachmentEffectText;
    }

    /// <summary>What the menu shows of an attachment.</summary>
    public sealed class attachmentSlot
    {
        public Button? slotButton;
        public Text? attachmentNameText;
        public SceneObject? attachmentSelectedIcon;

        /// <summary>Where its description stands.</summary>
        public Element? attachmentHoverInfoPanelPosition;
        public RawImage? attachmentPicture;
    }
}
