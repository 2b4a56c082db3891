using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Tarnwick.Bench;

/// <summary>
/// Times two pieces of code in turns, so that whatever else the machine does in the meantime strikes both. The ratio in the middle counts:
/// a fight has its lulls and its bursts.
/// </summary>
internal static partial class Stopwatches
{
    private const int LeastSamples = 5;
    private const double SampleSeconds = 0.002;

    /// <summary>
    /// The compiler improves what runs often, bit by bit. When it has been quiet for so long, and nothing went quicker, it is done.
    /// </summary>
    private const double SteadySeconds = 0.6;
    private const double LongestSeconds = 6;
    private const int ClockOfProcess = 2;
    private const int ClockOfThread = 3;

    private static TakenTime taken;

    private static double Seconds =>
        taken != TakenTime.OnWall && OperatingSystem.IsLinux()
            && GetTime(taken == TakenTime.OfProcess ? ClockOfProcess : ClockOfThread, out Moment time) == 0
            ? time.Seconds + (time.Nanoseconds * 1e-9) : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    public static Outcome Compare(Measurement measurement)
    {
        taken = measurement.Time;
        Action runEngine = measurement.RunEngine;
        Action runPlain = measurement.RunPlain;
        List<double> ratios = [];
        double bestEngine = double.MaxValue;
        double bestPlain = double.MaxValue;
        long allocated = long.MaxValue;
        long compiled = 0;
        double start = Seconds;
        double steadySince = start;
        while (ratios.Count < LeastSamples || Seconds < steadySince + SteadySeconds)
        {
            int calls = CallsInASample(bestEngine);
            long before = GC.GetAllocatedBytesForCurrentThread();
            double engine = SecondsACall(runEngine, calls);

            // Rounded up: what allocates once in many calls still does.
            allocated = Math.Min(allocated, (GC.GetAllocatedBytesForCurrentThread() - before + calls - 1) / calls);
            measurement.CleanUp();
            double plain = SecondsACall(runPlain, CallsInASample(bestPlain));
            measurement.CleanUp();

            if ((engine < bestEngine * 0.98 || compiled != JitInfo.GetCompiledMethodCount()) && Seconds < start + LongestSeconds)
            {
                ratios.Clear();
                steadySince = Seconds;
                compiled = JitInfo.GetCompiledMethodCount();
            }

            ratios.Add(engine / plain);
            (bestEngine, bestPlain) = (Math.Min(bestEngine, engine), Math.Min(bestPlain, plain));
        }

        ratios.Sort();
        return new Outcome(ratios[ratios.Count / 2], allocated);
    }

    private static int CallsInASample(double secondsACall) => Math.Max(1, (int)(SampleSeconds / secondsACall));

    private static double SecondsACall(Action code, int calls)
    {
        double start = Seconds;
        for (int i = 0; i < calls; i++)
        {
            code();
        }

        return (Seconds - start) / calls;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Moment time);

    private readonly record struct Moment(long Seconds, long Nanoseconds);
}
