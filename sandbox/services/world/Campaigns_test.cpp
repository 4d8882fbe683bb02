/*
 * Plays the app's part against the backend and checks which campaigns it pushes, in which order,
 * and what keeps them away. The constructor installs, watches the pushes and starts a session, but
 * nothing counts as listening until a test logs a subscription. Log, Act and Follow send what the
 * app would send. Offers pushed meanwhile gather in one vector, which Pushed() empties, so each
 * check sees only what came since the one before.
 */
#include "sandbox/services/world/Campaigns.h"

#include <gmock/gmock.h>

#include <fstream>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CampaignsTest : public BackendTest {
 protected:
  static constexpr const char* LastOffer = "206";  // of those in these tests; more may come by themselves

  CampaignsTest() {
    Ask("/api/install", Install);
    Watch();
    StartSession();
  }

  // Tests that look at pushes after Restart() call this again before the new session starts.
  void Watch() {
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (message.TextOf("event") != "show_crm") return;
      // Checked before the filter below, so it holds for campaigns that the tests otherwise
      // ignore, too.
      EXPECT_EQ(channel + " " + message.TextOf("platform_account_id"), "/users 11");
      const std::string offer = message.TextOf("offer_id");
      // Compares text, which orders ids like numbers only while all have three digits. "207" is
      // dropped here.
      if (offer <= LastOffer) pushed.push_back(offer);
    });
  }

  // The item goes into the JSON as it is, so it must not contain quotes. Only the finished event
  // is escaped, for the form.
  void Log(const std::string& action, const std::string& item) {
    const std::string event = Format(R"({"action_type": "{0}", "item_id": "{1}"})", action, item);
    Ask("/api/log_events", Token() + "&events=" + EscapeUrl(event));
  }
  // The backend compares just the beginning, up to "success: true", so the client id may be
  // anything.
  void Listen(const std::string& answer = "channel: /users, success: true, client_id: c1") {
    Log("faye_channel_subscribed", answer);
  }
  std::string Act(const std::string& action, const std::string& offer) {
    return Ask("/api/crm_action", Token() + "&event_type=" + action + "&offer_id=" + offer);
  }
  KeptJson Follow(const std::string& link) {
    return KeptJson::Parse(Ask("/api/mobile_payload", Token() + "&payload%5Bcampaign%5D=" + link));
  }

  // Since the last time.
  std::vector<std::string> Pushed() { return std::exchange(pushed, {}); }

  std::vector<std::string> pushed;
};

TEST_F(CampaignsTest, WhatIsDueComesOnceASession) {
  // The wrong channel, then a failed subscription: neither counts as listening.
  Listen("channel: /clients, success: true, ");
  Listen("channel: /users, success: false, ");
  EXPECT_THAT(Pushed(), IsEmpty());
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("201", "202", "203", "204"));
  Listen();  // after a lost connection
  Spin(1, 0, 0);
  Spin(2, 0, 0);
  EXPECT_THAT(Pushed(), IsEmpty());
  Spin(3, 0, 0);
  EXPECT_THAT(Pushed(), ElementsAre("205"));
  Act("shown", "205");
  // The click makes 206 due, and the same call pushes it.
  Act("clicked", "205");
  EXPECT_THAT(Pushed(), ElementsAre("206"));

  Restart();
  Watch();
  StartSession();
  EXPECT_THAT(Pushed(), IsEmpty());
  Listen();
  // 205 stays away because a clicked popup is over. 206 comes again: the click on 205 is kept
  // across the restart, and 206 itself was never clicked or closed.
  EXPECT_THAT(Pushed(), ElementsAre("201", "202", "203", "204", "206"));
}

TEST_F(CampaignsTest, WhatIsOverStaysAway) {
  Act("closed", "201");  // by a restart, before the player saw it
  // Popups don't expire, so 201 is still due after this.
  Act("expired", "201");
  Act("shown", "203");  // the popup of a tile
  // Being shown and closed ends only campaigns that are popups themselves, so 203 still comes.
  Act("closed", "203");
  Act("expired", "202");
  Log("crm_removed", "204");
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("201", "203"));
  // Now the popup was seen first, so closing it counts.
  Act("shown", "201");
  Act("closed", "201");
  StartSession();
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("203"));
}

TEST_F(CampaignsTest, ASaleWhosePictureHasMovedIsNotOver) {
  // The count for 202 goes to -1 and back to 0, that for 203 to 1 and back to 0. Only a count
  // above 0 means that the player removed it.
  Log("crm_failed_to_load", "202");  // the two overtake each other
  Log("crm_removed", "202");
  Log("crm_removed", "203");
  Log("crm_failed_to_load", "203");
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("201", "202", "203", "204"));
  // This one has no failed load beside it, so the count stays at 1 and the sale is over.
  Log("crm_removed", "202");
  StartSession();
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("201", "203", "204"));
}

