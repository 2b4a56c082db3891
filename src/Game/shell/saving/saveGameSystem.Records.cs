namespace Tarnwick.Game;

public sealed partial class saveGameSystem
{
    /// <summary>One save: where the player stood, in which scene, when, how long played.</summary>
    [CopiesFields]
    public sealed partial class saveStationInfo : IOfSave
    {
        /// <summary>What a checkpoint saves where the menu has no slot for it. "Continue" finds it.</summary>
        internal const int WithoutSlot = -1;

        private const int MostSaves = 1000;

        public string chapterNumberAndName = "";
        public float saveStationPositionX;
        public float saveStationPositionY;
        public float saveStationPositionZ;
        public float saveStationRotationX;
        public float saveStationRotationY;
        public float saveStationRotationZ;
        public bool usePlayerCameraOrientation;
        public float playerCameraRotationX;
        public float playerCameraRotationY;
        public float playerCameraRotationZ;
        public float playerCameraPivotRotationX;
        public int saveStationScene;

        /// <summary>Which save menu made the entry.</summary>
        public int id;
        public int saveNumber;
        public float playTime;
        public DateTime saveDate;

        /// <summary>Which of all saves it was, whatever the clock said. 0 in older files, whose dates count.</summary>
        public int saveOrder;

        /// <summary>
        /// The <see cref="saveOrder"/> of the game that the player had saved by himself and went on from; 0 if there is none.
        /// </summary>
        public int origin;

        /// <summary>On load the player is dropped onto the ground below the stored place.</summary>
        public bool useRaycastToPlacePlayer;
        public bool isCheckpointSave;
        public int checkpointID;
        public int checkpointSceneID;

        public saveStationInfo()
        {
        }

        public saveStationInfo(saveStationInfo other) => copyFields(other);

        int IOfSave.number { get => saveNumber; set => saveNumber = value; }

        /// <summary>No player reaches others: they are damage.</summary>
        internal bool hasPossibleNumber => saveNumber is >= WithoutSlot and < MostSaves && saveOrder is >= 0 and < int.MaxValue;

        /// <summary>The numbers come from a file, and a player who was put at "not a number" or far outside would be lost.</summary>
        internal bool hasPlaceInWorld() =>
            new Vector3(saveStationPositionX, saveStationPositionY, saveStationPositionZ).Length() < savedValues.EndOfWorld
            && float.IsFinite(
            saveStationRotationX + saveStationRotationY + saveStationRotationZ
            + playerCameraRotationX + playerCameraRotationY + playerCameraRotationZ + playerCameraPivotRotationX);
    }

    /// <summary>One slot of the menu.</summary>
    public sealed class buttonInfo
    {
        public SceneObject? slotGameObject;
        public Button? button;
        public RawImage? icon;
        public Text? chapterName;
        public Text? playTime;
        public Text? saveNumber;
        public Text? saveDate;
        public Text? saveHour;

        /// <summary>Shown while the slot is the chosen one.</summary>
        public Image? selectionMark;

        /// <summary>Shown while the slot holds no save.</summary>
        public SceneObject? emptyMark;

        /// <summary>Shown while it holds one: all that there is to say of a save.</summary>
        public SceneObject? savedMark;

        /// <summary>Shown instead of the number in the slot that checkpoints fill.</summary>
        public SceneObject? checkpointMark;

        /// <summary>The slot holds a save.</summary>
        public bool infoAdded;
        public bool isCheckpointSave;

        /// <summary>Shown beside a game that two have played.</summary>
        public SceneObject? togetherMark;

        /// <summary>Shown beside a game that is too old to go on: it begins its chapter anew.</summary>
        public SceneObject? tooOldMark;

        /// <summary>It holds what was saved on the way, wherever that lies: the player doesn't write over it.</summary>
        internal bool holdsCheckpoint;
    }
}
