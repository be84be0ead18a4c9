// The outside services that the game can work with, each as the calls that the game needs of it. None of them exists on
// this system: local stand-ins answer in their place, honestly, and an installation or a test may put others there.
//
// Answers come on the main thread, in a later frame, and perhaps when whoever asked has been stopped already.
#pragma once

#include "platform/picture/texture.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

using TextMap = std::map<std::string, std::string>;

class SocialNetwork {
public:
  struct AppLink {
    std::string m_kError, m_kTargetUrl, m_kRef, m_kUrl;
  };
  struct AccessToken {
    std::string m_kText, m_kUserID;
  };
  struct Answer {
    bool m_bCancelled = false;
    std::string m_kError{};
    std::optional<TextMap> m_kResult{};
    platform::TextureRef m_kPicture{};
  };
  struct Upload {
    std::string m_kFileName, m_kMessage;
    std::vector<uint8_t> m_kImage;
  };
  struct Story {
    std::string m_kToID, m_kLink, m_kLinkName, m_kLinkCaption, m_kLinkDescript, m_kPicture, m_kMediaSource;
  };
  using AnswerCallback = std::function<void(const Answer&)>;

  virtual ~SocialNetwork() = default;
  virtual void Init(std::function<void()> kCompleted, std::function<void(bool bGameShown)> kHideGame) = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual void ActivateApp() = 0;
  virtual void GetAppLink(std::function<void(const AppLink&)> kCallback) = 0;
  virtual void LogInWithReadPermissions(const std::vector<std::string>& kPermissions, AnswerCallback kCallback) = 0;
  virtual AccessToken CurrentAccessToken() const = 0;
  virtual void Get(const std::string& kGraphPath, AnswerCallback kCallback) = 0;
  virtual void Post(const std::string& kGraphPath, const Upload& kUpload, AnswerCallback kCallback) = 0;
  virtual void LogOut() = 0;
  virtual void ShareLink(const std::string& kURL, const std::string& kTitle, const std::string& kDescript,
                         const std::string& kPhotoURL, AnswerCallback kCallback) = 0;  // the photo may be empty
  virtual void FeedShare(const Story& kStory, AnswerCallback kCallback) = 0;
};

class GamesSignIn {
public:
  struct Configuration {
    bool m_bRequestEmail, m_bRequestServerAuthCode, m_bForceRefresh, m_bRequestIdToken;
  };
  virtual ~GamesSignIn() = default;
  virtual bool IsAvailable() const = 0;  // on this system
  virtual void Init(const Configuration& kConfiguration) = 0;
  virtual void EnableDebugLog(bool bEnable) = 0;
  virtual void Activate() = 0;
  virtual void Authenticate(std::function<void(bool bSuccess, const std::string& kError)> kCallback) = 0;
  virtual bool IsAuthenticated() const = 0;
  virtual std::string UserID() const = 0;
  virtual std::string UserName() const = 0;
  virtual std::string IdToken() const = 0;
  virtual void PlacePopupsAtTop() = 0;
  virtual void SignOut() = 0;
};

class ProductAnalytics {
public:
  struct Parameter {
    std::string m_kName;
    std::variant<std::string, int64_t, double> m_kValue;
    bool operator==(const Parameter&) const = default;
  };
  using App = std::shared_ptr<void>;
  static constexpr const char* AVAILABLE = "Available";

  virtual ~ProductAnalytics() = default;
  // Looks for what the service needs and mends it. May answer on another thread. Gives an error when it can't begin.
  virtual std::string CheckDependencies(std::function<void(const std::string& kStatus)> kCallback) = 0;
  virtual App DefaultApp() = 0;
  virtual std::string AppOpenEvent() const = 0;  // the service's own name for it
  virtual void LogEvent(const std::string& kEventName, const std::vector<Parameter>& kParameters) = 0;
};

class InstallAttribution {
public:
  virtual ~InstallAttribution() = default;
  virtual void SetDevKey(const std::string& kKey) = 0;
  virtual void SetDebug(bool bDebug) = 0;
  virtual void SetAppID(const std::string& kAppID) = 0;
  virtual void SetCollectIMEI(bool bCollect) = 0;
  virtual void Start(const std::string& kKey, const std::string& kCallbackObject) = 0;
  virtual void TrackEvent(const std::string& kEventName, const std::string& kEventValue) = 0;
  virtual void TrackRichEvent(const std::string& kEventName, const TextMap& kEventValues) = 0;
};

