// The stand-ins for the outside services: no account but the visitor's, reports that are accepted and go nowhere, and a
// film of the game's own in place of the rewarded videos.
#include "online/services/outside_services.h"

#include "core/device/performance_manager.h"
#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/background.h"
#include "platform/ground/system/device.h"
#include "platform/ground/system/files.h"
#include "platform/widgets/movie.h"
#include "presentation/audio/audio_manager.h"

namespace {

// Answers that come in a later frame wait here.
class LocalServiceHost : public platform::Component {
  BOOST_DESCRIBE_CLASS(LocalServiceHost, (platform::Component), (), (), ())
};
PLATFORM_CLASS(LocalServiceHost)

LocalServiceHost& Host() {
  if (auto* kHost = FindManager<LocalServiceHost>()) return *kHost;
  return platform::makeObject("LocalServices").add<LocalServiceHost>();
}

// None of its callbacks is ever called, not even the one that Init gets. Callers have to go by
// IsInitialized and IsLoggedIn instead of waiting for an answer.
class NoSocialNetwork : public SocialNetwork {
  void Init(std::function<void()>, std::function<void(bool)>) override {}
  bool IsInitialized() const override { return false; }
  bool IsLoggedIn() const override { return false; }
  void ActivateApp() override {}
  void GetAppLink(std::function<void(const AppLink&)>) override {}
  void LogInWithReadPermissions(const std::vector<std::string>&, AnswerCallback) override {}
  AccessToken CurrentAccessToken() const override { return {}; }
  void Get(const std::string&, AnswerCallback) override {}
  void Post(const std::string&, const Upload&, AnswerCallback) override {}
  void LogOut() override {}
  void ShareLink(const std::string&, const std::string&, const std::string&, const std::string&,
                 AnswerCallback) override {}
  void FeedShare(const Story&, AnswerCallback) override {}
};

// Unlike the social network, this one does answer an attempt to sign in, with a refusal, so a
// caller that waits for the result can go on.
class NoGamesSignIn : public GamesSignIn {
  using Callback = std::function<void(bool, const std::string&)>;
  // Static and with the callback by value, so the waiting routine needs nothing of the sign-in
  // object.
  static platform::Routine Refuse(Callback kCallback) {
    // Keeps the refusal from arriving while Authenticate is still running, since answers are
    // promised for a later frame.
    co_await platform::nextFrame();
    kCallback(false, "not available on this system");
  }
  bool IsAvailable() const override { return false; }
  void Init(const Configuration&) override {}
  void EnableDebugLog(bool) override {}
  void Activate() override {}
  void Authenticate(Callback kCallback) override { platform::start(Host(), Refuse(std::move(kCallback))); }
  bool IsAuthenticated() const override { return false; }
  std::string UserID() const override { return {}; }
  std::string UserName() const override { return {}; }
  std::string IdToken() const override { return {}; }
  void PlacePopupsAtTop() override {}
  void SignOut() override {}
};

class SilentProductAnalytics : public ProductAnalytics {
  // The empty return says that the check has begun; the status follows separately through the
  // callback.
  std::string CheckDependencies(std::function<void(const std::string&)> kCallback) override {
    // The callback runs on the background thread, so it must not touch what belongs to the main
    // thread. It is moved into the task because it has to outlive this call.
    platform::inBackground([kCallback = std::move(kCallback)] { kCallback(AVAILABLE); });
    return {};
  }
  // The handle is opaque, and the char only makes it non-null. Each call gives a new one, so two
  // handles never compare equal while both are held.
  App DefaultApp() override { return std::make_shared<char>(); }
  std::string AppOpenEvent() const override { return "app_open"; }
  void LogEvent(const std::string&, const std::vector<Parameter>&) override {}
};

class SilentAttribution : public InstallAttribution {
  void SetDevKey(const std::string&) override {}
  void SetDebug(bool) override {}
  void SetAppID(const std::string&) override {}
  void SetCollectIMEI(bool) override {}
  void Start(const std::string&, const std::string&) override {}
  void TrackEvent(const std::string&, const std::string&) override {}
  void TrackRichEvent(const std::string&, const TextMap&) override {}
};

// Events and account details are dropped; only the device id is a real value, taken from the
// platform.
class SilentGameAnalytics : public GameAnalytics {
  class SilentAccount : public Account {
    void SetName(const std::string&) override {}
    void SetType(AccountType) override {}
    void SetLevel(int) override {}
  };
  void Start(const std::string&, const std::string&) override {}
  std::string DeviceID() const override { return platform::device().facts().id; }
  // Gives a new object at each call, also for the same id, and never null, so callers can set
  // name, type and level without asking first.
  std::shared_ptr<Account> OpenAccount(const std::string&) override { return std::make_shared<SilentAccount>(); }
  void OnEvent(const std::string&, const EventValues&) override {}
  void End() override {}
};

// IsEnabled is what tells callers that there is nothing here. ShowLogin never calls back, and the
// inherited handlers are never called from this class.
class NoCommunity : public CommunityService {
  bool IsEnabled() const override { return false; }
  void SetLanguage(const std::string&, const std::string&) override {}
  void Show() override {}
  void Dismiss() override {}
  bool IsLoggedIn() const override { return false; }
  void ShowLogin(bool, std::function<void(const User*, const Error*)>) override {}
  void LogOut() override {}
  void ShareImage(const std::string&, const std::string&, const std::string&) override {}
  void ShareVideo(const std::string&, const std::string&, const std::string&) override {}
};

// Shows the game's own short film. A reward is only earned by seeing it to its end.
class HouseVideo : public RewardedVideo {
  static constexpr const char* FILM = "HouseFilm.mp4";
  bool IsSupported() const override { return true; }
  bool IsInitialized() const override { return m_bInit; }
  bool IsShowing() const override { return m_bShowing; }
  void Init(const std::string&, bool) override { m_bInit = true; }
  // The placement is ignored, as there is only one film. The file is looked for at each call, so a
  // package without it is never ready, even after Init.
  bool IsReady(const std::optional<std::string>&) const override {
    return m_bInit && !m_bShowing && platform::fileExists(platform::packageFolder() + "/" + FILM);
  }
  void Show(const std::optional<std::string>&, std::function<void(Result)> kCallback) override {
    // The routine runs on the host but keeps a reference to this object, which therefore has to
    // live until the film is over.
    platform::start(Host(), Play(*this, std::move(kCallback)));
  }

