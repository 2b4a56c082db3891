namespace Tarnwick.Game;

/// <summary>
/// With a wall close behind him, the camera swings round the character, aside along that wall and up, instead of coming nearer than
/// <see cref="Nearest"/>. The view turns after it only as far as he needs to stay in his picture.
/// </summary>
public sealed class cameraOrbit : ComponentPart<playerCamera>
{
    /// <summary>Metres from his head.</summary>
    internal const float Nearest = 1.2f;

    /// <summary>In a narrow corner one sees his head and shoulders.</summary>
    private const float CloseUp = 0.8f;

    /// <summary>Below a low ceiling there is no more room over his head.</summary>
    private const float OverHead = 0.7f;

    /// <summary>Metres: another one who stands between the camera and him.</summary>
    private const float BodyRadius = 0.3f;

    /// <summary>Metres of room behind him that bring the camera back there.</summary>
    private const float RoomBehind = 1.4f;

    /// <summary>Parts of the way from the middle of the picture to its side, and down, where his head may be.</summary>
    private const float MostAside = 0.58f;
    private const float MostBelow = 0.5f;
    private const float MostBelowByHand = 0.75f;

    /// <summary>Degrees by which the camera swings at most, and between the places that it tries.</summary>
    private const float FarthestSwing = 110f;
    private const float HighestSwing = 75f;
    private const float AsideStep = 10f;
    private const float UpStep = 15f;
    private const float UpStepByHand = 5f;

    /// <summary>Degrees: steeper pictures show nothing but ground, and those turned farther not what he looks at.</summary>
    private const float Steepest = 70f;
    private const float MostTurned = 90f;

    /// <summary>
    /// Seconds for which the view stays beside his look, to show him, though his hand slowly turns it. Afterwards, and at once if he whips
    /// round by so many degrees a second, it goes where his hand leads, and is turned only by so many degrees to show him.
    /// </summary>
    private const float Patience = 0.4f;
    private const float WhipsRound = 120f;
    private const float MostTurnedByHand = 5f;

    /// <summary>
    /// Degrees by which it then looks down from above him, where the wall leaves no other room: he sees where he turns, and himself.
    /// </summary>
    private const float MostLoweredByHand = 50f;

    /// <summary>Degrees down: whoever has something to fire would hit the floor before him.</summary>
    private const float SteepestArmed = 30f;

    /// <summary>Degrees that the view turns less on the other side, before it goes there.</summary>
    private const float StaysOnSide = 30f;

    /// <summary>
    /// Degrees for each one on the way to another place: between two that are as good lies the wall, and he would be gone meanwhile.
    /// </summary>
    private const float StaysInPlace = 0.3f;

    /// <summary>Degrees that a place is worth where nobody comes between, such as the guard who strikes him.</summary>
    private const float SeesPastOthers = 40f;

    /// <summary>Seconds for which a choice holds, degrees a second on the way there, and the seconds in which the camera follows.</summary>
    private const float Glance = 0.1f;
    private const float Pace = 280f;
    private const float Smoothness = 0.14f;

    /// <summary>Times as fast while he isn't in his picture.</summary>
    internal const float Haste = 2f;

    /// <summary>Degrees before and after the border of what he may fill, in which the view begins to turn.</summary>
    private const float Softness = 12f;

    /// <summary>Degrees: to the right round him, and up. The camera itself goes the other way.</summary>
    private Vector2 goal;

    /// <summary>On its way to the goal at an even pace, and the camera after it: it neither starts nor ends with a jerk.</summary>
    private Vector2 lead;
    private Vector2 swing;
    private Vector2 speed;

    /// <summary>The view doesn't look down after a camera that only goes over his head.</summary>
    private float seenFrom;
    private float seenSpeed;

    /// <summary>Degrees to the right and down between the player's look and the middle of his picture.</summary>
    private Vector2 turn;
    private double choosesAt;

    private float secondsBeside;

    /// <summary>Where the player's look led in the picture before.</summary>
    private Vector3 lookBefore;

    /// <summary>The way to the camera leads along this rotation's back.</summary>
    private Quaternion boom = Quaternion.Identity;

    internal bool isActive => goal != Vector2.Zero;

    /// <summary>What he looks at matters more than he himself, until there is room behind him.</summary>
    internal bool isLedByHand { get; private set; }

    /// <summary>There is a place with room for it, wherever it is now.</summary>
    internal bool hasPlace { get; private set; }

    /// <summary>The middle of the picture isn't what the player's hand leads to.</summary>
    internal bool isTurned => swing != Vector2.Zero;

    private bool isArmed => Owner.weaponsManager?.hands.areArmed == true || Owner.powersManager?.mode.powersModeActive == true;

    private float pitch => Owner.reset.signedPitch();

    /// <param name="place">As seen from his head, along the view.</param>
    internal Vector3 toWorld(Vector3 place) =>
        swing == Vector2.Zero ? Owner.pivotCameraTransform!.ToWorldDirection(place) : boom.Rotate(place);

