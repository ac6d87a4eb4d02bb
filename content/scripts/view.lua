-- The base of everything that a template shows. Its references are there from "Awake" on.
local events = require "events"

local View = class("View")

-- Makes an object from a template below a parent and gives its script object.
function View.make(path, parent)
  local object = XKit.PrefabCacheUtil.CreateObjectFromPrefabPathWithParent(path, parent)
  return object:GetComponent("LuaEnvoy").LuaObj
end

function View:onClick(button, handler)
  button.OnClick = function() handler(self) end
end

function View:on(event, handler)
  events.on(event, self, handler)
end

function View:close()
  XKit.XT.Destroy(self.gameObject)
end

function View:OnDestroy()
  events.off(self)
end

return View
