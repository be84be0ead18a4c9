// Messages to the player wait here, by channel, until the message screen has room for them. An equal message that
// still waits is not queued twice. Warnings and errors share a channel: popping either gives the older of the two.
#pragma once

#include "core/shared/contents.h"
#include "platform/ground/description/description.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>

class LC_MessageManager {
public:
  enum MessageType : int { MT_INFO, MT_WARNING, MT_ERROR, MT_DIALOG, MT_IMPORTANT_REWARD, MT_ACHIVEMENT };
  BOOST_DESCRIBE_NESTED_ENUM(MessageType, MT_INFO, MT_WARNING, MT_ERROR, MT_DIALOG, MT_IMPORTANT_REWARD, MT_ACHIVEMENT)
  enum MessageChannleType : int { MCT_INFO = 1, MCT_SYSTEM, MCT_DIALOG, MCT_IMPORTANT_REWARD, MCT_ACHIVEMENT };

  using MessageConfirm = std::function<void()>;
  struct MessageEntry {
    MessageType m_eMessageType = MT_INFO;
    std::string m_kMessageContent;
    ContentVector m_kMessageAppendContent;      // shown with the text; may be none
    MessageConfirm m_kCallBack_MessageConfirm;  // may be none
  };

  static LC_MessageManager* Instance();
  void Init();
  void PushMessage(MessageType eMessageType, std::string kMessageContent, ContentVector kMessageAppendContent = nullptr,
                   MessageConfirm kCallBackConfirm = nullptr);
  std::shared_ptr<MessageEntry> PopMessage(MessageType eMessageType);  // the oldest of the type's channel, or none

private:
  using MessageList = std::deque<std::shared_ptr<MessageEntry>>;
  MessageList* _findMessageList(MessageType eMessageType);
  MessageList m_kMessageMap[MCT_ACHIVEMENT + 1];

  BOOST_DESCRIBE_CLASS(LC_MessageManager, (), (Instance, PushMessage), (), ())
};
