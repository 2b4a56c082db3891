namespace Tarnwick.Game;

/// <summary>Gives one flight of stairs its own height of steps and its own grip.</summary>
public sealed class stairAdherenceSystem : Component
{
    public bool modifyStairsValuesOnPlayer = true;
    public float stairsMinValue = 0.2f;
    public float stairsMaxValue = 0.25f;
    public float stairsGroundAdherence = 8f;

    public void setStairsValuesOnPlayer(playerController player) =>
        player.setStairsValues(stairsMinValue, stairsMaxValue, stairsGroundAdherence);
}
