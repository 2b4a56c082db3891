namespace Tarnwick.Game;

/// <summary>A lamp that can be switched on once somebody has put a bulb in.</summary>
public sealed class simpleLamp : Component, ISavedProgress
{
    public SceneObject? lampLight;
    public bool hasLamp;
    public AudioClip? switchSound;

    [ActsOnce]
    public void activateDevice()
    {
        // A switch clicks without a bulb, too.
        Get<AudioSource>()?.PlayOnce(switchSound);
        if (hasLamp)
        {
            lampLight.OrNull()?.SetActive(!lampLight!.IsActiveSelf);
        }
    }

    public void lampPlaced() => hasLamp = true;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("has its bulb", hasLamp);
        kept.put("shines", lampLight.OrNull() is { IsActiveSelf: true });
    }

    void ISavedProgress.read(savedValues kept) => hasLamp = kept.isTrue("has its bulb");

    void ISavedProgress.tellAgain(savedValues kept) => lampLight.OrNull()?.SetActive(kept.isTrue("shines"));

    protected override void OnCreate() => savedProgress.restore(this);
}
