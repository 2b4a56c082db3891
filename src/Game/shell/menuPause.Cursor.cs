namespace Tarnwick.Game;

/// <summary>The gates for the mouse cursor and the player's camera. Each remembers one request before the last, so that two menus can nest.</summary>
public sealed partial class menuPause
{
    public cursorStateInfo cursorState { get; } = new();

    /// <summary>Frees or locks the cursor. Two requests to show need two to hide.</summary>
    public void showOrHideCursor(bool value)
    {
        if (cursorState.currentVisible && (cursorState.previousVisible || useTouchControls))
        {
            cursorState.previousVisible = false;
            return;
        }

        Cursor cursor = Scene.Input.Cursor;
        cursor.Lock = value ? CursorLock.None : CursorLock.Locked;
        cursorState.previousVisible = cursor.IsVisible;
        cursor.IsVisible = value;
        cursorState.currentVisible = value;
    }

    public void setCurrentCursorState(bool state) => cursorState.currentVisible = state;

    public void setPreviousCursorState(bool state) => cursorState.previousVisible = state;

    public void setCurrentCameraState(bool state) => cursorState.currentCameraEnabled = state;

    public void setPreviousCameraState(bool state) => cursorState.previousCameraEnabled = state;

    /// <summary>True lets the player's camera turn. A camera that others froze stays as it is.</summary>
    public void changeCameraState(bool state)
    {
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        if (cursorState.currentCameraEnabled || cursorState.previousCameraEnabled)
        {
            cursorState.previousCameraEnabled = playerCameraManager.cameraCanBeUsed;
            playerCameraManager.pauseOrPlayCamera(state);
            cursorState.currentCameraEnabled = playerCameraManager.cameraCanBeUsed;
        }
        else
        {
            cursorState.previousCameraEnabled = true;
        }
    }

    /// <summary>Notes a camera that was frozen (true) or released by others, without touching it.</summary>
    public void changeCursorState(bool state)
    {
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        if (cursorState.currentCameraEnabled || cursorState.previousCameraEnabled)
        {
            cursorState.previousCameraEnabled = state;
            cursorState.currentCameraEnabled = !state;
        }
        else
        {
            cursorState.previousCameraEnabled = true;
        }
    }
}
