/*
 * Checks how the text of a level becomes a scene: values and references reach fields, templates
 * are copied and changed, events are wired, rows are repeated and mistakes are explained. Each
 * test writes its JSON into a game of its own, lets it load and then looks objects up by path.
 * Tests of mistakes load a second level through ExpectError, because the first text is loaded as
 * the game is made. The templates `door` and `list` serve several tests, so a change to their
 * values changes what those tests expect.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class LevelTests
{
    /// <summary>
    /// It has no name of its own, so its copies are called after the file, `door`. The speed 2 and
    /// the red lamp are the values that tests compare with to see whether a change stayed where it
    /// belongs.
    /// </summary>
    private const string Door = """
        {
          "sampleDoor": { "openSpeed": 2, "hinge": "Hinge" },
          "children": [
            { "name": "Hinge", "children": [ { "name": "Lamp", "sampleLamp": { "colour": "#ff0000" } } ] },
          ],
        }
        """;

    [Fact]
    public void AllKindsOfValuesReachTheirFields()
    {
        using var game = TestGame.FromText("""
            {
              // Comments are welcome.
              "objects": [
                { "name": "Values", "tag": "box", "layer": 3, "position": [1, 2, 3], "rotation": 90, "scale": 2,
                  "sampleValues": {
                    "flag": true, "whole": 7, "real": 1.5, "text": "Hi", "choice": "second", "other": 2,
                    "point": [1, 2], "turn": [0, 90, 0], "colour": "#ff000080", "area": [1, 2, 3, 4],
                    "mask": ["Default", "Ignore Rays"],
                    "numbers": [1, 2], "texts": ["a"], "record": { "speed": 3, "inner": { "speed": 4 } },
                    "records": [ { "speed": 5 }, {} ],
                    "target": "Values/Below", "lamp": "Below",
                  },
                  "children": [ { "name": "Below", "sampleLamp": {} } ] },
              ],
            }
            """);

        Transform place = game["Values"].Transform;
        Assert.Equal(("box", 3), (game["Values"].Tag, game["Values"].Layer));
        // A single number as the scale counts for all three axes.
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (place.Position, place.LocalScale));
        // A single number as the rotation turns about the vertical axis, so 90 takes forward to
        // the right. Compared approximately, since turning leaves rounding errors.
        Assert.True(Maths.Approximately(place.Forward, Vector3.Right));
        sampleValues values = game.Get<sampleValues>("Values");
        Assert.Equal((true, 7, 1.5f, "Hi"), (values.flag, values.whole, values.real, values.text));
        // A choice can be given by name or by number. Numbers start at 0, so 2 is the third.
        Assert.Equal((SampleChoice.second, SampleChoice.third), (values.choice, values.other));
        Assert.Equal((new Vector2(1, 2), new Rectangle(1, 2, 3, 4)), (values.point, values.area));
        // The last pair of digits is the opacity: 80 in hexadecimal is 128 of 255.
        Assert.Equal(new Colour(1, 0, 0, 128 / 255f), values.colour);
        // Each named layer sets the bit of its number: `Default` is 0 and `Ignore Rays` is 1,
        // which gives binary 11.
        Assert.Equal(0b11u, values.mask.Bits);
        Assert.Equal([1, 2], values.numbers);
        Assert.Equal(["a"], values.texts);
        // `untouched` isn't in the text, so it must keep the 1 that the record starts with, and
        // not fall to zero.
        Assert.Equal((3f, 4f, 1), (values.record.speed, values.record.inner!.speed, values.record.untouched));
        Assert.Equal([5f, 0f], values.records.Select(record => record.speed));
        // The two references are written differently on purpose of the test: `target` by its path
        // from the root, `lamp` by a name that is looked for nearby. The type of the field decides
        // whether the object or its component is put in.
        Assert.Same(game["Values/Below"], values.target);
        Assert.Same(game.Get<sampleLamp>("Values/Below"), values.lamp);
    }

    [Fact]
    public void ALevelChangesWhatIsInsideATemplate()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "template": "door" },
                { "template": "door", "name": "Fast", "position": [5, 0, 0], "sampleDoor": { "openSpeed": 9 },
                  "inside": { "Hinge/Lamp": { "sampleLamp": { "colour": [0, 0, 1] } } } },
              ],
            }
            """, ("templates/door.json", Door));

        // The first door is left as the template has it and the second gets its own speed, so a
        // change that reached the template would show here.
        Assert.Equal((2f, 9f), (game.Get<sampleDoor>("door").openSpeed, game.Get<sampleDoor>("Fast").openSpeed));
        // The level says nothing about `hinge`. It comes from the template, yet must point to the
        // hinge of this copy and not to that of another door.
        Assert.Same(game["Fast/Hinge"], game.Get<sampleDoor>("Fast").hinge);
        Assert.Equal(new Colour(1, 0, 0), game.Get<sampleLamp>("door/Hinge/Lamp").colour);
        // The path under `inside` starts below the template's root, and a colour may also be
        // written as three numbers.
        Assert.Equal(new Colour(0, 0, 1), game.Get<sampleLamp>("Fast/Hinge/Lamp").colour);
    }

    /// <summary>Another template may consist of the very objects that were read first.</summary>
    [Fact]
    public void WhatOneTemplateChangesInAnotherStaysAsItWasForAllOthers()
    {
        using var game = TestGame.FromText(
            """
            {
              "objects": [
                { "template": "gate" },
                { "template": "gate", "name": "Second" },
                { "template": "twins" },
                { "name": "Maker", "sampleValues": { "target": "template:door" } },
              ],
            }
            """,
            ("templates/door.json", Door),
            ("templates/gate.json", """
                { "sampleValues": { "target": "Fast" },
                  "children": [{ "template": "door", "name": "Fast", "sampleDoor": { "openSpeed": 9 } }] }
                """),
            ("templates/twins.json", """{ "children": [{ "template": "door", "repeat": { "count": 2, "step": [1, 0, 0] } }] }"""));

        // `template:door` puts the template itself into the field, not a copy that stands in the
        // level. Its speed must still be 2 after `gate` has set 9 on the door inside it.
        SceneObject template = game.Get<sampleValues>("Maker").target!;
        Assert.Equal(("door", 2f), (template.Name, template.Get<sampleDoor>()!.openSpeed));
        Assert.Same(template, game.Scene.Templates.Find("door"));
        // There is a `Fast` in both gates, and each gate has to find its own.
        Assert.Same(game["Second/Fast"], game.Get<sampleValues>("Second").target);
        // `gate` is read first and changes its door, while `twins` uses the same template later.
        // Had the change been made on shared objects, the last two would be 9 as well. Repeated
        // objects get a number behind their name, from 1.
        Assert.Equal([9f, 9f, 2f, 2f], Array.ConvertAll(
            ["gate/Fast", "Second/Fast", "twins/door 1", "twins/door 2"], path => game.Get<sampleDoor>(path).openSpeed));
    }

    [Fact]
    public void ShortFormsSayTheSame()
    {
        using var game = TestGame.FromText("""
            {
              // Templates that only this level needs.
              "templates": {
                "lamp": { "sampleLamp": "#ff0000", "sampleValues": { "records": [{ "speed": 1 }, { "speed": 2, "untouched": 5 }] } },
                "post": { "children": [{ "template": "lamp" }] },
              },
              "objects": [
                { "template": "post" },
                { "template": "lamp", "scale": 2,
                  "sampleValues": { "records": { "1": { "speed": 7 }, "+": [{ "speed": 8 }] }, "text": ["Two", "lines"], "point": 3, "target": "template:post" } },
              ],
            }
            """);

        // A bare value in place of the component's fields was enough to set the lamp's colour.
        Assert.Equal(new Colour(1, 0, 0), game.Get<sampleLamp>("post/lamp").colour);
        sampleValues values = game.Get<sampleValues>("lamp");
        // The template has the speeds 1 and 2. The key `1` changes the second entry's speed to 7
        // and leaves its `untouched` at 5; `+` appends an entry with speed 8, which starts with
        // the default 1.
        Assert.Equal([(1f, 1), (7f, 5), (8f, 1)], values.records.Select(record => (record.speed, record.untouched)));
        // A list of texts is joined with line breaks, and one number fills both parts of a point.
        Assert.Equal(("Two\nlines", new Vector2(3)), (values.text, values.point));
        // The field holds a template, so it is copied into the scene before its path is looked at.
        // The copy must bring along the `lamp` nested in it.
        Assert.Equal("post/lamp", game.Scene.Copy(values.target!).Find("lamp")!.Path);
    }

    /// <summary>Whoever puts one more before it changes nobody's levels.</summary>
    [Theory]
    [InlineData("\"Fast\": { \"speed\": 7, \"name\": \"Slow\" }, \"Slow\": { \"speed\": 3 }", "3 7 1 1")]
    [InlineData("\"1\": { \"speed\": 7 }", "1 7 1 1")]
    public void ALevelChangesAnEntryOfAListByItsName(string change, string speeds)
    {
        using TestGame game = ChangeList(change);
        // In the first case `Fast` is renamed to `Slow` in the same change that also addresses
        // `Slow`. The names therefore have to be matched against the template's list as it was:
        // the first entry gets 3 and the second 7. In the second case a number picks the entry by
        // its position, from 0.
        game.Scene.LoadLevel("named");
        Assert.Equal(speeds, string.Join(' ', game.Get<sampleValues>("list").records.Select(static record => record.speed)));
    }

    [Theory]
    [InlineData("\"Fsat\": {}", "`sampleValues.records` has no `Fsat`, only Slow, Fast, Twin; did you mean `Fast`?")]
    [InlineData("\"Twin\": {}", "`sampleValues.records` has several `Twin`: write the number of the one you mean, from 0 to 3")]
    [InlineData("\"4\": {}", "`sampleValues.records` has no `4`, only Slow, Fast, Twin")]
    public void ANameThatNoEntryOfAListHasIsTold(string change, string error)
    {
        using TestGame game = ChangeList(change);
        // The list has four entries, two of them called `Twin`. A misspelt name gets a suggestion,
        // a name that fits twice asks for a number, and 4 is the first number past the end.
        game.ExpectError(error, () => game.Scene.LoadLevel("named"));
    }

    [Fact]
    public void WiredEventsCallTheirTargets()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Button", "sampleDoor": { "onOpen": [
                    ["Lamp", "setColour", "#00ff00"],
                    ["Lamp", "sampleLamp.enabled", false],
                    ["Hidden", "setActive", true],
                ] } },
                { "name": "Lamp", "sampleLamp": {} },
                { "name": "Hidden", "active": false },
                { "name": "Taker", "sampleValues": { "onLight": [".", "take"] } },
              ],
            }
            """);
        // An entry names a target, an operation and an argument. One raise must run all three
        // entries: an operation without its component's name, a field of a named component, and
        // one on an object that is inactive and must be found all the same.
        game.Get<sampleDoor>("Button").onOpen.Raise();
        sampleValues taker = game.Get<sampleValues>("Taker");
        // `take` is wired without an argument, so it receives what the event is raised with. A
        // single entry needs no outer list, and `.` stands for the object that has the event.
        taker.onLight.Raise(game["Hidden"].Add<Light>());

        Assert.Equal(new Colour(0, 1, 0), game.Get<sampleLamp>("Lamp").colour);
        Assert.False(game.Get<sampleLamp>("Lamp").Enabled);
        Assert.True(game["Hidden"].IsActive);
        Assert.Same(game["Hidden"], taker.taken);
    }

    /// <summary>So a guard can open a gate when he dies, and still fall.</summary>
    [Fact]
    public void ALevelAddsToTheEventsOfATemplate()
    {
        using var game = TestGame.FromText("""
            {
              "templates": { "button": { "sampleDoor": { "onOpen": [".", "sampleDoor.enabled", false] } } },
              "objects": [
                { "template": "button", "sampleDoor": { "onOpen": { "+": ["Lamp", "setColour", "#00ff00"] } } },
                { "name": "Lamp", "sampleLamp": {} },
              ],
            }
            """);
        game.Get<sampleDoor>("button").onOpen.Raise();
        // Both must have happened: the entry from the template switches the door off, and the one
        // added with `+` colours the lamp.
        Assert.Equal((false, new Colour(0, 1, 0)), (game.Get<sampleDoor>("button").Enabled, game.Get<sampleLamp>("Lamp").colour));
    }

    /// <summary>It is made before the lamp, as is what the level sets down of it. What is near comes first.</summary>
    [Fact]
    public void ATemplateOfTheLevelCallsWhatStandsThere()
    {
        using var game = TestGame.FromText("""
            {
              "templates": {
                "button": { "sampleDoor": { "onOpen": [["Lamp", "setColour", "#00ff00"], [".", "sampleDoor.enabled", false]] } },
                "board": { "children": [{ "template": "button" }] },
              },
              "objects": [
                { "name": "Hall", "children": [{ "template": "board" }, { "name": "Lamp", "sampleLamp": {} }] },
                { "name": "Lamp", "sampleLamp": {} },
                { "name": "Maker", "sampleValues": { "target": "template:button" } },
              ],
            }
            """);
        var green = new Colour(0, 1, 0);
        game.Get<sampleDoor>("Hall/board/button").onOpen.Raise();
        // There are two lamps. The button stands deep inside `Hall`, so the one in `Hall` is
        // nearer than the one at the root, while `.` still means the button itself.
        Assert.Equal((green, false), (game.Get<sampleLamp>("Hall/Lamp").colour, game.Get<sampleDoor>("Hall/board/button").Enabled));
        // Checked before the copy below is raised, which does turn this lamp green.
        Assert.NotEqual(green, game.Get<sampleLamp>("Lamp").colour);

        // A copy made while the game runs stands outside `Hall`, so the same wiring must now lead
        // to the lamp at the root.
        sampleDoor made = game.Scene.Copy(game.Get<sampleValues>("Maker").target!).Get<sampleDoor>()!;
        made.onOpen.Raise();
        Assert.Equal((green, false), (game.Get<sampleLamp>("Lamp").colour, made.Enabled));
    }

    [Fact]
    public void ARowOfEqualObjectsIsWrittenOnce()
    {
        using var game = TestGame.FromText("""
            { "objects": [ { "name": "Stair", "position": [0, 1, 0], "repeat": { "count": 3, "step": [0, 0.2, 1], "turn": 90 } } ] }
            """);

        Assert.Equal(["Stair 1", "Stair 2", "Stair 3"], game.Scene.Roots.Select(root => root.Name));
        // The step turns along with the row. The second stair is at (0, 1.2, 1); there the step
        // has turned by 90 degrees to (1, 0.2, 0), which puts the third at (1, 1.4, 1).
        Assert.True(Maths.Approximately(new Vector3(1, 1.4f, 1), game["Stair 3"].Transform.Position));
    }

    /// <summary>
    /// Each case is the inside of the `objects` list, followed by a part of the message it must
    /// cause. A case may hold several objects, or break out of the list: the one with `object`
    /// closes it and opens a second key, and the rest of the frame closes that.
    /// </summary>
    [Theory]
    [InlineData("""{ "name": "A/B" }""", "a name can't be \"A/B\"")]
    [InlineData("""{ "name": "A", "name": "B" }""", "`name` is given twice")]
    [InlineData("""{ "tag": "enmy" }""", "content/project.json lists no tag `enmy`; did you mean `enemy`?")]
    [InlineData("""{ "layer": "Defalt" }""", "`layer` expects the name or number of a layer, not the text \"Defalt\"; did you mean `Default`?")]
    [InlineData("""{ "repeat": { "count": 0 } }""", "`repeat.count` expects 1 to 1000, not 0")]
    [InlineData("""{ "template": "loop" }""", "template `loop` is made from itself")]
    [InlineData("""{ "sampleValues": { "target": "Twin" } }, { "name": "Twin" }, { "name": "Twin" }""", "several objects are called `Twin`")]
    [InlineData(
        """{ "sampleValues": { "target": "Car/Tank" } }, { "name": "Car" }, { "name": "Car", "children": [{ "name": "Tank" }] }""",
        "several objects are called `Car`")]
    [InlineData(
        """{ "name": "Hut", "children": [{ "name": "Hut door", "children": [{ "sampleValues": { "target": "Hut dor" } }] }] }""",
        "no object `Hut dor`; did you mean `Hut door`?")]
    [InlineData("""{ "sampleValues": { "target": "loop" } }""", "no object `loop`; for the template write `template:loop`")]
    [InlineData("""{ "sampleValues": { "lamp": "." } }""", "`sampleValues.lamp`: `.` has no component `sampleLamp`")]
    [InlineData(
        """{ "name": "Lamp", "sampleLamp": {} }, { "name": "Post", "sampleDoor": { "onOpen": ["Lamp", "turnOn"] }, "children": [{ "name": "Lamp" }] }""",
        "`Lamp` (here `Post/Lamp`) has no operation `turnOn`")]
    [InlineData("""{ "sampleValues": { "choice": "secnd" } }""", "expects first, second, third, not the text \"secnd\"; did you mean `second`?")]
    [InlineData("""{ "sphereController": { "maxForwardSpeed": 9 } }""", "no field `maxForwardSpeed` on `sphereController`; it is in `settings`")]
    [InlineData("""{ "sampleValues": { "records": [{}, { "sped": 1 }] } }""", "no field `sped` on `sampleValues.records[1]`; did you mean `speed`?")]
    [InlineData("""{ "sampleDoor": { "speed": 1 } }""", "no field `speed` on `sampleDoor`; did you mean `openSpeed`?")]
    [InlineData("""{ "Shuttle": { "path": 1 } }""", "no field `path` on `Shuttle`, only `way`, `seconds`, `rest`")]
    [InlineData("""{ "sampleValues": { "whole": 1.5 } }""", "`sampleValues.whole` expects a whole number, not 1.5")]
    [InlineData("""{ "inside": { "Arm": {} } }""", "no object `Arm` inside")]
    [InlineData("""{ "sampleDoor": {}, "openSpeed": 2 }""", "an object has no `openSpeed`, nor is there a component of that name; its `sampleDoor` has: write `\"sampleDoor\": { \"openSpeed\": … }`")]
    [InlineData("""{} ], "object": [ {}""", "a level has no `object`, only `objects` and `templates`")]
    [InlineData("""{ "name": "A" """, "this is not valid JSON")]
    [InlineData("""{ "name": "A" } { "name": "B" }""", "a comma or a quotation mark is missing")]
    [InlineData("""{ "name": "A, "active": false }""", "a comma or a quotation mark is missing")]
    [InlineData("""{ "name": "\uD800" }""", "this is not valid JSON")]
    public void AMistakeIsExplained(string objects, string message)
    {
        // The template `loop` contains itself. It serves the case that uses it and the one that
        // writes its name without `template:`.
        using var game = new TestGame(
            ("levels/wrong.json", $$"""{ "objects": [ {{objects}} ] }"""),
            ("templates/loop.json", """{ "children": [{ "template": "loop" }] }"""));
        game.ExpectError(message, () => game.Scene.LoadLevel("wrong"));
    }

    [Fact]
    public void ASolidStandsWhereItsUndersideIs()
    {
        using var game = TestGame.FromText("""
            {
              "templates": { "ramp": { "solid": { "shape": "ramp", "size": [1, 2, 1] } } },
              "objects": [{ "template": "ramp", "stand": [0, 1, 0], "solid": { "size": [1, 3, 1] }, "repeat": { "count": 2, "step": [0, 3, 0] } }],
            }
            """);
        // `stand` gives the underside, at height 1, and half the height is added to get the
        // position. The level changes the height from 2 to 3, so that is 1 + 1.5 = 2.5; the
        // template's height would give 2.
        Assert.Equal(2.5f, game["ramp 1"].Transform.Position.Y, 0.001f);
        // The step of 3 is added to the first one's position: 2.5 + 3 = 5.5.
        Assert.Equal(5.5f, game["ramp 2"].Transform.Position.Y, 0.001f);
    }

    [Fact]
    public void AWrongLevelNamesAllItsMistakesAndLeavesTheSceneAlone()
    {
        using var game = TestGame.FromText(
            """{ "objects": [ { "name": "Old" } ] }""", ("templates/door.json", Door), ("levels/wrong.json", """
            {
              "objects": [
                { "name": "Front", "sampleDoor": {
                    "openSped": 2,
                    "hinge": "Hnge",
                    "onOpen": [["Lamp", "setColor", "#00ff00"], ["Lamp", "setColour", 5], ["Lamp", "setColour"]],
                } },
                { "name": "Lamp", "sampleLamp": {}, "sampleLmp": {}, "position": [1, 2] },
                { "name": "Hinge", "template": "dor" },
                { "name": "Post", "position": [0, "1", 0] },
                { "template": "dor", "repeat": { "count": 3 } },
              ],
            }
            """));

        // The mistakes come in the order of the lines, counted from the first brace of the level's
        // text, so moving a line there means changing the number here. `Hinge` is suggested
        // although that object's own template is missing, and the row of three with the unknown
        // template is blamed once, not three times.
        const string Expected = """
            level `wrong` was not loaded:
            content/levels/wrong.json:4: Front: no field `openSped` on `sampleDoor`; did you mean `openSpeed`?
            content/levels/wrong.json:5: Front: `sampleDoor.hinge`: no object `Hnge`; did you mean `Hinge`?
            content/levels/wrong.json:6: Front: `sampleDoor.onOpen`: `Lamp` has no operation `setColor`; did you mean `setColour`?
            content/levels/wrong.json:6: Front: `sampleDoor.onOpen: setColour` expects a colour: "#rrggbb", "#rrggbbaa" or [red, green, blue] from 0 to 1, not 5
            content/levels/wrong.json:6: Front: `sampleDoor.onOpen`: `setColour` needs an argument (Colour) in third place
            content/levels/wrong.json:8: Lamp: an object has no `sampleLmp`, nor is there a component of that name; did you mean `sampleLamp`?
            content/levels/wrong.json:8: Lamp: `position` expects [x, y, z], not a list of 2
            content/levels/wrong.json:9: no template `dor`; did you mean `door`?
            content/levels/wrong.json:10: Post: `position[1]` expects a number, not the text "1"
            content/levels/wrong.json:11: no template `dor`; did you mean `door`?
            """;
        // ExpectError is content with a part of the message. The whole text is compared below,
        // where the last entry of the log must hold the complete list.
        game.ExpectError("wrong", () => game.Scene.LoadLevel("wrong"));
        Assert.Equal(Expected, game.Scene.Log.Entries.Last().Text);
        // The level that was there stays, and no object of the wrong one has been added, not even
        // `Front` or `Lamp`, whose names were fine.
        Assert.Equal("Old", Assert.Single(game.Scene.Roots).Name);
    }

    [Fact]
    public void AComponentThatCannotBeMadeIsReportedAndNotThrown()
    {
        using var game = TestGame.FromText(
            """{ "objects": [ { "name": "Old" } ] }""", ("levels/faulty.json", """{ "objects": [ { "sampleFaulty": {} } ] }"""));
        // The switch is static and so outlives this game. It is turned back in `finally`, or a
        // failed assertion would leave the component broken for whatever runs later.
        sampleFaulty.Fails = true;
        try
        {
            // The text of the exception becomes a part of the reported error, and LoadLevel itself
            // returns instead of throwing.
            game.ExpectError("`sampleFaulty` can't be made: no luck today", () => game.Scene.LoadLevel("faulty"));
        }
        finally
        {
            sampleFaulty.Fails = false;
        }

        // This mistake shows up when the component is made and not when the text is read, and
        // still the old level has to remain as it was.
        Assert.Equal("Old", Assert.Single(game.Scene.Roots).Name);
    }

    /// <summary>The level "named" changes a list that its template has.</summary>
    private static TestGame ChangeList(string change) => new(
        ("templates/list.json", """
        { "sampleValues": { "records": [{ "name": "Slow", "speed": 1 }, { "name": "Fast", "speed": 1 }, { "name": "Twin", "speed": 1 },
          { "name": "Twin", "speed": 1 }] } }
        """),
        ("levels/named.json", $$"""{ "objects": [{ "template": "list", "sampleValues": { "records": { {{change}} } } }] }"""));
}
