/*
 * Keeps the tokens and callbacks that the login platforms share. A subclass calls SignIn here
 * first to store the callbacks, then does the real work and ends in _signedIn or _signInFailed.
 */
#include "online/sign_in/platform_base.h"

void SDK_PlatformBase::UnInit() {
  SDK_Base::UnInit();
  _reset();
  m_bInit = false;
}

void SDK_PlatformBase::SignIn(CompleteCallback kCompleteCallback, FailureCallback kFailureCallback) {
  m_kSignInCompleteCallback = std::move(kCompleteCallback);
  m_kSignInFailureCallback = std::move(kFailureCallback);
}

void SDK_PlatformBase::SignOut() {
  m_eCurSDKPlatform = SDK_Define::SPT_NONE;
  m_kToken.clear();
  m_kTokenSecret.clear();
}

void SDK_PlatformBase::_reset() {
  // Named with its class so that no override runs: Init and UnInit forget the tokens without
  // signing out of a service.
  SDK_PlatformBase::SignOut();
  m_kSignInCompleteCallback = nullptr;
  m_kSignInFailureCallback = nullptr;
}

// The callbacks may sign in again, and so replace themselves.
void SDK_PlatformBase::_signedIn() {
  if (const CompleteCallback kCallback = m_kSignInCompleteCallback) kCallback(m_kToken, m_kTokenSecret);
}

void SDK_PlatformBase::_signInFailed() {
  if (const FailureCallback kCallback = m_kSignInFailureCallback) kCallback();
}
