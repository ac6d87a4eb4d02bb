-- Something to read: a letter or a notice.
local Dialog = require "dialog"

-- Where a link in its text leads: <href link=elf arg=101>…</href>
local places = {
  elf = function(key) require("screens.elf").show(math.tointeger(key)) end,
  handbook = function() require("screens.handbook").show() end,
  summon = function() XKit.SceneUtil.PushScene("Summon", false) end,
}

local LetterView = class("LetterView", Dialog)

function LetterView:Awake()
  self.words:AddHrefClick(function(link, arg)
    if places[link] then
      Dialog.closeAll()
      places[link](arg)
    end
    -- Never the browser.
    return true
  end)
end

local letter = {}

-- Takes a table with title, content, signature and stamp.
function letter.show(what)
  local view = Dialog.open("prefabs/common/letter_view")
  view.title.Content = what.title
  view.words.Content = what.content
  view.signature.Content = what.signature
  view.stamp:SetImage(what.stamp)
end

return letter
