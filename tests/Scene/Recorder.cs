/*
 * Writes "name.callback" into a list of the scene whenever the engine calls one of the overrides,
 * then runs the action that a test stored in Reactions under the same word. Both happen in Note,
 * in this order, so an action finds its own note already in the list.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Notes its callbacks, and can do something in each of them.</summary>
public class Recorder : Component
{
    public Dictionary<string, Action> Reactions { get; } = [];

    /// <summary>What all recorders of the scene noted, as "object.callback".</summary>
    public List<string> Notes => Scene.Single<List<string>>();

    protected internal override void OnCreate() => Note("create");

    protected internal override void OnEnable() => Note("enable");

    protected internal override void OnStart() => Note("start");

    protected internal override void OnStep() => Note("step");

    protected internal override void OnFrame() => Note("frame");

    protected internal override void OnPose(Animator animator) => Note("pose");

    protected internal override void OnAfterFrame() => Note("after");

    protected internal override void OnDisable() => Note("disable");

    protected internal override void OnDestroy() => Note("destroy");

    protected void Note(string callback)
    {
        Notes.Add($"{Name}.{callback}");
        // A callback without an action gives null here, and nothing runs.
        Reactions.GetValueOrDefault(callback)?.Invoke();
    }
}

[Order(-1)]
public sealed class EarlyRecorder : Recorder;
