namespace Tarnwick.Game;

/// <summary>
/// Keeps the line from the eye to the character's chest, or to the vehicle that he is in, free: signs, crowns, poles and guards that cut it
/// fade away. What is thick and solid the camera avoids by itself.
/// </summary>
public sealed class cameraSight : ComponentPart<playerCamera>
{
    /// <summary>Posts and trunks up to here don't push the camera about.</summary>
    private const float Slim = 0.4f;

    /// <summary>From behind a vehicle, which is further away, old trees are slim, too.</summary>
    private const float SlimFromVehicle = 0.7f;

    /// <summary>Nor does furniture: pedestals, crates and barrels.</summary>
    private const float FurnitureWidth = 1.33f;
    private const float FurnitureHeight = 2.03f;

    /// <summary>Things fade before the camera is in them.</summary>
    private const float BehindTheEye = 0.4f;
    private const float VeilDistance = 1.6f;

    /// <summary>Broad boards fill as much of the picture from further away, by their breadth and at most from here.</summary>
    private const float VeilByBreadth = 1.5f;
    private const float BroadVeilDistance = 2.2f;

    /// <summary>Whole landscapes and houses have boxes that say nothing about what stands where.</summary>
    private const float LargestThing = 8f;

    /// <summary>Of the width and height of the picture: what is seen there before the vehicle covers a large part of it.</summary>
    private static readonly float[] BesideVehicles = [0.25f, 0.36f, 0.64f, 0.75f];
    private const float BelowVehicles = 0.3f;

    /// <summary>Of the way to the vehicle: what stands right beside that hides nothing of it.</summary>
    private const float Near = 0.7f;

    /// <summary>Metres: what is larger may be a wall, which stays.</summary>
    private const float LargestSolid = 4.5f;

    /// <summary>Up to this girth it has no corners that would hide anybody.</summary>
    private const float RoundThing = 1.2f;

    /// <summary>Cubic metres of a crown; boards and bushes have less.</summary>
    private const float Bulky = 5f;

    /// <summary>Metres beside the line of view, at the distance of a veil: a crown that reaches there fills half of the picture.</summary>
    private const float HalfThePicture = 0.8f;

    /// <summary>Of the part of the figure that is kept in sight.</summary>
    private const float HalfWidth = 0.12f;

    /// <summary>
    /// Metres from the middle of a vehicle to the sides that are kept in sight, too: a crown may hide all but its middle.
    /// </summary>
    private const float HalfVehicle = 1f;

    /// <summary>Metres round somebody, and round a vehicle, in which what stands before them opens.</summary>
    private const float RoundSomebody = 1.3f;
    private const float RoundVehicle = 3.5f;

    /// <summary>Of those who stand between, in metres: half of the width that they and their arms need, and how tall they are.</summary>
    private const float HalfBody = 0.5f;
    private const float BodyHeight = 1.9f;

    /// <summary>Metres over somebody's feet, from where one looks past him on whom he stands before.</summary>
    private const float OverHead = 2.3f;

    /// <summary>Metres before the eye up to which somebody fills the picture, though he stands beside the line.</summary>
    private const float CloseUp = 1.3f;

    /// <summary>Metres from his head down to his knees; whoever crawls has them so far above the ground.</summary>
    private const float ToTheKnees = 1f;
    private const float Shin = 0.4f;

    private const float BeforeTheChest = 0.4f;
    private const float BelowTheEye = 1f;

    /// <summary>Metres round the place right before the eye in which also what is beside the line fills the picture.</summary>
    private const float RightBefore = 0.5f;

    /// <summary>Metres: a cable so near the eye, however thin and long, is a beam across the picture.</summary>
    private const float BesideTheEye = 0.35f;
    private const float CableWidth = 0.12f;

    /// <summary>
    /// Metres: beams, rails and branches up to this girth are, however long, bars across the picture from so many times their girth.
    /// </summary>
    private const float BeamWidth = 0.55f;
    private const float FarthestBar = 8f;

