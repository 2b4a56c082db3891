namespace Tarnwick.Engine;

/// <summary>The values that steer the state machine. An unknown name is ignored with one line in the log.</summary>
public sealed partial class Animator
{
    public void SetFloat(string name, float value) { }

    /// <summary>Approaches the value without overshoot, as fast as <paramref name="dampTime"/> says; call it every step or frame.</summary>
    public void SetFloat(string name, float value, float dampTime, float deltaTime) { }

    public void SetBool(string name, bool value) { }

    public void SetInteger(string name, int value) { }

    public float GetFloat(string name) => 0f;

    public bool GetBool(string name) => false;

    public int GetInteger(string name) => 0;
}
