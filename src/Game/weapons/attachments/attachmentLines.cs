namespace Tarnwick.Game;

/// <summary>Keeps each icon of the menu beside its place on the weapon, and a line between them.</summary>
public sealed class attachmentLines : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>Along the screen's upper edge the menus tell their keys.</summary>
    private const float HeightOfKeys = 46f;

    /// <summary>Icons stand beside the weapon instead of on it.</summary>
    public bool useOffsetPanels = true;

    /// <summary>Heights of the line's element for each unit of its way.</summary>
    public float UILinesScaleMultiplier = 0.1f;
    public float dualWeaponOffsetScale = 0.5f;

    /// <summary>Draws the weapon in first person.</summary>
    public Camera? weaponsCamera;

    internal void draw()
    {
        if (Owner.editor.isReady && findCamera() is { } camera)
        {
            Owner.menu.show();
            foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
            {
                if (place.attachmentPlaceEnabled && place.attachmentIconManager is { } icon && icon.iconRectTransform.IsAlive())
                {
                    draw(place, icon, icon.iconRectTransform, camera);
                }
            }
        }
    }

    private Camera? findCamera()
    {
        Camera? own = weaponsCamera.OrNull() ?? Owner.weaponsManager?.weaponsCamera.OrNull();
        return Owner.editor.isFirstPerson && own is { Enabled: true } ? own : Owner.playerCameraManager?.mainCamera.OrNull();
    }

    private void draw(weaponAttachmentSystem.attachmentPlace place, weaponAttachmentSystem.attachmentIcon icon, Element panel, Camera camera)
    {
        Transform? beside = (Owner.editor.usingDualWeapon ? place.dualWeaponOffsetAttachmentPlaceTransform.OrNull() : null) ?? place.offsetAttachmentPlaceTransform.OrNull();
        Transform? on = useOffsetPanels ? place.offsetAttachmentPointTransform.OrNull() : null;
        Transform stand = (useOffsetPanels ? beside : null) ?? place.attachmentPlaceTransform.OrNull() ?? Transform;
        panel.Transform.LocalScale = Vector3.One * (Owner.editor.usingDualWeapon ? dualWeaponOffsetScale : 1f);
        panel.Transform.Position = camera.ToScreen(stand.Position) with { Z = 0f };
        keepInside(panel);
        icon.attachmentPointTransform.OrNull()?.Object.SetActive(on != null);
        icon.attachmentLineTransform.OrNull()?.Object.SetActive(on != null);
        if (on != null && icon.attachmentPointTransform.IsAlive() && icon.attachmentLineTransform.IsAlive())
        {
            icon.attachmentPointTransform.Transform.Position = camera.ToScreen(on.Position) with { Z = 0f };
            join(icon.attachmentLineTransform, icon.attachmentPointTransform.Transform.Position);
        }
    }

    /// <summary>Wherever the weapon is, all can be read and pressed.</summary>
    private static void keepInside(Element panel)
    {
        if (panel.Canvas is not { } canvas)
        {
            return;
        }

        Rectangle screen = canvas.PixelArea, area = panel.Area;
        float top = screen.Y + screen.Height - (HeightOfKeys * panel.Transform.Parent!.Scale.Y);
        Vector3 low = panel.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f));
        Vector3 high = panel.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f));
        panel.Transform.Position += new Vector3(
            MathF.Max(screen.X - low.X, 0f) + MathF.Min(screen.X + screen.Width - high.X, 0f),
            MathF.Max(screen.Y - low.Y, 0f) + MathF.Min(top - high.Y, 0f), 0f);
    }

    /// <summary>The line hangs down from its place; turned and stretched it reaches the point.</summary>
    private void join(Element line, Vector3 point)
    {
        Vector3 way = point - line.Transform.Position;
        float turn = MathF.Atan2(way.X, -way.Y) * Maths.RadiansToDegrees;
        line.Transform.Rotation = Rotation.AngleAxis(turn, Vector3.UnitZ);
        line.Transform.LocalScale = new Vector3(1f, way.Length() / line.Transform.Parent!.Scale.Y * UILinesScaleMultiplier, 1f);
    }
}
