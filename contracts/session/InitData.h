/*
 * Holds the backend's answers to a new installation and to a session start as records that fill
 * themselves from JSON in Read. The const aliases are for code that consumes the records without
 * changing them. Lists come in two kinds: those that start as EmptyList() can be walked at once,
 * even on a record that was never read, while the others start as null and must be tested first.
 * The records they refer to are merely declared here, so code that looks inside one includes that
 * record's own header.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct AbTest;
struct AccountStatus;
struct AllocatedItem;
struct AssetsConfiguration;
struct Bonus;
struct CommonAsset;
struct CorrimRewardSet;
struct DisplayAdSettings;
struct DripPackage;
struct FacebookApiConfiguration;
struct FeedbackFormConfig;
struct GamesConfiguration;
struct GoogleServicesConfiguration;
struct JackpotTemplate;
struct JackpotWin;
struct Level;
struct LobbyComponentJson;
struct LobbyComponents;
struct PiggyBank;
struct Player;
struct ProgressionMeter;
struct ProgressionMeterReward;
struct RewardMultiplierSettings;
struct RunningTextFeed;
struct ServerConfiguration;
struct Tip;
struct TournamentTemplate;
struct TournamentWin;
struct TutorialConfiguration;
struct UpsaleWheelMultiplier;
struct ZendeskMobileApi;
namespace DataContracts {
struct Notification;
struct Season;
struct Subscription;
}  // namespace DataContracts

// The answer to a new installation.
struct InstallData : IJsonReadable {
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IInstallData = const InstallData;

// Has no members and no virtual functions; here it serves as the element type of Permissions.
struct IPermission {};

// The answer that starts a session: all that the app has to know of the player, the games and itself.
struct InitData : IJsonReadable {
  Text VipGroup;
  Ref<const Player> User;
  // The type carries its namespace because the member has the same name: the plain name would
  // otherwise change its meaning within the struct, which C++ forbids.
  Ref<const Veltro::AccountStatus> AccountStatus;
  Ref<const Veltro::CorrimRewardSet> CorrimRewardSet;
  Ref<const DataContracts::Season> Season;
  Ref<const ServerConfiguration> Settings;
  Ref<const TutorialConfiguration> Tutorial;
  Ref<const FeedbackFormConfig> FeedbackForm;
  Ref<const FacebookApiConfiguration> FacebookApiSettings;
  // The entries aren't const, so a bonus can be changed even through a const session.
  List<Ref<Bonus>> Bonuses = EmptyList();
  List<Ref<const UpsaleWheelMultiplier>> UpsaleWheelMultipliers = EmptyList();
  List<Ref<const AbTest>> AbTesting = EmptyList();
  List<Ref<const JackpotTemplate>> JackpotsTemplates = EmptyList();
  List<Ref<const Level>> Levels = EmptyList();
  List<Ref<const DataContracts::Notification>> Notifications = EmptyList();
  List<Ref<const CommonAsset>> CommonAssets = EmptyList();
  List<Ref<const JackpotWin>> JackpotsWins = EmptyList();
  Ref<const Veltro::GamesConfiguration> GamesConfiguration;
  Ref<const Veltro::ZendeskMobileApi> ZendeskMobileApi;
  Ref<const Veltro::AssetsConfiguration> AssetsConfiguration;
  Ref<const Veltro::RewardMultiplierSettings> RewardMultiplierSettings;
  Ref<const Veltro::GoogleServicesConfiguration> GoogleServicesConfiguration;
  Ref<const ProgressionMeter> ProgressMeter;
  // Without an initializer the list starts as null, so one that was not sent can be told from an
  // empty one. TournamentWins and Subscriptions below stay null in the same way.
  List<Ref<const ProgressionMeterReward>> ProgressMeterRewards;
  Ref<const Veltro::LobbyComponents> LobbyComponents;
  List<Ref<const LobbyComponentJson>> LobbyComponentsJson;
  List<Ref<const TournamentWin>> TournamentWins;
  Ref<const Veltro::DisplayAdSettings> DisplayAdSettings;
  List<Ref<const TournamentTemplate>> TournamentTemplates;
  List<Ref<const DataContracts::Subscription>> Subscriptions;
  List<Ref<const Tip>> Tips;
  List<Ref<const AllocatedItem>> AllocatedItems = EmptyList();
  List<Ref<const DripPackage>> DripPackages;
  Ref<const Veltro::PiggyBank> PiggyBank;
  List<Ref<const RunningTextFeed>> RunningTextFeeds;
  List<Ref<IPermission>> Permissions = EmptyList();  // never sent

  void Read(const JsonValue& json) override;
};
using IInitData = const InitData;

}  // namespace Veltro
