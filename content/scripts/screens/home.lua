local View = require "view"
local events = require "events"
local mailbox = require "mailbox"
local net = require "net"
local player = require "player"
local screens = require "screens"
local tables = require "tables"
local toast = require "toast"
local words = require "words"

local dew, stardust = 1001, 1002
local material = 2 -- item_type of what lies in the bag
local food = 1     -- item_use of what elves eat

local HomeController = class("HomeController")

function HomeController:Awake()
  screens.show("prefabs/home/home_view")
end

local HomeView = class("HomeView", View)

function HomeView:Awake()
  self.itemViews, self.elfViews = {}, {}
  self:onClick(self.gatherButton, self.gather)
  self:onClick(self.sellButton, self.sell)
  self:onClick(self.letterButton, self.readLetters)
  self:onClick(self.handbookButton, function() require("screens.handbook").show() end)
  self:onClick(self.summonButton, function() XKit.SceneUtil.PushScene("Summon", false) end)
  self:on("home_blurred", self.blur)
  self:onClick(self.exitButton, function() PlatformHelper.Logout() end)
  self:on("player_changed", self.refresh)
  self:on("logged_out", self.logInAgain)
  self:on("mailbox_changed", self.showUnread)
  self:showUnread()
  Orlith.SoundManager.Ins:PlaySound(Orlith.MAudioType.MUSIC, "music/home.ogg", true, nil, nil)
  self:refresh()
  self:select(nil)
end

function HomeView:OnDestroy()
  DefaultSceneObjectInfo.CloseBlur()
  View.OnDestroy(self)
end

function HomeView:blur(on)
  if on then DefaultSceneObjectInfo.OpenBlur() else DefaultSceneObjectInfo.CloseBlur() end
  self.gameObject:SetActive(not on)
end

-- The server has forgotten the player.
function HomeView:logInAgain()
  XKit.SceneUtil.PushScene("LoginController", false)
  toast.show(words(9100011))
end

function HomeView:refresh()
  self.playerName.Content = player.name
  self.playerLevel.Content = "Lv." .. player.level
  self:count(self.dew, player.count(dew))
  self:count(self.stardust, player.count(stardust))
  self:fill(self.itemViews, self.items, "prefabs/home/item", self:bag())
  self:fill(self.elfViews, self.elves, "prefabs/home/elf", self:family())
  if self.selected and player.count(self.selected) == 0 then self:select(nil) end
end

-- A number that has changed swells for a moment.
function HomeView:count(text, number)
  local shown = tostring(number)
  if text.Content ~= shown and text.Content ~= "" then
    text.Transform.LocalScale = Vexa.Vector3.One
    text.Transform:TweenPunchScale(Vexa.Vector3(0.25, 0.25, 0), 0.35, 3)
  end
  text.Content = shown
end

function HomeView:bag()
  local bag = {}
  for id, item in pairs(player.items) do
    if item.num > 0 and tables.item[id] and tables.item[id].item_type == material then bag[id] = item end
  end
  return bag
end

-- What to feed an elf: the thing that the player has picked, if it can be eaten, or the first that can.
function HomeView:food()
  local first
  for id in pairs(self:bag()) do
    if tables.item[id].item_use == food then
      if id == self.selected then return id end
      first = math.min(id, first or id)
    end
  end
  return first
end

function HomeView:family()
  local family = {}
  for id, elf in pairs(player.elves) do
    if tables.fairy[elf.cfgID] then family[id] = elf end
  end
  return family
end

-- One view for each thing, in the order of their ids.
function HomeView:fill(views, parent, template, things)
  for id, view in pairs(views) do
    if not things[id] then
      view:close()
      views[id] = nil
    end
  end
  local ids = {}
  for id in pairs(things) do table.insert(ids, id) end
  table.sort(ids)
  for place, id in ipairs(ids) do
    if not views[id] then
      views[id] = View.make(template, parent)
      views[id].home = self
    end
    views[id].transform.SiblingIndex = place - 1
    views[id]:show(id, things[id])
  end
end

function HomeView:select(id)
  if self.itemViews[self.selected] then self.itemViews[self.selected]:mark(false) end
  self.selected = id
  if id then self.itemViews[id]:mark(true) end
  self.detail.Content = words(id and tables.item[id].desc or 9100023)
  self.sellButton.SceneObject:SetActive(id ~= nil)
end

function HomeView:gather()
  net.ask("C2G_GatherOverAll", {}, function(answer)
    local found = {}
    for id, number in pairs(answer.normalAwards) do
      table.insert(found, words(tables.item[id].name) .. " ×" .. number)
    end
    toast.show(words(9100024, table.concat(found, "、")))
  end)
end

function HomeView:sell()
  local id = self.selected
  net.ask("C2G_ItemSell", { items = { [id] = 1 } }, function()
    toast.show(words(9100025, words(tables.item[id].name), tables.item[id].sell_price))
  end)
end

function HomeView:showUnread()
  self.letterDot.SceneObject:SetActive(mailbox.hasUnread)
end

function HomeView:readLetters()
  require("screens.letters").show()
end

-- ---- A place in the bag

local ItemView = class("ItemView", View)

function ItemView:Awake()
  self:onClick(self.button, function() self.home:select(self.id) end)
end

function ItemView:show(id, item)
  if self.id ~= id then
    self.id = id
    self.picture:SetImage(tables.item[id].icon)
    self.label.Content = words(tables.item[id].name)
  end
  self.count.Content = tostring(item.num)
end

function ItemView:mark(on)
  self.ring.SceneObject:SetActive(on)
end

-- ---- An elf, who likes to be fed

local ElfView = class("ElfView", View)

function ElfView:Awake()
  self.fades = {}
  self:onClick(self.body, function() require("screens.elf").show(self.id) end)
end

function ElfView:show(id, elf)
  if self.id ~= id then
    self.id = id
    self.picture:SetImage(tables.fairy[elf.cfgID].skin)
    self.name = words(tables.fairy[elf.cfgID].name)
    self.line = words(tables.fairy[elf.cfgID].desc)
  end
  self.tag.Content = self.name .. " Lv." .. elf.level
end

function ElfView:feed()
  -- One speaks at a time: bubbles are wider than elves.
  for _, elf in pairs(self.home.elfViews) do elf:hide("bubble") end
  self:flash("bubble", 2.4)
  self.words.Content = self.line
  local dish = self.home:food()
  if not dish then return toast.show(words(9100027)) end
  net.ask("C2G_ElfFeed", { elfKey = self.id, foods = { [dish] = 1 } }, function()
    self:flash("heart", 1)
    toast.show(words(9100026, self.name, words(tables.item[dish].name)))
  end)
end

-- Shows one of its parts for some seconds.
function ElfView:flash(part, seconds)
  self:hide(part)
  self[part].Alpha = 1
  self.fades[part] = XKit.XT.DoFade(self[part].SceneObject, 0, 0.4):SetDelay(seconds)
end

function ElfView:hide(part)
  if self.fades[part] then self.fades[part]:Kill() end
  self[part].Alpha = 0
end

local home = {}

-- Makes the homeland the soft background of a page, or gives it back to the player.
function home.blur(on)
  events.raise("home_blurred", on)
end

return home
