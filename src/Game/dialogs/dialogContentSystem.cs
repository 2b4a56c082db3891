namespace Tarnwick.Game;

/// <summary>What somebody has to say: one or more conversations, of which one is next. Whoever uses him as a device hears it.</summary>
public sealed class dialogContentSystem : Component, ISavedProgress, IServesOnePlayer
{
    private const string NextConversation = "next", Listener = "listener";

    public List<completeDialogInfo> completeDialogInfoList = [];

    /// <summary>The conversation that comes next.</summary>
    public int currentDialogIndex;

    /// <summary>Who speaks; left out, the character above. His <see cref="remoteEventSystem"/> hears of lines that ask for it.</summary>
    public SceneObject? dialogOwner;
    public bool showDialogOnwerName;

    private SceneObject? currentPlayer;
    private dialogSystem? listener;
    private bool isSettingOff;

    /// <summary>While he spoke, somebody else brought the story on.</summary>
    private bool isOvertaken;

    public bool dialogActive { get; private set; }

    /// <summary>Dead, asleep or knocked over.</summary>
    internal bool isSilent => speaker.Get<health>() is { dead: true }
        || speaker.Get<ragdollActivator>() is { playerState: not ragdollActivator.healthState.alive };

    internal SceneObject speaker => dialogOwner.OrNull() ?? Object.GetInParents<playerController>()?.Object ?? Object;

    internal string speakerName => Get<deviceStringAction>()?.deviceName ?? speaker.Name;

    /// <summary>False for one that an event began, though he could be used, too.</summary>
    internal bool isInUse => Get<electronicDevice>()?.usingDevice ?? true;

    public void setCurrentPlayer(SceneObject newPlayer)
    {
        if (!dialogActive)
        {
            currentPlayer = newPlayer;
        }
    }

    /// <summary>As devices are told who uses them.</summary>
    public void setCurrentUser(SceneObject player) => setCurrentPlayer(player);

    /// <summary>Begins the conversation with the current player, or ends it. Without a player nothing is said.</summary>
    [ActsOnce]
    public void activateDialog()
    {
        dialogActive = !dialogActive;
        if (dialogActive)
        {
            isOvertaken = false;
            listener = currentPlayer.OrNull()?.Get<playerController>()?.getPlayerManagersParentGameObject()?.Get<dialogSystem>();
            if (listener.IsAlive())
            {
                listener.setNewDialogContent(this);
            }
            else
            {
                finish();
            }
        }
        else if (listener.OrNull()?.currentDialogContentSystem == this)
        {
            // The device was left without the window's buttons.
            listener!.closeDialog();
        }
    }

    [ActsOnce]
    public void setNextCompleteDialogIndex() => setCompleteDialogIndex(currentDialogIndex + 1);

    /// <summary>A loaded game knows already which one is next.</summary>
    [ActsOnce]
    public void setCompleteDialogIndex(int newIndex)
    {
        // His own lines don't lead back behind that.
        if (!isSettingOff || !isOvertaken || newIndex > currentDialogIndex)
        {
            isOvertaken |= !isSettingOff;
            currentDialogIndex = newIndex;
        }
    }

    /// <summary>Who lies talks to nobody, and neither does whoever fights, nor anybody to him.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => isSilent
        || (!dialogActive && (speaker.Get<findObjectivesSystem>() is { onSpotted: true } || fightWatch.Of(Scene).isAttacked(character)));

    void ISavedProgress.write(savedValues kept)
    {
        kept.put(NextConversation, currentDialogIndex);

        // One that has brought on the next has said what matters.
        if (dialogActive && listener.OrNull()?.lines.currentCompleteDialogInfo?.ID == currentDialogIndex)
        {
            kept.put(Listener, currentPlayer.OrNull()?.Get<playerController>()?.getPlayerSaveID() ?? 0);
        }

        forEachSaid((name, isSaid, _) =>
        {
            if (isSaid)
            {
                kept.put(name, true);
            }
        });
    }

