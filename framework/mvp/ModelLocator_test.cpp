/*
 * Tests the life of models in a locator: creation at the first request, start, reset and end, and
 * also lookup and the passing on of frames and pauses. The models note their steps in one shared
 * list, whose order shows the order of the calls. AppModels adds the shop before both wallets, and
 * the expectations rest on that order.
 */
#include "framework/mvp/ModelLocator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/mvp/Model.h"
#include "framework/mvp/ModelLocatorBehaviour.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Global, because the locator makes the models without arguments. It outlives a test, so the
// fixture clears it.
std::vector<std::string> seen;

class Noting : public Model {
 public:
  explicit Noting(std::string name) : name_(std::move(name)) {}
  void Initialize() override { seen.push_back(name_ + " starts"); }
  void Reset() override { seen.push_back(name_ + " resets"); }
  void Dispose() override { seen.push_back(name_ + " ends"); }

 private:
  std::string name_;
};

// Virtual inheritance leaves a Wallet with one IModel, shared by Noting and IWallet, so that
// Noting's Initialize serves both.
class IWallet : public virtual IModel {
 public:
  virtual int Balance() const = 0;
};
class Wallet : public Noting, public virtual IWallet {
 public:
  Wallet() : Noting("wallet") {}
  int Balance() const override { return 5; }
};
class SecondWallet : public Noting, public virtual IWallet {
 public:
  SecondWallet() : Noting("second wallet") {}
  int Balance() const override { return 7; }
};
class Shop : public Noting {
 public:
  Shop() : Noting("shop") {}
  void Initialize() override {
    Noting::Initialize();
    // The wallet starts after the shop but can be asked already, as all models are added before
    // the first one starts.
    seen.push_back("shop sees " + std::to_string(Get<IWallet>()->Balance()));
  }
};

class SceneModel : public Lumen::Component, public IModel {
 public:
  void Initialize(IModelLocator& locator, const Ref<IVeltroContext>&) override {
    // Unlike Model, it never removes this listener and hears of no reset or end.
    locator.OnModelsInitialize.Add(this, [] { seen.push_back("scene model starts"); });
  }
};

class AppModels : public ModelLocator {
  void CreateModels() override {
    AddModel<Shop>();
    AddModel<Wallet>();
    AddModel<SecondWallet>();
  }
};

class Badge : public ModelLocatorBehaviour {};

class ModelLocatorTest : public testing::Test {
 protected:
  ModelLocatorTest() { seen.clear(); }
  std::vector<std::string> Take() { return std::exchange(seen, {}); }

  Lumen::Handle<Lumen::Object> object = Lumen::Object::Make("Models");
  Lumen::Handle<AppModels> models = object->Add<AppModels>();
};

TEST_F(ModelLocatorTest, ModelsLiveInTheirOrderFromTheFirstRequestOn) {
  const auto scene = Lumen::Object::Make("Scene model", object)->Add<SceneModel>();
  const auto inactive = Lumen::Object::Make("Inactive", object);
  inactive->SetActive(false);
  inactive->Add<SceneModel>();
  // Adding components creates no models; only a request does.
  EXPECT_THAT(Take(), ElementsAre());

  // The badge sits on an object of its own and finds the locator through the world. Only one scene
  // model starts, as the inactive one isn't collected.
  EXPECT_EQ(Lumen::Object::Make("Badge")->Add<Badge>()->Get<SceneModel>(), scene);
  EXPECT_THAT(Take(), ElementsAre("shop starts", "shop sees 5", "wallet starts", "second wallet starts",
                                  "scene model starts"));
  // A Model stops listening once it is initialised, so only the scene model starts a second time.
  models->InitializeModels();
  EXPECT_THAT(Take(), ElementsAre("scene model starts"));

  for (int restart = 0; restart < 2; ++restart) {
    models->ResetModels();
    EXPECT_THAT(Take(), ElementsAre("shop resets", "wallet resets", "second wallet resets"));
  }

  const Lumen::Handle<IWallet> wallet = models->Get<IWallet>();
  // Destroying the object disposes of the models in their order, and the handle to the wallet
  // turns empty.
  object->Destroy();
  EXPECT_THAT(Take(), ElementsAre("shop ends", "wallet ends", "second wallet ends"));
  EXPECT_FALSE(wallet) << "It hears nothing any more";
}

TEST_F(ModelLocatorTest, TheFirstFittingModelIsFoundAndAMissingOneIsNamed) {
  // Both wallets fit and the one added first wins; the second request is answered from the cache.
  EXPECT_EQ(models->Get<IWallet>()->Balance(), 5);
  EXPECT_EQ(models->Get<IWallet>()->Balance(), 5);
  // Asked for by its own class, the second wallet is found behind the first.
  EXPECT_EQ(models->Get<SecondWallet>()->Balance(), 7);
  class IClubsModel : public virtual IModel {};
  // A miss isn't cached, so the second request searches again and fails with the same message.
  for (int request = 0; request < 2; ++request) {
    try {
      models->Get<IClubsModel>();
      FAIL();
    } catch (const KeyNotFoundException& error) {
      EXPECT_STREQ(error.what(), "IClubsModel not found. Was it added to the ModelLocator?");
    }
  }
}

TEST_F(ModelLocatorTest, TellsOfFramesAndPauses) {
  Tracked owner;
  models->OnUpdate.Add(&owner, [] { seen.push_back("frame"); });
  models->OnPause.Add(&owner, [](bool paused) { seen.push_back(paused ? "pause" : "resume"); });
  // One step of the world raises OnUpdate once.
  Lumen::World::Step(0.02);
  Lumen::App::SetPaused(true);
  Lumen::App::SetPaused(false);
  EXPECT_THAT(seen, ElementsAre("frame", "pause", "resume"));
}

}  // namespace
}  // namespace Veltro
