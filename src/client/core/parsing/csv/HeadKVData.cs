/// <summary>A line "_key,value" above a table's column names.</summary>
public class HeadKVData(string key, string value)
{
    public string key = key;
    public string value = value;
}
