namespace Tarnwick.Game;

/// <summary>
/// Breaks the text of the label on its object at each "|". With a trigger beside it, the label is seen only while a player stands there.
/// </summary>
public sealed class setText : Zone<playerController>
{
    private TextLabel? textMesh;

    protected override void OnStart()
    {
        textMesh = Get<TextLabel>();
        if (textMesh.IsAlive())
        {
            textMesh.Value = textMesh.Value.Replace('|', '\n');
            textMesh.Enabled = Inside.Length > 0 || Get<Collider>() == null;
        }
    }

    protected override playerController? Identify(Collider other) => other.Tag == "Player" ? other.Get<playerController>() : null;

    protected override void OnEntered(playerController who) => show(true);

    protected override void OnEmptied() => show(false);

    private void show(bool state)
    {
        if (textMesh.IsAlive())
        {
            textMesh.Enabled = state;
        }
    }
}
