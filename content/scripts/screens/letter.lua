local View = require "view"

local LetterView = class("LetterView", View)

function LetterView:Awake()
  self:onClick(self.closeButton, self.close)
  self:on("back", self.close)
end

local letter = {}

function letter.show(title, content, signature)
  local view = View.make("prefabs/common/letter_view", DefaultSceneObjectInfo.LayoutDialogTrans)
  view.title.Content = title
  view.words.Content = content
  view.signature.Content = signature
end

return letter