TEST_F(CampaignsTest, APopupOnTheScreenIsSentAgainOnlyToANewProcess) {
  Listen();
  Act("shown", "201");
  Pushed();
  StartSession();
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("202", "203", "204"));
  // A new process has no player yet, so the first session forgets what was on the screen and 201
  // may come again.
  Restart();
  Watch();
  StartSession();
  Listen();
  EXPECT_THAT(Pushed(), ElementsAre("201", "202", "203", "204"));
}

// It tells of its subscription only once.
TEST_F(CampaignsTest, AnAppThatStartsOverGetsThemWithItsFirstEvent) {
  StartSession();
  Log("lobby_entered", "");
  EXPECT_THAT(Pushed(), IsEmpty()) << "nobody has listened yet";
  Listen();
  Act("expired", "202");
  Pushed();
  StartSession();
  // Starting over only arms the next event. The first one brings what is due, the second finds
  // nothing left to bring.
  EXPECT_THAT(Pushed(), IsEmpty());
  Log("lobby_entered", "");
  Log("lobby_entered", "");
  EXPECT_THAT(Pushed(), ElementsAre("201", "203", "204"));
}

TEST_F(CampaignsTest, AClickPaysOnce) {
  // None of these three actions is a click on the campaign itself, so none pays.
  for (const char* action : {"shown", "banner_clicked", "tile_clicked"}) Act(action, "201");
  EXPECT_EQ(Account(0).Balance, 100'000);
  EXPECT_THAT(Act("clicked", "201"), HasSubstr(R"("balance":102500,)"));
  Restart();
  // Clicks are kept with the account: 100,000 + 2,500 is paid once, even across a restart.
  EXPECT_THAT(Act("clicked", "201"), HasSubstr(R"("balance":102500,)"));
  // Pays two things at once, 1,000 coins and loyalty points, though 206 was never pushed here.
  EXPECT_THAT(Act("clicked", "206"), HasSubstr(R"("balance":103500,)"));
  EXPECT_THAT(Act("clicked", "206"), HasSubstr(R"("loyalty_points":50)"));
}

TEST_F(CampaignsTest, ALinkBringsAnyCampaign) {
  const auto offer = [](const KeptJson& answer) { return (*answer)["crm"].TextOf("offer_id"); };
  EXPECT_EQ(offer(Follow("207")), "207");
  EXPECT_EQ(offer(Follow("201")), "201");
  Listen();
  // Following a link marks the campaign as brought in this session, so listening doesn't push it a
  // second time.
  EXPECT_THAT(Pushed(), ElementsAre("202", "203", "204")) << "the gift is there already";
  Act("clicked", "201");
  // A link works even for what is over, but brings no second payment.
  const KeptJson again = Follow("201");
  EXPECT_EQ(offer(again), "201");
  EXPECT_EQ((*again)["user"]["balance"].AsInt(), 102'500);
  EXPECT_FALSE(Follow("999")->Has("crm"));
}

TEST_F(CampaignsTest, TheSaleIsTheStores) {
  const KeptJson shop = KeptJson::Parse(Ask("/api/payments_catalogs", Token() + "&type=crm"));
  const KeptJson sale = Follow("202");
  EXPECT_EQ((*sale)["crm"]["delivery_method"]["target"]["catalogs"][0].Compact(),
            (*shop)["catalog"].Compact());
}

TEST_F(CampaignsTest, NoneComesByItselfWhileTheyAreOff) {
  const auto turn = [&](bool areOff) {
    backend->Change([&](BackendWorld& world) { world.Keep<CampaignRules>().AreOff = areOff; });
  };
  turn(true);
  // The subscription is remembered although nothing is sent, so after turning them on the next
  // settled round is enough.
  Listen();
  EXPECT_THAT(Pushed(), IsEmpty());
  EXPECT_TRUE(Follow("208")->Has("crm"));
  turn(false);
  Spin(1, 0, 0);
  EXPECT_THAT(Pushed(), ElementsAre("201", "202", "203", "204"));
}

TEST_F(CampaignsTest, EachHasItsPictureInTheLanguageOfTheSession) {
  const KeptJson all = backend->Change([](BackendWorld& world) { return world.Sample("campaigns.json"); });
  for (const char* language : {"en", "fr"}) {
    Ask("/api/init", Format("language={0}&{1}", language, Token()));
    const std::string folder = language == std::string("fr") ? "/files/campaigns/fr/" : "/files/campaigns/";
    for (const JsonValue each : all->EachItem()) {
      const KeptJson answer = Follow(each.TextOf("offer_id"));
      for (const char* member : {"url", "secondary_url"}) {
        const std::string url = (*answer)["crm"]["delivery_method"].TextOf(member);
        if (url.empty()) continue;
        const std::string name = std::filesystem::path(url).stem();
        EXPECT_TRUE(url.ends_with(folder + name + ".png")) << url;
        // The path is relative, so the test must run in the directory that holds sandbox. Each
        // drawing must have French words, whichever language is asked for.
        std::ifstream drawing("sandbox/content/campaigns/" + name + ".svg");
        EXPECT_THAT(std::string(std::istreambuf_iterator<char>(drawing), {}),
                    HasSubstr("systemLanguage=\"fr\""))
            << url;
      }
    }
  }
}

}  // namespace
}  // namespace Veltro
