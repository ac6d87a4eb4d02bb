-- What the handbook says of one creature.
local Dialog = require "dialog"
local creatures = require "screens.handbook.creatures"
local words = require "words"

class("DetailView", Dialog)

local detail = {}

function detail.show(creature, found)
  local view = Dialog.open("prefabs/handbook/detail_view")
  view.number.Content = "No." .. creature.number
  view.title.Content = found and creatures.name(creature) or words(9100502)
  view.words.Content = words(found and creature.kind.desc or 9100503)
  view.stars.FillAmount = creature.stars / 3
  creatures.paint(creature, found, view.coat, view.lines)
end

return detail
