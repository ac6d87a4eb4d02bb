-- Something to read: a letter or a notice.
local Dialog = require "dialog"

class("LetterView", Dialog)

local letter = {}

function letter.show(title, content, signature)
  local view = Dialog.open("prefabs/common/letter_view")
  view.title.Content = title
  view.words.Content = content
  view.signature.Content = signature
end

return letter
