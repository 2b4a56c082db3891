/*
 * Each call of updateLandMark casts one ray, lays the mark on what it hits and shows or hides it.
 * The ray runs down from the character unless the gravity power or zero gravity puts a line of
 * sight in its place. The mark appears only in the air, while the character can move and the hit
 * is far enough away.
 */
namespace Tarnwick.Game;

/// <summary>A mark on the ground where the character will land.</summary>
public sealed class characterLandMark : characterPart
{
    public bool useLandMark;
    public SceneObject? landMark;

    /// <summary>The two parts of the mark that spin against each other.</summary>
    public Transform? landMark1;
    public Transform? landMark2;
    public float maxLandDistance;
    public float minDistanceShowLandMark;

    /// <summary>Without gravity, the mark shows where the character looks.</summary>
    public bool useGravityDirectionLandMark;
    public Transform? forwardSurfaceRayPosition;
    public float maxDistanceToAdjust;

    internal void updateLandMark(float deltaTime)
    {
        if (!useLandMark || !landMark.IsAlive())
        {
            return;
        }

        Vector3 origin = Transform.Position, direction = -Transform.Up;
        float distance = maxLandDistance;
        if (Owner.gravityManager?.powerActivated ?? false)
        {
            origin = view.Position;
            direction = view.Forward;
        }

        // Asked after the gravity power, so it wins when both hold, and it brings its own range.
        if (Owner.floating.zeroGravityModeOn && useGravityDirectionLandMark)
        {
            Transform eye = Owner.perspective.firstPersonActive ? view : forwardSurfaceRayPosition.OrNull() ?? view;
            origin = eye.Position;
            direction = eye.Forward;
            distance = maxDistanceToAdjust;
        }

        // The order counts: place comes last and returns true, so the mark is moved only once all
        // the tests before it have passed.
        bool isShown = !Owner.footing.playerOnGround && Owner.control.canMove
            && Physics.Look(origin, direction, out RayHit hit, distance, Owner.footing.layer)
            && hit.Distance >= minDistanceShowLandMark && place(landMark.Transform, hit);
        // Asked before SetActive below, so give runs as the mark appears and not again while it
        // stays shown.
        if (isShown && !landMark.IsActiveSelf)
        {
            ownMark.give(landMark, Owner.playerCameraManager);
        }

        landMark.SetActive(isShown);
        if (isShown)
        {
            landMark1.OrNull()?.Turn(Vector3.UnitY, 100f * deltaTime);
            landMark2.OrNull()?.Turn(Vector3.UnitY, -100f * deltaTime);
        }
    }

    private static bool place(Transform mark, RayHit hit)
    {
        // Lifted 2 cm so that it doesn't lie in the surface itself. Its own right crossed with the
        // normal gives a forward along the surface.
        mark.SetPose(hit.Point + (hit.Normal * 0.02f), Rotation.Look(Vector3.Cross(mark.Right, hit.Normal), hit.Normal));
        return true;
    }
}
