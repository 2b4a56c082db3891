/*
 * Tells builder and writer which way to treat a stored type.
 */
namespace Tarnwick.Engine;

internal enum NrbfKind
{
    Primitive,
    Text,
    Enumeration,
    Record,
    List,
}
