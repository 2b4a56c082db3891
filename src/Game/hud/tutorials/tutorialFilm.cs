/*
 * Plays the film that belongs to the page now shown, if it has one, and may turn the page when it
 * ends. The film is picked by currentVideoIndex, which tutorialPages sets before it calls.
 */
using static Tarnwick.Game.playerTutorialSystem;

namespace Tarnwick.Game;

/// <summary>The film of the page that is shown.</summary>
[ActsOnce]
public sealed class tutorialFilm : ComponentPart<playerTutorialSystem>
{
    private Action? ended;

    public VideoPlayer? mainVideoPlayer { get; private set; }

    /// <summary>Pages beyond the list have none.</summary>
    public void playTutorialVideo(tutorialInfo tutorial)
    {
        // Comes before the checks, so that turning to a page without a film still ends the last
        // one.
        stop();
        if (!tutorial.containsVideo
            || tutorial.videoInfoList.ElementAtOrDefault(tutorial.currentVideoIndex) is not { videoFile: not null } film)
        {
            return;
        }

        if (!film.videoRawImage.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: the film `{film.Name}` of the tutorial `{tutorial.Name}` has no videoRawImage");
            return;
        }

        mainVideoPlayer = film.videoRawImage.Object.GetOrAdd<VideoPlayer>();
        (mainVideoPlayer.Video, mainVideoPlayer.PlaysInPause) = (film.videoFile, true);
        (mainVideoPlayer.Loops, mainVideoPlayer.Volume) = (film.loopVideo, film.useVideoAudio ? film.videoAudioVolume : 0f);
        // Kept in a field because stop has to remove this very delegate: GetOrAdd can hand out the
        // same player again, where a leftover would answer the next film too.
        ended = () => goOn(tutorial);
        mainVideoPlayer.Ended.Add(ended);
        mainVideoPlayer.Play();
    }

    internal void stop()
    {
        if (mainVideoPlayer.IsAlive() && ended != null)
        {
            mainVideoPlayer.Ended.Remove(ended);
            mainVideoPlayer.Stop();
        }

        (mainVideoPlayer, ended) = (null, null);
    }

    private void goOn(tutorialInfo tutorial)
    {
        if (tutorial.setNextPanelWhenVideoEnds)
        {
            Owner.pages.setNextPanelOnTutorial();
        }
    }
}
