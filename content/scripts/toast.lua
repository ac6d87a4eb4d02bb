-- A line of text that goes by itself.
local toast = {}
local object

function toast.show(text)
  toast.close()
  object = XKit.PrefabCacheUtil.CreateObjectFromPrefabPathWithParent("prefabs/common/toast", DefaultSceneObjectInfo.LayoutDialogTrans)
  object.Transform:Find("Text"):GetComponent("UIText").Content = text
  XKit.XT.DoFade(object, 0, 0.4):SetDelay(2):OnComplete(toast.close)
end

function toast.close()
  if object then XKit.XT.Destroy(object) end
  object = nil
end

return toast
