/*
 * Collects as strings what is currently shown around a player, so that a set taken at one time can
 * be compared with a later one. Of starts at three roots, the pause manager's object, the
 * character and the camera manager's object, and its local Add walks down each tree, adding the
 * path of each active object and a line for a looping sound that can be heard.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What is seen and heard of a player and on his screen, and how far his eyes reach.</summary>
internal static class Appearance
{
    /// <summary>These follow what a player holds, has or sees.</summary>
    private static readonly string[] Changing =
    [
        "Weapon", "Gun", "Power", "Casting Hand", "Use Prompt", "Grab Key", "Casting Keys",
        "Shield Keys", "Gravity Keys", "Compass", "Numbers", "Floating Bars", "Sights",
        "Keep Positions", "Notice", "Mark", "Wounds", "Pickup Icon", "Received", "Mood",
        "Objective Icons",
    ];

    public static HashSet<string> Of(playerController who)
    {
        HashSet<string> all = [$"a picture of {who.getPlayerCameraManager()!.getMainCamera()!.FieldOfView:0} degrees"];
        foreach (SceneObject root in (SceneObject[])[who.Get<playerStatesManager>()!.pauseManager!.Object,
            who.Object, who.getPlayerCameraManager()!.Object])
        {
            Add(root, root.Name);
        }

        return all;

        void Add(SceneObject item, string path)
        {
            // Leaving here drops the whole branch: children of a skipped object are not looked at,
            // whatever their own names.
            if (!item.IsActive || Array.Exists(Changing, item.Name.Contains))
            {
                return;
            }

            // Siblings of the same name share one path, so the set holds them once.
            all.Add(path);
            if (item.Get<AudioSource>() is { Loops: true, IsPlaying: true, Volume: > 0.05f } sound)
            {
                all.Add($"the sound of {path}: {sound.Clip?.Name}");
            }

            foreach (Transform child in item.Transform.ChildList)
            {
                Add(child.Object, $"{path}/{child.Object.Name}");
            }
        }
    }
}
