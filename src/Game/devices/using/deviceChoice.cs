namespace Tarnwick.Game;

/// <summary>Which of the things in reach is the one to use.</summary>
public sealed class deviceChoice : ComponentPart<usingDevicesSystem>
{
    /// <summary>Of a character's chest and eyes: who can look over a wall can reach over it.</summary>
    private static readonly float[] Heights = [1f, 1.5f];

    /// <summary>Small things lie on the ground, or a little in it.</summary>
    private const float AboveGround = 0.3f;

    /// <summary>Hands go over the rim of an open crate.</summary>
    private const float OverRim = 0.9f;

    /// <summary>Takes what is nearest to the middle of the picture, not to the character.</summary>
    public bool getClosestDeviceToCameraCenter;
    public bool useMaxDistanceToCameraCenter;

    /// <summary>In pixels of a picture that is 720 high.</summary>
    public float maxDistanceToCameraCenter = 20f;

    /// <summary>At his side a thing counts as so many times farther than ahead, and behind him as twice as many.</summary>
    private const float BesideLook = 2f;

    /// <summary>What his mission leads him to counts as so much nearer: he came for it.</summary>
    private const float ForMission = 0.5f;

    /// <summary>So does somebody whom he faces, within so many degrees: he speaks to him, whatever stands beside them.</summary>
    private const float Faced = 0.25f;
    private const float FacingAngle = 30f;

    /// <summary>So many metres a goal may stand beside the thing that it means.</summary>
    private const float AtGoal = 2.4f;

    /// <summary>By so many metres at least, the doors of an open closet count as farther than what is in it.</summary>
    private const float BeforeContent = 0.2f;

    /// <summary>So many seconds a pickup that he has run past is still what he means: he presses the key for what he has read.</summary>
    private const float TimeToPress = 0.15f;

    private SceneObject? passed;
    private double passedAt;
    private SceneObject? takenByFriend;
    private SceneObject? heardOut;
    private markRegister? marks;

    [BeginsAnew("what was last in reach")] public SceneObject? objectToUse { get; private set; }

    public bool hasDeviceToUse() => objectToUse.IsAlive();

    /// <summary>For the use key: what the prompt names, or named a moment ago.</summary>
    internal SceneObject? meant => objectToUse.OrNull()
        ?? (Time.RealNow <= passedAt + TimeToPress && passed.OrNull() is { IsActive: true } thing ? thing : null);

    /// <summary>Chooses anew. Returns the place in the list of things in reach, or -1.</summary>
    public int getclosestDevice()
    {
        int best = findBest();
        if (best < 0)
        {
            if (objectToUse != null)
            {
                // Out of reach, out of the picture, or in a friend's hands.
                Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(objectToUse);
                Owner.parts.removeSecondaryDeviceInfo();
                leave();
            }

            return -1;
        }

        usingDevicesSystem.deviceInfo entry = Owner.reach.deviceList[best];
        if (entry.device != objectToUse)
        {
            if (objectToUse != null)
            {
                Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(objectToUse);
            }

            objectToUse = entry.device;
            Owner.prompt.setCurrentDeviceStringManagerInfo(entry);
            Owner.parts.removeSecondaryDeviceInfo();
            Owner.outline.checkIfSetNewShaderToDeviceFound(objectToUse);
        }

        return best;
    }

    internal void choose(SceneObject device) => objectToUse = device;

    /// <summary>He has just talked there: until he uses something or goes away, he rather means what else is there.</summary>
    internal void putLast(SceneObject? device) => heardOut = device;

    internal void forget()
    {
        leave();
        takenByFriend = heardOut = null;
        Owner.promptPlace.currentDeviceInfo = null;
    }

    private void leave()
    {
        (passed, passedAt) = objectToUse != null && Owner.prompt.currentDeviceIsPickup ? (objectToUse, Time.RealNow) : (passed, passedAt);
        objectToUse = null;
    }

    /// <summary>Somebody else is using it, or it is nobody's any more.</summary>
    internal bool isTaken(SceneObject device) => findWhoRefuses(device) != null;

    /// <summary>A friend has what the character stands before, and nothing else is there to use.</summary>
    internal bool isKeptFromHim => takenByFriend.IsAlive() && !hasDeviceToUse();

    internal void tellWhatIsTaken()
    {
        if (isKeptFromHim && findWhoRefuses(takenByFriend!)?.saysWhenTaken is { } why)
        {
            Owner.messages.refuse(takenByFriend!, why);
        }
    }

    internal IServesOnePlayer? findWhoRefuses(SceneObject device)
    {
        for (int i = 0; i < device.Components.Count; i++)
        {
            if (device.Components[i] is IServesOnePlayer server && server.isTakenFrom(Object))
            {
                return server;
            }
        }

        return null;
    }

