/*
 * Keeps a list of broken things whose pieces still exist, and carries them through a saved game.
 * remember adds an entry, write stores the entries under numbered keys, and read walks those keys
 * and hands each heap to strew. strew rebuilds it from its template and calls remember again, so
 * that a loaded heap can be saved once more.
 */
namespace Tarnwick.Game;

/// <summary>The pieces of what has just broken. In a loaded game that thing is gone, but they still fly, lie and fade.</summary>
public sealed class seenPieces : ComponentPart<gameManager>
{
    private const string Broken = "broken ";

    /// <summary>Seconds. A damaged number must not leave them there for ever.</summary>
    private const float LongestRest = 60f;

    private readonly List<(string Template, Vector3 Size, looseParts Parts, double FadesAt)> all = [];

    /// <param name="template">Of which they are the meshes.</param>
    /// <param name="seconds">Until they begin to fade.</param>
    internal void remember(SceneObject template, Vector3 size, looseParts parts, float seconds)
    {
        all.RemoveAll(static one => one.Parts.areGone);
        if (Owner.names.nameOf(template) is { } name)
        {
            // Kept as a point in time, saved as what is left: 8 seconds remembered at 100 and
            // saved at 105 are written as 3.
            all.Add((name, size, parts, Time.Now + seconds));
        }
    }

    internal void write(savedValues kept)
    {
        // Numbers must run from 0 without a gap, because read stops at the first that is missing.
        all.RemoveAll(static one => one.Parts.areGone);
        for (int i = 0; i < all.Count; i++)
        {
            var heap = new savedValues();
            heap.put("size", all[i].Size);
            heap.put("rests for", Time.Until(all[i].FadesAt));
            all[i].Parts.write(heap);
            kept.put($"{Broken}{i}", all[i].Template);
            // The space at the end sets this key apart from the template's name above; read spells
            // both the same way.
            kept.put($"{Broken}{i} ", heap);
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; savedProgress.isSameMoment(Scene) && kept.has($"{Broken}{i}"); i++)
        {
            (string template, savedValues heap) = (kept.text($"{Broken}{i}"), kept.below($"{Broken}{i} "));
            savedDeeds.endAfterLoading(Owner, () => strew(template, heap));
        }
    }

    private void strew(string name, savedValues heap)
    {
        if (Owner.names.find(name) is { } template)
        {
            SceneObject broken = Scene.Copy(template, Vector3.Zero, Quaternion.Identity);
            broken.Transform.LocalScale = heap.vector("size");
            var parts = new looseParts();
            List<MeshRenderer> meshes = [];
            broken.GetInChildren(meshes);
            meshes.ForEach(mesh => parts.loosen(mesh, null));
            parts.lieAgain(heap);
            parts.removeLost(heap);
            // A heap that was already fading has a negative rest, which becomes 0, so it fades at
            // once; 75 becomes 60.
            float seconds = Maths.Clamp(heap.number("rests for"), 0f, LongestRest);
            remember(template, broken.Transform.LocalScale, parts, seconds);
            StartRoutine(fade(broken, parts, seconds));
        }
    }

    private IEnumerator<Wait> fade(SceneObject broken, looseParts parts, float seconds)
    {
        yield return Wait.Seconds(seconds);
        while (!parts.fade(Time.Delta))
        {
            yield return Wait.NextFrame;
        }

        broken.OrNull()?.Destroy();
    }
}
