namespace Tarnwick.Game;

/// <summary>The panel that softens the world behind a menu.</summary>
public sealed class menuBlur : ComponentPart<menuPause>
{
    private const string BlurSize = "_Size";

    public bool useBlurUIPanelOnPlayerMenu;
    public SceneObject? blurUIPanel;
    public Material? blurUIPanelMaterial;
    public Image? blurUIPanelImage;
    public float blurUIPanelValue = 4.4f;
    public float blurUIPanelSpeed = 10f;

    /// <summary>0 to 255, like its speed.</summary>
    public float blurUIPanelAlphaValue = 120f;
    public float blurUIPanelAlphaSpeed = 10f;
    public Transform? blurUIPanelParent;

    private Routine? blurRoutine;

    public bool blurUIPanelActive { get; private set; }

    /// <summary>Puts the panel behind the content of a menu and fades it in, or fades it out again.</summary>
    public void changeBlurUIPanelValue(bool state, Transform? blurUIParent, bool useBlurUIPanel)
    {
        if (!useBlurUIPanel || !blurUIPanel.IsAlive())
        {
            return;
        }

        Transform? parent = state ? blurUIParent.OrNull() : blurUIPanelParent.OrNull();
        if (parent != null)
        {
            blurUIPanel.Transform.SetParent(parent, keepPose: false);
        }

        if (state && parent != null)
        {
            blurUIPanel.Transform.SiblingIndex = 0;
        }

        StopRoutine(blurRoutine);
        blurRoutine = StartRoutine(fadeBlur(state));
    }

    /// <summary>Brings the panel back from a sub menu.</summary>
    public void resetPauseMenuBlurPanel() => changeBlurUIPanelValue(true, Owner.pauseMenuParent, true);

    private IEnumerator<Wait> fadeBlur(bool state)
    {
        blurUIPanelActive = state;
        if (state)
        {
            blurUIPanel!.SetActive(true);
        }

        float size = blurUIPanelMaterial?.GetFloat(BlurSize) ?? 0f, tint = (blurUIPanelImage.OrNull()?.Colour.A ?? 0f) * 255f;
        float wantedSize = state ? blurUIPanelValue : 0f, wantedTint = state ? blurUIPanelAlphaValue : 0f;
        while (size != wantedSize || tint != wantedTint)
        {
            // No game time passes in a paused game.
            bool isPaused = Time.Scale <= 0f;
            size = isPaused ? wantedSize : Maths.MoveTowards(size, wantedSize, Scene.Interface.FrameSeconds * blurUIPanelSpeed);
            tint = isPaused ? wantedTint : Maths.MoveTowards(tint, wantedTint, Scene.Interface.FrameSeconds * blurUIPanelAlphaSpeed);
            blurUIPanelMaterial?.SetFloat(BlurSize, size);
            if (blurUIPanelImage.IsAlive())
            {
                blurUIPanelImage.Colour = blurUIPanelImage.Colour.WithAlpha(tint / 255f);
            }

            yield return Wait.NextFrame;
        }

        if (!blurUIPanelActive)
        {
            blurUIPanelMaterial?.SetFloat(BlurSize, 0f);
            blurUIPanel.OrNull()?.SetActive(false);
        }
    }

    internal void prepare()
    {
        // The strength lies in the material, and each player has menus of his own.
        Material? given = blurUIPanelMaterial;
        blurUIPanelMaterial = given?.Copy();
        clear();
        if (blurUIPanelImage.IsAlive() && (blurUIPanelImage.Material == null || blurUIPanelImage.Material == given))
        {
            blurUIPanelImage.Material = blurUIPanelMaterial;
        }
    }

    internal void clear() => blurUIPanelMaterial?.SetFloat(BlurSize, 0f);
}
