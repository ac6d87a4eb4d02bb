local View = require "view"
local letter = require "screens.letter"
local mailbox = require "mailbox"
local net = require "net"
local player = require "player"
local screens = require "screens"
local toast = require "toast"
local words = require "words"

local LoginHelper = XNetwork.LoginHelper
local LoginState = XNetwork.LoginState
local resting = { [LoginState.LsPlatformNull] = true, [LoginState.LsLoginNull] = true, [LoginState.LsEnterNull] = true }
local patience = 30 -- seconds
local pages = { privacy = PrivacyAgreement.PrivacyUrl, licence = PrivacyAgreement.AgreeUrl }

-- The scene after the update screen.
local LoginController = class("LoginController")

function LoginController:Awake()
  screens.show("prefabs/login/login_view")
end

-- A link to one of the legal pages, which is only to be read here.
local function showPage(link)
  PrivacyAgreement.SendHttp(pages[link] .. "?language=" .. XKit.XT.GetLanguageType(), true, nil)
  return true
end

local LoginView = class("LoginView", View)

function LoginView:Awake()
  self.version.Content = Vexa.Application.Version
  self.nameField.Text = XKit.LocalStore.Default:GetString("name", "")
  self.terms.Content = words(9100103, words(9100104), words(9100105))
  self.terms:AddHrefClick(showPage)
  self:onClick(self.enterButton, self.enter)
  self:onClick(self.noticeButton, self.showNotices)
  self:on("platform_login", self.login)
  self:on("connection_lost", self.ready)
  self:on("refused", self.ready)
  net.on("A2C_Login", function() LoginHelper.EnterCall() end)
  -- Comes again when a lost connection has been made anew.
  net.on("L2C_Enter", function(message)
    player.enter(message.data)
    mailbox.note(message.data.mailFinalTime)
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

-- The platform's login first, where it hasn't been yet.
function LoginView:enter()
  local typed = self.nameField.Text:match("^%s*(.-)%s*$")
  self.account = typed ~= "" and typed or words(9100101)
  -- Texts would read angle brackets as a tag.
  if typed:find("[<>]") or not XKit.XT.CensorName(self.account) then return toast.show(words(9100102)) end
  XKit.LocalStore.Default:SetString("name", typed)
  if LoginHelper.State ~= LoginState.LsPlatformNull then return self:login() end
  self:busy(9100004)
  LoginHelper.PlatformLoginCall("")
end

-- The player bears the name of the account. An earlier try may have come half way under another.
function LoginView:login()
  self:busy(9100005)
  LoginHelper.Close(true)
  LoginHelper.LoginCall(self.account)
end

function LoginView:busy(text)
  self.enterButton.SceneObject:SetActive(false)
  self.nameField.Interactable = false
  self.state.Content = words(text)
  self.waited = 0
end

function LoginView:ready()
  self.enterButton.SceneObject:SetActive(true)
  self.nameField.Interactable = true
  self.state.Content = ""
end

function LoginView:showNotices()
  net.ask("C2A_Notices", {}, function(answer)
    local notice = answer.data.notices[1]
    letter.show { title = words(notice.title), content = words(notice.content), signature = words(notice.signature), stamp = "art/stamps/pigeon.png" }
  end)
end
