namespace Tarnwick.Game;

/// <summary>What the player sees of the power: where the world's ground is, and where he would fly.</summary>
public sealed class gravitySigns : ComponentPart<gravitySystem>
{
    /// <summary>Points down for everybody else, in third person.</summary>
    public SceneObject? arrow;

    /// <summary>Shown while a direction is being chosen.</summary>
    public SceneObject? cursor;

    /// <summary>
    /// The hints of `playerInputManager` that tell the keys: for the power, for whoever floats, upright or not, and for whoever touched a
    /// surface then.
    /// </summary>
    public string gravityActionScreenName = "Gravity";
    public string floatingActionScreenName = "Float";
    public string turnedActionScreenName = "Float Turned";
    public string landedActionScreenName = "Push Off";

    /// <summary>The powers' buttons for fingers.</summary>
    public string changeTouchButtonName = "Change Gravity";
    public string usualTouchButtonName = "Usual Gravity";

    private string shownHint = "";

    public void setGravityArrowState(bool state) => arrow.OrNull()?.SetActive(state);

    public void setGravityArrow(SceneObject newArrow) => arrow = newArrow;

    internal void show()
    {
        if (arrow.IsAlive() && arrow.IsActive)
        {
            arrow.Transform.Rotation = upright.stand(Transform.Rotation, Owner.ownUp.regularGravity);
        }

        showHint();
        if (!Owner.usedByAI)
        {
            cursor.OrNull()?.SetActive(Owner.power.choosingDirection);
        }
    }

    private void showHint()
    {
        playerController character = Owner.character;
        string hint = Owner.usedByAI || !character.canAnswerInput() ? ""
            : character.zeroGravityModeOn && !character.playerOnGround
                ? Owner.ownUp.isUsingRegularGravity() ? floatingActionScreenName : turnedActionScreenName
            : Owner.power.canUsePower ? gravityActionScreenName
            : character.zeroGravityModeOn ? landedActionScreenName : "";
        if (hint == shownHint || !Owner.playerInput.IsAlive())
        {
            return;
        }

        Owner.playerInput.enableOrDisableActionScreen(shownHint, false);
        Owner.playerInput.enableOrDisableActionScreen(hint, true);
        bool canTurn = hint.Length > 0 && hint != landedActionScreenName;
        inputManager? table = Owner.playerInput.input.OrNull();
        table?.enableOrDisableTouchButtonByName(canTurn && Owner.power.gravityPowerEnabled, changeTouchButtonName);
        table?.enableOrDisableTouchButtonByName(canTurn && hint != floatingActionScreenName, usualTouchButtonName);
        shownHint = hint;
    }
}
