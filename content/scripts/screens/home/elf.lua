-- An elf on the meadow. It strolls about; a tap opens its page, a long touch feeds it.
local View = require "view"
local events = require "events"
local figure = require "figure"
local net = require "net"
local player = require "player"
local sound = require "sound"
local tables = require "tables"
local toast = require "toast"
local words = require "words"

local Animate, Ease, Vector3, XT = Vexa.Tweens.Animate, Vexa.Tweens.Ease, Vexa.Vector3, XKit.XT

local HomeElf = class("HomeElf", View)

local width = 3 -- with its name tag and some air
local pace = 0.8  -- units a second

function HomeElf:moveIn(key, bag)
  self.key, self.bag, self.kind = key, bag, tables.fairy[player.elves[key].cfgID]
  self.gameObject.Name = "Elf" .. key
  self.body.Data = figure(self.kind.ID)
  -- No two breathe and blink in step.
  self.body.Speed = 0.9 + 0.2 * math.random()
  self.touch.OnTouchBegin = function() self:rest() end
  self.touch.OnTouched = function() self:introduce() end
  self.touch.OnLongTouch = function()
    self:feed()
    return true
  end
  self:on("elf_speaks", self.hush)
end

function HomeElf:refresh()
  self.tag.Content = ("%s <size=25><color=#ffe2a0>Lv.%d</color></size>"):format(words(self.kind.name), player.elves[self.key].level)
end

-- ---- Strolling

function HomeElf:keepTo(lane, middle, stretch)
  local reach = math.max(stretch - width, 0) / 2
  if self.transform.Parent == lane and self.middle == middle and self.reach == reach then return end
  self.middle, self.reach = middle, reach
  self.transform:SetParent(lane, false)
  self.transform.LocalPosition = Vector3(middle + reach * (2 * math.random() - 1), 0, 0)
  self:rest()
end

function HomeElf:rest()
  if self.plan then self.plan:Kill() end
  XT.QuillonPlay(self.body.State, "idle", 0, true, false)
  self.whims:SetValid(true)
  self.plan = Animate.Sequence(self.gameObject):AppendInterval(3 + 6 * math.random()):OnComplete(function() self:stroll() end)
end

-- To somewhere in the other half of its stretch.
function HomeElf:stroll()
  local here = self.transform.LocalPosition.x
  local way = here < self.middle and 1 or -1
  local there = self.middle + way * self.reach * (0.3 + 0.7 * math.random())
  local size = self.body.Transform.LocalScale.y
  self.body.Transform.LocalScale = Vector3(-way * size, size, size)
  self.whims:SetValid(false)
  XT.QuillonPlay(self.body.State, "move", 0, true, false)
  self.plan = self.transform:TweenLocalMove(Vector3(there, 0, 0), math.abs(there - here) / pace):SetEase(Ease.Linear)
    :OnComplete(function() self:rest() end)
end

-- ---- Being touched

function HomeElf:introduce()
  sound.effect("elf.ogg")
  require("screens.elf").show(self.key)
end

function HomeElf:feed()
  self:say(words(self.kind.desc))
  local dish = self.bag:food()
  if not dish then return toast.show(words(9100027)) end
  net.ask("C2G_ElfFeed", { elfKey = self.key, foods = { [dish] = 1 } }, function()
    toast.show(words(9100026, words(self.kind.name), words(tables.item[dish].name)))
    -- The player may have left meanwhile.
    if self.gameObject then self:eat() end
  end)
end

function HomeElf:eat()
  self:rest()
  self.whims:SetValid(false)
  XT.QuillonPlay(self.body.State, "eat", 0, false, false):add_Completed(function() self:rest() end)
  sound.effect("elf.ogg")
  self.hearts:Play()
end

-- One speaks at a time: bubbles are wider than elves.
function HomeElf:say(line)
  events.raise("elf_speaks")
  self.words.Content = line
  self.bubble.LocalScale = Vector3(0, 0, 1)
  self.bubble.SceneObject:SetActive(true)
  self.speech = Animate.Sequence(self.gameObject):Append(self.bubble:TweenScale(Vector3.One, 0.25):SetEase(Ease.OutBack))
    :AppendInterval(2.4):Append(self.bubble:TweenScale(Vector3(0, 0, 1), 0.15)):OnComplete(function() self:hush() end)
end

function HomeElf:hush()
  if self.speech then self.speech:Kill() end
  self.bubble.SceneObject:SetActive(false)
end
