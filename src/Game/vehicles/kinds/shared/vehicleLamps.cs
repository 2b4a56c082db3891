namespace Tarnwick.Game;

/// <summary>What glows on a vehicle does so while its engine runs: headlights, tail lights, the display before the driver.</summary>
public sealed class vehicleLamps : ComponentPart<motorVehicle>
{
    private readonly List<(Material Lamp, Colour Glow)> lamps = [];

    /// <summary>Finds them by their look, on the vehicle's own model and not on who sits in it.</summary>
    internal void begin()
    {
        List<Renderer> parts = [];
        Object.GetInChildren(parts);
        foreach (Renderer part in parts)
        {
            for (int i = 0; i < part.MaterialCount && part is MeshRenderer && part.Object.GetInParents<playerController>() == null; i++)
            {
                if (part.Glows(i))
                {
                    Material lamp = part.MaterialAt(i);
                    lamps.Add((lamp, lamp.Glow));
                }
            }
        }

        shine(Owner.ignition.isTurnedOn);
    }

    internal void shine(bool isOn)
    {
        foreach ((Material lamp, Colour glow) in lamps)
        {
            lamp.Glow = isOn ? glow : Colour.Black;
        }
    }
}
