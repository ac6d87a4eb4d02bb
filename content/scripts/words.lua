-- words(9100024, "月露"): a text of the tables in the player's language, its {0}, {1} … filled in.
return function(id, ...)
  local parts = { ... }
  return (XKit.XT.GetStrExtracter(math.tointeger(id)):gsub("{(%d)}", function(index) return tostring(parts[index + 1]) end))
end
