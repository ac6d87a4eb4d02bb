-- What the scripts play themselves; buttons have their sounds in their templates.
local sound = {}
local mixer

local function play(kind, path)
  return Orlith.SoundManager.Ins:PlaySound(kind, path, false, nil, nil)
end

-- Music that is playing already goes on.
function sound.music()
  mixer = play(Orlith.MAudioType.MUSIC, "music/home.ogg").OutputGroup.AudioMixer
end

function sound.effect(file)
  play(Orlith.MAudioType.SOUND, "sounds/" .. file)
end

-- Fades to a snapshot of "mixer/AudioMixer.mixer", once the music has begun.
function sound.mix(snapshot)
  mixer:FindSnapshot(snapshot):TransitionTo(0.6)
end

return sound