    void ISavedProgress.read(savedValues kept)
    {
        currentDialogIndex = kept.whole(NextConversation);
        if (savedProgress.isSameMoment(Scene) && kept.has(Listener))
        {
            savedDeeds.endAfterLoading(this, () => beginAnew(kept.whole(Listener)));
        }

        forEachSaid((name, _, mark) =>
        {
            if (kept.isTrue(name))
            {
                mark();
            }
        });
    }

    /// <summary>A friend had saved while they talked.</summary>
    private void beginAnew(int player)
    {
        if (!dialogActive && localPlayers.In(Scene).find(player) is { } listening)
        {
            setCurrentPlayer(listening.Object);
            activateDialog();
        }
    }

    internal void setOff(dialogInfo line, SceneObject player)
    {
        isSettingOff = true;
        line.eventOnDialog.Raise();
        isSettingOff = false;
        if (line.activateRemoteTriggerSystem)
        {
            speaker.Get<remoteEventSystem>()?.callRemoveEventWithGameObject(line.remoteTriggerName, player);
        }
    }

    /// <summary>Nobody listens any more: whatever was used to begin, its use ends too.</summary>
    internal void finish()
    {
        if (dialogActive && Get<electronicDevice>() is { usingDevice: true } device)
        {
            device.cancelUseElectronicDevice();
        }

        dialogActive = false;
    }

    protected override (string Field, string Text)? FindOversight()
    {
        foreach (List<dialogInfo> lines in completeDialogInfoList.Select(static conversation => conversation.dialogInfoList))
        {
            for (int i = 0; i < lines.Count; i++)
            {
                IEnumerable<int> ends = lines[i].dialogLineInfoList.SelectMany(static answer => answer.ends)
                    .Concat(lines[i].changeToDialogInfoID ? lines[i].ends : []);
                if (ends.FirstOrDefault(end => end < 0 || end >= lines.Count, -1) is var missing
                    && ends.Any(end => end < 0 || end >= lines.Count))
                {
                    return ("completeDialogInfoList",
                        $"leads from line {i} to line {missing}, which isn't there: its conversation has 0 to {lines.Count - 1}");
                }

                if (lines[i] is { activateRemoteTriggerSystem: true, remoteTriggerName: var wanted }
                    && speaker.Get<remoteEventSystem>()?.eventInfoList.Exists(
                        one => one.Name == wanted && one.useGameObjectOnEvent) != true)
                {
                    return ("completeDialogInfoList",
                        $"tells nobody of `{wanted}`: the `remoteEventSystem` of `{speaker.Name}` has no such event with `useGameObjectOnEvent`");
                }
            }
        }

        return null;
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < completeDialogInfoList.Count; i++)
        {
            completeDialogInfoList[i].ID = i;
            number(completeDialogInfoList[i].dialogInfoList);
        }

        savedProgress.restore(this);
    }

    protected override void OnDisable()
    {
        if (listener.OrNull()?.currentDialogContentSystem == this)
        {
            listener!.end();
        }
    }

    /// <summary>What may be gone: lines by their conversation and place, answers by their own place too.</summary>
    private void forEachSaid(Action<string, bool, Action> visit)
    {
        foreach (completeDialogInfo conversation in completeDialogInfoList)
        {
            foreach (dialogInfo line in conversation.dialogInfoList)
            {
                string name = $"{conversation.ID}/{line.ID}";
                visit(name, line.dialogInfoDisabled, () => line.dialogInfoDisabled = true);
                line.dialogLineInfoList.ForEach(
                    answer => visit($"{name}/{answer.ID}", answer.lineDisabled, () => answer.lineDisabled = true));
            }
        }
    }

    private static void number(List<dialogInfo> lines)
    {
        for (int i = 0; i < lines.Count; i++)
        {
            lines[i].ID = i;
            for (int k = 0; k < lines[i].dialogLineInfoList.Count; k++)
            {
                lines[i].dialogLineInfoList[k].ID = k;
            }
        }
    }
}
