#include <gmock/gmock.h>

#include <map>
#include <set>

#include "app/clubs/IClubsModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "app/liveops/campaigns/ICrmBannerModel.h"
#include "backend/api/IEbrixService.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "sandbox/services/world/Levels.h"
#include "sandbox/services/world/Loyalty.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::IsEmpty;
using Labels = std::map<std::string, std::string>;  // texts by the place where they stand

// The player is in the first club. Ben has played on another device: he is in the fifth one, rich and well
// known.
class ChangeOfAccountTest : public MachineTest {
 protected:
  static constexpr const char* Token = "ben-alone";
  static constexpr std::int64_t Coins = 750'000;

  // The next session that this device starts is Ben's.
  void BecomeBen() {
    sandbox->Backend().Change([](BackendWorld& world) {
      world.Keep<ClubRules>().FirstClub = 5;
      BackendWorld::Account& ben = world.AddAccount(Token);
      ben.Name = "Ben Pier";
      ben.Balance = Coins;
      ben.Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(8);
      AddLoyaltyPoints(world, ben, 1'200);
      world.Admit("/api/init", [](BackendWorld& world, const ServerRequest&) -> BackendWorld::Account& {
        return *world.FindAccount(&BackendWorld::Account::ApiToken, Token);
      });
    });
    WatchStates();
    Get<IApplicationModel>()->RestartApplication();
    Lumen::StepUntil([&] { return !entered.empty() && entered.back() == "Lobby" && IsInLobby(); });
    Wait(2);  // until the lobby has all it wants
  }

  static Ref<IVeltroContext> Context() { return Lumen::World::Find<IModelLocator>()->GetVeltroContext(); }

  // All that one reads of a screen. What changes meanwhile counts something.
  Labels Read(const std::string& screen) {
    const Labels before = ReadOnce(screen);
    Wait(2.5);
    Labels after = ReadOnce(screen);
    for (const auto& [place, text] : after) {
      if (const auto old = before.find(place); old == before.end() || old->second != text)
        counting.insert(place);
    }
    return after;
  }
  Labels ReadAll() {
    Labels all = Read("Screen");
    finger.Tap(&Find("Screen/View_LobbyTopBar")->GetBelow<Lumen::Button>()->Owner());
    WaitFor("Popup/Popup_Settings");
    Leave(all, "Popup");
    Press("Screen/View_LobbyTopBar/Buttons/LoyaltyButton", "Button");
    WaitFor("Popup/Popup_Loyalty");
    Leave(all, "Popup");
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    Leave(all, "Screen");
    std::erase_if(all, [this](const auto& label) { return counting.contains(label.first); });
    return all;
  }

 private:
  static Labels ReadOnce(const std::string& screen) {
    Labels labels;
    Collect(labels, *Find(screen), screen);
    return labels;
  }
  static void Collect(Labels& labels, const Lumen::Object& object, const std::string& place) {
    const auto label = object.Get<Lumen::Label>();
    const bool isClock = label && label->Text().size() == 8 && label->Text()[2] == ':';  // "02:59:58"
    if (label && !isClock) labels[place] = label->Text();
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

  std::set<std::string> counting;  // places
};

TEST_F(ChangeOfAccountTest, NothingOfTheEarlierOneIsLeft) {
  Play("Harbour Lights", "100");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == 100'000 - 100; });
  StartAgain();
  FollowLink("campaign=202");
  Lumen::StepUntil([] { return Get<ICrmBannerModel>()->HasBanner(); });

  sandbox->Network().Hold("/api/mobile_payload");
  const auto late = Context()->Ebrix()->SendMobilePayload(MakeRef<TextMap>());
  BecomeBen();
  EXPECT_EQ(Shown(), Coins);
  sandbox->Network().Release("/api/mobile_payload");
  Lumen::StepUntil([&] { return late->State() != PromiseState::Pending; });
  EXPECT_EQ(Get<IWalletModel>()->ServerBalance().Value(), Coins);
  EXPECT_EQ(Context()->App()->ApiToken(), Token);
  EXPECT_FALSE(Get<ICrmBannerModel>()->HasBanner());
  EXPECT_FALSE(Get<ILiveOpsModel>()->HasPendingItem());
  EXPECT_EQ(Get<IClubsModel>()->Club()->Id, 5);
  Picture("Another player's lobby");

  Play("Harbour Lights", "100");  // and no round of somebody else's is finished
  EXPECT_EQ(Shown(), Coins);
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == Coins + 220; });
}

// What differs would be a remnant of the other player.
TEST_F(ChangeOfAccountTest, TheNextProcessShowsTheSame) {
  BecomeBen();
  const Labels before = ReadAll();
  StartAgain();
  Wait(2);
  const Labels after = ReadAll();
  std::vector<std::string> differences;
  for (const auto& [place, text] : before) {
    const auto found = after.find(place);
    if (found != after.end() && found->second != text) {
      differences.push_back(Format("{0}: {1}, then {2}", place, text, found->second));
    }
  }
  EXPECT_THAT(differences, IsEmpty());
  EXPECT_THAT(before, testing::Contains(testing::Pair(testing::_, "Ben Pier")));
}

}  // namespace
}  // namespace Veltro
