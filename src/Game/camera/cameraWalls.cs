namespace Tarnwick.Game;

/// <summary>Staying in front of what would hide the character.</summary>
public sealed class cameraWalls : ComponentPart<playerCamera>
{
    /// <summary>
    /// The camera looks so many seconds ahead of the character, and a little to all sides, and gives way before it has to. So it glides
    /// along hedges and down stairs, and only jumps when something comes between all of a sudden.
    /// </summary>
    private const float Foresight = 0.35f;
    private const float SoftMargin = 0.1f;

    /// <summary>Metres: whoever flies to a wall is there before the camera could give way.</summary>
    private const float FarthestForesight = 2.5f;

    /// <summary>Things may come otherwise than foreseen: it keeps this part of its distance as long as it can.</summary>
    private const float NearestByChoice = 0.4f;

    /// <summary>From nearer than this behind it, the character's head fills the picture. To its side one soon looks past it.</summary>
    private const float NearestToHead = 0.6f;
    private const float SeenAgain = 1.2f;
    private const float PastTheHead = 3f;

    /// <summary>
    /// Parts of the way from the middle of the picture to its side. Farther out, his head is cut off, and what is left of him is a sleeve.
    /// </summary>
    private const float WellInPicture = 0.8f;
    private const float LeavesPicture = 0.95f;

    /// <summary>
    /// Metres that the camera comes down at most for whoever creeps below a low ceiling, those below his head where it is then, and the
    /// part of its distance with which it goes up again.
    /// </summary>
    private const float MostLowered = 0.9f;
    private const float BelowTheHead = 0.1f;
    private const float RoomToRise = 0.95f;
    private const float MoreRoomBelow = 0.2f;

    /// <summary>
    /// Whoever stands nearer before the character would be hidden behind its back, so the camera looks from here instead for a while.
    /// </summary>
    private const float ArmsLength = 1.6f;
    private const float StaysAside = 1f;

    /// <summary>Seconds after he begins to aim. The part of its distance that the camera needs later.</summary>
    private const float SecondsToChoose = 0.25f;
    private const float TightAim = 0.55f;

    /// <summary>
    /// Metres before him, and degrees to the outside: a wall there fills the picture's half, and shots past his shoulder land on it.
    /// </summary>
    private const float BeforeTheAim = 3f;
    private const float OutsideTheAim = 8f;

    /// <summary>The part of its distance that makes it go on to the other shoulder.</summary>
    private const float NearBehindHead = 0.6f;

    /// <summary>
    /// Metres behind his head from where he is whole in the picture, and those on the way there from side walls, which it keeps away from.
    /// </summary>
    private const float NearestWhole = 1.6f;
    private const float EasesOff = 0.5f;
    private const float FromSides = 0.75f;

    /// <summary>Metres over the surface.</summary>
    private const float AboveWater = 0.15f;

    /// <summary>The part of the way from the middle of the picture to its border that a body may stand aside.</summary>
    private const float WellInside = 0.65f;
    private static readonly Vector3 Aside = new(0.4f, 0.3f, 0f);

    private readonly List<RayHit> obstacles = [];
    private double lastCompany = double.NegativeInfinity;

    /// <summary>The shoulder over which he wants to aim: 1 is the right one, -1 the left one, and 0 that he doesn't aim.</summary>
    private int aimedFrom;
    private double choosesUntil;
    private bool isOtherSide;

    /// <summary>Where the camera would be if nothing stood in its way.</summary>
    private Vector3 freePlace;
    private Vector3 shownPlace;

    /// <summary>The part of the way to there that is free.</summary>
    private float reach = 1f;
    private float reachSpeed;

    private bool isBelowCeiling;

    /// <summary>The camera is at his head, and he isn't in his own picture at all.</summary>
    internal bool isBodyHidden { get; private set; }

