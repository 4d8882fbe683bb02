#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// What a session starts with beside the server's configuration.

struct TutorialConfiguration : IJsonReadable {
  bool Show = false;
  Text GameConfiguration;

  void Read(const JsonValue& json) override;
};
using ITutorialConfiguration = const TutorialConfiguration;

namespace DataContracts {

// One that the device shows by itself.
struct Notification : IJsonReadable {
  std::int32_t Id = 0;
  Text Title;
  Text Body;
  // Kept as the text that was sent. Read doesn't turn it into a time, so a malformed one isn't
  // noticed there.
  Text RunAt;
  bool Vibrate = false;
  bool PlaySound = false;
  Text SoundName;
  Text PromotionCode;
  Text NotificationRef;
  // A bare number, taken over without conversion, unlike the CoolDown of DisplayAdSettings, which
  // is a TimeSpan.
  std::int32_t Delay = 0;

  void Read(const JsonValue& json) override;
};
using INotification = const Notification;

}  // namespace DataContracts

// The help center.
struct ZendeskMobileApi : IJsonReadable {
  Text ApplicationId;
  Text ClientId;
  Text Url;
  // Both lists are unset until Read has run, which leaves an empty list where the JSON has none.
  // Don't dereference them on a record that was never read.
  List<Text> TicketTags;
  List<Text> ArticleFilters;

  void Read(const JsonValue& json) override;
};
using IZendeskMobileApi = const ZendeskMobileApi;

// Where the app's asset bundles are downloaded from.
struct AssetsConfiguration : IJsonReadable {
  Text AssetBundleRoot;
  Text OverrideAssetBundle;  // takes the place of the version's own folder

  void Read(const JsonValue& json) override;
};
using IAssetsConfiguration = const AssetsConfiguration;

struct FacebookApiConfiguration : IJsonReadable {
  std::int32_t FriendsPerPage = 0;
  Text FbApiVersion;
  // Starts as an empty list and not as an unset one, so it can be walked through even before Read.
  List<Text> PermissionsToRequest = EmptyList();

  void Read(const JsonValue& json) override;
};
using IFacebookApiConfiguration = const FacebookApiConfiguration;

struct GoogleServicesConfiguration : IJsonReadable {
  Text FcmProjectNumber;

  void Read(const JsonValue& json) override;
};
using IGoogleServicesConfiguration = const GoogleServicesConfiguration;

struct DisplayAdSettings : IJsonReadable {
  Text ApiKey;
  Text Identifier;
  bool Enabled = false;
  // Sent as seconds, possibly with a fraction, and kept to the millisecond.
  TimeSpan CoolDown;

  void Read(const JsonValue& json) override;
};
using IDisplayAdSettings = const DisplayAdSettings;

struct FeedbackCategoryListItem : IJsonReadable {
  Text Value;

  void Read(const JsonValue& json) override;
};
using IFeedbackCategoryListItem = const FeedbackCategoryListItem;

struct FeedbackCategory : IJsonReadable {
  Text Category;
  Text Type;
  // The choices are held through the const alias, so they can't be changed from here once they are
  // read.
  List<Ref<IFeedbackCategoryListItem>> Choices = EmptyList();

  void Read(const JsonValue& json) override;
};
using IFeedbackCategory = const FeedbackCategory;

struct FeedbackFormConfig : IJsonReadable {
  List<Ref<IFeedbackCategory>> Categories = EmptyList();

  void Read(const JsonValue& json) override;
};
using IFeedbackFormConfig = const FeedbackFormConfig;

struct RunningTextFeed : IJsonReadable {
  Text Description;
  Text Animation;

  void Read(const JsonValue& json) override;
};
using IRunningTextFeed = const RunningTextFeed;

struct Tip : IJsonReadable {
  Text Name;
  Text Description;

  void Read(const JsonValue& json) override;
};
using ITip = const Tip;

}  // namespace Veltro
