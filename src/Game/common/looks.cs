using System.Numerics;

namespace Tarnwick.Game;

/// <summary>
/// People of one model differ in height and in the colours of skin, hair and one piece of clothing. Which they have follows from the
/// name of the object, so that a loaded game shows the same person.
/// </summary>
public sealed class looks : Component
{
    /// <summary>Any other number than 0 chooses instead of the name.</summary>
    public int person;

    /// <summary>The model's own, multiplied by one of these.</summary>
    public List<Colour> skins = [];
    public List<Colour> hairs = [];
    public List<Colour> clothes = [];

    /// <summary>Models with the same bones, in other clothes. Whoever wears the first may get another one.</summary>
    public List<string> wardrobe = [];

    /// <summary>Against the model's own height, at least and at most.</summary>
    public Vector2 heights = Vector2.One;

    [Partner] public playerController? character { get => field.OrNull(); set; }

    protected override void OnCreate()
    {
        var chance = new Random(person != 0 ? person : nameSeed.of(Object.Name));
        Colour[] dyes = [choose(skins), choose(hairs), choose(clothes)];
        float height = Maths.Lerp(heights.X, heights.Y, (float)chance.NextDouble());
        if (character?.characterMeshGameObject.OrNull() is not { } mesh)
        {
            return;
        }

        Transform figure = mesh.Transform.Parent ?? mesh.Transform;
        figure.LocalScale *= height;
        List<SkinnedRenderer> parts = [];
        figure.Object.GetInChildren(parts, includeInactive: true);
        Mesh? worn = meshOf(0), chosen = wardrobe.Count == 0 ? null : meshOf(chance.Next(wardrobe.Count));
        foreach (SkinnedRenderer part in parts)
        {
            part.Dyes = dyes;
            part.Mesh = part.Mesh == worn && chosen != null ? chosen : part.Mesh;
        }

        Mesh? meshOf(int model) => model >= wardrobe.Count ? null
            : Model.Find(Scene, wardrobe[model])?.Nodes.FirstOrDefault(static node => node.Mesh != null)?.Mesh;

        Colour choose(List<Colour> from) => from.Count == 0 ? Colour.White : from[chance.Next(from.Count)];
    }
}
