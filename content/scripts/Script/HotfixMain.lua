-- HotfixMain replaces faulty compiled methods after a release. It runs before the update check, and again after an
-- update.
HotfixMain = {}

-- One line for each replaced method: the class, the method, and the function that runs in its place.
--   {"IDExtensions", "GetMarchID", function(scene) return 1000 end},
-- Or one line for several methods: {"Bag", {Add = add, Take = take}},
HotfixMain.patches = {
}

function HotfixMain.Start()
  for _, patch in ipairs(HotfixMain.patches) do
    -- A patch that no longer fits must not keep the others from being applied.
    local ok, failure = pcall(replace, table.unpack(patch))
    if not ok then Logger.LogError(failure) end
  end
end

-- Restores the compiled methods.
function HotfixMain.Stop()
  for _, patch in ipairs(HotfixMain.patches) do
    local methods = type(patch[2]) == "table" and patch[2] or {[patch[2]] = true}
    for method in pairs(methods) do pcall(replace, patch[1], method, nil) end
  end
end
