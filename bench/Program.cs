using System.Diagnostics;
using Tarnwick.Bench;

// Runs every measurement, or those whose name contains the given word. Ends with 1 when one is over its limit.
if (args is ["--only", var only])
{
    return Report.Measure(typeof(Measurement).Assembly.GetType(only)!) ? 0 : 1;
}

string wanted = args.FirstOrDefault() ?? "";
List<Type> measurements = [.. typeof(Measurement).Assembly.GetTypes()
    .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Measurement)) && type.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))
    .OrderBy(type => type.Name, StringComparer.Ordinal)];
if (measurements.Count == 0)
{
    Console.Error.WriteLine($"No measurement is called \"{wanted}\".");
    return 2;
}

bool allOk = true;
Report.PrintHead();
foreach (Type type in measurements)
{
    // Each in a process of its own: what one leaves in memory, and what the compiler learnt from it, would change the next.
    using Process run = Process.Start("dotnet", ["exec", typeof(Measurement).Assembly.Location, "--only", type.FullName!]);
    run.WaitForExit();
    allOk &= run.ExitCode == 0;
}

return allOk ? 0 : 1;
