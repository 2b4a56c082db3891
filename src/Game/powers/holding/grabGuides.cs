/*
 * Moves held things that can't float freely. On begin, one of three kinds is chosen, a rail before
 * a door and a door before a gear; move then advances that kind a little with each call, and end
 * undoes what begin switched. While a door is held the camera's rotation is off, because looking
 * around swings the door instead.
 */
namespace Tarnwick.Game;

/// <summary>
/// Things that only go their own way: what is on a rail follows the look along it, a gear turns, and a door swings on its hinges.
/// </summary>
public sealed class grabGuides : ComponentPart<grabObjects>
{
    private const string GearName = "rotatoryGear";

    /// <summary>Degrees a second.</summary>
    private const float GearSpeed = 150f;

    private railMechanism? rail;
    private movableDoor? door;
    private Transform? gear;
    private float doorAngle;

    internal holdWay way { get; } = new() { isGuided = true };

    internal bool isGuiding { get; private set; }

    internal static bool guides(SceneObject thing) =>
        thing.Name == GearName || thing.Get<railMechanism>() != null || thing.Get<movableDoor>() != null;

    internal void begin(SceneObject thing)
    {
        isGuiding = true;
        rail = thing.Get<railMechanism>();
        door = rail == null ? thing.Get<movableDoor>() : null;
        // Whatever is neither rail nor door counts as a gear here, so the thing must have passed
        // guides first.
        gear = rail == null && door == null ? thing.Transform : null;
        rail.OrNull()?.setUsingRailState(true);
        if (door != null)
        {
            // A signed angle, so that a door at 350 degrees starts from -10 and fits the range in
            // move.
            doorAngle = Maths.AngleDifference(0f, door.Transform.LocalRotation.ToEuler().Y);
            Owner.playerCameraManager?.changeCameraRotationState(false);
        }
    }

    internal void move()
    {
        if (rail.IsAlive())
        {
            Transform eye = Owner.eye, piece = rail.objectOnRail.OrNull() ?? rail.Transform;
            // The target is the point on the line of sight that is as deep as the piece: 3 metres
            // along the view for a piece 3 metres ahead.
            rail.pullToward(eye.Position + (eye.Forward * Vector3.Dot(piece.Position - eye.Position, eye.Forward)));
        }
        else if (door.IsAlive())
        {
            float look = Owner.playerInput.IsAlive() ? turningHand.lookRound(Scene, Owner.playerInput).X : 0f;
            // With X 90 and Y 270 the door goes from -90 to 90; with Y 0 it goes from 0 to 90.
            doorAngle = Maths.Clamp(
                doorAngle + (door.doorAxis.Y * look), door.limitXAxis.Y > 0f ? door.limitXAxis.Y - 360f : 0f, door.limitXAxis.X);
            Vector3 now = door.Transform.LocalRotation.ToEuler();
            door.Transform.LocalRotation = Rotation.Slerp(
                door.Transform.LocalRotation, Rotation.Euler(now.X, doorAngle, now.Z), Time.Delta * door.rotationSpeed);
        }
        else if (gear.IsAlive())
        {
            gear.Turn(Vector3.UnitZ, GearSpeed * Time.Delta);
        }
    }

    internal void end()
    {
        if (isGuiding)
        {
            isGuiding = false;
            rail.OrNull()?.setUsingRailState(false);
            // Tests the reference and not whether the door is alive, so the camera turns again
            // even after the door was destroyed.
            if (door is not null)
            {
                Owner.playerCameraManager?.changeCameraRotationState(true);
            }

            (rail, door, gear) = (null, null, null);
        }
    }
}
