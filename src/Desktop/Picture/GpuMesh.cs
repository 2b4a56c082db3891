/*
 * Keeps one mesh's vertices and triangle entries in OpenGL buffers under one vertex array, and
 * draws runs of them once per instance. The constructor uploads everything and settles the room
 * and the width of an entry; later refills write into the same buffers and can't enlarge them. The
 * instances lie in a buffer that the caller passes in, so Draw points four attributes at it before
 * drawing. DrawQueue calls Draw once for each batch and unbinds the vertex array after the last,
 * because Draw leaves it bound.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;
using Tarnwick.Engine;
using Mesh = Tarnwick.Engine.Mesh;

namespace Tarnwick.Desktop;

/// <summary>Triangles in the graphics memory.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    /// <summary>The most vertices that two bytes can number.</summary>
    public const int MostNarrow = 65535;

    private const int FloatType = 0x1406;
    private const int FirstInstanceAttribute = 4;
    private const int JointAttribute = 8;
    private const int WeightAttribute = 9;

    private static ushort[] narrowed = [];

    private readonly uint vertexArray;
    private readonly uint vertexBuffer;
    private readonly uint triangleBuffer;
    private readonly uint jointBuffer;
    private readonly uint weightBuffer;

    /// <summary>So many vertices that their numbers need four bytes, which old OpenGL can only draw one by one.</summary>
    private readonly bool isWide;
    /// <summary>
    /// Vertices and entries that the buffers were created with: the upper limits for TryRefill.
    /// </summary>
    private readonly int vertexRoom;
    private readonly int triangleRoom;

    public GpuMesh(
        ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles, ReadOnlySpan<Vector4> joints = default,
        ReadOnlySpan<Vector4> weights = default, bool isDynamic = false)
    {
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        fixed (Vertex* first = vertices)
        {
            vertexBuffer = Rlgl.LoadVertexBuffer(first, vertices.Length * sizeof(Vertex), isDynamic);
        }

        // Sizes count floats, so the offsets come to 0, 12, 24 and 32 bytes, and Vertex must keep
        // its fields in this order. The attributes read from the buffer bound last, so this has to
        // happen before the joints are loaded.
        int offset = 0;
        foreach ((uint attribute, int size) in stackalloc (uint, int)[] { (0, 3), (1, 3), (2, 2), (3, 4) })
        {
            Rlgl.SetVertexAttribute(attribute, size, FloatType, false, sizeof(Vertex), offset);
            Rlgl.EnableVertexAttribute(attribute);
            offset += size * sizeof(float);
        }

        // Whoever passes joints must pass weights too, one of each per vertex. Without them both
        // buffer numbers stay 0, which TryRefill and Dispose check.
        if (joints.Length > 0)
        {
            jointBuffer = LoadAttribute(JointAttribute, joints);
            weightBuffer = LoadAttribute(WeightAttribute, weights);
        }

        isWide = vertices.Length > MostNarrow;
        if (isWide)
        {
            fixed (int* first = triangles)
            {
                triangleBuffer = Rlgl.LoadVertexBufferElement(first, triangles.Length * sizeof(int), false);
            }
        }
        else
        {
            fixed (ushort* first = Narrow(triangles))
            {
                triangleBuffer = Rlgl.LoadVertexBufferElement(first, triangles.Length * sizeof(ushort), false);
            }
        }

        // Attributes 4 to 7 advance once per instance, not per vertex. Where they read from is
        // left to Draw, which knows the buffer.
        for (uint i = FirstInstanceAttribute; i < FirstInstanceAttribute + 4; i++)
        {
            Rlgl.EnableVertexAttribute(i);
            Rlgl.SetVertexAttributeDivisor(i, 1);
        }

        Rlgl.DisableVertexArray();
        TriangleEntries = triangleRoom = triangles.Length;
        vertexRoom = vertices.Length;
    }

    /// <summary>
    /// Counts vertex numbers, three to a triangle. May be below the room after TryRefill;
    /// RefillTriangles leaves it alone.
    /// </summary>
    public int TriangleEntries { get; private set; }

    /// <summary>
    /// Lists shorter than the vertices are filled up with an upward normal, zero texture
    /// coordinates and white.
    /// </summary>
    public static Vertex Corner(Mesh mesh, int index) => new(
        mesh.Vertices[index],
        index < mesh.Normals.Length ? mesh.Normals[index] : Vector3.UnitY,
        index < mesh.TextureCoordinates.Length ? mesh.TextureCoordinates[index] : default,
        index < mesh.Colours.Length ? mesh.Colours[index].ToLinear() : Vector4.One);

    /// <summary>Draws a run of triangles once for each instance, the first of which stands at this place in the buffer.</summary>
    public void Draw(uint instanceBuffer, int firstInstance, int count, int firstEntry, int entries)
    {
        Rlgl.EnableVertexArray(vertexArray);
        Rlgl.EnableVertexBuffer(instanceBuffer);
        SetInstance(firstInstance);
        if (!isWide)
        {
            // The offset here counts entries, while DrawElements below wants bytes: entry 6 of a
            // wide mesh starts at byte 24.
            Rlgl.DrawVertexArrayElementsInstanced(firstEntry, entries, null, count);
            return;
        }

        // A plain draw reads only the first instance, so the attributes are moved on before each
        // one.
        for (int i = 0; i < count; i++)
        {
            SetInstance(firstInstance + i);
            OpenGl.DrawElements(OpenGl.Triangles, entries, OpenGl.UnsignedInt, firstEntry * sizeof(int));
        }
    }

    /// <summary>Exchanges everything. False if there is no room for so much.</summary>
    public bool TryRefill(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles)
    {
        // Joints and weights can't be exchanged, so a mesh that has them is refused. The width of
        // the entries stays right, since the vertices never outnumber those at creation.
        if (vertices.Length > vertexRoom || triangles.Length > triangleRoom || jointBuffer != 0)
        {
            return false;
        }

        Refill(vertices);
        RefillTriangles(0, triangles);
        TriangleEntries = triangles.Length;
        return true;
    }

    /// <summary>Exchanges the first vertices.</summary>
    public void Refill(ReadOnlySpan<Vertex> vertices)
    {
        fixed (Vertex* first = vertices)
        {
            if (vertices.Length > 0)
            {
                Rlgl.UpdateVertexBuffer(vertexBuffer, first, vertices.Length * sizeof(Vertex), 0);
            }
        }
    }

    /// <summary>Exchanges a run of triangles.</summary>
    public void RefillTriangles(int firstEntry, ReadOnlySpan<int> triangles)
    {
        int size = isWide ? sizeof(int) : sizeof(ushort);
        // The binding of a triangle buffer belongs to the bound vertex array; without this, the
        // update would put this buffer into whichever other array was bound.
        Rlgl.EnableVertexArray(vertexArray);
        fixed (int* wide = triangles)
        {
            fixed (ushort* narrow = isWide ? [] : Narrow(triangles))
            {
                Rlgl.UpdateVertexBufferElements(triangleBuffer, isWide ? wide : narrow, triangles.Length * size, firstEntry * size);
            }
        }

        Rlgl.DisableVertexArray();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(vertexArray);
        foreach (uint buffer in stackalloc[] { vertexBuffer, triangleBuffer, jointBuffer, weightBuffer })
        {
            if (buffer != 0)
            {
                Rlgl.UnloadVertexBuffer(buffer);
            }
        }
    }

    /// <summary>The same numbers in half the space; valid until the next call.</summary>
    private static Span<ushort> Narrow(ReadOnlySpan<int> triangles)
    {
        if (narrowed.Length < triangles.Length)
        {
            // Twice the need, so that slightly larger meshes don't allocate again: 300 entries
            // make room for 600.
            narrowed = new ushort[triangles.Length * 2];
        }

        for (int i = 0; i < triangles.Length; i++)
        {
            // The cast would wrap 65536 to 0, so this is called only for meshes that aren't wide.
            narrowed[i] = (ushort)triangles[i];
        }

        return narrowed.AsSpan(0, triangles.Length);
    }

    /// <summary>
    /// Starts the four attributes at the given instance, 16 bytes apart, which lets a batch begin
    /// anywhere in the buffer. Needs the vertex array and the instance buffer bound.
    /// </summary>
    private static void SetInstance(int index)
    {
        for (int i = 0; i < 4; i++)
        {
            int offset = (index * sizeof(Instance)) + (i * sizeof(Vector4));
            Rlgl.SetVertexAttribute((uint)(FirstInstanceAttribute + i), 4, FloatType, false, sizeof(Instance), offset);
        }
    }

    /// <summary>
    /// Needs the mesh's vertex array bound, as that records the attribute. A stride of 0 means
    /// tightly packed values.
    /// </summary>
    private static uint LoadAttribute(uint attribute, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
        {
            uint buffer = Rlgl.LoadVertexBuffer(first, values.Length * sizeof(Vector4), false);
            Rlgl.SetVertexAttribute(attribute, 4, FloatType, false, 0, 0);
            Rlgl.EnableVertexAttribute(attribute);
            return buffer;
        }
    }
}
