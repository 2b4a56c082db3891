namespace Tarnwick.Game;

/// <summary>The two who talk: they stand, face each other, and the picture shows both, more of the one who speaks.</summary>
public sealed class dialogMeeting : ComponentPart<dialogSystem>
{
    private const claims TakenFromSpeaker = claims.control | claims.hands | claims.devices;

    private const float DegreesASecond = 260f;

    /// <summary>The heads stand in the upper part of the picture, over the window.</summary>
    private const float LookBelowHeads = 0.42f;
    private const float RoomBesideHeads = 0.5f;
    private const float NearestEye = 1.5f;

    /// <summary>Metres over the joint of the neck, with the hair.</summary>
    private const float TopOfHead = 0.3f;

    /// <summary>As a part of the half picture.</summary>
    private const float UpperEdge = 0.92f;
    private const float BodyRadius = 0.35f;

    /// <summary>Metres farther apart than at first.</summary>
    private const float OutOfHearing = 4f;
    private const float HeadToHip = 0.6f;

    /// <summary>More than can be hidden of both: the picture would have to come too close.</summary>
    private const int BehindWall = 6;

    private readonly List<watchedLife> watched = [];
    private playerController? player;
    private playerController? speaker;
    private talkingBody? speakerGestures;
    private talkingBody? playerGestures;
    private Transform? speakerBody;
    private Transform? eye;
    private GroundPlace seenFrom;
    private float apartAtFirst;
    private bool speakerTalks;
    private bool wasFirstPerson;
    private float side;

    /// <summary>Off, the picture stays where it is.</summary>
    public bool showFaces = true;

    /// <summary>What stands in the way of the picture.</summary>
    public LayerMask layerOfWalls;

    /// <summary>One of them was hit, is dead or gone, as with a ferry that sets out.</summary>
    internal bool isDisturbed => !player.IsAlive() || !speakerBody.IsAlive() || !speakerBody.Object.IsActive
        || distance > apartAtFirst + OutOfHearing || watched.Exists(static life => life.isHit());

    private float distance => Vector3.Distance(player!.Transform.Position, speakerBody!.Position);

    private playerCamera? rig => player.OrNull()?.playerCameraManager.OrNull();

    internal void begin(SceneObject speakerObject, SceneObject playerObject)
    {
        player = playerObject.Get<playerController>();
        speakerBody = speakerObject.Transform;
        apartAtFirst = distance;
        speaker = speakerObject.Get<playerController>();
        speaker.OrNull()?.occupy(Owner, TakenFromSpeaker, interrupt: Owner.end);
        speaker.OrNull()?.stopRun();
        player.OrNull()?.stopRun();
        watch(playerObject);
        watch(speakerObject);
        speakerGestures = speaker.OrNull()?.Object.GetOrAdd<talkingBody>();
        playerGestures = player.OrNull()?.Object.GetOrAdd<talkingBody>();
        speakerGestures.OrNull()?.meet(headBone(playerObject));
        playerGestures.OrNull()?.meet(headBone(speakerObject));

        // A visor is no view of his own.
        playerObject.Get<scannerSystem>()?.disableScanner();
        wasFirstPerson = rig.OrNull()?.firstPersonActive == true;
        if (showFaces && rig is { } camera)
        {
            if (wasFirstPerson)
            {
                camera.changeCameraToThirdOrFirstView(false);
            }

            eye = eye.OrNull() ?? Scene.Create("Conversation View", camera.Transform.Position).Transform;
            side = 0f;
            speakerTalks = true;
            place(1f);
            camera.lendView(Owner, eye);
        }
    }

    internal void turnTo(bool speakerIsTalking, string words)
    {
        speakerTalks = speakerIsTalking;
        (speakerIsTalking ? playerGestures : speakerGestures).OrNull()?.listen();
        (speakerIsTalking ? speakerGestures : playerGestures).OrNull()?.say(words);
    }

    internal void follow()
    {
        face(player!.Transform, speakerBody!);
        if (speaker.IsAlive())
        {
            face(speakerBody!, player.Transform);
        }

        speakerGestures.OrNull()?.distance = distance;
        playerGestures.OrNull()?.distance = distance;
        if (eye.IsAlive())
        {
            place(Maths.Clamp01(Time.Delta * 2.5f));
        }
    }

    internal void end()
    {
        watched.Clear();
        Scene.Destroy(speakerGestures);
        Scene.Destroy(playerGestures);
        speaker.OrNull()?.release(Owner);
        rig.OrNull()?.takeViewBack(Owner);
        if (eye.IsAlive())
        {
            Scene.Destroy(eye.Object);
        }

        if (wasFirstPerson)
        {
            rig.OrNull()?.changeCameraToThirdOrFirstView(true);
        }

        (player, speaker, speakerBody, eye) = (null, null, null, null);
    }

    private void watch(SceneObject somebody)
    {
        if (somebody.Get<health>() is { } life)
        {
            watched.Add(new watchedLife(life));
        }
    }

    private void face(Transform body, Transform other)
    {
        Vector3 way = (other.Position - body.Position).OnPlane(body.Up);
        if (way.Length() > 0.05f)
        {
            body.Rotation = Rotation.RotateTowards(body.Rotation, Rotation.Look(way.Normalized(), body.Up), DegreesASecond * Time.Delta);
        }
    }

