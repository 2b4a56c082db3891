/*
 * Compares Scene.Copy on a small door template with building the same tree by hand. Make serves
 * both sides: it builds the template once in the constructor and is itself the plain run. Both
 * runs hang their results under one parent, which CleanUp destroys and replaces so that they do
 * not pile up.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A copy of three objects with five components, against making the same by hand in code.</summary>
internal sealed class CopyOfTemplate : Measurement
{
    private readonly Scene scene = new();
    private readonly SceneObject template;
    private SceneObject made;

    public CopyOfTemplate()
    {
        SceneObject store = scene.Create("store");
        // Switched off before the template is built below it, so the template is never active in
        // the scene.
        store.SetActive(false);
        template = Make(store.Transform);
        made = scene.Create("made");
    }

    public override double Limit => 10;

    public override bool MayAllocate => true;

    public override void RunEngine() => scene.Copy(template, made.Transform);

    public override void RunPlain() => Make(made.Transform);

    public override void CleanUp()
    {
        // The template hangs under the store and not here, so it outlives this.
        made.DestroyNow();
        made = scene.Create("made");
    }

    /// <summary>
    /// Changing the tree changes both sides of the comparison at once, as the template comes from
    /// here too.
    /// </summary>
    private SceneObject Make(Transform parent)
    {
        SceneObject door = scene.Create("door", parent);
        SceneObject wing = scene.Create("wing", door.Transform);
        SceneObject lamp = scene.Create("lamp", door.Transform);
        wing.Transform.LocalPosition = new Vector3(0, 1, 0);
        Mover mover = wing.Add<Mover>();
        mover.speed = 3;
        mover.target = new Vector3(0, 3, 0);
        Sound sound = wing.Add<Sound>();
        sound.clip = "creak";
        sound.volume = 0.5f;
        Glow glow = lamp.Add<Glow>();
        glow.colour = Colour.White;
        glow.isLit = true;
        Opener opener = door.Add<Opener>();
        // Besides plain values the tree holds references between its own parts: the lock on the
        // door knows the opener beside it and the lamp below, and the opener knows two components
        // of the wing. Hence the parts that are referred to are made first.
        opener.mover = mover;
        opener.sound = sound;
        Lock bolt = door.Add<Lock>();
        bolt.opener = opener;
        bolt.lamp = lamp;
        bolt.key = "red";
        return door;
    }

    private sealed class Mover : Component
    {
        public float speed;
        public Vector3 target;
    }

    private sealed class Sound : Component
    {
        public string clip = "";
        public float volume = 1;
    }

    private sealed class Glow : Component
    {
        public Colour colour;
        public bool isLit;
    }

    private sealed class Opener : Component
    {
        public Mover? mover;
        public Sound? sound;
    }

    private sealed class Lock : Component
    {
        public Opener? opener;
        public SceneObject? lamp;
        public string key = "";
    }
}
