namespace Tarnwick.Game;

/// <summary>
/// Shows the player's picture from elsewhere for a while, such as from behind a vehicle. The camera itself stays with its rig, so whoever
/// borrowed the view may be destroyed at any moment: the picture then glides home.
/// </summary>
public sealed class cameraLoan : ComponentPart<playerCamera>
{
    /// <summary>Metres: whoever gets in is put on his seat, and his rig with him. The picture begins where it was.</summary>
    private const float FarthestSeat = 5f;

    private readonly viewGlide glide = new(usualSeconds: 0.5f);
    private Component? borrower;
    private Transform? viewpoint;
    private float speed;
    private float turnSpeed;

    /// <summary>The level's view of a player who is busy elsewhere: it can't show what he does there.</summary>
    private lockedCameraSystem.cameraAxis? viewLeft;
    private (Vector3 Position, Quaternion Rotation) shown;

    /// <summary>
    /// What the borrower shows, if anything may stand before it: crowns and signs fade there as before the player himself.
    /// </summary>
    internal Vector3? subject { get; set; }

    /// <summary>Whom it shows there beside the player. All others fade who stand before the two.</summary>
    internal SceneObject? partner { get; set; }

    /// <summary>
    /// The picture comes from elsewhere now. A locked view of the level goes before any other, unless the player is busy far from it.
    /// </summary>
    internal bool isAway { get; private set; }

    /// <summary>The vehicle that shows him his picture.</summary>
    internal vehicleCameraController? ride => borrower.OrNull() as vehicleCameraController;

    /// <summary>Somebody shows the picture, or it is still on its way home.</summary>
    public bool isViewLent => isAway || !glide.isDone;

    /// <summary>The picture shows what can be seen from there, until the borrower gives it back or is gone.</summary>
    /// <param name="who">Who will give it back.</param>
    /// <param name="from">Where the eye is, along its z axis.</param>
    /// <param name="atOnce">Doesn't glide there.</param>
    /// <param name="waySpeed">Metres a second on the way there; 0 takes the usual time.</param>
    /// <param name="lookSpeed">Turns a second; 0 turns along with the way.</param>
    /// <param name="isFarAway">The player steers something from where he stands.</param>
    public void lendView(
        Component who, Transform from, bool atOnce = false, float waySpeed = 0f, float lookSpeed = 0f, bool isFarAway = false)
    {
        (subject, partner) = (null, null);
        viewLeft = isFarAway ? Owner.lockedView.previousLockedCameraAxisInfo : null;
        (speed, turnSpeed) = (waySpeed, lookSpeed);
        borrower = who;
        viewpoint = from;
        if (atOnce)
        {
            isAway = true;
            glide.finish();
        }
    }

    /// <param name="waySpeed">Metres a second on the way home; 0 takes the usual time.</param>
    public void takeViewBack(Component who, float waySpeed = 0f)
    {
        if (borrower == who)
        {
            (speed, turnSpeed) = (waySpeed, 0f);
            borrower = null;
            viewpoint = null;
            (subject, partner) = (null, null);
        }
    }

    /// <summary>After everything that moves the rig.</summary>
    internal void show(float deltaTime)
    {
        Transform camera = Owner.mainCamera!.Transform;
        if (!camera.Parent.IsAlive())
        {
            // It has fallen off somebody who died.
            isAway = false;
            glide.finish();
            return;
        }

        bool isWanted = borrower.IsAlive() && borrower.IsRunning && viewpoint.IsAlive()
            && (Owner.modes.isCameraTypeFree() || (viewLeft != null && viewLeft == Owner.lockedView.previousLockedCameraAxisInfo));
        if (isWanted != isAway)
        {
            (Vector3 Position, Quaternion Rotation) from = isViewLent ? shown : poseOf(camera);
            from.Position = Vector3.Distance(shown.Position, from.Position) < FarthestSeat ? shown.Position : from.Position;
            isAway = isWanted;
            glide.begin(from, poseOf(isAway ? viewpoint! : camera.Parent), speed, turnSpeed);
        }

        if (isViewLent)
        {
            (camera.Position, camera.Rotation) = glide.approach(poseOf(isAway ? viewpoint! : camera.Parent), deltaTime);
            if (!isViewLent)
            {
                camera.LocalPosition = Vector3.Zero;
                camera.LocalRotation = Quaternion.Identity;
            }
        }

        shown = poseOf(camera);
    }

    private static (Vector3 Position, Quaternion Rotation) poseOf(Transform place) => (place.Position, place.Rotation);
}
