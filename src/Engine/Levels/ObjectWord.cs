namespace Tarnwick.Engine;

/// <summary>A word that an object's description can say besides its components.</summary>
/// <param name="Explanation">What editors show.</param>
/// <param name="Apply">Changes the object as the value says; null for words that decide how the object is made.</param>
internal sealed record ObjectWord(string Explanation, Action<ObjectBuilder, SceneObject, DataNode>? Apply = null);
