/*
 * Drives the support service against a sandboxed Android plug-in and compares the calls that the
 * plug-in received, as text and in order. A test hands a player to Initialise or raises
 * playerChanged, then reads the calls with Told, which empties the record, so an expectation
 * covers just what came after the previous look. One test swaps in devices that lack a usable
 * plug-in, and the last goes below the service and checks ZendeskHelpCenter against a hand-written
 * bridge.
 */
#include "bridges/support/ZendeskService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "bridges/support/HelpCenter.h"
#include "bridges/support/ZendeskHelpCenter.h"
#include "core/log/LogTargets.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* ApiLevel = "android.os.Build$VERSION.SDK_INT";
constexpr const char* Plugin = "com.kelvane.android.zendesk.ZendeskClient.new";

// With the sandbox's plug-in behind it.
class ZendeskServiceTest : public testing::Test {
 protected:
  // The members are complete before this body runs, so the host is in place before a test can
  // reach the plug-in. The help center has to be set here, as Initialise doesn't create one.
  ZendeskServiceTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    Lumen::Java::SetHost(host);
    support.Zendesk = Lumen::Object::Make("Help")->Add<HelpCenter>();
  }

  // The platform id is the account with a 1 before it, so "42" gives "142" and a mix-up of the two
  // ids shows in the expected fields.
  static Ref<IPlayer> PlayerOf(const std::string& account, const Text& name, const Text& email = {}) {
    const auto player = MakeRef<Player>();
    player->PlatformAccountId = "1" + account;
    player->GameAccountId = account;
    player->Name = name;
    player->EmailAddress = email;
    return player;
  }
  // The service gets its listener through the lambda, so what a test raises on playerChanged
  // reaches it without a real player model.
  void Initialise(const Ref<IPlayer>& player) {
    const auto config = MakeRef<ZendeskMobileApi>();
    config->TicketTags = MakeList<Text>({"veltro"});
    config->ArticleFilters = MakeList<Text>({"coins", "games"});
    support.Initialise(
        config, player, [this](const Listener<Ref<IPlayer>>& listener) { playerChanged.Add(listener); },
        "Linux", "Android", "1.2",
        MakeRef<ZendeskEnvironment>("https://help.example", "application-1", "client-1"));
  }
  // What the plug-in was told since the last look.
  static std::vector<std::string> Told() { return ServiceLog::Take("Support"); }
  // The expected call, with its keys in ascending order. A missing name leaves out its whole
  // entry, comma included: Fields("42") goes from "142" straight on to "Linux", while Fields("42",
  // "Ada") has "Ada" between them.
  static std::string Fields(const std::string& account, const Text& name = {}) {
    return Format(R"(setCustomFields({"24161353": "{0}", "24161383": "Android", "24161393": "1.2", )"
                  R"("24206226": "1{0}", {1}"24206246": "Linux"}))",
                  account, name ? Format(R"("24206236": "{0}", )", name) : "");
  }

  // The order counts: host takes its log path from folders, and support goes first at the end,
  // while the event and the host still exist.
  const TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<AndroidHost> host = MakeRef<AndroidHost>(folders.Root() / "system.log");
  Lumen::TestLog log;
  Event<Ref<IPlayer>> playerChanged;
  ZendeskService support;
};

// A guest is shown with the account, as "Guest-42", but has no name among the custom fields.
TEST_F(ZendeskServiceTest, TheSupportAlwaysKnowsWhoIsPlaying) {
  Initialise(PlayerOf("42", "Guest"));
  EXPECT_THAT(Told(), ElementsAre(R"(init("https://help.example", "application-1", "client-1"))",
                                  R"(updateUserDetails("Guest-42", ""))", Fields("42"),
                                  R"(setContactConfig(["veltro"], ""))"));
  playerChanged.Raise(PlayerOf("42", "Ada", "ada@veltro.example"));
  EXPECT_THAT(Told(), ElementsAre(R"(updateUserDetails("Ada", "ada@veltro.example"))", Fields("42", "Ada")));
  // A player without a name keeps the one known for the account, here "Ada". The fields would be
  // the same as before, so just the user details are sent.
  playerChanged.Raise(PlayerOf("42", {}, "quay@veltro.example"));
  EXPECT_THAT(Told(), ElementsAre(R"(updateUserDetails("Ada", "quay@veltro.example"))"));

  playerChanged.Raise(PlayerOf("43", "Guest"));
  EXPECT_THAT(Told(), ElementsAre(R"(updateUserDetails("Guest-43", ""))", Fields("43")));
  // A second Initialise neither repeats init nor sends unchanged user details, but it does send
  // the fields and the contact config again.
  Initialise(PlayerOf("43", {}));
  EXPECT_THAT(Told(), ElementsAre(Fields("43"), R"(setContactConfig(["veltro"], ""))"));
}

