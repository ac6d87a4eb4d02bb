local classes = {}

-- local Cat = class("Cat", Animal)
-- function Cat:Awake() ... end
function class(name, base)
  local new = { className = name }
  new.__index = new
  classes[name] = new
  return setmetatable(new, { __index = base })
end

-- Scenes and templates name their class; the client makes its object with this and then sets the template's references in it.
function CreateByClass(name)
  return setmetatable({}, assert(classes[name], "there is no class " .. name))
end
