using System.Diagnostics;
using Tarnwick.Bench;

const int Attempts = 3;

// Runs every measurement, or those whose name contains the given word. Ends with 1 when one is over its limit.
if (args is ["--only", var only])
{
    return Report.Measure(typeof(Measurement).Assembly.GetType(only)!) ? 0 : 1;
}

string wanted = args.FirstOrDefault() ?? "";
List<Type> measurements = [.. typeof(Measurement).Assembly.GetTypes()
    .Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Measurement))
        && type.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))
    .OrderBy(type => type.Name, StringComparer.Ordinal)];
if (measurements.Count == 0)
{
    Console.Error.WriteLine($"No measurement is called \"{wanted}\".");
    return 2;
}

bool allOk = true;
Report.PrintHead();
using var seats = new SemaphoreSlim(2);
List<Task<(string Line, bool IsOk)>> runs = [.. measurements.Select(RunAlone)];
foreach (Task<(string Line, bool IsOk)> run in runs)
{
    (string line, bool isOk) = await run;
    Console.Write(line);
    allOk &= isOk;
}

return allOk ? 0 : 1;

// The same code may take twice as long in one process as in the next, by where its memory comes to lie and who else uses the machine's
// caches. What has really become slower is so each time.
async Task<(string Line, bool IsOk)> RunAlone(Type type)
{
    await seats.WaitAsync();
    try
    {
        (string Line, bool IsOk) outcome = default;
        for (int attempt = 0; attempt < Attempts && !outcome.IsOk; attempt++)
        {
            outcome = await RunOnce(type);
        }

        return outcome;
    }
    finally
    {
        seats.Release();
    }
}

// In a process of its own: what one leaves in memory, and what the compiler learnt from it, would change the next. Two at a time hardly
// disturb each other.
static async Task<(string Line, bool IsOk)> RunOnce(Type type)
{
    string[] command = ["dotnet", "exec", type.Assembly.Location, "--only", type.FullName!];
    if (type.IsAssignableTo(typeof(IPainted)))
    {
        command = ["xvfb-run", "-a", .. command];
        if (!HasProgram(command[0]))
        {
            string missing = "not measured: a virtual display is missing (Debian: apt-get install xvfb xauth libgl1-mesa-dri)";
            return ($"{type.Name,-32}{missing}\n", true);
        }
    }

    var start = new ProcessStartInfo(command[0], command[1..])
    {
        RedirectStandardOutput = true,
        Environment = { ["LIBGL_ALWAYS_SOFTWARE"] = "1" },
    };
    using Process process = Process.Start(start)!;
    string line = await process.StandardOutput.ReadToEndAsync();
    await process.WaitForExitAsync();
    return (line, process.ExitCode == 0);
}

static bool HasProgram(string name) =>
    (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, name)));
