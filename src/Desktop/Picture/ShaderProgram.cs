/*
 * Compiles a vertex and a fragment shader, read from the assembly's embedded resources, into one
 * GPU program and sets its uniforms by name. The constructor puts the same head before both texts
 * and joins the fragment files into one. OpenGL writes uniforms to the program in use, so call Use
 * before the setters. They find their target through Location, which asks the driver once for each
 * name and keeps the answer.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>A compiled pair of shaders from this program's resources, and its values by name.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    /// <summary>
    /// These are rlgl's own numbers for uniform types and go to SetUniform as they are, so they
    /// can't be renumbered.
    /// </summary>
    private const int Float = 0, Vector2Type = 1, Vector3Type = 2, Vector4Type = 3, Whole = 4;

    private readonly uint id;
    private readonly Dictionary<string, int> locations = new(StringComparer.Ordinal);

    /// <param name="names">File names; all but the first belong to the fragment shader.</param>
    /// <param name="defines">Switches in the shaders, one line each.</param>
    public ShaderProgram(string defines, params ReadOnlySpan<string> names)
    {
        // GLSL wants the version line before all other code, so the shader files must not bring
        // their own. The defines follow it, ahead of the code that tests them.
        string head = $"#version 330\n{defines}\n";
        var fragment = new StringBuilder(head);
        foreach (string name in names[1..])
        {
            // Joined in the order given: a file that uses a function of another must come after
            // it.
            fragment.Append(Read(name));
        }

        // The driver reads C strings, hence the zero at the end of each text.
        fixed (byte* vertexText = Encoding.UTF8.GetBytes(head + Read(names[0]) + '\0'))
        fixed (byte* fragmentText = Encoding.UTF8.GetBytes(fragment.Append('\0').ToString()))
        {
            id = Rlgl.LoadShaderCode((sbyte*)vertexText, (sbyte*)fragmentText);
        }

        // When the pair can't be linked, rlgl answers with its default shader's id, not with zero.
        if (id == Rlgl.GetShaderIdDefault())
        {
            throw new InvalidOperationException($"The graphics driver refused the shader {names[^1]} ({defines.ReplaceLineEndings(" ")}).");
        }
    }

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string name, float value) => Rlgl.SetUniform(Location(name), &value, Float, 1);

    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Location(name), &value, Vector2Type, 1);

    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Location(name), &value, Vector3Type, 1);

    public void Set(string name, Vector4 value) => Rlgl.SetUniform(Location(name), &value, Vector4Type, 1);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
        {
            Rlgl.SetUniform(Location(name), first, Vector4Type, values.Length);
        }
    }

    /// <summary>For points written as rows, as everywhere in this program.</summary>
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Location(name), Matrix4x4.Transpose(value));

    public void SetWhole(string name, int value) => Rlgl.SetUniform(Location(name), &value, Whole, 1);

    /// <summary>Which texture slot a sampler reads.</summary>
    public void SetSlot(string name, int slot) => SetWhole(name, slot);

    public void Dispose() => Rlgl.UnloadShaderProgram(id);

    internal static string Read(string name)
    {
        using Stream stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"There is no shader {name}.");
        return new StreamReader(stream).ReadToEnd();
    }

    private int Location(string name)
    {
        if (!locations.TryGetValue(name, out int location))
        {
            fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0'))
            {
                // A name the program doesn't have gives -1, which is kept like any other. OpenGL
                // ignores writes to -1, so callers may set values that only some variants use.
                locations[name] = location = Rlgl.GetLocationUniform(id, (sbyte*)text);
            }
        }

        return location;
    }
}
