using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>Ten players, each in a room of his own, cast a power three times a second. They may take 5 ms of a frame.</summary>
internal sealed class TenCasters() : ManyRooms("powers", 10)
{
    private int frame;

    /// <summary>What they cast is made anew.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 5e-3;

    protected override void Begin(Scene scene)
    {
        scene.FindObject("Guard")!.Destroy();
        scene.FindObject("Lever")!.Get<simpleEventSystem>()!.activateDevice();
        PowersOf(scene).infinitePower = true;
        Wait(scene, 1);
    }

    protected override void Act(Scene scene)
    {
        if (frame++ / 10 % 16 < 8)
        {
            scene.Input.Press(KeyCode.Mouse0);
        }
        else
        {
            scene.Input.Release(KeyCode.Mouse0);
        }
    }

    protected override bool IsBusy(Scene scene) => scene.Find<projectileSystem>() != null;

    private static otherPowers PowersOf(Scene scene) => scene.FindPath("Game/Players/Player 1/Character")!.Get<otherPowers>()!;
}
