namespace Tarnwick.Game;

/// <summary>While another gravity is in force, the character may show it by its colour.</summary>
public sealed class gravityTint : ComponentPart<gravitySystem>
{
    public bool changeModelColor;
    public Colour powerColor;

    /// <summary>Which of the model's materials take the colour. Left out, all do.</summary>
    public List<bool> materialToChange = [];

    /// <summary>Left out, it is the animated model.</summary>
    public Renderer? playerRenderer;

    private Colour goal;
    private Routine? colorCoroutine;

    public void setMeshCharacter(SkinnedRenderer mesh) => playerRenderer = mesh;

    public void changeColor(bool state)
    {
        if (changeModelColor)
        {
            goal = state ? powerColor : Colour.White;
            StopRoutine(colorCoroutine);
            colorCoroutine = StartRoutine(fade());
        }
    }

    internal void begin()
    {
        playerRenderer = playerRenderer.OrNull() ?? Owner.character.characterMeshGameObject.OrNull()?.GetInChildren<SkinnedRenderer>();
        if (materialToChange.Count == 0 && playerRenderer.IsAlive())
        {
            materialToChange = [.. Enumerable.Repeat(true, playerRenderer.MaterialCount)];
        }

        if (colorCoroutine != null)
        {
            // A loaded game had put him on a wall before he had a face.
            StopRoutine(colorCoroutine);
            paint(1f);
        }
    }

    private IEnumerator<Wait> fade()
    {
        for (float passed = 0f; passed < 1f && playerRenderer.IsAlive();)
        {
            passed += Time.Delta;
            paint(passed);
            yield return Wait.NextFrame;
        }
    }

    private void paint(float part)
    {
        int count = playerRenderer.IsAlive() && playerRenderer.MaterialCount >= materialToChange.Count ? materialToChange.Count : 0;
        for (int i = 0; i < count; i++)
        {
            if (materialToChange[i])
            {
                Material material = playerRenderer!.MaterialAt(i);
                material.Colour = Maths.Lerp(material.Colour, goal, part);
            }
        }
    }
}
