/*
 * Copies components whose properties act on other things, such as materials, bodies and colliders,
 * and checks the result by behaviour. Two tests build a game from text with templates and copy an
 * object made from one. The last goes through the whole ComponentCatalogue, so a component that
 * can't be copied is noticed here.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Copies of the engine's own components, whose properties do more than hold a value.</summary>
public sealed class EngineCopyTests : IDisposable
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ACopyHasTheLookOfTheOriginalForItself()
    {
        MeshRenderer original = Scene.Create("original").Add<MeshRenderer>();
        original.Material.Colour = Colour.Black;
        MeshRenderer copy = Scene.Copy(original, Vector3.Zero, Quaternion.Identity);
        // Changed only after copying: with a shared material the copy would turn white as well.
        original.Material.Colour = Colour.White;
        Assert.Equal(Colour.Black, copy.Material.Colour);
    }

    [Fact]
    public void ACopiedCrateFallsAndLandsLikeItsTemplate()
    {
        using var game = TestGame.FromText("""
            {
              "templates": { "crate": { "solid": { "size": 1 }, "Rigidbody": { "mass": 5 } } },
              "objects": [{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [20, 1, 20] } }, { "template": "crate", "position": [0, 3, 0] }],
            }
            """);
        // Five units aside, so that the two crates don't touch, yet still above the ground, which
        // reaches 10 units to either side.
        SceneObject copy = game.Scene.Copy(game["crate"], new Vector3(5, 3, 0), Quaternion.Identity);
        game.Run(2);

        Assert.Equal(5f, copy.Get<Rigidbody>()!.Mass);
        // The ground is 1 high around -0.5, so its top is at 0, and a crate with an edge of 1
        // comes to rest with its centre at 0.5.
        Assert.InRange(copy.Transform.Position.Y, 0.45f, 0.55f);
        Assert.InRange(game["crate"].Transform.Position.Y, 0.45f, 0.55f);
    }

    [Fact]
    public void ABoxIsAsLargeAsItsMeshInACopyToo()
    {
        using var game = TestGame.FromText("""
            {
              "templates": { "slab": { "MeshRenderer": { "shape": "box", "size": [2, 3, 4] }, "BoxCollider": {} } },
              "objects": [{ "template": "slab" }],
            }
            """);
        SceneObject copy = game.Scene.Copy(game["slab"]);
        // The collider is given no size in the text and takes that of the mesh, 2 by 3 by 4. The
        // copy has to arrive at the same one.
        Assert.Equal((new Vector3(2f, 3f, 4f), new Vector3(2f, 3f, 4f)),
            (game.Get<BoxCollider>("slab").Size, copy.Get<BoxCollider>()!.Size));
    }

    /// <summary>A component that can't be copied would fail only where a template first has it.</summary>
    [Fact]
    public void EveryComponentCanBeCopied()
    {
        foreach (Type type in ComponentCatalogue.All)
        {
            SceneObject template = new(Scene, type.Name);
            // Put into the template store before the component is added, so that it is a template
            // from the start.
            template.Transform.SetParent(Scene.TemplateStore, keepPose: false);
            template.Add(type);

            // Only the engine's own components can live on an otherwise empty object.
            bool isEngine = type.Assembly == typeof(Scene).Assembly;
            SceneObject copy = Scene.Copy(template, isEngine ? null : Scene.TemplateStore);

            // Some add others when they come to life.
            IEnumerable<Component> copied = copy.Components.Take(template.Components.Count);
            Assert.Equal(template.Components.Select(component => component.GetType()), copied.Select(component => component.GetType()));
            // Removed at once, so that no copy is still there when the next type has its turn.
            copy.DestroyNow();
        }
    }
}
