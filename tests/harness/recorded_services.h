// Outside services for tests. They write down what the game asks of them, and answer when the test says so.
#pragma once

#include "online/services/outside_services.h"

using Calls = std::vector<std::string>;

// Text is tried first, then a fraction, and what is left is a whole number. A fraction gets six
// decimals from std::to_string, so 0.5 reads "0.500000" while the whole number 3 reads "3"; an
// expected text has to be written that way.
inline std::string Text(const std::variant<std::string, int64_t, double>& kValue) {
  if (const auto* kText = std::get_if<std::string>(&kValue)) return *kText;
  if (const auto* kPart = std::get_if<double>(&kValue)) return std::to_string(*kPart);
  return std::to_string(std::get<int64_t>(kValue));
}

// Each event becomes one line of text, with its parameters in the order in which they were handed
// over: "level_up level=3 hero=Ada". Nothing answers by itself: once the game has called
// CheckDependencies(), the test calls answer with the status that the game is to see.
struct RecordedAnalytics : ProductAnalytics {
  Calls events;
  std::function<void(const std::string&)> answer;  // of the check for dependencies
  std::string CheckDependencies(std::function<void(const std::string&)> kCallback) override {
    answer = std::move(kCallback);
    return {};
  }
  App DefaultApp() override { return std::make_shared<char>(); }
  std::string AppOpenEvent() const override { return "own app open"; }
  void LogEvent(const std::string& kEventName, const std::vector<Parameter>& kParameters) override {
    std::string kText = kEventName;
    for (const Parameter& kParameter : kParameters) kText += " " + kParameter.m_kName + "=" + Text(kParameter.m_kValue);
    events.push_back(kText);
  }
};

struct RecordedAttribution : InstallAttribution {
  Calls calls, events;
  void SetDevKey(const std::string& kKey) override { calls.push_back("key " + kKey); }
  void SetDebug(bool bDebug) override { calls.push_back(bDebug ? "debug" : "no debug"); }
  void SetAppID(const std::string& kAppID) override { calls.push_back("app " + kAppID); }
  void SetCollectIMEI(bool bCollect) override { calls.push_back(bCollect ? "IMEI" : "no IMEI"); }
  void Start(const std::string& kKey, const std::string& kObject) override {
    calls.push_back("start " + kKey + " " + kObject);
  }
  // Name and value are joined without a gap: "buy" with "5" is kept as "buy5".
  void TrackEvent(const std::string& kName, const std::string& kValue) override { events.push_back(kName + kValue); }
  void TrackRichEvent(const std::string& kEventName, const TextMap& kValues) override {
    std::string kText = kEventName;
    for (const auto& [kName, kValue] : kValues) kText += " " + kName + "=" + kValue;
    events.push_back(kText);
  }
};

// The service and the accounts it opens write into one list, which shows the order of calls across
// both.
struct RecordedGameAnalytics : GameAnalytics {
  struct RecordedAccount : Account {
    explicit RecordedAccount(Calls& kCalls) : calls(kCalls) {}
    void SetName(const std::string& kName) override { calls.push_back("name " + kName); }
    void SetType(AccountType eType) override { calls.push_back("type " + std::to_string(eType)); }
    void SetLevel(int iLevel) override { calls.push_back("level " + std::to_string(iLevel)); }
    // Belongs to the service that opened the account, so the account must not be used after that
    // service is gone.
    Calls& calls;
  };
  Calls calls;
  // One entry for each OnEvent(), in the order of the event names in calls but not at the same
  // indexes, as calls also holds starts, accounts and ends.
  std::vector<EventValues> values;
  void Start(const std::string& kAppID, const std::string& kChannel) override {
    calls.push_back("start " + kAppID + " " + kChannel);
  }
  std::string DeviceID() const override { return "device"; }
  std::shared_ptr<Account> OpenAccount(const std::string& kID) override {
    calls.push_back("account " + kID);
    return std::make_shared<RecordedAccount>(calls);
  }
  void OnEvent(const std::string& kEventName, const EventValues& kValues) override {
    calls.push_back(kEventName);
    values.push_back(kValues);
  }
  void End() override { calls.push_back("end"); }
};

// The test sets token and authenticated itself, because Authenticate() only keeps the callback.
// For a successful sign-in it sets both first and then calls answer, so that the game finds the
// new state from inside its callback.
struct RecordedGamesSignIn : GamesSignIn {
  Calls calls;
  std::string token;
  bool authenticated = false;
  std::function<void(bool, const std::string&)> answer;
  bool IsAvailable() const override { return true; }
  void Init(const Configuration&) override { calls.push_back("init"); }
  void EnableDebugLog(bool) override { calls.push_back("debug log"); }
  void Activate() override { calls.push_back("activate"); }
  void Authenticate(std::function<void(bool, const std::string&)> kCallback) override {
    calls.push_back("authenticate");
    answer = std::move(kCallback);
  }
  bool IsAuthenticated() const override { return authenticated; }
  std::string UserID() const override { return "g7"; }
  std::string UserName() const override { return "Ada"; }
  std::string IdToken() const override { return token; }
  void PlacePopupsAtTop() override { calls.push_back("pop-ups"); }
  void SignOut() override { calls.push_back("sign out"); }
};

