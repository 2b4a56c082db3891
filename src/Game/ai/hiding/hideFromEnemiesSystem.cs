/*
 * Keeps an entry for each character in the zone and decides every frame whether AI can see him.
 * Entering adds the entry and hides him at once; leaving removes it and reveals him if he is
 * alive. In between, OnFrame first takes in changes made from elsewhere, then runs the timed look,
 * then the crouch rule, and updates the icon last, so that it shows the outcome of the whole
 * frame. An entry's hidden flag is this zone's own view, which can differ from what the controller
 * reports.
 */
namespace Tarnwick.Game;

/// <summary>Tall grass, deep shadow: a trigger in which characters are hidden from guards and turrets.</summary>
public sealed class hideFromEnemiesSystem : Zone<playerController>
{
    /// <summary>
    /// A shot counts as fighting for this long: one fired at 4.95 still does at 5.0, but no longer
    /// at 5.1.
    /// </summary>
    private const double SecondsOfShot = 0.1;

    public LayerMask layerToCharacters;

    /// <summary>Only who crouches is hidden, and doesn't fight meanwhile.</summary>
    public bool characterNeedToCrouch;

    /// <summary>Seconds until somebody who was discovered, or who fought, can hide again.</summary>
    public float timeDelayToHidenAgainIfDiscovered;

    /// <summary>Seconds between two looks at whether somebody visible can hide again.</summary>
    public float checkIfCharacterCanBeHiddenAgainRate = 0.5f;
    public bool useCharacterStateIcon;
    public string visibleCharacterStateName = "";
    public string notVisibleCharacterStateName = "";

    public List<hiddenCharacterInfo> hiddenCharacterInfoList { get; } = [];

    /// <summary>
    /// Changes only the icon, not whether he is hidden. The index is a place in the list, so it
    /// shifts when somebody ahead of it leaves, and one outside the list throws.
    /// </summary>
    public void setCharacterState(string stateName, int characterIndex) => showState(hiddenCharacterInfoList[characterIndex], stateName);

    protected override playerController? Identify(Collider other) =>
        layerToCharacters.Contains(other.Object.Layer) ? base.Identify(other) : null;

    protected override void OnEntered(playerController who)
    {
        var character = new hiddenCharacterInfo { playerControllerManager = who, factionManager = who.Get<characterFactionManager>() };
        hiddenCharacterInfoList.Add(character);
        hide(character);
    }

    protected override void OnLeft(playerController who)
    {
        int place = hiddenCharacterInfoList.FindIndex(character => character.playerControllerManager == who);
        if (place >= 0)
        {
            hiddenCharacterInfo character = hiddenCharacterInfoList[place];
            hiddenCharacterInfoList.RemoveAt(place);
            // The entry is gone either way, but reveal calls into the controller, so it is kept
            // for the living.
            if (who.IsAlive())
            {
                reveal(character);
            }
        }
    }

    protected override void OnFrame()
    {
        // Nothing called from here may add or remove entries, because changing the list makes this
        // foreach throw.
        foreach (hiddenCharacterInfo character in hiddenCharacterInfoList)
        {
            if (character.playerControllerManager.IsAlive())
            {
                noticeDiscovery(character);
                lookAgain(character);
                applyRule(character, character.playerControllerManager);
                tell(character);
            }
        }
    }

    /// <summary>Somebody else made the character visible.</summary>
    private void noticeDiscovery(hiddenCharacterInfo character)
    {
        if (character.hidden && character.playerControllerManager!.isCharacterVisibleToAI())
        {
            // Lets applyRule hide him again in this same frame if its conditions hold.
            character.hidden = false;
            if (isDetected(character))
            {
                character.lastTimeDiscovered = Time.Now;
            }
            else
            {
                // He crept here from the grass next to it, whose last word over his head was that he is seen.
                character.isToldHidden = false;
            }
        }
    }

    private void lookAgain(hiddenCharacterInfo character)
    {
        // With a rate of 0.5, a look at 10.0 is followed by the next one after 10.5.
        if (character.hidden || Time.Now <= character.lastTimeCheckIfCharacterCanBeHiddenAgain + checkIfCharacterCanBeHiddenAgainRate)
        {
            return;
        }

        character.lastTimeCheckIfCharacterCanBeHiddenAgain = Time.Now;
        if (!character.canBeHidden)
        {
            return;
        }

        if (isDetected(character))
        {
            reveal(character);
            // Closes this path until hide opens it again, so he isn't revealed anew at each look
            // while the chase lasts.
            character.canBeHidden = false;
        }
        else if (Time.Now > character.lastTimeDiscovered + timeDelayToHidenAgainIfDiscovered)
        {
            hide(character);
        }
    }

