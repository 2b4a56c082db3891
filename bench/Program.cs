using Tarnwick.Bench;

// Runs every measurement, or those whose name contains the given word. Ends with 1 when one is over its limit.
string wanted = args.FirstOrDefault() ?? "";
List<Type> measurements = [.. typeof(Measurement).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Measurement)) && type.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))
    .OrderBy(type => type.Name, StringComparer.Ordinal)];
if (measurements.Count == 0)
{
    Console.Error.WriteLine($"No measurement is called \"{wanted}\".");
    return 2;
}

bool allOk = true;
Console.WriteLine($"{"",-32}{"ratio",8}{"limit",8}{"allocated",12}");
foreach (Type type in measurements)
{
    var measurement = (Measurement)Activator.CreateInstance(type)!;
    Outcome outcome = Stopwatches.Compare(measurement);
    string verdict = outcome.Ratio > measurement.Limit ? "too slow"
        : outcome.AllocatedBytes > 0 && !measurement.MayAllocate ? "allocates"
        : "ok";
    allOk &= verdict == "ok";
    Console.WriteLine($"{type.Name,-32}{outcome.Ratio,8:0.00}{measurement.Limit,8:0.##}{outcome.AllocatedBytes,10} B  {verdict}");
}

return allOk ? 0 : 1;
