-- What lives in the pond. Each row of the table "fish" is a kind (its icon) in a colour (its type), so few pictures make many.
local tables = require "tables"
local words = require "words"

local hexToColor = Brenn.Vexa5.ExternColor.hexToColor
local silhouette = hexToColor("#4a301450")

local kinds = {
  goldfish = { name = 9107001, desc = 9117001 },
  frog = { name = 9107002, desc = 9117002 },
  jellyfish = { name = 9107003, desc = 9117003 },
  crab = { name = 9107004, desc = 9117004 },
  carp = { name = 9107005, desc = 9117005 },
  turtle = { name = 9107006, desc = 9117006 },
  puffer = { name = 9107007, desc = 9117007 },
  axolotl = { name = 9107008, desc = 9117008 },
  angelfish = { name = 9107009, desc = 9117009 },
  snail = { name = 9107010, desc = 9117010 },
  catfish = { name = 9107011, desc = 9117011 },
  clam = { name = 9107012, desc = 9117012 },
}

-- Their names are the texts from 9108001 on.
local colors = {
  "#ff8a50", "#8fd060", "#b898f0", "#ff7a68", "#6cc0f0", "#ffd850", "#ffa0c0", "#58c8c0", "#e8a848", "#6c8ce0",
  "#f0545a", "#98e4bc", "#a070c8", "#f8e0a8", "#6aa868", "#e868a0", "#9aa8c0", "#b88460", "#e4eefa", "#7470b8",
}

local creatures = {}

-- In the handbook's order.
function creatures.all()
  local all = {}
  for id, row in pairs(tables.fish) do
    table.insert(all, { id = id, icon = row.icon, kind = kinds[row.icon], color = row.type, stars = row.score })
  end
  table.sort(all, function(a, b) return a.id < b.id end)
  for place, creature in ipairs(all) do creature.number = ("%03d"):format(place) end
  return all
end

function creatures.name(creature)
  return words(9108000 + creature.color) .. words(creature.kind.name)
end

-- Into the two images of the template "creature". The coat alone is the silhouette.
function creatures.paint(creature, found, coat, lines)
  coat:SetImage("art/pond/" .. creature.icon .. "_coat.png")
  coat.Color = found and hexToColor(colors[creature.color]) or silhouette
  lines:SetImage("art/pond/" .. creature.icon .. ".png")
  lines.Enabled = found
end

return creatures