    /// <summary>
    /// Brings the camera in front of an obstacle at once, and lets it glide back once the way is free. Its height over the pivot stays that
    /// of the view, and so does its side with the back to a wall: one looks over the character's shoulder and weapon.
    /// </summary>
    public void checkCameraPosition()
    {
        Transform camera = Owner.mainCameraTransform!;
        if (camera.LocalPosition != shownPlace)
        {
            // Somebody else has moved it.
            freePlace = camera.LocalPosition;
            reach = 1f;
        }

        float deltaTime = Owner.follow.getCurrentDeltaTime();
        Vector3 pivot = Owner.pivotCameraTransform!.Position;
        Vector3 wanted = chooseSide(pivot);

        // Shots go where the middle of the picture is, so whoever is held in sight at arm's length has to be there.
        float mostAside = Owner.targets.mostAside;
        wanted.X = Maths.Clamp(keepFromSides(pivot, wanted), -mostAside, mostAside);
        freePlace = Maths.Lerp(freePlace, wanted, pace.glide(Owner.movementLerpSpeed, deltaTime));
        float room = findRoom(pivot, freePlace, 0f);
        float goal = MathF.Min(room, MathF.Min(foreseeRoom(pivot, wanted, Foresight * 0.5f), foreseeRoom(pivot, wanted, Foresight)));
        float time = (goal < reach ? 1.2f : 2f) / Owner.movementLerpSpeed;
        reach = Maths.SmoothDamp(reach, goal, ref reachSpeed, time, deltaTime);
        if (reach > room)
        {
            reach = room;
            reachSpeed = 0f;
        }

        shownPlace = freePlace * reach;
        if (reach < 1f && freePlace.Z != 0f)
        {
            shownPlace = new Vector3(Maths.Lerp(shownPlace.X, freePlace.X, squeezeAt(reach)), freePlace.Y, shownPlace.Z);
            shownPlace *= findRoom(pivot, shownPlace, 0f);
        }

        shownPlace = stayAboveWater(Owner.pivotCameraTransform.Position, shownPlace);
        camera.LocalPosition = shownPlace;
        Owner.behind.take(shownPlace, freePlace);
        Vector3 eye = shownPlace - new Vector3(0f, 0f, Owner.behind.stepBack);
        float distance = (eye * new Vector3(PastTheHead, PastTheHead, 1f)).Length();
        hideBodyInTheWay(distance, isCutOff());
    }

    /// <summary>The picture comes from elsewhere, where nobody stands in its way.</summary>
    internal void showBody() => hideBodyInTheWay(float.PositiveInfinity, isCutOff: false);

    /// <summary>How near a wall has pushed the camera, from 0 to 1.</summary>
    private static float squeezeAt(float room) => Maths.Clamp01((NearestByChoice - room) / 0.2f);

    /// <summary>With a wall at his back, and another one beside him, the picture has more room on his other side.</summary>
    private float keepFromSides(Vector3 pivot, Vector3 place)
    {
        Vector3 back = new(0f, 0f, place.Z);
        float missing = Owner.views.aimingInThirdPerson || place.Z == 0f ? 0f
            : Maths.Clamp01((MathF.Min(NearestWhole, -place.Z) + (findRoom(pivot, back, 0f) * place.Z)) / EasesOff);
        if (missing == 0f)
        {
            return place.X;
        }

        Vector3 right = Owner.pivotCameraTransform!.Right;
        float most = findObstacle(pivot, right, Owner.maxCheckDist, FromSides * 2f) - FromSides,
            least = FromSides - findObstacle(pivot, -right, Owner.maxCheckDist, FromSides * 2f);
        float side = most < least ? (most + least) * 0.5f : Maths.Clamp(place.X, least, most);
        return Maths.Lerp(place.X, side, missing);
    }

    private void hideBodyInTheWay(float distance, bool isCutOff)
    {
        bool isTooNear = !Owner.firstPersonActive
            && ((isCutOff && !Owner.modes.dead) || distance < (isBodyHidden ? SeenAgain : NearestToHead));
        if (isBodyHidden != isTooNear)
        {
            isBodyHidden = isTooNear;
            Owner.playerControllerManager?.presence.hideFromOwnEyes(isTooNear || Owner.firstPersonActive, weapons: isTooNear);

            // Not a picture with both of his rifles, nor one with none.
            Owner.weaponsManager?.corner.advance();
            Owner.powersManager?.hand.take();
        }
    }

    /// <summary>Whether the picture's edge cuts off his head.</summary>
    private bool isCutOff()
    {
        float side = (Owner.behind.stepBack - shownPlace.Z) * halfWidthOf(Owner.mainCamera!.FieldOfView);
        return MathF.Abs(shownPlace.X) > side * (isBodyHidden ? WellInPicture : LeavesPicture);
    }

