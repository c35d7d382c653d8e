-- LostKey lets the trader stop asking for the key to his safe once the safe is open.
local LostKey = {SCENE = 1024}

function LostKey.Await()
  local safe, trader = Object.Find("Safe"):Get("BoxCollectionUnit"), Object.Find("trader"):Get("NPCOfflineView")
  wait(function() return not safe.isLockBox end)
  if not alive(trader) then return end
  local words = trader.talkData
  words.visualFieldInfo = nil
  words.createDropInfo.talkList = {words.createDropInfo.talkList[1]} -- the rest is about the key
end

return LostKey
