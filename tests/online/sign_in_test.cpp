// The login platforms: who may play, what is remembered of it, and what must never reach the log.
#include "core/debug/debug.h"
#include "harness/recorded_services.h"
#include "harness/test_run.h"
#include "online/sign_in/platform_facebook.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/system/settings.h"
#include "platform/picture/texture.h"

#include <gmock/gmock.h>

namespace {

using namespace SDK_Define;
using testing::ElementsAre;
using testing::MatchesRegex;

// The platforms' manager with recorders in place of the games service and the social network. Ask
// starts a sign-in, the recorders answer when the test says so, and the result is read from
// outcome and token.
class SignIn : public testing::Test {
protected:
  SignIn() {
    GS_Debug::EnableLog(true);
    // The recorders were put in place by the member initialisers, which run before this body, so
    // Init already works with them.
    manager.Init();
  }
  void Ask(SDKPlatform ePlatform) {
    // Cleared on each request, so an empty outcome afterwards means that neither callback has been
    // called yet. The token is not cleared and may stem from an earlier sign-in.
    outcome.clear();
    manager.SignIn(
      ePlatform,
      [this](const std::string& kToken, const std::string&) {
        outcome = "signed in";
        token = kToken;
      },
      [this] { outcome = "failed"; });
  }
  // Anything secret in the log or in the plain settings is a fault.
  void ExpectSecretsKept(const std::string& kSecret) { EXPECT_EQ(run.logged(kSecret), 0); }

