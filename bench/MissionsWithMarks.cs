/*
 * Times one frame of a scene in which a hundred missions run at once, with 300 goals between them.
 * The constructor loads the level, copies missions and goals from templates, starts the missions
 * and runs a hundred frames before anything is timed. RunEngine then repeats such a frame, and
 * CleanUp, which Stopwatches calls after each sample, checks that the missions still run.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// A hundred missions against the clock at once, each with three goals that are marked on the player's screen. They may take 3 ms of a
/// frame.
/// </summary>
internal sealed class MissionsWithMarks : Allowance
{
    private const int Count = 100;

    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly List<objectiveEventSystem> missions = [];

    public MissionsWithMarks()
    {
        scene.Screen.Width = 1280;
        scene.Screen.Height = 720;
        scene.LoadLevel("missions");
        scene.Frame(FrameWithStep);
        for (int i = 0; i < Count; i++)
        {
            objectiveEventSystem mission =
                scene.Copy(scene.Templates.Find("mission")!, Vector3.Zero, Quaternion.Identity).Get<objectiveEventSystem>()!;
            mission.useTimeLimit = true;
            // More than eleven days, so that the time limit is on but too far off to end a mission
            // here.
            mission.secondsToComplete = 1e6f;
            for (int j = 0; j < 3; j++)
            {
                (float sin, float cos) = MathF.SinCos((i * 3) + j);
                // The angle is in radians and the distance grows with the mission: i = 2 and j = 1
                // give 7 radians and 32 units from the origin.
                SceneObject goal = scene.Copy(scene.Templates.Find("goal")!, new Vector3(sin, 0f, cos) * (30f + i), Quaternion.Identity);
                mission.objectiveInfoList.Add(new objectiveEventSystem.objectiveInfo
                {
                    Name = $"{j}",
                    useMapObjectInformation = true,
                    currentMapObjectInformation = goal.Get<mapObjectInformation>(),
                });
            }

            missions.Add(mission);
        }

        scene.Frame(FrameWithStep);
        missions.ForEach(static mission => mission.startObjective());
        for (int i = 0; i < 100; i++)
        {
            scene.Frame(FrameWithStep);
        }
    }

    protected override double Seconds => 3e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    public override void CleanUp()
    {
        // A mission that has ended would leave less to do in a frame, and the time would look
        // better than it is.
        if (!missions.TrueForAll(static mission => mission.objectiveInProcess))
        {
            throw new InvalidOperationException("A mission is over.");
        }
    }
}
