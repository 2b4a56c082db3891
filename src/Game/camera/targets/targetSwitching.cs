/*
 * Turns the look axes into single steps between targets. A strong enough pull sets a latch and
 * makes findNext choose from the list that the last search left; no new search is made. The latch
 * opens once the stick is back near rest and the wait is over.
 */
namespace Tarnwick.Game;

/// <summary>A pull at the look stick goes over to the next target on that side.</summary>
public sealed class targetSwitching : ComponentPart<playerCamera>
{
    private const float Released = 0.09f;

    public bool canChangeTargetToLookWithCameraAxis;
    public float minimumCameraDragToChangeTargetToLook = 1f;
    public float waitTimeToNextChangeTargetToLook = 0.5f;
    public bool useOnlyHorizontalCameraDragValue;

    private bool selectingTargetToLookWithMouseActive;
    private double lastTimeChangeCurrentTargetToLook;

    public void checkChangeCurrentTargetToLook()
    {
        if (!canChangeTargetToLookWithCameraAxis || !Owner.modes.cameraCanBeUsed)
        {
            return;
        }

        Vector2 drag = Owner.look.lookAxes;
        if (drag.Length() > minimumCameraDragToChangeTargetToLook && !selectingTargetToLookWithMouseActive)
        {
            selectingTargetToLookWithMouseActive = true;
            // Runs once a pull, as the latch is already set. With the default minimum, 1.2
            // switches and exactly 1 does not.
            change(drag);
        }
        else if (drag.Length() < Released && Time.Now > lastTimeChangeCurrentTargetToLook + waitTimeToNextChangeTargetToLook)
        {
            selectingTargetToLookWithMouseActive = false;
        }
    }

    private void change(Vector2 drag)
    {
        if (findNext(drag) is not { } next)
        {
            // No time is noted here, so a pull that finds nobody starts no new wait.
            Owner.targets.setLookAtTargetState(true, null);
            return;
        }

        // Must come before the pause, which would make this call return early.
        Owner.outline.checkTargetToLookShader(next.Object);
        Owner.outline.pauseOutlineShaderChecking = true;
        Owner.targets.goOverTo(targetSearch.aimPointOf(next));
        Owner.outline.pauseOutlineShaderChecking = false;
        lastTimeChangeCurrentTargetToLook = Time.Now;
    }

    private Transform? findNext(Vector2 drag)
    {
        Transform? next = null;
        float least = float.PositiveInfinity;
        // Destroyed targets go first, because sorting reads positions.
        Owner.search.targetsListToLookTransform.RemoveAll(static target => !target.IsAlive());
        // Nearest to the middle comes first, so with the strict comparison below it wins a tie.
        Owner.search.targetsListToLookTransform.Sort(Owner.ranking.sortTargetsListToLookTransformByDistance);
        foreach (Transform target in Owner.search.targetsListToLookTransform)
        {
            if (targetSearch.aimPointOf(target) == Owner.targets.targetToLook)
            {
                continue;
            }

            Vector2 place = Owner.ranking.onScreen(targetSearch.aimPointOf(target).Position);
            // Opposite signs mean the wrong side: 80 times -1 is -80, so it is skipped, as is a
            // target exactly in the middle.
            if (useOnlyHorizontalCameraDragValue && place.X * drag.X <= 0f)
            {
                continue;
            }

            // Without the horizontal rule direction alone counts: for a pull to (1, 0), a target
            // at (300, 30) beats one at (100, 100).
            float difference = useOnlyHorizontalCameraDragValue
                ? MathF.Abs(place.X) : Maths.Angle(new Vector3(place, 0f), new Vector3(drag, 0f));
            if (difference < least)
            {
                (next, least) = (target, difference);
            }
        }

        return next;
    }
}
