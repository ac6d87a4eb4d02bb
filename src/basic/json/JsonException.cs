/*
 * Signals failed lookups, conversions and edits of JSON nodes, by message alone.
 */
namespace Brenn.Basic;

public class JsonException(string message) : Exception(message);
