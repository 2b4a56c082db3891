/*
 * Adds up draws through CountDraw until EndFrame closes the frame; once the frames' durations
 * reach a second, it prints the averages if asked and starts a new stretch. EndFrame belongs on
 * the thread that created the object, since allocations are counted for the current thread alone.
 */
using System.Globalization;

namespace Tarnwick.Desktop;

/// <summary>Counts what a frame costs and prints it once a second.</summary>
internal sealed class Statistics(bool print)
{
    private int frames;
    private double seconds;
    private double longest;
    private int drawCalls;
    private int triangles;
    private int mostDrawCalls;
    /// <summary>
    /// Zero until the first stretch ends, so the first report also bears the processor time of
    /// starting up.
    /// </summary>
    private TimeSpan busy;
    private long allocated = GC.GetAllocatedBytesForCurrentThread();

    public void CountDraw(int triangleCount)
    {
        drawCalls++;
        triangles += triangleCount;
    }

    public void EndFrame(double passed)
    {
        frames++;
        seconds += passed;
        longest = Math.Max(longest, passed);
        mostDrawCalls = Math.Max(mostDrawCalls, drawCalls);
        if (seconds >= 1.0)
        {
            if (print)
            {
                Print();
            }

            (frames, seconds, longest, mostDrawCalls) = (0, 0.0, 0.0, 0);
            // Read after printing, so that a report's own cost stays out of the next one.
            busy = Environment.CpuUsage.TotalTime;
            allocated = GC.GetAllocatedBytesForCurrentThread();
        }

        // Cleared only now, because the report shows the triangles of the frame just ended, not a
        // peak.
        drawCalls = triangles = 0;
    }

    private void Print()
    {
        // Time of all the process's threads: 120 ms over 60 frames gives 2 ms.
        double work = (Environment.CpuUsage.TotalTime - busy).TotalMilliseconds / frames;
        long bytes = (GC.GetAllocatedBytesForCurrentThread() - allocated) / frames;
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{frames / seconds:0} frames a second, longest {longest * 1000.0:0} ms, {work:0} ms of processor time each, at most {mostDrawCalls} draw calls, {triangles} triangles, {bytes} bytes allocated a frame"));
    }
}
