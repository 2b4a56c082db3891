/*
 * Keeps a number between 1 and a limit that the derived class sets, and writes it to a text.
 * Buttons change it by one step, or set a flag while held; `count`, called each frame, then makes
 * the steps when they are due. Each change goes through `setNumber`, which keeps the range.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The player chooses how many. Buttons that are held go on counting.</summary>
[ActsOnce]
public abstract class amountChooser<TOwner> : ComponentPart<TOwner>
    where TOwner : Component
{
    public Text? numberOfObjectsToUseText;

    /// <summary>Seconds from one step to the next while a button is held.</summary>
    public float configureNumberObjectsToUseRate = 0.4f;

    private double nextStepAt;

    public int numberOfObjectsToUse { get; private set; } = 1;

    public bool addingObjectToUse { get; private set; }

    public bool removinvObjectToUse { get; private set; }

    /// <summary>
    /// Read anew at each change, so a new limit takes effect with the next `setNumber`.
    /// </summary>
    protected abstract int most { get; }

    public void addObjectToUse() => setNumber(numberOfObjectsToUse + 1);

    public void removeObjectToUse() => setNumber(numberOfObjectsToUse - 1);

    public void setAllAmountObjectToUse() => setNumber(most);

    public void resetNumberOfObjectsToUse() => setNumber(1);

    public void startToAddObjectToUse() => startCounting(isUp: true);

    public void stopToAddObjectToUse() => addingObjectToUse = false;

    public void startToRemoveObjectToUse() => startCounting(isUp: false);

    public void stopToRemoveObjectToUse() => removinvObjectToUse = false;

    internal void count()
    {
        if ((addingObjectToUse || removinvObjectToUse) && Scene.Interface.Now >= nextStepAt)
        {
            // Counted from now, so a slow frame makes one step, not several at once.
            nextStepAt = Scene.Interface.Now + configureNumberObjectsToUseRate;
            setNumber(numberOfObjectsToUse + (addingObjectToUse ? 1 : -1));
        }
    }

    internal void setNumber(int number)
    {
        // The lower bound wins: with `most` 5, 6 becomes 5 and 0 becomes 1; with `most` 0 the
        // result is still 1.
        numberOfObjectsToUse = Math.Max(1, Math.Min(number, most));
        numberOfObjectsToUseText.OrNull()?.Value = numberOfObjectsToUse.ToString(CultureInfo.InvariantCulture);
    }

    protected void stopCounting() => addingObjectToUse = removinvObjectToUse = false;

    private void startCounting(bool isUp)
    {
        addingObjectToUse = isUp;
        removinvObjectToUse = !isUp;
        // Due at once: the first step comes with the next `count`, the second after the rate.
        nextStepAt = Scene.Interface.Now;
    }
}
