namespace Tarnwick.Game;

/// <summary>What every player's bar over one head has in common.</summary>
public sealed class healthSliderInfo
{
    /// <summary>The same for all players; never used again.</summary>
    public required int ID { get; init; }

    public required SceneObject sliderOwner { get; init; }

    public required SceneObject sliderPrefab { get; init; }

    /// <summary>From the owner, who may stand on a wall: y leads over his head.</summary>
    public required Vector3 sliderOffset { get; init; }

    public required float maxAmount { get; init; }

    public required float amount { get; set; }

    public string Name { get; set; } = "";

    public Colour textColor { get; set; }

    public Colour sliderColor { get; set; }
}
