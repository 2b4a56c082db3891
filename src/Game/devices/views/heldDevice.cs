namespace Tarnwick.Game;

/// <summary>What the object before the eyes is meanwhile: on a layer of its own, weightless, and in nobody's way.</summary>
public sealed class heldDevice : ComponentPart<moveDeviceToCamera>
{
    private readonly List<(SceneObject part, int layer)> layerList = [];

    /// <summary>Before the eyes they would push the player off.</summary>
    private readonly List<Collider> solidParts = [];
    private readonly List<SwitchedOff> resting = [];
    private SwitchedOff restingTrigger;
    private Rigidbody? mainRigidbody;
    private Collider? playerCollider;
    private bool originalKinematicValue;

    /// <summary>Drawn by the player's examine camera, over everything else.</summary>
    public string layerToExaminateDevices = "";

    /// <summary>Off for good from the start.</summary>
    public bool useListOfDisabledObjects;
    public List<SceneObject> disabledObjectList = [];
    public Collider? deviceTrigger;

    /// <summary>Off while it is before the eyes.</summary>
    public List<Collider> colliderListToDisable = [];

    /// <summary>They stay on, to be pressed, but don't push the player.</summary>
    public List<Collider> colliderListButtons = [];

    /// <summary>The trigger stays off afterwards.</summary>
    public bool ignoreDeviceTriggerEnabled;

    internal bool isFrozen { get; private set; }

    public void setIgnoreDeviceTriggerEnabledState(bool state) => ignoreDeviceTriggerEnabled = state;

    public void setColliderListState(bool state)
    {
        resting.ForEach(static part => part.End());
        resting.Clear();
        foreach (Collider collider in colliderListToDisable)
        {
            if (!state)
            {
                resting.Add(SwitchedOff.Of(collider));
            }

            ignorePlayer(collider);
        }

        colliderListButtons.ForEach(ignorePlayer);
        solidParts.ForEach(ignorePlayer);

        if (!state)
        {
            restingTrigger = SwitchedOff.Of(deviceTrigger);
        }
        else if (!ignoreDeviceTriggerEnabled)
        {
            restingTrigger.End();
        }
    }

    public void setLayerListState(bool state)
    {
        foreach ((SceneObject part, int layer) in layerList)
        {
            if (!part.IsAlive())
            {
                continue;
            }

            if (state)
            {
                part.Layer = layer;
            }
            else if (layerToExaminateDevices.Length > 0)
            {
                part.SetLayer(layerToExaminateDevices);
            }
        }
    }

    /// <summary>True freezes it, false gives back the settings that it had before.</summary>
    public void setRigidbodyState(bool state)
    {
        if (!mainRigidbody.IsAlive() || !Owner.objectHasActiveRigidbody || state == isFrozen)
        {
            return;
        }

        isFrozen = state;
        if (state)
        {
            originalKinematicValue = mainRigidbody.IsKinematic;
        }

        mainRigidbody.IsKinematic = state || originalKinematicValue;
    }

    internal void remember(SceneObject device)
    {
        mainRigidbody = device.Get<Rigidbody>();
        List<Transform> parts = [];
        device.GetInChildren(parts, includeInactive: true);
        foreach (Transform part in parts)
        {
            layerList.Add((part.Object, part.Object.Layer));
        }

        device.GetInChildren(solidParts, includeInactive: true);
        solidParts.RemoveAll(static part => part.IsTrigger);
        if (useListOfDisabledObjects)
        {
            disabledObjectList.ForEach(static part => part.OrNull()?.SetActive(false));
        }
    }

    internal void take(Collider? player)
    {
        playerCollider = player;
        setColliderListState(false);
        setLayerListState(false);
        setRigidbodyState(true);
    }

    internal void putBack()
    {
        setColliderListState(true);
        setLayerListState(true);
        setRigidbodyState(false);
    }

    private void ignorePlayer(Collider collider)
    {
        if (collider.IsAlive() && playerCollider.IsAlive())
        {
            collider.Ignore(playerCollider, Owner.deviceEnabled);
        }
    }
}
