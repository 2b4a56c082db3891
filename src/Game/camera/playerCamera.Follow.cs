namespace Tarnwick.Game;

/// <summary>Staying with the character, in front of what would hide it.</summary>
public sealed partial class playerCamera
{
    /// <summary>The time step; in slow motion the real one, if the rig keeps its pace.</summary>
    public float getCurrentDeltaTime() => Time.Delta;

    public void checkCameraPosition() { }

    public void onGroundOrOnAir(bool state) => onGround = state;

    public void death(bool state, bool followHips) { }

    public void setTargetToFollow(Transform newTargetToFollow) { }

    public void setOriginalTargetToFollow() { }

    /// <summary>Makes the character and its camera rig children of something that moves, or lets go of it.</summary>
    public void setPlayerAndCameraParent(Transform? newParent) { }

    public void calibrateAccelerometer() { }

    public Vector3 getAccelerometer(Vector3 accelerator) => accelerator;

    public Vector3 lowpass() => Vector3.Zero;
}
