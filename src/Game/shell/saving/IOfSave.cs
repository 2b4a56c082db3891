namespace Tarnwick.Game;

/// <summary>A record that belongs to one saved game, in a file that all of them share.</summary>
internal interface IOfSave
{
    int number { get; set; }
}
