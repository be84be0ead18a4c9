#include "tools/console/console_screen.h"

#include "battle/units/fog/fog_of_war.h"
#include "core/device/game_status_manager.h"
#include "core/main/game_main.h"
#include "core/shared/game_event.h"
#include "core/shared/time_manager.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"
#include "tools/common/tool_widgets.h"
#include "tools/console/console_helper.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Console)
PLATFORM_CLASS(UI_Com_Console_ChatEntry)

namespace {

constexpr size_t MOST_ENTRIES = 15;
constexpr float MOST_TEXT_HEIGHT = 3000;
constexpr float COLLAPSED_X = -435;
constexpr float SLIDE_SECONDS = 0.5f, FPS_SECONDS = 1;
constexpr Vec3 CHAT_TEXT_PLACE{12, -26, 0};

std::string Colored(const std::string& kMessage, const std::string& kTrace, LogKind eKind) {
  if (eKind == LogKind::information) return kMessage;
  if (eKind == LogKind::warning) return "<color=yellow>" + kMessage + "</color>";
  return "<color=red>" + kMessage + "</color>\n" + kTrace;
}

void TellScene(LC_GameEvent::GameEventType eType) { LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(eType)); }

}  // namespace

void UI_Sys_Console::OnLoad() {
  UI_Base::OnLoad();
  const GameMain* kGame = GameMain::Instance();
  if (kGame && kGame->m_bDebugVersion)
    m_kLogReceiver = addLogReceiver([kSelf = Ref<UI_Sys_Console>(this)](const auto&... kLine) {
      if (kSelf) kSelf->_logCallBask(kLine...);
    });
}

void UI_Sys_Console::OnUnLoad() {
  UI_Base::OnUnLoad();
  m_kLogReceiver.reset();
}

void UI_Sys_Console::OnShow() {
  UI_Base::OnShow();
  _refreshFPS();
  _collapseUI();
}

void UI_Sys_Console::frame() {
  const Input& kInput = single<Input>();
  if (kInput.pressed(Key::Return) || kInput.pressed(Key::Enter)) OnBtn_Submit();
  if (UT_TimeManager::ProcessTime() > m_fLastUpdateTime + FPS_SECONDS) _refreshFPS();
}

void UI_Sys_Console::_refreshFPS() {
  m_kFPS->text = "FPS:" + toText(UT_GameStatusManager::Instance()->CurrentFPS());
  m_fLastUpdateTime = UT_TimeManager::ProcessTime();
}

// ---- The log

void UI_Sys_Console::_logCallBask(const std::string& kCondition, const std::string& kStackTrace, LogKind eType) {
  std::string kEntry = Colored(kCondition, kStackTrace, eType);
  if (UT_TimeManager::Instance()) kEntry = "[" + FormatSeconds(UT_TimeManager::ProcessTime()) + "]:" + kEntry;
  m_kLogStringList.push_back(std::move(kEntry));
  if (m_kLogStringList.size() > MOST_ENTRIES) m_kLogStringList.pop_front();
  if (IsVisible()) _refreshUI();
}

void UI_Sys_Console::_refreshUI() {
  Label& kText = *m_kConsoleTxt;
  kText.text.clear();
  for (auto kEntry = m_kLogStringList.rbegin(); kEntry != m_kLogStringList.rend(); ++kEntry) {
    kText.text += *kEntry + "\n";
    if (kText.preferredHeight() >= MOST_TEXT_HEIGHT) break;
  }

  const float fHeight = kText.preferredHeight();
  WidgetRect& kRect = *rectOf(kText.object());
  kRect.extent = {0, fHeight};
  kRect.place = {0, fHeight, 0};
  m_kLogPage->extent.y = fHeight;
}

// ---- Sliding

void UI_Sys_Console::OnBtn_Switch() {
  if (m_bIsExpand) _collapseUI();
  else _expandUI();
}

void UI_Sys_Console::_collapseUI() { _slide(/*bExpand=*/false, COLLAPSED_X, Ease::InBounce); }
void UI_Sys_Console::_expandUI() { _slide(/*bExpand=*/true, 0, Ease::OutBounce); }

void UI_Sys_Console::_slide(bool bExpand, float fToX, Ease eEase) {
  m_bIsExpand = bExpand;
  UI_Helper::SetActive(m_kBtn_Mask, bExpand);
  UI_Helper::SetActive(m_kContent, bExpand);
  killMotions(m_kUINode->object());
  placeTo(*m_kUINode, {fToX, 0}, SLIDE_SECONDS).ease(eEase);
}

// ---- Buttons

void UI_Sys_Console::OnBtn_Submit() {
  if (!m_kInputField->text.empty()) LC_ConsoleHelper::SendConsoleCommand(m_kInputField->text);
}

void UI_Sys_Console::OnBtn_Clean() {
  m_kLogStringList.clear();
  _refreshUI();
}

void UI_Sys_Console::OnBtn_Debug_Win() { TellScene(LC_GameEvent::ET_FIGHT_DEBUG_WIN); }
void UI_Sys_Console::OnBtn_Debug_Lose() { TellScene(LC_GameEvent::ET_FIGHT_GIVEUP); }
void UI_Sys_Console::OnBtn_Debug_CloseFOW() { FogOfWar::CloseFogOfWar(); }

void UI_Sys_Console::OnBtn_HideAllUI() {
  if (!GameMain::Instance()->GameInit()) return;  // the screens read tables and records
  bHide = !bHide;
  if (bHide) UI_Manager::Instance()->HideAllUISystem(/*bUnLoad=*/false);
  else UI_Manager::Instance()->ShowAllUI();
}

// ---- The chat row

void UI_Com_Console_ChatEntry::Init(const std::string& kText) {
  m_kLabel_ChatText->text = kText;
  m_kRectTransform_Text = rectOf(m_kLabel_ChatText->object());
}

void UI_Com_Console_ChatEntry::frame() {
  m_kCom_Fitter->Fitter();
  if (m_kRectTransform_Text) m_kRectTransform_Text->place = CHAT_TEXT_PLACE;
}
