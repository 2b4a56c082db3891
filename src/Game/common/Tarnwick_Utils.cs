namespace Tarnwick.Game;

/// <summary>Small helpers that every subsystem calls. They mean the scene that runs on this thread.</summary>
public static class Tarnwick_Utils
{
    public static float distance(Vector3 positionA, Vector3 positionB) => Vector3.Distance(positionA, positionB);

    /// <summary>
    /// A factor that undoes slow motion from now on, and no seconds, as others of this name answer. For the frame that runs,
    /// <see cref="SceneTime.Slowness"/> does so.
    /// </summary>
    public static float getCurrentDeltaTime() => Scene.Current.Time.Scale is > 0f and var scale ? 1f / scale : 1f;

    /// <summary>What undoes a shortened physics step: 1 at normal speed.</summary>
    public static float getCurrentScaleTime()
    {
        SceneTime time = Scene.Current.Time;
        return time.Scale == 1f ? 1f : 1f / time.StepLength * 0.02f;
    }

    /// <summary>Lets the sound's pitch follow slow motion, also where the world's sounds keep theirs.</summary>
    public static void checkAudioSourcePitch(AudioSource? source)
    {
        if (source.IsAlive())
        {
            source.Pitch = Scene.Current.Time.Scale / MathF.Max(Scene.Current.Audio.Speed, 0.01f);
        }
    }

    /// <summary>Makes the player let go of that object, whatever holds it.</summary>
    public static void dropObject(SceneObject? currentPlayer, SceneObject? objectToDrop)
    {
        if (currentPlayer.IsAlive() && heldThing.Of(objectToDrop) is { } held && held.owner!.Object == currentPlayer)
        {
            held.lose();
        }
    }

    /// <summary>What a swipe over the screen is compared with.</summary>
    public static class swipeDirections
    {
        public static readonly Vector2 up = new(0f, 1f);
        public static readonly Vector2 down = new(0f, -1f);
        public static readonly Vector2 right = new(1f, 0f);
        public static readonly Vector2 left = new(-1f, 0f);
    }
}
