namespace Tarnwick.Game;

/// <summary>The sign over an edge that the character can hang from, and the keys for whoever hangs there.</summary>
public sealed class ledgeSign : ComponentPart<climbLedgeSystem>
{
    public bool useHangFromLedgeIcon;
    public SceneObject? hangFromLedgeIcon;
    public Element? hangFromLedgeIconRectTransform;

    /// <summary>The sign stays where the level put it.</summary>
    public bool useFixedDeviceIconPosition;

    /// <summary>In first person the player has to look at the edge.</summary>
    public bool hasToLookAtLedgePositionOnFirstPerson;
    public bool useMaxDistanceToCameraCenter;
    public float maxDistanceToCameraCenter;

    /// <summary>The hint of `playerInputManager` that tells the keys.</summary>
    public string hangActionScreenName = "Hang From Ledge";

    private bool showsKeys;
    private bool isOnScreen;
    private bool isNearCentre;

    /// <summary>False while the player has to look at the edge and doesn't.</summary>
    internal bool isSeen => !hasToLookAtLedgePositionOnFirstPerson || !Owner.character.firstPersonActive || (isOnScreen && isNearCentre);

    internal void hide() => hangFromLedgeIcon.OrNull()?.SetActive(false);

    internal void showKeys(bool isHanging)
    {
        if (isHanging != showsKeys)
        {
            showsKeys = isHanging;
            Owner.playerInput?.enableOrDisableActionScreen(hangActionScreenName, isHanging);
        }
    }

    internal void update()
    {
        if (!Owner.drop.surfaceToHangOnGroundFound || Owner.drop.movingTowardSurfaceToHang
            || !Owner.drop.onlyHangFromLedgeIfPlayerIsNotMoving
            || Owner.playerCameraManager?.mainCamera.OrNull() is not { } eye)
        {
            return;
        }

        Vector3 edge = Owner.probe.holdLedgeZone!.Position;
        Vector2 place = Owner.playerCameraManager!.getIconPosition(edge);
        isOnScreen = eye.Sees(edge);
        isNearCentre = !useMaxDistanceToCameraCenter || place.Length() < maxDistanceToCameraCenter;
        if (useHangFromLedgeIcon && hangFromLedgeIcon.IsAlive())
        {
            if (!useFixedDeviceIconPosition && hangFromLedgeIconRectTransform.IsAlive())
            {
                hangFromLedgeIconRectTransform.Offset = place;
            }

            hangFromLedgeIcon.SetActive(isOnScreen && isSeen && Owner.drop.isAtEdge);
        }
    }
}
