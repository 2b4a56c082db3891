/*
 * Turns either one weapon point or a right and a left one about their X axis, by an angle made
 * from the followed object's pitch. Callers hand over the points and switch
 * usingWeaponRotationPoint on, and follow does its work only while it is on. When the aim ends,
 * the points ease back to no rotation, and follow switches itself off once they are there.
 */
namespace Tarnwick.Game;

/// <summary>Tilts the points about which aimed weapons turn, up and down with the view.</summary>
public sealed class weaponTilt : ComponentPart<upperBodyRotationSystem>
{
    private readonly tiltedPoint single = new();
    private readonly tiltedPoint right = new();
    private readonly tiltedPoint left = new();

    /// <summary>The weapon follows the pitch of this object: the camera's pivot.</summary>
    public Transform? weaponRotationPointToFollow;

    public bool usingWeaponRotationPoint { get; private set; }

    public bool usingDualWeapon { get; private set; }

    /// <param name="direction">False tilts the other way, as powers do.</param>
    public void setCurrentWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) =>
        single.take(point, info, direction);

    public void setCurrentRightWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) =>
        right.take(point, info, direction);

    public void setCurrentLeftWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) =>
        left.take(point, info, direction);

    public void setUsingDualWeaponState(bool state) => usingDualWeapon = state;

    public void setUsingWeaponRotationPointState(bool state) => usingWeaponRotationPoint = state;

    internal void follow()
    {
        if (!usingWeaponRotationPoint)
        {
            return;
        }

        // Here null stands for no aim, and sends the points back to rest.
        float? pitch = Owner.IKUpperBodyEnabled && weaponRotationPointToFollow.IsAlive()
            ? weaponRotationPointToFollow.LocalEulerAngles.X : null;
        // The single & calls turn for both points; && would leave the left one standing while the
        // right one is still moving.
        bool areAtRest = usingDualWeapon ? right.turn(pitch, Time.Delta) & left.turn(pitch, Time.Delta) : single.turn(pitch, Time.Delta);
        usingWeaponRotationPoint = pitch != null || !areAtRest;
    }

    private sealed class tiltedPoint
    {
        private Transform? point;
        private IKWeaponSystem.weaponRotationPointInfo info = new();
        private float direction = 1f;

        public void take(Transform? newPoint, IKWeaponSystem.weaponRotationPointInfo newInfo, bool isForward) =>
            (point, info, direction) = (newPoint, newInfo, isForward ? 1f : -1f);

        /// <summary>True once it is back at rest.</summary>
        public bool turn(float? pitch, float seconds)
        {
            // A missing point counts as at rest, so that it doesn't keep follow switched on after
            // the aim.
            if (!point.IsAlive())
            {
                return true;
            }

            Quaternion goal = pitch is { } angle ? Rotation.Euler(new Vector3(tiltOf(angle), 0f, 0f)) : Quaternion.Identity;
            if (pitch == null && Maths.Approximately(point.LocalRotation, goal))
            {
                return true;
            }

            point.LocalRotation = Rotation.Lerp(point.LocalRotation, goal, seconds * info.rotationPointSpeed);
            return false;
        }

        /// <summary>
        /// Brings the pitch into 0 to 360 first, so -30 becomes 330 and counts as 30 up; values up
        /// to 180 count as down. The multipliers divide: 30 up with a multiplier of 2 gives 15, or
        /// 10 with a clamp at 10, and a forward direction makes that -10. Down gets the opposite
        /// sign.
        /// </summary>
        private float tiltOf(float pitch)
        {
            pitch = ((pitch % 360f) + 360f) % 360f;
            if (pitch > 180f)
            {
                float up = (360f - pitch) / info.rotationUpPointAmountMultiplier;
                return -direction * (info.useRotationUpClamp ? Maths.Clamp(up, 0f, info.rotationUpClampAmount) : up);
            }

            float down = pitch / info.rotationDownPointAmountMultiplier;
            return direction * (info.useRotationDownClamp ? Maths.Clamp(down, 0f, info.rotationDownClamp) : down);
        }
    }
}
