namespace Tarnwick.Game;

/// <summary>
/// This event ends what the other one began, such as a fall or a chase. A loaded game goes on with nothing momentary: where it was under
/// way this one is raised then, or what it began would last for ever.
/// </summary>
/// <param name="beginning">By <c>nameof</c>.</param>
/// <param name="isSuccess">
/// It is as good as a victory, and doesn't come free by saving: of its calls only those come that concern the same things as the beginning.
/// </param>
/// <param name="mayGoOn">Whoever was at it takes it up again by himself at once: then nothing has ended, nor begun anew.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EndsAttribute(string beginning, bool isSuccess = false, bool mayGoOn = false) : Attribute
{
    public bool MayGoOn => mayGoOn;

    public string Beginning => beginning;

    public bool IsSuccess => isSuccess;
}
