-- What the server has told us of the player. Screens read it and hear "player_changed".
local events = require "events"
local tables = require "tables"

local player = { name = "", level = 0, items = {}, elves = {}, handbook = {} }

local function merge(into, changes)
  for key, value in pairs(changes or {}) do into[key] = value end
end

local function read(zadadiv)
  if not zadadiv then return end
  if zadadiv.name ~= "" then player.name = zadadiv.name end
  if zadadiv.level > 0 then player.level = zadadiv.level end
end

function player.enter(data)
  player.items, player.elves, player.handbook = {}, {}, {}
  read(data.zadadiv)
  merge(player.items, data.items and data.items.itemsMap)
  merge(player.elves, data.elfs and data.elfs.elfsMap)
  merge(player.handbook, data.handbooks and data.handbooks.handbooksMap)
  events.raise("player_changed")
end

-- Answers bring what is new, each thing whole.
function player.change(data)
  read(data.zadadivChange)
  merge(player.items, data.itemsChange and data.itemsChange.itemsMap)
  merge(player.elves, data.elfsChange and data.elfsChange.addUpdata)
  events.raise("player_changed")
end

-- These entries of the handbook are new no longer.
function player.lookAt(ids)
  for _, id in ipairs(ids) do player.handbook[id].isNew = false end
  events.raise("handbook_changed")
end

function player.count(id)
  return player.items[id] and player.items[id].num or 0
end

-- The keys of the elves that the tables know, in order.
function player.family()
  local keys = {}
  for key, elf in pairs(player.elves) do
    if tables.fairy[elf.cfgID] then table.insert(keys, key) end
  end
  table.sort(keys)
  return keys
end

return player
