namespace Tarnwick.Game;

/// <summary>The places on an object that do something when they are pressed, perhaps only in their order.</summary>
public sealed class examinePlaces : ComponentPart<examineObjectSystem>
{
    /// <summary>Counted from 1.</summary>
    private const string LastPlace = "last place";

    private readonly List<int> usedPlaces = [];
    private int? lastPlace;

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
        if (examinePlaceList[index].disableObjectInteractionOnPress)
        {
            lastPlace = index;
        }

        if (examinePlaceList[index].disableElementPlaceAfterPress)
        {
            usedPlaces.Add(index);
        }

        press(examinePlaceList[index]);
    }

    /// <summary>Only what nobody can do again.</summary>
    internal void write(savedValues kept)
    {
        if (lastPlace is { } index)
        {
            kept.put(LastPlace, index + 1);
        }

        usedPlaces.ForEach(place => kept.put($"used {place}", true));
    }

    /// <summary>What these presses opened hears of them.</summary>
    internal void tellAgain(savedValues kept)
    {
        int last = kept.whole(LastPlace) - 1;
        for (int i = 0; i < examinePlaceList.Count; i++)
        {
            bool isUsed = kept.isTrue($"used {i}");
            if (isUsed)
            {
                usedPlaces.Add(i);
                examinePlaceList[i].elementPlaceDisabled = true;
                currentPlacePressedIndex = i + 1;
            }

            if (i == last)
            {
                lastPlace = i;
                Owner.disableInteraction();
            }

            if ((isUsed || i == last) && examinePlaceList[i].useEventOnPress)
            {
                examinePlaceList[i].eventOnPress.Raise();
            }
        }
    }

    internal bool isPlace(Transform part) => examinePlaceList.Exists(place => place.examinePlaceTransform == part);

    public void setExaminePlaceEnabledState(Transform examinePlaceToCheck) =>
        examinePlaceList.Find(place => place.examinePlaceTransform == examinePlaceToCheck)?.elementPlaceDisabled = true;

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
