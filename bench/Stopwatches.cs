using System.Diagnostics;
using System.Runtime;

namespace Tarnwick.Bench;

/// <summary>
/// Times two pieces of code in turns and compares the best of each, so that whatever else the machine does in the
/// meantime strikes both, and neither best.
/// </summary>
internal static class Stopwatches
{
    private const int Samples = 300;
    private const double SampleSeconds = 0.002;
    private const double WarmUpSeconds = 0.5;
    private const double LongestWarmUpSeconds = 6;

    public static Outcome Compare(Measurement measurement)
    {
        Action runEngine = measurement.RunEngine;
        Action runPlain = measurement.RunPlain;
        int engineCalls = CallsInASample(measurement, runEngine);
        int plainCalls = CallsInASample(measurement, runPlain);

        double engine = double.MaxValue;
        double plain = double.MaxValue;
        long allocated = long.MaxValue;
        for (int i = 0; i < Samples; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            engine = Math.Min(engine, SecondsACall(runEngine, engineCalls));
            allocated = Math.Min(allocated, GC.GetAllocatedBytesForCurrentThread() - before);
            measurement.CleanUp();
            plain = Math.Min(plain, SecondsACall(runPlain, plainCalls));
            measurement.CleanUp();
        }

        // Rounded up: what allocates once in many calls still does.
        return new Outcome(engine / plain, (allocated + engineCalls - 1) / engineCalls);
    }

    /// <summary>Runs the code until the compiler has put its best version in place, and finds how often it fits into a sample.</summary>
    private static int CallsInASample(Measurement measurement, Action code)
    {
        int calls = 1;
        long start = Stopwatch.GetTimestamp();
        long quietSince = start;
        long compiled = JitInfo.GetCompiledMethodCount();
        while (Stopwatch.GetElapsedTime(quietSince).TotalSeconds < WarmUpSeconds && Stopwatch.GetElapsedTime(start).TotalSeconds < LongestWarmUpSeconds)
        {
            if (JitInfo.GetCompiledMethodCount() is var count && count != compiled)
            {
                (compiled, quietSince) = (count, Stopwatch.GetTimestamp());
            }

            double seconds = SecondsACall(code, calls) * calls;
            calls = seconds < SampleSeconds / 2 ? calls * 2 : Math.Max(1, (int)(calls * SampleSeconds / seconds));
            measurement.CleanUp();
        }

        return calls;
    }

    private static double SecondsACall(Action code, int calls)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < calls; i++)
        {
            code();
        }

        return Stopwatch.GetElapsedTime(start).TotalSeconds / calls;
    }
}
