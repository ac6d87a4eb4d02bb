-- figure(101): the skeleton of a kind of elf. It is named after the folder of the elf's picture.
local tables = require "tables"

return function(kind)
  return XKit.XT.GetSkeletonData("skeletons/" .. tables.fairy[kind].skin:match("([^/]+)/[^/]+$"))
end
