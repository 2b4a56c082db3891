namespace Tarnwick.Game;

/// <summary>How a fired trigger works through its records.</summary>
public sealed partial class eventTriggerSystem
{
    private Routine? sequence;

    /// <summary>How many records had their turn.</summary>
    private int called;

    /// <summary>How many of them it told when it started.</summary>
    private int calledAtStart;

    /// <summary>Since when the next record waits, and how long it had waited when the game was saved.</summary>
    private double waitsSince;
    private float waited;

    /// <summary>Somebody stopped it before the game was saved, or switched it off: the rest never comes.</summary>
    private bool wasBrokenOff;

    /// <summary>The records are being worked through, with waits between them.</summary>
    public bool coroutineActive => sequence is { IsRunning: true };

    /// <summary>Records that were not reached yet are not called any more.</summary>
    public void stopEventCoroutine() => StopRoutine(sequence);

    /// <summary>What is left of it happens at once.</summary>
    public void finishSequence()
    {
        if (coroutineActive)
        {
            stopEventCoroutine();
            callRest();
        }
    }

    private void callRecords()
    {
        called = 0;
        if (dontUseDelay || !Object.IsActive || Scene.IsReplay)
        {
            callRest();
        }
        else
        {
            stopEventCoroutine();
            sequence = StartRoutine(callRecordsInTurn(activeList));
        }
    }

    private void callRest()
    {
        foreach (eventInfo record in activeList.Skip(called).ToArray())
        {
            called++;
            calledAtStart += Scene.IsStarting ? 1 : 0;
            callRecord(record);
        }
    }

    /// <summary>He is back in a loaded game. What it still had to wait for when that was saved goes on by itself.</summary>
    private void tellSenses()
    {
        leaveParent();
        activeList.ToList().ForEach(callRecord);
    }

    private void writeCalls(savedValues kept)
    {
        kept.put("called", called);
        kept.put("called at start", calledAtStart);
        kept.put("broken off", called < activeList.Count && !coroutineActive);
        kept.put("waited", coroutineActive ? Time.Since(waitsSince) : 0f);
    }

    private void readCalls(savedValues kept)
    {
        wasBrokenOff = kept.isTrue("broken off");
        waited = kept.number("waited");
        called = Math.Clamp(kept.whole("called"), 0, activeList.Count);
        calledAtStart = Math.Clamp(kept.whole("called at start"), 0, called);
    }

    /// <summary>What it did when it started it does again.</summary>
    private void tellStart()
    {
        leaveParent();
        activeList.Take(calledAtStart).ToList().ForEach(callRecord);
        goOn();
    }

    /// <summary>What was still to come when the game was saved comes after its time, as it would have then.</summary>
    private void goOn()
    {
        if (called < activeList.Count && !wasBrokenOff)
        {
            sequence = StartRoutine(callRecordsInTurn(activeList));
        }
    }

    private IEnumerator<Wait> callRecordsInTurn(List<eventInfo> records)
    {
        while (called < records.Count)
        {
            waitsSince = Time.Now - waited;
            yield return Wait.Seconds(delayOf(records[called]) - waited);
            waited = 0f;
            if (called < records.Count)
            {
                callRecord(records[called++]);
            }
        }
    }

    private float delayOf(eventInfo record) => useSameDelay ? generalDelay : record.secondsDelay;

    private void callRecord(eventInfo record)
    {
        if (useSameFunctionInList)
        {
            sendAll(record, sameFunctionList);
            return;
        }

        if (record.sendObjectDetected && objectDetected.IsAlive())
        {
            handOverDetected(record, objectDetected);
        }

        if (record.useEventFunction)
        {
            if (record.eventFunction.ListenerCount > 0)
            {
                record.eventFunction.Raise();
            }
        }
        else if (record.useBroadcastMessage)
        {
            foreach (string message in record.broadcastMessageStringList)
            {
                Print(message);
                if (findTarget(record) is { } target && !target.BroadcastForLevel(message, Object))
                {
                    reportMiss(target, message);
                }
            }
        }
        else
        {
            sendAll(record, record.functionNameList);
        }
    }

    private void handOverDetected(eventInfo record, SceneObject detected)
    {
        if (record.sendObjectDetectedByEvent)
        {
            record.eventToSendObjectDetected.Raise(detected);
        }
        else if (findTarget(record) is { } target)
        {
            if (record.useEventFunction)
            {
                Print($"{detected.Name} {target.Name}");
            }

            send(target, record.sendObjectDetectedFunction, detected);
        }
    }

    private void sendAll(eventInfo record, List<string> messages)
    {
        foreach (string message in messages)
        {
            if (findTarget(record) is { } target)
            {
                send(target, message, record.sendGameObject ? record.objectToSend : null);
            }
        }
    }

    private void send(SceneObject target, string message, SceneObject? argument)
    {
        if (!target.SendForLevel(message, argument, Object))
        {
            reportMiss(target, message);
        }
    }

    private void reportMiss(SceneObject target, string message) =>
        Print($"WARNING: nothing on {target.Name} answers \"{message}\", which the event trigger system {Name} sends");

    /// <summary>Looked up anew for each message, since a message may change it.</summary>
    private SceneObject? findTarget(eventInfo record)
    {
        SceneObject? target = targetOf(record);
        if (target.IsAlive())
        {
            return target;
        }

        Print($"WARNING: no object to call has been configure on the event trigger system {Name}, check it is correctly assigned");
        return null;
    }

    private SceneObject? targetOf(eventInfo record) =>
        !useSameObjectToCall ? record.objectToCall : callThisObject ? Object : sameObjectToCall;

    void IMessageSender.ListMessages(List<Message> messages)
    {
        foreach (eventInfo record in eventList.Concat(enterEventList).Concat(exitEventList))
        {
            SceneObject? target = targetOf(record), argument = record.sendGameObject ? record.objectToSend : null;
            if (useSameFunctionInList)
            {
                messages.AddRange(sameFunctionList.Select(name => new Message(target, name, argument)));
                continue;
            }

            if (record.sendObjectDetected && !record.sendObjectDetectedByEvent)
            {
                messages.Add(new Message(target, record.sendObjectDetectedFunction, Object));
            }

            if (record.useBroadcastMessage && !record.useEventFunction)
            {
                messages.AddRange(record.broadcastMessageStringList.Select(name => new Message(target, name, ReachesBelow: true)));
            }
            else if (!record.useEventFunction)
            {
                messages.AddRange(record.functionNameList.Select(name => new Message(target, name, argument)));
            }
        }
    }
}
