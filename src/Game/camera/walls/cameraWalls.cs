namespace Tarnwick.Game;

/// <summary>
/// Keeps the camera in front of whatever would hide the character: <see cref="cameraShoulder"/> says from where it would look at him,
/// <see cref="cameraOrbit"/> leads it round him where a wall leaves no room there, and <see cref="cameraRoom"/> knows how far it can go.
/// </summary>
public sealed class cameraWalls : ComponentPart<playerCamera>
{
    /// <summary>Metres over the surface.</summary>
    private const float AboveWater = 0.15f;

    /// <summary>The part of the picture between its middle and the neck of whoever swims and looks up.</summary>
    private const float LowestInPicture = 0.36f;

    /// <summary>A part of its way: it glides ever more slowly, and would never be there.</summary>
    private const float AsGoodAsThere = 0.999f;

    /// <summary>Where the camera would be if nothing stood in its way, as seen from the head along the view.</summary>
    private Vector3 freePlace;
    private Vector3 shownPlace;

    /// <summary>The part of the way to there that is free.</summary>
    private float reach = 1f;
    private float reachSpeed;

    /// <summary>Degrees by which the picture looks lower than he does.</summary>
    private float dip;

    /// <summary>Brings the camera in front of an obstacle at once, and lets it glide back once the way is free.</summary>
    public void checkCameraPosition()
    {
        Transform camera = Owner.mainCameraTransform!, view = Owner.pivotCameraTransform!;
        float deltaTime = Owner.follow.glideTime;
        bool looksAtSomething = Owner.views.aimingInThirdPerson || Owner.targets.lookingAtTarget
            || Owner.powersManager?.teleport.getteleportCanBeExecutedState() == true;
        if (looksAtSomething && Owner.orbit.isTurned)
        {
            Owner.orbit.leadOn();
        }

        Owner.cross.find();
        if (camera.LocalPosition != shownPlace)
        {
            // Somebody else has moved it.
            freePlace = camera.LocalPosition;
            reach = 1f;
        }

        Vector3 head = Owner.room.keepInside(view.Position), wanted = Owner.shoulder.choose(head);
        wanted = reach == 1f ? Owner.shoulder.lookPast(head, wanted) : wanted;

        // Shots go where the middle of the picture is, so whoever is held in sight at arm's length has to be there.
        float mostAside = Owner.targets.mostAside;
        wanted.X = Maths.Clamp(wanted.X, -mostAside, mostAside);
        freePlace = Maths.Lerp(freePlace, wanted, pace.glide(Owner.movementLerpSpeed, deltaTime));
        if (Owner.firstPersonActive || looksAtSomething)
        {
            Owner.orbit.end();
        }
        else
        {
            Owner.orbit.follow(head, -freePlace.Z, deltaTime);
        }

        Owner.figure.follow(deltaTime);
        Vector3 place = comeNear(head, wanted, deltaTime);
        Vector3 free = head + Owner.orbit.toWorld(place);
        camera.Position = stayAboveWater(head, free);
        shownPlace = camera.LocalPosition;
        Owner.orbit.turnView();
        Owner.cross.keep();
        keepSwimmer(head, isLifted: camera.Position.Y > free.Y + 0.01f && !Owner.firstPersonActive && !looksAtSomething, deltaTime);
        Owner.figure.check();
    }

    /// <summary>
    /// Over the water the camera can't go below him when he looks up: the picture turns up less than he does, or it would be all sky.
    /// </summary>
    private void keepSwimmer(Vector3 head, bool isLifted, float deltaTime)
    {
        Transform camera = Owner.mainCameraTransform!;
        Vector3 seen = camera.ToLocalPoint(head);
        float below = (MathF.Atan2(-seen.Y, seen.Z) * Maths.RadiansToDegrees) - (Owner.mainCamera!.FieldOfView * LowestInPicture);
        dip = Maths.Lerp(dip, isLifted ? MathF.Max(0f, below) : 0f, pace.glide(Owner.movementLerpSpeed, deltaTime));
        if (dip > 0.01f)
        {
            camera.LocalRotation *= Rotation.Euler(dip, 0f, 0f);
        }
    }

    /// <summary>The picture comes from elsewhere, where nobody stands in its way.</summary>
    internal void rest()
    {
        Owner.orbit.end();
        Owner.figure.reveal();
    }

    /// <summary>
    /// Its height over the head stays that of the view, and so does its side with a wall behind him: one looks over the character's
    /// shoulder and weapon.
    /// </summary>
    private Vector3 comeNear(Vector3 head, Vector3 wanted, float deltaTime)
    {
        cameraRoom space = Owner.room;
        float room = space.find(head, freePlace);
        float foreseen = MathF.Min(space.foresee(head, wanted, cameraRoom.Foresight * 0.5f), space.foresee(head, wanted));
        float goal = MathF.Min(room, MathF.Min(foreseen, Owner.orbit.foresee(head, wanted)));
        float time = (goal < reach ? 1.2f : 2f) / (Owner.movementLerpSpeed * (Owner.figure.isShade ? cameraOrbit.Haste : 1f));
        reach = Maths.SmoothDamp(reach, goal, ref reachSpeed, time, deltaTime);
        if (reach > room || (room == 1f && reach > AsGoodAsThere))
        {
            reach = room;
            reachSpeed = 0f;
        }

        if (reach == 1f || freePlace.Z == 0f)
        {
            return freePlace * reach;
        }

        float squeeze = Maths.Clamp01((cameraRoom.NearestByChoice - reach) / 0.2f);
        Vector3 place = new(Maths.Lerp(freePlace.X * reach, freePlace.X, squeeze), freePlace.Y, freePlace.Z * reach);
        return place * space.find(head, place);
    }

    /// <summary>
    /// From below, a lake's surface can't be seen and its bed looks dry: whoever wades and looks up, or crouches there, sees from above the
    /// water.
    /// </summary>
    private Vector3 stayAboveWater(Vector3 head, Vector3 camera)
    {
        if (!shallows.FindOverEye(Scene, camera - new Vector3(0f, AboveWater, 0f), out RayHit surface))
        {
            return camera;
        }

        Vector3 way = (camera with { Y = surface.Point.Y + AboveWater }) - head;
        float length = way.Length();
        return length < 0.001f ? head : head + (way * Maths.Clamp01(Owner.room.measure(head, way / length, length) / length));
    }
}
