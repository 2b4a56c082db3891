using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>The walkable ground of the whole training ground, from nothing. It may take half a second, on a thread of its own.</summary>
internal sealed class NavigationMeshOfTrainingGround : Allowance
{
    private readonly LevelSurvey survey;

    public NavigationMeshOfTrainingGround()
    {
        var scene = new Scene();
        scene.LoadLevel("training-ground");
        scene.Frame(1 / 60.0);
        survey = new LevelSurvey(scene);
    }

    public override bool MayAllocate => true;

    protected override double Seconds => 0.5;

    public override void RunEngine() => _ = new NavigationMesh(survey, new CutGround(survey));
}
