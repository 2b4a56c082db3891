namespace Tarnwick.Game;

/// <summary>The catalogue of object templates by type and name, for the console and for level tools.</summary>
[Outline("not built yet")]
public sealed class prefabsManager : Component
{
    /// <summary>Where all templates lie; ends in "/".</summary>
    public string prefabsUrl = "content/templates/";
    public List<prefabTypeInfo> prefabTypeInfoList = [];
    public LayerMask layerToPlaceObjects;

    public void addPrefabType() { }

    public void addPrefab(int prefabTypeIndex) { }

    /// <summary>Empty when there is no such template.</summary>
    public string getPrefabPath(string prefabType, string prefabName) => "";

    public void placePrefabInScene(int prefabTypeIndex, int prefabIndex) { }

    public sealed class prefabTypeInfo
    {
        public string Name = "";
        public string url = "";
        public List<prefabInfo> prefabInfoList = [];
    }

    public sealed class prefabInfo
    {
        public string Name = "";
        public string urlName = "";
        public SceneObject? prefabGameObject;
    }
}