    /// <summary>
    /// Without the crouch rule, whoever became visible is hidden again in the same frame, detected
    /// or not. With it he must crouch, not have fought lately and be detected by nobody.
    /// </summary>
    private void applyRule(hiddenCharacterInfo character, playerController body)
    {
        // Renewed in each frame of a fight, so the delay runs from its end: with 2 seconds and a
        // last blow at 10.0, he can hide from 12.0 on.
        character.lastTimeFought = isFighting(body) ? Time.Now : character.lastTimeFought;
        if (characterNeedToCrouch && (!body.crouching || Time.Now < character.lastTimeFought + timeDelayToHidenAgainIfDiscovered))
        {
            if (character.hidden)
            {
                reveal(character);
                character.lastTimeDiscovered = Time.Now;
                // Otherwise lookAgain could hide him after the delay though he still stands, and
                // this rule would reveal him again in the same frame.
                character.canBeHidden = false;
            }
        }
        else if (!character.hidden && (!characterNeedToCrouch || !isDetected(character)))
        {
            hide(character);
        }
        else if (!characterNeedToCrouch)
        {
            body.setVisibleToAIState(false);
        }
    }

    /// <summary>
    /// Leaves the icon to tell, which waits until nobody is after him.
    /// </summary>
    private void hide(hiddenCharacterInfo character)
    {
        character.playerControllerManager!.setVisibleToAIState(false);
        character.hidden = character.canBeHidden = true;
        character.lastTimeHidden = Time.Now;
    }

    private void reveal(hiddenCharacterInfo character)
    {
        character.hidden = false;
        character.playerControllerManager!.setVisibleToAIState(true);
        // Keeps tell from showing the visible icon a second time.
        character.isToldHidden = false;
        if (character.playerControllerManager.isCharacterVisibleToAI())
        {
            // Whoever left it by getting into a locker is hidden there.
            showState(character, visibleCharacterStateName);
        }
    }

    /// <summary>Whoever is chased into the grass isn't hidden before they have lost him.</summary>
    private void tell(hiddenCharacterInfo character)
    {
        bool isHidden = character.hidden && !isDetected(character);
        if (isHidden != character.isToldHidden)
        {
            character.isToldHidden = isHidden;
            showState(character, isHidden ? notVisibleCharacterStateName : visibleCharacterStateName);
        }
    }

    private void showState(hiddenCharacterInfo character, string stateName)
    {
        // Guards show their own mood, also while they chase somebody through the grass.
        if (useCharacterStateIcon && character.playerControllerManager.OrNull() is { usedByAI: false } player)
        {
            player.setCharacterStateIcon(stateName);
        }
    }

    /// <summary>The fire of a muzzle and a flying fist show where he sits.</summary>
    private bool isFighting(playerController body)
    {
        if (body.Get<closeCombatSystem>() is { isStriking: true })
        {
            return true;
        }

        // Negative infinity means no shot yet. The loop keeps the latest shot, and a weapon
        // without a manager leaves it unchanged.
        double lastShot = body.Get<otherPowers>()?.shot.lastShoot ?? double.NegativeInfinity;
        if (body.Get<playerWeaponsManager>() is { } weapons)
        {
            foreach (IKWeaponSystem weapon in weapons.hands.held)
            {
                lastShot = Math.Max(lastShot, weapon.getWeaponSystemManager()?.shot.lastShoot ?? lastShot);
            }
        }

        return Time.Since(lastShot) < SecondsOfShot;
    }

    /// <summary>
    /// A character without a living faction manager counts as undetected.
    /// </summary>
    private static bool isDetected(hiddenCharacterInfo character) =>
        character.factionManager.IsAlive()
        && character.factionManager.isCharacterDetectedAsEnemyByOtherFaction(character.playerControllerManager!.Object);

    public sealed class hiddenCharacterInfo
    {
        public playerController? playerControllerManager;
        public characterFactionManager? factionManager;

        /// <summary>By this zone, just now.</summary>
        public bool hidden;

        /// <summary>The sign over his head says so.</summary>
        public bool isToldHidden;
        public double lastTimeHidden;
        public double lastTimeDiscovered;
        /// <summary>
        /// Starting at 0, a delay of 5 would count everybody as having fought during the first 5
        /// seconds of game time.
        /// </summary>
        public double lastTimeFought = double.NegativeInfinity;
        public bool canBeHidden;
        public double lastTimeCheckIfCharacterCanBeHiddenAgain;

        public SceneObject? characterGameObject => playerControllerManager.OrNull()?.Object;

        public string name => characterGameObject.OrNull()?.Name ?? "";
    }
}
