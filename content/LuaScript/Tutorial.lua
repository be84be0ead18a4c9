-- What the tutorials have in common: a guide speaks, then a part of the game opens.
--
--   local Tutorial = require("Tutorial.lua")
--   return Tutorial.new {
--     after = 10001,                                  -- only when that one is complete
--     canStart = Tutorial.inMainMenu,
--     guide = Tutorial.wizard,
--     says = { "One line.", "Another." },
--     opens = { "UISYS_TROOP" },                      -- names of switches without "TST_"
--   }
local Switch = LC_Asset_Tutorial.TutorialSwitchType
local Guide = LC_TutorialStep_Guid.GuidModelType

local Tutorial = { bat = Guide.GMT_BAT, wizard = Guide.GMT_WIZARD }

-- Where the guide stands, and the bubble that speaks.
local guideX, guideY, bubble = -430, -110, 0

function Tutorial.inWorld() return LC_TutorialManager.Instance():CanStartTutorialInWorld() end
function Tutorial.inMainMenu() return LC_TutorialManager.Instance():CanStartTutorialInWorldMainUI() end
function Tutorial.inFight() return LC_TutorialManager.Instance():CanStartTutorialInFight() end
function Tutorial.inStoryOf(area)
  return function()
    local manager = LC_TutorialManager.Instance()
    return manager:CanStartTutorialInFightMainUI() and manager:IsInStoryMapLogic(area)
  end
end

local function newStep(class, fields)
  local step = class()
  for name, value in pairs(fields) do step[name] = value end
  return step
end

-- The screen that a switch opens; some switches open no screen of their own.
local function screenOf(name) return UIType[name:gsub("^UISYS_", "UI_SYSTEM_")] end

function Tutorial.new(tutorial)
  local script = {}
  local opens = tutorial.opens or {}

  function script.InitTutorial(self)
    local count = 0
    local function add(class, fields)
      count = count + 1
      local step = newStep(class, fields)
      self.HostSelf:_addTutorialStep(count, step)
      return step
    end
    add(LC_TutorialStep_ShowUISys, { m_eUISysType = UIType.UI_SYSTEM_TUTORIAL })
    local talk = add(LC_TutorialStep_Guid, { m_eGuidModelType = tutorial.guide })
    for _, line in ipairs(tutorial.says) do talk:AddGuidTalkContentEntry(bubble, guideX, guideY, line) end
    add(LC_TutorialStep_HideUISys, { m_eUISysType = UIType.UI_SYSTEM_TUTORIAL })
    for _, name in ipairs(opens) do
      add(LC_TutorialStep_SetTutorialSwitch, { m_eSwitchType = Switch["TST_" .. name], m_bSwitchValue = true })
      if screenOf(name) and not tutorial.quiet then add(LC_TutorialStep_OpenUISys, { m_eUISysType = screenOf(name) }) end
    end
  end

  function script.CanStartTutorial(self)
    return (not tutorial.after or LC_TutorialManager.Instance():IsTutorialComplete(tutorial.after)) and tutorial.canStart()
  end

  -- Also reached when a step fails: nothing may stay closed for good.
  function script.CompleteTutorial(self)
    for _, name in ipairs(opens) do
      LC_AssetManager.Instance().m_kAsset_Tutorial:SetTutorialSwitch(Switch["TST_" .. name], true)
    end
  end

  function script.RewindTutorial(self) end
  return script
end

return Tutorial
