namespace Tarnwick.Game;

/// <summary>Puts the character's hands and body where weapons, seats and handles want them.</summary>
[Order(40)]
[Outline("arms, body and head on things")]
public sealed class IKSystem : Component
{
    /// <summary>The hands are on a weapon, or on their way to or from one.</summary>
    public bool usingWeapons { get; private set; }

    public void setIKBodyState(bool state, string IKBodyStateName) { }

    /// <summary>What carries the model, so that the body can be moved against the character.</summary>
    public Transform? getIKBodyCOM() => null;
}
