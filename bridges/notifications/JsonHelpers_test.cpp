/*
 * Checks how the plug-in's messages are read when they are complete, when fields are missing or of
 * the wrong type, and when the text is no JSON at all.
 */
#include "bridges/notifications/JsonHelpers.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace Veltro {
namespace {

using Notifications::Provider;

TEST(JsonHelpersTest, ARegistrationIsReadWholeOrNotAtAll) {
  using Registration = std::pair<Provider, std::string>;
  // The second case lacks the name and the third has a text for a number. Both lose the half that
  // could be read, too.
  const std::pair<const char*, Registration> cases[] = {
      {R"({"provider": 2, "registration_id": "abc"})", {Provider::ADM, "abc"}},
      {R"({"provider": 2})", {Provider::FCM, ""}},
      {R"({"provider": "none", "registration_id": "abc"})", {Provider::FCM, ""}}};
  for (const auto& [json, registration] : cases) {
    EXPECT_EQ(JsonHelpers::CreateRegistrationInfoFromJson(json), registration) << json;
  }
  // Broken JSON isn't covered by the fallback to FCM.
  EXPECT_THROW(JsonHelpers::CreateRegistrationInfoFromJson("{"), JsonException);
}

TEST(JsonHelpersTest, ANotificationMayLackEverything) {
  const auto full = JsonHelpers::CreateNotificationFromJson(
      R"({"id": 7, "title": "Bonus", "text": "Yours", "notification_profile": "daily",
          "user_data": {"coins": 500, "link": "shop"}})");
  EXPECT_EQ(full->Id, 7);
  EXPECT_EQ(full->Title, "Bonus");
  EXPECT_EQ(full->Text, "Yours");
  EXPECT_EQ(full->Profile, "daily");
  // The number 500 arrives as text, since user data hold texts only.
  EXPECT_EQ(*full->UserData, (TextMap{{"coins", "500"}, {"link", "shop"}}));

  const auto empty = JsonHelpers::CreateNotificationFromJson("{}");
  // An empty object is still a notification, with defaults in place of its fields.
  EXPECT_EQ(empty->Id, -1);
  EXPECT_EQ(empty->Title + empty->Text + empty->Profile, "");
  EXPECT_FALSE(empty->UserData);

  // Valid JSON that is no object gives no notification and doesn't throw.
  EXPECT_FALSE(JsonHelpers::CreateNotificationFromJson("null"));
  // An id may be missing, but one that is present has to be a number.
  EXPECT_THROW(JsonHelpers::CreateNotificationFromJson(R"({"id": "seven"})"), JsonException);
}

}  // namespace
}  // namespace Veltro
