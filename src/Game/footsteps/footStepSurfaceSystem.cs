/*
 * Carries a surface name for footsteps and checks it against the level's impact and footstep
 * lists.
 */
namespace Tarnwick.Game;

/// <summary>Names the ground that this object and all below it are, for footsteps.</summary>
public sealed class footStepSurfaceSystem : Component
{
    public string surfaceName = "";

    public string getSurfaceName() => surfaceName;

    /// <summary>
    /// Null, so nothing to report, also when either manager isn't found or just one list knows the
    /// name.
    /// </summary>
    protected override (string Field, string Text)? FindOversight() =>
        writtenLevel.find<decalManager>(this) is { } hits && writtenLevel.find<footStepManager>(this) is { } steps
        && !hits.impactListInfo.Exists(kind => kind.name == surfaceName) && !steps.footSteps.Exists(kind => kind.Name == surfaceName)
            ? ("surfaceName",
                $"is `{surfaceName}`, but there are only {string.Join(", ", hits.impactListInfo.Select(static kind => $"`{kind.name}`"))}")
                    : null;
}
