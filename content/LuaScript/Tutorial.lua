-- What the tutorials have in common. A tutorial says when it may begin, what it opens, and how it leads the player:
--
--   local Tutorial = require("Tutorial.lua")
--   return Tutorial.new {
--     after = 10001,                       -- only when that one is complete
--     canStart = Tutorial.inMainMenu,
--     opens = { "UISYS_TROOP" },           -- names of switches without "TST_"
--     leads = function(guide)
--       guide:say { "One line.", "Another." }
--       guide:open()
--       guide:click(Tutorial.menuButton.troop)
--     end,
--   }
--
-- The steps are laid down as the tutorial begins, so `leads` can leave out what is done already or can't be done. One
-- that a restart cuts short begins anew. The overlay stays from the first step to the last, and lets through only what
-- is asked for; so ask only for what costs nothing and can't be refused, and point at the rest.
local Switch = LC_Asset_Tutorial.TutorialSwitchType
local Model = LC_TutorialStep_Guid.GuidModelType

local Tutorial = { bat = Model.GMT_BAT, wizard = Model.GMT_WIZARD }

local function manager() return LC_TutorialManager.Instance() end
local function isShown(screen) return UI_Manager.Instance():IsShowUISystem(screen) end
function Tutorial.player() return LC_AssetManager.Instance() end
function Tutorial.isComplete(id) return manager():IsTutorialComplete(id) end
function Tutorial.landsFreed() return Tutorial.player().m_kAsset_WorldArea:GetAreaEntryCount() end
function Tutorial.holds(itemType) return Tutorial.player().m_kAsset_ItemPack:GetTypeOfItemCount(itemType) > 0 end

-- ---- When a tutorial may begin

-- These may lie over the map while the menu stands.
local OVER_THE_MENU = {
  UIType.UI_SYSTEM_TALK, UIType.UI_SYSTEM_FIGHTCONFIRM, UIType.UI_SYSTEM_SETTING, UIType.UI_SYSTEM_REWARD_FORMULA,
  UIType.UI_SYSTEM_RECRUIT_CONFIRM,
}

function Tutorial.inMainMenu()
  if not manager():CanStartTutorialInWorldMainUI() then return false end
  for _, screen in ipairs(OVER_THE_MENU) do
    if isShown(screen) then return false end
  end
  return true
end

function Tutorial.inWorld() return manager():CanStartTutorialInWorld() end
function Tutorial.inFight() return manager():CanStartTutorialInFightMainUI() and not isShown(UIType.UI_SYSTEM_FIGHTRESULT) end

function Tutorial.inStoryOf(area)
  return function() return manager():IsInStoryMapLogic(area) and Tutorial.inFight() end
end

-- ---- Targets: a path, the size of the frame around it, and how far that lies from its pivot

local function menuButton(index)
  return { "m_akSystemButtons_" .. index .. "/m_kUINode/Plate", size = { 116, 136 }, offset = { 0, -12 } }
end
Tutorial.menuButton = {
  troop = menuButton(0), unitPack = menuButton(1), itemPack = menuButton(2), unitLab = menuButton(3),
  itemLab = menuButton(4), challenge = menuButton(5),
}

-- The land itself, and the button that calls to battle for it.
function Tutorial.land(area)
  local path = manager():FindWorldAreaFullPath(area)
  local call = path:gsub("[^/]*$", "Sign/m_kUINode/UI_Page_WorldArea|/m_kUINode/m_kCom_State/m_kNode_StateCanUnlock/Button")
  return { path, size = { 390, 320 }, inWorld = true }, { call, size = { 210, 100 }, inWorld = true }
end

-- A map object of the story battle, by its name in the scene.
function Tutorial.onField(name, frame)
  return { "Story/" .. name, size = frame.size, offset = frame.offset, inWorld = true }
end
Tutorial.troopOnField = Tutorial.onField("Start", { size = { 370, 290 }, offset = { 10, 16 } })
Tutorial.selectAll = { "m_kPage_Command/m_kUINode/m_kNode_SelectAll", size = { 96, 96 } }

-- ---- The guide, who lays down the steps

local Guide = {}
Guide.__index = Guide

-- Where he stands and which bubble speaks. Choose one that leaves free what he speaks of.
local STANDS = {
  left = { x = -490, y = -130, bubble = 0 },
  right = { x = 490, y = -130, bubble = 1 },
  farLeft = { x = -500, y = -210, bubble = 2 },
  farRight = { x = 500, y = -210, bubble = 3 },
}
local SECONDS_TO_OPEN_A_SCREEN = 1.5

function Guide:add(class, fields)
  local step = class()
  for name, value in pairs(fields) do step[name] = value end
  self.count = self.count + 1
  self.host:_addTutorialStep(self.count, step)
  return step
end

function Guide:say(lines)
  local stand = STANDS[lines.from or "left"]
  local talk = self:add(LC_TutorialStep_Guid, { m_eGuidModelType = self.model })
  for _, line in ipairs(lines) do talk:AddGuidTalkContentEntry(stand.bubble, stand.x, stand.y, line) end
end

function Guide:wait(seconds) self:add(LC_TutorialStep_Wait, { m_fWaitTime = seconds }) end
function Guide:waitForTalk() self:add(LC_TutorialStep_WaitTalk, {}) end
function Guide:moveCameraTo(target) self:add(LC_TutorialStep_MoveCamera, { m_kLookAtTargetPath = target[1] }) end

local function spaceOf(target) return target.inWorld and UISpaceType.UST_WORLDCAMERA or UISpaceType.UST_UICAMERA end

