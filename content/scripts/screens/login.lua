local View = require "view"
local letter = require "screens.letter"
local net = require "net"
local player = require "player"
local screens = require "screens"
local words = require "words"

local LoginHelper = XNetwork.LoginHelper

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
end

-- Goes on from where the player has come to: platform, account, game.
function LoginView:enter()
  local state = LoginHelper.State
  if state == XNetwork.LoginState.LsPlatformNull then
    LoginHelper.PlatformLoginCall("")
  elseif state == XNetwork.LoginState.LsLoginNull then
    self:login(LoginHelper.Account)
  elseif state == XNetwork.LoginState.LsEnterNull then
    LoginHelper.EnterCall()
  end
  self:busy(9100004)
end

function LoginView:login(account)
  self:busy(9100005)
  LoginHelper.LoginCall(account)
end

function LoginView:busy(text)
  self.enterButton.SceneObject:SetActive(false)
  self.state.Content = words(text)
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
