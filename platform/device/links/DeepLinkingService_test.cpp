#include "platform/device/links/DeepLinkingService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/EbrixResponseException.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/session/InitData.h"
#include "core/log/LogTargets.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/TestFolders.h"
#include "platform/device/links/DeepLinking.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::EndsWith;

// As the device leaves it, with the next start or while the app is in the background.
void OpenLink(std::string_view query) {
  Lumen::Preferences::SetText("launchUrl", query);
  Lumen::Preferences::Save();
}

TEST(DeepLinkingTest, ReadsTheParameters) {
  const Lumen::TestFolders folders;
  const std::pair<const char*, TextMap> cases[] = {
      {"a=1&b=2", {{"a", "1"}, {"b", "2"}}},
      {"a=1&c&a=3&d=1=2&e=", {{"a", "3"}, {"d", "1=2"}, {"e", ""}}},
      {"to%20do=tea%26milk%3Dgood+%2B+cheap", {{"to do", "tea&milk=good + cheap"}}}};
  DeepLinking links;
  EXPECT_FALSE(links.DeepLink());
  for (const auto& [query, parameters] : cases) {
    OpenLink(query);
    EXPECT_TRUE(links.HasDeepLink());
    EXPECT_EQ(*links.DeepLink(), parameters) << query;
    EXPECT_FALSE(links.HasDeepLink());
    EXPECT_EQ(links.DeepLink()->Size(), 0u);
  }
}

TEST(DeepLinkingTest, OneThatIsTooLongIsForgotten) {
  const Lumen::TestFolders folders;
  DeepLinking links;
  OpenLink("a=" + std::string(8 * 1024 - 2, 'b'));
  EXPECT_TRUE(links.HasDeepLink());
  OpenLink("a=" + std::string(8 * 1024 - 1, 'b'));
  EXPECT_FALSE(links.HasDeepLink());
  EXPECT_EQ(links.DeepLink()->Size(), 0u);
  EXPECT_EQ(Lumen::Preferences::GetText("launchUrl"), "");
}

TEST(DeepLinkingTest, ALinkWaitsWhileItCantBeTakenOffTheDisk) {
  const Lumen::TestFolders folders;
  DeepLinking links;
  OpenLink("promo=WELCOME500");
  const auto disk = [] { return Lumen::Files::Read(Lumen::App::Paths().Persistent / "preferences.json"); };
  Lumen::TestFolders::FillDisk();
  EXPECT_FALSE(links.HasDeepLink());
  EXPECT_NE(disk().find("WELCOME500"), std::string::npos);
  Lumen::TestFolders::FreeDisk();
  EXPECT_TRUE(links.HasDeepLink());
  EXPECT_EQ(links.DeepLink()->Get("promo"), "WELCOME500");
  EXPECT_EQ(disk().find("WELCOME500"), std::string::npos);
}

class DeepLinkingServiceTest : public testing::Test {
 protected:
  DeepLinkingServiceTest() {
    router->Subscribe<DeepLinkingService::DeepLink>(
        [this](const Ref<const DeepLinkingService::DeepLink>& link) {
          published.push_back(link->Parameters->Get("promo").value_or("none"));
        });
  }
  void StartSession() { router->Publish<IInitData>(MakeRef<IInitData>()); }

  const Lumen::TestFolders folders;
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<TestUser> user = MakeRef<TestUser>("guest");
  const Ref<DeepLinkingService> service =
      MakeRef<DeepLinkingService>(router, ebrix, user, DeepLinking::Instance());
  std::vector<std::string> published;
};

TEST_F(DeepLinkingServiceTest, TellsTheBackendOnceThereIsASession) {
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  OpenLink("promo=WELCOME500&push_token=x&idfv=x&from=mail&push_token%5D=x&%5Bcurrency=x");
  service->WhenPaused(false);
  EXPECT_TRUE(ebrix->Calls.empty());
  StartSession();
  ASSERT_EQ(ebrix->Calls.size(), 1u);
  EXPECT_EQ(ebrix->Calls[0].Name, "SendDeeplinkMobilePayload");
  EXPECT_EQ(*ebrix->Calls[0].Argument<Ref<TextMap>>(), TextMap({{"promo", "WELCOME500"}, {"from", "mail"}}));
  EXPECT_THAT(
      BufferedLogTarget::Buffer(),
      Contains(EndsWith("Posting DeepLink: promo - push_token - idfv - from - push_token] - [currency")));

  StartSession();
  service->WhenPaused(true);
  OpenLink("promo=AGAIN");
  service->WhenPaused(true);
  EXPECT_EQ(ebrix->Calls.size(), 1u);
  service->WhenPaused(false);
  EXPECT_EQ(ebrix->Calls.size(), 2u);
  EXPECT_EQ(published, (std::vector<std::string>{"WELCOME500", "AGAIN"}));
}

TEST_F(DeepLinkingServiceTest, APromotionIsSentWithEachSessionUntilItIsAnswered) {
  OpenLink("promo=A");
  StartSession();
  ebrix->Refuse("busy");
  OpenLink("promo=B");
  StartSession();
  ebrix->Refuse("busy");
  ebrix->Calls.back().Outcome->ReportFail(
      MakeFailure<EbrixResponseExceptionOf<IMobilePayloadSentData>>("There is no such promotion", 1));
  StartSession();
  ebrix->Reply(MakeRef<IMobilePayloadSentData>());
  StartSession();
  std::string sent;
  for (const auto& call : ebrix->Calls) sent += *call.Argument<Ref<TextMap>>()->Get("promo");
  EXPECT_EQ(sent, "AABA");
  EXPECT_EQ(published, (std::vector<std::string>{"A", "B"}));
}

TEST_F(DeepLinkingServiceTest, NobodyIsPaidForThePromotionsOfAnEarlierPlayer) {
  OpenLink("promo=A");
  StartSession();
  OpenLink("promo=B");
  StartSession();
  ebrix->Refuse("busy");
  user->AccountId = "ben";
  ebrix->Refuse("late");
  StartSession();
  EXPECT_EQ(ebrix->Calls.size(), 2u);
}

TEST_F(DeepLinkingServiceTest, ExcludedLinksStayHere) {
  service->Exclusions = {"invite"};
  OpenLink("promo=A&invite=7");
  StartSession();
  EXPECT_TRUE(ebrix->Calls.empty() && published.empty());
  EXPECT_FALSE(DeepLinking::Instance()->HasDeepLink());
}

}  // namespace
}  // namespace Veltro
