namespace Tarnwick.Game;

/// <summary>A place in the level where players open the bank. It may have contents of its own, which they can only take.</summary>
public sealed class inventoryBankSystem : Component, IServesOnePlayer, ISavedProgress
{
    /// <summary>A damaged number must not fill the menu.</summary>
    private const int MostThings = 1000;

    /// <summary>Seconds from the use to the menu.</summary>
    public float openBankDelay;
    public string animationName = "";
    public AudioClip? openSound;
    public AudioClip? closeSound;

    /// <summary>Shows <see cref="inventoryListManagerList"/> instead of the bank that all share.</summary>
    public bool useInventoryFromThisBank;
    public List<inventoryListElement> inventoryListManagerList = [];
    public bool attachToTransformActive;
    public Transform? transformToAttach;
    public Vector3 localOffset;

    private readonly List<inventoryInfo> bankInventoryList = [];
    private SceneObject? currentPlayer;
    private inventoryManager? currentPlayerInventoryManager;
    private Routine? opening;
    private bool isFilled;

    /// <summary>Its window exists once for all places.</summary>
    private inventoryBankManager? window;

    public bool usingInventoryBank { get; private set; }

    public List<inventoryInfo> getBankInventoryList() => bankInventoryList;

    [ActsOnce]
    public void setUsingInventoryBankState(bool state) => usingInventoryBank = state;

    public void setCurrentUser(SceneObject player) => setCurrentPlayer(player);

    /// <summary>Whoever uses it already stays its user.</summary>
    public void setCurrentPlayer(SceneObject player)
    {
        if (!usingInventoryBank)
        {
            currentPlayer = player;
            currentPlayerInventoryManager = player.Get<inventoryManager>();
        }
    }

    /// <summary>Opens or closes it. The last use wins. One that sleeps stays shut.</summary>
    [ActsOnce]
    public void activateInventoryBank()
    {
        StopRoutine(opening);
        usingInventoryBank = !usingInventoryBank && Object.IsActive;
        playAnimation(usingInventoryBank);
        playSound(usingInventoryBank ? openSound : closeSound);
        if (usingInventoryBank)
        {
            opening = StartRoutine(open());
        }
        else
        {
            setPlayerBusy(false);

            // Somebody between two of them may read what the other one holds.
            if (window.OrNull()?.currentInventoryBankSystem == this)
            {
                currentPlayerInventoryManager.OrNull()?.openOrCloseInventoryBankMenu(false);
            }
        }
    }

    /// <summary>What was taken out of its own contents is gone in a loaded game, too.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (useInventoryFromThisBank && isFilled)
        {
            kept.put("things", bankInventoryList.Count);
            for (int i = 0; i < bankInventoryList.Count; i++)
            {
                kept.put($"thing {i}", bankInventoryList[i].Name);
                kept.put($"amount {i}", bankInventoryList[i].amount);
            }
        }
    }

    void ISavedProgress.read(savedValues kept) =>
        inventoryListManagerList = [.. Enumerable.Range(0, Math.Clamp(kept.whole("things"), 0, MostThings))
        .Select(i => new inventoryListElement { inventoryObjectName = kept.text($"thing {i}"), amount = kept.whole($"amount {i}") })];

    bool IServesOnePlayer.isTakenFrom(SceneObject character) =>
        (usingInventoryBank && currentPlayer.IsAlive() && currentPlayer != character) || isWindowTakenFrom(character);

    string? IServesOnePlayer.saysWhenTaken => deviceMessage.Busy;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        isFilled = true;
        window = Scene.Find<inventoryBankManager>();
        Scene.Find<inventoryListManager>()?.fill(bankInventoryList, inventoryListManagerList);
        if (attachToTransformActive && transformToAttach.IsAlive())
        {
            Transform.SetParent(transformToAttach, keepPose: true);
            Transform.LocalPosition = localOffset;
        }
    }

    protected override void OnDisable()
    {
        if (usingInventoryBank)
        {
            activateInventoryBank();
        }
    }

    private IEnumerator<Wait> open()
    {
        // Also while the world stands still behind a window that he opens meanwhile.
        for (float left = openBankDelay; left > 0f; left -= Time.RealDelta)
        {
            yield return Wait.NextFrame;
        }

        currentPlayerInventoryManager.OrNull()?.setCurrentInventoryBankSystem(Object);
        bool canOpen = (currentPlayer.OrNull()?.Get<usingDevicesSystem>()?.existInDeviceList(Object) ?? currentPlayer.IsAlive())
            && currentPlayer!.Get<playerController>()?.isFree(claims.menus) != false;
        if (canOpen && isWindowTakenFrom(currentPlayer!))
        {
            // Both went to one at the same moment.
            currentPlayer!.Get<usingDevicesSystem>()?.messages.refuse(Object, deviceMessage.Busy);
        }
        else if (canOpen)
        {
            // Not before: hands that are busy hold on to what they left.
            setPlayerBusy(true);
            currentPlayer!.Get<usingDevicesSystem>()?.use.beginLate(Object);
            currentPlayerInventoryManager.OrNull()?.openOrCloseInventoryBankMenu(true);
        }

        // The player walked away, fell or opened something else, or a friend has the window.
        if (!canOpen || currentPlayerInventoryManager.OrNull()?.isAtBank() != true)
        {
            activateInventoryBank();
        }
    }

    private bool isWindowTakenFrom(SceneObject character) =>
        window.OrNull() is { menuOpened: true, currentPlayer: { } reader } && reader.IsAlive() && reader != character;

    private void setPlayerBusy(bool state)
    {
        playerController? character = currentPlayer.OrNull()?.Get<playerController>();
        if (state)
        {
            character?.occupy(this, claims.use);
        }
        else
        {
            character?.release(this);
        }
    }

    private void playAnimation(bool isForward)
    {
        if (isForward)
        {
            Get<ClipPlayer>()?.PlayForward(animationName);
        }
        else
        {
            Get<ClipPlayer>()?.PlayBackward(animationName);
        }
    }

    private void playSound(AudioClip? clip)
    {
        AudioSource? speaker = Get<AudioSource>();
        Tarnwick_Utils.checkAudioSourcePitch(speaker);
        speaker?.PlayOnce(clip);
    }
}
