namespace Tarnwick.Game;

/// <summary>
/// Draws a line around an object while somebody points at it, and lets it shine through while it is held before the camera. Afterwards
/// its materials are as they were.
/// </summary>
public sealed class outlineObjectSystem : Component
{
    public bool useOutlineEnabled = true;

    /// <summary>The material's values that take the width and the colour.</summary>
    public string shaderOutlineWidthName = "_Outline";
    public string shaderOutlineColorName = "_OutlineColor";
    public bool useCustomOutlineValues;
    public float customOutlineWidth = 0.05f;
    public Colour customOutlineColor = new(1f, 235f / 255f, 4f / 255f);
    public bool useTransparencyActive = true;
    public bool useCustomTransparencyValues;
    public float customAlphaTransparency;

    /// <summary>Left out, it is this object.</summary>
    public SceneObject? meshParent;
    public bool ignoreParticles;
    public bool useMeshesToIgnore;
    public List<Transform> meshesToIgnore = [];

    private readonly List<(Renderer Part, int Material, Shader Shader, float Alpha)> plain = [];

    /// <summary>For whom there is a line around it, and which. The last one counts.</summary>
    private readonly List<(object Why, playerController? Viewer, Shader? Shader, float Width, Colour Colour)> lines = [];
    private bool renderElementsStored;
    private (Shader? Shader, float Alpha) transparency;
    private bool isSeenThrough;

    [NotLevelData]
    [BeginsAnew("shines while somebody looks at it")] public bool outlineActive { get; private set; }

    [NotLevelData]
    public bool transparencyActive { get; private set; }

    /// <summary>A thing that is carried and searched has two of these, and one look: the one at the thing itself keeps it.</summary>
    private outlineObjectSystem keeper =>
        meshParent.OrNull()?.Get<outlineObjectSystem>() is { } other && other.getMeshParent() == meshParent ? other : this;

    public bool isOutlineActive() => outlineActive;

    public bool isTransparencyActive() => transparencyActive;

    public SceneObject getMeshParent() => meshParent.OrNull() ?? Object;

    /// <summary>The line stays until the last one looks away.</summary>
    public void setOutlineState(
        bool state, Shader? shaderToApply, float shaderOutlineWidth, Colour shaderOutlineColor, playerController? newPlayerToCheck)
    {
        object why = newPlayerToCheck.OrNull() ?? (object)this;
        if (state)
        {
            outline(why, newPlayerToCheck, shaderToApply, shaderOutlineWidth, shaderOutlineColor);
        }
        else
        {
            endOutline(why);
        }
    }

    /// <summary>One player may have several reasons to see a line around the same thing: it stays until the last one is gone.</summary>
    internal void outline(object why, playerController? viewer, Shader? shader, float width, Colour colour)
    {
        outlineActive = true;
        if (keeper != this)
        {
            keeper.outline(why, viewer, shader, width, colour);
        }
        else if (useOutlineEnabled)
        {
            lines.RemoveAll(line => line.Why == why);
            lines.Add((why, viewer, shader, width, colour));
            dress();
        }
    }

    internal void endOutline(object why)
    {
        if (keeper != this)
        {
            outlineActive = false;
            keeper.endOutline(why);
            return;
        }

        lines.RemoveAll(line => line.Why == why || (line.Viewer is not null && !line.Viewer.IsAlive()));
        outlineActive = lines.Count > 0;
        if (useOutlineEnabled)
        {
            dress();
        }
    }

    public void setTransparencyState(bool state, Shader? shaderToApply, float alphaTransparency)
    {
        transparencyActive = state;
        if (keeper != this)
        {
            keeper.setTransparencyState(state, shaderToApply, alphaTransparency);
        }
        else if (useTransparencyActive)
        {
            transparency = (shaderToApply, useCustomTransparencyValues ? customAlphaTransparency : alphaTransparency);
            dress();
        }
    }

    /// <summary>For whoever takes the materials over for good.</summary>
    public void disableOutlineAndRemoveUsers()
    {
        lines.Clear();
        restore();
        useOutlineEnabled = outlineActive = useTransparencyActive = transparencyActive = false;
    }

    internal static bool maySee(Camera camera, Renderer part) =>
        part.IsAlive() && part.Object.IsActive && part is not ParticleSystem && camera.Frustum.MaySee(part.Bounds);

    /// <summary>Whoever holds it has to see through it, also while others point at it.</summary>
    private void dress()
    {
        restore();
        if (transparencyActive && useTransparencyActive)
        {
            isSeenThrough = true;
            change(transparency.Shader, material => material.Colour = material.Colour.WithAlpha(transparency.Alpha));
        }
        else if (outlineActive)
        {
            showOutline();
        }
    }

    private void showOutline()
    {
        if (lines.Count == 0)
        {
            return;
        }

        (_, _, Shader? shader, float width, Colour colour) = lines[^1];
        change(shader, material =>
        {
            material.SetFloat(shaderOutlineWidthName, useCustomOutlineValues ? customOutlineWidth : width);
            material.SetColour(shaderOutlineColorName, useCustomOutlineValues ? customOutlineColor : colour);
        });

        // On a shared screen it tells only those who point at it.
        HashSet<Camera>? pictures = lines.Exists(static line => line.Viewer is not null) ? [] : null;
        foreach ((_, playerController? viewer, _, _, _) in lines)
        {
            if (viewer.OrNull()?.playerCameraManager?.mainCamera.OrNull() is { } picture)
            {
                pictures!.Add(picture);
            }
        }

        plain.ForEach(entry => entry.Part.OrNull()?.OutlinedFor = pictures);
    }

    private void change(Shader? shader, Action<Material> finish)
    {
        findParts();
        foreach ((Renderer part, int index, _, _) in plain)
        {
            if (part.IsAlive())
            {
                Material material = part.MaterialAt(index);
                material.Shader = shader ?? material.Shader;
                finish(material);
            }
        }
    }

    private void restore()
    {
        foreach ((Renderer part, int index, Shader shader, float alpha) in plain)
        {
            if (part.IsAlive())
            {
                Material material = part.MaterialAt(index);
                part.OutlinedFor = null;
                material.Shader = shader;
                material.Colour = isSeenThrough ? material.Colour.WithAlpha(alpha) : material.Colour;
            }
        }

        isSeenThrough = false;
    }

    private void findParts()
    {
        if (renderElementsStored)
        {
            return;
        }

        renderElementsStored = true;
        List<Renderer> parts = [];
        getMeshParent().GetInChildren(parts);
        foreach (Renderer part in parts.Where(isOutlined))
        {
            for (int i = 0; i < part.MaterialCount; i++)
            {
                plain.Add((part, i, part.MaterialAt(i).Shader, part.MaterialAt(i).Colour.A));
            }
        }
    }

    private bool isOutlined(Renderer part) =>
        !(ignoreParticles && part is ParticleSystem)
        && !(useMeshesToIgnore && meshesToIgnore.Exists(ignored => ignored.IsAlive() && part.Transform.IsAtOrBelow(ignored)));
}
