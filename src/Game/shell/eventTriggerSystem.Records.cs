/*
 * Works through a list of records, waiting before each, and turns every record it reaches into
 * messages or events. callRecordsInTurn hands one record at a time to callRecord, which picks the
 * way of calling. Messages need a receiver from findTarget, which depends on the trigger's shared
 * switches as well as on the record; raised events need none.
 */
namespace Tarnwick.Game;

/// <summary>How a fired trigger works through its records.</summary>
public sealed partial class eventTriggerSystem
{
    private IEnumerator<Wait> callRecordsInTurn(List<eventInfo> records)
    {
        coroutineActive = true;
        for (int i = 0; i < records.Count; i++)
        {
            // Waits add up: with secondsDelay 1 and then 3, the second record comes about 4
            // seconds after the start.
            yield return Wait.Seconds(useSameDelay ? generalDelay : records[i].secondsDelay);
            // The list may have shrunk during the wait, so the index is checked again.
            if (i < records.Count)
            {
                callRecord(records[i]);
            }
        }

        coroutineActive = false;
    }

    private void callRecord(eventInfo record)
    {
        // The shared list replaces all that the record itself would call, including the handing
        // over of the detected object.
        if (useSameFunctionInList)
        {
            sendAll(record, sameFunctionList);
            return;
        }

        // This adds to the choice below: one record can hand over the object and then raise its
        // event, too.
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
                findTarget(record)?.Broadcast(message);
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

            target.Send(record.sendObjectDetectedFunction, detected);
        }
    }

    private void sendAll(eventInfo record, List<string> messages)
    {
        foreach (string message in messages)
        {
            findTarget(record)?.Send(message, record.sendGameObject ? record.objectToSend : null);
        }
    }

    /// <summary>Looked up anew for each message, since a message may change it.</summary>
    private SceneObject? findTarget(eventInfo record)
    {
        // With useSameObjectToCall on, the record's own objectToCall is ignored, and
        // callThisObject wins over sameObjectToCall.
        SceneObject? target = !useSameObjectToCall ? record.objectToCall : callThisObject ? Object : sameObjectToCall;
        if (target.IsAlive())
        {
            return target;
        }

        Print($"WARNING: no object to call has been configure on the event trigger system {Name}, check it is correctly assigned");
        return null;
    }
}
