/*
 * Reads members and items as a wanted type. The methods that take a path walk it with Get and
 * convert the value found; the others let JsonUtility look up one key in Data or one index in
 * SeqData and convert it. A value of the wrong kind raises a JsonException, except that Child and
 * ChildByIndex answer null and Null only tests.
 */
namespace Brenn.Basic;

// Values of a wanted kind: by member name, by index, or along a path of both.
public partial class Json
{
    /// <summary>
    /// Null means that the member is there but is no node; a missing one raises an error.
    /// </summary>
    public Json? Child(string key) => JsonUtility.Json(Data, key);

    public Json? ChildByIndex(int index) => JsonUtility.Json(SeqData, index);

    /// <summary>
    /// The path "rows", 2, "id" takes member rows, its item 2 and that node's member id. Without
    /// keys the value is this node itself, which converts to neither a boolean nor a number.
    /// </summary>
    public virtual bool GetBool(params object?[] keys) => JsonUtility.ObjectToBool(Get(keys));
    public virtual int GetInt(params object?[] keys) => JsonUtility.ObjectToInt(Get(keys));
    /// <summary>
    /// Only the low 8 bits remain: 300 gives 44, -1 gives 255.
    /// </summary>
    public virtual int GetByte(params object?[] keys) => (byte)GetInt(keys);
    public virtual long GetLong(params object?[] keys) => JsonUtility.ObjectToLong(Get(keys));
    public virtual float GetFloat(params object?[] keys) => JsonUtility.ObjectToFloat(Get(keys));
    public virtual double GetDouble(params object?[] keys) => JsonUtility.ObjectToDouble(Get(keys));
    public virtual string GetString(params object?[] keys) => JsonUtility.ObjectToString(Get(keys));

    public virtual bool BoolByIndex(int index) => JsonUtility.Bool(SeqData, index);
    public virtual int IntByIndex(int index) => JsonUtility.Int(SeqData, index);
    public virtual byte ByteByIndex(int index) => (byte)IntByIndex(index);
    public virtual long LongByIndex(int index) => JsonUtility.Long(SeqData, index);
    public virtual float FloatByIndex(int index) => JsonUtility.Float(SeqData, index);
    public virtual double DoubleByIndex(int index) => JsonUtility.Double(SeqData, index);
    /// <summary>
    /// With the format "{0:D3}" an item 7 gives 007.
    /// </summary>
    public virtual string StringByIndex(int index, string? format) => JsonUtility.String(SeqData, index, format);
    public virtual string StringByIndex(int index) => JsonUtility.String(SeqData, index);

    public virtual bool Bool(string key) => JsonUtility.Bool(Data, key);
    public virtual int Int(string key) => JsonUtility.Int(Data, key);
    public virtual byte Byte(string key) => (byte)Int(key);
    public virtual long Long(string key) => JsonUtility.Long(Data, key);
    public virtual float Float(string key) => JsonUtility.Float(Data, key);
    public virtual double Double(string key) => JsonUtility.Double(Data, key);
    public virtual string String(string key, string? format) => JsonUtility.String(Data, key, format);
    public virtual string String(string key) => JsonUtility.String(Data, key);
    public virtual uint Uint(string key) => JsonUtility.Uint(Data, key);

    /// <summary>Whether the member is missing or holds null.</summary>
    public virtual bool Null(string key) => !HasChild(key) || this[key] == null;
}
