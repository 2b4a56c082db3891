namespace Tarnwick.Game;

/// <summary>Where the camera has no room but at his head, the character is left out of his own picture, or he would fill it.</summary>
public sealed class ownFigure : ComponentPart<playerCamera>
{
    /// <summary>Metres: from nearer his back fills the picture, or his face.</summary>
    private const float NearestToNeck = 0.65f;
    private const float NearestToHead = 0.45f;

    /// <summary>Metres farther, before he comes back.</summary>
    private const float ComesBack = 0.15f;

    /// <summary>Parts of the way from the middle of the picture to its side, and down. Farther out, he is a sleeve without head.</summary>
    private const float WellInPicture = 0.8f;
    private const float LeavesPicture = 0.95f;

    /// <summary>The part of the way to his head that counts in a second: his steps don't shake the picture.</summary>
    private const float Steadiness = 5f;

    /// <summary>Whoever crouches holds his head before him, wherever the player looks.</summary>
    private Vector3 lean;

    /// <summary>He isn't in his own picture at all.</summary>
    internal bool isHidden { get; private set; }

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
        float margin = isHidden ? ComesBack : 0f;
        bool isTooNear = Vector3.Distance(camera.Position, neck) < NearestToNeck + margin
            || Vector3.Distance(camera.Position, head) < NearestToHead + margin;
        show(Owner.firstPersonActive || !((isCutOff(camera.ToLocalPoint(head)) && !Owner.modes.dead) || isTooNear));
    }

    internal void show(bool state)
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

    /// <param name="head">As the camera sees it.</param>
    private bool isCutOff(Vector3 head)
    {
        Camera camera = Owner.mainCamera!;
        float aside = MathF.Max(MathF.Abs(head.X), -head.Y * camera.Aspect) / Owner.shoulder.halfWidthOf(camera.FieldOfView);
        return aside > head.Z * (isHidden ? WellInPicture : LeavesPicture);
    }
}
