/*
 * Times Json, Seq and Map beside well-known types that do the same work: JToken and JsonNode,
 * List, and Dictionary. The inputs are built in field initializers and in the constructor of
 * JsonBench, before any measuring, so a benchmark pays only for its own body. The Add methods fill
 * a new container at each call, while the reading ones go over a shared container that nothing
 * changes. Results are returned, which keeps the runtime from dropping the work as unused.
 */
using System.Text.Json.Nodes;
using BenchmarkDotNet.Attributes;
using Brenn.Basic;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Bench;

/// <summary>A resource list of 1 MB, as the update check reads and writes it at every start.</summary>
[MemoryDiagnoser]
public class JsonBench
{
    private readonly string text;
    private readonly Json json;
    private readonly JToken jToken;
    private readonly JsonNode jsonNode;

    public JsonBench()
    {
        // The text is built once and then parsed by all three libraries, so they start from the
        // same characters. It has to be set before the three parsed fields, which are read from
        // it.
        var list = new Json();
        var files = list.Add("version", 4711).CreateChild("files");
        // The loop ends on the number of children, not on i. The five-digit number keeps the names
        // distinct and equally long.
        for (var i = 0; files.Count < 8200; i++)
        {
            // Eight bytes give 16 hex digits, and the fixed tail makes 32. The product wraps
            // around in 64 bits, so neighbouring entries get very different digits; entry 0 starts
            // with 16 zeros.
            files.CreateChild($"ui/atlas/panel_{i:D5}.ab")
                .Add("hash", Convert.ToHexStringLower(BitConverter.GetBytes((ulong)i * 0x9E3779B97F4A7C15)) + "0123456789abcdef")
                .Add("size", i * 977L % 4_000_000)
                .Add("version", i % 300)
                .Add("ratio", i % 7 * 0.25f)
                .Add("packed", i % 2 == 0);
        }
        text = list.ToString();
        json = Json.Create(text)!;
        jToken = JToken.Parse(text);
        jsonNode = JsonNode.Parse(text)!;
    }

    [Benchmark]
    public Json? Create() => Json.Create(text);

    [Benchmark]
    public JToken Create_JToken() => JToken.Parse(text);

    /// <summary>Walked through once, since it reads its values only when asked.</summary>
    [Benchmark]
    public int Create_JsonNode() => Walk(JsonNode.Parse(text));

    [Benchmark]
    public string Serialize() => json.Serialize();

    [Benchmark]
    public string Serialize_JToken() => jToken.ToString(Formatting.None);

    [Benchmark]
    public string Serialize_JsonNode() => jsonNode.ToJsonString();

    /// <summary>
    /// Counts the node itself and everything below it. A JSON null arrives as a null node, matches
    /// no case and still counts as one: {"a":[1,null]} gives 4, for the object, the array and its
    /// two items.
    /// </summary>
    private static int Walk(JsonNode? node)
    {
        var count = 1;
        switch (node)
        {
            case JsonObject members:
                foreach (var (_, value) in members)
                    count += Walk(value);
                break;
            case JsonArray items:
                foreach (var item in items)
                    count += Walk(item);
                break;
            case JsonValue value:
                // Asking for a string makes the node decode its text. For a number or a boolean
                // the call returns false, and the node is counted all the same.
                value.TryGetValue(out string? _);
                break;
        }
        return count;
    }
}

public class SeqBench
{
    private const int Size = 10_000;
    private readonly Seq<int> seq = Seq<int>.Parse(Size, i => i);
    private readonly List<int> list = [.. Enumerable.Range(0, Size)];

    [Benchmark]
    public Seq<int> Add()
    {
        // Starts empty and with no size given, as the List version does, so the cost of growing is
        // part of the figure.
        var made = new Seq<int>();
        for (var i = 0; i < Size; i++)
            made.Add(i);
        return made;
    }

    [Benchmark]
    public List<int> Add_List()
    {
        var made = new List<int>();
        for (var i = 0; i < Size; i++)
            made.Add(i);
        return made;
    }

    [Benchmark]
    public int Read()
    {
        var sum = 0;
        for (var i = 0; i < seq.Count; i++)
            sum += seq[i];
        return sum;
    }

    [Benchmark]
    public int Read_List()
    {
        // The numbers 0 to 9,999 add up to 49,995,000, which fits an int.
        var sum = 0;
        for (var i = 0; i < list.Count; i++)
            sum += list[i];
        return sum;
    }

    [Benchmark]
    public int Walk()
    {
        var sum = 0;
        foreach (var item in seq)
            sum += item;
        return sum;
    }

    [Benchmark]
    public int Walk_List()
    {
        var sum = 0;
        foreach (var item in list)
            sum += item;
        return sum;
    }
}

public class MapBench
{
    /// <summary>
    /// Static, so it is ready before the instance fields below, whose initializers run through it
    /// in the Fill methods.
    /// </summary>
    private static readonly string[] keys = [.. Enumerable.Range(0, 10_000).Select(i => $"key {i}")];
    private readonly Map<string, string> map = Fill(new Map<string, string>());
    private readonly Dictionary<string, string> dictionary = Fill_Dictionary(new Dictionary<string, string>());

    private static Map<string, string> Fill(Map<string, string> map)
    {
        foreach (var key in keys)
            map.Add(key, key);
        return map;
    }

    /// <summary>
    /// Static because a field initializer can't call an instance method. Add throws on a duplicate
    /// key, and the numbered keys are distinct.
    /// </summary>
    private static Dictionary<string, string> Fill_Dictionary(Dictionary<string, string> dictionary)
    {
        foreach (var key in keys)
            dictionary.Add(key, key);
        return dictionary;
    }

    [Benchmark]
    public object Add() => Fill(new Map<string, string>());

    [Benchmark]
    public object Add_Dictionary() => Fill_Dictionary(new Dictionary<string, string>());

    [Benchmark]
    public int Read()
    {
        var letters = 0;
        foreach (var key in keys)
            letters += map[key].Length;
        return letters;
    }

    [Benchmark]
    public int Read_Dictionary()
    {
        // Adding up the lengths makes use of each value found. The sum is 78,890: four characters
        // before the number in 10,000 keys, and 38,890 digits.
        var letters = 0;
        foreach (var key in keys)
            letters += dictionary[key].Length;
        return letters;
    }

    [Benchmark]
    public int Walk()
    {
        var letters = 0;
        foreach (var (_, value) in map)
            letters += value.Length;
        return letters;
    }

    [Benchmark]
    public int Walk_Dictionary()
    {
        var letters = 0;
        foreach (var (_, value) in dictionary)
            letters += value.Length;
        return letters;
    }
}
