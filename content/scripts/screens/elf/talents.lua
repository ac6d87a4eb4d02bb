-- The chart of what an elf is good at. It grows with the elf's level.
local View = require "view"
local tables = require "tables"
local words = require "words"

local best = 100

local TalentsView = class("TalentsView", View)

function TalentsView:show(elf)
  local fairy = tables.fairy[elf.cfgID]
  for place, property in ipairs(fairy.pro_id) do
    local value = math.min(fairy.property_parm[place] + fairy.lvlup_parm[place] * (elf.level - 1), best)
    local label = self.labels:GetChild(place - 1):GetComponent("UIText")
    label.Content = words(tables.property[property].name) .. "\n<b><color=#2f8458>" .. value .. "</color></b>"
    self.chart.edgeWeights:SetWeightTween(place - 1, value / best, 0.5)
  end
end

local talents = {}

function talents.make(parent)
  return View.make("prefabs/elf/talents", parent)
end

return talents
