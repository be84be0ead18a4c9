/*
 * Runs one tutorial as a list of steps that its Lua script builds. Loading binds the script, lets
 * it add the steps and prepares each of them; starting begins the first step, and each update then
 * either runs the current step or moves on to the next. A failure marks the tutorial complete, so
 * it ends the same way as a success.
 */
#include "playerdata/tutorials/tutorial.h"

#include "core/debug/debug.h"
#include "core/main/game_flow.h"
#include "core/main/game_main.h"
#include "core/scripts/lua_manager.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_Tutorial_Base)

LC_Tutorial_Base::LC_Tutorial_Base(int iTutorialID, std::string kLuaFileName)
  : m_iTutorialID(iTutorialID), m_kLuaFileName(std::move(kLuaFileName)) {
  ReloadTutorial();
}

void LC_Tutorial_Base::ReloadTutorial() {
  m_kLuaScriptTable = LA_LuaManager::Instance()->BindScript(m_kLuaFileName, this);
  m_kLuaFunction_CanStartTutorial = m_kLuaScriptTable.get("CanStartTutorial").function();
  m_bBrokenScript = false;
  // The script adds its steps during this call, so it must come before the loop that prepares
  // them.
  CallScript("InitTutorial");
  for (const auto& kStep : m_kTutorialStepList) kStep->InitStepLogic();
  m_iCurrentRunningStepIndex = -1;
}

platform::ScriptValues LC_Tutorial_Base::CallScript(std::string_view kFunction) {
  if (!m_kLuaScriptTable) return {};
  const platform::ScriptFunction kCall = m_kLuaScriptTable.get(kFunction).function();
  // A function that the script lacks gives an empty result, which is what makes some of them
  // optional.
  return kCall ? kCall.call(m_kLuaScriptTable) : platform::ScriptValues();
}

void LC_Tutorial_Base::_addTutorialStep(int iID, std::shared_ptr<LC_TutorialStep_Base> kStep) {
  if (!kStep) return;
  kStep->m_iTutorialStepID = iID;
  m_kTutorialStepList.push_back(std::move(kStep));
}

bool LC_Tutorial_Base::CanStartTutorial() {
  const GameMain* kGame = GameMain::Instance();
  const LC_StateMachine_GameMain* kFlow = kGame ? kGame->StateMachine() : nullptr;
  if (m_bBrokenScript || !kFlow || kFlow->CurrentStateType() != LC_StateDefine::ST_GAME_PLAY) return false;
  bool bCanStart = false;
  if (m_kLuaFunction_CanStartTutorial &&
      m_kLuaFunction_CanStartTutorial.call(m_kLuaScriptTable)[0].read(platform::valueType<bool>, &bCanStart))
    return bCanStart;
  m_bBrokenScript = true;
  GS_Debug::LogError("The tutorial script ", m_kLuaFileName, " has no CanStartTutorial that answers true or false");
  return false;
}

bool LC_Tutorial_Base::Fail(std::string_view kWhy) {
  GS_Debug::LogError(kWhy, m_iTutorialID);
  m_bComplete = true;
  return false;
}

bool LC_Tutorial_Base::StartTutorial() {
  CallScript("StartTutorial");
  if (m_kTutorialStepList.empty() || !m_kTutorialStepList.front()->StartStepLogic())
    return Fail("Tutorial Start Fail ");
  GS_Debug::Log("Tutorial Start Success ", m_iTutorialID);
  m_iCurrentRunningStepIndex = 0;
  return true;
}

bool LC_Tutorial_Base::UpdateTutorial() {
  // This also covers a failed start, where the step index is still -1 and must not be used.
  if (m_bComplete) return true;
  const auto kStep = m_kTutorialStepList[m_iCurrentRunningStepIndex];
  // A step that becomes ready to finish during its update is ended on the next call.
  if (kStep->CurrentStepState() != LC_TutorialStep_Base::SS_CANFINISH) {
    kStep->UpdateStepLogic();
    return false;
  }
  kStep->EndStepLogic();
  ++m_iCurrentRunningStepIndex;
  if (m_iCurrentRunningStepIndex == static_cast<int>(m_kTutorialStepList.size())) return m_bComplete = true;
  if (m_kTutorialStepList[m_iCurrentRunningStepIndex]->StartStepLogic()) return false;
  Fail("Tutorial Fail ");
  return true;
}