    /// <summary>Metres: solid ones up to here don't push the camera about, if they are so far above his neck.</summary>
    private const float SlimBeam = 0.25f;
    private const float OverHisHead = 0.3f;

    /// <summary>Metres above the middle of the picture for each metre ahead: it is a little higher than that.</summary>
    private const float SeenUpTo = 0.8f;

    /// <summary>Metres to whoever sits right before somebody else on one saddle.</summary>
    private const float BeforeTheEye = 0.9f;

    /// <summary>Metres before the eye: up to here somebody is as faint as things, and from there on as plain as he gets.</summary>
    private const float FillsPicture = 1f;
    private const float StandsApart = 1.8f;

    /// <summary>Metres from its place: a device that it comes back from doesn't turn to glass behind it.</summary>
    private const float OnItsWay = 0.3f;

    /// <summary>Seconds for which the same things are near, and the metres by which others come nearer meanwhile.</summary>
    private const float Glance = 0.2f;
    private const float GlanceMargin = 3f;

    private readonly List<MeshRenderer> around = [];
    private readonly List<SkinnedRenderer> figures = [];
    private readonly List<Renderer> clothes = [];

    private Vector3 lookedFrom;
    private double lookedAt = double.NegativeInfinity;

    /// <summary>Devices take it to their screens, which must not fade before somebody who turns his back to them.</summary>
    private bool isCameraHome => Owner.mainCamera!.Transform is var camera && camera.IsAtOrBelow(Owner.Transform)
        && (Owner.loan.isViewLent || camera.LocalPosition.Length() < OnItsWay);

    private bool seesHimself => Owner.showsCharacter && !Owner.firstPersonActive && !Owner.usedByAI;

    /// <summary>The picture comes from behind him, where a player sees himself if there is room.</summary>
    internal bool isFromBehindHim => seesHimself && isCameraHome && !Owner.loan.isViewLent;

    /// <summary>
    /// What fades rather than keep the camera near: whatever is narrow to all sides of who stands on that ground, however high it is,
    /// such as a post or a trunk, and wider things that don't reach up to a ceiling.
    /// </summary>
    internal static bool givesWay(Collider collider, Vector3 up, bool isFromVehicle = false)
    {
        Vector3 size = collider.Bounds.Size, upright = Vector3.Abs(up);
        Vector3 height = new(upright.X > 0.7f ? size.X : 0f, upright.Y > 0.7f ? size.Y : 0f, upright.Z > 0.7f ? size.Z : 0f);
        Vector3 width = size - height;
        float widest = MathF.Max(width.X, MathF.Max(width.Y, width.Z));
        return widest <= (isFromVehicle ? SlimFromVehicle : Slim) || (widest <= FurnitureWidth && height.Length() <= FurnitureHeight);
    }

    /// <summary>Nor do gates, which he walks below, as long as their beam is over his head.</summary>
    internal bool givesWay(Collider collider) => givesWay(collider, Transform.Up, Owner.loan.isAway)
        || (!Owner.loan.isAway && collider.Object.Get<MeshRenderer>() is { } beam && measureGirth(beam).Girth <= SlimBeam
            && Vector3.Dot(collider.Bounds.Centre - Owner.pivotCameraTransform!.Position, Transform.Up) > OverHisHead);

    /// <summary>Vehicles fade whole, however large they are, before whoever stands beside them.</summary>
    internal static SceneObject? vehicleOf(SceneObject part) =>
        part.GetInParents<Rigidbody>() is { Object: { Tag: "vehicle" } vehicle } ? vehicle : null;

