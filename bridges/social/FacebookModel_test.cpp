/*
 * Drives FacebookModel against a fake service and a fake picture loader whose promises stay open
 * until a test settles them. This lets a test choose the order of replies, such as a picture that
 * arrives after its user has gone. Each event of the model adds a word to one string, so a single
 * comparison checks which events came and in what order. A request has to come before its answer,
 * because answering settles the promise made by the latest request.
 */
#include "bridges/social/FacebookModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "bridges/social/IFacebookService.h"
#include "framework/app/TestModels.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Its promises end when the test says so.
struct Network final : IFacebookService {
  bool SignedIn = false;
  // Each new request replaces the promise of its kind, so a test that wants to settle an older one
  // must keep its own reference.
  Ref<Promise<Ref<IFacebookUser>>> Person;
  Ref<Promise<bool>> Signing;
  Ref<Promise<std::string>> Sharing;
  std::string Shared;

  bool IsSignedIn() const override { return SignedIn; }
  bool IsFacebookLogoutSupported() const override { return true; }
  Ref<Promise<>> Initialized() override { return MakeRef<Promise<>>(); }
  Ref<Promise<Ref<IFacebookUser>>> Me() override { return Person = MakeRef<Promise<Ref<IFacebookUser>>>(); }
  Ref<Promise<bool>> Login() override { return Signing = MakeRef<Promise<bool>>(); }
  Ref<Promise<>> LogoutCurrentUser() override { return MakeRef<Promise<>>(); }
  void Logout() override { SignedIn = false; }
  Ref<Promise<std::string>> ShowFacebookShareDialog(const Text& clickUrl, const Text& title,
                                                    const Text& description, const Text& imageUrl) override {
    Shared = Format("{0} {1} {2} {3}", clickUrl, title, description, imageUrl);
    return Sharing = MakeRef<Promise<std::string>>();
  }
};

class Pictures final : public Model, public virtual IDownloadImageModel {
 public:
  std::vector<std::string> Asked;
  Ref<Promise<Ref<Lumen::Texture>>> Answer;

  Ref<Promise<Ref<Lumen::Texture>>> DownloadImageWithUrl(const Text& url) override {
    // The word none marks a request without an address, so that it still shows up in the list.
    Asked.push_back(url.value_or("none"));
    return Answer = MakeRef<Promise<Ref<Lumen::Texture>>>();
  }
};

class FacebookModelTest : public testing::Test {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<FacebookModel>();
      AddModel<Pictures>();
    }
  };

  FacebookModelTest() {
    // Each word ends with a space to stay apart from the next: a login that succeeds gives "trying
    // in ".
    for (const auto& [event, name] : {std::pair(&model->LoggingIn, "trying "),
                                      {&model->LoginSucceeded, "in "},
                                      {&model->LoginFailed, "refused "},
                                      {&model->UpdateSucceeded, "known "},
                                      {&model->UpdateFailed, "unknown "}}) {
      event->Add([this, name] { told += name; });
    }
    models->Context->Register<IFacebookService>(ServiceType::Public, network);
  }

  // Settles the latest request for the user. Call RefreshUser or Login first, as Person is null
  // until then.
  void Answer(const char* name, const char* picture) {
    const auto user = MakeRef<FacebookUser>();
    user->Name = name;
    user->ProfileImageUrl = picture;
    network->Person->Dispatch(user);
  }
  // Empties the record as it reads it, so each check covers only the events since the one before.
  std::string Told() { return std::exchange(told, ""); }

  // Has to stay above the two handles below, which are looked up in it while the fixture is built.
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<FacebookModel> model = models->Get<FacebookModel>();
  const Lumen::Handle<Pictures> pictures = models->Get<Pictures>();
  const Ref<Network> network = MakeRef<Network>();
  std::string told;
};

