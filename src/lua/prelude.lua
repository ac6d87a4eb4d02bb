-- What is simpler to say in Lua than in C#. Returns the functions that C# calls, in LuaEnv's order.
local keep_trace, keep_origin, load_module = ...

local type, tostring, error, pcall, traceback = type, tostring, error, pcall, debug.traceback

-- Scripts load text only, and only through the host.
local load_text = load
function load(chunk, name, _, ...) return load_text(chunk, name, "t", ...) end
loadfile, dofile = nil, nil
os.execute, os.exit, io.popen, package.loadlib = nil, nil, nil, nil
package.path, package.cpath = "", ""
package.searchers = { package.searchers[1], load_module }

-- The only way for scripts to get a bare address, which C# could not tell from an object, and the way to what C# keeps in Lua.
debug.upvalueid, debug.getregistry = nil, nil

-- An error may be any value. Where its __tostring fails, that failure speaks for it.
local function text_of(problem)
  if type(problem) == "string" then return problem end
  local _, text = pcall(tostring, problem)
  return type(text) == "string" and text or "an error without a text"
end

local function on_error(problem)
  problem = text_of(problem)
  keep_trace(traceback(nil, 2))
  return problem
end

-- An error leaves a wrapped coroutine without the calls that led to it, so they are kept before it does.
local wrap, xpcall = coroutine.wrap, xpcall

local function on_wrapped_error(problem)
  keep_origin(text_of(problem), traceback(nil, 2))
  return problem
end

local function pass_on(ok, ...)
  if ok then return ... end
  error((...), 0)
end

function coroutine.wrap(body)
  return wrap(function(...) return pass_on(xpcall(body, on_wrapped_error, ...)) end)
end

local function get_field(table, key) return table[key] end

local function set_field(table, key, value) table[key] = value end

-- __pairs of lists, whose first item has the index 0.
local function list_pairs(list)
  local i = -1
  return function()
    i = i + 1
    if i < #list then return i, list[i] end
  end
end

-- The metatable of what a failing C# function leaves behind.
local raise_on_close = { __close = function(failure) error(failure[1], 0) end }

return on_error, text_of, get_field, set_field, list_pairs, raise_on_close
