namespace Tarnwick.Game;

/// <summary>The catalogue of object templates by type and name, for the console and for level tools.</summary>
public sealed class prefabsManager : Component
{
    /// <summary>Where all templates lie; ends in "/".</summary>
    public string prefabsUrl = "content/templates/";
    public List<prefabTypeInfo> prefabTypeInfoList = [];
    public LayerMask layerToPlaceObjects;

    [ActsOnce]
    public void addPrefabType() => prefabTypeInfoList.Add(new prefabTypeInfo { Name = "New Type" });

    [ActsOnce]
    public void addPrefab(int prefabTypeIndex) =>
        prefabTypeInfoList[prefabTypeIndex].prefabInfoList.Add(new prefabInfo { Name = "New Prefab" });

    /// <summary>Empty when there is no such template; of several with the same names the last one counts.</summary>
    public string getPrefabPath(string prefabType, string prefabName)
    {
        string path = "";
        foreach (prefabTypeInfo type in prefabTypeInfoList)
        {
            foreach (prefabInfo prefab in type.prefabInfoList)
            {
                if (type.Name == prefabType && prefab.Name == prefabName)
                {
                    path = $"{prefabsUrl}{type.url}/{prefab.urlName}";
                }
            }
        }

        return path;
    }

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

        /// <summary>Without it, the template is read when somebody wants it.</summary>
        public SceneObject? prefabGameObject;
    }
}
