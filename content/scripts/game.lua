-- What the client calls by name. It goes without any function that isn't here.
local Dialog = require "dialog"
local events = require "events"
local iris = require "iris"
local mailbox = require "mailbox"
local net = require "net"
local screens = require "screens"
local toast = require "toast"
local wait = require "wait"
local words = require "words"

-- The server has forgotten the player, on whatever screen.
local function logInAgain()
  if not XKit.SceneUtil.IsInLoading() then XKit.SceneUtil.PushScene("LoginController", false) end
  toast.show(words(9100011))
end

-- All scripts are loaded, and nothing of the game is on the screen yet.
function OnEnterGame()
  Orlith.SoundManager.Ins:InitSoundData()
  events.on("logged_out", screens, logInAgain)
  mailbox.listen()
end

-- Back to the update screen.
function OnExitGame()
  screens.close()
  iris.close()
  toast.close()
  wait.close()
  net.close()
end

function receive_message(opcode, bytes)
  net.receive(opcode, bytes)
end

function wait_block(show)
  wait.show(show)
  if not show then net.endWait() end
end

local mistakes = { [25] = 9100012, [813] = 9100010, [815] = 9100011 }

function message_error(sign)
  net.forget()
  toast.show(words(mistakes[sign] or 9100013))
  events.raise("connection_lost")
end

-- The client's own events, by their numbers.
local triggers = {
  [4] = "scene_loaded",
  [15] = "picture_loaded",
  [21] = "platform_login",
  [30] = "back",
}

function call_trigger(number, ...)
  if triggers[number] == "back" and Dialog.closeTopmost() then return end
  if triggers[number] then events.raise(triggers[number], ...) end
end
