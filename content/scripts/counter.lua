-- How many of a thing the player has, in digits that roll. What is still flying there isn't counted yet.
local player = require "player"
local tables = require "tables"

local Counter = class("Counter")

local springing, flying = 0.4, 0.55 -- seconds
local mostAtOnce = 7

function Counter.new(text, icon, id)
  local counter = setmetatable({ text = text, icon = icon, id = id, underWay = 0 }, Counter)
  counter:set()
  return counter
end

function Counter:arrived()
  return tostring(math.max(player.count(self.id) - self.underWay, 0))
end

function Counter:set()
  Vexa.Tweens.Animate.Kill(self.text)
  self.shown = self:arrived()
  self.text.Content = self.shown
end

function Counter:refresh()
  local before = self.shown
  if before == self:arrived() then return end
  self:set()
  XKit.XT.DOSkaldMeshNumerals(self.text, before, self.shown)
end

-- Lets some that the player has just got fly in from a place on the screen, as part of a layer that lies over both.
function Counter:receive(number, from, layer)
  self.underWay = self.underWay + number
  self:set()
  local flight = FXFlyToPoint.Creat(layer, "prefabs/home/flight")
  flight.Transform.Position = from
  flight:ChangeParticleTexture(tables.item[self.id].icon)
  flight:GetComponent("ParticleSystem"):Emit(math.min(number, mostAtOnce))
  flight:StartMove(flight.Transform:InverseTransformPoint(self.icon.Position), flying, springing, function() self:land(number) end, nil, true)
end

function Counter:land(number)
  self.underWay = self.underWay - number
  -- The last one may have been sold meanwhile, and its place is gone.
  if self.text.IsDestroyed then return end
  self:refresh()
  Vexa.Tweens.Animate.Kill(self.icon, true)
  self.icon:TweenPunchScale(Vexa.Vector3(0.3, 0.3, 0), 0.35, 3)
end

return Counter
