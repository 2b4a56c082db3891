namespace Tarnwick.Game;

/// <summary>Whoever lives is lifted by the hips, hangs there as one who fell, and gets up when he is let go.</summary>
internal sealed class liftedCharacter
{
    private SceneObject? character;

    /// <summary>What to hold instead of this part of somebody; anything else is held as it is.</summary>
    public SceneObject lift(SceneObject part)
    {
        SceneObject whole = applyDamage.getCharacterOrVehicle(part) ?? part;
        if (whole.Get<ragdollActivator>() == null || whole.Get<Animator>()?.Bone(HumanBone.Hips) is not { } hips)
        {
            return part;
        }

        // Whoever held him would let him get up.
        heldThing.Of(hips.Object)?.lose();
        character = whole;
        whole.Send("pushCharacter", Vector3.Zero);
        whole.Send("setCheckGetUpPausedState", true);
        return hips.Object;
    }

    public bool has(SceneObject part) => character.IsAlive() && character == (applyDamage.getCharacterOrVehicle(part) ?? part);

    public void letGo()
    {
        character.OrNull()?.Send("setCheckGetUpPausedState", false);
        character = null;
    }
}
