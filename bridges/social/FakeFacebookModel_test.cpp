/*
 * Runs one login, start and logout through the fake model, with a picture loader that answers when
 * the test says so. The listeners write down what they see at the moment of each event, which
 * checks the order of state changes as well as the events.
 */
#include "bridges/social/FakeFacebookModel.h"

#include <gtest/gtest.h>

#include "framework/mvp/ModelLocator.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

class OnePicture final : public Model, public virtual IDownloadImageModel {
 public:
  // Made once and handed out for each request, so the test can settle it after Login has returned.
  const Ref<Promise<Ref<Lumen::Texture>>> Answer = MakeRef<Promise<Ref<Lumen::Texture>>>();
  Text Asked;

  Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url) override {
    Asked = url;
    return Answer;
  }
};

class FakeNetworkModels final : public ModelLocator {
  void CreateModels() override {
    // Added as a ready object because its constructor needs the address of the picture.
    AddModel(MakeRef<FakeFacebookModel>("https://backend.example/ann.png"));
    AddModel<OnePicture>();
  }
};

TEST(FakeFacebookModelTest, TheSamePersonSignsInAtOnce) {
  const auto models = Lumen::Object::Make("Models")->Add<FakeNetworkModels>();
  const auto network = models->Get<FakeFacebookModel>();

  std::string told;
  // Gives "late " if the flag was already set when LoggingIn was raised.
  network->LoggingIn.Add([&] { told += network->IsLoggedIn() ? "late " : "trying "; });
  network->LoginSucceeded.Add(
      [&] { told += network->IsLoggedIn() ? "in as " + network->User().Value()->Name.value() : "out"; });
  // Starts as true, so the check below fails if the handler never runs.
  bool isMerged = true;
  network->Login()->Then([&](bool merged) { isMerged = merged; });
  EXPECT_EQ(told, "trying in as AnnHarbour");
  EXPECT_FALSE(isMerged);

  const auto picture = MakeRef<Lumen::Texture>(1, 1);
  EXPECT_EQ(models->Get<OnePicture>()->Asked, "https://backend.example/ann.png");
  models->Get<OnePicture>()->Answer->Dispatch(picture);
  EXPECT_EQ(network->UserImage().Value(), picture);

  // Login had set the flag for an earlier login; this call puts it back to false.
  network->InitializeFacebook();
  EXPECT_FALSE(network->HasLoggedInBefore());
  network->Logout();
  EXPECT_FALSE(network->IsLoggedIn());
  EXPECT_EQ(network->User().Value()->Id, "888888888888");
}

}  // namespace
}  // namespace Veltro
