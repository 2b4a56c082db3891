namespace Tarnwick.Game;

/// <summary>An enemy who fades before the camera keeps a line around him: one sees who strikes, and from where.</summary>
public sealed class hiddenFoes : ComponentPart<playerCamera>
{
    private const float Width = 0.012f;
    private static readonly Colour Line = new(1f, 0.3f, 0.2f);

    private readonly List<(outlineObjectSystem Outline, Renderer Figure)> shown = [];

    internal void show(SceneObject who, Renderer figure)
    {
        if (isFoe(who) && who.Get<outlineObjectSystem>() is { } outline && !shown.Contains((outline, figure)))
        {
            shown.Add((outline, figure));
            outline.outline(this, Owner.playerControllerManager, Shader.Outline, Width, Line);
        }
    }

    /// <summary>Once it is known who fades in this frame.</summary>
    internal void follow()
    {
        for (int i = shown.Count - 1; i >= 0; i--)
        {
            (outlineObjectSystem outline, Renderer figure) = shown[i];
            if (!figure.IsAlive() || figure.OpacityInTheWay == 1f || !isFoe(outline.Object))
            {
                shown.RemoveAt(i);
                outline.OrNull()?.endOutline(this);
            }
        }
    }

    private bool isFoe(SceneObject who) => who.Get<characterFactionManager>() is { isAlert: true } other
        && Owner.playerControllerManager?.Get<characterFactionManager>()?.isCharacterEnemy(other.factionName) == true;
}
