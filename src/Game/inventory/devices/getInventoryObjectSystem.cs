namespace Tarnwick.Game;

/// <summary>Hands players something, as if they had found it lying about.</summary>
public sealed class getInventoryObjectSystem : Component, ISavedProgress
{
    /// <summary>Where nobody sees it appear.</summary>
    private static readonly Vector3 OutOfSight = new(1000f, 1000f, 1000f);

    private const float Delay = 0.1f;

    /// <summary>A pickup.</summary>
    public SceneObject? objectToGiveToplayer;

    /// <summary>0 is as much as the pickup has.</summary>
    [Within(0, 1000000)] public int objectAmount;
    public bool useEventIfObjectStored;
    public SceneEvent eventIfObjectStored = new();
    public bool placeObjectOnSceneIfCantBeStored;

    /// <summary>What the player has no room for is left here.</summary>
    public Transform? positionToPlaceInventoryObject;

    private SceneObject? currentPlayer;
    private bool hasTold;

    public void getCurrentPlayer(SceneObject player) => currentPlayer = player;

    public void giveObjectToPlayer()
    {
        if (Scene.IsReplay)
        {
            return;
        }

        if (currentPlayer.OrNull()?.Get<inventoryManager>() is not { } inventory || !objectToGiveToplayer.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: getInventoryObjectSystem needs `objectToGiveToplayer`, and a player by `getCurrentPlayer`");
            return;
        }

        int amount = objectAmount > 0 ? objectAmount : Math.Max(1, objectToGiveToplayer.Get<pickUpObject>()?.amount ?? 1);
        bool isFull = inventory.isInventoryFull();
        if (!isFull && inventory.checkIfObjectCanBeStored(inventoryListManager.findIn(objectToGiveToplayer)?.inventoryObjectInfo.inventoryGameObject, amount))
        {
            StartRoutine(give(objectToGiveToplayer, inventory, amount));
            return;
        }

        if (!isFull && placeObjectOnSceneIfCantBeStored && positionToPlaceInventoryObject.IsAlive())
        {
            SceneObject left = Scene.Copy(objectToGiveToplayer, positionToPlaceInventoryObject.Position, positionToPlaceInventoryObject.Rotation);
            left.Get<pickUpObject>()?.setNewAmount(amount);
        }

        inventory.showInventoryFullMessage();
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (hasTold)
        {
            kept.put("given", true);
        }
    }

    void ISavedProgress.read(savedValues kept) => hasTold = kept.isTrue("given");

    void ISavedProgress.tellAgain(savedValues kept) => eventIfObjectStored.Raise();

    protected override void OnCreate() => savedProgress.restore(this);

    private IEnumerator<Wait> give(SceneObject template, inventoryManager inventory, int amount)
    {
        SceneObject gift = Scene.Copy(template, OutOfSight, Quaternion.Identity);
        yield return Wait.Seconds(Delay);
        if (!inventory.IsAlive() || gift.OrNull()?.Get<pickUpObject>() is not { } pickup || inventory.Get<Collider>() is not { } hands)
        {
            yield break;
        }

        // What doesn't go into the inventory after all lies at the player's feet.
        gift.Transform.Position = inventory.Transform.Position;
        pickup.getComponents();
        pickup.setNewAmount(amount);
        pickup.checkTriggerInfo(hands);
        if (pickup.IsAlive() && pickup.pickUpOption == pickUpObject.pickUpMode.button)
        {
            pickup.pickObjectByButton();
        }

        // Who looks at things first may leave it lying.
        while (pickup.IsAlive() && pickup is { isUsedUp: false, isRest: false })
        {
            yield return Wait.NextFrame;
        }

        if (useEventIfObjectStored)
        {
            hasTold = true;
            eventIfObjectStored.Raise();
        }
    }
}
