-- Brings ready-made ships into a lane battle, as MEBoss does with bosses:
-- Lua_MEPrefabUnit, ship, count, x, lane | yes | no, interval, delay, waves, yes | no (message), R | F

MEPrefabUnit = {}

local enemy = 1
local distance = 250    -- between the ships of one lane

function MEPrefabUnit.New(class)
    return setmetatable({}, { __index = class })
end

function MEPrefabUnit:OnStart(mission, line)
    local fields = {}
    for field in string.gmatch(line, "[^,]+") do table.insert(fields, field) end
    assert(#fields >= 10, "It needs nine fields.")

    self.ship = DataGenericUnit(fields[2], mission.level, mission.star)
    self.count = assert(tonumber(fields[3]), "count")
    self.x = assert(tonumber(fields[4]), "x")
    self.lanes = fields[5] == "yes" and { 1, 0, 2 } or { tonumber(fields[5]) or -1 }
    self.interval = assert(tonumber(fields[6]), "interval")
    self.delay = assert(tonumber(fields[7]), "delay")
    self.waves = assert(tonumber(fields[8]), "waves")
    self.isTold = fields[9] ~= "no"
    if fields[10] == "R" then
        self.interval = self.interval + TavoRandom.Value() * 2
        self.delay = self.delay + TavoRandom.Value() * 2
    end
    self.task = WrapLuaCoroutine(self.Run, self)
end

function MEPrefabUnit:Run()
    WaitForSeconds(self.delay)
    local wave = 0
    while not KzBattle.isGameStop do
        for _, lane in ipairs(self.lanes) do self:Send(lane >= 0 and lane or TavoRandom.RangeInt(0, 3)) end
        if self.isTold then TavoMsgScrollManager.ShowSceneMsgWithKey("EventBoss") end
        wave = wave + 1
        if self.waves > 0 and wave >= self.waves then return end

        WaitForSeconds(self.interval)
        while KzBattle.statistics.enemy1BossAlive > 0 do Yield() end
        WaitForSeconds(0.5)
    end
end

function MEPrefabUnit:Send(lane)
    for i = 1, self.count do
        Kz2BattleMain.instance:CreatePrefabUnit(enemy, self.ship, lane, self.x + (i - (self.count + 1) / 2) * distance, 0)
    end
end

function MEPrefabUnit:GetBossCount()
    return math.max(self.waves, 0) * self.count * #self.lanes
end

function MEPrefabUnit:OnGameStop()
    StopCoroutine(self.task)
end
