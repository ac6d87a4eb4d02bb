-- The bag, where things are gathered, looked at and sold.
local Counter = require "counter"
local View = require "view"
local events = require "events"
local net = require "net"
local player = require "player"
local tables = require "tables"
local toast = require "toast"
local words = require "words"

local material = 2 -- item_type of what lies in the bag
local food = 1     -- item_use of what elves eat

local BagView = class("BagView", View)

function BagView:Awake()
  self.views = {}
  self:onClick(self.gatherButton, self.gather)
  self:onClick(self.sellButton, self.sell)
  self:on("player_changed", self.refresh)
  self:refresh()
  self:select(nil)
end

-- The ids of what is in it, in their order.
function BagView:contents()
  local ids = {}
  for id, item in pairs(player.items) do
    if item.num > 0 and tables.item[id] and tables.item[id].item_type == material then table.insert(ids, id) end
  end
  table.sort(ids)
  return ids
end

function BagView:refresh()
  for id, view in pairs(self.views) do
    if player.count(id) == 0 then
      if id == self.selected then self:select(nil) end
      view:close()
      self.views[id] = nil
    end
  end
  for place, id in ipairs(self:contents()) do
    if not self.views[id] then
      self.views[id] = View.make("prefabs/home/item", self.items)
      self.views[id]:show(id, self)
    end
    self.views[id].transform.SiblingIndex = place - 1
    self.views[id].counter:refresh()
  end
  -- A flight to a new place sets out in this very frame.
  Vexa.UI.LayoutRebuilder.ForceRebuildLayoutImmediate(self.items)
end

function BagView:select(id)
  if self.selected then self.views[self.selected]:mark(false) end
  self.selected = id
  self.sellButton.SceneObject:SetActive(id ~= nil)
  if not id then
    self.detail.Content = words(9100023)
    return
  end
  self.views[id]:mark(true)
  self.detail.Content = ("<b><color=#8a4a24>%s</color></b>\n%s"):format(words(tables.item[id].name), words(tables.item[id].desc))
  events.raise("item_selected")
end

-- What to feed an elf: the thing that the player has picked, if it can be eaten, or the first that can.
function BagView:food()
  if self.selected and tables.item[self.selected].item_use == food then return self.selected end
  for _, id in ipairs(self:contents()) do
    if tables.item[id].item_use == food then return id end
  end
end

function BagView:gather()
  net.ask("C2G_GatherOverAll", {}, function(answer)
    local found = {}
    for id, number in pairs(answer.normalAwards) do
      table.insert(found, words(tables.item[id].name) .. " ×" .. number)
    end
    toast.show(words(9100024, table.concat(found, "、")))
    events.raise("gathered", answer.normalAwards)
  end)
end

function BagView:sell()
  local id = self.selected
  local place = self.views[id].picture.Transform.Position
  net.ask("C2G_ItemSell", { items = { [id] = 1 } }, function()
    toast.show(words(9100025, words(tables.item[id].name), tables.item[id].sell_price))
    events.raise("sold", id, place)
  end)
end

-- ---- A place in the bag

local ItemView = class("ItemView", View)

function ItemView:show(id, bag)
  self.gameObject.Name = "Item" .. id
  self.picture:SetImage(tables.item[id].icon)
  self.counter = Counter.new(self.count, self.picture.Transform, id)
  self:onClick(self.button, function() bag:select(id) end)
end

function ItemView:mark(on)
  self.ring.SceneObject:SetActive(on)
end
