/*
 * Moves a list of children under one parent and carries the result through a saved game.
 * setObjectsParent does the move and sets isDone, without which write stores nothing; tellAgain
 * repeats the move from the stored values. Both end in tie, which fixes or frees the child's body.
 * Keys hold the index in childList, such as "2 place", so a reordered list no longer matches older
 * saves.
 */
namespace Tarnwick.Game;

/// <summary>
/// Hangs things below another one; they stay where they are there, however it moves, and go with it when it is destroyed. What hung there
/// with its weight falls when it is hung on nothing.
/// </summary>
public sealed class setObjectParentSystem : Component, ISavedProgress
{
    private const string Gone = "gone ";

    public Transform? parentTransform;
    public List<Transform> childList = [];

    private bool isDone;

    /// <summary>
    /// True only for a parent that was set and then destroyed; one left empty means the top of the
    /// scene.
    /// </summary>
    private bool hasLostParent => parentTransform is not null && !parentTransform.IsAlive();

    [ActsOnce]
    public void setObjectsParent()
    {
        isDone = true;
        savedDeeds.count(this);
        foreach (Transform child in childList)
        {
            if (child.IsAlive())
            {
                child.Parent = parentTransform.OrNull();
                tie(child);
            }
        }
    }

    /// <summary>Their parent may have gone on since, and they with it.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; isDone && i < childList.Count; i++)
        {
            // A child that has since been hung elsewhere gets no entry, and tellAgain then leaves
            // it alone.
            if (childList[i].IsAlive() && childList[i].Parent == parentTransform.OrNull())
            {
                kept.put($"{i} place", childList[i].LocalPosition);
                kept.put($"{i} turn", childList[i].LocalRotation.ToEuler());
            }
            else if (hasLostParent && !childList[i].IsAlive())
            {
                kept.put($"{Gone}{i}", true);
            }
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        isDone = true;
        for (int i = 0; i < childList.Count; i++)
        {
            if (childList[i].IsAlive() && kept.hasPlace($"{i} place"))
            {
                // The parent comes first, because the stored place and turn are measured from it.
                childList[i].SetParent(parentTransform.OrNull(), keepPose: false);
                childList[i].LocalPosition = kept.vector($"{i} place");
                childList[i].LocalRotation = kept.turn($"{i} turn");
                tie(childList[i]);
            }
            else if (kept.isTrue($"{Gone}{i}"))
            {
                childList[i].OrNull()?.Object.Destroy();
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    private static void tie(Transform child)
    {
        Rigidbody? body = child.Object.Get<Rigidbody>();
        // Looks at the parent the child has now, so call it after the move.
        if (child.Parent is { } hook && body is { IsKinematic: false })
        {
            fixedThing.fix(child.Object, new GroundPlace(hook.Object, child.Position, child.Rotation));
        }
        else if (child.Parent is null && child.Object.Get<fixedThing>() != null)
        {
            // Without a fixedThing a kinematic body stays kinematic.
            body?.IsKinematic = false;
        }
    }
}
