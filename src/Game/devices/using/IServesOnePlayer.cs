namespace Tarnwick.Game;

/// <summary>A usable thing that holds the player who uses it. Meanwhile nobody else is offered it, or can end the use.</summary>
public interface IServesOnePlayer
{
    bool isTakenFrom(SceneObject character);
}