    /// <summary>
    /// From below, a lake's surface can't be seen and its bed looks dry: whoever wades and looks up, or crouches there, sees from above the
    /// water.
    /// </summary>
    private Vector3 stayAboveWater(Vector3 pivot, Vector3 place)
    {
        Transform view = Owner.pivotCameraTransform!;
        Vector3 camera = view.ToWorldPoint(place);
        if (!shallows.FindOverEye(Scene, camera - new Vector3(0f, AboveWater, 0f), out RayHit surface))
        {
            return place;
        }

        Vector3 dry = view.ToLocalPoint(camera with { Y = surface.Point.Y + AboveWater });
        return dry * findRoom(pivot, dry, 0f);
    }

    /// <summary>
    /// Along a wall on that side, the camera goes from over the shoulder to behind the head instead of coming near, or over the other
    /// shoulder. Who aims would see nothing but his own head from between.
    /// </summary>
    private Vector3 chooseSide(Vector3 pivot)
    {
        Vector3 overShoulder = stepBack(Owner.states.currentState) + (hasCompany() ? Aside : Vector3.Zero);
        if (Owner.views.aimingInThirdPerson)
        {
            return chooseAimSide(pivot, overShoulder);
        }

        aimedFrom = 0;
        Vector3 behindHead = overShoulder with { X = 0f };
        if (goBelowCeiling(pivot, behindHead) is { } level)
        {
            return level;
        }

        if (overShoulder.X == 0f)
        {
            return behindHead;
        }

        float room = foreseeRoom(pivot, overShoulder, Foresight);
        float roomBehindHead = room < 1f ? foreseeRoom(pivot, behindHead, Foresight) : 0f;
        if (MathF.Max(room, roomBehindHead) < NearBehindHead)
        {
            Vector3 other = overShoulder with { X = -overShoulder.X };
            if (foreseeRoom(pivot, other, Foresight) > MathF.Max(room, roomBehindHead) + 0.05f)
            {
                return other;
            }
        }

        return roomBehindHead > room + 0.05f ? behindHead : overShoulder;
    }

    /// <summary>
    /// In a pipe, and right after it, the camera would bump against its ceiling and come so near that he is gone from the picture. Level
    /// with his head there is room.
    /// </summary>
    private Vector3? goBelowCeiling(Vector3 pivot, Vector3 behindHead)
    {
        Vector3 up = Owner.pivotCameraTransform!.ToLocalDirection(Transform.Up);
        float height = Vector3.Dot(behindHead, up);
        float room = Owner.views.crouching && height is > 0f and < MostLowered ? foreseeRoom(pivot, behindHead, Foresight) : 1f;
        Vector3 level = behindHead - (up * (height + BelowTheHead));
        isBelowCeiling = room < (isBelowCeiling ? RoomToRise : NearBehindHead)
            && foreseeRoom(pivot, level, Foresight) > room + MoreRoomBelow;
        return isBelowCeiling ? level : null;
    }

    /// <summary>Of the picture, a metre before the camera.</summary>
    private float halfWidthOf(float fieldOfView) =>
        MathF.Tan(fieldOfView * 0.5f * Maths.DegreesToRadians) * (Owner.mainCamera.OrNull()?.Aspect ?? 1f);

    /// <summary>Half of a shared screen is so narrow that whoever aims would stand on its border, cut in two.</summary>
    private Vector3 stepBack(playerCamera.cameraStateInfo state)
    {
        float halfWidth = halfWidthOf(state.initialFovValue);
        Vector3 place = state.camPositionOffset;
        return halfWidth > 0f ? place with { Z = MathF.Min(place.Z, -MathF.Abs(place.X) / (WellInside * halfWidth)) } : place;
    }

    /// <summary>
    /// It is chosen when he begins to aim, or wants the other one himself. From then on he may be shooting, and the cross would slide off
    /// whom he aims at: it only changes where he would see next to nothing.
    /// </summary>
    private Vector3 chooseAimSide(Vector3 pivot, Vector3 overShoulder)
    {
        int side = MathF.Sign(overShoulder.X);
        if (aimedFrom != side)
        {
            aimedFrom = side;
            choosesUntil = Time.Now + SecondsToChoose;
            isOtherSide = false;
        }

        Vector3 other = overShoulder with { X = -overShoulder.X };
        (Vector3 now, Vector3 then) = isOtherSide ? (other, overShoulder) : (overShoulder, other);
        float room = foreseeRoom(pivot, now, Foresight), roomThen = foreseeRoom(pivot, then, Foresight);
        bool isChoosing = Time.Now < choosesUntil;
        if (!isChoosing && room >= TightAim)
        {
            return now;
        }

        float view = looksAtWall(pivot, now) ? room - 1f : room, viewThen = looksAtWall(pivot, then) ? roomThen - 1f : roomThen;
        if (viewThen > view + (isChoosing ? 0.05f : 0.2f))
        {
            isOtherSide = !isOtherSide;
            return then;
        }

        return now;
    }