    /// <summary>The part of the way to this place that is free where it swings to: there a wall would throw it back.</summary>
    internal float foresee(Vector3 head, Vector3 place)
    {
        float length = place.Length();
        return !isTurned || length < 0.001f ? 1f : MathF.Max(
            cameraRoom.NearestByChoice, Owner.room.measure(head, boomAt(goal).Rotate(place / length), length, cameraRoom.Margin) / length);
    }

    /// <param name="head">Round which it swings.</param>
    /// <param name="length">Metres that the camera would be behind him.</param>
    /// <param name="deltaTime">Of this picture.</param>
    internal void follow(Vector3 head, float length, float deltaTime)
    {
        float turned = Maths.SignedAngle(lookBefore, Transform.Forward, Transform.Up);
        lookBefore = Transform.Forward;
        secondsBeside = MathF.Abs(turn.X) < MostTurnedByHand ? 0f : secondsBeside + deltaTime;
        bool isLost = secondsBeside > Patience || (isActive && !isLedByHand && MathF.Abs(Owner.turning.turnSpeed) > WhipsRound);
        if (Owner.look.lookAngle.X != 0f && isLost)
        {
            followHand();
        }

        stayBeforeWall(head, turned);
        if (Time.Now >= choosesAt)
        {
            choosesAt = Time.Now + Glance;
            Vector2 chosen = choose(Owner.room.foreseeHead(head), length);

            // What will be free isn't yet.
            bool canEnd = chosen != Vector2.Zero || !isActive || Owner.shoulder.isBelowCeiling || isFree(head, Vector2.Zero);
            goal = canEnd ? chosen : goal;
        }

        if (goal == Vector2.Zero && lead == Vector2.Zero && swing.Length() < 0.05f)
        {
            swing = speed = turn = Vector2.Zero;
            seenFrom = seenSpeed = 0f;
            isLedByHand &= !hasPlace;
            return;
        }

        float haste = Owner.figure.isShade ? Haste : 1f;
        lead = Maths.MoveTowards(lead, goal, Pace * haste * deltaTime);
        swing = new Vector2(
            Maths.SmoothDamp(swing.X, lead.X, ref speed.X, Smoothness / haste, deltaTime),
            Maths.SmoothDamp(swing.Y, lead.Y, ref speed.Y, Smoothness / haste, deltaTime));
        seenFrom = Maths.SmoothDamp(seenFrom, goal.Y, ref seenSpeed, Smoothness * 2f, deltaTime);
        boom = boomAt(swing);
    }

    /// <summary>He looks at something: the camera stays behind him.</summary>
    internal void end()
    {
        goal = lead = swing = speed = turn = Vector2.Zero;
        seenFrom = seenSpeed = 0f;
        hasPlace = isLedByHand = false;
        lookBefore = Transform.Forward;
        Owner.mainCameraTransform!.LocalRotation = Quaternion.Identity;
    }

    /// <summary>What is in the middle of his picture when he begins to look at something stays there.</summary>
    internal void leadOn()
    {
        Transform camera = Owner.mainCameraTransform!;
        Vector3 place = camera.Position;
        lookWhereHeSees();
        end();
        camera.Position = place;
    }

    /// <summary>After the camera has its place.</summary>
    internal void turnView()
    {
        if (swing == Vector2.Zero)
        {
            Owner.mainCameraTransform!.LocalRotation = Quaternion.Identity;
            return;
        }

        Vector2 lean = wayTo(Owner.figure.head) - wayTo(Owner.pivotCameraTransform!.Position);
        turn = turnAt(new Vector2(swing.X, seenFrom) + lean);
        turn.X = isLedByHand ? 0f : turn.X;
        turn.Y = Maths.Clamp(turn.Y, 0f, MathF.Max(0f, Steepest - pitch));
        Owner.mainCameraTransform!.Rotation = Transform.Rotation * Rotation.Euler(pitch + turn.Y, turn.X, 0f);
    }

    /// <summary>From here on his hand turns the picture that he sees.</summary>
    private void followHand()
    {
        goal = lead = swing -= turn;
        speed = Vector2.Zero;
        seenFrom = swing.Y;
        lookWhereHeSees();
        isLedByHand = true;
    }

    private void lookWhereHeSees()
    {
        float down = pitch + turn.Y;
        Transform.Turn(Vector3.UnitY, turn.X);
        Owner.look.setLookAngleValue(Owner.look.lookAngle with { Y = down });
        Owner.pivotCameraTransform!.LocalRotation = Rotation.Euler(down, 0f, 0f);
        lookBefore = Transform.Forward;
        turn = Vector2.Zero;
    }

