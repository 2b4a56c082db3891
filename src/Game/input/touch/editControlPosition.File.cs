/*
 * Writes the offsets of the touch controls to a file and puts them back. Save and Load both go
 * through checkSettings, which settles folder and file name once. A control is known only by its
 * index in the button list, so another order with the same count would give controls each other's
 * places. Load also needs the default places, which have to be remembered before it is called.
 */
namespace Tarnwick.Game;

/// <summary>
/// The kept layout: where each control stands as seen from its anchor, in canvas units and in the order of the touch panel.
/// </summary>
public sealed partial class editControlPosition
{
    private gameManager? mainGameManager;
    private GameFolder? folder;
    private string currentSaveDataPath = "";
    private string touchControlsPositionFolderName = "Touch Buttons Position";
    private string touchControlsPositionFileName = "Touch Positions 3-01";

    public void Save()
    {
        checkSettings();
        var saved = new savedButtons();
        foreach (Element button in buttons)
        {
            // A destroyed control still gets an entry, so those after it keep their index and the
            // count still matches.
            saved.saveButtonsPosX.Add(button.IsAlive() ? button.Offset.X : 0f);
            saved.saveButtonsPosY.Add(button.IsAlive() ? button.Offset.Y : 0f);
        }

        // All X values go first, then all Y values; decode has to read them in that order.
        if (!folder!.Write(layoutFile(), Nrbf.Write(saved.saveButtonsPosX, saved.saveButtonsPosY)))
        {
            tell("The places of the buttons could not be saved");
        }

        remember(buttonsPos);
    }

    /// <summary>A layout for other controls than these is left alone.</summary>
    public void Load()
    {
        checkSettings();
        if (folder!.Load(layoutFile(), decode, tellDamage) is not { } saved || saved.saveButtonsPosX.Count != buttons.Count)
        {
            return;
        }

        for (int i = 0; i < buttons.Count; i++)
        {
            buttons[i].Offset = new Vector2(saved.saveButtonsPosX[i], saved.saveButtonsPosY[i]);
            // Controls at their default place stay untouched. Others are pulled into the canvas:
            // with a radius of 40, a middle 10 pixels from the left edge moves to 40.
            if (buttons[i].Offset != buttonPosDefault[i])
            {
                buttons[i].Transform.Position = new Vector3(keepInside(buttons[i], middleOf(buttons[i])), 0f);
            }

            buttons[i].Get<touchJoystick>()?.useMargins = false;
        }
    }

    public void checkSettings()
    {
        // The folder doubles as the mark that this has run. It is set before getDataPath, which
        // calls back here and would otherwise recurse without end.
        if (folder != null)
        {
            return;
        }

        mainGameManager = Scene.Find<gameManager>();
        if (mainGameManager != null)
        {
            touchControlsPositionFolderName = mainGameManager.touchControlsPositionFolderName;
            touchControlsPositionFileName = mainGameManager.getTouchControlsPositionFileName();
        }

        folder = mainGameManager is { useRelativePath: true } ? Scene.FolderHere : Scene.Folder;
        currentSaveDataPath = getDataPath();
    }

    /// <summary>The folder of the layout, made if missing, with "/" at its end.</summary>
    public string getDataPath()
    {
        checkSettings();
        folder!.CreateFolder(touchControlsPositionFolderName);
        return $"{folder.Path}/{touchControlsPositionFolderName}/";
    }

    private void tellDamage(bool isRescued) => tell("The places of your buttons were damaged: they are as at first");

    private void tell(string words) => Scene.Toasts.Show(words, isLong: true, Object.GetInParents<Canvas>());

    private static Result<savedButtons> decode(Stream file)
    {
        Result<List<float>> x = Nrbf.Read<List<float>>(file);
        // When X fails, Y takes over that failure, so y.Error below holds the message in either
        // case.
        Result<List<float>> y = x.Ok ? Nrbf.Read<List<float>>(file) : x;
        if (!x.Ok || !y.Ok)
        {
            return Result<savedButtons>.Failed(y.Error ?? "");
        }

        return x.Value.Count == y.Value.Count && x.Value.TrueForAll(float.IsFinite) && y.Value.TrueForAll(float.IsFinite)
            ? new savedButtons { saveButtonsPosX = x.Value, saveButtonsPosY = y.Value }
            : Result<savedButtons>.Failed("the places are incomplete");
    }

    private string layoutFile() => $"{currentSaveDataPath}{touchControlsPositionFileName}.txt";

    private sealed class savedButtons
    {
        public List<float> saveButtonsPosX = [];
        public List<float> saveButtonsPosY = [];
    }
}
