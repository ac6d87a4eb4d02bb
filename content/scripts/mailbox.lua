-- The player's letters, the newest first. Screens read it and hear "mailbox_changed".
local events = require "events"
local net = require "net"
local tables = require "tables"
local toast = require "toast"
local words = require "words"

local mailbox = { letters = {}, hasUnread = false }

-- The server's "final time" is that of the newest unread letter, or 0.
function mailbox.note(finalTime)
  mailbox.hasUnread = finalTime > 0
  events.raise("mailbox_changed")
end

-- From the start on: a letter comes when it will, whatever is on the screen.
function mailbox.listen()
  net.on("G2C_ChangeDataNotify", function(push)
    local mail = push.notifyData and push.notifyData.mail
    if not mail then return end
    toast.show(words(9100028))
    mailbox.note(mail.finalTime)
    events.raise("letter_arrived")
  end)
end

-- A mail names a row of the table, and brings what fills the gaps in its texts.
local function letterOf(mail, row)
  local parts = {}
  for place, part in ipairs(mail.core.strings) do
    parts[place] = part.isCfg and words(part.content) or part.content
  end
  local sender = tables.npc[row.from]
  return {
    id = mail.UID,
    isRead = mail.isRead,
    time = mail.core.createTime,
    title = words(row.name, table.unpack(parts)),
    content = words(row.info, table.unpack(parts)),
    signature = words(sender.name),
    stamp = sender.head_icon,
  }
end

function mailbox.fetch(done)
  net.ask("C2G_MailsData", {}, function(answer)
    mailbox.letters = {}
    for _, mail in ipairs(answer.data and answer.data.mails or {}) do
      local row = tables.mail[mail.core.cfgID]
      if row then table.insert(mailbox.letters, letterOf(mail, row)) end
    end
    table.sort(mailbox.letters, function(a, b) return a.id > b.id end)
    if done then done() end
    mailbox.note(answer.finalTime)
  end)
end

function mailbox.markRead(id)
  net.ask("C2G_MailRead", { mails = { id } }, function(answer)
    for _, letter in ipairs(mailbox.letters) do
      if letter.id == id then letter.isRead = true end
    end
    mailbox.note(answer.finalTime)
  end)
end

return mailbox
