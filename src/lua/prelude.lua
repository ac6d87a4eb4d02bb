-- The Lua half of the binding. C# reports a failure as the pair FAILED, message, and the error is raised here,
-- in Lua: one raised from C# would jump over C# frames. Returns the functions that C# calls, in LuaEnv's order.
local FAILED, native = ...

local error, type, tostring, rawset, traceback = error, type, tostring, rawset, debug.traceback

local function finish(first, ...)
  if first == FAILED then error((...), 0) end
  return first, ...
end

-- With a result at most, a second value is the message of a failure. Known counts spare the open argument list.
local wrappers = {
  [0] = function(f)
    return function()
      local result, failure = f()
      if failure then error(failure, 0) end
      return result
    end
  end,
  function(f)
    return function(a)
      local result, failure = f(a)
      if failure then error(failure, 0) end
      return result
    end
  end,
  function(f)
    return function(a, b)
      local result, failure = f(a, b)
      if failure then error(failure, 0) end
      return result
    end
  end,
  function(f)
    return function(a, b, c)
      local result, failure = f(a, b, c)
      if failure then error(failure, 0) end
      return result
    end
  end,
  function(f)
    return function(a, b, c, d)
      local result, failure = f(a, b, c, d)
      if failure then error(failure, 0) end
      return result
    end
  end,
  function(f)
    return function(a, b, c, d, e)
      local result, failure = f(a, b, c, d, e)
      if failure then error(failure, 0) end
      return result
    end
  end,
  [-2] = function(f)
    return function(...) return finish(f(...)) end
  end,
}

local function wrap_open(f)
  return function(...)
    local result, failure = f(...)
    if failure then error(failure, 0) end
    return result
  end
end

local function wrap(f, arity)
  return (wrappers[arity] or wrap_open)(f)
end

for name, f in pairs(native) do native[name] = wrap(f, -2) end
local find, find_setter, find_item = native.find, native.find_setter, native.find_item
local find_constructor, find_operator, next_entry = native.find_constructor, native.find_operator, native.next_entry

local METHOD, PROPERTY, CONSTANT = 1, 2, 3

local events = {
  op_Addition = "__add", op_Subtraction = "__sub", op_Multiply = "__mul", op_Division = "__div", op_Modulus = "__mod",
  op_UnaryNegation = "__unm", op_LessThan = "__lt", op_LessThanOrEqual = "__le",
}

-- The metatable of all objects of one C# type; members join it when they are first used.
local function new_class(id, name, count_name, is_map, is_collection, is_struct, release, ...)
  local methods, getters, setters = {}, {}, {}
  local get_item, set_item = find_item(id)
  local meta = { __name = name, __metatable = name, __gc = release }

  function meta.__index(self, key)
    local method = methods[key]
    if method ~= nil then return method end
    local get = getters[key]
    if get then
      local result, failure = get(self)
      if failure then error(failure, 0) end
      return result
    end
    if get == nil and type(key) == "string" then
      local kind, value, arity = find(id, key, false)
      if kind == METHOD then
        value = wrap(value, arity)
        methods[key] = value
        return value
      elseif kind == PROPERTY then
        getters[key] = value
        return meta.__index(self, key)
      end
      getters[key] = false
    end
    if get_item then return get_item(self, key) end
    return nil
  end

  function meta.__newindex(self, key, value)
    local set = setters[key]
    if set == nil and type(key) == "string" then
      set = find_setter(id, key, false) or false
      setters[key] = set
    end
    if set then
      local _, failure = set(self, value)
      if failure then error(failure, 0) end
    elseif set_item then
      set_item(self, key, value)
    else
      error(name .. " has no member '" .. tostring(key) .. "' to write", 2)
    end
  end

  function meta.__tostring(self) return native.text(self) end

  function meta.__call(self, ...)
    local invoke = meta.__index(self, "Invoke")
    if not invoke then error("a value of type " .. name .. " can't be called", 2) end
    return invoke(self, ...)
  end

  if count_name then
    function meta.__len(self) return self[count_name] end
  end

  if is_map or is_collection and not get_item then
    function meta.__pairs(self)
      local entries = native.entries(self)
      return function() return next_entry(entries) end
    end
  elseif is_collection then
    function meta.__pairs(self)
      local i = -1
      return function()
        i = i + 1
        if i < #self then return i, self[i] end
      end
    end
  end

  if is_struct then
    function meta.__eq(a, b) return native.equal(a, b) end
  end
  for _, operator in ipairs({ ... }) do
    local event = events[operator]
    if event then
      meta[event] = function(a, b)
        local apply = find_operator(id, operator)
        meta[event] = apply
        return apply(a, b)
      end
    end
  end
  return meta
end

-- The table of a C# type: static members, constants and nested types; calling it constructs.
local function new_type(id, name)
  local getters, setters = {}, {}
  local meta = { __name = name }

  function meta.__index(self, key)
    local get = getters[key]
    if get then
      local result, failure = get()
      if failure then error(failure, 0) end
      return result
    end
    if get == nil and type(key) == "string" then
      local kind, value, arity = find(id, key, true)
      if kind == PROPERTY then
        getters[key] = value
        return meta.__index(self, key)
      elseif kind == METHOD then
        value = wrap(value, arity)
      end
      if value ~= nil then rawset(self, key, value) end
      return value
    end
  end

  function meta.__newindex(_, key, value)
    local set = setters[key]
    if not set then
      set = type(key) == "string" and find_setter(id, key, true)
      if not set then error(name .. " has no static member '" .. tostring(key) .. "' to write", 2) end
      setters[key] = set
    end
    local _, failure = set(value)
    if failure then error(failure, 0) end
  end

  function meta.__call(...)
    local construct, arity = find_constructor(id)
    if not construct then error(name .. " can't be constructed", 2) end
    meta.__call = wrap(construct, arity)
    return meta.__call(...)
  end

  function meta.__tostring() return name end

  return setmetatable({}, meta)
end

-- Scripts load text only, and only through the host.
local load_text = load
function load(chunk, name, _, ...) return load_text(chunk, name, "t", ...) end
loadfile, dofile = nil, nil
os.execute, os.exit, io.popen, package.loadlib = nil, nil, nil, nil
package.path, package.cpath = "", ""
package.searchers = { package.searchers[1], native.load_module }

local function on_error(problem)
  if type(problem) ~= "string" then problem = tostring(problem) end
  native.keep_trace(traceback("", 2))
  return problem
end

return on_error,
  function(table, key) return table[key] end,
  function(table, key, value) table[key] = value end,
  new_class, new_type, wrap
