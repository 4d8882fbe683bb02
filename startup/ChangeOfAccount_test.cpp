/*
 * Tests what becomes of a player's things when the app goes over to another account through a
 * social network, and when the process ends in the middle of that. The fixture leaves a cut-off
 * round, a waiting jackpot and a sale with the present account, connects as Ben, and presses one
 * of the two accounts in the conflict popup. Coins on screen, texts of whole screens and the
 * stored accounts are then compared; in the store, 0 is the earlier player and 1 is Ben.
 * CutOffTest goes the same way as a guest, but holds one answer back and starts the app again.
 */
#include <map>
#include <set>

#include "app/clubs/IClubsModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "backend/api/IEbrixService.h"
#include "lumen/device/Files.h"
#include "platform/context/IVeltroContext.h"
#include "sandbox/services/world/Jackpots.h"
#include "startup/GuestTest.h"

namespace Veltro {
namespace {

using testing::IsEmpty;
using Labels = std::map<std::string, std::string>;  // texts by the place where they stand

constexpr const char* BensName = "Ben Pier";
constexpr std::int64_t BensCoins = 750'000;
constexpr const char* ConflictPopup = "Popup/Popup_AccountConflict";
constexpr const char* ConnectCall = "/api//social_networks/connect";
constexpr const char* MigrateCall = "/api//social_networks/migrate";

// The player is in the first club. Ben has played on another device: he is in the fifth one, rich and well
// known.
class ChangeOfAccountTest : public MachineTest {
 protected:
  // On the screen with that button, which somebody answers by this one of the network's own dialogue.
  void Connect(const std::string& screen, const std::string& answer) {
    // The answer is set before the press, because the press is what brings up the dialogue.
    SignIn::PressNext(answer);
    Press(screen + "/Facebook", "Button");
  }
  void ConnectInSettings(const std::string& answer) {
    OpenSettings();
    Connect("Popup/Popup_Settings/Panel/Account", answer);
  }
  // One of the two accounts, "Current" or "Other".
  void Choose(const std::string& account) {
    Press(Format("{0}/Stage/{1}", ConflictPopup, account), "Button");
  }
  // Goes on with the chosen account until the app is back. The states are watched and the list is
  // emptied before the press, so that it holds just what was entered after the choice.
  void ChooseAndPlay(const std::string& account) {
    WaitFor(ConflictPopup);
    Wait(1);
    WatchStates();
    entered.clear();
    Choose(account);
    WaitForReturn();
  }

  static Ref<IVeltroContext> Context() { return Lumen::World::Find<IModelLocator>()->GetVeltroContext(); }

