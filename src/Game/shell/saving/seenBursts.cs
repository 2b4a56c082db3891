namespace Tarnwick.Game;

/// <summary>
/// The fire, the smoke and the pieces of what has just burst. In a loaded game that thing is gone, but whoever saved before they were over
/// sees them.
/// </summary>
public sealed class seenBursts : ComponentPart<gameManager>
{
    private const string Burst = "burst ", Broken = "broken ";

    /// <summary>Seconds until the smoke is gone.</summary>
    private const float Lasting = 4f;

    private readonly List<(string Name, Vector3 Place, double Time)> all = [];

    /// <summary>Where this thing is.</summary>
    /// <param name="thing">What bursts.</param>
    /// <param name="particles">Nothing is seen without them.</param>
    /// <param name="parent">They end with it.</param>
    internal static void show(Component thing, SceneObject? particles, Transform? parent = null)
    {
        if (particles.IsAlive())
        {
            Scene scene = thing.Scene;
            scene.Copy(particles, thing.Transform.Position, thing.Transform.Rotation, parent);
            scene.Find<gameManager>()?.bursts.remember(particles, thing.Transform.Position, scene.Time.Now);
        }
    }

    internal void write(savedValues kept)
    {
        forgetOld();
        for (int i = 0; i < all.Count; i++)
        {
            kept.put($"{Burst}{i}", all[i].Name);
            kept.put($"{Burst}{i} at", all[i].Place);
            kept.put($"{Burst}{i} since", Time.Since(all[i].Time));
        }

        List<brokenPieces> broken = [];
        Scene.FindAll(broken);
        for (int i = 0; i < broken.Count; i++)
        {
            kept.put($"{Broken}{i} ", broken[i].describe());
        }
    }

    /// <summary>It is seen now, not told again.</summary>
    internal void read(savedValues kept)
    {
        for (int i = 0; savedProgress.isSameMoment(Scene) && kept.hasPlace($"{Burst}{i} at"); i++)
        {
            (string name, Vector3 place) = (kept.text($"{Burst}{i}"), kept.vector($"{Burst}{i} at"));
            float seconds = kept.number($"{Burst}{i} since");
            savedDeeds.endAfterLoading(Owner, () => show(name, place, seconds));
        }

        for (int i = 0; savedProgress.isSameMoment(Scene) && kept.has($"{Broken}{i} seconds"); i++)
        {
            savedValues pieces = kept.below($"{Broken}{i} ");
            savedDeeds.endAfterLoading(Owner, () => brokenPieces.lieAgain(Scene, pieces));
        }
    }

    private void show(string name, Vector3 place, float seconds)
    {
        if (Owner.names.find(name) is { } particles)
        {
            SceneObject fire = Scene.Copy(particles, place, Quaternion.Identity);
            StartRoutine(burn(fire));
            remember(particles, place, Time.Now - seconds);
            ParticleSystem.Advance(fire, seconds);

            // Its bang was heard before the game was saved.
            List<AudioSource> sounds = [];
            fire.GetInChildren(sounds);
            sounds.ForEach(static sound => sound.Stop());
        }
    }

    private static IEnumerator<Wait> burn(SceneObject fire)
    {
        yield return Wait.Seconds(Lasting);
        fire.OrNull()?.Destroy();
    }

    private void remember(SceneObject particles, Vector3 place, double time)
    {
        forgetOld();
        if (Owner.names.nameOf(particles) is { } name)
        {
            all.Add((name, place, time));
        }
    }

    private void forgetOld() => all.RemoveAll(one => Time.Now > one.Time + Lasting);
}