    /// <summary>Along a wall one sees from the shoulder that is away from it.</summary>
    private bool looksAtWall(Vector3 pivot, Vector3 overShoulder)
    {
        Transform view = Owner.pivotCameraTransform!;
        Vector3 eye = pivot + view.ToWorldDirection(overShoulder * findRoom(pivot, overShoulder, SoftMargin));
        Vector3 outwards = Rotation.AngleAxis(MathF.Sign(overShoulder.X) * OutsideTheAim, Transform.Up).Rotate(view.Forward);
        float length = BeforeTheAim - overShoulder.Z;
        return findObstacle(eye, view.Forward, Owner.maxCheckDist, length) < length
            || findObstacle(eye, outwards, Owner.maxCheckDist, length) < length;
    }

    private bool hasCompany()
    {
        if (Owner.firstPersonActive || Owner.views.aimingInThirdPerson || Owner.playerControllerManager is not { } character)
        {
            return false;
        }

        Transform body = character.Transform;
        Vector3 ahead = Owner.pivotCameraTransform!.Forward.OnPlane(body.Up).Normalized();
        if (Physics.LookWide(body.Position + body.Up, 0.2f, ahead, out RayHit hit, ArmsLength, LayerMask.Of(body.Object.Layer))
            && hit.Object != body.Object && applyDamage.isCharacter(hit.Object) && !applyDamage.checkIfDead(hit.Object))
        {
            lastCompany = Time.Now;
        }

        return Time.Now < lastCompany + StaysAside;
    }

    /// <summary>The room there will be so many seconds later, if the character and the player's hand go on as they do.</summary>
    private float foreseeRoom(Vector3 pivot, Vector3 place, float seconds)
    {
        Vector3 way = (Owner.follow.targetVelocity * seconds).ClampLength(FarthestForesight);
        float length = way.Length();
        if (length > 0.05f)
        {
            // It stops a little before a wall: a cast that starts at one doesn't see it.
            pivot += way * (findObstacle(pivot, way, Owner.maxCheckDist + (SoftMargin * 1.1f), length) / length);
        }

        return MathF.Max(NearestByChoice, findRoom(pivot, place, SoftMargin, Maths.Clamp(Owner.turning.turnSpeed * seconds, -45f, 45f)));
    }

    /// <summary>The part of the way from the pivot to a place near it that the camera can go.</summary>
    private float findRoom(Vector3 pivot, Vector3 place, float margin, float turn = 0f)
    {
        float length = place.Length();
        if (length < 0.001f)
        {
            return 1f;
        }

        Vector3 direction = Rotation.AngleAxis(turn, Transform.Up).Rotate(Owner.pivotCameraTransform!.ToWorldDirection(place / length));
        float distance = findObstacle(pivot, direction, Owner.maxCheckDist + margin, length + Owner.extraCameraCollisionDistance);
        return Maths.Clamp01((distance - Owner.extraCameraCollisionDistance) / length);
    }

    private float findObstacle(Vector3 origin, Vector3 direction, float radius, float length)
    {
        if (!Physics.LookWide(origin, radius, direction, out RayHit hit, length, Owner.settings.layer))
        {
            return length;
        }

        if (isWall(hit.Collider, Transform.Up))
        {
            return hit.Distance;
        }

        Physics.LookWideAll(origin, radius, direction, obstacles, length, Owner.settings.layer);
        float nearest = length;
        foreach (RayHit obstacle in obstacles)
        {
            nearest = isWall(obstacle.Collider, Transform.Up) ? MathF.Min(nearest, obstacle.Distance) : nearest;
        }

        return nearest;
    }

    /// <summary>Zones are none, whatever layer they are on, and what gives way fades.</summary>
    internal static bool isWall(Collider collider, Vector3 up) =>
        !collider.IsTrigger && !cameraSight.givesWay(collider, up) && cameraSight.vehicleOf(collider.Object) == null;
}
