namespace Tarnwick.Game;

/// <summary>
/// How many people play on this machine. The home screen asks for it; its object is kept between levels, and the next home screen
/// begins anew.
/// </summary>
public sealed class localParty : Component
{
    public int count = 1;

    /// <summary>
    /// Where one chooses a level: it is on for friends who come back from one. Whoever began for two by mistake has no gamepad for a
    /// second.
    /// </summary>
    public Toggle? together;

    /// <summary>Makes one where the game didn't begin on the home screen.</summary>
    internal static localParty Of(Scene scene)
    {
        if (scene.Find<localParty>() is { } party)
        {
            return party;
        }

        SceneObject made = scene.Create("Party");
        made.KeepBetweenLevels = true;
        return made.Add<localParty>();
    }

    /// <summary>Wants to go on alone with a game that two have saved.</summary>
    public bool isAlone { get; private set; }

    /// <summary>Which one the second player has used, also in the next level; 0 until he does.</summary>
    internal int guestGamepad { get; set; }

    /// <summary>With which one the first player plays or began to play; 0 for the keyboard.</summary>
    internal int hostGamepad { get; set; }

    /// <summary>Whoever chooses it is the first player, and goes on with what he has in hand.</summary>
    public void setCount(int newCount)
    {
        count = newCount;
        hostGamepad = Scene.Input.GamepadInHand;
    }

    /// <summary>For whoever may choose: on means two.</summary>
    public void setCountByToggle(Toggle isTogether) => setCount(isTogether.IsOn ? 2 : 1);

    public void setAlone(bool state) => isAlone = state;

    /// <summary>With a game of two, whoever plays now.</summary>
    internal void goOn(bool alone)
    {
        isAlone = alone;
        if (alone)
        {
            setCount(1);
        }
    }

    internal static bool findsGamepad(Scene scene) => scene.Input.GamepadNames.Any(static name => name.Length > 0);

    /// <summary>
    /// Two have saved the game: both go on, unless one wants to go alone or a gamepad is missing. Who are two already stay so.
    /// </summary>
    internal void comeAgain()
    {
        if (isAlone || count > 1)
        {
            return;
        }

        if (findsGamepad(Scene))
        {
            setCount(2);
        }
        else
        {
            Scene.Toasts.Show("No gamepad: you go on alone", isLong: true);
        }
    }

    protected override void OnCreate()
    {
        List<localParty> all = [];
        Scene.FindAll(all);
        foreach (localParty older in all)
        {
            if (older != this)
            {
                together.OrNull()?.IsOn |= older.count > 1 && findsGamepad(Scene);
                older.Object.Destroy();
            }
        }

        // This outlives the home screen, which would stay in memory with it.
        together = null;
    }
}
