namespace Vexa;

/// <summary>
/// On a private field: it belongs to what an author sets, so scene files name it and copies of the object take it along.
/// Public fields do so without the mark. On a class: plain data that is copied together with whoever holds it; other
/// classes are shared between a copy and its original.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class SettingAttribute : Attribute;

/// <summary>A public field that holds state of the running game: neither scene files nor copies take it along.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TransientAttribute : Attribute;
