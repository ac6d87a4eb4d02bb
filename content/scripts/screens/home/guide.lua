-- On the first visit a spotlight leads through gathering and selling, and an elf walks along to explain.
local View = require "view"
local player = require "player"
local words = require "words"

local Vector2, Vector3 = Vexa.Vector2, Vexa.Vector3

local Guide = class("Guide", View)

local done = "home_guide_done"
local anywhere, targetOnly = 2, 4 -- where the spotlight takes clicks; one "anywhere" goes to the skip button

-- A hole is width, height and roundness; "stand" is the speaker's place, and "ends" the event that ends the step.
local function stepsFor(home)
  return {
    { text = 9100300, stand = 240, ends = "gathered", hole = Vector3(290, 124, 0.8), target = function() return "Gather" end },
    { text = 9100301, stand = -240, ends = "item_selected", hole = Vector3(124, 154, 0.45), target = function() return "Item" .. home.bag:contents()[1] end },
    { text = 9100302, stand = 240, ends = "sold", hole = Vector3(226, 112, 0.8), target = function() return "Sell" end },
    { text = 9100303, stand = 250, hole = Vector3(300, 360, 1), offset = Vector2(0, 96), target = function() return "Elf" .. player.family()[1] end },
  }
end

function Guide.offer(home)
  if XKit.LocalStore.Default:GetBool(done, false) then return end
  View.make("prefabs/home/guide", home.transform):begin(stepsFor(home))
end

function Guide:begin(steps)
  self:onClick(self.skipButton, self.finish)
  for number, step in ipairs(steps) do
    if step.ends then
      self:on(step.ends, function()
        if self.step == step then self:show(steps[number + 1]) end
      end)
    end
  end
  self:show(steps[1])
end

function Guide:show(step)
  self.step = step
  self.words.Content = words(step.text)
  self.spotlight:ShowTarget(step.target(), step.hole, step.offset or Vector2.Zero, step.ends and targetOnly or anywhere, 0)
  Vexa.Tweens.Animate.Kill(self.speaker)
  local way = (step.stand - self.speaker.AnchoredPosition.x) * DefaultSceneObjectInfo.CanvasUI.ScaleFactor
  XKit.XT.QuillonMoveTo(self.speaker, self.elf, Vector3(way, 0, 0), 1.2)
end

function Guide:finish()
  XKit.LocalStore.Default:SetBool(done, true)
  self:close()
end

return Guide
