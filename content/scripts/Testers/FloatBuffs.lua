-- Opens the test scene for battle buffs, and replaces RoleData.AddBuff so that the buffs have an effect there:
--   ./play --run content/scripts/Testers/FloatBuffs.lua
-- KINDS is indexed by the thousands of a buff's id.
local KINDS = {
  {AddAtk_BB, 20}, {ReduceAtk_BB, -20}, {AddDef_BB, 30}, {ReduceDef_BB, -30}, {AddHp_BB, 400}, {ReduceHp_BB, -400},
}

replace(RoleData, "AddBuff", function(role, id)
  local kind = KINDS[id // 1000]
  local buff = kind[1](role, id // 1000 * 1000 + 1) -- the table has one row of each kind
  buff.activeValue = kind[2]
  role.needAddList[#role.needAddList + 1] = buff
end)

Story.WaitForEntry(GameSceneID.Login)
UIWindows.CloseWindow(WindowID.Login)
wait(Scenes.LoadAsync("BuffTest"))
