/*
 * Draws small scenes, written as JSON, through `Studio.Photograph` and checks the colours of
 * single pixels or counts pixels of one kind. The second argument, where given, sets such things
 * as how many frames run before the picture is taken. Pictures are 300 by 200 pixels with row 0 at
 * the bottom, and the view's axis meets them at about (150, 100). They span 2 * 0.57735 times the
 * distance in height, so a metre is about 17 pixels long at 10 metres and 9 at 20. The background
 * is pure green, which matters wherever a test reads the green channel.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Small scenes, drawn by the real window.</summary>
public sealed class PictureTests
{
    /// <summary>At a distance of 20 metres.</summary>
    private const float MetresOfAPixel = 20f * 2f * 0.57735f / 200f;

    /// <summary>Also shows that a picture stands upright: the camera sees red above and blue below.</summary>
    [DisplayFact]
    public void ACameraTakesAPictureOfAnySize()
    {
        Picture picture = Studio.Photograph("""
            { "position": [0, 2, 10], "MeshRenderer": { "shape": "panel", "size": [4, 4, 1], "material": { "shader": "Unlit" }, "colour": "#ff0000" } },
            { "position": [0, -2, 10], "MeshRenderer": { "shape": "panel", "size": [4, 4, 1], "material": { "shader": "Unlit" }, "colour": "#0000ff" } },
            """);
        Assert.Equal((300, 200), (picture.Width, picture.Height));
        // At 10 metres, row 120 lies about 1.2 metres above the axis, on the red panel, and row 80
        // as far below it, on the blue one. Column 10 is some 8 metres to the left, past both
        // panels, and shows the background.
        Assert.Equal(new Vector3(1f, 0f, 0f), picture.ColourAt(150, 120));
        Assert.Equal(new Vector3(0f, 0f, 1f), picture.ColourAt(150, 80));
        Assert.Equal(new Vector3(0f, 1f, 0f), picture.ColourAt(10, 100));
    }

    /// <summary>A hundred dim lamps stand in the file before the one that lights the wall.</summary>
    [DisplayFact]
    public void TheLampThatShinesBrightestHereIsNeverLeftOut()
    {
        // The dim lamps at z = 60 reach 55 metres, to z = 5, and so do touch the wall at 9.5. They
        // compete with the spot for a place among the wall's lamps, though they add next to
        // nothing.
        Picture picture = Studio.Photograph("""
            { "Atmosphere": { "ambientLight": 0 } }, { "Light": { "type": "sun", "intensity": 0 } },
            { "position": [0, 0, 10], "MeshRenderer": { "shape": "box", "size": [30, 30, 1] } },
            { "position": [0, 0, 60], "repeat": { "count": 100 }, "Light": { "type": "point", "range": 55, "intensity": 0.001 } },
            { "position": [0, 0, 3], "Light": { "type": "spot", "angle": 20, "range": 15, "intensity": 3 } },
            """);
        Assert.True(picture.ColourAt(150, 100).X > 0.5f);
        // Column 20 is about 7 metres left of the middle and outside the spot's cone. It shows
        // that the brightness in the middle comes from the spot.
        Assert.True(picture.ColourAt(20, 100).X < 0.1f);
    }

    /// <summary>
    /// The same evenly lit wall, half of it in a room: light dies away towards the room's corner, and outside nothing changes.
    /// </summary>
    [DisplayFact]
    public void RoomsAreDarkerInTheirCorners()
    {
        Picture picture = Studio.Photograph("""
            { "Atmosphere": { "hazeDistance": 0 } }, { "Light": { "type": "sun", "intensity": 0 } },
            { "position": [0, 0, 10.5], "MeshRenderer": { "shape": "box", "size": [40, 30, 1] } },
            { "position": [-10, -10, 5], "Room": { "size": [20, 20, 10], "skyLight": 0.6 } },
            """);
        // The room's side at x = 0 falls on column 150. Column 146 is thus just inside the corner,
        // 70 well inside the room and 200 outside it.
        float middle = picture.ColourAt(70, 100).X, corner = picture.ColourAt(146, 100).X, outside = picture.ColourAt(200, 100).X;
        Assert.True(corner < middle * 0.8f && middle < outside * 0.95f, $"Corner {corner}, middle {middle}, outside {outside}.");
    }

    /// <summary>Where a box stands in a room, the floor is dark along its foot, and nowhere else.</summary>
    [DisplayFact]
    public void WhatStandsInARoomDarkensTheFloorAlongItsFoot()
    {
        const string Inside = """{ "position": [0, -3, 8], "Room": { "size": [40, 9, 40], "skyLight": 1, "cornerShade": 0 } },""";
        (float foot, float floor) = Look(Inside, height: 0f);
        Assert.True(foot < floor * 0.85f, $"At its foot {foot}, before it {floor}.");
        // The two cases without a dark foot: no room around the box, and a box that hangs 0.4
        // metres above the floor. Both allow 4 per cent of difference.
        foreach ((string room, float height) in new[] { ("", 0f), (Inside, 0.4f) })
        {
            (foot, floor) = Look(room, height);
            Assert.InRange(foot, floor * 0.96f, floor * 1.04f);
        }

        static (float Foot, float Floor) Look(string room, float height)
        {
            Picture picture = Studio.Photograph($$"""
                { "Atmosphere": { "hazeDistance": 0 } }, { "Light": { "type": "sun", "intensity": 0 } }, {{room}}
                { "position": [0, -2.5, 8], "solid": { "size": [12, 1, 30] } },
                { "position": [0, {{height - 1.5f}}, 7.5], "solid": { "size": [1.4, 1, 1] } },
                """, """{ "frames": 8 }""");
            // The floor's top is at y = -2 and the box's front at z = 7. Row 49 meets the floor at
            // about z = 6.9, right at the foot, and row 15 at about 4.1, well before it.
            return (picture.ColourAt(150, 49).Y, picture.ColourAt(150, 15).Y);
        }
    }

    /// <summary>A wall of one piece under rows of small lamps: a shader has room for so many of each kind, and all shine.</summary>
    [DisplayFact]
    public void EachOfManyLampsShinesOnItsPlace()
    {
        foreach ((int count, string type) in new[] { (3, "point"), (7, "point"), (21, "point"), (3, "spot"), (7, "spot") })
        {
            // The lamps hang 0.3 metres before the wall and reach 0.4, so each lights a circle of
            // about 0.26 metres radius. With 0.5 metres between them, the light has faded where
            // two circles meet, and they can be counted apart.
            Picture picture = Studio.Photograph($$"""
                { "Atmosphere": { "ambientLight": 0 } }, { "Light": { "type": "sun", "intensity": 0 } },
                { "position": [0, 0, 10.5], "MeshRenderer": { "shape": "box", "size": [40, 40, 1] } },
                { "position": [{{-(count - 1) * 0.25f}}, 0, 9.7], "repeat": { "count": {{count}}, "step": [0.5, 0, 0] }, "Light": { "type": "{{type}}", "angle": 70, "range": 0.4, "intensity": 1 } },
                """);
            // One row is enough, as the lamps stand in a line at y = 0; the end row 101 is not
            // included.
            Assert.Equal(count, CountLights(picture, 100, 101));
        }
    }

    /// <summary>
    /// Only the patches that a lamp reaches are painted with it, and its light doesn't end at their edges. With so many things at rest, the
    /// ground is part of the scenery.
    /// </summary>
    [DisplayFact]
    public void EachLampShinesOnTheGroundAroundIt()
    {
        // The lamps stand at x = -15 to 15, evenly about the middle, 1 metre above the ground, and
        // light circles of about 2.3 metres radius. The twenty boxes are behind the camera: they
        // are there to make the scene large enough for merged scenery, not to be seen.
        Picture picture = Studio.Photograph("""
            { "Atmosphere": { "ambientLight": 0, "hazeDistance": 0 } }, { "Light": { "type": "sun", "intensity": 0 } },
            { "position": [0, -6, 20], "Landscape": { "size": [60, 60], "waves": 0, "grassDensity": 0 } },
            { "position": [-15, -5, 20], "repeat": { "count": 6, "step": [6, 0, 0] }, "Light": { "type": "point", "range": 2.5, "intensity": 3 } },
            { "position": [0, 0, -20], "repeat": { "count": 20, "step": [1, 0, 0] }, "MeshRenderer": { "shape": "box" } },
            """, """{ "frames": 20 }""");
        // Rows 40 to 55 show the ground from about z = 17.5 to 23.3, which takes in the circles
        // around z = 20.
        Assert.Equal(6, CountLights(picture, 40, 56));
        int left = 0, right = 0;
        for (int y = 30; y < 70; y++)
        {
            for (int x = 0; x < 150; x++)
            {
                left += picture.ColourAt(x, y).Y > 0.1f ? 1 : 0;
                // Column 299 - x is the mirror image of x. The scene is symmetric, so a circle cut
                // off at a patch's edge on one side would upset the balance between the halves.
                right += picture.ColourAt(299 - x, y).Y > 0.1f ? 1 : 0;
            }
        }

        Assert.InRange(right, left * 0.9f, left * 1.1f);
    }

    /// <summary>
    /// Far away, the light of a low sun brushes along a wall and over a ledge on it that juts out more towards its foot: the ledge's long
    /// shadow ends in a straight line, not in steps.
    /// </summary>
    [DisplayFact]
    public void LongShadowsEndInSmoothLines()
    {
        Picture picture = Studio.Photograph("""
            { "Atmosphere": { "ambientLight": 0.1, "hazeDistance": 0 } }, { "rotation": [0, 80, 0], "Light": { "type": "sun", "intensity": 3 } },
            { "position": [0, 0, 50.5], "MeshRenderer": { "shape": "box", "size": [200, 100, 1] } },
            { "position": [-12, 0, 50], "rotation": [4, 0, 0], "MeshRenderer": { "shape": "box", "size": [4, 60, 5] } },
            { "position": [0, 0, 60], "repeat": { "count": 20 }, "MeshRenderer": { "shape": "box" } },
            """);
        const int lowest = 20, highest = 140;
        // One entry for each row from 20 to 140: the column, with its fraction, where the shadow
        // ends.
        float[] ends = [.. Enumerable.Range(lowest, highest - lowest + 1).Select(FindEnd)];
        // The slope in columns per row. The middles of the first and last twenty rows lie
        // `ends.Length - 20`, here 101, rows apart. Averaging over twenty keeps one odd row from
        // tilting the line.
        float lean = (ends[^20..].Average() - ends[..20].Average()) / (ends.Length - 20), middle = ends.Average();
        // The mean distance from a straight line with that slope through the middle row. A shadow
        // that ends in steps strays further from it than a smooth one.
        float stray = ends.Select((end, i) => MathF.Abs(end - middle - (lean * (i - (ends.Length / 2))))).Average();
        // The lean must be negative, because the ledge juts out less higher up and its shadow gets
        // shorter there. It also proves that a slanting edge was measured.
        Assert.True(lean < -0.2f && stray < 0.7f, $"It leans by {lean} and strays by {stray} pixels.");

        // Where it is half as bright as in the sun, in parts of a pixel.
        float FindEnd(int y)
        {
            float half = picture.ColourAt(290, y).X * 0.5f, before = 0f;
            for (int x = 120; x < 290; x++)
            {
                float here = picture.ColourAt(x, y).X;
                if (here > half)
                {
                    return x - ((here - half) / (here - before));
                }

                before = here;
            }

            return 290f;
        }
    }

    /// <summary>Its crown is right before the eye and nearly gone, and so is its trunk, not only as far as the crown covers it.</summary>
    [DisplayFact]
    public void ATreeThatGivesWayLeavesNoStump()
    {
        Picture picture = Studio.Photograph(
            """
            { "Atmosphere": { "hazeDistance": 0 } }, { "name": "Somebody", "position": [-3, 0, 5] },
            { "name": "Trunk", "position": [0.8, -0.5, 2.4], "MeshRenderer": { "shape": "box", "size": [0.5, 4, 0.5], "material": { "shader": "Unlit" }, "colour": "#ff0000" } },
            { "name": "Crown", "position": [0.8, 1.2, 2.4], "MeshRenderer": { "shape": "box", "size": [3, 3, 3], "material": { "shader": "Unlit" }, "colour": "#0000ff" } },
            """,
            """{ "frames": 4, "subject": "Somebody", "opened": ["Trunk", "Crown"] }""");
        // Both pixels lie on the trunk. The ray through row 25 passes beneath the crown, the one
        // through row 120 goes through it.
        float foot = picture.ColourAt(210, 25).X, above = picture.ColourAt(210, 120).X;
        // Some red must remain, to show that the trunk was hit at all. If the trunk faded only
        // behind the crown, its foot would be much redder than the part above.
        Assert.True(foot > 0.2f && MathF.Abs(foot - above) < 0.15f, $"red {foot} at its foot, {above} in the crown");
    }

    /// <summary>A raft lays its shadow on the water, and none on the ground below; rocks under water and things on land do.</summary>
    [DisplayFact]
    public void WhatFloatsDoesNotShadeTheGroundUnderTheWater()
    {
        // `LEVEL` is replaced by the water's height. The sun shines to the right and down, so
        // shadows fall beside the thing and not beneath it.
        const string sea = """
            { "Atmosphere": { "hazeDistance": 0 } }, { "rotation": [40, 90, 0], "Light": { "type": "sun", "intensity": 1 } },
            {
              "position": [0, -6, 20],
              "Landscape": { "size": [60, 60], "waves": 0, "grassDensity": 0, "places": [{ "at": [0, 14], "size": [20, 6], "height": -3 }] }
            },
            { "position": [0, LEVEL, 20], "MeshRenderer": { "shape": "plane", "size": [60, 1, 60], "material": { "shader": "Water" }, "colour": "#ffffff00" } },
            { "position": [0, -8, 20], "repeat": { "count": 20 }, "MeshRenderer": { "shape": "box", "size": 0.5 } },
            """;
        // The raft's underside is at -3, just on the water. The second thing is 1.5 metres under
        // water. In the third case the water is at -7, below the ground at -6, so the thing hangs
        // over dry land.
        Assert.Equal((0, true, true), (CountShaded(-2.9f, -3f), CountShaded(-4.5f, -3f) > 30, CountShaded(-4.5f, -7f) > 30));

        // To the right of the thing, where its shadow falls on the ground.
        int CountShaded(float height, float waterLevel)
        {
            string place = sea.Replace("LEVEL", $"{waterLevel}");
            // The same place without the thing is the measure, pixel by pixel, so that the
            // ground's own light and dark don't count as shadow.
            Picture empty = Studio.Photograph(place);
            Picture picture = Studio.Photograph(
                $$"""{{place}} { "position": [0, {{height}}, 20], "MeshRenderer": { "shape": "box", "size": [2, 0.2, 2] } },""");
            int shaded = 0;
            // The thing reaches 1 metre to the right, to about column 159. Starting at 163 keeps
            // its own pixels out of the count.
            for (int x = 163; x < 240; x++)
            {
                for (int y = 20; y < 80; y++)
                {
                    shaded += picture.ColourAt(x, y).Y < empty.ColourAt(x, y).Y * 0.85f ? 1 : 0;
                }
            }

            return shaded;
        }
    }

    /// <summary>A beam is a flat strip. From inside it would end in a straight edge across sky and ground.</summary>
    [DisplayFact]
    public void ABeamIsSeenFromOutsideAndHasNoEdgeFromInside()
    {
        // The strip is 4 to 5 metres wide. From 12 metres it is seen as a whole; from 1 metre the
        // eye is within its width.
        Assert.Equal((true, false), (IsSeen(12f), IsSeen(1f)));

        static bool IsSeen(float distance) => Studio.Photograph($$"""
            {
              "position": [0, 0, {{distance}}],
              "LineRenderer": {
                "material": { "shader": "Beam" }, "points": [[0, -30, 0], [0, 30, 0]], "usesWorldSpace": false, "startWidth": 4, "endWidth": 5,
                "startColour": "#ff0000", "endColour": "#ff0000",
              },
            },
            """).ColourAt(150, 100).X > 0.5f;
    }

    /// <summary>
    /// The wall's front at z = 6.5 is nearer than the label at 8 and covers the whole text, so not
    /// one red pixel may be left.
    /// </summary>
    [DisplayFact]
    public void LabelsAreWrittenInTheWorldAndHiddenByWhatIsNearer()
    {
        const string label =
            """{ "position": [0, 0, 8], "TextLabel": { "value": "IIIIIIII", "size": 6, "colour": "#ff0000", "hasShadow": false } },""";
        const string wall =
            """{ "position": [0, 0, 7], "MeshRenderer": { "shape": "box", "size": [9, 9, 1], "material": { "shader": "Unlit" }, "colour": "#0000ff" } },""";
        // Of 60000 pixels, too few would mean that the text is missing, too many that its whole
        // rectangle is filled instead of its letters.
        Assert.InRange(Count(Studio.Photograph(label), static colour => colour.X > 0.9f), 1000, 30000);
        Assert.Equal(0, Count(Studio.Photograph(label + wall), static colour => colour.X > 0.9f));
    }

    /// <summary>After hours there are letters in so many sizes that their texture starts afresh in the midst of a text.</summary>
    [DisplayFact]
    public void LettersStayLettersWhenTheirTextureIsFull()
    {
        // `x` moves the text sideways on the board; at 9000 it is far outside the picture, but its
        // letters still need room in the texture.
        string Text(string value, int size, int x) =>
            $$"""{ "Element": { "offset": [{{x}}, 0] }, "Text": { "value": "{{value}}", "fontSize": {{size}}, "colour": "#ff0000", "wraps": false } },""";
        string Board(string texts) => $$"""
            { "position": [0, 0, 3], "scale": 0.01, "Canvas": { "mode": "world", "referenceSize": [300, 200] }, "children": [{{texts}}] },
            """;
        int Letters(string others) =>
            Count(Studio.Photograph(Board(Text("OO", 100, -60) + others + Text("OO", 100, 60))), static colour => colour.X > 0.5f);
        // The large alphabet comes between two texts that share the same letter. If the texture
        // starts afresh there, the first text must keep its letters and the second get new ones,
        // so the number of red pixels must not change.
        Assert.Equal(Letters(""), Letters(Text("ABCDEFGHIJKLMNOPQRSTUVWXYZ", 300, 9000)));
    }

    /// <summary>
    /// At 0.4 metres, a label that turns to the viewer must vanish. The same label with a fixed
    /// direction must stay, which also proves that it is within view.
    /// </summary>
    [DisplayFact]
    public void ALabelRightBeforeTheCameraDoesNotCoverTheView()
    {
        const string label =
            """{ "position": [0, 0, 0.4], "TextLabel": { "value": "I", "colour": "#ff0000", "hasShadow": false, "facesViewer": FACES } },""";
        Assert.Equal(0, Count(Studio.Photograph(label.Replace("FACES", "true")), static colour => colour.X > 0.5f));
        Assert.NotEqual(0, Count(Studio.Photograph(label.Replace("FACES", "false")), static colour => colour.X > 0.5f));
    }

    /// <summary>
    /// The mesh is changed while the 30 frames run, and the picture has to show its last state.
    /// </summary>
    [DisplayFact]
    public void AMeshThatChangesInEachFrameIsShownAsItIsNow()
    {
        Picture picture = Studio.Photograph(
            """{ "position": [0, 0, 3], "MeshRenderer": { "material": { "shader": "Unlit" } }, "growingFan": {} },""",
            """{ "frames": 30 }""");
        // One pixel in each quarter around the middle, so that a fan missing any quarter fails.
        foreach ((int x, int y) in ((int, int)[])[(120, 70), (180, 70), (120, 130), (180, 130)])
        {
            Assert.Equal(Vector3.One, picture.ColourAt(x, y));
        }

        // Far from the middle the background must still show; a white picture would pass the
        // checks above.
        Assert.Equal(Vector3.UnitY, picture.ColourAt(20, 20));
    }

    /// <summary>Surfaces, lines, particles and texts each have a way of their own into the picture.</summary>
    [DisplayFact]
    public void WhatIsForAFriendsEyesAloneIsNowhereInThePicture()
    {
        const string things =
            """
            { "name": "Box", "position": [-3, 0, 8], "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" }, "colour": "#ff0000" } },
            { "name": "Line", "LineRenderer": { "material": { "shader": "Unlit" }, "points": [[-1, 0, 8], [0, 0, 8]], "startWidth": 0.5, "endWidth": 0.5, "startColour": "#ff0000", "endColour": "#ff0000" } },
            { "name": "Smoke", "position": [1, 0, 8], "ParticleSystem": { "material": { "shader": "Unlit" }, "burst": 5, "emission": 0, "startSpeed": 0, "startSize": 1, "endSize": 1, "lifetime": 60, "startColour": "#ff0000", "endColour": "#ff0000" } },
            { "name": "Word", "position": [3, 0, 8], "TextLabel": { "value": "II", "size": 3, "colour": "#ff0000", "hasShadow": false } },
            """;
        Picture all = Studio.Photograph(things, """{ "frames": 4 }"""),
            none = Studio.Photograph(things, """{ "frames": 4, "ofAFriend": ["Box", "Line", "Smoke", "Word"] }""");
        static bool IsRed(Vector3 colour) => colour.X > 0.5f;
        // The four things lie side by side, each within a strip of its own, 50 columns wide from
        // column 60 on. Looking at each strip shows that none is missing from the first picture;
        // otherwise its absence from the second would prove nothing.
        for (int part = 0; part < 4; part++)
        {
            int first = 60 + (part * 50);
            Assert.Contains(Enumerable.Range(first, 50), x => Enumerable.Range(70, 60).Any(y => IsRed(all.ColourAt(x, y))));
        }

        Assert.Equal(0, Count(none, IsRed));
    }

    /// <summary>The camera that paints a weapon before the eyes would else paint near walls over it.</summary>
    [DisplayFact]
    public void TheSceneryIsOnlyInPicturesOfCamerasThatSeeItsLayer()
    {
        const string boxes = """
            { "position": [-9, 0, 12], "repeat": { "count": 20, "step": [1, 0, 0] }, "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" } } },
            """;
        static bool IsWhite(Vector3 colour) => colour.X > 0.5f;
        // Shows first that an ordinary camera sees the boxes. The background has no red, so any
        // pixel above 0.5 belongs to a box.
        Assert.NotEqual(0, Count(Studio.Photograph(boxes, """{ "frames": 20 }"""), IsWhite));
        Assert.Equal(0, Count(Studio.Photograph(boxes, """{ "frames": 20, "isBlind": true }"""), IsWhite));
    }

    /// <summary>
    /// The marks are dark on a white wall that fills the view, so the background can't be counted
    /// with them. A square metre at 10 metres covers about 17.3 * 17.3 = 300 pixels; four marks may
    /// each differ from that by 50.
    /// </summary>
    [DisplayFact]
    public void MarksLieOnTheirWall()
    {
        Picture picture = Studio.Photograph("""
            { "Atmosphere": { "ambientLight": 1 } },
            { "position": [0, 0, 10.5], "MeshRenderer": { "shape": "box", "size": [40, 40, 1], "material": { "shader": "Unlit" } } },
            { "position": [0, 0, 10], "Marks": { "material": { "shader": "Skid Marks", "colour": "#200000" } }, "marker": { "count": 4, "size": 1, "step": 4 } },
            """);
        Assert.InRange(Count(picture, static colour => colour.X < 0.6f), 4 * 250, 4 * 350);
    }

    /// <summary>A thing of its own, and one that was merged into the scenery with twenty others.</summary>
    [DisplayFact]
    public void WhatIsFadedLetsThroughWhatLiesBehind()
    {
        const string behind = """
            { "position": [0, 0, 12], "MeshRenderer": { "shape": "panel", "size": [9, 9, 1], "material": { "shader": "Unlit" }, "colour": "#0000ff" } },
            { "name": "Near", "position": [0, 0, 6], "MeshRenderer": { "shape": "box", "size": [3, 3, 1], "material": { "shader": "Unlit" }, "colour": "#ff0000" } },
            """;
        // These boxes lie below the picture's lower edge. They are there to have the near box
        // merged into the scenery and don't touch the pixel that is read.
        const string others = """
            { "position": [0, -9, 12], "repeat": { "count": 20, "step": [1, 0, 0] }, "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" } } },
            """;
        foreach (string scene in new[] { behind, behind + others })
        {
            Vector3 seen = Studio.Photograph(scene, """{ "frames": 20, "faded": "Near" }""").ColourAt(150, 100);
            // Red from the near box and blue from the panel must each come through by about half.
            // Green would mean that the background shows, so the panel was lost.
            Assert.True(seen is { X: > 0.3f and < 0.7f, Z: > 0.3f and < 0.7f, Y: < 0.1f }, $"It looks {seen}.");
        }
    }

    /// <summary>As a sheet on its line, right before somebody who comes back into his own picture.</summary>
    [DisplayFact]
    public void WhatIsNearlyGoneHidesNothingThatFadesBehindIt()
    {
        // If the almost invisible sheet hid what is painted behind it, red or blue would be
        // missing in the middle. Some green of its own is allowed, up to 0.4.
        Vector3 seen = Studio.Photograph("""
            { "name": "Sheet", "position": [0, 0, 4], "MeshRenderer": { "shape": "box", "size": [3, 3, 1], "material": { "shader": "Unlit" }, "colour": "#00ff00" } },
            { "name": "Somebody", "position": [0, 0, 8], "MeshRenderer": { "shape": "box", "size": [3, 3, 1], "material": { "shader": "Unlit" }, "colour": "#ff0000" } },
            { "position": [0, 0, 12], "MeshRenderer": { "shape": "panel", "size": [9, 9, 1], "material": { "shader": "Unlit" }, "colour": "#0000ff" } },
            """, """{ "frames": 20, "faded": "Somebody", "nearlyGone": "Sheet" }""").ColourAt(150, 100);
        Assert.True(seen is { X: > 0.3f and < 0.7f, Z: > 0.3f and < 0.7f, Y: < 0.4f }, $"It looks {seen}.");
    }

    /// <summary>
    /// The first changer moves from x = -2 to 2 and turns red, the second stays in place and turns
    /// blue. Both begin among enough boxes to be merged into the scenery.
    /// </summary>
    [DisplayFact]
    public void WhatLeavesTheSceneryIsShownWhereItIsNowAndInItsNewColour()
    {
        Picture picture = Studio.Photograph("""
            { "position": [0, -9, 12], "repeat": { "count": 20, "step": [1, 0, 0] }, "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" } } },
            { "position": [-2, 0, 8], "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" } }, "changer": { "way": [4, 0, 0], "colour": "#ff0000" } },
            { "position": [0, 2, 8], "MeshRenderer": { "shape": "box", "material": { "shader": "Unlit" } }, "changer": { "colour": "#0000ff" } },
            """, """{ "frames": 20 }""");
        // Column 107 is the moved box's old place and must show the background: no copy may stay
        // behind. Column 193 is its new place, and row 143 meets the blue box 2 metres up.
        Assert.Equal(Vector3.UnitY, picture.ColourAt(107, 100));
        Assert.Equal(Vector3.UnitX, picture.ColourAt(193, 100));
        Assert.Equal(Vector3.UnitZ, picture.ColourAt(150, 143));
    }

    /// <summary>Twenty lamps hang side by side and look the same, until one is lit.</summary>
    [DisplayFact]
    public void WhenOneLampIsLitItsNeighboursStayDark()
    {
        Picture picture = Studio.Photograph("""
            { "position": [0, 0, 8], "MeshRenderer": { "shape": "box", "size": 1.1, "colour": "#000000" }, "signal": {} },
            { "position": [2, 0, 8], "repeat": { "count": 20, "step": [1.2, 0, 0] }, "MeshRenderer": { "shape": "box", "colour": "#000000" } },
            """, """{ "frames": 20 }""");
        // The middle pixel is on the lit box, column 193 on its nearest neighbour at x = 2. They
        // begin with the same colour, so a material shared between them would light both.
        Assert.InRange(picture.ColourAt(150, 100).X, 0.5f, 1f);
        Assert.InRange(picture.ColourAt(193, 100).X, 0f, 0.2f);
    }

    /// <summary>The sun shines past the camera's left shoulder, so that the crate's shadow falls into the middle of the wall.</summary>
    [DisplayFact]
    public void WhatMovesCastsAShadow()
    {
        // The light goes as far to the right as it goes forward. From the crate at x = -4, z = 5.5
        // to the wall's front at 9.5 are 4 metres, so the shadow's middle is at x = 0. Column 220
        // is almost 4 metres to the right, in the light.
        Picture picture = Studio.Photograph("""
            { "rotation": [0, 45, 0], "Light": { "type": "sun" } },
            { "position": [0, 0, 10], "MeshRenderer": { "shape": "box", "size": [30, 30, 1] } },
            { "position": [-4, 0, 5.5], "Rigidbody": { "isKinematic": true }, "MeshRenderer": { "shape": "box", "size": [1.5, 1.5, 1.5] } },
            """, """{ "frames": 5 }""");
        Assert.True(picture.ColourAt(150, 100).X < picture.ColourAt(220, 100).X - 0.2f);
    }

    /// <summary>
    /// Both orders in the file are tried, since the distance must decide and not the order of
    /// creation. The near pane covers 0xe0 / 255, about 0.88, of what is behind it; under the far
    /// one, only about a tenth of its red would be left.
    /// </summary>
    [DisplayFact]
    public void OfTwoPanesTheNearOneLiesOnTop()
    {
        const string near =
            """{ "position": [0, 0, 5], "MeshRenderer": { "shape": "panel", "size": [4, 4, 1], "material": { "shader": "Unlit Blended" }, "colour": "#ff0000e0" } },""";
        const string far =
            """{ "position": [0, 0, 9], "MeshRenderer": { "shape": "panel", "size": [9, 9, 1], "material": { "shader": "Unlit Blended" }, "colour": "#0000ffe0" } },""";
        foreach (string scene in new[] { near + far, far + near })
        {
            Assert.True(Studio.Photograph(scene).ColourAt(150, 100) is { X: > 0.8f, Z: < 0.6f });
        }
    }

    /// <summary>
    /// Around the whole, also before water and glass, and without filling the gaps between small parts on the front.
    /// </summary>
    [DisplayFact]
    public void TheLineRunsRoundAThingAndNotOverIt()
    {
        // The outline is 0.03 metres wide, but the gaps between the seven bars are only 0.05.
        // Outlines drawn around each bar would therefore fill the gaps with red.
        const string lined = """ "material": { "shader": "Outline", "outlineWidth": 0.03, "outlineColour": "#ff0000" }, "colour": "#000000" """;
        Picture picture = Studio.Photograph($$"""
            { "Atmosphere": { "ambientLight": 0, "hazeDistance": 0 } }, { "Light": { "type": "sun", "intensity": 0 } },
            { "position": [0, 0, 9], "MeshRenderer": { "shape": "panel", "size": [9, 9, 1], "material": { "shader": "Unlit Blended" }, "colour": "#0000ff" } },
            { "position": [0, 0, 2.1], "MeshRenderer": { "shape": "box", "size": [1, 1, 0.2], {{lined}} } },
            { "position": [-0.3, 0, 1.99], "repeat": { "count": 7, "step": [0.1, 0, 0] }, "MeshRenderer": { "shape": "box", "size": [0.05, 0.6, 0.02], {{lined}} } },
            """);
        // Going from the left, the first red pixel is the outer side of the line. The large box's
        // edge is near column 107, in front of the blended panel, so this also shows that the
        // panel doesn't paint over the line.
        int first = Enumerable.Range(0, 150).First(x => picture.ColourAt(x, 100).X > 0.5f), line = 0;
        while (picture.ColourAt(first + line, 100).X > 0.5f)
        {
            line++;
        }

        // 0.03 metres at a distance of 2 metres are about 2.6 pixels.
        Assert.InRange(line, 2, 8);
        // From just past the line to column 148, across bars and gaps, nothing may be red. One
        // pixel is left out for the line's soft edge.
        Assert.All(
            Enumerable.Range(first + line + 1, 148 - first - line), x => Assert.True(picture.ColourAt(x, 100).X < 0.1f, $"red at {x}"));
    }

    /// <summary>
    /// Runs through the picture with one index: the remainder by the width is the column, the
    /// quotient the row.
    /// </summary>
    private static int Count(Picture picture, Predicate<Vector3> isMeant)
    {
        int count = 0;
        for (int i = 0; i < picture.Width * picture.Height; i++)
        {
            count += isMeant(picture.ColourAt(i % picture.Width, i / picture.Width)) ? 1 : 0;
        }

        return count;
    }

    /// <summary>Bright places side by side in these rows.</summary>
    private static int CountLights(Picture picture, int firstRow, int end)
    {
        int count = 0;
        bool wasBright = false;
        for (int x = 0; x < picture.Width; x++)
        {
            // A column is bright if any row from `firstRow` up to, but not including, `end` has
            // enough green. The background is green as well, so something has to cover it in these
            // rows.
            bool isBright = Enumerable.Range(firstRow, end - firstRow).Any(y => picture.ColourAt(x, y).Y > 0.2f);
            // Counts changes from dark to bright. Bright columns 5 to 8 and 12 to 14 make two
            // lights; lights without a dark column between them make one.
            count += isBright && !wasBright ? 1 : 0;
            wasBright = isBright;
        }

        return count;
    }

    /// <summary>
    /// A road with grass between its ruts, and a lesser one that joins it: what looks like grass is grass to feet and wheels, and earth
    /// earth.
    /// </summary>
    [DisplayFact]
    public void RoadsAreMadeOfWhatTheyLookLike()
    {
        // The turn by -90 degrees sets the land upright before the camera, like a map on a wall.
        // Both kinds of grass are the same green and earth is red, so comparing two channels tells
        // them apart.
        const string Country = """
            {
              "name": "Country", "position": [0, 0, 20], "rotation": [-90, 0, 0],
              "Landscape": {
                "size": [60, 60], "waves": 0, "grassDensity": 0, "grass": "#20c020", "dryGrass": "#20c020", "earth": "#c02020",
                "ways": [{ "width": 6, "points": [[0, 0, -40], [0, 0, 40]] }, { "width": 4, "points": [[0, 0, 4], [40, 0, 4]] }]
              }
            },
            """;
        Picture picture = Studio.Photograph("""{ "Light": { "type": "sun", "intensity": 0 } }, """ + Country);
        // The same text is loaded once more as a game, to ask the landscape itself what the ground
        // is at each place.
        using var game = TestGame.FromText($$"""{ "objects": [{{Country}}] }""");
        Landscape land = game.Get<Landscape>("Country");
        int wrong = 0, all = 0, earth = 0, between = 0;
        for (int x = 20; x < 280; x += 2)
        {
            for (int y = 20; y < 180; y += 2)
            {
                Vector3 colour = picture.ColourAt(x, y);
                // Turns the pixel's middle into a place on the land at 20 metres: column 180 is
                // 30.5 * 0.1155, about 3.5 metres to the right.
                Vector3 place = new((x + 0.5f - 150f) * MetresOfAPixel, (y + 0.5f - 100f) * MetresOfAPixel, 20f);
                bool isEarth = land.GroundAt(place).Main == GroundKind.Way;
                // Counts a pixel as wrong if the kind of ground and the colour disagree, in either
                // direction.
                wrong += isEarth == colour.X > colour.Y ? 0 : 1;
                earth += isEarth ? 1 : 0;
                // The main road runs along x = 0, so ground within 0.6 metres of it that isn't
                // earth is the grass between the ruts.
                between += !isEarth && MathF.Abs(place.X) < 0.6f ? 1 : 0;
                all++;
            }
        }

        // With 130 * 80 = 10400 samples, fewer than 208 may be wrong, which leaves room for
        // blurred edges. The other two conditions make sure that roads and the grass between the
        // ruts were there to compare.
        Assert.True(wrong < all * 0.02f && earth > all * 0.15f && between > 40, $"{wrong} of {all} wrong, {earth} earth, {between} between ruts.");
    }
}
