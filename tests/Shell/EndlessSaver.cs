/*
 * Saves one scene into slots 0, 1 and 2 in turn, without an end of its own: only a stopped process
 * or an exception, such as the one `Start` throws for a logged error, ends it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A game that saves into one slot after another, and prints the number of each save once it is done.</summary>
internal static class EndlessSaver
{
    public const int Slots = 3;

    public static void Run(string folder, int number)
    {
        Scene scene = Start(folder);
        gameManager manager = scene.Find<gameManager>()!;
        playerWeaponSystem.weaponInfo weapon = scene.Find<playerWeaponsManager>()!.weaponsList[0].getWeaponSystemManager()!.weaponSettings;
        saveGameSystem station = scene.FindPath("Save Station")!.Get<saveGameSystem>()!;
        for (; ; number++)
        {
            manager.chapterInfo = number.ToString();
            // Reserve and full clip add up to `number`: with a clip of 8, save 50 keeps 42.
            // Chapter and ammunition of one save thus lead back to the same number.
            weapon.remainAmmo = number - weapon.clipSize;
            station.saveCurrentGame(number % Slots, false, false, -1, -1);
            Console.WriteLine(number);
        }
    }

    public static Scene Start(string folder)
    {
        var scene = new Scene(new SceneOptions { DataFolder = folder, IsDeterministic = true });
        scene.Log.Written += entry => Console.Write(entry.IsError ? throw new InvalidOperationException(entry.Text) : "");
        scene.LoadLevel("save-station");
        scene.Frame(0.02);
        return scene;
    }
}