TEST_F(ZendeskServiceTest, NoSecretReachesTheSupport) {
  Initialise(PlayerOf("42", "api_token=abcdefgh"));
  EXPECT_THAT(Told(), testing::Each(testing::Not(HasSubstr("abcdefgh"))));
}

// The first two rows spoil the API level while the plug-in still works, the last two spoil the
// plug-in at level 33. The order matters, because the level is put back on each turn and the
// plug-in's answer isn't.
TEST_F(ZendeskServiceTest, DevicesWithoutAHelpCenterGoOnWithoutIt) {
  const auto broken = Lumen::Java::Implement("ZendeskClient", {});  // each call throws
  const std::pair<const char*, Lumen::Java::Value> devices[] = {
      {ApiLevel, std::int64_t{20}}, {ApiLevel, Text("none")}, {Plugin, broken}, {Plugin, std::monostate()}};
  for (const auto& [member, answer] : devices) {
    host->SetAnswer(ApiLevel, std::int64_t{33});
    host->SetAnswer(member, answer);
    ZendeskService service;
    const auto center = Lumen::Object::Make("Help")->Add<HelpCenter>();
    // Showing is tried without a center, with one before Initialise, and after it. None of the
    // three may throw or reach the plug-in.
    service.ShowHelpCenter();
    service.Zendesk = center;
    service.ShowHelpCenter();
    service.Initialise(
        {}, PlayerOf("42", "Ada"), [](const auto&) {}, "Linux", "Android", "1.2",
        MakeRef<ZendeskEnvironment>("https://help.example", "application-1", "client-1"));
    service.ShowHelpCenter();
    // Compares pointers, which works because the rows hold the very constants ApiLevel and Plugin.
    // A device whose level is fine counts as supported even when its plug-in can't be made.
    EXPECT_EQ(center->IsSupported(), member == Plugin);
  }
  EXPECT_THAT(Told(), ElementsAre());
  EXPECT_THAT(log, testing::Each(testing::Not(HasSubstr("[E]"))));
}

TEST_F(ZendeskServiceTest, WhatMakesNoSenseIsKeptFromThePlugin) {
  struct Bridge final : IZendeskNativeBridge {
    std::map<std::int64_t, std::string> Fields;

    // The refusals further down have to happen before the bridge is called, so a call that gets
    // here fails the test.
    void Initialize(const std::string&, const std::string&, const std::string&) override { ADD_FAILURE(); }
    void UpdateUserDetails(std::string_view, std::string_view) override {}
    void SetCustomFields(const std::map<std::int64_t, std::string>& fields) override { Fields = fields; }
    void SetLogLevel(std::int32_t) override {}
    bool IsInitialised() const override { return false; }
    void SetContactConfig(const List<std::string>&, std::string_view) override {}
    void Show(const List<std::string>&) override {}
  };
  const auto bridge = MakeRef<Bridge>();
  ZendeskHelpCenter center(bridge);
  // Three of the four entries drop out, for a missing key, a missing value and a key that is no
  // number. Only "4" is left, which arrives as the number 4, and the log names the three in the
  // order given.
  center.SetCustomFields({{Text(), "1"}, {"2", Text()}, {"three", "3"}, {"4", "four"}});
  EXPECT_THAT(bridge->Fields, ElementsAre(testing::Pair(4, "four")));
  EXPECT_THAT(log,
              ElementsAre(HasSubstr("The CustomField Key is NULL"), HasSubstr("The value for key 2 is NULL"),
                          HasSubstr("Failed to parse entry key as long: three")));

  // Gives the message of the refusal, or an empty text if there was none. An exception of another
  // type gets through and fails the test.
  const auto refusal = [&](const Text& url, const Text& application, const Text& client) -> std::string {
    try {
      center.Initialize(url, application, client);
      return "";
    } catch (const ArgumentException& exception) {
      return exception.what();
    }
  };
  // The arguments are checked from left to right: with both URL and application missing, the URL
  // is the one named.
  EXPECT_EQ(refusal({}, {}, "c"), "Zendesk URL cannot be null");
  EXPECT_EQ(refusal("u", {}, {}), "Application Id cannot be null");
  EXPECT_EQ(refusal("u", "a", {}), "OAuth Client Id cannot be null");
}

}  // namespace
}  // namespace Veltro
