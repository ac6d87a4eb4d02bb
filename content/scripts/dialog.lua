-- A view that lies over the screen until the player closes it: by its "closeButton", or by the back key while it is the topmost.
local View = require "view"

local Dialog = class("Dialog", View)

local shown = {}

-- The template has an animation to open with, which runs backwards when it closes.
function Dialog.open(path)
  local dialog = View.make(path, DefaultSceneObjectInfo.LayoutDialogTrans)
  table.insert(shown, dialog)
  dialog:onClick(dialog.closeButton, dialog.close)
  dialog.Envoy:PlayOpenAni(dialog.AniSpeed, nil, nil)
  return dialog
end

-- False when there is none.
function Dialog.closeTopmost()
  local dialog = shown[#shown]
  if dialog then dialog:close() end
  return dialog ~= nil
end

-- They belong to the screen below them, and go with it at once.
function Dialog.closeAll()
  while #shown > 0 do View.close(table.remove(shown)) end
end

function Dialog:close()
  for place, dialog in ipairs(shown) do
    if dialog == self then
      table.remove(shown, place)
      self.CanvasGroup.BlocksRaycasts = false
      return self.Envoy:PlayCloseAni(self.AniSpeed, nil, nil)
    end
  end
end

function Dialog:OnViewCloseAft()
  View.close(self)
end

return Dialog
