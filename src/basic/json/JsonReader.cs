/*
 * Lets a caller override values of a JSON tree without changing it. Typed reads ask LayerOf for
 * the layer that has the key, own values first, and leave lookup and conversion to that Json node;
 * writes go to the own layer alone. Without defaults, own values can still be read this way, while
 * a key not among them raises an error.
 */
namespace Brenn.Basic;

/// <summary>Values of its own over read-only defaults.</summary>
public class JsonReader
{
    private readonly Json dynamicData = new();
    private readonly Json? defaultData;

    /// <summary>
    /// An empty node rather than null, so that a missing key is reported as such and not as missing
    /// defaults.
    /// </summary>
    public JsonReader() : this(new Json()) { }

    public JsonReader(Json? _defaultData)
    {
        defaultData = _defaultData;
    }

    public static JsonReader Create(Json? _defaultData) => new(_defaultData);

    /// <summary>
    /// A text that holds a plain value gives a reader without defaults.
    /// </summary>
    public static JsonReader Create(string code) => new(Json.Create(code));

    private Json Defaults => defaultData ?? throw new JsonException("[JsonReader] there are no defaults to read");

    /// <summary>
    /// An own value of null counts as present and hides the default.
    /// </summary>
    private Json LayerOf(string key) => dynamicData.HasChild(key) ? dynamicData : Defaults;

    public object? this[string key]
    {
        get
        {
            var value = LayerOf(key).GetByKey(key);
            // Writing to a node that was handed out would change the shared defaults.
            return value is Json ? throw new Exception("JsonReader 禁止用[]取用Json Child") : value;
        }
        set => dynamicData[key] = value;
    }

    public JsonReader Add(string name, object? value)
    {
        // Tests the field, since Defaults would raise an error for a reader without any.
        if (defaultData != null && defaultData.HasChild(name))
            throw new JsonException($"[JsonReader Add] the Name ({name}) is already exist. ");
        dynamicData.Add(name, value);
        return this;
    }

    public bool HasKey(string key) => Defaults.HasChild(key) || dynamicData.HasChild(key);

    public bool Bool(string key) => LayerOf(key).Bool(key);
    public int Int(string key) => LayerOf(key).Int(key);
    public byte Byte(string key) => LayerOf(key).Byte(key);
    public long Long(string key) => LayerOf(key).Long(key);
    public float Float(string key) => LayerOf(key).Float(key);
    public double Double(string key) => LayerOf(key).Double(key);
    public string String(string key, string? format = null) => LayerOf(key).String(key, format);

    /// <summary>A reader over a node of the defaults, with values of its own.</summary>
    public JsonReader Child(string key) => new(JsonUtility.Json(Defaults.Data, key));
}
