/*
 * Moves materials step by step towards target colours: setCurrentColors takes both lists and
 * starts the clock, and OnFrame blends from the present colour until three seconds have passed. A
 * new call replaces the lists, so a fade still under way stops where it is.
 */
namespace Tarnwick.Game;

/// <summary>Fades materials back to the colours they are given.</summary>
public sealed class changeObjectColors : Component
{
    private const float Seconds = 3f;

    private List<Material> materials = [];
    private List<Colour> originalColor = [];
    private float timer;

    public bool changeColors { get; private set; }

    public void setCurrentColors(List<Material> materialList, List<Colour> originalColors)
    {
        (materials, originalColor) = (materialList, originalColors);
        timer = 0f;
        changeColors = true;
    }

    protected override void OnFrame()
    {
        if (!changeColors)
        {
            return;
        }

        timer += Time.Delta;
        // Pairs go by index: with 3 materials and 2 colours, the third material is left alone.
        for (int i = 0; i < Math.Min(materials.Count, originalColor.Count); i++)
        {
            materials[i].Colour = Maths.Lerp(materials[i].Colour, originalColor[i], pace.share(timer / Seconds, Time.Delta));
        }

        changeColors = timer < Seconds;
    }
}