    /// <returns>Degrees to the right and down from the player's look, as the camera sees it.</returns>
    private Vector2 wayTo(Vector3 place)
    {
        Vector3 way = Transform.ToLocalDirection(place - Owner.mainCameraTransform!.Position);
        return new Vector2(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, way.OnPlane(Vector3.UnitY).Length())) / Maths.DegreesToRadians;
    }

    private Quaternion boomAt(Vector2 place) => Transform.Rotation * Rotation.Euler(pitch + place.Y, place.X, 0f);

    private bool isFree(Vector3 head, Vector2 place, float length = Nearest) =>
        Owner.room.measure(head, boomAt(place).Rotate(-Vector3.UnitZ), length, cameraRoom.Margin * 0.5f) >= length;

    /// <summary>The hand that turns his look would lead the camera round him and into a wall: it stays before that.</summary>
    private void stayBeforeWall(Vector3 head, float turned)
    {
        Vector2 stays = swing with { X = swing.X - turned };
        bool isOnItsWayAcross = goal.X * swing.X < 0f;
        if (turned == 0f || isOnItsWayAcross || isFree(head, swing) || !isFree(head, stays))
        {
            return;
        }

        if (MathF.Abs(stays.X) > FarthestSwing || isTooFarForHand(turnAt(stays)))
        {
            choosesAt = Time.Now;
            return;
        }

        goal = lead = swing = stays;
        speed = Vector2.Zero;
    }

    private bool isTooFarForHand(Vector2 needed, float mostLowered = MostLoweredByHand) =>
        isLedByHand && (MathF.Abs(needed.X) > MostTurnedByHand || needed.Y > mostLowered);

    private Vector2 choose(Vector3 head, float length)
    {
        float behind = MathF.Min(length, isActive ? RoomBehind : Nearest);
        hasPlace = isFree(head, Vector2.Zero, behind);
        if (Owner.shoulder.isBelowCeiling || hasPlace)
        {
            return Vector2.Zero;
        }

        Vector2 best = Vector2.Zero;
        float least = float.PositiveInfinity;
        float steepest = isArmed ? SteepestArmed : Steepest;
        float usualSide = Owner.states.currentState.camPositionOffset.X < 0f ? 1f : -1f;
        float mostLowered = MostTurnedByHand;
        tryBothSides(Nearest);
        if (float.IsInfinity(least))
        {
            tryBothSides(CloseUp);
        }

        if (float.IsInfinity(least) && isLedByHand)
        {
            mostLowered = MostLoweredByHand;
            tryBothSides(OverHead);
        }

        hasPlace = float.IsFinite(least);
        return best;

        void tryBothSides(float distance)
        {
            tryFrom(usualSide, distance);
            tryFrom(-usualSide, distance);
        }

        void tryFrom(float side, float distance)
        {
            float extra = goal.X * side < 0f ? StaysOnSide : goal.X == 0f && side != usualSide ? 1f : 0f;
            for (float up = 0f; up <= HighestSwing; up += isLedByHand ? UpStepByHand : UpStep)
            {
                for (float aside = 0f; aside <= FarthestSwing; aside += AsideStep)
                {
                    Vector2 place = new(side * aside, up), needed = turnAt(place);
                    float turned = MathF.Abs(needed.X) + needed.Y + ((aside + up) * 0.1f);
                    if (turned >= MostTurned || needed.Y > steepest || isTooFarForHand(needed, mostLowered))
                    {
                        break;
                    }

                    float cost = turned + extra + (isActive ? Vector2.Distance(place, goal) * StaysInPlace : 0f);
                    if (cost < least && isFree(head, place, distance))
                    {
                        Vector3 back = boomAt(place).Rotate(-Vector3.UnitZ);
                        cost += Owner.room.hasSomebody(head, back, distance, BodyRadius) ? SeesPastOthers : 0f;
                        (best, least) = cost < least ? (place, cost) : (best, least);
                    }
                }
            }
        }
    }

    /// <summary>Degrees that the view has to turn to the right and down, to keep his head in the picture.</summary>
    private Vector2 turnAt(Vector2 place)
    {
        float halfHeight = MathF.Tan(Owner.states.currentState.initialFovValue * 0.5f * Maths.DegreesToRadians);
        float aside = degrees(MathF.Atan(halfHeight * Owner.mainCamera!.Aspect * MostAside));
        float below = degrees(MathF.Atan(halfHeight * (isLedByHand ? MostBelowByHand : MostBelow)));
        float turned = MathF.CopySign(beyond(MathF.Abs(place.X), aside), place.X);
        float height = (pitch + place.Y) * Maths.DegreesToRadians;
        float seenBelow = degrees(
            MathF.Atan2(MathF.Sin(height), MathF.Cos(height) * MathF.Cos((place.X - turned) * Maths.DegreesToRadians)));
        return new Vector2(turned, beyond(seenBelow - pitch, below));

        static float degrees(float radians) => radians / Maths.DegreesToRadians;
    }

    /// <summary>Degrees more than so many. It sets in softly: a view that begins to turn all of a sudden jerks.</summary>
    private static float beyond(float angle, float most)
    {
        float over = angle - most + Softness;
        return over <= 0f ? 0f : over < Softness * 2f ? over * over / (Softness * 4f) : over - Softness;
    }
}
