/*
 * Prints by copying the input line's text object, and keeps the copies so that clearCommandList
 * can remove them. Printing and clearing both end in scroll, which moves the list by the number of
 * copies.
 */
namespace Tarnwick.Game;

/// <summary>The lines that the console has printed.</summary>
public sealed class consoleLines : ComponentPart<consoleMode>
{
    private readonly List<SceneObject> commandTextGameObjectList = [];
    private Routine? scrollRoutine;

    /// <summary>The input line, and what every printed line is copied from.</summary>
    public Text? currentConsoleCommandText;
    public Transform? commandTextParent;
    public Element? commandTextParentRectTransform;
    public ScrollView? commandListScrollRect;
    public float lineSpacingAmount;

    /// <summary>Removes all printed lines and forgets the history.</summary>
    public void clearCommandList()
    {
        foreach (SceneObject line in commandTextGameObjectList)
        {
            Scene.Destroy(line.OrNull());
        }

        commandTextGameObjectList.Clear();
        Owner.typing.forgetHistory();
        scroll();
    }

    internal void print(string text)
    {
        // Empty texts are skipped, so a command without an answer text leaves no blank line.
        if (text.Length == 0 || !currentConsoleCommandText.IsAlive())
        {
            return;
        }

        SceneObject line = Scene.Copy(currentConsoleCommandText.Object, commandTextParent);
        line.Transform.LocalScale = Vector3.One;
        line.Get<Text>()!.Value = text;
        commandTextGameObjectList.Add(line);
        // The new copy was added behind the input line, which must move to the end again to stay
        // below it.
        currentConsoleCommandText.Transform.SetAsLast();
        currentConsoleCommandText.Value = ">";
        scroll();
    }

    internal void scroll()
    {
        // Several prints in one frame leave just the last routine running, so an older one can't
        // switch scrolling back on too early.
        StopRoutine(scrollRoutine);
        scrollRoutine = StartRoutine(scrollToInputLine());
    }

    private IEnumerator<Wait> scrollToInputLine()
    {
        commandListScrollRect.OrNull()?.ScrollsVertically = false;
        // With a spacing of 20 and five printed lines the list is placed at a height of 100.
        commandTextParentRectTransform.OrNull()
            ?.Transform.LocalPosition = Vector3.UnitY * (lineSpacingAmount * commandTextGameObjectList.Count);
        yield return Wait.Seconds(0.01f);
        commandListScrollRect.OrNull()?.ScrollsVertically = true;
    }
}
