namespace Tarnwick.Game;

/// <summary>The places on an object that do something when they are pressed, perhaps only in their order.</summary>
public sealed class examinePlaces : ComponentPart<examineObjectSystem>
{
    /// <summary>What nobody can press again, and the end of an order, in the order in which it was pressed.</summary>
    private readonly List<int> spent = [];

    public List<examinePlaceInfo> examinePlaceList = [];
    public bool pressPlacesInOrder;
    public bool useIncorrectPlacePressedMessage;
    public string incorrectPlacePressedMessage = "";
    public float incorrectPlacePressedMessageDuration;
    public AudioSource? mainAudioSource;

    /// <summary>How many were pressed in their order.</summary>
    public int currentPlacePressedIndex { get; private set; }

    /// <summary>Where an order begins: what worked once isn't asked for again.</summary>
    private int firstPlace => Math.Max(0, examinePlaceList.FindIndex(static place => !place.elementPlaceDisabled));

    /// <summary>For buttons on the object's canvas. Colliders on the object need not call it: whoever taps them presses them.</summary>
    public void checkExaminePlaceInfo(Transform examinePlaceToCheck)
    {
        int index = examinePlaceList.FindIndex(place => !place.elementPlaceDisabled && place.examinePlaceTransform == examinePlaceToCheck);
        if (index < 0)
        {
            return;
        }

        // The first one always begins anew: whoever ended a wrong try with it would be refused the right order.
        if (pressPlacesInOrder && index != firstPlace && index != currentPlacePressedIndex)
        {
            currentPlacePressedIndex = firstPlace;
            if (useIncorrectPlacePressedMessage)
            {
                Owner.devices.OrNull()?.checkShowObjectMessage(incorrectPlacePressedMessage, incorrectPlacePressedMessageDuration);
            }

            return;
        }

        currentPlacePressedIndex = index + 1;
        if (examinePlaceList[index].disableObjectInteractionOnPress || examinePlaceList[index].disableElementPlaceAfterPress
            || (pressPlacesInOrder && currentPlacePressedIndex == examinePlaceList.Count))
        {
            spent.Remove(index);
            spent.Add(index);
            savedDeeds.count(Owner);
        }

        press(examinePlaceList[index]);
    }

    /// <summary>Counted from 1.</summary>
    internal void write(savedValues kept)
    {
        kept.put("pressed in order", currentPlacePressedIndex);
        for (int i = 0; i < spent.Count; i++)
        {
            kept.put($"pressed {i}", spent[i] + 1);
        }
    }

    /// <summary>What these presses opened hears of them.</summary>
    internal void tellAgain(savedValues kept)
    {
        for (int i = 0; kept.whole($"pressed {i}") is > 0 and int place; i++)
        {
            happenAgain(place - 1);
        }

        if (kept.has("pressed in order"))
        {
            currentPlacePressedIndex = Math.Clamp(kept.whole("pressed in order"), 0, examinePlaceList.Count);
        }
    }

    internal bool isPlace(Transform part) => examinePlaceList.Exists(place => place.examinePlaceTransform == part);

    public void setExaminePlaceEnabledState(Transform examinePlaceToCheck) =>
        examinePlaceList.Find(place => place.examinePlaceTransform == examinePlaceToCheck)?.elementPlaceDisabled = true;

    private void happenAgain(int index)
    {
        if (index < 0 || index >= examinePlaceList.Count)
        {
            return;
        }

        examinePlaceInfo place = examinePlaceList[index];
        spent.Add(index);
        currentPlacePressedIndex = index + 1;
        place.elementPlaceDisabled |= place.disableElementPlaceAfterPress;
        if (place.disableObjectInteractionOnPress)
        {
            Owner.disableInteraction();
        }

        if (place.useEventOnPress)
        {
            place.eventOnPress.Raise();
        }
    }

    private void press(examinePlaceInfo place)
    {
        if (place.showMessageOnPress)
        {
            Owner.devices.OrNull()?.checkShowObjectMessage(place.messageOnPress, place.messageDuration);
        }

        if (place.stopUseObjectOnPress)
        {
            Owner.stopExamineDevice();
        }

        if (place.disableObjectInteractionOnPress && place.removeObjectFromDevicesList)
        {
            Owner.disableAndRemoveExamineDevice();
        }
        else if (place.disableObjectInteractionOnPress)
        {
            Owner.disableInteraction();
        }

        if (place.useEventOnPress)
        {
            if (place.sendPlayerOnEvent && Owner.currentPlayer.IsAlive())
            {
                place.eventToSendPlayer.Raise(Owner.currentPlayer);
            }

            place.eventOnPress.Raise();
        }

        if (place.resumePlayerInteractionButtonOnPress)
        {
            Owner.pauseOrResumePlayerInteractionButton(false);
        }

        if (place.pausePlayerInteractionButtonOnPress)
        {
            Owner.pauseOrResumePlayerInteractionButton(true);
        }

        place.elementPlaceDisabled |= place.disableElementPlaceAfterPress;
        if (place.useSoundOnPress)
        {
            (mainAudioSource.OrNull() ?? Object.Get<AudioSource>())?.PlayOnce(place.soundOnPress);
        }
    }
}
