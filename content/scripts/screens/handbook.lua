-- The handbook of the pond: a grid of all its creatures, those not found yet as silhouettes.
local Dialog = require "dialog"
local View = require "view"
local creatures = require "screens.handbook.creatures"
local detail = require "screens.handbook.detail"
local net = require "net"
local player = require "player"
local words = require "words"

local hexToColor = Brenn.Vexa5.ExternColor.hexToColor
local water, paper = hexToColor("#dff0ec"), hexToColor("#f6e9d0")

local HandbookView = class("HandbookView", Dialog)

function HandbookView:Awake()
  local all, found = creatures.all(), 0
  for _, creature in ipairs(all) do
    if player.handbook[creature.id] then found = found + 1 end
  end
  self.progress.Content = words(9100501, found, #all)
  self.grid:Init(#all, function(index)
    local item = self.grid:Take()
    item:GetComponent("LuaEnvoy").LuaObj:show(all[index + 1])
    return item
  end)
  self:on("handbook_changed", function() self.grid:RefreshAll() end)
end

-- ---- A place in the grid, which shows now this creature and now that one

local EntryView = class("EntryView", View)

function EntryView:Awake()
  self:onClick(self.button, self.open)
end

function EntryView:show(creature)
  local record = player.handbook[creature.id]
  self.creature = creature
  self.gameObject.Name = "Entry" .. creature.number
  self.plate.Color = record and water or paper
  self.number.Content = creature.number
  self.label.Content = record and creatures.name(creature) or words(9100502)
  self.badge.SceneObject:SetActive(record ~= nil and record.isNew)
  creatures.paint(creature, record ~= nil, self.coat, self.lines)
end

function EntryView:open()
  local record = player.handbook[self.creature.id]
  detail.show(self.creature, record ~= nil)
  if record and record.isNew then
    net.ask("C2G_HandbookDelNew", { delNewItems = { record.cfgID } }, function(answer) player.lookAt(answer.delNewItems) end)
  end
end

local handbook = {}

function handbook.show()
  Dialog.open("prefabs/handbook/handbook_view")
end

return handbook
