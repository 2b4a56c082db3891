/*
 * Keeps two hundred doors and twenty lifts moving and times the frame that moves them. RunEngine
 * gives orders to whatever has come to rest and then advances the scene. The constructor runs it a
 * hundred times, so that measuring begins in full motion, and refuses to go on if fewer than ten
 * lifts move.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>Two hundred doors that open and close, and twenty lifts on their way. They may take 2 ms of a frame.</summary>
internal sealed class DoorsAndLifts : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<doorSystem> doors = [];
    private readonly List<elevatorSystem> lifts = [];

    public DoorsAndLifts()
    {
        scene.MakeCurrent();
        scene.Create("Ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>(static box => box.Size = new Vector3(200f, 1f, 200f));
        for (int i = 0; i < 200; i++)
        {
            doors.Add(scene.Copy(scene.Templates.Find("door")!, new Vector3(i % 20 * 4f, 0f, i / 20 * 4f), Quaternion.Identity)
                .Get<doorSystem>()!);
        }

        for (int i = 0; i < 20; i++)
        {
            lifts.Add(scene.Copy(scene.Templates.Find("lift")!, new Vector3(i * 4f, 0f, -10f), Quaternion.Identity)
                .GetInChildren<elevatorSystem>()!);
        }

        for (int i = 0; i < 100; i++)
        {
            RunEngine();
        }

        if (lifts.Count(static lift => lift.moving) < 10)
        {
            throw new InvalidOperationException("The lifts stand still.");
        }
    }

    protected override double Seconds => 2e-3;

    public override void RunEngine()
    {
        // A door on its way is neither closed nor opened and is left alone, so each one swings
        // fully before it turns back.
        for (int i = 0; i < doors.Count; i++)
        {
            if (doors[i].isDoorClosed())
            {
                doors[i].openDoors();
            }
            else if (doors[i].isDoorOpened())
            {
                doors[i].closeDoors();
            }
        }

        for (int i = 0; i < lifts.Count; i++)
        {
            if (!lifts[i].moving)
            {
                // Works for lifts of two floors, numbered 0 and 1: from floor 0 it takes 1 - 0 =
                // 1, from floor 1 it takes 0. The lift is called by the button of that other
                // floor.
                lifts[i].callElevator(lifts[i].floors[1 - lifts[i].currentFloor].floorButton!);
            }
        }

        scene.Frame(FrameWithStep);
    }
}
