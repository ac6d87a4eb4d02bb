-- The way from one screen to another: a star shuts on the old one and opens on the new.
local View = require "view"

local iris = {}
local view

-- Calls change() while nothing can be seen, and stays shut until a scene that it asks for is there.
function iris.pass(change)
  view = View.make("prefabs/common/iris", DefaultSceneObjectInfo.LayoutDialogTrans)
  view.change = change
  view.Envoy:PlayOpenAni(view.AniSpeed, nil, nil)
end

function iris.isPassing()
  return view ~= nil
end

function iris.close()
  if view then view:close() end
  view = nil
end

local IrisView = class("IrisView", View)

function IrisView:OnViewOpenAft()
  self.change()
  if XKit.SceneUtil.IsInLoading() then self:on("scene_loaded", self.uncover) else self:uncover() end
end

function IrisView:uncover()
  self.Envoy:PlayCloseAni(self.AniSpeed, nil, nil)
end

function IrisView:OnViewCloseAft()
  iris.close()
end

return iris
