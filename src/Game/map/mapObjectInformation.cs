namespace Tarnwick.Game;

/// <summary>An object's icon on the map.</summary>
[Outline("icons of things on the map")]
public sealed class mapObjectInformation : Component
{
    public void removeMapObject() { }

    public void addMapObject(string mapIconType) { }
}
