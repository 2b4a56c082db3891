using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>
/// Colours that a material has for a while, one over the other, such as that of a mark on somebody who is slowed. Its own is remembered
/// once, for all of them: whoever ends uncovers what lay below.
/// </summary>
internal sealed class coats
{
    private static readonly ConditionalWeakTable<Material, coats> All = [];

    private readonly Material material;
    private readonly Colour own;
    private readonly List<(object By, Colour Colour)> layers = [];

    private coats(Material material) => (this.material, own) = (material, material.Colour);

    /// <summary>The colour that one gave it, or has covered.</summary>
    public static Colour seenBy(object one, Material material) =>
        All.TryGetValue(material, out coats? found) && found.find(one) is >= 0 and var place ? found.layers[place].Colour : material.Colour;

    /// <summary>What would be seen without this one.</summary>
    public static Colour below(object one, Material material)
    {
        if (!All.TryGetValue(material, out coats? found))
        {
            return material.Colour;
        }

        int place = found.find(one);
        return place > 0 ? found.layers[place - 1].Colour : place == 0 ? found.own : material.Colour;
    }

    public static void paint(object one, Material material, Colour colour)
    {
        coats found = All.GetValue(material, static bare => new coats(bare));
        int place = found.find(one);
        if (place < 0)
        {
            found.layers.Add((one, colour));
        }
        else
        {
            found.layers[place] = (one, colour);
        }

        found.show();
    }

    public static void strip(object one, Material material)
    {
        if (!All.TryGetValue(material, out coats? found) || found.find(one) is not (>= 0 and var place))
        {
            return;
        }

        found.layers.RemoveAt(place);
        found.show();
        if (found.layers.Count == 0)
        {
            All.Remove(material);
        }
    }

    private int find(object one)
    {
        for (int i = 0; i < layers.Count; i++)
        {
            if (layers[i].By == one)
            {
                return i;
            }
        }

        return -1;
    }

    private void show() => material.Colour = layers.Count > 0 ? layers[^1].Colour : own;
}
