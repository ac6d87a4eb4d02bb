/*
 * Names the fields that choose a server list in ConfigServerList.
 */
using Orlith;

public sealed class ConfigServerField : CommonEnum<ConfigServerField>
{
    public const string Inner = "Inner";
    public const string Local = "Local";
    public const string Outer = "Outer";
}
