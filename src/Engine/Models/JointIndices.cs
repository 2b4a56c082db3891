namespace Tarnwick.Engine;

/// <summary>The four joints that pull one corner of a mesh.</summary>
public readonly record struct JointIndices(ushort A, ushort B, ushort C, ushort D);
