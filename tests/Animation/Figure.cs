/*
 * Sets up a character in a game of its own: a built model, an animator and a component that moves
 * the object by the root motion of the steps. Tests set parameters on Animator, advance Game and
 * read the result through Position or Place. Disposing of the figure disposes of its game too, so
 * neither may be used afterwards.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A model with the game's own animator, which goes where its steps carry it.</summary>
public sealed class Figure : IDisposable
{
    public Figure(string model = "explorer")
        : this(scene => Model.Find(scene, model)!)
    {
    }

    public Figure(Model model)
        : this(_ => model)
    {
    }

    /// <summary>
    /// Takes a function because a model is looked up in the scene, which exists only once this
    /// figure's Game has been made.
    /// </summary>
    private Figure(Func<Scene, Model> model)
    {
        Object = Game.Scene.Create("Figure");
        model(Game.Scene).Build(Object);
        Animator = Object.Add<Animator>();
        Object.Add<Walker>();
        // No floor is built here, so the flag is set by hand; without it the figure would not
        // start out as standing on the ground.
        Animator.SetBool("OnGround", true);
    }

    public TestGame Game { get; } = new();

    public SceneObject Object { get; }

    public Animator Animator { get; }

    /// <summary>Sets goals in each frame.</summary>
    public Action<Animator> Pose { set => Object.GetOrAdd<Posing>().Pose = value; }

    public Vector3 Position => Object.Transform.Position;

    public Vector3 Place(HumanBone bone) => Animator.Bone(bone)!.Position;

    public void Dispose() => Game.Dispose();

    private sealed class Walker : Component
    {
        /// <summary>
        /// The displacement is added to the present place, whereas the rotation is the whole new
        /// one and replaces the old.
        /// </summary>
        protected internal override void OnRootMotion(RootMotion motion) =>
            Transform.SetPose(Transform.Position + motion.Displacement, motion.Rotation);
    }
}
