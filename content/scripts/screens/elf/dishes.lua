-- All that elves eat, with how much of it the player has.
local View = require "view"
local player = require "player"
local tables = require "tables"
local toast = require "toast"
local words = require "words"

local food = 1 -- item_use of what elves eat

local DishView = class("DishView", View)

function DishView:Awake()
  self:onClick(self.button, self.offer)
  self:on("player_changed", self.refresh)
end

function DishView:show(item, give)
  self.item, self.give = item, give
  self.gameObject.Name = "Dish" .. item.ID
  self.picture:SetImage(item.icon)
  self:refresh()
end

function DishView:refresh()
  local count = player.count(self.item.ID)
  self.count.Content = tostring(count)
  self.mask.State = count > 0 and UIColorMask.CmState.Enable or UIColorMask.CmState.Disable
end

function DishView:offer()
  if player.count(self.item.ID) == 0 then return toast.show(words(9100402, words(self.item.name))) end
  self.give(self.item.ID)
end

local dishes = {}

-- Calls give(id) when the player picks one that is in the bag.
function dishes.make(parent, give)
  local items = {}
  for _, item in pairs(tables.item) do
    if item.item_use == food then table.insert(items, item) end
  end
  table.sort(items, function(a, b) return a.ID < b.ID end)
  for _, item in ipairs(items) do View.make("prefabs/elf/dish", parent):show(item, give) end
end

return dishes
