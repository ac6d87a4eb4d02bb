-- What the scripts play themselves; buttons have their sounds in their templates.
local sound = {}

local function play(kind, path)
  return Orlith.SoundManager.Ins:PlaySound(kind, path, false, nil, nil)
end

-- Music that is playing already goes on.
function sound.music()
  return play(Orlith.MAudioType.MUSIC, "music/home.ogg")
end

function sound.effect(name)
  play(Orlith.MAudioType.SOUND, "sounds/" .. name .. ".ogg")
end

-- Fades to a snapshot of "mixer/AudioMixer.mixer".
function sound.mix(snapshot)
  sound.music().OutputGroup.AudioMixer:FindSnapshot(snapshot):TransitionTo(0.6)
end

return sound
