namespace Tarnwick.Game;

/// <summary>Hangs things below another one; they stay where they are.</summary>
public sealed class setObjectParentSystem : Component
{
    public Transform? parentTransform;
    public List<Transform> childList = [];

    public void setObjectsParent()
    {
        foreach (Transform child in childList)
        {
            if (child.IsAlive())
            {
                child.Parent = parentTransform.OrNull();
            }
        }
    }
}
