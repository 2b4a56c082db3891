/*
 * Compares a frame of a level with 500 map objects to a frame of the same level without them plus
 * a fixed allowance. Load builds both scenes in the same way, and derived classes say whether the
 * full one has its map open and how much time it may add. RunEngine zooms in and out by turns, so
 * the map has something to do in each run.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>A frame of a level with 500 things on its map, against one of the same level without any and with its map closed.</summary>
internal abstract class MapOf500Things : Measurement
{
    private readonly Scene full;
    private readonly Scene empty;
    private readonly mapSystem map;
    private bool closer;

    protected MapOf500Things()
    {
        empty = Load(0, isOpen: false);
        // IsOpen is read before the body of a derived constructor has run, so an override must not
        // depend on anything set there.
        full = Load(500, IsOpen);
        map = full.Find<mapSystem>()!;
        int shown = map.mapIconsParent!.Transform.ChildList.Count(static icon => icon.Object.IsActive);
        // An open map must show at least 500 active icons, a closed one none.
        if (shown < (IsOpen ? 500 : 0) || (shown > 0 && !IsOpen))
        {
            throw new InvalidOperationException($"The map shows {shown} things.");
        }
    }

    public override double Limit => 1;

    /// <summary>What the map may add.</summary>
    protected abstract double Seconds { get; }

    protected abstract bool IsOpen { get; }

    public override void RunEngine()
    {
        closer = !closer;
        if (closer)
        {
            map.inputZoomIn();
        }
        else
        {
            map.inputZoomOut();
        }

        full.Frame(0.02);
    }

    public override void RunPlain()
    {
        empty.Frame(0.02);
        Yardstick.Run(Seconds);
    }

    private static Scene Load(int things, bool isOpen)
    {
        var scene = new Scene(new SceneOptions { IsDeterministic = true });
        scene.LoadLevel("map");
        mapSystem map = scene.Find<mapSystem>()!;
        map.miniMapWindowEnabledInGame = false;
        for (int i = 0; i < things; i++)
        {
            // 25 columns and 20 rows, from -7.5 to 6.9 along x and from -7 to 6.3 along z.
            SceneObject thing = scene.Create($"Thing {i}", new Vector3((i % 25 * 0.6f) - 7.5f, 0f, (i / 25 * 0.7f) - 7f));
            thing.Add<mapObjectInformation>(information => information.typeName = "Chest");
        }

        for (int i = 0; i < 60; i++)
        {
            scene.Frame(0.02);
        }

        map.openOrCloseMap(isOpen);
        for (int i = 0; i < 60; i++)
        {
            scene.Frame(0.02);
        }

        return scene;
    }
}