-- The frame stays while he speaks, until he points at something else.
function Guide:focus(target)
  local offset = target.offset or { 0, 0 }
  self:add(LC_TutorialStep_Focus, {
    m_kFocusTargetPath = target[1], m_eFocusTargetUISpaceType = spaceOf(target),
    m_fFocusAreaSizeDeltaX = target.size[1], m_fFocusAreaSizeDeltaY = target.size[2],
    m_fFocusAreaOffsetX = offset[1], m_fFocusAreaOffsetY = offset[2],
  })
  self:wait(0.6)
end

-- The camera goes there, and he speaks once it stands in the frame.
function Guide:show(target, lines)
  self:moveCameraTo(target)
  self:focus(target)
  lines.from = lines.from or "farLeft"
  self:say(lines)
end

function Guide:click(target)
  local offset = target.offset or { 0, 0 }
  self:add(LC_TutorialStep_ClickBtn, {
    m_kClickBtnPath = target[1], m_eClickBtnUISpaceType = spaceOf(target),
    m_fSizeDeltaX = target.size[1], m_fSizeDeltaY = target.size[2], m_fOffsetX = offset[1], m_fOffsetY = offset[2],
  })
end

function Guide:enter(button)
  self:click(button)
  self:wait(SECONDS_TO_OPEN_A_SCREEN)
end

-- The ghost is shown with the value, and counts as dropped on the area when it is let go over `onto`.
function Guide:drag(drag)
  self:add(LC_TutorialStep_Drag, {
    m_kFormNodePath = drag.from, m_kToNodePath = drag.onto, m_kDropAreaPath = drag.onto,
    m_kDragNodeComPath = drag.ghost, m_kDropAreaComPath = drag.area, m_iParam1 = drag.value,
  })
end

-- What the tutorial opens. The first is announced, unless it is open already or `how.quietly`.
function Guide:open(how)
  local isNew = not Tutorial.player().m_kAsset_Tutorial:GetTutorialSwitch(Switch["TST_" .. self.opens[1]])
  if isNew and not (how and how.quietly) then
    self:add(LC_TutorialStep_OpenUISys, { m_eUISysType = UIType[self.opens[1]:gsub("^UISYS_", "UI_SYSTEM_")] })
  end
  for _, name in ipairs(self.opens) do
    self:add(LC_TutorialStep_SetTutorialSwitch, { m_eSwitchType = Switch["TST_" .. name], m_bSwitchValue = true })
  end
end

-- ---- The scripts

function Tutorial.new(tutorial)
  local script = {}
  local guide = setmetatable({ model = tutorial.guide or Tutorial.wizard, opens = tutorial.opens or {}, count = 0 }, Guide)

  function script.InitTutorial(self)
    guide.host = self.HostSelf
    guide:add(LC_TutorialStep_ShowUISys, { m_eUISysType = UIType.UI_SYSTEM_TUTORIAL })
  end

  function script.CanStartTutorial()
    return (not tutorial.after or Tutorial.isComplete(tutorial.after)) and tutorial.canStart()
  end

  function script.StartTutorial() tutorial.leads(guide) end

  -- Also reached when a step fails: nothing may stay dark, or closed for good.
  function script.CompleteTutorial()
    local screens = UI_Manager.Instance()
    if screens then screens:HideUISystem(UIType.UI_SYSTEM_TUTORIAL, false) end
    for _, name in ipairs(guide.opens) do Tutorial.player().m_kAsset_Tutorial:SetTutorialSwitch(Switch["TST_" .. name], true) end
    if tutorial.completed then tutorial.completed() end
  end

  function script.RewindTutorial() end
  return script
end

-- A counter that is saved with the player, so that a restart brings no more lessons than playing on.
local TAUGHT, MOST_BETWEEN_BATTLES = "LessonsSinceBattle", 2
local LANDS_FOR_ALL_LESSONS = 4

-- A lesson on the map, after the first victory: as soon as it `isUseful`, or else once some lands are free. Only two
-- new things come between two battles; those with the lower numbers go first.
function Tutorial.lesson(lesson)
  local newThings = math.max(1, #(lesson.opens or {}))
  local function counters() return Tutorial.player().m_kAsset_Achivement end

  function lesson.canStart()
    local taught = counters():GetVariable(TAUGHT)
    if taught > 0 and manager():CanStartTutorialInFight() then counters():AddVariable(TAUGHT, -taught) end
    if taught + newThings > MOST_BETWEEN_BATTLES or not Tutorial.inMainMenu() then return false end
    local lands = Tutorial.landsFreed()
    return lands >= LANDS_FOR_ALL_LESSONS or (lands > 0 and (not lesson.isUseful or lesson.isUseful()))
  end

  function lesson.completed() counters():AddVariable(TAUGHT, newThings) end
  lesson.after = lesson.after or 10002
  return Tutorial.new(lesson)
end

-- The foes that he is going to show appear only after the whole troop.
local function secondsToFillTheField()
  local UNITS_A_SECOND = 15
  return math.max(1, Tutorial.player().m_kAsset_Troop:GetUnitCountInTroop() / UNITS_A_SECOND)
end

-- The bat's word at the beginning of the battle for an area. He begins at once, before the troop can be sent into
-- danger, and the battle's waves and errands wait for him. He ends at the troop, and has the player call it.
function Tutorial.advice(advice)
  local function leads(guide)
    guide:say { advice.greeting, from = "farLeft" }
    guide:wait(secondsToFillTheField())
    advice.leads(guide)
    guide:show(Tutorial.troopOnField, advice.atTheTroop)
    guide:click(Tutorial.selectAll)
  end
  return Tutorial.new { canStart = Tutorial.inStoryOf(advice.area), guide = Tutorial.bat, leads = leads }
end

return Tutorial
