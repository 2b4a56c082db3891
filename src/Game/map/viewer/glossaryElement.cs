namespace Tarnwick.Game;

/// <summary>A row of the key to the map.</summary>
public sealed class glossaryElement : Component
{
    public Text? textName;

    /// <summary>Takes the look of the kind's icon.</summary>
    public Image? sign;
    public Toggle? toggle;

    [NotLevelData] public string typeName { get; private set; } = "";

    internal void show(bool state) => toggle.OrNull()?.IsOn = state;

    internal void fill(mapIconType kind, Action<bool> changed)
    {
        typeName = kind.typeName;
        textName.OrNull()?.Value = kind.typeName;
        sign.OrNull()?.Picture = kind.picture;
        sign.OrNull()?.Colour = kind.colour;

        if (toggle.IsAlive())
        {
            toggle.IsOn = true;
            toggle.Changed.Add(changed);
        }
    }
}
