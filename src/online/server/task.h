// One request to a server, from its queueing to the handling of its reply.
#pragma once

#include "online/protocol/message_values.h"
#include "platform/ground/system/web.h"

struct NW_Task {
  std::string m_kNetAddress;  // also names the handler of the reply
  platform::WebForm m_kPostForm;
  std::shared_ptr<NW_DataForm> m_kPostCacheData{};  // all parameters, also those not sent; none of a login
  double m_fStartTime = 0;                          // of sending, in process time
  std::string m_kResponseError{};                   // empty: success
  std::shared_ptr<NW_DataForm> m_kResponseData{};   // empty unless it succeeded; a failed login has none

  void ReUse() {
    *this = {};
    m_kPostCacheData = std::make_shared<NW_DataForm>();
    m_kResponseData = std::make_shared<NW_DataForm>();
  }
};
