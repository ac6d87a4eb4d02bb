local View = require "view"
local letter = require "screens.letter"
local net = require "net"
local player = require "player"
local screens = require "screens"
local toast = require "toast"
local words = require "words"

local LoginHelper = XNetwork.LoginHelper
local LoginState = XNetwork.LoginState
local resting = { [LoginState.LsPlatformNull] = true, [LoginState.LsLoginNull] = true, [LoginState.LsEnterNull] = true }
local patience = 30 -- seconds

-- The scene after the update screen.
local LoginController = class("LoginController")

function LoginController:Awake()
  screens.show("prefabs/login/login_view")
end

local LoginView = class("LoginView", View)

function LoginView:Awake()
  self.version.Content = Vexa.Application.Version
  self:onClick(self.enterButton, self.enter)
  self:onClick(self.noticeButton, self.showNotices)
  self:on("platform_login", self.login)
  self:on("connection_lost", self.ready)
  self:on("refused", self.ready)
  net.on("A2C_Login", function() LoginHelper.EnterCall() end)
  -- Comes again when a lost connection has been made anew.
  net.on("L2C_Enter", function(message)
    player.enter(message.data)
    if XKit.SceneUtil.GetCurrentSceneName() == "LoginController" then XKit.SceneUtil.PushScene("HomeController", false) end
  end)
  self.watch = XKit.ScheduleUtil.Default:AddSchedule(function() self:lookAfter() end, nil, 1, 0, 0)
end

function LoginView:OnDestroy()
  XKit.ScheduleUtil.Default:RemoveScheduleByItemDelay(self.watch)
  View.OnDestroy(self)
end

-- Not every step says that it has failed, but then it leaves the state at rest. One without an end is given up.
function LoginView:lookAfter()
  if self.enterButton.SceneObject.ActiveSelf then return end
  self.waited = self.waited + 1
  if self.waited == patience then LoginHelper.Close(false) end
  if resting[LoginHelper.State] then
    toast.show(words(9100010))
    self:ready()
  end
end

-- Goes on from where the player has come to: platform, account, game.
function LoginView:enter()
  self:busy(9100004)
  local state = LoginHelper.State
  if state == LoginState.LsPlatformNull then
    LoginHelper.PlatformLoginCall("")
  elseif state == LoginState.LsLoginNull then
    self:login(LoginHelper.Account)
  elseif state == LoginState.LsEnterNull then
    LoginHelper.EnterCall()
  end
end

function LoginView:login(account)
  self:busy(9100005)
  LoginHelper.LoginCall(account)
end

function LoginView:busy(text)
  self.enterButton.SceneObject:SetActive(false)
  self.state.Content = words(text)
  self.waited = 0
end

function LoginView:ready()
  self.enterButton.SceneObject:SetActive(true)
  self.state.Content = ""
end

function LoginView:showNotices()
  net.ask("C2A_Notices", {}, function(answer)
    local notice = answer.data.notices[1]
    letter.show(notice.title, notice.content, notice.signature)
  end)
end