class GameAnalytics {
public:
  enum AccountType : int { TYPE1 = 11, TYPE2, TYPE3, TYPE4, TYPE5 };
  using EventValue = std::variant<int32_t, int64_t, uint64_t>;
  using EventValues = std::map<std::string, EventValue>;
  class Account {
  public:
    virtual ~Account() = default;
    virtual void SetName(const std::string& kName) = 0;
    virtual void SetType(AccountType eType) = 0;
    virtual void SetLevel(int iLevel) = 0;
  };

  virtual ~GameAnalytics() = default;
  virtual void Start(const std::string& kAppID, const std::string& kChannelID) = 0;
  virtual std::string DeviceID() const = 0;
  virtual std::shared_ptr<Account> OpenAccount(const std::string& kAccountID) = 0;
  virtual void OnEvent(const std::string& kEventName, const EventValues& kValues) = 0;
  virtual void End() = 0;
};

class CommunityService {
public:
  struct User {
    std::string m_kGameUserID, m_kNickName;
  };
  struct Error {
    int m_iCode = 0;
    std::string m_kDescription;
  };
  // What the service tells. A handler that is not set hears nothing.
  struct Handlers {
    std::function<void()> m_kWindowShown, m_kWindowClosed, m_kSoundStarted, m_kSoundStopped;
    std::function<void(bool)> m_kAvailabilityChanged, m_kUnreadChanged;
  };

  virtual ~CommunityService() = default;
  Handlers m_kHandlers;
  virtual bool IsEnabled() const = 0;
  virtual void SetLanguage(const std::string& kPreferred, const std::string& kSecond) = 0;
  virtual void Show() = 0;
  virtual void Dismiss() = 0;
  virtual bool IsLoggedIn() const = 0;
  // One of the two is given.
  virtual void ShowLogin(bool bCloseable, std::function<void(const User*, const Error*)> kCallback) = 0;
  virtual void LogOut() = 0;
  virtual void ShareImage(const std::string& kPath, const std::string& kTitle, const std::string& kDescript) = 0;
  virtual void ShareVideo(const std::string& kPath, const std::string& kTitle, const std::string& kDescript) = 0;
};

class RewardedVideo {
public:
  enum Result : int { FAILED, SKIPPED, FINISHED };
  virtual ~RewardedVideo() = default;
  virtual bool IsSupported() const = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool IsShowing() const = 0;
  virtual void Init(const std::string& kGameID, bool bTestMode) = 0;
  // No placement means the service's default one.
  virtual bool IsReady(const std::optional<std::string>& kPlacementID) const = 0;
  virtual void Show(const std::optional<std::string>& kPlacementID, std::function<void(Result)> kCallback) = 0;
};

class ExpansionDownloader {
public:
  virtual ~ExpansionDownloader() = default;
  virtual bool IsAvailable() const = 0;  // on this device
  virtual std::optional<std::string> ExpansionFolder() const = 0;
  virtual std::optional<std::string> MainFile() const = 0;  // none while the file is not there
  virtual std::optional<std::string> PatchFile() const = 0;
  virtual void FetchMainFile() = 0;  // returns at once
};

struct OutsideServices {
  OutsideServices();  // the local stand-ins
  static OutsideServices& Instance();

  std::unique_ptr<SocialNetwork> m_kSocialNetwork;
  std::unique_ptr<GamesSignIn> m_kGamesSignIn;
  std::unique_ptr<ProductAnalytics> m_kProductAnalytics;
  std::unique_ptr<InstallAttribution> m_kInstallAttribution;
  std::unique_ptr<GameAnalytics> m_kGameAnalytics;
  std::unique_ptr<CommunityService> m_kCommunity;
  std::unique_ptr<RewardedVideo> m_kRewardedVideo;
  std::unique_ptr<ExpansionDownloader> m_kExpansionDownloader;  // none here
};