  // A round that was cut off, a jackpot that waits and a sale.
  void LeaveThingsBehind() {
    // The first round is played to its end: 100,000 less the wager of 100 plus a win of 320 is
    // 100,220. The second is left as soon as its wager has gone from the shown coins, at 100,120.
    Play("Harbour Lights", "100");
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([] { return Shown() == 100'220 && Get<IApplicationModel>()->UIEnabled().Value(); });
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([] { return Shown() == 100'120; });
    sandbox->Backend().Change([](BackendWorld& world) {
      world.Accounts[0].Keep<JackpotWinsCorner>().Uncollected.push_back(
          {R"({"win_id":1,"type":"single","template_id":8,"value":2500})", ""});
    });
    // The second round is still open here, and stays so until somebody loads the game again.
    StartAgain();
    FollowLink("campaign=202");
    Lumen::StepUntil([] { return Get<ICrmBannerModel>()->HasBanner(); });
  }

  // The counterpart of LeaveThingsBehind, for whoever still plays that account. Loading the game
  // finishes the open round, so 100,220 becomes 100,440; the 2,500 of the jackpot aren't among the
  // shown coins yet.
  void FindThingsLeftBehind() {
    Lumen::StepUntil([] { return Get<ICrmBannerModel>()->HasBanner(); });
    Play("Harbour Lights", "100");
    WaitFor("Popup/Popup_SingleJackpotWin");
    Lumen::StepUntil([] { return Shown() == 100'440; });  // the round has been finished
  }

  // All that the backend keeps of a player, as it stands in its file.
  static std::string Stored(std::size_t account) {
    const KeptJson world =
        KeptJson::Parse(Lumen::Files::Read(Lumen::App::Paths().Persistent / "sandbox-players.json"));
    return (*world)["accounts"][account].Compact();
  }

  static void LetASecondPass() {  // for the servers, too
    const DateTime end = Clock::Current().UtcNow() + TimeSpan::FromSeconds(1.1);
    Lumen::StepUntil([&] { return Clock::Current().UtcNow() > end; });
  }

  // All that one reads of a screen. What changes within a second counts something.
  Labels Read(const std::string& screen) {
    // Two readings a second apart tell what counts: a text that was 0:59 and is 0:58 goes into the
    // set, and so does a place that has come in between. A place that has gone isn't in the
    // result.
    const Labels before = ReadOnce(screen);
    LetASecondPass();
    Labels after = ReadOnce(screen);
    for (const auto& [place, text] : after) {
      if (const auto old = before.find(place); old == before.end() || old->second != text)
        counting.insert(place);
    }
    return after;
  }
  // Gathers the texts of the lobby, the settings, the loyalty popup and the club's home. It must
  // start in the lobby and ends there, since Leave goes back and waits for it.
  Labels ReadAll() {
    Wait(2);  // until the lobby has all it wants
    Labels all = Read("Screen");
    OpenSettings();
    Leave(all, "Popup");
    Press("Screen/View_LobbyTopBar/Buttons/LoyaltyButton", "Button");
    WaitFor("Popup/Popup_Loyalty");
    Leave(all, "Popup");
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    Lumen::StepUntil([] {  // its lists have come
      const auto screen = Find("Screen/View_ClubHome");
      const auto points = FindBelow(screen, "LeaguesContrubutionPointsText");
      return points->ActiveInHierarchy() && !points->Get<Lumen::Label>()->Text().empty() &&
             FindBelow(screen, "Messages")->ChildAt(0)->ChildCount() > 0;
    });
    Leave(all, "Screen");
    std::erase_if(all, [this](const auto& label) {
      const bool isJackpot = label.first.find("JackpotContainer/") != std::string::npos;
      return isJackpot || counting.contains(label.first);  // jackpots are everybody's
    });
    return all;
  }

  // Not emptied between two calls of ReadAll. A place that is found to count in the second call is
  // still in the result of the first, so whoever compares the two must look here once more.
  std::set<std::string> counting;  // places

 private:
  static Labels ReadOnce(const std::string& screen) {
    Labels labels;
    Collect(labels, *Find(screen), screen);
    return labels;
  }
  // Walks down the tree and keeps texts by their path. The numbers count the active children of
  // one parent, so rows of the same name get different places, and an inactive sibling doesn't
  // shift the others.
  static void Collect(Labels& labels, const Lumen::Object& object, const std::string& place) {
    if (const auto label = object.Get<Lumen::Label>()) labels[place] = label->Text();
    int number = 0;
    for (const auto& child : object.Children()) {
      if (child->ActiveInHierarchy())
        Collect(labels, *child, Format("{0}/{1} {2}", place, ++number, child->Name()));
    }
  }
  void Leave(Labels& all, const std::string& screen) {
    Wait(1);
    all.merge(Read(screen));
    PressBack();
    Lumen::StepUntil(&IsInLobby);
    Wait(1);
  }
};

TEST_F(ChangeOfAccountTest, NothingOfTheEarlierOneIsLeft) {
  LeaveThingsBehind();
  ConnectInSettings(BensName);
  WaitFor(ConflictPopup);
  // Keeps the answer to a request of the earlier player back until the change is over, so that it
  // reaches an app in which Ben plays.
  sandbox->Network().Hold("/api/mobile_payload");
  const auto late = Context()->Ebrix()->SendMobilePayload(MakeRef<TextMap>());
  sandbox->Network().Requests("/api/mobile_payload", 1);
  ChooseAndPlay("Other");
  // Taken after the change, so that whatever the change itself writes is already in it. From here
  // on nothing that Ben does may alter this account.
  const std::string earlier = Stored(0);

  EXPECT_EQ(Shown(), BensCoins);
  sandbox->Network().Release("/api/mobile_payload");
  Lumen::StepUntil([&] { return late->State() != PromiseState::Pending; });
  Wait(2);
  Picture("Another player's lobby");
  EXPECT_EQ(Find("Screen/View_Lobby/Player")->GetBelow<Lumen::Label>()->Text(), BensName);
  EXPECT_FALSE(Get<ICrmBannerModel>()->HasBanner());
  EXPECT_FALSE(Get<ILiveOpsModel>()->HasPendingItem());
  EXPECT_EQ(Get<IClubsModel>()->Club()->Id, 5);

  Play("Harbour Lights", "100");  // and no round of somebody else's is finished
  Wait(2);
  Picture("Another player's game");
  EXPECT_EQ(Shown(), BensCoins);
  EXPECT_EQ(Find("Screen/View_GameTopBar/Level/Star/Text")->Get<Lumen::Label>()->Text(), "8");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == BensCoins + 220; });
  GoHome();
  EXPECT_EQ(Stored(0), earlier);

  sandbox->Backend().Change(
      [](BackendWorld& world) { GrantBonus(world, world.Accounts[0], GiftBonusType, 1'000); });
  LetASecondPass();
  EXPECT_TRUE(IsInLobby()) << "The gift is somebody else's";
  EXPECT_EQ(Shown(), BensCoins + 220);
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

// What differs would be a remnant of the other player.
TEST_F(ChangeOfAccountTest, TheNextProcessShowsTheSame) {
  LeaveThingsBehind();
  ConnectInSettings(BensName);
  ChooseAndPlay("Other");
  const Labels before = ReadAll();
  StartAgain();
  const Labels after = ReadAll();
  std::vector<std::string> differences;
  // A difference is a place that the other side lacks or where it has another text. Both
  // directions are needed, because the first can't find places that are new after the restart; a
  // changed text is reported twice.
  const auto compare = [&](const Labels& one, const Labels& other, const char* when) {
    for (const auto& [place, text] : one) {
      const auto found = other.find(place);
      if (counting.contains(place) || (found != other.end() && found->second == text)) continue;
      differences.push_back(Format("{0}, {1}: {2}", when, place, text));
    }
  };
  compare(before, after, "before");
  compare(after, before, "after");
  EXPECT_THAT(differences, IsEmpty());
  // Makes sure that something has been read at all, and that it was Ben's.
  EXPECT_THAT(before, testing::Contains(testing::Pair(testing::_, BensName)));
}

TEST_F(ChangeOfAccountTest, TheBackendHearsOfTheDeviceOnceFromEachOfThem) {
  ConnectInSettings(BensName);
  ChooseAndPlay("Other");
  // The token tells Ben's calls from those that were made for the earlier player.
  const std::string token =
      sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[1].ApiToken; });
  const auto calls = [&](const std::string& path, const char* field) {
    return std::ranges::count_if(sandbox->Network().Requests(path), [&](const auto& call) {
      return call.Field("api_token") == token && call.Field(field);
    });
  };
  const std::pair<const char*, const char*> facts[] = {{"/api/api_device", "device_os"},
                                                       {"/api/mobile_payload", "payload[push_token]"},
                                                       {"/api/mobile_payload", "payload[advertising_id]"},
                                                       {"/api/mobile_payload", "payload[app_instance_id]"},
                                                       {"/api/mobile_payload", "payload[af_status]"}};
  for (const auto& [path, field] : facts) {
    SCOPED_TRACE(field);
    Lumen::StepUntil([&] { return calls(path, field) > 0; });
  }
  // A restart within the process must not send the facts again. The three seconds leave time for a
  // repeated call to arrive before the counts are compared with 1.
  entered.clear();
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  Wait(3);
  for (const auto& [path, field] : facts) EXPECT_EQ(calls(path, field), 1) << field;
}

TEST_F(ChangeOfAccountTest, WhoeverKeepsThePresentOneGoesOnWithIt) {
  LeaveThingsBehind();
  ConnectInSettings(BensName);
  WaitFor(ConflictPopup);
  // Read once the conflict has been found, so that what differs below comes from the choice.
  const std::string bens = Stored(1);
  ChooseAndPlay("Current");
  EXPECT_EQ(Replace(Replace(bens, R"("facebook":{"Id":"f2","Name":"Ben Pier"},)", ""),
                    R"("update_version":1)", R"("update_version":2)"),
            Stored(1));
  // The comparison above would also pass if neither replacement found its text and nothing had
  // changed; this excludes it.
  EXPECT_NE(bens, Stored(1));

  EXPECT_EQ(Get<IClubsModel>()->Club()->Id, 1);
  FindThingsLeftBehind();
}

// ---- The process ends within the change

enum class NextPlayer { Guest, ConnectedGuest, Ben };
// One moment at which the process ends. Name becomes part of the test's name, so it must be unique
// and consist of letters, digits and underscores. Person signs in at the network, and Next plays
// after the restart.
struct CutCall {
  const char* Name;
  const char* Person;
  const char* Call;  // is answered, but the app doesn't hear it
  NextPlayer Next;
};

// A guest, who has left things behind.
class CutOffTest : public ChangeOfAccountTest, public testing::WithParamInterface<CutCall> {
 protected:
  // The backend gets its guest first, and the restart lets the app find out. LeaveThingsBehind
  // starts the app again at its end, so the test itself begins at the landing screen.
  CutOffTest() {
    sandbox->Backend().Change(&MakeGuest);
    StartAgain();
    Press("Screen/View_Landing", "Guest");
    Lumen::StepUntil(&IsInLobby);
    LeaveThingsBehind();
  }

  static constexpr const char* Networks = "Screen/View_Landing/Stage/Networks";
  std::int64_t Coins() {  // of everybody
    return sandbox->Backend().Change([](BackendWorld& world) {
      std::int64_t coins = 0;
      for (const auto& account : world.Accounts) coins += account.Balance;
      return coins;
    });
  }
};

// In the order of the steps. Ada brings no second account, so connecting settles everything. With
// Ben the first call merely finds the conflict, and the guest stays a guest. Once the migration
// has been made, Ben is the player, even if the app hasn't heard of it.
INSTANTIATE_TEST_SUITE_P(Steps, CutOffTest,
                         testing::Values(CutCall{"Connected", "Ada Quay", ConnectCall,
                                                 NextPlayer::ConnectedGuest},
                                         CutCall{"Conflict", BensName, ConnectCall, NextPlayer::Guest},
                                         CutCall{"Migrated", BensName, MigrateCall, NextPlayer::Ben},
                                         CutCall{"Started", BensName, "/api/init", NextPlayer::Ben}),
                         [](const auto& info) { return info.param.Name; });

TEST_P(CutOffTest, TheNextStartPlaysOneOfTheTwoAccounts) {
  const CutCall& cut = GetParam();
  const std::int64_t guests = Booked();
  const std::size_t calls = Calls(cut.Call);
  sandbox->Network().Hold(cut.Call);
  Connect(Networks, cut.Person);
  // This comparison and the one with BensName below are of pointers. They hold because the table
  // uses the constants themselves; the same text written out there might not match.
  if (cut.Call != ConnectCall) Choose("Other");
  Lumen::StepUntil([&] { return Calls(cut.Call) > calls; });
  StartAgain();
  EXPECT_EQ(Coins(), guests + (cut.Person == BensName ? BensCoins : 0));
  if (cut.Next == NextPlayer::Guest) {
    Connect(Networks, cut.Person);  // finds the conflict again
    return WaitFor(ConflictPopup);
  }

  ASSERT_TRUE(IsInLobby());
  EXPECT_TRUE(Get<ISocialSignInModel>()->IsConnected(AccountType::Facebook));
  if (cut.Next == NextPlayer::ConnectedGuest) return FindThingsLeftBehind();
  EXPECT_FALSE(Get<ICrmBannerModel>()->HasBanner());
  // Loading the game would finish an open round. The guest's must neither pay into Ben's 750,000
  // nor be booked behind his back.
  Play("Harbour Lights", "100");
  Wait(2);
  GoHome();
  EXPECT_EQ(Shown(), BensCoins);
  EXPECT_EQ(Booked(), guests);
}

}  // namespace
}  // namespace Veltro
