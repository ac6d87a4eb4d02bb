-- Up while an answer is awaited, but not for ever.
local wait = {}
local view, fade, limit
local count = 0
local patience = 0.5
local longest = 40

local function giveUp()
  XNetwork.LoginHelper.Close(false)
  message_error(813)
end

function wait.show(show)
  count = math.max(count + (show and 1 or -1), 0)
  if not view then
    if count == 0 then return end
    view = XKit.PrefabCacheUtil.CreateObjectFromPrefabPathWithParent("prefabs/common/wait_view", DefaultSceneObjectInfo.LayoutDialogTrans)
    view:SetActive(false)
  end
  if view.ActiveSelf == (count > 0) then return end
  view:SetActive(count > 0)
  -- Also over the dialogs that were opened since.
  view.Transform:SetAsLastSibling()
  if limit then XKit.ScheduleUtil.Default:RemoveScheduleByItemDelay(limit) end
  limit = count > 0 and XKit.ScheduleUtil.Default:AddScheduleOnce(giveUp, nil, longest) or nil
  local shell = view.Transform:Find("Shell"):GetComponent("CanvasGroup")
  shell.Alpha = 0
  if fade then fade:Kill() end
  fade = count > 0 and XKit.XT.DoFade(shell.SceneObject, 1, 0.2):SetDelay(patience) or nil
end

function wait.close()
  if limit then XKit.ScheduleUtil.Default:RemoveScheduleByItemDelay(limit) end
  if view then XKit.XT.Destroy(view) end
  view, count, limit = nil, 0, nil
end

return wait
