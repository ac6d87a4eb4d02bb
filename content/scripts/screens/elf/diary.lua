-- An elf's memories of the player: its greeting, and one more page for each step of their friendship.
local View = require "view"
local tables = require "tables"
local words = require "words"

local firstTitle, firstStory = 9100420, 9100430
local friendshipPerStep = 10

local diary = { steps = 5 }
diary.bestFriends = diary.steps * friendshipPerStep

local DiaryView = class("DiaryView", View)

function DiaryView:Awake()
  self.pages = {}
  for step = 0, diary.steps do
    self.pages[step] = View.make("prefabs/elf/diary_page", self.panel.Transform)
  end
  self.panel:CallRepaint()
end

function DiaryView:show(elf)
  for step, page in pairs(self.pages) do page:show(step, elf) end
end

function DiaryView:rewind()
  self.panel:ScollToTop()
end

local DiaryPageView = class("DiaryPageView", View)

function DiaryPageView:show(step, elf)
  local fairy, needed = tables.fairy[elf.cfgID], step * friendshipPerStep
  local open = elf.friendValue >= needed
  self.group.Alpha = open and 1 or 0.55
  self.title.Content = words(firstTitle + step)
  self.words.Content = open and words(firstStory + step, words(fairy.name), words(fairy.desc)) or words(9100403, needed)
end

function diary.make(parent)
  return View.make("prefabs/elf/diary", parent)
end

return diary
