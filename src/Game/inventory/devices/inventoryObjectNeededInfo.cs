namespace Tarnwick.Game;

/// <summary>One kind of thing that a device needs, and how many of it.</summary>
public sealed class inventoryObjectNeededInfo
{
    public string Name = "New Object";

    /// <summary>The model by which the catalogue knows it.</summary>
    public SceneObject? objectNeeded;

    /// <summary>The prompt says <see cref="objectAction"/> and how many are missing.</summary>
    public bool useObjectAction;
    public string objectAction = "";
    public int amountNeeded;

    /// <summary>The device has all that it needs of this.</summary>
    public bool objectUsed;
    public int amountOfObjectsUsed;
    public string objectUsedMessage = "";
    public bool useEventOnObjectsPlaced;
    public SceneEvent eventOnObjectsPlaced = new();
    public bool useObjectSound;
    public AudioClip? usedObjectSound;

    /// <summary>One for each unit.</summary>
    public List<inventoryElementNeededInfo> inventoryObjectNeededList = [];

    private (string Action, int Missing, string Words) offered;

    /// <summary>
    /// What the prompt says; "Pay 10 coins" names the number already. The same text as long as nothing changes: while two stand there,
    /// each frame asks for it.
    /// </summary>
    internal string offer
    {
        get
        {
            if (offered.Action != objectAction || offered.Missing != missing)
            {
                bool isNamed = objectAction.Split(' ').Contains($"{missing}");
                offered = (objectAction, missing, isNamed ? objectAction : $"{objectAction} x {missing}");
            }

            return offered.Words;
        }
    }

    internal int missing => Math.Max(0, amountNeeded - amountOfObjectsUsed);

    /// <summary>Put in before the game was saved.</summary>
    internal void have(int amount)
    {
        amountOfObjectsUsed += amount;
        objectUsed |= amount > 0 && amountOfObjectsUsed >= amountNeeded;
    }

    internal void take(int amount, AudioSource? speaker)
    {
        amountOfObjectsUsed += amount;
        if (amountOfObjectsUsed >= amountNeeded)
        {
            objectUsed = true;
            if (useEventOnObjectsPlaced)
            {
                eventOnObjectsPlaced.Raise();
            }
        }

        for (int i = 0; i < inventoryObjectNeededList.Count && i < amountOfObjectsUsed; i++)
        {
            inventoryObjectNeededList[i].show(objectNeeded);
        }

        if (useObjectSound && usedObjectSound != null)
        {
            speaker.OrNull()?.PlayOnce(usedObjectSound);
        }
    }

    /// <summary>For a device that can be used again.</summary>
    internal void beginAgain()
    {
        objectUsed = false;
        amountOfObjectsUsed = 0;
    }
}
