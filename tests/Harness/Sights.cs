using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The ways in which a game can show its player, and how to get him there in any level.</summary>
internal static class Sights
{
    public const string Own = "third person", Eyes = "first person", Near = "zoomed in", Fixed = "a fixed camera", Side = "the side",
        Above = "above", Clicks = "clicks";

    public static readonly string[] All = [Own, Eyes, Near, Fixed, Side, Above, Clicks];

    /// <summary>Objects of a level that is seen from the side from its beginning, and flat along x.</summary>
    public const string FlatWorld = """
        { "name": "Pivot", "children": [{ "name": "Axis", "position": [0, 2.2, -9], "children": [{ "name": "Eye" }] }] },
        {
          "name": "Views",
          "lockedCameraSystem": { "lockedCameraList": [{ "name": "Flat world", "cameraTransformList": [{
            "axis": "Pivot/Axis", "cameraPosition": "Pivot/Axis/Eye", "lockedCameraPivot": "Pivot",
            "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character", "followPlayerPosition": true,
            "use2_5dView": true, "moveInXAxisOn2_5d": true,
          }] }] },
        },
        """;

    /// <summary>The camera stands where it looks elsewhere than he does.</summary>
    /// <param name="place">Of the camera, from him; and what it looks at, from him.</param>
    /// <param name="lens">In degrees; left out, it is the usual one.</param>
    public static void Show(
        TestGame game, playerController who, string sight, Vector3? place = null, Vector3? goal = null, float? lens = null)
    {
        playerCamera rig = who.playerCameraManager!;
        if (sight is Own or Eyes or Near)
        {
            rig.changeCameraToThirdOrFirstView(sight == Eyes);
            rig.setZoom(sight == Near);
            game.Run(0.5);
            return;
        }

        Vector3 feet = who.Transform.Position, from = place ?? sight switch
        {
            Fixed => new Vector3(4f, 4f, 7f),
            Side => new Vector3(9f, 1.2f, 0f),
            _ => new Vector3(0f, 9f, -3f),
        };
        Transform pivot = game.Scene.Create("View", feet).Transform, axis = game.Scene.Create("Axis", pivot).Transform,
            eye = game.Scene.Create("Eye", axis).Transform;
        axis.LocalPosition = from;
        Vector3 way = (goal ?? Vector3.UnitY) - from;
        axis.LocalRotation = Rotation.Look(way.OnPlane(Vector3.UnitY));
        eye.Rotation = Rotation.Look(way);
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, new lockedCameraSystem.cameraAxis
        {
            name = sight,
            axis = axis,
            cameraPosition = eye,
            lockedCameraPivot = pivot,
            use2_5dView = sight == Side,
            useTopDownView = sight == Above,
            usePointAndClickSystem = sight == Clicks,
            originalCameraAxisLocalPosition = from,
            originalLockedCameraPivotPosition = feet,
            useDifferentCameraFov = lens != null,
            fovValue = lens ?? 0f,
        });
        game.Run(0.5);
    }

    /// <summary>Leads the aim there by hand. False if it points elsewhere in the end.</summary>
    public static bool Aim(TestGame game, playerController who, Vector3 place, int frames = 150)
    {
        playerCamera rig = who.playerCameraManager!;
        for (int i = 0; i < frames; i++)
        {
            if (rig.isCameraTypeFree())
            {
                Gaze.Turn(game, rig.mainCamera!.Transform, place);
            }
            else if (who.playerNavMeshEnabled)
            {
                Vector3 pixel = rig.mainCamera!.ToScreen(place);
                game.Scene.Input.MoveMouse(new Vector2(pixel.X, pixel.Y));
            }
            else if (rig.currentLockedCameraCursor is { } mark)
            {
                // The mark doesn't go as far as some targets, but lies on the way there.
                Transform from = rig.getAim()!;
                Vector3 near = rig.is2_5ViewActive() ? from.Position + ((place - from.Position).Normalized() * 2.5f) : place;
                Vector2 missing = (rig.getIconPosition(near) - mark.Offset) * 0.2f;
                game.Scene.Input.MoveMouseBy(Vector2.Clamp(missing, new Vector2(-40f), new Vector2(40f)));
            }

            game.Frames(1);
        }

        Transform aim = rig.getAim()!;
        return Maths.Angle(aim.Forward, place - aim.Position) < 6f;
    }
}
