namespace Tarnwick.Game;

/// <summary>A menu that is heard when it appears and when it goes.</summary>
public sealed class openingSounds : Component
{
    public AudioClip? opens;
    public AudioClip? closes;
    public float volume = 0.4f;

    protected override void OnEnable() => Scene.Audio.PlayOnce(opens, volume);

    protected override void OnDisable() => Scene.Audio.PlayOnce(closes, volume);
}
