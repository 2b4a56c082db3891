using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Engine;

/// <summary>A value read from outside, or one line on why there is none.</summary>
public readonly struct Result<T>
{
    private Result(T? value, string? error) => (Value, Error) = (value, error);

    [MemberNotNullWhen(true, nameof(Value))]
    [MemberNotNullWhen(false, nameof(Error))]
    public bool Ok => Error is null;

    public T? Value { get; }

    public string? Error { get; }

    public static implicit operator Result<T>(T value) => new(value, null);

    public static Result<T> Failed(string error) => new(default, error);
}
