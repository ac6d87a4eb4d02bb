-- A fan of cards, of which the player picks one.
local View = require "view"
local sound = require "sound"

local Tweens, Vector3 = Vexa.Tweens, Vexa.Vector3
local lifted = 44
local flight = 0.9 -- seconds

local Hand = class("SummonHand", View)

-- Calls picked(card) at each touch of one.
function Hand.deal(parent, picked)
  local hand = View.make("prefabs/summon/hand", parent)
  hand.picked = picked
  return hand
end

function Hand:Awake()
  local places = self.fan.Transform
  for index = 0, places.ChildCount - 1 do
    local place = places:GetChild(index):GetComponent("UIEventListener")
    local card = place.Transform:Find("Dealt/Card")
    place.OnClick = function() self.picked(card) end
    place.OnMouseEnter = function() self:lift(card, lifted) end
    place.OnMouseExit = function() self:lift(card, 0) end
  end
end

function Hand:lift(card, height)
  if not self.fan.BlocksRaycasts then return end
  Tweens.Animate.Kill(card)
  card:TweenLocalMove(Vector3(0, height), 0.15)
end

-- The card swings out to its own side and up to the stage, while the others sink away.
function Hand:play(card, arrived)
  self.fan.BlocksRaycasts = false
  Tweens.Animate.Kill(card)
  card:SetParent(self.stage, true)
  local side = card.LocalPosition.x < 0 and -1 or 1
  local way = { Vector3(side * 330, -260), Vector3(side * 200, 120), Vector3.Zero }
  local trail = card:Find("Trail"):GetComponent("ParticleSystem")
  trail:Play()
  sound.effect("summon/flight.ogg")
  Tweens.Animate.Sequence(self.gameObject)
    :Append(card:TweenLocalPath(way, flight, Tweens.PathShape.Smooth):SetEase(Tweens.Ease.InOutSine))
    :Join(card:TweenRotate(Vector3(0, 0, side * 360), flight):SetEase(Tweens.Ease.InOutSine))
    :Join(self.fan:TweenFade(0, 0.3))
    :Join(self.fan.Transform:TweenLocalMove(Vector3(0, -160), 0.3):SetRelative())
    :Insert(flight - 0.25, card:TweenScale(Vector3.One * 2, 0.45):SetEase(Tweens.Ease.OutBack))
    :InsertCallback(flight - 0.25, function() trail:Stop() end)
    :OnComplete(arrived)
end

return Hand
