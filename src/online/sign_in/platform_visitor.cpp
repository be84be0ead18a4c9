/*
 * Signs in at once under a random id, with no service to ask, so the failure callback is never
 * used.
 */
#include "online/sign_in/platform_visitor.h"

#include "platform/ground/basics/random.h"

void SDK_Platform_Visitor::Init() {
  SDK_PlatformBase::Init();
  m_bInit = true;
}

void SDK_Platform_Visitor::SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) {
  SDK_PlatformBase::SignIn(std::move(kCompleteCallback), std::move(kFailureCallback));
  m_kPlatformUserID = platform::randomId();
  m_kPlatformUserName = "VisitorUser" + m_kPlatformUserID;
  // The id and name above are set first, so the callback can read them; the tokens it gets are
  // empty.
  _signedIn();
  m_bSignIn = true;
}

void SDK_Platform_Visitor::SignOut() {
  SDK_PlatformBase::SignOut();
  m_kPlatformUserName.clear();
  m_bSignIn = false;
}
