namespace Tarnwick.Engine;

/// <summary>A component that decides where elements right below its object stand.</summary>
internal interface IArranger
{
    bool Places(Element child);

    void Arrange();
}
