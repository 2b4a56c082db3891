/*
 * Layers waves, a raised rim, places and paths into one height per point, and derives from it the
 * mesh, tiles, ground mix and colours. Build asks the shared store for a ground; Make runs when
 * none of the same values is alive. It samples HeightAt at the grid's corners, lets FairBanks ease
 * them, then colours the mesh and cuts it. What the easing added is kept in the lifts, which
 * HeightAt adds from then on, so that heights asked for later follow the eased ground. Before
 * Build, HeightAt gives the uneased shape.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Works out the heights and colours of a <see cref="Landscape"/>.</summary>
internal sealed class LandscapeForm
{
    /// <summary>Metres over which a path's edge fades into the grass.</summary>
    private const float WayEdge = 0.7f;

    /// <summary>
    /// Cells along a tile's side. The last tile of a row takes what is left: 100 columns give four
    /// tiles of 24 and one of 4.
    /// </summary>
    private const int TileCells = 24;

    /// <summary>Metres from the middle of a road to the outer side of its ruts.</summary>
    private const float RutsEnd = 1.3f;

    /// <summary>How far ground that is seen from afar may lie off its true height, as a part of a cell's side.</summary>
    private const float ErrorFromAfar = 0.2f;

    private readonly Landscape land;
    private readonly LandscapeTrack[] tracks;

    /// <summary>The widest first: its ruts go on where others join it.</summary>
    private readonly LandscapeTrack[] byWidth;
    /// <summary>
    /// Cells, not corners: a row has one corner more.
    /// </summary>
    private readonly int columns;
    private readonly int rows;

    /// <summary>How much each corner was raised for the sake of <see cref="FairBanks"/>.</summary>
    private float[]? lifts;

    /// <summary>
    /// Cell counts and tracks are taken once, here, while rim, places and colours are read from the
    /// landscape at each call. Size, Cell and Ways therefore have to be set before the first
    /// question about the ground.
    /// </summary>
    public LandscapeForm(Landscape land)
    {
        this.land = land;
        // The limit of 500 stretches the cells of large ground: 1000 m at a Cell of 1 become 500
        // cells of 2 m.
        columns = Math.Clamp((int)MathF.Round(land.Size.X / land.Cell), 1, 500);
        rows = Math.Clamp((int)MathF.Round(land.Size.Y / land.Cell), 1, 500);
        tracks = [.. land.Ways.Where(static way => way.Points.Count > 0).Select(static way => new LandscapeTrack(way))];
        byWidth = [.. tracks.OrderByDescending(static track => track.Width)];
    }

    /// <param name="way">1 on a path, 0 away from it.</param>
    public float HeightAt(float x, float z, out float way)
    {
        float height = Noise.Rugged(x / 14f, z / 14f) * land.Waves;
        if (land.Rim != 0f)
        {
            // Metres to the nearest edge. With a RimWidth of 20, a point 5 m inside enters the
            // easing with 0.75, and one 20 m inside with 0.
            float inside = MathF.Min((land.Size.X * 0.5f) - MathF.Abs(x), (land.Size.Y * 0.5f) - MathF.Abs(z));
            float corner = Corner(x, z);
            float rise = Maths.Ease(1f - (MathF.Min(inside, corner) / land.RimWidth));
            height += land.Rim * rise * (1f + (land.RimRaggedness * Noise.Rugged(x / land.RimWidth * 1.7f, z / land.RimWidth * 1.7f)));
        }

        foreach (Landscape.Place place in land.Places)
        {
            float beyond = Beyond(place, new Vector2(x, z) - place.At);
            // A place with a Slope of 0 shapes nothing, since 0 is not less than 0; that also
            // keeps the division below from being by zero.
            if (beyond < place.Slope)
            {
                height = Maths.Lerp(height, place.Height, Maths.Ease(1f - (beyond / place.Slope)));
            }
        }

        way = 0f;
        foreach (LandscapeTrack track in tracks)
        {
            if (track.Find(new Vector2(x, z), out float distance, out float level))
            {
                height = Maths.Lerp(height, level, Maths.Ease(1f - (distance / track.Slope)));
                // Where paths meet the strongest counts, so a crossing is not weakened by the
                // fading edge of the other path. At a distance of 0.35 m this gives 0.5.
                way = MathF.Max(way, Maths.Clamp01(1f - (distance / WayEdge)));
            }
        }

        // Null until the easing is done: the corners must be sampled without lifts, or they would
        // be raised twice.
        return lifts == null ? height : height + LiftAt(lifts, x, z);
    }

    public GroundMix MixAt(float x, float z)
    {
        float step = land.Cell;
        // Heights one cell to either side give the slope without a mesh. Ground rising 1 m per
        // metre along x gives, at a step of 1, the normal (-2, 2, 0), whose upward part is 0.71.
        float across = HeightAt(x + step, z, out _) - HeightAt(x - step, z, out _);
        float along = HeightAt(x, z + step, out _) - HeightAt(x, z - step, out _);
        return MixAt(new Vector3(x, HeightAt(x, z, out _), z), new Vector3(-across, step * 2f, -along).Normalized().Y);
    }

    /// <summary>Grass reaches into a road from both sides, here more and there less.</summary>
    public Roadway RoadwayAt(float x, float z)
    {
        // Far stays where no track is near; Tile recognises ground without ways by it.
        float ragged = Noise.Rugged(x / 3.3f, z / 3.3f), nearest = Roadway.Far, middle = Roadway.Far, ruts = 0f, room = 1f;
        // The diagonal of a cell, as far as two corners of one triangle lie apart. Values are
        // blended between corners, so those of one triangle should measure from the same road.
        float corner = land.Cell * MathF.Sqrt(2f);
        bool isFound = false;
        foreach (LandscapeTrack track in byWidth)
        {
            if (!track.Follow(new Vector2(x, z), out float across, out float beyond, out float toEnd))
            {
                continue;
            }

            float verge = track.Width * track.Width * 0.01f;
            // The ragged verge grows with the square of the width: about 0.06 m for a path of 2.4
            // m, 0.36 m for a road of 6 m. This is taken for all tracks found, also after the ruts
            // are settled.
            nearest = MathF.Min(nearest, beyond + (verge * (1f + (1.7f * ragged))) - 0.15f);
            if (!track.HasRuts || isFound)
            {
                continue;
            }

            // Those of a lesser road end one corner of the ground before those that know their place on the wider one: nothing is between.
            float aside = MathF.Abs(across) - RutsEnd;
            // At a Cell of 1, a point up to 2.7 m from the middle takes this road's ruts, which
            // fade out between two diagonals and one before its end. From there to 4.1 m it only
            // measures from this road, and a room of 0 silences the ruts of narrower ones.
            if (aside < corner)
            {
                (middle, ruts, isFound) = (across, room * Maths.Clamp01((toEnd / corner) - 1f), true);
            }
            else if (aside < corner * 2f)
            {
                (middle, room) = (across, 0f);
            }
        }

        return new Roadway(middle, nearest, ruts * Maths.Clamp01(0.95f + (0.4f * Noise.At(x / 6f, z / 6f))));
    }

    /// <summary>Whether this is the level part of a place, which nothing later shapes.</summary>
    private bool IsLevel(float x, float z)
    {
        bool isLevel = false;
        foreach (Landscape.Place place in land.Places)
        {
            float beyond = Beyond(place, new Vector2(x, z) - place.At);
            // A later place that reaches this point decides anew, as it does for the height: its
            // slope over an earlier plateau makes the point no longer level. One out of reach
            // changes nothing.
            isLevel = beyond < place.Slope ? beyond == 0f : isLevel;
        }

        return isLevel && Array.TrueForAll(tracks, track => !track.Find(new Vector2(x, z), out _, out _));
    }

    public LandscapeGround Build()
    {
        LandscapeGround ground = LandscapeGround.Of(land, Make);
        // Taken from the result, since a shared ground may have been made by another form and Make
        // not have run here.
        lifts = ground.Lifts;
        return ground;
    }

    private LandscapeGround Make()
    {
        // Has to come first: it sets the lifts that are handed over below.
        Mesh whole = MakeWhole();
        // The relief is lowered by the same error that Tile allows the simpler meshes, so that
        // hills drawn coarsely are not believed to hide more than they do. Change both together.
        return new LandscapeGround(whole, [.. Cut(whole)], lifts)
        {
            Relief = land.IsSolid ? new GroundRelief(whole, columns, rows, land.Cell * ErrorFromAfar) : null,
            Surface = land.IsSolid ? new GroundSurface(whole, columns, rows) : null,
        };
    }

    private Mesh MakeWhole()
    {
        int width = columns + 1;
        var vertices = new Vector3[width * (rows + 1)];
        float[] ways = new float[vertices.Length];
        bool[] isFixed = new bool[vertices.Length];
        for (int i = 0; i < vertices.Length; i++)
        {
            float x = (((float)(i % width) / columns) - 0.5f) * land.Size.X, z = (((float)(i / width) / rows) - 0.5f) * land.Size.Y;
            vertices[i] = new Vector3(x, HeightAt(x, z, out ways[i]), z);
            // Trodden paths and level places keep their height when banks are eased.
            isFixed[i] = ways[i] >= 1f || IsLevel(x, z);
        }

        if (land.IsSolid && land.HasFairBanks)
        {
            // Starts as the negative old height; adding the new one leaves the difference. A
            // corner eased from 2 m to 2.5 m gets 0.5.
            float[] raised = Array.ConvertAll(vertices, static vertex => -vertex.Y);
            new FairBanks(vertices, width, isFixed).Ease();
            for (int i = 0; i < vertices.Length; i++)
            {
                raised[i] += vertices[i].Y;
            }

            lifts = raised;
        }

        int[] triangles = new int[columns * rows * 6];
        for (int row = 0, at = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++, at += 6)
            {
                // With 2 columns, the second cell of the first row has a = 1, b = 4, c = 5 and d =
                // 2.
                int a = (row * width) + column, b = a + width, c = b + 1, d = a + 1;

                // Split along the flatter diagonal, so that ridges and edges stay clean.
                bool alongAc = MathF.Abs(vertices[a].Y - vertices[c].Y) <= MathF.Abs(vertices[b].Y - vertices[d].Y);
                // Both splits run the same way round, which GroundSurface needs to tell inside
                // from outside. It and Tile also count on six indices per cell, row by row.
                ReadOnlySpan<int> quad = alongAc ? [a, b, c, a, c, d] : [a, b, d, b, c, d];
                quad.CopyTo(triangles.AsSpan(at));
            }
        }

        var mesh = new Mesh { Name = nameof(Landscape), Vertices = vertices, Triangles = triangles };
        // Needs the eased corners, and must precede the colours, which show rock by the normals.
        mesh.ComputeNormals();
        var colours = new Colour[vertices.Length];
        var places = new Vector2[vertices.Length];
        for (int i = 0; i < colours.Length; i++)
        {
            Roadway way = RoadwayAt(vertices[i].X, vertices[i].Z);
            // Alpha carries the ruts, and the texture coordinates below carry the distances across
            // and to the edge.
            colours[i] = ColourAt(vertices[i], mesh.Normals[i].Y) with { A = way.Ruts };
            places[i] = new Vector2(way.Across, way.Edge);
        }

        mesh.Colours = colours;
        mesh.TextureCoordinates = places;
        return mesh;
    }

    /// <summary>Square pieces of the whole ground.</summary>
    private IEnumerable<GroundTile> Cut(Mesh ground)
    {
        for (int row = 0; row < rows; row += TileCells)
        {
            for (int column = 0; column < columns; column += TileCells)
            {
                yield return Tile(ground, column, row, Math.Min(TileCells, columns - column), Math.Min(TileCells, rows - row));
            }
        }
    }

    /// <summary>Metres from a point to the level part of a place; 0 inside.</summary>
    private static float Beyond(Landscape.Place place, Vector2 point)
    {
        if (place.Turn != 0f)
        {
            (float sin, float cos) = MathF.SinCos(place.Turn * Maths.DegreesToRadians);
            // Turns the point instead of the place, so that the tests below can work along the
            // axes.
            point = new Vector2((point.X * cos) - (point.Y * sin), (point.X * sin) + (point.Y * cos));
        }

        Vector2 half = place.Size * 0.5f;
        if (place.IsSquare)
        {
            return Vector2.Max(Vector2.Abs(point) - half, Vector2.Zero).Length();
        }

        // How many radii out the point lies, measured along the line from the middle. With a
        // radius of 5 m, a point at 8 m has 1.6, which gives 8 × (1 - 1 / 1.6) = 3 m.
        float share = (point / half).Length();
        return share <= 1f ? 0f : point.Length() * (1f - (1f / share));
    }

    /// <summary>Metres to a rounded corner of the landscape, so that the rim runs round it.</summary>
    private float Corner(float x, float z)
    {
        float radius = land.RimWidth * 1.5f;
        float beyondX = MathF.Abs(x) - ((land.Size.X * 0.5f) - radius), beyondZ = MathF.Abs(z) - ((land.Size.Y * 0.5f) - radius);
        // Only the corner regions are rounded; elsewhere the huge value lets the distance to the
        // edge win. Beyond the arc the result is negative.
        return beyondX > 0f && beyondZ > 0f ? radius - MathF.Sqrt((beyondX * beyondX) + (beyondZ * beyondZ)) : float.MaxValue;
    }

    private float LiftAt(float[] raised, float x, float z)
    {
        float across = Maths.Clamp01((x / land.Size.X) + 0.5f) * columns, along = Maths.Clamp01((z / land.Size.Y) + 0.5f) * rows;
        // On the far edge the last cell is used with a share of 1, so no corner past the grid is
        // read.
        int column = Math.Min((int)across, columns - 1), row = Math.Min((int)along, rows - 1);
        int corner = (row * (columns + 1)) + column;
        return Maths.Lerp(
            Maths.Lerp(raised[corner], raised[corner + 1], across - column),
            Maths.Lerp(raised[corner + columns + 1], raised[corner + columns + 2], across - column),
            along - row);
    }

    private GroundTile Tile(Mesh ground, int column, int row, int across, int along)
    {
        int width = columns + 1, tileWidth = across + 1;
        int[] corners = new int[tileWidth * (along + 1)];
        for (int i = 0; i < corners.Length; i++)
        {
            // Corners on a seam are copied into both tiles, with the whole ground's normals, so
            // that light does not break there.
            corners[i] = ((row + (i / tileWidth)) * width) + column + (i % tileWidth);
        }

        int[] triangles = new int[across * along * 6];
        for (int z = 0; z < along; z++)
        {
            ReadOnlySpan<int> strip = ground.Triangles.AsSpan((((row + z) * columns) + column) * 6, across * 6);
            for (int i = 0; i < strip.Length; i++)
            {
                int corner = strip[i];
                // From the whole ground's numbering to the tile's. With 100 columns and a tile
                // from column 24, row 0, corner 127 is row 1, column 26, and becomes 1 × 25 + 26 -
                // 24 = 27.
                triangles[(z * across * 6) + i] = (((corner / width) - row) * tileWidth) + (corner % width) - column;
            }
        }

        bool hasWays = Array.Exists(corners, i => ground.TextureCoordinates[i].Y < Roadway.Far);
        var tile = new Mesh
        {
            Name = $"Ground {column / TileCells} {row / TileCells}",
            Vertices = Array.ConvertAll(corners, i => ground.Vertices[i]),
            Normals = Array.ConvertAll(corners, i => ground.Normals[i]),
            TextureCoordinates = Array.ConvertAll(
                corners, i => hasWays ? ground.TextureCoordinates[i] : new Vector2(ground.Vertices[i].X, ground.Vertices[i].Z)),
            Colours = Array.ConvertAll(corners, i => hasWays ? ground.Colours[i] : ground.Colours[i] with { A = 1f }),
            Triangles = triangles,
        };
        tile.Simpler = [CoarseGround.Of(tile, across, along, land.Cell * ErrorFromAfar, hasWays)];
        return new GroundTile(tile, hasWays);
    }

    /// <summary>What lies beside and below the ways.</summary>
    public Colour ColourAt(Vector3 position, float upright)
    {
        float patches = Maths.Clamp01(0.5f + (Noise.Rugged((position.X / 9f) + 50f, position.Z / 9f) * 1.3f));
        // No way is passed: a path's earth is not mixed into these colours but drawn by the
        // material.
        GroundMix mix = Mix(position.Y, upright, 0f);
        Vector4 colour = (Maths.Lerp(land.Grass, land.DryGrass, patches).Channels * mix.Grass) + (land.Sand.Channels * mix.Sand)
            + (land.Rock.Channels * mix.Rock);
        float shade = 1f + (Noise.At(position.X / 1.7f, position.Z / 1.7f) * 0.04f);
        return Silted(new Colour(colour.X * shade, colour.Y * shade, colour.Z * shade), position.Y, (0.45f + (0.55f * patches)) * mix.Sand);
    }

    /// <param name="upright">How far the ground's normal points up.</param>
    public GroundMix MixAt(Vector3 position, float upright) => Mix(position.Y, upright, RoadwayAt(position.X, position.Z).Earth);

    /// <summary>Sand lies over the grass, rock shows through both where it is steep, and paths lie over all.</summary>
    /// <param name="upright">How far the ground's normal points up.</param>
    private GroundMix Mix(float height, float upright, float way)
    {
        // None at 0.83, about 34° steep, and full at 0.73, about 43°. Each kind takes its share
        // only of what those before it left, so the four add up to 1.
        float rock = Maths.Clamp01((0.83f - upright) / 0.1f) * (1f - way);
        // Full from 0.15 m below the shore down, none from 0.25 m above it.
        float sand = Maths.Clamp01((land.Shore + 0.25f - height) / 0.4f) * (1f - way - rock);
        return new GroundMix(way, sand, rock, 1f - way - rock - sand);
    }

    /// <summary>
    /// Begins 0.6 m below the shore and reaches its full share at 1.4 m.
    /// </summary>
    private Colour Silted(Colour colour, float height, float share) =>
        land.Silt is { } silt ? Maths.Lerp(colour, silt, Maths.Clamp01((land.Shore - 0.6f - height) / 0.8f) * share) : colour;
}
