/*
 * Decides by reflection which fields of a type count as settings and which values a copy may share
 * with its original. TreeBuilder looks up one field by name with Find, Cloner goes through the
 * whole array from Of, and both ask IsShared whether a record has to be the holder's own. The
 * fields of a type are collected once and then come from a static cache.
 */
using System.Collections;
using System.Reflection;

namespace Vexa;

/// <summary>The fields of a type that scene files set and copies take along.</summary>
internal static class SerializedFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly Dictionary<Type, FieldInfo[]> known = [];

    /// <summary>
    /// Callers get the cached array itself, so they must not change it.
    /// </summary>
    public static FieldInfo[] Of(Type type)
    {
        if (!known.TryGetValue(type, out var fields))
            known[type] = fields = [.. Collect(type)];
        return fields;
    }

    public static FieldInfo? Find(Type type, string name)
    {
        var fields = Of(type);
        // An exact match wins over one that differs in case, and within each search a derived
        // class's field comes before its base's.
        return Array.Find(fields, f => f.Name == name) ?? Array.Find(fields, f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    private static IEnumerable<FieldInfo> Collect(Type type)
    {
        // A plain record goes whole, whatever its fields are called.
        var plain = !typeof(EngineObject).IsAssignableFrom(type);
        // Reflection doesn't hand out private fields of base classes, so each level is asked for
        // its own.
        for (var t = type; t is not null && t != typeof(object) && t != typeof(EngineObject); t = t.BaseType)
        {
            foreach (var field in t.GetFields(Declared))
            {
                if (field.IsDefined(typeof(TransientAttribute)) || typeof(Delegate).IsAssignableFrom(field.FieldType))
                    continue;
                if (plain || field.IsPublic || field.IsDefined(typeof(SettingAttribute)))
                    yield return field;
            }
        }
    }

    /// <summary>Values of these types are shared between a copy and its original.</summary>
    public static bool IsShared(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type.IsValueType && !HoldsReferences(type)
        || !type.IsValueType && !type.IsArray && !typeof(IList).IsAssignableFrom(type) && !type.IsDefined(typeof(SettingAttribute), false);

    /// <summary>
    /// A string counts as a reference here: a struct with a string field is copied field by field,
    /// while one of three floats is shared.
    /// </summary>
    private static bool HoldsReferences(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Any(f => !f.FieldType.IsPrimitive && !f.FieldType.IsEnum && f.FieldType != type && (!f.FieldType.IsValueType || HoldsReferences(f.FieldType)));
}
