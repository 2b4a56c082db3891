/*
 * Turns new touches into a place to walk to. answerPresses passes each touch to answer, which
 * drops those that are not meant for walking, casts a ray from the camera and lets chooseTarget
 * sort the hit into person, vehicle, surface or element. positionToReach carries the result: the
 * choosers overwrite it, as does pointedThing through findGroundBelow, before answer hands it to
 * the walk. When chooseTarget returns false, no new walk begins.
 */
namespace Tarnwick.Game;

/// <summary>Finds out what the player presses.</summary>
public sealed class pointedPlace : ComponentPart<playerNavMeshSystem>
{
    public LayerMask layerToPress;
    public LayerMask layerForGround;
    public LayerMask layerForElements;

    /// <summary>What counts as ground below a device or a steep place.</summary>
    public LayerMask layerToFindGround;

    /// <summary>A press on something steep means the ground below it.</summary>
    public bool searchCorrectSurfaceOnHighAngle;
    public float maxSurfaceAngle = 80f;

    /// <summary>
    /// One list serves both cast and findVehicleBelow, so whatever is needed from one search must
    /// be taken out before the next.
    /// </summary>
    private readonly List<RayHit> hits = [];

    internal Vector3 positionToReach { get; private set; }

    internal void answerPresses()
    {
        // playerControllerManager must be set before this is called; nothing here checks it.
        foreach (Touch touch in fingers.of(Owner.playerControllerManager!.playerInput, Scene))
        {
            answer(touch);
        }
    }

    /// <summary>The ground below a point.</summary>
    /// <param name="who">Stands there, and is no ground.</param>
    internal bool findGroundBelow(Vector3 point, SceneObject? who = null)
    {
        // The ray starts 0.1 above the point, so that ground exactly at the point is still met. On
        // failure positionToReach stays as it was, which lets callers ignore the result.
        if (!cast(point + (Transform.Up * 0.1f), -Transform.Up, layerToFindGround, out RayHit ground, who.OrNull()?.Transform))
        {
            return false;
        }

        positionToReach = ground.Point;
        return true;
    }

    private void answer(Touch touch)
    {
        // Buttons and panels keep their presses.
        if (touch.Phase != TouchPhase.Began || !Owner.mainCamera.IsAlive() || Owner.playerControllerManager!.usingDevice
            || Scene.Interface.FrontMost(touch.Position) != null || !isInPicture(touch.Position))
        {
            return;
        }

        if (Owner.playerControllerManager!.isPlayerAiming())
        {
            // The same finger shoots.
            Scene.Log.Detail("player is aiming, so he can't move");
            return;
        }

        if (!Owner.takesClicks)
        {
            return;
        }

        Ray ray = Owner.mainCamera.RayThrough(touch.Position);
        // chooseTarget has to run first, because it settles the place that goTo receives.
        if (cast(ray.Origin, ray.Direction, layerToPress, out RayHit hit) && chooseTarget(hit))
        {
            Owner.walk.goTo(positionToReach);
        }
    }

    /// <summary>Two players share the screen, and each has a part of it.</summary>
    private bool isInPicture(Vector2 pixel) => Owner.mainCamera!.Viewport.Contains(pixel / Scene.Screen.Size);

    private bool chooseTarget(RayHit hit)
    {
        // The default, kept unless a later branch finds a better place.
        positionToReach = hit.Point;
        SceneObject pressed = hit.Object;
        // The hit may be a limb, so its owner is looked up. An element on the pressed object
        // itself goes first and is left to the code below.
        if ((applyDamage.getCharacterOrVehicle(pressed) ?? pressed).Get<playerController>() is { } person
            && pressed.Get<pointAndClickElement>() == null)
        {
            // A person stands on the ground that one walks on.
            positionToReach = person.Transform.Position;
            Owner.thing.forget();
            // Any tag other than "enemy" counts as friendly, which decides how near the walk
            // comes.
            Owner.walk.setTargetType(isFriendly: person.Object.Tag != "enemy", isObject: false, isSurface: false);
            return true;
        }

        if (hit.Body != null || applyDamage.isVehicle(pressed))
        {
            pressed = findVehicleBelow(hit.Point) ?? pressed;
            // Replaces the place that findVehicleBelow has just set, unless no vehicle is found
            // for the part.
            positionToReach = applyDamage.getVehicle(pressed)?.Transform.Position ?? positionToReach;
        }

        // Plain ground goes to chooseSurface. Of the rest, what lies outside layerForElements is
        // simply walked to, and pointedThing decides about the others.
        return layerForGround.Contains(pressed.Layer) && pressed.Get<pointAndClickElement>() == null ? chooseSurface(hit.Normal)
            : !layerForElements.Contains(pressed.Layer) || Owner.thing.press(pressed);
    }

    private bool chooseSurface(Vector3 normal)
    {
        Owner.thing.forget();
        // A level floor gives 0 degrees and an upright wall 90. With the default of 80 the wall is
        // too steep and a slope of 45 is not; exactly 80 is too steep.
        if (Maths.Angle(Transform.Up, normal) >= maxSurfaceAngle)
        {
            if (!searchCorrectSurfaceOnHighAngle)
            {
                Scene.Log.Detail("not valid surface");
                return false;
            }

            Scene.Log.Detail("search for correct position");
            // Steps off the steep face so that the ray down does not start on it. A wall hit at
            // (2, 3, 0) with normal (1, 0, 0) is searched from (2.4, 3, 0). If no ground is found,
            // the pressed point remains the goal.
            findGroundBelow(positionToReach + (normal * 0.4f));
        }

        Owner.buttons.surfacePressed();
        Owner.walk.setTargetType(false, false, true);
        return true;
    }

    /// <summary>A vehicle has many parts: the first that stays with it when pushed is where one goes.</summary>
    private SceneObject? findVehicleBelow(Vector3 point)
    {
        Physics.RayCastAll(point + Transform.Up, -Transform.Up, hits, 100f, layerToPress);
        // The loop takes the first match, so the hits must run from near to far.
        hits.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
        foreach (RayHit hit in hits)
        {
            if (applyDamage.isVehicle(hit.Object) && applyDamage.applyForce(hit.Object) == null)
            {
                positionToReach = hit.Point + (hit.Normal * 0.1f);
                return hit.Object;
            }
        }

        return null;
    }

    /// <summary>Triggers are air, unless they are things to press.</summary>
    private bool cast(Vector3 origin, Vector3 direction, LayerMask layers, out RayHit nearest, Transform? passed = null)
    {
        Physics.RayCastAll(origin, direction, hits, float.PositiveInfinity, layers);
        nearest = default;
        bool isFound = false;
        foreach (RayHit hit in hits)
        {
            // The character's own colliders, and those of whoever was passed in, would otherwise
            // hide what lies behind them.
            if (hit.Collider.Transform.IsAtOrBelow(Transform) || (passed != null && hit.Collider.Transform.IsAtOrBelow(passed)))
            {
                continue;
            }

            if ((!hit.Collider.IsTrigger || hit.Object.Get<pointAndClickElement>() != null)
                && (!isFound || hit.Distance < nearest.Distance))
            {
                nearest = hit;
                isFound = true;
            }
        }

        return isFound;
    }
}
