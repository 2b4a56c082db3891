using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Takes one picture with the camera beside it, saves it and ends the game.</summary>
public sealed class photographer : Component
{
    /// <summary>So long after the start.</summary>
    public int frames;

    /// <summary>Fades in the second half of that time, if one is given.</summary>
    public Renderer? faded;

    /// <summary>Hardly to be seen any more.</summary>
    public Renderer? nearlyGone;

    /// <summary>Only another camera sees them.</summary>
    public List<Renderer> ofAFriend = [];

    /// <summary>They open round the place of this one.</summary>
    public Transform? subject;
    public List<Renderer> opened = [];

    /// <summary>The camera sees no layer.</summary>
    public bool isBlind;

    private int passed;

    protected internal override void OnFrame()
    {
        if (passed == 0 && ofAFriend.Count > 0)
        {
            Camera friend = Scene.Create("Friend").Add<Camera>(static eyes => eyes.Enabled = false);
            ofAFriend.ForEach(one => one.SeenOnlyBy = friend);
        }

        if (isBlind)
        {
            Get<Camera>()!.Layers = default;
        }

        if (subject.IsAlive())
        {
            Get<Camera>()!.Subject = (subject.Position, 1f);
            opened.ForEach(static one => (one.Opacity, one.OpensRoundSubject) = (0.15f, true));
        }

        if (faded.IsAlive() && passed == (frames + 1) / 2)
        {
            faded.Opacity = 0.5f;
        }

        nearlyGone.OrNull()?.Opacity = 0.1f;
        if (passed++ == frames)
        {
            Scene.Folder.Write("photo.png", Get<Camera>()!.TakePicture(300, 200).ToPng());
            Scene.Quit();
        }
    }
}