    internal void keepFree()
    {
        sightFades fades = Scene.SingleOfLevel<sightFades>();
        Owner.mainCamera!.Subject = null;
        if (findSubject() is { } chest && !Owner.usedByAI && isCameraHome)
        {
            Vector3 eye = Owner.mainCamera!.Transform.Position;
            Vector3 start = eye + ((eye - chest).Normalized() * BehindTheEye);
            Owner.mainCamera.Subject = (chest, Owner.loan.isAway ? RoundVehicle : RoundSomebody);
            lookAround(eye);
            hideThings(fades, eye, chest, isHeSeen: true);

            // With a driver his whole car would fade. At the wheel, guests sit before the eye.
            bool seesPeople = !Owner.loan.isAway || Owner.loan.partner.IsAlive();
            foreach (SkinnedRenderer figure in figures)
            {
                if (seesPeople && figure.IsRunning && figure.Object.GetInParents<Rigidbody>() is { Object.Tag: not "vehicle" } body
                    && body.Object != Owner.playerControllerGameObject && body.Object != Owner.loan.partner
                    && isBetween(body, start, chest))
                {
                    hide(body, fades, restOf(body, eye));
                    Owner.hiddenFoes.show(body.Object, figure);
                }
            }

            for (int i = 0; i < Scene.Interface.Canvases.Count; i++)
            {
                Canvas canvas = Scene.Interface.Canvases[i];
                if (canvas.Mode == CanvasMode.World && hides(canvas.Transform, boxOf(canvas), eye, chest))
                {
                    hideWhole(canvas, fades, chest);
                }
            }
        }

        else if (isFromBehindHim)
        {
            // He is gone from his picture, and nothing else may fill it.
            Vector3 eye = Owner.mainCamera!.Transform.Position;
            lookAround(eye);
            hideThings(fades, eye, Owner.pivotCameraTransform!.Position, isHeSeen: false);
        }

        if (Owner.figure.opacity < 1f && isFromBehindHim && Owner.playerControllerManager?.mainRigidbody is { } self)
        {
            hide(self, fades, Owner.figure.opacity);
        }

        // From behind the vehicle he sees himself.
        if (Owner.loan is { isAway: true, subject: null } && !Owner.usedByAI)
        {
            seePastTheDriver(fades);
            seeOutOfCrowns(fades);
        }

        fades.advance(Time, Scene.Animation.Delta);
        Owner.hiddenFoes.follow();
    }

    private void hideThings(sightFades fades, Vector3 eye, Vector3 chest, bool isHeSeen)
    {
        if (isHeSeen && !Owner.loan.isAway && findRim(eye) is { } rim)
        {
            hideWhole(rim, fades, chest, opens: true);
        }

        if (isHeSeen && Owner.loan.ride != null)
        {
            foreach (float across in BesideVehicles)
            {
                hideSolid(new Vector2(across, BelowVehicles), fades, chest);
            }
        }

        SceneObject? hiddenVehicle = isHeSeen && !Owner.loan.isAway ? findVehicle(eye, chest) : null;
        if (hiddenVehicle != null)
        {
            hideVehicle(hiddenVehicle, fades);
        }

        foreach (MeshRenderer thing in around)
        {
            if (thing.IsRunning && isCable(thing, eye, BesideTheEye))
            {
                fades.hide(thing, Time.Now, 0f, Owner.mainCamera!);
                continue;
            }

            if (!thing.IsRunning || !isNear(thing.Transform, eye, LargestThing) || thing.Mesh is not { } mesh)
            {
                continue;
            }

            bool isInTheWay = isHeSeen && hides(thing.Transform, mesh.Bounds, eye, chest, mesh);
            bool fillsASide = isHeSeen && !isInTheWay && !Owner.loan.isAway && isBulky(thing) && isCloseBeside(thing, mesh);
            bool isClose = isRightBefore(thing.Transform, mesh.Bounds, wholeThing.Small) || isBar(thing, mesh);
            if ((!isInTheWay && !fillsASide && !isClose) || thing.IsClear)
            {
                continue;
            }

            if (!Owner.loan.isAway && vehicleOf(thing.Object) is { } vehicle)
            {
                if (vehicle != hiddenVehicle && isRightBefore(thing.Transform, mesh.Bounds, LargestThing))
                {
                    hideVehicle(vehicle, fades);
                    hiddenVehicle = vehicle;
                }
            }
            else if (isPassable(thing.Object))
            {
                hideWhole(thing, fades, chest, opens: isBulky(thing) && !fillsASide);
            }
        }
    }

