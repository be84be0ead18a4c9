/*
 * Keeps waiting messages in one first-in, first-out queue per channel. PushMessage and PopMessage
 * both find the queue through _findMessageList, so a type enters and leaves by the same channel.
 * The confirm callback is only stored here and handed out with the popped entry.
 */
#include "playerdata/messages/message_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

PLATFORM_CLASS(LC_MessageManager)
PLATFORM_ENUM(LC_MessageManager::MessageType)

LC_MessageManager* LC_MessageManager::Instance() { return TheManager<LC_MessageManager>(); }

void LC_MessageManager::Init() {
  for (MessageList& kList : m_kMessageMap) kList.clear();
}

void LC_MessageManager::PushMessage(MessageType eMessageType, std::string kMessageContent,
                                    ContentVector kMessageAppendContent, MessageConfirm kCallBackConfirm) {
  MessageList* kList = _findMessageList(eMessageType);
  if (!kList) return;
  // Type, text and appended content must all match, so the same text can wait once as a warning
  // and once as an error. The callback is not compared: a dropped duplicate's callback is dropped
  // with it.
  const bool bWaits = std::any_of(kList->begin(), kList->end(), [&](const auto& kEntry) {
    return kEntry->m_eMessageType == eMessageType && kEntry->m_kMessageContent == kMessageContent &&
           UT_Helper::IsEqual(kEntry->m_kMessageAppendContent, kMessageAppendContent);
  });
  if (bWaits) return;
  kList->push_back(std::make_shared<MessageEntry>(MessageEntry{
    eMessageType, std::move(kMessageContent), std::move(kMessageAppendContent), std::move(kCallBackConfirm)}));
}

std::shared_ptr<LC_MessageManager::MessageEntry> LC_MessageManager::PopMessage(MessageType eMessageType) {
  MessageList* kList = _findMessageList(eMessageType);
  if (!kList || kList->empty()) return nullptr;
  // The entry is moved out first, because pop_front destroys the slot it sits in.
  auto kOldest = std::move(kList->front());
  kList->pop_front();
  return kOldest;
}

// Gives null for a value outside the enum, which both callers treat as nothing to do.
LC_MessageManager::MessageList* LC_MessageManager::_findMessageList(MessageType eMessageType) {
  switch (eMessageType) {
    // Channel numbers start at 1, so slot 0 of the array stays unused.
    case MT_INFO: return &m_kMessageMap[MCT_INFO];
    case MT_WARNING:
    case MT_ERROR: return &m_kMessageMap[MCT_SYSTEM];
    case MT_DIALOG: return &m_kMessageMap[MCT_DIALOG];
    case MT_IMPORTANT_REWARD: return &m_kMessageMap[MCT_IMPORTANT_REWARD];
    case MT_ACHIVEMENT: return &m_kMessageMap[MCT_ACHIVEMENT];
  }
  GS_Debug::LogError("Can't find Message List ", static_cast<int>(eMessageType));
  return nullptr;
}
