-- Tells those who want to know what has happened.
local events = {}
local listeners = {}

-- Calls handler(owner, ...) at every event of that name until events.off(owner).
function events.on(name, owner, handler)
  listeners[name] = listeners[name] or {}
  table.insert(listeners[name], { owner = owner, handler = handler })
end

function events.off(owner)
  for name, list in pairs(listeners) do
    local left = {}
    for _, listener in ipairs(list) do
      if listener.owner ~= owner then table.insert(left, listener) end
    end
    listeners[name] = left
  end
end

function events.raise(name, ...)
  for _, listener in ipairs(listeners[name] or {}) do
    listener.handler(listener.owner, ...)
  end
end

return events
