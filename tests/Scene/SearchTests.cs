/*
 * Checks the searches by tag, name and component type, over the whole scene and from a single
 * object, in the small level of the field `game`. Between searches the tests hide, destroy, move,
 * copy and retag objects, because an answer has to fit the tree as it is at that moment. Results
 * are expected in the order of the tree, from the first root down.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class SearchTests : IDisposable
{
    private readonly TestGame game = TestGame.FromText("""
        {
          "objects": [
            { "name": "Hidden", "active": false, "tag": "enemy", "sampleLamp": {} },
            { "name": "Camp", "children": [
              { "name": "First", "tag": "enemy", "children": [{ "name": "Torch", "sampleLamp": { "enabled": false } }] },
              { "name": "Second", "tag": "enemy", "sampleLamp": {} },
            ] },
            { "name": "Third", "tag": "enemy" },
          ],
        }
        """);

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void OnlyWhatIsActiveAndStaysIsFoundAndAlwaysInTheSameOrder()
    {
        List<SceneObject> enemies = [];
        Scene.FindAllWithTag("enemy", enemies);
        Assert.Equal(["First", "Second", "Third"], enemies.Select(enemy => enemy.Name));
        // The lamp of Torch is disabled but found all the same: what counts is whether its object
        // is active.
        Assert.Equal("Torch", Scene.Find<sampleLamp>()!.Name);

        game["Camp/First"].Destroy();
        // No frame has passed since Destroy, yet First is left out already, and so is Torch below
        // it.
        Assert.Equal("Second", Scene.FindWithTag("enemy")!.Name);
        List<sampleLamp> lamps = [];
        Scene.FindAll(lamps);
        Assert.Equal(["Second"], lamps.Select(lamp => lamp.Name));
        // Tags are compared with regard to upper and lower case.
        Assert.Null(Scene.FindWithTag("Enemy"));
        Assert.Null(Scene.FindObject("Hidden"));
    }

    /// <summary>Who carries a tag is remembered between two searches.</summary>
    [Fact]
    public void WhoeverComesGoesOrChangesIsFoundByHisTagAsHeIs()
    {
        Assert.Equal(["First", "Second", "Third"], Enemies());
        game["Hidden"].SetActive();
        game["Camp"].Destroy();
        // Hidden is the first root and so comes first once it is active; First and Second went
        // with Camp.
        Assert.Equal(["Hidden", "Third"], Enemies());
        game.Frames(1);
        game["Third"].Tag = "friend";
        Scene.Create("Fourth").Tag = "enemy";
        Assert.Equal(["Hidden", "Fourth"], Enemies());
        game["Hidden"].Transform.Parent = game["Third"].Transform;
        Scene.Copy(game["Third"], Vector3.Zero, Quaternion.Identity);
        // The first Hidden now hangs below Third, which stands before Fourth. The copy of Third
        // comes last and brings a Hidden of its own, while both Thirds are friends.
        Assert.Equal(["Hidden", "Fourth", "Hidden"], Enemies());
        game["Third"].SetActive(false);
        // Third takes the Hidden below it out of the search; the one below the copy remains.
        Assert.Equal(["Fourth", "Hidden"], Enemies());

        IEnumerable<string> Enemies()
        {
            List<SceneObject> found = [];
            Scene.FindAllWithTag("enemy", found);
            return found.Select(static enemy => enemy.Name);
        }
    }

    [Fact]
    public void WhoMovesIsFoundWhereHeIsNow()
    {
        List<sampleLamp> lamps = [];
        Scene.FindAll(lamps);
        Assert.Equal(["Torch", "Second"], lamps.Select(lamp => lamp.Name));
        // Nothing is created or destroyed here, only the place in the tree changes: Third stands
        // after Camp, so Torch now follows Second.
        game["Camp/First/Torch"].Transform.Parent = game["Third"].Transform;
        lamps.Clear();
        Scene.FindAll(lamps);
        Assert.Equal(["Second", "Torch"], lamps.Select(lamp => lamp.Name));
        Assert.Equal("Second", Scene.Find<sampleLamp>()!.Name);
    }

    [Fact]
    public void TheSearchedObjectItselfAlwaysCounts()
    {
        // Hidden is inactive, but the object on which the search starts is searched anyway.
        Assert.NotNull(game["Hidden"].GetInChildren<sampleLamp>());
        game["Camp/First"].SetActive(false);
        // First was switched off and isn't where the search starts, so Torch below it is passed
        // over.
        Assert.Equal("Second", game["Camp"].GetInChildren<sampleLamp>()!.Name);
        // Torch is inactive through its parent and still finds the lamp on itself; First is merely
        // the parent of the object that was found.
        Assert.Equal("First", game["Camp/First/Torch"].GetInParents<sampleLamp>()!.Object.Transform.Parent!.Name);
    }

    /// <summary>Among many components the answers are remembered, until one comes or goes.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void WhatComesAndGoesIsFoundAsItIs(int others)
    {
        SceneObject camp = game["Camp"];
        for (int i = 0; i < others; i++)
        {
            camp.Add<AudioSource>();
        }

        // Asked before there is a lamp, so that a remembered "none" has to be given up when one is
        // added.
        Assert.Null(camp.Get<sampleLamp>());
        sampleLamp first = camp.Add<sampleLamp>(), second = camp.Add<sampleLamp>();
        // Each question is put twice, as the second answer may come from memory.
        Assert.Equal((first, first), (camp.Get<sampleLamp>(), camp.Get<sampleLamp>()));
        Scene.Destroy(first);
        // The destroyed lamp is passed over at once, and the frame that follows must not change
        // the answer.
        Assert.Equal((second, second), (camp.Get<sampleLamp>(), camp.Get<sampleLamp>()));
        game.Frames(1);
        Assert.Equal(second, camp.Get<sampleLamp>());
        Scene.Destroy(second);
        Assert.Null(camp.Get<sampleLamp>());
    }

    [Fact]
    public void AnUnknownLayerChangesNothing()
    {
        SceneObject camp = game["Camp"];
        camp.SetLayer("Ignore Rays");
        game.ExpectError("there is no layer \"Ignore Ray\"; did you mean `Ignore Rays`?", () => camp.SetLayer("Ignore Ray"));
        game.ExpectError("there is no layer 32", () => camp.Layer = 32);
        // Both refused writes leave the layer at 1, and the child keeps 0, as a layer isn't handed
        // down.
        Assert.Equal((1, 0), (camp.Layer, game["Camp/First"].Layer));
    }
}
