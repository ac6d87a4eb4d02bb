-- Who has come, and with what. The rarer the gift, the longer the card keeps it a secret.
local Dialog = require "dialog"
local figure = require "figure"
local sound = require "sound"
local tables = require "tables"
local words = require "words"

-- Seconds until the first layer of light and between two, as in the clips "charge1" to "charge3".
local firstBeat, beat = 0.2, 0.6

local PrizeView = class("PrizeView", Dialog)

local prize = {}

-- Calls taken() when the player closes it.
function prize.show(elf, gift, taken)
  local view = Dialog.open("prefabs/summon/prize_view")
  local rarity = tables.item[gift.cfgId].rarity
  view.taken = taken
  view:showElf(elf)
  view:showGift(gift, rarity)
  view:charge(rarity)
end

function PrizeView:showElf(elf)
  local name = words(tables.fairy[elf.cfgID].name)
  self.elf.Data = figure(elf.cfgID)
  self.elfName.Content = name
  self.title.Content = words(9100604, name)
  self.friendship.Content = words(9100605, elf.friendValue)
end

function PrizeView:showGift(gift, rarity)
  local row = tables.item[gift.cfgId]
  self.giftIcon:SetImage(row.icon)
  self.gift.Content = words(row.name) .. " ×" .. gift.num
  for star = 1, self.stars.ChildCount do self.stars:GetChild(star - 1).SceneObject:SetActive(star <= rarity) end
end

function PrizeView:charge(rarity)
  self.ceremony:Play("charge" .. rarity)
  local steps = Vexa.Tweens.Animate.Sequence(self.gameObject):AppendInterval(firstBeat)
  for layer = 1, rarity do
    steps:AppendCallback(function() sound.effect("summon/chime" .. layer .. ".ogg") end):AppendInterval(beat)
  end
  steps:AppendCallback(function()
    self.ceremony:Play("reveal")
    sound.effect("summon/reveal.ogg")
  end)
  steps:AppendInterval(0.9):AppendCallback(function() XKit.XT.QuillonPlay(self.elf.State, "wave", 0, false, true) end)
end

function PrizeView:OnViewClosePre()
  self.taken()
end

return prize
