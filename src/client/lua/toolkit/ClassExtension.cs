using System.Diagnostics.CodeAnalysis;
using Vexa.UI;

namespace XKit;

/// <summary>Shortcuts for collections and toggles.</summary>
public static class ClassExtension
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this T[]? array) => array is not { Length: > 0 };
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this List<T>? list) => list is not { Count: > 0 };
    public static bool IsNullOrEmpty<TKey, TValue>([NotNullWhen(false)] this Dictionary<TKey, TValue>? dic) where TKey : notnull => dic is not { Count: > 0 };

    /// <summary>Whether an element equals the value by the element's own measure.</summary>
    public static bool Cotains<T>(this T[] array, T t) where T : notnull => Array.Exists(array, item => item.Equals(t));

    public static void OnTogClick(this Toggle tog, Action<bool> clickAction) => tog.ValueChanged += clickAction;
}
