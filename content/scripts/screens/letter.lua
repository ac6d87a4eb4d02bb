local View = require "view"

local LetterView = class("LetterView", View)

function LetterView:Awake()
  self:onClick(self.closeButton, self.close)
  self:on("back", self.close)
end

-- The template has an animation to open with, which runs backwards here.
function LetterView:close()
  self.Envoy:PlayCloseAni(self.AniSpeed, nil, nil)
end

function LetterView:OnViewCloseAft()
  View.close(self)
end

local letter = {}

function letter.show(title, content, signature)
  local view = View.make("prefabs/common/letter_view", DefaultSceneObjectInfo.LayoutDialogTrans)
  view.title.Content = title
  view.words.Content = content
  view.signature.Content = signature
  view.Envoy:PlayOpenAni(view.AniSpeed, nil, nil)
end

return letter