  TestRun run;
  RecordedGamesSignIn& games = Replace<RecordedGamesSignIn>(OutsideServices::Instance().m_kGamesSignIn);
  RecordedSocialNetwork& network = Replace<RecordedSocialNetwork>(OutsideServices::Instance().m_kSocialNetwork);
  SDK_PlatformManager& manager = *SDK_PlatformManager::Instance();
  std::string outcome, token;
};

TEST_F(SignIn, EachVisitorIsANewOne) {
  EXPECT_EQ(manager.LastLoginPlatform(), -1);
  EXPECT_EQ(manager.GetCurrentPlatformUserName(), "");
  Ask(SPT_VISITOR);
  EXPECT_EQ(outcome, "signed in");
  EXPECT_EQ(manager.LastLoginPlatform(), SPT_VISITOR);
  const std::string kFirst = manager.GetCurrentPlatformUserID();
  EXPECT_THAT(kFirst, MatchesRegex("[0-9a-f]{32}"));
  EXPECT_EQ(manager.GetCurrentPlatformUserName(), "VisitorUser" + kFirst);

  Ask(SPT_VISITOR);  // who is signed in already is refused without an answer
  EXPECT_EQ(outcome, "");
  EXPECT_EQ(run.logged("This SDK platform is already sign in.sdk platform:SPT_VISITOR"), 1);

  manager.SignOut();
  // The number is kept as it was given: the sign-in behaves like a visitor's and gets a fresh ID,
  // yet the last platform is remembered as 7.
  Ask(static_cast<SDKPlatform>(7));  // an unknown platform is the visitor's
  EXPECT_EQ(outcome, "signed in");
  EXPECT_NE(manager.GetCurrentPlatformUserID(), kFirst);
  EXPECT_EQ(manager.LastLoginPlatform(), 7);
}

// Neither callback runs, and no platform becomes the current one. The second request is therefore
// not turned away as a repeated sign-in.
TEST_F(SignIn, PlatformsThatAreNotOfferedAnswerNothing) {
  for (const SDKPlatform ePlatform : {SPT_TWITTER, SPT_GAME_CENTER}) {
    Ask(ePlatform);
    EXPECT_EQ(outcome, "");
    EXPECT_EQ(manager.CurrentSDKPlatform(), SPT_NONE);
  }
}

TEST_F(SignIn, TheGamesServiceAnswersLater) {
  games.token = "secret-id";
  Ask(SPT_GOOGLE_PLAY);
  // The request alone decides nothing; the callback waits for the service's answer.
  EXPECT_EQ(outcome, "");
  games.answer(true, "");
  EXPECT_EQ(outcome, "signed in");
  EXPECT_EQ(token, "secret-id");
  EXPECT_EQ(manager.GetCurrentPlatformUserName(), "Ada");
  EXPECT_THAT(games.calls, ElementsAre("init", "activate", "authenticate", "pop-ups"));
  EXPECT_EQ(platform::credentials().get("GOOGLE_PLAY_SDK_ID_TOKEN"), "secret-id");

  // Another platform may be asked for without signing out first. The return to the games service
  // then succeeds inside the call, and the number of recorded calls stays at 4, so the service was
  // not asked again.
  Ask(SPT_VISITOR);  // back at once, without the service
  Ask(SPT_GOOGLE_PLAY);
  EXPECT_EQ(outcome, "signed in");
  EXPECT_EQ(games.calls.size(), 4u);

  games.authenticated = true;
  // Signing out must reach the service and also delete the stored token, or the next sign-in could
  // go on using it.
  manager.SignOut();
  EXPECT_EQ(games.calls.back(), "sign out");
  EXPECT_FALSE(platform::credentials().get("GOOGLE_PLAY_SDK_ID_TOKEN"));
  ExpectSecretsKept("secret-id");
}

TEST_F(SignIn, WithoutANewTokenTheStoredOneServes) {
  platform::credentials().set("GOOGLE_PLAY_SDK_ID_TOKEN", "secret-old");
  Ask(SPT_GOOGLE_PLAY);
  // The service reports success, but the test has given it no token, so the one stored under the
  // same name is handed to the caller.
  games.answer(true, "");
  EXPECT_EQ(token, "secret-old");
  ExpectSecretsKept("secret-old");
}

TEST_F(SignIn, ARefusalReachesWhoeverAsked) {
  Ask(SPT_GOOGLE_PLAY);
  games.answer(false, "no account");
  EXPECT_EQ(outcome, "failed");
  EXPECT_EQ(run.logged("Google Play SDK authenticate failure.Error:no account"), 1);
  // A refused sign-in leaves no trace: there is no current platform, and the last one is still -1
  // as on a first start.
  EXPECT_EQ(manager.CurrentSDKPlatform(), SPT_NONE);
  EXPECT_EQ(manager.LastLoginPlatform(), -1);

  Ask(SPT_FACEBOOK);  // its service never started
  EXPECT_EQ(outcome, "failed");
}

TEST_F(SignIn, AnswersAfterTheEndAreNotHeard) {
  Ask(SPT_GOOGLE_PLAY);
  // The end comes between question and answer. The service still holds its callback and calls it,
  // but the one who asked must not be reached any more.
  manager.UnInit();
  games.answer(true, "");
  EXPECT_EQ(outcome, "");
}

TEST_F(SignIn, TheSocialNetworkTellsTheNameAfterTheSignIn) {
  network.initialized = true;
  // Reports that the network's service has started. It has to come before the request, which would
  // otherwise fail at once.
  network.completed();
  Ask(SPT_FACEBOOK);
  network.loggedIn = true;
  // The answers follow the order of the requests: 0 is the login, 1 the name and 2 the picture.
  // The sign-in is complete after the first, and the other two only fill in details.
  network.answers[0]({});
  EXPECT_EQ(outcome, "signed in");
  EXPECT_EQ(manager.GetCurrentPlatformUserID(), "f9");
  EXPECT_THAT(network.calls, ElementsAre("activate", "app link", "log in public_profile email user_friends",
                                         "get /me?fields=id,first_name,last_name",
                                         "get /me/picture?type=square&height=128&width=128"));
  // The ID from this reply replaces the "f9" known since the login, and the user name is first and
  // last name joined without a space.
  network.answers[1]({.m_kResult = TextMap{{"id", "f10"}, {"first_name", "Ada"}, {"last_name", "Byron"}}});
  EXPECT_EQ(manager.GetCurrentPlatformUserID(), "f10");
  EXPECT_EQ(manager.GetCurrentPlatformUserName(), "AdaByron");
  const auto kFace = platform::Texture::make(1, 1);
  network.answers[2]({.m_kPicture = kFace});
  EXPECT_EQ(manager.GetCurrentPlatformUserHeadTexture(), kFace);
  // Shows that the log was being written during the photo request, so the absence of the token and
  // the surname below means something.
  EXPECT_EQ(run.logged("Request Facebook user photo:"), 1);
  ExpectSecretsKept("secret-token");
  ExpectSecretsKept("Byron");
}

TEST_F(SignIn, LinksAreSharedOnlyWithTheNetwork) {
  std::string shared;
  const auto Share = [&] {
    manager.ShareLinkFacebook("Title", "Text", [&] { shared += "shared "; }, [&] { shared += "failed "; });
  };
  // Without the service the attempt is only logged. The final text has two entries for three
  // calls, so this one ran neither callback.
  Share();
  EXPECT_EQ(run.logged("Share Link Error:Facebook SDK is not Initialized."), 1);
  network.initialized = true;
  Share();
  Share();
  EXPECT_EQ(network.calls.back(), "share |Title|Text|");
  network.answers[0]({});
  network.answers[1]({.m_bCancelled = true});
  EXPECT_EQ(shared, "shared failed ");
}

TEST(LocalServices, OnlyTheVisitorGetsIn) {
  // Here no service is replaced by a recorder, so the manager works with those the run provides.
  TestRun run;
  SDK_PlatformManager& manager = *SDK_PlatformManager::Instance();
  manager.Init();
  std::string outcome;
  // The same manager is asked three times in a row without signing out: a refusal must not stand
  // in the way of the next platform. The frames give an answer time to arrive.
  for (const SDKPlatform ePlatform : {SPT_GOOGLE_PLAY, SPT_FACEBOOK, SPT_VISITOR}) {
    manager.SignIn(
      ePlatform, [&](const std::string&, const std::string&) { outcome += "in "; }, [&] { outcome += "refused "; });
    run.frames(2);
  }
  EXPECT_EQ(outcome, "refused refused in ");
}

}  // namespace
