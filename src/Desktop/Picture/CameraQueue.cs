using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The cameras of a frame in the order in which they draw, without those whose picture a later one covers.</summary>
internal sealed class CameraQueue
{
    private readonly List<Camera> cameras = [];

    public IReadOnlyList<Camera> Cameras => cameras;

    public void Refresh(IReadOnlyList<Camera> running)
    {
        cameras.Clear();
        for (int i = 0; i < running.Count; i++)
        {
            int place = cameras.Count;
            while (place > 0 && cameras[place - 1].DrawOrder > running[i].DrawOrder)
            {
                place--;
            }

            cameras.Insert(place, running[i]);
        }

        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            if (IsCovered(i))
            {
                cameras.RemoveAt(i);
            }
        }
    }

    /// <summary>The last camera that adds to the picture of this one, as the one for the weapon before the eyes does; else itself.</summary>
    public int FindLastOver(int index)
    {
        int last = index;
        for (int i = index + 1; i < cameras.Count; i++)
        {
            if (cameras[i].Target == null && cameras[i].Background == CameraBackground.Picture
                && cameras[i].Viewport == cameras[index].Viewport)
            {
                last = i;
            }
        }

        return last;
    }

    private bool IsCovered(int index)
    {
        Camera camera = cameras[index];
        for (int i = index + 1; i < cameras.Count; i++)
        {
            Camera later = cameras[i];
            if (camera.Target == null && later.Target == null && later.Background != CameraBackground.Picture
                && camera.Viewport.Intersect(later.Viewport) == camera.Viewport)
            {
                return true;
            }
        }

        return false;
    }
}
