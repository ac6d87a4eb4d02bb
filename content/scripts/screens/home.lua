-- The home: the homeland in the world, and over it the player's purse, the bag and the doors to the other screens.
local Counter = require "counter"
local Guide = require "screens.home.guide"
local View = require "view"
local events = require "events"
local mailbox = require "mailbox"
local player = require "player"
local screens = require "screens"
local sound = require "sound"
local tables = require "tables"
local toast = require "toast"

local dew, stardust = 1001, 1002

local HomeController = class("HomeController")

function HomeController:Awake()
  screens.show("prefabs/home/home_view")
end

local HomeView = class("HomeView", View)

function HomeView:Awake()
  self.dewCounter = Counter.new(self.dew, self.dewIcon, dew)
  self.stardustCounter = Counter.new(self.stardust, self.stardustIcon, stardust)
  self.bag = View.make("prefabs/home/bag", self.transform)
  self.homeland = View.make("prefabs/home/homeland", DefaultSceneObjectInfo.SceneRoot)
  self.homeland:settle(self.bag)
  self:onClick(self.letterButton, function() require("screens.letters").show() end)
  self:onClick(self.handbookButton, function() require("screens.handbook").show() end)
  self:onClick(self.summonButton, self.summon)
  self:onClick(self.exitButton, function() PlatformHelper.Logout() end)
  self:on("player_changed", self.refresh)
  self:on("mailbox_changed", self.refresh)
  self:on("gathered", self.bringIn)
  self:on("sold", self.takePay)
  self:on("home_blurred", self.blur)
  sound.music()
  self:refresh()
  Guide.offer(self)
end

-- Not left to "OnDestroy": when the player leaves the game, the scripts end before that is called.
function HomeView:close()
  self.homeland:close()
  DefaultSceneObjectInfo.CloseBlur()
  View.close(self)
end

function HomeView:refresh()
  self.playerName.Content = player.name
  self.playerLevel.Content = "Lv." .. player.level
  self.letterDot.SceneObject:SetActive(mailbox.hasUnread)
  self.dewCounter:refresh()
  self.stardustCounter:refresh()
end

function HomeView:bringIn(found)
  local bush = self.homeland:shakeBush()
  for id, number in pairs(found) do
    local place = self.bag.views[id]
    if place then place.counter:receive(number, bush, self.transform) end
  end
end

function HomeView:takePay(id, place)
  self.dewCounter:receive(tables.item[id].sell_price, place, self.transform)
end

function HomeView:blur(on)
  if on then DefaultSceneObjectInfo.OpenBlur() else DefaultSceneObjectInfo.CloseBlur() end
  if on then toast.close() end
  self.group.BlocksRaycasts = not on
  Vexa.Tweens.Animate.Kill(self.group)
  self.group:TweenFade(on and 0 or 1, 0.15)
end

function HomeView:summon()
  if not XKit.SceneUtil.IsInLoading() then XKit.SceneUtil.PushScene("Summon", false) end
end

local home = {}

-- Makes the homeland the soft background of a page, or gives it back to the player.
function home.blur(on)
  events.raise("home_blurred", on)
end

return home
