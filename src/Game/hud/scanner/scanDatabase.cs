namespace Tarnwick.Game;

/// <summary>The file with all records that scanned things put down, whatever game or level they are from.</summary>
internal sealed class scanDatabase(Scene scene)
{
    /// <summary>No honest file is larger.</summary>
    private const int MostBytes = 16 << 20;

    private string path => scene.Folder.Path + "/dataBase.txt";

    /// <summary>Empty without a file; null if there is one that can't be read, which then stays as it is.</summary>
    public List<scanElementInfo.elementInfo>? read()
    {
        if (scene.Folder.Read(path) is not { } content)
        {
            return scene.Folder.Exists(path) ? null : [];
        }

        Result<List<scanElementInfo.elementInfo>> list = content.Length > MostBytes
            ? Result<List<scanElementInfo.elementInfo>>.Failed("it is too large")
            : Nrbf.Read<List<scanElementInfo.elementInfo>>(new MemoryStream(content));
        if (list.Ok && list.Value.TrueForAll(static record => record is not null))
        {
            return list.Value;
        }

        scene.Log.Error($"{path} is no scan database: {(list.Ok ? "a record is missing" : list.Error)}");
        return null;
    }

    /// <summary>The old file stays until the new one is complete.</summary>
    public bool write(List<scanElementInfo.elementInfo> list) => scene.Folder.Write(path, Nrbf.Write(list));
}
