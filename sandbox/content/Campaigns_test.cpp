/*
 * Opens the campaign popups from the packaged bundles on screens of several shapes and uses them
 * with a simulated finger. The fixture sets up a canvas, and Show puts a popup on it with a
 * picture of fixed size. Settle then lets the layout come to rest before positions are measured in
 * pixels. The tests check where things lie and also what a tap at that place really hits.
 */
#include <gtest/gtest.h>

#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/screens/DisplayViews.h"
#include "base/Format.h"
#include "framework/ui/device/CanvasRectTransfrom.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

struct Device {
  int Width;
  int Height;
  bool Framed;  // whether the picture has its frame there
};

class CampaignScreensTest : public testing::TestWithParam<Device> {
 protected:
  // The canvas is a member and so is made before this body runs, which gives it its parts for the
  // screen size of the current parameter.
  CampaignScreensTest() {
    Lumen::Screen::Open(GetParam().Width, GetParam().Height, false);
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
    canvas->Add<CanvasRectTransfrom>()->_rectTranfrom = &canvas->Rectangle();
    canvas->Add<Lumen::EventSystem>();
  }

  // With a picture of the size that campaigns have.
  template <class Holder>
  Lumen::Handle<Holder> Show(const std::string& name) {
    const auto path = Format("Assets/AppAssets/Prefabs/{0}.prefab", name);
    const auto popup = Lumen::Instantiate(main->Load<Lumen::Template>(path), canvas)->template Get<Holder>();
    // 900 by 500 is a ratio of 1.8, which the test of the shape expects to find again on the
    // screen.
    LiveOpsImageDisplayAction action(MakeRef<Lumen::Texture>(900, 500), GetParam().Framed, true);
    ShowLiveOpsPicture(*popup, action);
    return popup;
  }
  static void Settle() {
    // Half a second in five steps, since one step may not be enough for a layout to come to rest.
    for (int i = 0; i < 5; ++i) Lumen::World::Step(.1);
  }
  Lumen::Rect PixelsOf(const Lumen::Handle<Lumen::Object>& object) const {
    // In pixels of the screen, so results can be compared with its size and with one another,
    // however the canvas is scaled.
    return canvas->Get<Lumen::Canvas>()->PixelRect(object->Rectangle());
  }

  const Ref<Lumen::Bundle> embedded = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/embedded");
  const Ref<Lumen::Bundle> main = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/main");
  const Lumen::Handle<Lumen::Object> canvas = Lumen::Object::Make("Canvas");
  Lumen::TestFinger finger;
};

TEST_P(CampaignScreensTest, APictureKeepsItsShapeAndCanBeClosed) {
  const auto popup = Show<Prefabs::Popups::LiveOpsDisplayProperties>("Popup_LiveOpsDisplay");
  Settle();
  const Lumen::Rect picture = PixelsOf(&popup->Image->Image->Owner());
  // The ratio must hold on every device, with or without the frame.
  EXPECT_NEAR(picture.Width / picture.Height, 1.8, .02);
  const Lumen::Rect corner = PixelsOf(&popup->CloseButton->Owner());
  // The far corner of the button must lie on the screen, even on the narrow one.
  EXPECT_LE(corner.Max().X, Lumen::Screen::Width());
  EXPECT_LE(corner.Max().Y, Lumen::Screen::Height());
  EXPECT_GE(corner.Width, 48) << "a finger must hit it";

  std::string pressed;
  // Both buttons write into one text, so it shows the order and also whether a tap has reached the
  // wrong one or both.
  popup->CloseButton->Clicked.Add([&] { pressed += "close "; });
  popup->Image->Button->Clicked.Add([&] { pressed += "picture "; });
  finger.Tap(&popup->CloseButton->Owner());
  finger.Tap(&popup->Image->Image->Owner());
  EXPECT_EQ(pressed, "close picture ");
}

TEST_P(CampaignScreensTest, EachOfferIsBoughtBelowItsPicture) {
  const auto popup = Show<Prefabs::Popups::LiveOpsCatalogDisplayProperties>("Popup_LiveOpsCatalogDisplay");
  std::string bought;
  for (const char* name : {"left", "right"}) {
    const auto offer = Lumen::Instantiate(popup->ButtonPrefab, &popup->LayoutGroup->Owner());
    offer->GetBelow<Lumen::Button>(Lumen::Object::Search::All)->Clicked.Add([&bought, name] {
      bought += name;
    });
  }
  Settle();
  const Lumen::Rect picture = PixelsOf(&popup->Image->Image->Owner());
  // Fractions of the picture's width, all at the same height. The first two fall on the left
  // offer, the last two on the right one, and .5 in the gap between them.
  for (const float across : {.06f, .46f, .5f, .54f, .94f}) {  // from edge to edge, and between them
    finger.Down(picture.Min() + picture.Size() * Lumen::Vector2{across, .135f});
    finger.Up();
    bought += " ";
  }
  // The two spaces in the middle are the tap at .5, which must buy nothing.
  EXPECT_EQ(bought, "left left  right right ");
}

TEST_P(CampaignScreensTest, AComplaintLeavesTheFormWhereItIs) {
  const auto popup = Show<Prefabs::Popups::LiveOpsFormDisplayProperties>("Popup_LiveOpsFormDisplay");
  Settle();
  const auto field = &popup->InputFormatting->Owner();
  const auto button = &popup->SubmitButton->Owner();
  // Measured before the complaint shows, to be compared exactly afterwards: the field may not move
  // by a single pixel.
  const Lumen::Rect before = PixelsOf(field);
  popup->IncorrectDetailsContainer->SetActive(true);
  Settle();
  const Lumen::Rect complaint = PixelsOf(popup->IncorrectDetailsContainer);
  EXPECT_EQ(PixelsOf(field), before);
  // The complaint must end before both the field and the button begin, so it covers neither. The
  // next check keeps it from running out over the picture's edge.
  EXPECT_LE(complaint.Max().Y, std::min(before.Y, PixelsOf(button).Y));
  EXPECT_GE(complaint.Y, PixelsOf(&popup->Image->Image->Owner()).Y);

  const auto light = field->Find("Focus")->Get<Lumen::Graphic>();
  // The light is there all the time and shows the focus by its alpha alone: 0 at first, 1 after a
  // tap on the field, 0 again once the button is tapped.
  EXPECT_EQ(light->Color().A, 0);
  finger.Tap(field);
  EXPECT_TRUE(popup->InputFormatting->Focused());
  EXPECT_EQ(light->Color().A, 1);
  finger.Tap(button);
  EXPECT_EQ(light->Color().A, 0);
}

// Wide 16:9, wider 20:9, the squarer 4:3 and an upright phone. Each test above runs once for each
// of the four.
INSTANTIATE_TEST_SUITE_P(Devices, CampaignScreensTest,
                         testing::Values(Device{1280, 720, true}, Device{1600, 720, false},
                                         Device{1024, 768, false}, Device{720, 1280, true}));

}  // namespace
}  // namespace Veltro