    /// <summary>
    /// The camera keeps only the middle of a vehicle in sight by itself: a tent or a rock beside it would hide the rest, and half of the
    /// picture.
    /// </summary>
    private void hideSolid(Vector2 place, sightFades fades, Vector3 chest)
    {
        Camera camera = Owner.mainCamera!;
        Vector3 eye = camera.Transform.Position, beside = camera.FromViewport(new Vector3(place, Vector3.Distance(eye, chest) * Near));
        if (Physics.LookBetween(eye, beside, out RayHit hit, Owner.settings.layer) && hit.Object.Get<MeshRenderer>() is { } thing
            && thing.Bounds.Size is var size && MathF.Max(size.X, MathF.Max(size.Y, size.Z)) < LargestSolid
            && thing.Object.GetInParents<Family>() == null)
        {
            hideWhole(thing, fades, chest);
        }
    }

    /// <summary>
    /// Over a low roof, or a pipe that he has just left, the camera sees his head, while that roof right before it hides the rest of him.
    /// </summary>
    private MeshRenderer? findRim(Vector3 eye)
    {
        Vector3 head = Owner.pivotCameraTransform!.Position, up = Transform.Up;
        float height = Vector3.Dot(head - Owner.playerControllerGameObject!.Transform.Position, up);
        Vector3 knees = head - (up * MathF.Min(ToTheKnees, height - Shin));
        return Physics.LookBetween(eye, knees, out RayHit hit, Owner.settings.layer) && hit.Object.Get<MeshRenderer>() is { } rim
            && (hit.Distance < Vector3.Distance(eye, knees) * 0.5f || rim.Bounds.DistanceSquared(eye) < BelowTheEye * BelowTheEye)
            && rim.Bounds.Size is var size && MathF.Max(size.X, size.Z) < LargestThing ? rim : null;
    }

    /// <summary>Its boxes hold much air, and whoever leans on it from this side sees it behind him.</summary>
    private SceneObject? findVehicle(Vector3 eye, Vector3 chest)
    {
        Vector3 way = chest - eye;
        float length = way.Length() - BeforeTheChest;
        return length > 0f && Physics.LookWide(eye, HalfWidth, way.Normalized(), out RayHit hit, length, Owner.settings.layer)
            ? vehicleOf(hit.Object) : null;
    }

    private void hideVehicle(SceneObject vehicle, sightFades fades)
    {
        foreach (MeshRenderer part in around)
        {
            if (part.IsRunning && vehicleOf(part.Object) == vehicle)
            {
                fades.hide(part, Time.Now, sightFades.Vehicle, Owner.mainCamera!, opens: true);
            }
        }

        foreach (SkinnedRenderer rider in figures)
        {
            if (rider.IsRunning && rider.Object.GetInParents<playerController>()?.getCurrentVehicle() == vehicle)
            {
                fades.hide(rider, Time.Now, sightFades.Vehicle, Owner.mainCamera!, opens: true);
            }
        }
    }

    /// <summary>Whoever rides behind somebody and looks out of his own eyes would see nothing but a back.</summary>
    private void seePastTheDriver(sightFades fades)
    {
        Vector3 eye = Owner.mainCamera!.Transform.Position;
        lookAround(eye);
        SkinnedRenderer? own = null;
        foreach (SkinnedRenderer figure in figures)
        {
            own = figure.IsAlive() && figure.EyesInBone == Owner.mainCamera ? figure : own;
        }

        foreach (SkinnedRenderer figure in figures)
        {
            if (own != null && figure != own && figure.IsRunning)
            {
                Vector3 way = (figure.Bounds.Centre - eye).OnPlane(own.Transform.Up);
                if (way.Length() < BeforeTheEye && Vector3.Dot(way.Normalized(), own.Transform.Forward) > 0.8f)
                {
                    fades.hide(figure, Time.Now, sightFades.Thing, Owner.mainCamera!);
                }
            }
        }
    }

