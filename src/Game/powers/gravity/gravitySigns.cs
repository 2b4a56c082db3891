namespace Tarnwick.Game;

/// <summary>What the player sees of the power: where the world's ground is, and where he would fly.</summary>
public sealed class gravitySigns : ComponentPart<gravitySystem>
{
    /// <summary>Points down for everybody else, in third person.</summary>
    public SceneObject? arrow;

    /// <summary>Shown while a direction is being chosen.</summary>
    public SceneObject? cursor;

    public void setGravityArrowState(bool state) => arrow.OrNull()?.SetActive(state);

    public void setGravityArrow(SceneObject newArrow) => arrow = newArrow;

    internal void show()
    {
        if (arrow.IsAlive() && arrow.IsActive)
        {
            arrow.Transform.Rotation = upright.stand(Transform.Rotation, Owner.getRegularGravity());
        }

        if (cursor.IsAlive() && !Owner.usedByAI && cursor.IsActive != Owner.choosingDirection)
        {
            cursor.SetActive(Owner.choosingDirection);
        }
    }
}
