/*
 * Checks how the configuration records take values that are missing, null, malformed or of an
 * unknown kind. Read<T> lets a failed read throw, which the tests for bad input rely on, while
 * Factory::Parse answers such a failure with null. The web cache records can also be written, so
 * they are compared as text.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/ServerSettings.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/configuration/VersionControl.h"
#include "contracts/configuration/WebCache.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A required entry counts as soon as its key is there: even null gives IsRequired true, with an
// empty Version. When both entries are there the optional one wins, so versions 2 and 3 give false
// and "3".
TEST(VersionControlTest, OnlyARequiredVersionWithoutAnOptionalOneForcesTheUpdate) {
  const struct {
    const char* Json;
    bool IsRequired;
    Text Version;
  } cases[] = {{R"({"required": {"version": "2"}})", true, "2"},
               {R"({"optional": {"version": "3"}})", false, "3"},
               {R"({"required": {"version": "2"}, "optional": {"version": "3"}})", false, "3"},
               {R"({"required": null})", true, {}},
               {"{}", false, {}}};
  for (const auto& [json, isRequired, version] : cases) {
    const auto control = Read<VersionControl>(json);
    EXPECT_EQ(control->IsRequired, isRequired) << json;
    EXPECT_EQ(control->Version, version) << json;
  }
}

TEST(NotificationsSettingsTest, TimesOfDayHaveFourDigits) {
  // A number and a text are both accepted. The first two digits are hours and the last two
  // minutes, so 2230 is 22 * 60 + 30 = 1350 minutes.
  const auto settings =
      Read<NotificationsSettings>(R"({"blackout_start_time": 2230, "blackout_end_time": "0700"})");
  EXPECT_EQ(settings->BlackoutStartTime, TimeSpan::FromMinutes(22 * 60 + 30));
  EXPECT_EQ(settings->BlackoutEndTime, TimeSpan::FromHours(7));
  // 930 has only three digits, 2400 has an hour past 23 and 0760 a minute past 59. A sign or a
  // colon is refused even where the length is four, and so is null.
  for (const char* wrong : {"930", "\"2400\"", "\"0760\"", "\"-100\"", "\"7:00\"", "\"07:00\"", "null"}) {
    EXPECT_THROW(Read<NotificationsSettings>(R"({"blackout_end_time": )" + std::string(wrong) + "}"),
                 FormatException)
        << wrong;
  }
}

TEST(AbTestTest, ParametersOfUnknownTypesAreLeftOut) {
  // The bool entry has no name or value and still does not throw, since no Make runs for an
  // unknown type. The int value comes as the text "3" and the string value is null; both are
  // accepted.
  const auto test = Read<AbTest>(R"({"experiment_name": "lobby", "value": "b", "parameters": [
      {"type": "float", "name": "speed", "value": 0.5}, {"type": "bool"},
      {"type": "int", "name": "rows", "value": "3"}, {"type": "string", "name": "title", "value": null}]})");
  // Three of the four entries stay, in their order, so "rows" moves up to index 1 and "title" to
  // index 2.
  ASSERT_EQ(test->Parameters->size(), 3);
  const auto speed = dynamic_pointer_cast<const AbTestParameterOf<float>>(test->Parameters->front());
  ASSERT_TRUE(speed);
  EXPECT_EQ(speed->Name, "speed");
  EXPECT_EQ(speed->Value, 0.5F);
  EXPECT_TRUE(dynamic_pointer_cast<const AbTestParameterOf<std::int32_t>>(test->Parameters->at(1)));
  EXPECT_TRUE(dynamic_pointer_cast<const AbTestParameterOf<Text>>(test->Parameters->at(2)));

  // The experiment's name and value are given because AbTest requires both keys; without them each
  // case would throw for the wrong reason.
  const auto withParameters = [](const std::string& parameters) {
    return Read<AbTest>(R"({"experiment_name": "", "value": "", "parameters": )" + parameters + "}");
  };
  EXPECT_FALSE(withParameters("null")->Parameters);
  EXPECT_THAT(*withParameters("[]")->Parameters, IsEmpty());
  // A missing type is an error, whereas an unknown one is merely skipped.
  EXPECT_THROW(withParameters(R"([{"name": "untyped", "value": 1}])"), JsonException);
}

TEST(SessionSettingsTest, ListsOfTheHelpCenterAreNeverAbsent) {
  const auto help = Read<ZendeskMobileApi>(R"({"article_filters": ["coins", "vip"]})");
  // ticket_tags was missing, and the list is empty rather than null, so it can be dereferenced at
  // once. An explicit null is refused below.
  EXPECT_THAT(*help->TicketTags, IsEmpty());
  EXPECT_THAT(*help->ArticleFilters, ElementsAre("coins", "vip"));
  EXPECT_THROW(Read<ZendeskMobileApi>(R"({"ticket_tags": null})"), JsonException);
}

TEST(SessionSettingsTest, TheCoolDownOfAdvertsHasFractions) {
  // The half second has to survive, while the last 0.0004 seconds are dropped.
  EXPECT_EQ(Read<DisplayAdSettings>(R"({"cooldown_period": 90.5004})")->CoolDown,
            TimeSpan::FromSeconds(90.5));
}

TEST(AccountTest, AnAbsentAnswerDiffersFromANo) {
  EXPECT_EQ(Read<GDPRConsentData>(R"({"optional_consent": null})")->OptionalConsent, std::nullopt);
  EXPECT_EQ(Read<GDPRConsentData>(R"({"optional_consent": false})")->OptionalConsent, false);
  EXPECT_EQ(Read<AgeValidationData>(R"({"unblock_by": null})")->UnblockBy, std::nullopt);
  // Zero is the start of the Unix epoch and must not be taken for a missing time.
  EXPECT_EQ(Read<AgeValidationData>(R"({"unblock_by": 0})")->UnblockBy, DateTime::Of(1970, 1, 1));
  const auto status =
      Read<AccountStatus>(R"({"blocked": true, "display_text": "", "reason": "User_Request"})");
  // Names are matched with their case: "User_Request" is not "user_request", so Reason keeps its
  // default and the read goes on.
  EXPECT_EQ(status->Reason, BlockReason::Unknown);
  EXPECT_EQ(status->UnblockBy, DateTime());
}

TEST(AccountTest, OnlyTheConnectedAccountMayComeWithoutItsPlayer) {
  const auto failed = KeptJson::Parse(R"({"error": {"code": 7}})");
  EXPECT_EQ(Factory<IFacebookConnectedData>::Parse(*failed)->Error->Code, 7);
  // The same answer gives null here because the logout insists on a user, so its error code cannot
  // be read from the record.
  EXPECT_FALSE(Factory<IFacebookLogout>::Parse(*failed));
  // AttFacebookLogout has no Read of its own and uses that of FacebookLogout, so it needs a user
  // as well.
  EXPECT_TRUE(Factory<IAttFacebookLogout>::Parse(*KeptJson::Parse(R"({"user": {"balance": 1}})"))->User);
}

TEST(WebCacheTest, AnIndexIsWrittenAsItIsRead) {
  const auto index = Factory<ICacheEntryData>::CreateType();
  const auto entry = Factory<ICacheEntry>::CreateType();
  entry->HasDownloaded = true;
  entry->FileName = "a.png";
  entry->Directory = "images";
  entry->References = 2;
  entry->Timestamp = DateTime::Of(1970, 1, 1);
  index->ResourceMap["logo"] = entry;
  // The timestamp is a Windows file time, counted in steps of 100 nanoseconds from 1601.
  // 1970-01-01 lies 11644473600 seconds after that, which times ten million gives the number
  // below.
  const std::string text =
      R"({"logo":{"HasDownloaded":true,"FileName":"a.png","Directory":"images","References":2,)"
      R"("Timestamp":116444736000000000}})";
  EXPECT_EQ(index->ToJson(), text);
  EXPECT_EQ(Read<CacheEntryData>(text)->ToJson(), text);
  EXPECT_EQ(Read<CacheEntryData>("{}")->ToJson(), "{}");
  EXPECT_THROW(index->Read(*KeptJson::Parse(text)), JsonException);  // it has that resource

  // A null text in this map keeps its key and is written as null, unlike an empty optional in the
  // club records, which is left out.
  const std::string texts = R"({"a":"1","b":null})";
  EXPECT_EQ(Read<WebCacheData>(texts)->ToJson(), texts);
}

TEST(WebCacheTest, WhatHasNoFileIsNotDownloaded) {
  EXPECT_TRUE(
      Read<CacheEntry>(R"({"HasDownloaded": true, "FileName": "a", "Directory": ""})")->HasDownloaded);
  // The flag in the JSON is not enough: a missing directory, or a null file name as in the next
  // case, turns HasDownloaded to false.
  EXPECT_FALSE(Read<CacheEntry>(R"({"HasDownloaded": true, "FileName": "a"})")->HasDownloaded);
  EXPECT_FALSE(
      Read<CacheEntry>(R"({"HasDownloaded": true, "FileName": null, "Directory": ""})")->HasDownloaded);
}

}  // namespace
}  // namespace Veltro
