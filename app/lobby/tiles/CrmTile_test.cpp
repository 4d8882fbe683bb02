/*
 * Puts a tile together by hand and plays the part of the model and of the animation: messages come
 * and go through the model's events, and slides are ended by calling the animation's callbacks. No
 * test waits for the scroll interval. The messages are told apart by their pictures, so the left
 * picture reveals which one is current, and each message's diary records what the presenter told
 * it.
 */
#include "app/lobby/tiles/CrmTile.h"

#include <gtest/gtest.h>

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsModel.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "app/liveops/campaigns/ICrmTileModel.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/scrolling/PaginationIndicator.h"
#include "framework/ui/scrolling/ScrollerPagination.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RawImage.h"

namespace Veltro {
namespace {

// Writes down that it was shown or clicked, in order. Each instance has a texture of its own,
// which is how Current recognises it.
class Message final : public ICrmTile {
 public:
  // With this, the target action and the missing end location below, a press leads nowhere until a
  // test puts in another action.
  Ref<ILiveOpsDisplayAction> Display = MakeRef<ILiveOpsNoneDisplayAction>();
  std::string Diary;

  Ref<Lumen::Texture> TileImage() const override { return picture_; }
  void ShowTile() override { Diary += "shown "; }
  void ClickTile() override { Diary += "clicked "; }

  Ref<ILiveOpsDisplayAction> DisplayAction() const override { return Display; }
  Ref<ILiveOpsTargetAction> TargetAction() const override { return MakeRef<ILiveOpsNoneTargetAction>(); }
  Ref<ILiveOpsEndLocation> EndLocation() const override { return nullptr; }
  LiveOpsItemState State() const override { return {}; }
  void Shown() override {}
  void Clicked(const Ref<TextMap>&) override {}
  void Closed(CrmAction) override {}
  void Triggered() override {}

 private:
  const Ref<Lumen::Texture> picture_ = MakeRef<Lumen::Texture>(1, 1);
};

// Offers no messages at the start, so a test's messages arrive solely through the CrmAdded event.
struct TestCrmTileModel final : Model, virtual ICrmTileModel {
  std::vector<Ref<ICrmTile>> TryGetCrmsForTile(const Text&) const override { return {}; }
};

class CrmTileTest : public testing::Test {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override {
      AddModel<TestCrmTileModel>();
      AddModel<PallowLiveOpsModel>();
    }
  };

  // The members declared below are initialised before this body runs, so the models are in place
  // when the view is initialised at its end.
  CrmTileTest() {
    const auto animator = dot->Add<Lumen::Animator>();
    dot->Add<PaginationIndicator>()->Animator = animator;
    const auto holder = tile->Add<Prefabs::Components::CrmTileProperties>();
    const auto image = [this](const char* name) {
      const auto made = Lumen::Object::Make(name, tile)->Add<Lumen::RawImage>();
      // Hidden at first, so that Current says "none" until the view enables the picture.
      made->SetEnabled(false);
      return made;
    };
    holder->LeftImage = left = image("Left");
    holder->RightImage = right = image("Right");
    holder->Button = button = tile->Add<Lumen::Button>();
    holder->Animation = animation = tile->Add<CrmTileAnimation>();
    animation->Animator = tile->Add<Lumen::Animator>();
    holder->Pagination = pages = tile->Add<ScrollerPagination>();
    pages->IndicatorPrefab = dot;
    holder->DefaultGraphic = tile->Add<ImageOverrider>();
    holder->DefaultGraphic->TargetGraphic = tile->Add<Lumen::Image>();
    // Added before the view, which reaches it through Presenter() in its Initialize.
    tile->Add<CrmTilePresenter>();
    const auto view = tile->Add<CrmTileView>();
    const auto decorator = MakeRef<CrmTileDecorator>();
    decorator->TileId = "news";
    decorator->ScrollInterval = 5;
    view->Initialize(decorator);
  }

  // One whole slide: the button must be dead while it runs, and the end makes the view switch its
  // pictures. Without listeners on the animation the button would stay as it was.
  void Slide() {
    animation->AnimationComplete(CrmTileAnimationState::AnimationStarted);
    EXPECT_FALSE(button->Interactable());
    animation->AnimationComplete(CrmTileAnimationState::AnimationEnded);
  }
  // What the left picture shows and a press reaches.
  std::string Current() const {
    if (!left->Enabled()) return "none";
    for (std::size_t i = 0; i < messages.size(); ++i) {
      if (left->Texture() == messages[i]->TileImage()) return std::to_string(i);
    }
    return "?";
  }
  // Raised for the tile named "news", the same id as the decorator's, or the presenter would
  // ignore it.
  void Add(int index) { campaigns->CrmAdded.Raise("news", messages[static_cast<std::size_t>(index)]); }
  void Remove(int index) { campaigns->CrmRemoved.Raise("news", messages[static_cast<std::size_t>(index)]); }

