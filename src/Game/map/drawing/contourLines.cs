/*
 * Samples the ground's height in the middle of each raster square, finds where the wanted level
 * crosses between neighbouring middles, and chains these crossings into lines. draw collects the
 * crossings in places and their links in ends; follow then uses up the links while it walks along
 * them. Lines that end at the border of the ground come out open, the others as rings.
 */
namespace Tarnwick.Game;

/// <summary>Lines of equal height over hilly ground.</summary>
internal static class contourLines
{
    /// <param name="ground">Where lines are drawn.</param>
    /// <param name="heightAt">The ground's height at a place.</param>
    /// <param name="level">The height of the lines.</param>
    public static List<List<Vector2>> draw(mapRaster ground, Func<Vector2, float> heightAt, float level)
    {
        // Heights are kept relative to the level, so the line runs where the sign changes.
        float[,] heights = new float[ground.width, ground.depth];
        for (int z = 0; z < ground.depth; z++)
        {
            for (int x = 0; x < ground.width; x++)
            {
                heights[x, z] = heightAt(ground.middleOf(x, z)) - level;
            }
        }

        // Each square between four heights has up to two pieces of line, which end on its edges; edges are named by their lower corner.
        Dictionary<(int, int, bool), List<(int, int, bool)>> ends = [];
        Dictionary<(int, int, bool), Vector2> places = [];
        for (int z = 0; z + 1 < ground.depth; z++)
        {
            for (int x = 0; x + 1 < ground.width; x++)
            {
                // A square with a corner off the ground draws nothing, which is where lines break
                // off.
                if (!ground[x, z] || !ground[x + 1, z] || !ground[x, z + 1] || !ground[x + 1, z + 1])
                {
                    continue;
                }

                // The four edges are visited in turn around the square. Signs change an even
                // number of times on the way round, so there are 0, 2 or 4 crossings and the pairs
                // below always come out. With 4, the first two edges are joined, and the last two.
                List<(int, int, bool)> crossed = [];
                cross(x, z, true);
                cross(x + 1, z, false);
                cross(x, z + 1, true);
                cross(x, z, false);
                for (int i = 0; i + 1 < crossed.Count; i += 2)
                {
                    join(crossed[i], crossed[i + 1]);
                    join(crossed[i + 1], crossed[i]);
                }

                void cross(int fromX, int fromZ, bool isAcross)
                {
                    int toX = isAcross ? fromX + 1 : fromX, toZ = isAcross ? fromZ : fromZ + 1;
                    float from = heights[fromX, fromZ], to = heights[toX, toZ];
                    // Zero counts as above, so the two values differ whenever this holds and the
                    // division below is never by zero. From -0.5 to 1.0 the share is -0.5 / -1.5,
                    // a third of the way.
                    if ((from < 0f) != (to < 0f))
                    {
                        crossed.Add((fromX, fromZ, isAcross));
                        places[(fromX, fromZ, isAcross)] = Vector2.Lerp(
                            ground.middleOf(fromX, fromZ), ground.middleOf(toX, toZ), from / (from - to));
                    }
                }
            }
        }

        return follow(ends, places);

        // Called once for each direction, so that follow can walk a piece from either end.
        void join((int, int, bool) from, (int, int, bool) to)
        {
            if (!ends.TryGetValue(from, out List<(int, int, bool)>? others))
            {
                ends.Add(from, others = []);
            }

            others.Add(to);
        }
    }

    /// <summary>
    /// An edge borders at most two squares and gets one link from each, so one link marks the end
    /// of an open line and two its middle. Empties the lists in ends.
    /// </summary>
    private static List<List<Vector2>> follow(
        Dictionary<(int, int, bool), List<(int, int, bool)>> ends, Dictionary<(int, int, bool), Vector2> places)
    {
        List<List<Vector2>> lines = [];

        // Open lines first, from their ends; what then is left are rings.
        foreach ((int, int, bool) start in ends.Keys.OrderBy(edge => ends[edge].Count).ToArray())
        {
            if (ends[start].Count == 0)
            {
                continue;
            }

            List<Vector2> line = [places[start]];
            // Each link is removed in both directions before moving on, so no piece is drawn twice
            // and the walk must end. A ring stops back at its start, whose point therefore stands
            // both first and last.
            for ((int, int, bool) here = start; ends[here].Count > 0;)
            {
                (int, int, bool) next = ends[here][0];
                ends[here].Remove(next);
                ends[next].Remove(here);
                line.Add(places[next]);
                here = next;
            }

            lines.Add(line);
        }

        return lines;
    }
}
