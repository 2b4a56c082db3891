namespace Tarnwick.Bench;

/// <summary>The printed table, a line for each measurement.</summary>
internal static class Report
{
    public static void PrintHead() => Console.WriteLine($"{"",-32}{"ratio",8}{"limit",8}{"allocated",12}");

    /// <summary>Takes one measurement, prints its line and tells whether it is within its limits.</summary>
    public static bool Measure(Type type)
    {
        var measurement = (Measurement)Activator.CreateInstance(type)!;
        Outcome outcome = Stopwatches.Compare(measurement);
        string verdict = outcome.Ratio > measurement.Limit ? "too slow"
            : outcome.AllocatedBytes > 0 && !measurement.MayAllocate ? "allocates"
            : "ok";
        Console.WriteLine($"{type.Name,-32}{outcome.Ratio,8:0.00}{measurement.Limit,8:0.##}{outcome.AllocatedBytes,10} B  {verdict}");
        return verdict == "ok";
    }
}
