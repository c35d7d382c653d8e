-- Thanks lets an NPC who was led to safety thank the hero, once the NPC has told about the gift that lies there.
local Thanks = {}

local SECONDS = 4

local function say(speaker, row)
  wait() -- the talk about the gift begins in the same step
  wait(function() return not alive(speaker) or not speaker.talkMod.isTalk end)
  if not alive(speaker) then return end
  local line = GameData.Static():StaticFix(MonsterTalkFix, row).value
  speaker.talkMod:UpdateData(true, TalkType.Once, {line}, 0, SECONDS)
end

function Thanks.Start()
  replace(NpcFollowNormalModel, "DoGiftTalk", function(escort)
    local speaker, rows = escort.view, escort.giftWords
    if #rows == 0 then return end
    local row = tonumber(rows[math.random(#rows)])
    start(function() say(speaker, row) end)
  end)
end

function Thanks.Stop()
  replace(NpcFollowNormalModel, "DoGiftTalk", nil)
end

return Thanks
