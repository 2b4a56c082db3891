namespace Tarnwick.Game;

/// <summary>Shows under a pointer what it drags, as soon as it was held for a moment.</summary>
internal sealed class draggedPicture
{
    private Texture? texture;
    private double heldSince;

    public void hold(Texture? picture, double now) => (texture, heldSince) = (picture, now);

    public void follow(SceneObject? window, Touch pointer, double now, float secondsUntilShown)
    {
        if (window.IsAlive() && now > heldSince + secondsUntilShown)
        {
            window.SetActive(true);
            window.GetInChildren<RawImage>()?.Texture = texture;
            window.Transform.Position = new Vector3(pointer.Position, window.Transform.Position.Z);
        }
    }
}