// Init() keeps only the completion callback and leaves initialized as it is; the test sets the
// flag and then calls completed. Requests that can be answered go through Ask(), the others only
// leave their line in calls.
struct RecordedSocialNetwork : SocialNetwork {
  Calls calls;
  bool initialized = false, loggedIn = false;
  std::function<void()> completed;
  std::vector<AnswerCallback> answers;  // in the order of the requests
  void Init(std::function<void()> kCompleted, std::function<void(bool)>) override { completed = kCompleted; }
  bool IsInitialized() const override { return initialized; }
  bool IsLoggedIn() const override { return loggedIn; }
  void ActivateApp() override { calls.push_back("activate"); }
  void GetAppLink(std::function<void(const AppLink&)>) override { calls.push_back("app link"); }
  void LogInWithReadPermissions(const std::vector<std::string>& kPermissions, AnswerCallback kCallback) override {
    std::string kText = "log in";
    for (const std::string& kPermission : kPermissions) kText += " " + kPermission;
    Ask(kText, kCallback);
  }
  AccessToken CurrentAccessToken() const override { return {"secret-token", "f9"}; }
  void Get(const std::string& kPath, AnswerCallback kCallback) override { Ask("get " + kPath, kCallback); }
  void Post(const std::string& kPath, const Upload& kUpload, AnswerCallback kCallback) override {
    Ask("post " + kPath + " " + kUpload.m_kMessage, kCallback);
  }
  void LogOut() override { calls.push_back("log out"); }
  void ShareLink(const std::string& kURL, const std::string& kTitle, const std::string& kDescript,
                 const std::string& kPhotoURL, AnswerCallback kCallback) override {
    Ask("share " + kURL + "|" + kTitle + "|" + kDescript + "|" + kPhotoURL, kCallback);
  }
  void FeedShare(const Story& kStory, AnswerCallback kCallback) override {
    Ask("story " + kStory.m_kLinkName, kCallback);
  }
  // Lines without an answer stand in calls too, so the two lists do not share indexes: after
  // "activate", "log in email" and "get me", the callback for "get me" is answers[1] but its text
  // is calls[2].
  void Ask(const std::string& kCall, AnswerCallback kCallback) {
    calls.push_back(kCall);
    answers.push_back(std::move(kCallback));
  }
};

// Only the login view waits for the test, which calls answer with a user or an error. The flag
// loggedIn does not follow from that answer and has to be set separately.
struct RecordedCommunity : CommunityService {
  Calls calls;
  bool loggedIn = false;
  std::function<void(const User*, const Error*)> answer;
  bool IsEnabled() const override { return true; }
  void SetLanguage(const std::string& kCode, const std::string&) override { calls.push_back("language " + kCode); }
  void Show() override { calls.push_back("show"); }
  void Dismiss() override { calls.push_back("dismiss"); }
  bool IsLoggedIn() const override { return loggedIn; }
  void ShowLogin(bool, std::function<void(const User*, const Error*)> kCallback) override {
    calls.push_back("login view");
    answer = std::move(kCallback);
  }
  void LogOut() override { calls.push_back("log out"); }
  void ShareImage(const std::string& kPath, const std::string&, const std::string&) override {
    calls.push_back("image " + kPath);
  }
  void ShareVideo(const std::string& kPath, const std::string&, const std::string&) override {
    calls.push_back("video " + kPath);
  }
};

// Each Show() adds a callback, and the test ends that video by calling it with a result. The flag
// ready only decides what IsReady() says; Show() does not look at it, so a show started while it
// is false is recorded too.
struct RecordedVideo : RewardedVideo {
  bool ready = true;
  std::vector<std::function<void(Result)>> shows;
  bool IsSupported() const override { return true; }
  bool IsInitialized() const override { return true; }
  bool IsShowing() const override { return false; }
  void Init(const std::string&, bool) override {}
  bool IsReady(const std::optional<std::string>&) const override { return ready; }
  void Show(const std::optional<std::string>&, std::function<void(Result)> kCallback) override {
    shows.push_back(std::move(kCallback));
  }
};

// Puts a recorded service in place of a stand-in.
template<class Recorded, class Service> Recorded& Replace(std::unique_ptr<Service>& kService) {
  auto kRecorded = std::make_unique<Recorded>();
  // Taken before the move, which leaves kRecorded null. The object itself stays where it is, so
  // the reference holds until kService is reset or replaced. The service that was there before is
  // destroyed.
  Recorded& kResult = *kRecorded;
  kService = std::move(kRecorded);
  return kResult;
}
