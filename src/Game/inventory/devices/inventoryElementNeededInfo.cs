/*
 * Shows one unit put into a device, as a copy of the thing or by switching an object on, then
 * raises an event and plays an animation if set to.
 */
namespace Tarnwick.Game;

/// <summary>What is seen of one unit that a device was given.</summary>
public sealed class inventoryElementNeededInfo
{
    /// <summary>A copy of the thing appears here.</summary>
    public bool instantiateObject;
    public Transform? placeForObject;
    public bool enableObject;
    public SceneObject? objectToEnable;
    public bool objectActivated;
    public bool useEventOnObjectPlaced;
    public SceneEvent eventOnObjectPlaced = new();
    public bool useAnimation;
    public ClipPlayer? objectWithAnimation;
    public string animationName = "";

    internal void show(SceneObject? thing)
    {
        // Each gift runs through the units from the first again: with 1 in and 2 more given, unit
        // 0 comes round a second time and must stop here.
        if (objectActivated)
        {
            return;
        }

        objectActivated = true;
        if (instantiateObject && thing.IsAlive() && placeForObject.IsAlive())
        {
            if (!savedThings.isBack(thing))
            {
                thing.Scene.Copy(thing, placeForObject.Position, placeForObject.Rotation);
            }
        }
        else if (enableObject)
        {
            // Also reached when a copy was wanted but the thing or its place is gone, though not
            // when `isBack` held the copy back.
            objectToEnable.OrNull()?.SetActive(true);
        }

        if (useEventOnObjectPlaced)
        {
            eventOnObjectPlaced.Raise();
        }

        if (useAnimation)
        {
            objectWithAnimation.OrNull()?.Play(animationName);
        }
    }
}
