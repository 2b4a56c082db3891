namespace Tarnwick.Game;

/// <summary>Hangs things below another one; they stay where they are, and go with it when it is destroyed.</summary>
public sealed class setObjectParentSystem : Component, ISavedProgress
{
    private const string Gone = "gone ";

    public Transform? parentTransform;
    public List<Transform> childList = [];

    private bool hasLostParent => parentTransform is not null && !parentTransform.IsAlive();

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

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < childList.Count && hasLostParent; i++)
        {
            if (!childList[i].IsAlive())
            {
                kept.put($"{Gone}{i}", true);
            }
        }
    }

    /// <summary>In a loaded game their parent was gone before they could hang on it.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        for (int i = 0; i < childList.Count && hasLostParent; i++)
        {
            if (kept.isTrue($"{Gone}{i}"))
            {
                childList[i].OrNull()?.Object.Destroy();
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
