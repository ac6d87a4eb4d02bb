-- The gifts that a card may bring, each with its chance.
local Dialog = require "dialog"
local View = require "view"
local tables = require "tables"
local words = require "words"

class("OddsView", Dialog)

local OddsRow = class("OddsRow", View)

local odds = {}

function odds.show(chances)
  local view = Dialog.open("prefabs/summon/odds_view")
  for _, chance in ipairs(chances) do
    View.make("prefabs/summon/odds_row", view.rows):show(tables.item[chance.itemId], chance.prob)
  end
end

function OddsRow:show(item, percent)
  self.icon:SetImage(item.icon)
  self.label.Content = words(item.name)
  self.stars.Content = ("★"):rep(item.rarity)
  self.chance.Content = percent .. "%"
end

return odds
