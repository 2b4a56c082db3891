namespace Tarnwick.Game;

public sealed partial class playerTutorialSystem
{
    /// <summary>A screen of one or more pages.</summary>
    public sealed class tutorialInfo
    {
        public string Name = "";
        public SceneObject? panelGameObject;
        public List<panelInfo> tutorialPanelList = [];
        public bool unlockCursorOnTutorialActive;

        /// <summary>The use key goes on.</summary>
        public bool useActionButtonToMoveThroughTutorial;

        /// <summary>Any key, button or tap goes on, but not before so many seconds.</summary>
        public bool pressAnyButtonToNextTutorial;
        public float timeToEnableKeys = 1f;

        /// <summary>Seconds from the event that asks for it.</summary>
        public float openTutorialDelay;

        /// <summary>For all who play here.</summary>
        public bool setCustomTimeScale;
        public float customTimeScale;
        public bool useSoundOnTutorialOpen;
        public AudioClip? soundOnTutorialOpen;
        public bool playTutorialOnlyOnce;

        /// <summary>
        /// Also while somebody is after the player: how to defend himself. The world all but stands still until he has read it.
        /// Where others play, too, it waits for the end of the fight like the rest.
        /// </summary>
        public bool opensInFight;

        /// <summary>It tells about this place, and nowhere else. Most tell about what one has.</summary>
        internal Transform? place;

        /// <summary>What it explains: whoever has done all of it needs no page any more.</summary>
        internal List<string> actions = [];

        /// <summary>What stands on its pages, if it is nothing but words.</summary>
        internal List<string> texts = [];

        [NotLevelData]
        public bool tutorialPlayed;
        public bool containsVideo;

        /// <summary>One for each of the first pages.</summary>
        public List<videoInfo> videoInfoList = [];
        public bool setNextPanelWhenVideoEnds;

        [NotLevelData]
        public int currentVideoIndex;
    }

    /// <summary>A page.</summary>
    public sealed class panelInfo
    {
        public string Name = "";
        public SceneObject? panelGameObject;
    }

    /// <summary>A film on a page.</summary>
    public sealed class videoInfo
    {
        public string Name = "New Video";

        /// <summary>Shows it.</summary>
        public RawImage? videoRawImage;
        public VideoClip? videoFile;
        public bool useVideoAudio = true;
        public float videoAudioVolume = 1f;
        public bool loopVideo = true;
    }
}
