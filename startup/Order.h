#pragma once

namespace Veltro {

// Models are made in this order, then initialised in it, so that one can read what another one before it has
// prepared.
struct ModelOrder {
  enum Place {
    Fakes,  // whoever asks for a model gets the first one that fits
    Errors,
    Telemetry,
    Analytics,
    Application,
    Notices,
    NoticesAnalytics,
    Bonuses,
    SignInAnalytics,
    SignIn,
    Games,
    Jackpots,
    GameHost,
    GameHostBridge,
    PersistentStore,  // Audio reads in it whether it is muted
    Levels,
    Player,
    HelpCenter,
    PushConnection,
    ClubPushes,    // PushDispatcher listens to its connection
    LeaguePushes,  // and to this one
    PushDispatcher,
    Foreground,
    LevelUps,
    Locale,
    CampaignPopups,
    CampaignTiles,
    CampaignBanner,
    LiveOps,
    LiveOpsEndLocation,
    Notifications,
    Loyalty,
    JackpotWheel,
    GameServer,
    GameConfiguration,
    GamePackages,
    PackageUnzip,
    PackageDownload,
    GameRecovery,
    Audio,
    Consent,
    Orientation,
    Links,
    Chat,
    UserFlags,
    BalanceLevels,
    Thermometer,
    Clubs,
    Profile,
    ClubTournaments,
    Leagues,
    Tutorial,
    Missions,
    ImageDownload,
    Avatar,
    Wallet,
    SharedPictures,
    AssetBundles,  // Assets is made with it
    Assets,
    SessionCount,
    Insights,
    LoadingFunnel,
    Facebook,
    Console,
  };
};

// A service stands behind those that it is made with. The log warns of one that isn't there yet, unless it is
// optional.
struct ServiceOrder {
  enum Place {
    Device,
    Time,
    Updates,
    ExpirationTimers,
    Scheduler,
    RestConnections,
    RestRequests,
    DeferredCalls,
    Reachability,
    NativeUtils,
    Files,
    Permissions,
    Keychain,
    App,
    Router,
    NetworkReachability,
    User,
    Monitoring,
    Backend,
    AnalyticsEvents,
    AgeVerifier,
    DeviceInfo,
    DeepLinks,
    Downloader,
    Assets,
    Notifications,  // optional for Bonuses and Attribution
    Bonuses,
    Adverts,  // optional for CampaignAdverts
    CampaignAdverts,
    Payments,
    WebViews,  // optional for Campaigns
    LiveOps,
    Campaigns,
    Pushes,
    Jackpots,
    Loyalty,
    ProgressionMeters,
    Missions,
    Rewards,
    Inventory,
    Consent,
    HelpCenter,
    AppTracking,
    Attribution,
    Messenger,
    Tournaments,
    GameUpdates,
    Session,
    Firebase,
    ExternalNavigation,
  };
};

}  // namespace Veltro
