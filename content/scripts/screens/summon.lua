-- The glade where stardust calls an elf, who comes with a gift.
local Counter = require "counter"
local Hand = require "screens.summon.hand"
local View = require "view"
local iris = require "iris"
local net = require "net"
local odds = require "screens.summon.odds"
local player = require "player"
local prize = require "screens.summon.prize"
local screens = require "screens"
local sound = require "sound"
local toast = require "toast"
local words = require "words"

local stardust = 1002
local price = 30
local basin = 1   -- the activityType of the only draw there is
local oneDraw = 1 -- a luckDrawType

-- "Summon.scene" names it.
local SummonController = class("SummonController")

function SummonController:Awake()
  iris.pass(function() screens.show("prefabs/summon/summon_view") end)
end

local SummonView = class("SummonView", View)

function SummonView:Awake()
  self:onClick(self.backButton, self.leave)
  self:onClick(self.oddsButton, self.showOdds)
  self:on("back", self.leave)
  self:on("player_changed", self.refresh)
  self.price.Content = "×" .. price
  self.counter = Counter.new(self.stardust, self.stardustIcon, stardust)
  sound.music()
  self:deal()
end

function SummonView:refresh()
  self.counter:refresh()
end

function SummonView:deal()
  self.hand = Hand.deal(self.table, function(card) self:draw(card) end)
end

function SummonView:draw(card)
  if player.count(stardust) < price then return toast.show(words(9100603)) end
  net.ask("C2G_LuckDraw", { activityType = basin, luckDrawType = oneDraw }, function(answer)
    if self.hasLeft then return end
    self:hush(true)
    self.hand:play(card, function() self:reveal(answer) end)
  end)
end

function SummonView:reveal(answer)
  if self.hasLeft then return end
  local _, elf = next(answer.changeData.elfsChange.addUpdata)
  -- Its sparks are to be the only ones.
  self.particles:CatchEnabledRendering()
  prize.show(elf, answer.itemsArr[1], function()
    self.hand:close()
    self.particles:RevertEnabledRendering()
    self:hush(false)
    self:deal()
  end)
end

-- The music and the buttons step back while an elf is called.
function SummonView:hush(on)
  sound.mix(on and "hushed" or "usual")
  self.controls.BlocksRaycasts = not on
  self.controls:TweenFade(on and 0 or 1, 0.3)
end

function SummonView:showOdds()
  net.ask("C2G_DrawProbData", {}, function(answer)
    if not self.hasLeft then odds.show(answer.probMap[basin].cardList) end
  end)
end

-- The back key may come at any time. What has been drawn is the player's all the same.
function SummonView:leave()
  if iris.isPassing() then return end
  self.hasLeft = true
  iris.pass(XKit.SceneUtil.PopScene)
end

function SummonView:close()
  self.hasLeft = true
  sound.mix("usual")
  View.close(self)
end
