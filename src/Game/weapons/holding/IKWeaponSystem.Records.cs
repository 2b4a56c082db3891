namespace Tarnwick.Game;

public sealed partial class IKWeaponSystem
{
    /// <summary>How the upper body turns about the weapon while it aims.</summary>
    public sealed class weaponRotationPointInfo
    {
        /// <summary>The view's pitch is divided by these.</summary>
        public float rotationUpPointAmountMultiplier = 1.5f;
        public float rotationDownPointAmountMultiplier = 1.5f;
        public float rotationPointSpeed = 20f;
        public bool useRotationUpClamp = true;
        public float rotationUpClampAmount = 50f;
        public bool useRotationDownClamp = true;
        public float rotationDownClamp = 31f;
    }

    /// <summary>How a shot or hit shakes the camera.</summary>
    public sealed class weaponShotShakeInfo
    {
        public float shotForce;
        public float shakeSmooth;
        public float shakeDuration;
        public Vector3 shakePosition;
        public Vector3 shakeRotation;
    }

    /// <summary>How a weapon lags behind the look and bobs with the steps.</summary>
    public sealed class weaponSwayInfo
    {
        public bool useSway;
        public bool usePositionSway;

        /// <summary>Metres per unit of look to the side.</summary>
        public float swayPositionVertical = 0.02f;

        /// <summary>Metres per unit of look up and down.</summary>
        public float swayPositionHorizontal = 0.03f;
        public float swayPositionMaxAmount = 0.03f;
        public float swayPositionSmooth = 2f;
        public float resetSwayPositionSmooth = 2f;

        /// <summary>Degrees per unit of look.</summary>
        public bool useRotationSway;
        public float swayRotationVertical = 20f;
        public float swayRotationHorizontal = 30f;
        public float swayRotationSmooth = 3f;
        public float resetSwayRotationSmooth = 3f;

        public bool useBobPosition;
        public Vector3 bobPositionSpeed = new(5f, 10f, 3f);
        public Vector3 bobPositionAmount = new(0.01f, 0.05f, 0.05f);
        public bool useBobRotation;
        public float bobRotationVertical = 15f;
        public float bobRotationHorizontal = 10f;

        /// <summary>Held that much forward while the character walks forward, and so on.</summary>
        public Vector3 movingExtraPosition;

        public float swayPositionRunningMultiplier = 1f;
        public float swayRotationRunningMultiplier = 1f;
        public float bobPositionRunningMultiplier = 1f;
        public float bobRotationRunningMultiplier = 1f;

        /// <summary>What is left of it while aiming.</summary>
        public float swayPositionPercentageAiming;
        public float swayRotationPercentageAiming;
        public float bobPositionPercentageAiming;
        public float bobRotationPercentageAiming;

        /// <summary>Smallest and largest value.</summary>
        public bool useSwayPositionClamp;
        public Vector2 swayPositionHorizontalClamp;
        public Vector2 swayPositionVerticalClamp;
        public bool useSwayRotationClamp;
        public Vector2 swayRotationClampX = new(-20f, 20f);
        public Vector2 swayRotationClampZ = new(-15f, 15f);

        /// <summary>Smaller looks don't move the weapon.</summary>
        public float minMouseAmountForSway = 0.2f;
    }
}