  // Holds until the film ends, in whatever way. It has music of its own, so the game's is silent meanwhile.
  class Showing {
  public:
    explicit Showing(HouseVideo& kVideo) : m_kVideo(kVideo) {
      m_kVideo.m_bShowing = true;
      SetMusicVolume(0);
    }
    // A copy would run the destructor a second time and bring the music back while the film still
    // plays.
    Showing(const Showing&) = delete;
    // As a destructor it also runs when the routine is destroyed in the middle of the film, so
    // neither the flag nor the silence is left behind.
    ~Showing() {
      m_kVideo.m_bShowing = false;
      // Computes the volume from the present setting instead of restoring a remembered one, so a
      // change made during the film holds. A setting of 7 gives 0.7.
      SetMusicVolume(static_cast<float>(UT_PerformanceManager::Instance()->CurrentAudioVolumn()) * 0.1f);
    }

  private:
    static void SetMusicVolume(float fVolume) {
      AD_AudioManager::Instance()->SetVolumeByChannel(AD_AudioManager::ACT_BGM, fVolume);
    }
    HouseVideo& m_kVideo;
  };

  static platform::Routine Play(HouseVideo& kVideo, std::function<void(Result)> kCallback) {
    // Lives in the routine's own frame, so the pointer given to playMovie stays valid while the
    // routine is suspended.
    platform::MovieEnd eEnd{};
    {
      // The inner block ends before the callback is called. By then IsShowing is false and the
      // music volume is set again, so the callback may ask IsReady or show the next film.
      const Showing kShowing(kVideo);
      // Even a film that fails at once is thus reported in a later frame, not from inside Show.
      co_await platform::nextFrame();
      co_await platform::playMovie(FILM, UT_PerformanceManager::FilmVolume(), true, &eEnd);
    }
    // Only a film played to its end gives FINISHED. Skipping gives SKIPPED, and whatever else
    // playMovie reports counts as FAILED.
    kCallback(eEnd == platform::MovieEnd::Played ? FINISHED : eEnd == platform::MovieEnd::Skipped ? SKIPPED : FAILED);
  }
  bool m_bInit = false, m_bShowing = false;
};

}  // namespace

OutsideServices::OutsideServices()
  : m_kSocialNetwork(std::make_unique<NoSocialNetwork>()),
    m_kGamesSignIn(std::make_unique<NoGamesSignIn>()),
    m_kProductAnalytics(std::make_unique<SilentProductAnalytics>()),
    m_kInstallAttribution(std::make_unique<SilentAttribution>()),
    m_kGameAnalytics(std::make_unique<SilentGameAnalytics>()),
    m_kCommunity(std::make_unique<NoCommunity>()),
    m_kRewardedVideo(std::make_unique<HouseVideo>()) {}

OutsideServices& OutsideServices::Instance() { return *TheManager<OutsideServices>(); }
