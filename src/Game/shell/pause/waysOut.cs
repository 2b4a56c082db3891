namespace Tarnwick.Game;

/// <summary>Death, and the ways out of a level.</summary>
[ActsOnce]
public sealed class waysOut : ComponentPart<menuPause>
{
    private bool wasDead;

    public SceneObject? dieMenu;

    public bool dead { get; private set; }

    /// <summary>The dead can choose how to go on. While a film hides the displays there is nothing to point at.</summary>
    internal bool isAsking => dead && Owner.activity.isFree(claims.hud);

    public void death()
    {
        dead = true;
        showDeath();
    }

    /// <summary>A film that all players watch comes first.</summary>
    internal void showDeath()
    {
        if (dead)
        {
            bool isOpen = !Owner.pausing.subMenuActive && isAsking;
            bool showsUp = isOpen && dieMenu is { IsActive: false };
            dieMenu.OrNull()?.SetActive(isOpen);
            Owner.refreshClaims();
            if (showsUp)
            {
                keepPointerOffButtons();
            }
        }
    }

    /// <summary>Whoever still fires as a page opens chooses nothing: the pointer shows up below its buttons.</summary>
    internal void keepPointerOffButtons()
    {
        if (Owner.findDevices().HasKeyboard && Owner.hud.mainCanvas.OrNull()?.PixelArea is { } part)
        {
            Scene.Input.Cursor.Place(new Vector2(part.Centre.X, part.Y + (part.Height * 0.08f)));
        }
    }

    /// <summary>Ends the death state; whoever calls it hides the death screen.</summary>
    public void getUp()
    {
        dead = false;
        Owner.pausing.exitSubMenu();
        Owner.refreshClaims();
    }

    public void restart()
    {
        Owner.pausing.pause();
        Scene.ReloadLevel();
    }

    /// <summary>The home scene has no pause menu that would let time and sound go on.</summary>
    public void confirmGoToHomeMenu()
    {
        worldSpeed.end(Scene);
        Scene.LoadLevel(0);
    }

    public void confirmExit() => Scene.Quit();

    /// <summary>At the moment of death, long before the death screen comes.</summary>
    internal void closeForTheDead()
    {
        bool isDead = Owner.playerControllerManager?.isDead == true;
        if (isDead && !wasDead)
        {
            Owner.menus.closeAll();
        }

        wasDead = isDead;
    }
}
