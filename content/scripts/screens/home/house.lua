-- The house is glad of a knock, and a long touch sends it to sleep.
local sound = require "sound"

local House = class("House")

function House:Awake()
  self.touch.OnTouched = function() self:knock() end
  self.touch.OnLongTouch = function()
    self:sleep(true)
    return true
  end
end

function House:knock()
  self:sleep(false)
  sound.effect("click.wav")
  Vexa.Tweens.Animate.Kill(self.walls, true)
  self.walls:TweenPunchScale(Vexa.Vector3(-0.05, 0.08, 0), 0.6, 5)
  self.hearts:Play()
end

function House:sleep(on)
  self.light.SceneObject:SetActive(not on)
  self.snores.SceneObject:SetActive(on)
  if on then self.smoke:Stop() else self.smoke:Play() end
end
