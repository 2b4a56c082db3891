namespace Tarnwick.Engine;

/// <summary>An advert at the edge of the picture.</summary>
public interface IBanner
{
    void Load(AdvertRequest request);

    void Show();

    void Hide();
}
