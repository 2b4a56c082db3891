namespace Tarnwick.Game;

/// <summary>On the template of an objective's icon: names its parts.</summary>
[BeginsAnew("stands where its mark is in the picture now", Reach = AnewReach.Place)]
public sealed class objectiveIconInfo : Component
{
    /// <summary>Stands on what is in view.</summary>
    public SceneObject? onScreenIcon;

    /// <summary>At the border of the screen; points up when it isn't turned.</summary>
    public SceneObject? offScreenIcon;

    /// <summary>The distance in whole metres.</summary>
    public Text? iconText;
}
