-- Requests and answers. Messages are tables with the fields of their schema.
local pb = require "pb"
local events = require "events"
local opcodes = require "prepare_require.opcode"
local player = require "player"
local toast = require "toast"
local words = require "words"

local LoginHelper = XNetwork.LoginHelper

local net = {}
local success = 1

local heard = {}    -- by opcode: the name of a message that we listen to
local handlers = {} -- by name: who wants every message of that kind
local waiting = {}  -- by name: who waits for the next one

-- The client hands over only what it is asked for.
local function listen(name)
  local opcode = assert(opcodes[name], "there is no message " .. name)
  if heard[opcode] then return end
  heard[opcode] = name
  XNetwork.LuaMessageDispatcher.LuaRegister(opcode)
end

function net.on(name, handler)
  listen(name)
  handlers[name] = handler
end

-- Sends "C2G_Something" and calls done(answer) with its "G2C_Something", unless the server refuses.
function net.ask(name, message, done)
  if name:find("^C2G") and LoginHelper.State < XNetwork.LoginState.LsEnterNull then
    net.forget()
    return events.raise("logged_out")
  end
  local answer = name:gsub("^C2(%u)", "%12C")
  listen(answer)
  waiting[answer] = waiting[answer] or {}
  table.insert(waiting[answer], done or function() end)
  LoginHelper.SendMessage(opcodes[name], pb.encode(name, message or {}))
end

function net.receive(opcode, bytes)
  local name = heard[opcode]
  local done = waiting[name] and table.remove(waiting[name], 1)
  local readable, message = pcall(pb.decode, name, bytes)
  if not readable then XKit.LogMgr.LgWarning(name .. " can't be read: " .. tostring(message)) end
  if not readable or message.error and message.error.code ~= success then
    toast.show(words(9100013))
    events.raise("refused", name)
    return
  end
  if message.changeData then player.change(message.changeData) end
  if handlers[name] then handlers[name](message) end
  if done then done(message) end
end

-- The account server's answers come before the wait for them ends. What is missing then has failed.
function net.endWait()
  for name, asked in pairs(waiting) do
    if name:find("^A2C") and #asked > 0 then
      waiting[name] = nil
      toast.show(words(9100010))
    end
  end
end

-- The connection is gone, and no answer will come.
function net.forget()
  waiting = {}
end

function net.close()
  for opcode in pairs(heard) do XNetwork.LuaMessageDispatcher.LuaUnregister(opcode) end
end

return net
