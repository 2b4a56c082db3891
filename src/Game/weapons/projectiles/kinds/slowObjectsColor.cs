namespace Tarnwick.Game;

/// <summary>
/// Something is slow: it turns to a colour, and back at the end. Components below it that have the operations "setReducedVelocity" and
/// "setNormalVelocity" decide what that means for them.
/// </summary>
public sealed class slowObjectsColor : Component
{
    /// <summary>The part of the time after which the colour goes back.</summary>
    private const float TintPart = 0.8f;

    private readonly List<(Renderer Part, int Index)> tinted = [];
    private float slowDownDuration;
    private float timer;
    private bool isSlowing;

    public string setNormalVelocityString = "setNormalVelocity";
    public string setReducedVelocityString = "setReducedVelocity";

    public Colour slowColor { get; private set; }

    public float slowValue { get; private set; }

    public bool changeToNormal { get; private set; }

    /// <summary>Begins, or begins anew.</summary>
    public void startSlowObject(Colour newSlowColor, float newSlowValue, float newSlowDownDuration)
    {
        slowObject? marker = findMarker();
        slowColor = newSlowColor;
        slowValue = marker is { useCustomSlowSpeed: true } ? marker.customSlowSpeed : newSlowValue;
        slowDownDuration = newSlowDownDuration;
        timer = 0f;
        changeToNormal = false;
        if (isSlowing)
        {
            // What slows weapons multiplies, so the last slowing must end first.
            Object.Broadcast(setNormalVelocityString);
        }
        else
        {
            collect(marker);
        }

        isSlowing = true;
        Object.Broadcast(setReducedVelocityString, slowValue);
    }

    protected override void OnFrame()
    {
        timer += Time.Delta;
        foreach ((Renderer part, int index) in tinted)
        {
            if (part.IsAlive())
            {
                Material material = part.MaterialAt(index);
                Colour goal = changeToNormal ? coats.below(this, material) : slowColor;
                coats.paint(this, material, Maths.Lerp(coats.seenBy(this, material), goal, Maths.Clamp01(timer)));
            }
        }

        if (!changeToNormal && timer >= slowDownDuration * TintPart)
        {
            changeToNormal = true;
            timer = 0f;
        }
        else if (changeToNormal && timer >= slowDownDuration * (1f - TintPart))
        {
            end();
        }
    }

    /// <summary>The marker may stand on another object and name this one.</summary>
    private slowObject? findMarker() => Get<slowObject>() ?? Object.GetInParents<slowObject>() ?? Object.GetInChildren<slowObject>();

    private void collect(slowObject? marker)
    {
        List<Renderer> parts = [];
        Object.GetInChildren(parts);
        foreach (Renderer part in parts)
        {
            for (int i = 0; i < part.MaterialCount
                && !(marker is { useMeshesToIgnore: true } && marker.checkChildsObjectsToIgnore(part.Transform)); i++)
            {
                tinted.Add((part, i));
            }
        }
    }

    private void end()
    {
        foreach ((Renderer part, int index) in tinted)
        {
            if (part.IsAlive())
            {
                coats.strip(this, part.MaterialAt(index));
            }
        }

        Object.Broadcast(setNormalVelocityString);
        Scene.Destroy(this);
    }
}