    /// <summary>A trunk stops a car when its crown already fills the windscreen: nobody would see where he backs out to.</summary>
    private void seeOutOfCrowns(sightFades fades)
    {
        Transform eye = Owner.mainCamera!.Transform;
        foreach (MeshRenderer crown in around)
        {
            if (crown.IsRunning && isBulky(crown) && crown.Mesh is { } mesh && crown.Object.Get<Collider>() == null
                && cuts(crown.Transform, mesh.Bounds, eye.Position, eye.Position + (eye.Forward * VeilDistance))
                && crown.Object.GetInParents<Rigidbody>() == null && isPassable(crown.Object))
            {
                fades.hide(crown, Time.Now, sightFades.Thing, Owner.mainCamera!, opens: true);
            }
        }
    }

    private Vector3? findSubject() => Owner.loan switch
    {
        { isAway: true } loan => loan.subject,
        { isViewLent: true } => null,
        // Where he doesn't see himself, nobody stands before him: whoever strikes there is all there is to see.
        _ => seesHimself && !Owner.figure.isShade
            ? Owner.pivotCameraTransform!.Position - (Transform.Up * 0.3f) : null,
    };

    /// <summary>A level has thousands of things, and hardly any is near.</summary>
    private void lookAround(Vector3 eye)
    {
        if (!Scene.Animation.IsSettling && Math.Abs(Time.Now - lookedAt) < Glance && Vector3.Distance(eye, lookedFrom) < GlanceMargin)
        {
            return;
        }

        (lookedAt, lookedFrom) = (Time.Now, eye);
        around.Clear();
        figures.Clear();
        IReadOnlyList<Renderer> all = Scene.Rendering.Renderers;
        for (int i = 0; i < all.Count; i++)
        {
            Renderer seen = all[i];
            bool isNearby = isNear(seen.Transform, eye, LargestThing + GlanceMargin);
            if (seen is MeshRenderer thing && (isNearby || isCable(thing, eye, BesideTheEye + GlanceMargin)))
            {
                around.Add(thing);
            }
            else if (isNearby && seen is SkinnedRenderer figure)
            {
                figures.Add(figure);
            }
        }
    }

    private bool isBetween(Rigidbody body, Vector3 from, Vector3 to)
    {
        Vector3 up = Physics.UpOf(body.Object), foot = body.Transform.Position, way = to - from, level = way.OnPlane(up);
        float share = Maths.Clamp01(Vector3.Dot(foot - from, level) / MathF.Max(level.LengthSquared(), 0.001f));
        Vector3 gap = from + (way * share) - foot;
        Vector3 away = (foot - from).OnPlane(up);
        bool isCloseUp = away.Length() < CloseUp + BehindTheEye && Vector3.Dot(away, level) > 0f && Vector3.Dot(from - foot, up) < OverHead;
        return Vector3.Dot(gap, up) is var height and > 0f && (isCloseUp || (height < BodyHeight && gap.OnPlane(up).Length() < HalfBody));
    }

    /// <summary>
    /// With the crown of a small tree go its trunk and its pot, and with a post its board and the words on it. The nearest part tells how
    /// much is left of them all.
    /// </summary>
    /// <param name="part">It is in the way.</param>
    /// <param name="fades">Where it is told.</param>
    /// <param name="subject">Whom it hides.</param>
    /// <param name="opens">A tree opens and stays a tree; of a whole board, what is left would have no words.</param>
    private void hideWhole(Component part, sightFades fades, Vector3 subject, bool opens = false)
    {
        List<Component> whole = Owner.whole.gather(part, subject);
        float least = sightFades.Thing;
        foreach (Component each in whole)
        {
            // Of a roof that opens something stays.
            bool isRoof = opens && each.Object.Get<Collider>() != null;
            least = isRoof ? least : MathF.Min(least, restOf(each));
        }

        foreach (Component each in whole)
        {
            fades.hide(each is Canvas ? each.Object.Get<Element>()! : each, Time.Now, least, Owner.mainCamera!, opens);
        }
    }

