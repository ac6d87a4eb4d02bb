-- An elf's page: who it is, what it can do and how fond it is of the player. A swipe leads to the next one.
local Dialog = require "dialog"
local diary = require "screens.elf.diary"
local dishes = require "screens.elf.dishes"
local figure = require "figure"
local home = require "screens.home"
local net = require "net"
local player = require "player"
local tables = require "tables"
local talents = require "screens.elf.talents"
local words = require "words"

local Animate, Ease, Vector2 = Vexa.Tweens.Animate, Vexa.Tweens.Ease, Vexa.Vector2
local offStage = 860   -- how far aside an elf is out of sight
local farEnough = 240  -- a drag that goes so far turns the page, however slow it is

local ElfPageView = class("ElfPageView", Dialog)

function ElfPageView:Awake()
  self.keys = player.family()
  self.talents = talents.make(self.sheet)
  self.diary = diary.make(self.sheet)
  dishes.make(self.dishes, function(food) self:feed(food) end)
  self.friendship:SetCoverCount(diary.steps)
  self:onClick(self.previousButton, function() self:turn(-1) end)
  self:onClick(self.nextButton, function() self:turn(1) end)
  self:followSwipes()
  self:on("player_changed", self.refresh)
  home.blur(true)
end

function ElfPageView:OnViewClosePre()
  home.blur(false)
end

function ElfPageView:show(key)
  local fairy = tables.fairy[player.elves[key].cfgID]
  self.key = key
  self.title.Content = words(fairy.pdesc, words(fairy.name))
  self.figure.Data = figure(fairy.ID)
  self.stars.FillAmount = fairy.rarity / 3
  self.diary:rewind()
  local dots = {}
  for place, other in ipairs(self.keys) do
    if other == key then self.place = place end
    dots[place] = other == key and "●" or "<color=#ffffff60>●</color>"
  end
  self.dots.Content = table.concat(dots, "   ")
  self:refresh()
  self:play("wave")
end

function ElfPageView:refresh()
  local elf = player.elves[self.key]
  local friendship = math.min(elf.friendValue, diary.bestFriends)
  self.level.Content = "Lv." .. elf.level
  self.friendship:SetPercentUseTween(friendship / diary.bestFriends)
  self.friendshipText.Content = friendship .. " / " .. diary.bestFriends
  self.talents:show(elf)
  self.diary:show(elf)
end

function ElfPageView:play(animation)
  XKit.XT.QuillonPlay(self.figure.State, animation, 0, false, true)
end

function ElfPageView:feed(food)
  local key = self.key
  net.ask("C2G_ElfFeed", { elfKey = key, foods = { [food] = 1 } }, function()
    if self.gameObject and self.key == key then self:rejoice() end
  end)
end

function ElfPageView:rejoice()
  self:play("eat")
  Animate.Kill(self.heart.SceneObject)
  self.heart.Color = Vexa.Color.White
  self.heart.RectTransform.AnchoredPosition = Vector2(230, 120)
  self.heart.RectTransform:TweenAnchoredPosition(Vector2(260, 260), 1)
  self.heart:TweenFade(0, 1):SetEase(Ease.InCubic)
end

-- ---- From elf to elf

-- The elf follows the finger. A swipe is told after the end of its drag, and so overrules the way back.
function ElfPageView:followSwipes()
  local function onStage(handler)
    return function(gesture)
      if gesture.Finger.Target == self.stage.SceneObject and not self.leaving then handler(gesture) end
    end
  end
  self.gestures:add_Dragged(onStage(function(gesture)
    Animate.Kill(self.slide)
    self.slide.Position = self.slide.Position + Vexa.Vector3(gesture.Delta.x, 0, 0)
  end))
  self.gestures:add_DragEnded(onStage(function()
    local aside = self.slide.AnchoredPosition.x
    if math.abs(aside) < farEnough then self:settle() else self:turn(aside < 0 and 1 or -1) end
  end))
  local steps = { [Vexa.SwipeDirection.Left] = 1, [Vexa.SwipeDirection.Right] = -1 }
  self.gestures:add_Swiped(onStage(function(gesture)
    if steps[gesture.Direction] then self:turn(steps[gesture.Direction]) end
  end))
end

function ElfPageView:turn(step)
  if self.leaving then return end
  self.leaving = true
  Animate.Kill(self.slide)
  self.slide:TweenAnchoredPosition(Vector2(-step * offStage, 0), 0.14):SetEase(Ease.InSine):OnComplete(function()
    self.leaving = false
    self:show(self.keys[(self.place - 1 + step) % #self.keys + 1])
    self.slide.AnchoredPosition = Vector2(step * offStage, 0)
    self:settle()
  end)
end

function ElfPageView:settle()
  self.slide:TweenAnchoredPosition(Vector2.Zero, 0.3):SetEase(Ease.OutCubic)
end

local page = {}

function page.show(key)
  Dialog.open("prefabs/elf/elf_view"):show(key)
end

return page
