-- The mailbox: the newest letters, and older ones when it is pulled beyond its end.
local Dialog = require "dialog"
local View = require "view"
local letter = require "screens.letter"
local mailbox = require "mailbox"
local words = require "words"

local PullState = Vexa.UI.PullState
local page = 8
local hints = { [PullState.Idle] = 9100201, [PullState.Pulling] = 9100201, [PullState.Ready] = 9100202, [PullState.Loading] = 9100203 }

local LettersView = class("LettersView", Dialog)

function LettersView:Awake()
  self.limit = page
  self.list:Init(0, function(index) return self:provide(index) end)
  self.list.Tail:add_Pulled(function() self:loadMore() end)
  self.list.Tail:add_StateChanged(function() self:showHint() end)
  self:on("mailbox_changed", self.refresh)
  self:on("letter_arrived", function() mailbox.fetch() end)
  self:on("refused", self.endLoading)
  self:on("connection_lost", self.endLoading)
  self:refresh()
end

function LettersView:provide(index)
  local item = self.list:Take("Letter")
  item:GetComponent("LuaEnvoy").LuaObj:show(mailbox.letters[index + 1])
  return item
end

-- The server has no pages: it tells all there is now, and the list shows more of that.
function LettersView:loadMore()
  mailbox.fetch(function()
    self.limit = self.limit + page
    self:endLoading()
  end)
end

function LettersView:endLoading()
  self.list.Tail:Finish()
end

function LettersView:refresh()
  self.list.Count = math.min(self.limit, #mailbox.letters)
  self.list.Tail.Enabled = self.limit < #mailbox.letters
  self:showHint()
end

function LettersView:showHint()
  local tail = self.list.Tail
  self.hint.Content = words(#mailbox.letters == 0 and 9100029 or tail.Enabled and hints[tail.State] or 9100204)
end

-- ---- A row of the list, which shows now this letter and now that one

local LetterRow = class("LetterRow", View)

function LetterRow:Awake()
  self:onClick(self.button, self.open)
end

function LetterRow:show(what)
  local date = os.date("*t", what.time)
  self.letter = what
  self.title.Content = what.title
  self.sender.Content = what.signature
  self.date.Content = words(9100205, date.month, date.day)
  self.stamp:SetImage(what.stamp)
  self.seal.SceneObject:SetActive(not what.isRead)
  self.unread.Enabled = not what.isRead
end

function LetterRow:open()
  letter.show(self.letter)
  if not self.letter.isRead then mailbox.markRead(self.letter.id) end
end

local letters = {}

function letters.show()
  mailbox.fetch(function() Dialog.open("prefabs/letters/letters_view") end)
end

return letters
