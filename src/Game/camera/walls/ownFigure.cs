namespace Tarnwick.Game;

/// <summary>Where the camera has no room but at his head, the character is left out of his own picture, or he would fill it.</summary>
public sealed class ownFigure : ComponentPart<playerCamera>
{
    /// <summary>Metres: from nearer his head fills the picture.</summary>
    private const float NearestToHead = 0.65f;
    private const float ComesBack = 0.8f;

    /// <summary>Parts of the way from the middle of the picture to its side. Farther out, he is a sleeve without a head.</summary>
    private const float WellInPicture = 0.8f;
    private const float LeavesPicture = 0.95f;

    /// <summary>He isn't in his own picture at all.</summary>
    internal bool isHidden { get; private set; }

    internal void check()
    {
        Vector3 head = Owner.mainCameraTransform!.ToLocalPoint(Owner.pivotCameraTransform!.Position);
        bool isCutOff = MathF.Abs(head.X)
            > head.Z * Owner.shoulder.halfWidthOf(Owner.mainCamera!.FieldOfView) * (isHidden ? WellInPicture : LeavesPicture);
        show(Owner.firstPersonActive || !((isCutOff && !Owner.modes.dead) || head.Length() < (isHidden ? ComesBack : NearestToHead)));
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
}
