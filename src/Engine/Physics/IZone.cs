namespace Tarnwick.Engine;

/// <summary>What the trigger watch tells a zone beyond the callbacks of all components.</summary>
internal interface IZone
{
    /// <summary>Whether other triggers count as visitors too.</summary>
    bool AdmitsTriggers { get; }

    /// <summary>A collider that stood here was switched off or destroyed, or the trigger was.</summary>
    void Lose(Collider other);

    /// <summary>After a step: whoever has no collider here any more leaves.</summary>
    void Settle();
}
