namespace Tarnwick.Game;

/// <summary>The radio's buttons on the player's screen, as one of the player's menus.</summary>
public sealed class radioWindow : ComponentPart<radioSystem>
{
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>In the next level it is as loud as here, or as quiet.</summary>
    [Partner] public gameOptions? options { get => field.OrNull(); set; }
    public SceneObject? radioPanel;

    internal bool isOpen => pauseManager?.isHeldBy(Owner) == true;

    /// <summary>Whoever opens it switches the radio on.</summary>
    public void inputOpenOrCloseRadio()
    {
        if (isOpen)
        {
            pauseManager!.letGo(Owner);
            options?.keepRadio(Owner.radioVolume, Scene.Find<songsManager>()?.isSilenced == true);
        }
        else if (pauseManager is { } menu && menu.canOpenMenuInSeat)
        {
            menu.hold(Owner, claims.fullScreenMenu, radioPanel, "Radio", close: inputOpenOrCloseRadio);
            Owner.list.songListContent.OrNull()?.SetActive(true);
            if (Owner.clips.Count == 0 && Scene.Find<songsManager>() is { } songs)
            {
                Owner.currentSongNameText.OrNull()?.Value = $"No songs. Put some into the folder {songs.absolutePathBuild}";
            }

            if (!Owner.radioActive)
            {
                Owner.setOnlyRadioActiveState(true);
            }

            Scene.Interface.Focus((Owner.playButton.OrNull() is { IsActiveSelf: true } play
                ? play : Owner.pauseButton.OrNull())?.Get<Button>(), isSeen: true);
        }
    }
}