    internal static bool isBulky(MeshRenderer thing) => thing.Bounds.Size is var size && size.X * size.Y * size.Z > Bulky;

    /// <summary>The less of the picture he fills, the more is left of him: one wants to see who strikes.</summary>
    private float restOf(Rigidbody body, Vector3 eye)
    {
        float distance = (eye - body.Transform.Position).OnPlane(Transform.Up).Length();
        return Maths.Lerp(sightFades.Thing, sightFades.Somebody, Maths.Clamp01((distance - FillsPicture) / (StandsApart - FillsPicture)));
    }

    private void hide(Rigidbody body, sightFades fades, float least)
    {
        clothes.Clear();
        body.Object.GetInChildren(clothes);
        foreach (Renderer part in clothes)
        {
            if (part is MeshRenderer or SkinnedRenderer)
            {
                fades.hide(part, Time.Now, least, Owner.mainCamera!);
            }
        }
    }

    /// <summary>One that is so near, though its middle may be far away.</summary>
    private static bool isCable(MeshRenderer thing, Vector3 eye, float distance) =>
        thing.Mesh is { } mesh && measureGirth(thing) is var (girth, length) && girth < CableWidth && length >= CableWidth
        && distanceTo(thing.Transform, mesh.Bounds, eye) < distance;

    /// <summary>Whoever walks below a gate's beam has it before his eye, until that is past.</summary>
    private bool isBar(MeshRenderer thing, Mesh mesh)
    {
        (float girth, float length) = measureGirth(thing);
        if (girth > BeamWidth || length < girth * 4f)
        {
            return false;
        }

        float reach = MathF.Min(girth * FarthestBar, BroadVeilDistance);
        Transform eye = Owner.mainCamera!.Transform;
        Vector3 place = eye.Position + (eye.Forward * reach * 0.4f), nearest = nearestOf(thing.Transform, mesh.Bounds, place);
        Vector3 seen = eye.ToLocalPoint(nearest);
        return Vector3.Distance(nearest, place) < reach * 0.6f && MathF.Abs(seen.Y) < (MathF.Max(seen.Z, 0f) * SeenUpTo) + girth;
    }

    /// <summary>Metres across the thing's longest side, and along it.</summary>
    private static (float Girth, float Length) measureGirth(MeshRenderer thing)
    {
        Vector3 size = (thing.Mesh?.Bounds.Size ?? Vector3.One) * thing.Transform.Scale;
        float length = MathF.Max(size.X, MathF.Max(size.Y, size.Z)), least = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        return (size.X + size.Y + size.Z - length - least, length);
    }

    /// <summary>Metres to a box that turns with its object.</summary>
    private static float distanceTo(Transform thing, Bounds box, Vector3 place) => Vector3.Distance(nearestOf(thing, box, place), place);

    private static Vector3 nearestOf(Transform thing, Bounds box, Vector3 place) =>
        thing.ToWorldPoint(Vector3.Clamp(thing.ToLocalPoint(place), box.Min, box.Max));

    internal static bool isNear(Transform thing, Vector3 eye, float distance) =>
        Vector3.DistanceSquared(thing.Position, eye) < distance * distance;

    /// <summary>From so near, even a faded board or crown would be a veil over half of the picture.</summary>
    private float restOf(Component part)
    {
        Vector3 eye = Owner.mainCamera!.Transform.Position;
        Bounds box = boxOf(part);
        Vector3 size = box.Size * part.Transform.Scale;
        float veil = Math.Clamp(MathF.Max(size.X, size.Z) * VeilByBreadth, VeilDistance, BroadVeilDistance);
        return distanceTo(part.Transform, box, eye) < veil ? 0f : sightFades.Thing;
    }

