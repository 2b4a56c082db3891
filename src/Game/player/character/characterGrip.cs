/*
 * Picks the body's surface material by whether heading.moveInput is zero, unless the choice is
 * paused.
 */
namespace Tarnwick.Game;

/// <summary>Who stands sticks to the ground; who walks or flies slides along everything.</summary>
public sealed class characterGrip : characterPart
{
    public SurfaceMaterial zeroFrictionMaterial = new() { Friction = 0f };
    public SurfaceMaterial highFrictionMaterial = new() { Friction = 1f };

    private bool physicMaterialAssigmentPaused;

    public void setPhysicMaterialAssigmentPausedState(bool state) => physicMaterialAssigmentPaused = state;

    public void setHighFrictionMaterial() => shape.Material = highFrictionMaterial;

    public void setZeroFrictionMaterial() => shape.Material = zeroFrictionMaterial;

    internal void hold()
    {
        // During a pause the last material stays, including one set directly; without a pause, the
        // next call replaces what the two setters chose.
        if (!physicMaterialAssigmentPaused)
        {
            shape.Material = Owner.heading.moveInput == Vector3.Zero ? highFrictionMaterial : zeroFrictionMaterial;
        }
    }
}