  // The order matters: campaigns is taken from models, so models has to be initialised first.
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<ICrmTileModel> campaigns = models->Get<ICrmTileModel>();
  const std::vector<Ref<Message>> messages{MakeRef<Message>(), MakeRef<Message>(), MakeRef<Message>()};
  const Lumen::Handle<Lumen::Object> dot = Lumen::Object::Make("Dot");
  const Lumen::Handle<Lumen::Object> tile = Lumen::Object::Make("Tile");
  Lumen::Handle<Lumen::RawImage> left, right;
  Lumen::Handle<Lumen::Button> button;
  Lumen::Handle<CrmTileAnimation> animation;
  Lumen::Handle<ScrollerPagination> pages;
};

TEST_F(CrmTileTest, MessagesComeInTurnAndLeaveBetweenTwoSlides) {
  EXPECT_FALSE(button->Interactable());
  // A message for another tile must leave this one untouched.
  campaigns->CrmAdded.Raise("other", messages[0]);
  EXPECT_EQ(Current(), "none");
  Add(0);
  EXPECT_EQ(Current(), "0");
  EXPECT_EQ(messages[0]->Diary, "shown ");
  EXPECT_TRUE(button->Interactable());
  Add(1);
  Slide();
  EXPECT_EQ(Current(), "1");
  EXPECT_TRUE(button->Interactable());
  // Joins at the end while 1 is current, so the two slides that follow lead to 2 and then back
  // round to 0.
  Add(2);
  Slide();
  Slide();
  EXPECT_EQ(Current(), "0");

  Remove(1);
  Remove(2);
  // Both removals wait for the end of the slide, so the right picture still shows message 1.
  EXPECT_EQ(right->Texture(), messages[1]->TileImage());
  // The purge leaves message 0 alone: the index wraps to 0 and the sliding stops.
  Slide();
  EXPECT_EQ(Current(), "0");
  EXPECT_EQ(pages->CurrentPage(), 0);
  animation->AnimationComplete(CrmTileAnimationState::AnimationStarted);  // nobody listens any more
  EXPECT_TRUE(button->Interactable());
  // Nothing is sliding now, so the tile is emptied without a further slide.
  Remove(0);
  EXPECT_EQ(Current(), "none");
  EXPECT_FALSE(button->Interactable());
}

TEST_F(CrmTileTest, WithoutAnyMessageLeftItIsEmptyAndCanBeginAnew) {
  Add(0);
  Add(1);
  Remove(0);
  Remove(1);
  // Both messages are purged together here, which leaves the count at 0 and hides both pictures.
  Slide();
  EXPECT_EQ(Current(), "none");
  EXPECT_FALSE(right->Enabled());
  EXPECT_FALSE(button->Interactable());
  // The index was reset when the tile became empty, so this message counts as the first and takes
  // the left picture.
  Add(2);
  EXPECT_EQ(Current(), "2");
}

TEST_F(CrmTileTest, AMessageThatIsOverCanNotBePressedUntilTheNextSlide) {
  for (const int message : {0, 1, 2}) Add(message);
  // Message 1 is not the current one, so the button stays alive; removing 0, which is current,
  // turns it off.
  Remove(1);
  EXPECT_TRUE(button->Interactable());
  Remove(0);
  EXPECT_EQ(Current(), "0");
  EXPECT_FALSE(button->Interactable());
  // Purging 0 and 1 leaves message 2 alone in the list, at index 0.
  Slide();
  EXPECT_EQ(Current(), "2");
  EXPECT_TRUE(button->Interactable());
}

TEST_F(CrmTileTest, AMessageThatComesBackDuringASlideStays) {
  Add(0);
  Add(1);
  Remove(1);
  // The list is now 0, 1, 1 with one removal pending. The purge takes the earlier 1, and the slide
  // arrives at the later one, on page 1.
  Add(1);
  Slide();
  EXPECT_EQ(Current(), "1");
  EXPECT_EQ(pages->CurrentPage(), 1);
}

TEST_F(CrmTileTest, APressQueuesWhatHasAScreenOfItsOwn) {
  const auto queue = models->Get<ILiveOpsModel>();
  Add(0);
  button->Clicked.Raise();
  EXPECT_EQ(messages[0]->Diary, "shown clicked ");
  EXPECT_FALSE(queue->HasPendingItem());
  // The action is looked at on each press, so the message already on the tile leads somewhere from
  // now on.
  messages[0]->Display = MakeRef<ILiveOpsInterstitialDisplayAction>();
  button->Clicked.Raise();
  EXPECT_EQ(queue->GetPendingItem(), messages[0]);
  Remove(0);
  // Raised directly, whether or not the button is interactable; the presenter finds no message at
  // index 0, and the diary gains nothing.
  button->Clicked.Raise();
  EXPECT_EQ(messages[0]->Diary, "shown clicked clicked ");
}

TEST_F(CrmTileTest, ATileThatIsGoneShowsNothing) {
  tile->Destroy();
  // The event reaches no presenter any more, so the message is not even told that it was shown.
  Add(0);
  EXPECT_EQ(messages[0]->Diary, "");
}

}  // namespace
}  // namespace Veltro
