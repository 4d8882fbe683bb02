/*
 * Takes an item through the advert screen with no service, no advert, adverts off, and an advert
 * that is watched or fails. The item's Diary records the order of events, and each way has to end
 * with closed and then completed.
 */
#include "app/liveops/screens/DisplayAdvert.h"

#include "app/liveops/screens/TestDisplays.h"
#include "bridges/ads/TestAdverts.h"
#include "framework/mvp/ModelLocator.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

// Lets the context be set without creating any models.
class NoModels final : public ModelLocator {
  void CreateModels() override {}
};

TEST(DisplayAdvertTest, AnItemWithAnAdvertIsClosedHoweverThatGoes) {
  const auto context = MakeRef<VeltroContext>();
  Lumen::Object::Make("Models")->Add<NoModels>()->SetVeltroContext(context);
  const auto show = [] {
    const auto item = MakeRef<TestDisplayItem>(MakeRef<LiveOpsInterstitialDisplayAction>());
    const auto presenter = Lumen::Object::Make("Popup")->Add<LiveOpsInterstitialDisplayActionPresenter>();
    presenter->Completed.Add([item](const auto&) { item->Diary += "completed "; });
    // The payload has to be there before Initialize, which reports the item as shown and reads its
    // display action.
    presenter->SetPayload(item);
    presenter->Initialize();
    presenter->OnStartState();
    return item;
  };
  EXPECT_EQ(show()->Diary, "shown closed completed ") << "there is no service";

  const auto adverts = MakeRef<TestAdverts>();
  context->Register<IIronSourceService>(ServiceType::Public, adverts);
  EXPECT_EQ(show()->Diary, "shown closed completed ") << "there is no advert";
  adverts->InterstitialAvailable = true;
  EXPECT_EQ(show()->Diary, "shown closed completed ") << "adverts are off";

  adverts->ShownInterstitial = MakeRef<Promise<>>();
  const auto watched = show();
  // While the promise is pending the item is only shown. Closing waits for the dispatch below.
  EXPECT_EQ(watched->Diary, "shown ");
  adverts->ShownInterstitial->Dispatch();
  EXPECT_EQ(watched->Diary, "shown closed completed ");

  adverts->ShownInterstitial = MakeRef<Promise<>>();
  const auto failed = show();
  adverts->ShownInterstitial->ReportFail(MakeFailure<Exception>("Interstitial ad failed to show"));
  EXPECT_EQ(failed->Diary, "shown closed completed ");
}

}  // namespace
}  // namespace Veltro
