namespace Tarnwick.Game;

/// <summary>
/// Whoever speaks does so with his hands, in his own way, and who listens nods now and then. A conversation puts it on both and takes
/// it off.
/// </summary>
public sealed class talkingBody : Component
{
    /// <summary>States of the animator's layer "Gestures".</summary>
    private const string Resting = "None";
    private const string Listening = "Listen";

    private const float Blend = 0.4f;
    private const float NodAngle = 10f;

    /// <summary>Close before somebody, whose chest the hands would go into, the elbows stay back and the hands go up.</summary>
    private const float CloseElbowAngle = 42f;
    private const float CloseForearmAngle = 48f;
    private const float CloseDistance = 0.7f;
    private const float FreeDistance = 1.1f;

    private Animator? animator;
    private livingFace? face;
    private speech? voice;
    private manners? habits;
    private string gesture = "";
    private string shown = Resting;
    private bool speaks;
    private float effort;

    /// <summary>Metres to whom it speaks with.</summary>
    internal float distance { get; set; } = FreeDistance;

    /// <summary>Begins with the first word and rests after the last.</summary>
    internal void say(string words)
    {
        voice.OrNull()?.say(words);
        speaks = true;
        show(gesture);
    }

    internal void listen() => rest(Listening);

    internal void meet(Transform? other)
    {
        animator = Get<Animator>();
        voice = Object.GetOrAdd<speech>();
        face = Get<livingFace>();
        face.OrNull()?.partner = other;
        habits = Get<manners>();
        habits.OrNull()?.isTalking = true;
        gesture = habits.OrNull()?.talk ?? "Talk";
        listen();
    }

    protected override void OnAfterFrame()
    {
        if (!animator.IsAlive())
        {
            return;
        }

        if (speaks && voice.OrNull()?.isSpeaking != true)
        {
            speaks = false;
            show(Resting);
        }

        effort = Maths.MoveTowards(effort, speaks ? 1f : 0f, Time.Delta / Blend);
        float time = (float)Time.Now, close = effort * (1f - Maths.Clamp01((distance - CloseDistance) / (FreeDistance - CloseDistance)));
        turn(HumanBone.Head, (1f - effort) * MathF.Max(0f, MathF.Sin(time * 5.5f)) * pulse(time * 0.8f) * NodAngle);
        turn(HumanBone.LeftUpperArm, close * CloseElbowAngle);
        turn(HumanBone.RightUpperArm, close * CloseElbowAngle);
        turn(HumanBone.LeftLowerArm, -close * CloseForearmAngle);
        turn(HumanBone.RightLowerArm, -close * CloseForearmAngle);
    }

    protected override void OnDisable()
    {
        rest(Resting);
        face.OrNull()?.partner = null;
        habits.OrNull()?.isTalking = false;
    }

    private void rest(string pose)
    {
        voice.OrNull()?.hush();
        speaks = false;
        show(pose);
    }

    private void show(string pose)
    {
        if (shown != pose)
        {
            shown = pose;
            animator.OrNull()?.CrossFade(pose, Blend, manners.Gestures);
        }
    }

    /// <summary>Up, for a while, and down again; then a rest.</summary>
    private static float pulse(float time)
    {
        float share = Maths.Clamp01((MathF.Sin(time) * 1.6f) + 0.3f);
        return share * share * (3f - (2f * share));
    }

    private void turn(HumanBone bone, float degrees)
    {
        if (degrees != 0f && animator!.Bone(bone) is { } limb)
        {
            limb.TurnInWorld(Transform.Right, degrees);
        }
    }
}