TEST_F(FacebookModelTest, OnlyANewPictureIsDownloaded) {
  const auto picture = MakeRef<Lumen::Texture>(1, 1);
  model->RefreshUser();
  Answer("Ada", "a.png");
  model->RefreshUser();
  // The name changes but the address doesn't, so no second download is asked for, and the answer
  // to the first one still counts.
  Answer("Ada Quay", "a.png");
  pictures->Answer->Dispatch(picture);
  EXPECT_EQ(model->UserImage().Value(), picture);
  EXPECT_EQ(model->User().Value()->Name, "Ada Quay");
  model->RefreshUser();
  Answer("Ben", "b.png");
  const auto late = pictures->Answer;
  model->RefreshUser();
  // The failed refresh clears the user, so the late b.png finds no address to match and the
  // picture of a.png stays.
  network->Person->ReportFail(MakeFailure<Exception>("Offline"));
  late->Dispatch(MakeRef<Lumen::Texture>(1, 1));  // of somebody who has gone
  EXPECT_EQ(model->UserImage().Value(), picture);
  EXPECT_FALSE(model->User().Value());
  EXPECT_THAT(pictures->Asked, ElementsAre("a.png", "b.png"));
  EXPECT_EQ(Told(), "known known known unknown ");
}

TEST_F(FacebookModelTest, TellsHowSigningInEnds) {
  // Both rounds use the same model, so the second also shows that a login can follow another. The
  // user request made by Login is left open, which is why neither "known" nor "unknown" is told.
  for (const bool succeeds : {true, false}) {
    const auto login = model->Login();
    EXPECT_TRUE(model->IsAttemptingLogin());
    if (succeeds) {
      // Even false has to count as a success, as it only denies a merge of accounts.
      network->Signing->Dispatch(false);
    } else {
      network->Signing->ReportFail(MakeFailure<Exception>("Refused"));
    }
    EXPECT_FALSE(model->IsAttemptingLogin());
    EXPECT_EQ(Told(), succeeds ? "trying in " : "trying refused ");
  }
}

TEST_F(FacebookModelTest, OnlyWhatWasPostedCounts) {
  const auto post = MakeRef<FacebookPost>();
  *post = {.Title = "Jackpot",
           .Caption = {},
           .Description = "Won",
           .ClickUrl = "u",
           .ImageUrl = "i",
           .EventType = "win"};
  // An absent text is printed as nothing, which leaves "Caption: , ".
  EXPECT_EQ(post->ToString(),
            "Title: Jackpot, Caption: , Description: Won, ClickUrl: u, ImageUrl: i, EventType: win");
  model->ShareToWall(post);
  // The first share fails and the second succeeds. If failures were logged too, "shared win" would
  // be sent twice.
  network->Sharing->ReportFail(MakeFailure<Exception>("Cancelled"));
  model->ShareToWall(post);
  network->Sharing->Dispatch("p1");
  // The caption has no place here, since the dialog doesn't take one.
  EXPECT_EQ(network->Shared, "u Jackpot Won i");
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("shared win"));
}

TEST_F(FacebookModelTest, WithoutANetworkPromisesFail) {
  // Replaces the network of the fixture. The model notices at once because it doesn't keep the
  // service between calls.
  models->Context->Register<IFacebookService>(ServiceType::Public, nullptr);
  EXPECT_FALSE(model->IsLoggedIn());
  EXPECT_FALSE(model->IsLogoutSupported());
  EXPECT_EQ(model->InitializeFacebook()->State(), PromiseState::Failed);
  EXPECT_EQ(model->Login()->State(), PromiseState::Failed);
  // No promise had to be settled for these. "unknown" comes first because Login refreshes the user
  // before it raises LoggingIn.
  EXPECT_EQ(Told(), "unknown trying refused ");
  // These two return no promise, so the test only shows that they get by without a service.
  model->ShareToWall(MakeRef<FacebookPost>());
  model->Logout();
}

}  // namespace
}  // namespace Veltro
