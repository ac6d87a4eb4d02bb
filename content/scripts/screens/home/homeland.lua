-- The meadow where the player's elves live. Each has a stretch of a lane to itself, so that none hides another.
local View = require "view"
local player = require "player"

local Homeland = class("Homeland", View)

local laneLength = 10.2

-- The elves move in; they are fed from the bag.
function Homeland:settle(bag)
  self.bag, self.elves = bag, {}
  self:on("player_changed", self.refresh)
  self:refresh()
end

function Homeland:refresh()
  local family = player.family()
  local inFront = #family // 2
  self:fill(self.backLane, table.move(family, 1, #family - inFront, 1, {}))
  self:fill(self.frontLane, table.move(family, #family - inFront + 1, #family, 1, {}))
end

function Homeland:fill(lane, keys)
  -- One who is alone keeps to its half too, clear of the fire.
  local stretch = laneLength / math.max(#keys, 2)
  for place, key in ipairs(keys) do
    if not self.elves[key] then
      self.elves[key] = View.make("prefabs/home/elf", lane)
      self.elves[key]:moveIn(key, self.bag)
    end
    self.elves[key]:keepTo(lane, (place - 0.5) * stretch - laneLength / 2, stretch)
    self.elves[key]:refresh()
  end
end

-- Gives its place on the screen.
function Homeland:shakeBush()
  Vexa.Tweens.Animate.Kill(self.bush, true)
  self.bush:TweenPunchScale(Vexa.Vector3(0.15, -0.2, 0), 0.5, 5)
  return XKit.XT.SwitchPosFromSceneToUI(self.bush.Position + Vexa.Vector3(0, 0.6, 0))
end
