/*
 * Keeps on/off options in step with their scroll bars and raises an option's event with its new
 * value. OnCreate asks for the saved state, and OnStart then shows the values on the bars and
 * opens the options to input.
 */
namespace Tarnwick.Game;

/// <summary>
/// Options that are on or off, each with a scroll bar of two places. Let each bar's change call <see cref="setOptionByScrollBar"/>.
/// </summary>
public sealed class playerOptionsEditorSystem : Component, ISavedProgress
{
    public List<optionInfo> optionInfoList = [];

    public void setOptionByScrollBar(ScrollBar scrollBarToSearch)
    {
        // An option counts only after OnStart has marked it, so a change reported while its bar is
        // first being set is ignored.
        optionInfo? option = optionInfoList.Find(option => option.startAssigned && option.scrollBar == scrollBarToSearch);
        if (option != null)
        {
            option.currentValue = scrollBarToSearch.Value >= 0.5f;
            // The bar snaps to an end: 0.5 gives true and 1, 0.49 gives false and 0.
            scrollBarToSearch.Value = option.currentValue ? 1f : 0f;
            option.optionEvent.Raise(option.currentValue);
        }
    }

    void ISavedProgress.write(savedValues kept) => optionInfoList.ForEach(option => kept.put(option.Name, option.currentValue));

    /// <summary>
    /// Values are kept by Name, so names must differ; an option with no kept entry stays at its
    /// present value.
    /// </summary>
    void ISavedProgress.read(savedValues kept) =>
        optionInfoList.ForEach(option => option.currentValue = kept.has(option.Name) ? kept.isTrue(option.Name) : option.currentValue);

    void ISavedProgress.tellAgain(savedValues kept) =>
        optionInfoList.ForEach(static option => option.optionEvent.Raise(option.currentValue));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        foreach (optionInfo option in optionInfoList)
        {
            if (option.scrollBar.IsAlive())
            {
                option.scrollBar.Value = option.currentValue ? 1f : 0f;
            }

            // Comes after the bar is set, and also marks options without a bar.
            option.startAssigned = true;
        }
    }

    public sealed class optionInfo
    {
        public string Name = "";
        public eventParameters.eventToCallWithBool optionEvent = new();
        public ScrollBar? scrollBar;
        public bool currentValue = true;

        [NotLevelData]
        public bool startAssigned;
    }
}
