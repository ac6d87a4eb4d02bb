-- One full screen at a time. The old one stays until the new one covers it, so that nothing flickers between scenes.
local Dialog = require "dialog"
local View = require "view"

local screens = {}
local current

function screens.show(path)
  local old = current
  Dialog.closeAll()
  current = View.make(path, DefaultSceneObjectInfo.LayoutViewTrans)
  if old then old:close() end
end

function screens.close()
  Dialog.closeAll()
  if current then current:close() end
  current = nil
end

return screens
