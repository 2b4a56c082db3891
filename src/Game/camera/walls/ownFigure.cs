namespace Tarnwick.Game;

/// <summary>
/// From right behind his head the character would fill his own picture. While the camera only goes past there he is a shade, and where it
/// has no other room he is left out.
/// </summary>
public sealed class ownFigure : ComponentPart<playerCamera>
{
    /// <summary>Metres: from nearer his back fills the picture, or his face.</summary>
    private const float NearestToNeck = 0.65f;
    private const float NearestToHead = 0.45f;

    /// <summary>Metres farther, before he comes back. On this way he turns into a shade.</summary>
    private const float ComesBack = 0.15f;

    /// <summary>Metres from the joint of his head up to its middle, and from there to all sides.</summary>
    private const float SkullHeight = 0.1f;
    private const float SkullRadius = 0.22f;

    /// <summary>So much of him is left to see while the camera goes past his head.</summary>
    private const float Shade = 0.35f;
    private const float SecondsToFade = 0.15f;

    /// <summary>Parts of the way from the middle of the picture to its side, and down. Farther out, he is a sleeve without head.</summary>
    private const float WellInPicture = 0.8f;
    private const float LeavesPicture = 0.95f;

    /// <summary>The part of the way to his head that counts in a second: his steps don't shake the picture.</summary>
    private const float Steadiness = 5f;

    /// <summary>Whoever crouches holds his head before him, wherever the player looks.</summary>
    private Vector3 lean;

    /// <summary>The camera is too near, or he is at the picture's border: if he is seen at all, then as a shade.</summary>
    internal bool isShade { get; private set; }

    /// <summary>He isn't in his own picture at all, and won't be in a moment.</summary>
    internal bool isHidden { get; private set; }

    /// <summary>How much of him his own picture shows.</summary>
    internal float opacity { get; private set; } = 1f;

    internal Vector3 head => neck + lean;

    /// <summary>Round which the camera turns.</summary>
    private Vector3 neck => Owner.pivotCameraTransform!.Position;

    internal void follow(float deltaTime)
    {
        Transform? head = Owner.views.crouching ? Owner.playerControllerManager?.head.OrNull() : null;
        lean = Maths.Lerp(lean, head == null ? Vector3.Zero : head.Position - neck, pace.glide(Steadiness, deltaTime));
    }

    internal void check()
    {
        Transform camera = Owner.mainCameraTransform!;
        float room = MathF.Min(
            Vector3.Distance(camera.Position, neck) - NearestToNeck, Vector3.Distance(camera.Position, head) - NearestToHead);
        isShade = !Owner.firstPersonActive
            && (room < (isShade ? ComesBack : 0f) || (isCutOff(camera.ToLocalPoint(head)) && !Owner.modes.dead));
        float wanted = isShade ? Shade * wholenessFrom(camera.Position) : Maths.Lerp(Shade, 1f, Maths.Clamp01(room / ComesBack));
        opacity = Owner.firstPersonActive ? 1f : Maths.MoveTowards(opacity, wanted, Owner.follow.glideTime / SecondsToFade);
        show(!isShade || Owner.orbit.hasPlace);
    }

    /// <summary>The picture comes from elsewhere.</summary>
    internal void reveal()
    {
        isShade = false;
        opacity = 1f;
        show(true);
    }

    private void show(bool state)
    {
        if (isHidden == state)
        {
            isHidden = !state;
            Owner.playerControllerManager?.presence.hideFromOwnEyes(isHidden || Owner.firstPersonActive, weapons: isHidden);

            // Not a picture with both of his rifles, nor one with none.
            Owner.weaponsManager?.corner.advance();
            Owner.powersManager?.hand.take();
        }
    }

    /// <returns>0 in his head, of which one would see pieces from within, up to 1 from where one sees it whole.</returns>
    private float wholenessFrom(Vector3 eye)
    {
        Transform? skull = Owner.playerControllerManager?.head.OrNull();
        return skull == null ? 1f
            : Maths.Clamp01((Vector3.Distance(eye, skull.Position + (Transform.Up * SkullHeight)) - SkullRadius) / SkullHeight);
    }

    /// <param name="head">As the camera sees it.</param>
    private bool isCutOff(Vector3 head)
    {
        Camera camera = Owner.mainCamera!;
        float aside = MathF.Max(MathF.Abs(head.X), -head.Y * camera.Aspect) / Owner.shoulder.halfWidthOf(camera.FieldOfView);
        return aside > head.Z * (isShade ? WellInPicture : LeavesPicture);
    }
}