    /// <summary>Of a renderer or a canvas, as it turns with its object.</summary>
    private static Bounds boxOf(Component part) => part switch
    {
        MeshRenderer { Mesh: { } mesh } => mesh.Bounds,
        Canvas { ReferenceSize: var size } => new Bounds(new Vector3(size * -0.5f, -0.01f), new Vector3(size * 0.5f, 0.01f)),
        _ => default,
    };

    private bool hides(Transform thing, Bounds box, Vector3 eye, Vector3 middle, Mesh? shape = null)
    {
        Vector3 side = Owner.loan.isAway ? Owner.mainCamera!.Transform.Right * HalfVehicle : Vector3.Zero;
        return cuts(thing, box, eye + ((eye - middle).Normalized() * BehindTheEye), middle, shape)
            || (side != Vector3.Zero && (cuts(thing, box, eye, middle - side, shape) || cuts(thing, box, eye, middle + side, shape)));
    }

    /// <summary>A crown, that is: the camera keeps away from what is solid by itself.</summary>
    private bool isCloseBeside(MeshRenderer thing, Mesh mesh)
    {
        Transform eye = Owner.mainCamera!.Transform;
        Vector3 ahead = eye.Position + (eye.Forward * VeilDistance), aside = eye.Right * HalfThePicture;
        return isAt(ahead - aside) || isAt(ahead + aside);

        bool isAt(Vector3 place) => cuts(thing.Transform, mesh.Bounds, eye.Position, place, mesh)
            && !Physics.LookBetween(eye.Position, place, out _, Owner.settings.layer);
    }

    private bool isRightBefore(Transform thing, Bounds box, float largest)
    {
        Transform eye = Owner.mainCamera!.Transform;
        Vector3 place = eye.Position + (eye.Forward * RightBefore);
        return isNear(thing, place, largest + RightBefore)
            && box.Size * thing.Scale is var size && MathF.Max(size.X, MathF.Max(size.Y, size.Z)) < largest
            && distanceTo(thing, box, place) < RightBefore;
    }

    /// <summary>
    /// Whether a line goes through a box that turns with its object. Past the corners of what is round one sees.
    /// </summary>
    private static bool cuts(Transform thing, Bounds box, Vector3 from, Vector3 to, Mesh? shape = null)
    {
        Vector3 scale = thing.Scale;
        if (MathF.Max((box.Size * scale).X, (box.Size * scale).Z) > LargestThing)
        {
            return false;
        }

        Vector3 margin = new Vector3(HalfWidth) / Vector3.Max(Vector3.Abs(scale), new Vector3(0.001f));
        box = new Bounds(box.Min - margin, box.Max + margin);
        Vector3 start = thing.ToLocalPoint(from), way = thing.ToLocalPoint(to) - start;
        float enter = 0f, leave = 1f;
        for (int axis = 0; axis < 3; axis++)
        {
            float near = (box.Min[axis] - start[axis]) / way[axis], far = (box.Max[axis] - start[axis]) / way[axis];
            enter = MathF.Max(enter, MathF.Min(near, far));
            leave = MathF.Min(leave, MathF.Max(near, far));
        }

        if (enter > leave || shape == null || shape.MeasureGirth() is not (< RoundThing and var girth))
        {
            return enter <= leave;
        }

        Vector3 half = box.Size * 0.5f, place = (start - box.Centre) / half, step = way / half;
        Vector2 level = new(place.X, place.Z), across = new(step.X, step.Z);
        float nearest = -Vector2.Dot(level, across) / MathF.Max(across.LengthSquared(), 1e-6f);
        return (level + (across * Math.Clamp(nearest, enter, leave))).Length() < girth;
    }

    /// <summary>
    /// What the camera keeps in front of only seems to be in the way, such as the air over a ramp. Nobody's own things fade.
    /// </summary>
    internal bool isPassable(SceneObject thing) =>
        (thing.Get<Collider>() is not { } collider || !Owner.settings.layer.Contains(thing.Layer)
            || givesWay(collider))
        && thing.GetInParents<Family>() == null && !heldThing.isInHands(thing);
}
