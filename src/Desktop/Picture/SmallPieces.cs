using System.Numerics;

namespace Tarnwick.Desktop;

/// <summary>
/// Thousands of pieces of the same build, such as squares or tufts of grass, written anew for each view and drawn in one call. Software
/// renderers take as long for one more instance as for a hundred triangles, so each piece has its own.
/// </summary>
internal sealed class SmallPieces : IDisposable
{
    private readonly Vertex[] vertices;
    private readonly int corners;
    private readonly int entries;

    /// <param name="corners">Of one piece.</param>
    /// <param name="triangles">Of one piece.</param>
    public SmallPieces(int corners, ReadOnlySpan<int> triangles)
    {
        this.corners = corners;
        entries = triangles.Length;
        int most = GpuMesh.MostNarrow / corners;
        vertices = new Vertex[most * corners];
        int[] all = new int[most * entries];
        for (int i = 0; i < all.Length; i++)
        {
            all[i] = (i / entries * corners) + triangles[i % entries];
        }

        Mesh = new GpuMesh(vertices, all, isDynamic: true);
    }

    /// <summary>For <see cref="AddSquare"/>.</summary>
    public static SmallPieces Squares() => new(4, [0, 1, 2, 0, 2, 3]);

    public GpuMesh Mesh { get; }

    public int Count { get; private set; }

    public bool IsFull => (Count + 1) * corners > vertices.Length;

    public void Clear() => Count = 0;

    /// <summary>The corners of one more piece, to be written. Look whether it is full first.</summary>
    public Span<Vertex> Add() => vertices.AsSpan(Count++ * corners, corners);

    /// <summary>A flat picture, from its middle to the right and to its upper edge. Look whether it is full first.</summary>
    public void AddSquare(Vector3 middle, Vector3 right, Vector3 up, Vector3 normal, Vector4 colour)
    {
        Span<Vertex> square = Add();
        square[0] = new Vertex(middle - right - up, normal, new Vector2(0f, 1f), colour);
        square[1] = new Vertex(middle - right + up, normal, new Vector2(0f, 0f), colour);
        square[2] = new Vertex(middle + right + up, normal, new Vector2(1f, 0f), colour);
        square[3] = new Vertex(middle + right - up, normal, new Vector2(1f, 1f), colour);
    }

    /// <summary>Where the triangles of a piece begin.</summary>
    public int EntryOf(int piece) => piece * entries;

    /// <summary>Hands all pieces to the graphics card.</summary>
    public void Send() => Mesh.Refill(vertices.AsSpan(0, Count * corners));

    public void Dispose() => Mesh.Dispose();
}
