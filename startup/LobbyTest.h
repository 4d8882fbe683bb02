#pragma once

#include "games/kit/host/IPavexModel.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/ScrollView.h"
#include "startup/AppTest.h"

namespace Veltro {

// What a player does between the games.
class LobbyTest : public AppTest {
 protected:
  using AppTest::AppTest;

  static Lumen::Handle<Lumen::Object> Strip() {
    return Find("Screen/View_GameScroller/Scroller/ScrollerContent");
  }
  static Lumen::Handle<Lumen::Object> FindBelow(const Lumen::Handle<Lumen::Object>& object,
                                                const std::string& name) {
    for (const auto& child : object->Children()) {
      if (child->Name() == name) return child;
      if (const auto found = FindBelow(child, name)) return found;
    }
    return nullptr;
  }
  // The names of the tiles that are seen, in their order.
  static std::vector<std::string> Tiles() {
    std::vector<std::string> names;
    for (const auto& button : Strip()->GetAllBelow<Lumen::Button>()) names.push_back(button->Owner().Name());
    return names;
  }

  void Tap(const std::string& path) { finger.Tap(Find(path)); }
  void OpenCategory(const std::string& tab) {
    Tap("Screen/View_LobbyCategories/Tabs/" + tab);
    Lumen::StepUntil(&IsInLobby);
  }

  // Its tile, scrolled in if need be; none where the open category lacks it.
  static Lumen::Handle<Lumen::Object> BringTile(const std::string& game) {
    const auto tile = FindBelow(Strip(), game);
    const auto scroller = Find("Screen/View_GameScroller/Scroller")->Get<Lumen::ScrollView>();
    for (float x = 0; tile && x <= 1; x += .1f) {
      const float middle = Lumen::TestFinger::MiddleOf(tile).X;
      if (middle > 100 && middle < static_cast<float>(Lumen::Screen::Width()) - 100) break;
      scroller->SetHorizontalPosition(x);
      Lumen::World::Step(0.02);
    }
    return tile;
  }
  void OpenPage(const std::string& game) {
    if (!FindBelow(Strip(), game)) OpenCategory("All");
    const auto tile = BringTile(game);
    if (!tile) throw Exception("The lobby doesn't offer " + game);
    finger.Tap(tile);
    WaitFor("Popup/Popup_GameInfoScroller");
    Wait(1);  // until it has faded in
  }
  static Lumen::Handle<Lumen::Object> Page() {
    return Find("Popup/Popup_GameInfoScroller/Scroller/ScrollerContents")->ChildAt(1);
  }
  // What the bets of the page in the middle say, the first one first.
  static std::vector<std::string> Bets() {
    std::vector<std::string> bets;
    for (const auto& label : FindBelow(Page(), "Bets")->GetAllBelow<Lumen::Label>())
      bets.push_back(label->Text());
    return bets;
  }
  // By what its button says, or its last words: "500" of "Bet 500", in each language.
  void Bet(const std::string& stake) {
    for (const auto& label : FindBelow(Page(), "Bets")->GetAllBelow<Lumen::Label>()) {
      if ((" " + label->Text()).ends_with(" " + stake)) return finger.Tap(&label->Owner());
    }
    throw Exception("There is no bet of " + stake);
  }

  // By the settings, which start the app anew.
  void OpenSettings() {
    Tap("Screen/View_LobbyTopBar/SettingsButton");
    WaitFor("Popup/Popup_Settings");
  }
  void SpeakFrench() {
    OpenSettings();
    Wait(.5);
    WatchStates();
    Find("Popup/Popup_Settings")->GetBelow<Lumen::Dropdown>()->SetIndex(1);
    WaitForReturn();
    Wait(1);
  }

  void Play(const std::string& game, const std::string& stake, float speed = 10) {
    OpenPage(game);
    Bet(stake);
    WaitFor("Screen/View_Game");
    Wait(.3);  // it can be touched
    Get<IPavexModel>()->SetGameSpeed(speed);
  }
  void GoHome() {
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });  // between rounds
    const Lumen::Vector2 home = Lumen::TestFinger::MiddleOf(Find("Screen/View_Game/HomeButton/Button"));
    for (int press = 0; press < 2; ++press) {  // once more than needed
      finger.Down(home);
      finger.Up();
    }
    Lumen::StepUntil(&IsInLobby);
    Wait(1);  // until it has come to rest
    EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));
  }
};

}  // namespace Veltro