    /// <summary>
    /// No wall, floor or ceiling stands between the character and the thing. What he drives from afar he leaves wherever it is.
    /// </summary>
    internal bool canReach(SceneObject device)
    {
        if (Owner.playerControllerManager is { drivingRemotely: true })
        {
            return true;
        }

        Vector3 up = Physics.UpOf(Object), place = device.Transform.Position;

        // Neither its chest nor what lies on top of it there keeps a thing from anybody.
        Transform whole = device.GetInParents<chestSystem>()?.Transform
            ?? (isWhole(device) ? device.Transform : device.Transform.Parent) ?? device.Transform;
        foreach (float height in Heights)
        {
            Vector3 from = Transform.Position + (up * height);
            if (!isWallBetween(from, place, whole) || !isWallBetween(from, place + (up * AboveGround), whole)
                || (!isWallBetween(from, place + (up * OverRim), whole) && !stops(place + (up * OverRim), place, whole)))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>It has a body of its own. A button or a handle is a part of what it hangs on.</summary>
    private static bool isWhole(SceneObject device)
    {
        List<Collider> parts = spareLists<Collider>.rent();
        device.GetInChildren(parts);
        bool isFirm = parts.Exists(static part => part.IsFirm);
        spareLists<Collider>.giveBack(parts);
        return isFirm;
    }

    /// <summary>
    /// Seen from both ends: what hangs on a wall, or lies half in the ground, touches it on one side alone. The sides of a chest don't hide
    /// the wall behind them from its middle.
    /// </summary>
    private bool isWallBetween(Vector3 from, Vector3 to, Transform whole) =>
        stops(from, to, whole) && Physics.LookPast(whole, to, from - to, out RayHit hit, Vector3.Distance(from, to)) && isInTheWay(hit);

    private bool stops(Vector3 from, Vector3 to, Transform whole) =>
        Physics.LookBetween(from, to, out RayHit hit) && !hit.Transform.IsAtOrBelow(whole) && isInTheWay(hit);

    /// <summary>Hands go past a parked vehicle.</summary>
    private bool isInTheWay(RayHit hit) =>
        hit.Collider.IsFirm && !hit.Transform.IsAtOrBelow(Transform) && hit.Collider.Object.GetInParents<vehicleHUDManager>() == null;

    private int findBest()
    {
        int best = -1;
        takenByFriend = null;
        if (!Owner.canUseDevices)
        {
            // He may be allowed to use them again while he stands there.
            return best;
        }

        float bestDistance = float.PositiveInfinity;
        int bestRank = 0;
        IReadOnlyList<usingDevicesSystem.deviceInfo> devices = Owner.reach.deviceList;
        for (int i = 0; i < devices.Count; i++)
        {
            if (!devices[i].device.IsAlive())
            {
                Owner.reach.removeAt(i--);
                continue;
            }

            SceneObject device = devices[i].device;
            float distance = measure(device);
            int rank = findRank(device);
            if ((rank == bestRank ? distance < bestDistance : rank > bestRank && float.IsFinite(distance))
                && (rank > 0 || Owner.sight.reaches(device)) && canReach(device))
            {
                if (findWhoRefuses(device) is { } refusing)
                {
                    takenByFriend = refusing.saysWhenTaken != null ? device : takenByFriend;
                }
                else
                {
                    (best, bestDistance, bestRank) = (i, distance, rank);
                }
            }
        }

        return best;
    }

    /// <summary>
    /// The car behind him is nearer than the lock that he stands before, and yet nobody means it. Friends who come along stand beside him
    /// at each door: he talks to them where there is nothing else, and so he does to whom he has just heard out.
    /// </summary>
    private int findRank(SceneObject device)
    {
        if (!isInPicture(device))
        {
            return 0;
        }

        bool isFriend = device.GetInParents<findObjectivesSystem>() is { } friend && friend.partner.IsAlive();
        return isFriend || (device == heardOut && !isGoal(device)) ? 1 : 2;
    }

    /// <summary>Its foot or what stands on it.</summary>
    private bool isInPicture(SceneObject device)
    {
        Vector3 foot = device.Transform.Position;
        return Owner.view is not { } camera || overlayPoint.Of(foot, camera, Vector2.One).IsOnScreen
            || overlayPoint.Of(foot + Physics.UpOf(Object), camera, Vector2.One).IsOnScreen;
    }

    private float measure(SceneObject device)
    {
        Vector3 place = device.Transform.Position;
        if (!getClosestDeviceToCameraCenter || Owner.view is not { } camera)
        {
            return weigh(device, place - Transform.Position);
        }

        float distance = pictureCentre.wayTo(place, camera).Length();
        return useMaxDistanceToCameraCenter && distance >= maxDistanceToCameraCenter ? float.PositiveInfinity : distance;
    }

    /// <summary>
    /// Metres; to a vehicle more of them where he doesn't look: the car that he parked beside a lever is nearer, but not what he got out
    /// for.
    /// </summary>
    private float weigh(SceneObject device, Vector3 way)
    {
        float content = device.GetInParents<closetSystem>()?.wayPast(device, Transform.Position) ?? 0f,
            distance = content > 0f ? MathF.Max(way.Length(), content + BeforeContent) : way.Length();
        return distance * (isFaced(device, way) ? Faced : isGoal(device) ? ForMission : 1f)
            * (device.GetInParents<vehicleHUDManager>() != null ? weighLook(way) : 1f);
    }

    private bool isFaced(SceneObject device, Vector3 way)
    {
        Vector3 up = Physics.UpOf(Object);
        return device.GetInParents<playerController>() != null && Maths.Angle(way.OnPlane(up), Owner.look.OnPlane(up)) < FacingAngle;
    }

    private float weighLook(Vector3 way)
    {
        Vector3 up = Physics.UpOf(Object), flat = way.OnPlane(up);
        float ahead = flat.LengthSquared() > 0.01f ? Vector3.Dot(flat.Normalized(), Owner.look.OnPlane(up).Normalized()) : 1f;
        return 1f + (BesideLook * (1f - ahead));
    }

    /// <summary>The goal stands at this thing, and not at the one beside it.</summary>
    private bool isGoal(SceneObject device)
    {
        marks = marks.OrNull() ?? markRegister.Of(Scene);
        float distance = marks.wayToGoal(device.Transform.Position);
        if (distance > AtGoal)
        {
            return false;
        }

        IReadOnlyList<usingDevicesSystem.deviceInfo> devices = Owner.reach.deviceList;
        for (int i = 0; i < devices.Count; i++)
        {
            if (devices[i].device.IsAlive() && marks.wayToGoal(devices[i].device.Transform.Position) < distance)
            {
                return false;
            }
        }

        return true;
    }
}
