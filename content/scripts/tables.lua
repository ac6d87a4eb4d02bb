-- The game's tables, each read when it is first asked for: tables.item[1001].name
local pb = require "pb"

return setmetatable({}, { __index = function(tables, name)
  local bytes = XKit.FileLoader.LoadFileByRelativePath("Doc/excel/" .. name .. ".data")
  local rows = {}
  for _, row in ipairs(pb.decode("cfg_gen." .. name .. "_list", bytes).datas) do
    rows[row.ID or row[name]] = row -- some call their id as they are called themselves
  end
  rawset(tables, name, rows)
  return rows
end })
