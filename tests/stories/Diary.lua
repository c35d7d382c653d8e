-- An example of a mod, as content/scripts/README.md describes them: K opens a diary, which notes a tale each evening.
local Diary = {}

local KEPT, MOST = "mod.diary", 6
local TALE = "Somebody sang in room 3. Nobody is in room 3."

local windows = class("scriptframe.UIManager").Instance()
local entries = {}

local function player()
  return GameData.Dynamic().netClient.playerInfo
end

local function note(text)
  table.insert(entries, {day = player().currDays, text = text})
  if #entries > MOST then table.remove(entries, 1) end
  local storage = LocalStorage.GetInstance()
  storage:SetValue(KEPT, Json.Write(entries))
  storage:Write()
end

local function pages()
  local lines = {}
  for _, entry in ipairs(entries) do lines[#lines + 1] = ("Day %d: %s"):format(entry.day, entry.text) end
  return table.concat(lines, "\n")
end

local function askTheShop(label)
  NetChain:Handle("DiaryShop", function(reply)
    label:SetText(reply.code == 200 and ("The shop has %d kinds of goods."):format(#reply.shopItems) or "No answer.")
  end)
  NetChain.Request("logic.shopHandler.getShopItems", Json.Write({shopID = 1}), "DiaryShop", NetClientType.GameServer)
end

UIConfig.Indexer().dict.Diary = {
  Name = "Diary", Layer = UILayers.NormalLayer, PrefabPath = "UI/Diary.prefab",
  View = {
    OnCreate = function(self)
      self.data = {pages = self:AddComponent(UIText, "Pages"), shop = self:AddComponent(UIText, "Shop")}
      local line = self:AddComponent(UIInput, "Line")
      self:AddComponent(UIButton, "Write"):SetOnClick(function()
        note(line:GetText())
        line:SetText("")
        self.data.pages:SetText(pages())
      end)
      self:AddComponent(UIButton, "Ask"):SetOnClick(function() askTheShop(self.data.shop) end)
      self:AddComponent(UIButton, "Shut"):SetOnClick(function() windows:CloseWindow("Diary") end)
    end,
    OnEnable = function(self) self.data.pages:SetText(pages()) end,
  },
}

-- HearKey and TellTales are run as coroutines in the motel, so they may call wait.
function Diary.HearKey()
  while true do
    wait(function() return Input.WentDown(Key.K) and not EventSystem.IsTyping() end)
    windows:OpenWindow("Diary")
    wait()
  end
end

function Diary.TellTales()
  while true do
    wait(function() return player().dayType == DayType.Day and player().leftTime <= 60 end)
    note(TALE)
    MsgCenter.SendMsgEasy(UIMsgBoxTip.Show, TALE)
    wait(function() return player().dayType ~= DayType.Day end)
  end
end

-- Start also replaces four methods by ones that count the calls and pass them on.
Diary.counted = {}
function Diary.Start()
  entries = Json.Parse(LocalStorage.GetInstance():GetValue(KEPT, "[]"))
  local function count(name, method)
    return function(...)
      Diary.counted[name] = (Diary.counted[name] or 0) + 1
      return method(...)
    end
  end
  replace(NetClient, "Dequeue", count("heard", function(self) return original(self) end))
  replace(MsgCenter, "SendMsgParam", count("sent", function(...) return original(...) end))
  replace(class("scriptframe.UIManager"), "CloseWindow", count("closed", function(...) return original(...) end))
  replace(ConstructControl_View, "Activate", count("opened", function(self, args) return base(self, "Activate", args) end))
end

return Diary
