namespace Tarnwick.Game;

/// <summary>A visor that tells about what the player looks at.</summary>
[Outline("the scan visor")]
public sealed class scannerSystem : Component
{
    public bool isScannerActivated() => false;

    public void disableScanner() { }

    public void enableOrDisableScannerZoom(bool state) { }
}