    /// <summary>From beside them, on the listener's side, as far away as both need to be seen.</summary>
    private void place(float part)
    {
        if (part < 1f)
        {
            eye!.SetPose(seenFrom.Position, seenFrom.Rotation);
        }

        Camera? camera = rig.OrNull()?.mainCamera;
        Vector3 mine = headOf(player!.Transform), other = headOf(speakerBody!), up = player.Transform.Up;
        Vector3 middle = (mine + other) * 0.5f, across = (other - mine).OnPlane(up);
        float apart = MathF.Max(across.Length(), 0.3f);
        across = across.Length() > 0.05f ? across.Normalized() : player.Transform.Forward;
        Vector3 aside = Vector3.Cross(up, across);
        float tangent = MathF.Tan((camera?.FieldOfView ?? 60f) * 0.5f * Maths.DegreesToRadians);
        float away = MathF.Max(NearestEye, ((apart * 0.5f) + RoomBesideHeads) / (tangent * MathF.Min(camera?.Aspect ?? 1.7f, 1.7f)));
        Vector3 towardListener = across * (speakerTalks ? -apart : apart) * 0.36f;
        side = side == 0f ? chooseSide(middle, aside * away, towardListener, camera) : side;
        Vector3 way = (aside * side * away) + towardListener + (up * 0.12f);

        // From beside their bodies, which touch when he ran into her: else the picture would stick between them.
        Vector3 outwards = way.Normalized();
        LayerMask walls = ~(~layerOfWalls | LayerMask.Of(player.Object.Layer));
        if (Physics.Look(middle + (outwards * BodyRadius), outwards, out RayHit wall, way.Length() + 0.2f - BodyRadius, walls))
        {
            way = outwards * MathF.Max(wall.Distance + BodyRadius - 0.2f, 0.3f);
        }

        Vector3 target = middle - (up * LookBelowHeads);
        eye!.Position = Maths.Lerp(eye.Position, middle + way, part);
        Vector3 look = target - eye.Position;
        look = raise(raise(look, mine + (up * TopOfHead), up, tangent), other + (up * TopOfHead), up, tangent);
        eye.Rotation = Rotation.Lerp(eye.Rotation, Rotation.Look(look, up), part);
        seenFrom = Ground.Of(player.Object).Mark(eye);

        // Signs and posts before them fade, and so does a friend who comes to listen.
        if (rig is { } shown)
        {
            (shown.loan.subject, shown.loan.partner) = (middle, speakerBody!.Object);
        }
    }

    /// <summary>Looks up so far that this is in the picture: somebody tall beside a child would stand there without his head.</summary>
    private Vector3 raise(Vector3 look, Vector3 head, Vector3 up, float tangent)
    {
        Vector3 ahead = look.OnPlane(up).Normalized(), way = head - eye!.Position;
        float highest = MathF.Atan2(Vector3.Dot(way, up), MathF.Max(Vector3.Dot(way, ahead), 0.1f));
        float least = highest - MathF.Atan(tangent * UpperEdge), now = MathF.Atan2(Vector3.Dot(look, up), Vector3.Dot(look, ahead));
        return now >= least ? look : (ahead * MathF.Cos(least)) + (up * MathF.Sin(least));
    }

    /// <summary>Where the picture comes from already, unless a wall, a car or somebody else hides more of them there.</summary>
    private float chooseSide(Vector3 middle, Vector3 aside, Vector3 towardListener, Camera? camera)
    {
        float near = camera.IsAlive() && Vector3.Dot(camera.Transform.Position - middle, aside) < 0f ? -1f : 1f;
        return countHidden(near) <= countHidden(-near) ? near : -near;

        int countHidden(float direction)
        {
            Vector3 way = (aside * direction) + towardListener;
            Vector3 from = middle + way, hips = middle - (player!.Transform.Up * HeadToHip);
            return (isCut(middle) ? BehindWall : 0) + (isCut(hips) ? 1 : 0)
                + countHiddenOf(player.Transform, from) + countHiddenOf(speakerBody!, from);

            // What is as low as a bonnet would still fill the lower half of the picture.
            bool isCut(Vector3 start) =>
                Physics.LookWide(start, BodyRadius, way.Normalized(), out _, way.Length(), layerOfWalls);
        }
    }

    /// <summary>His face counts as much as the rest of him that is over the window.</summary>
    private int countHiddenOf(Transform body, Vector3 from)
    {
        Vector3 head = headOf(body);
        return (isHidden(head) ? 1 : 0) + (isHidden(head - (body.Up * HeadToHip)) ? 1 : 0);

        bool isHidden(Vector3 place) =>
            Physics.LookPast(body, place, from - place, out _, Vector3.Distance(place, from), layerOfWalls);
    }

    private static Transform? headBone(SceneObject body) => body.Get<Animator>()?.Bone(HumanBone.Head);

    private static Vector3 headOf(Transform body) => headBone(body.Object)?.Position ?? (body.Position + (body.Up * 1.6f));
}
