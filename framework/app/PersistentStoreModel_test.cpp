/*
 * Writes a value of each type, starts the model anew over the same folders and reads them back.
 * Then it checks removal and what happens when the disk is full.
 */
#include "framework/app/PersistentStoreModel.h"

#include <gtest/gtest.h>

#include "base/ProcessState.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class StoreAlone final : public ModelLocator {
 protected:
  void CreateModels() override { AddModel<PersistentStoreModel>(); }
};

// Each call builds a new object with its own locator and model, so nothing held in the first model
// can answer for the second.
Lumen::Handle<IPersistentStoreModel> Start() {
  return Lumen::Object::Make("Models")->Add<StoreAlone>()->Get<IPersistentStoreModel>();
}

TEST(PersistentStoreModelTest, KeepsEachKindOfValueApartAndOverARestart) {
  const Lumen::TestFolders folders;
  const Lumen::App::Folders paths = Lumen::App::Paths();
  auto store = Start();
  EXPECT_TRUE(store->AddOrUpdateKeyAndValue("name", "Ann"));
  // Needs more than 32 bits, so a narrowing on the way to the disk and back would show.
  EXPECT_TRUE(store->AddOrUpdateKeyAndValue("spins", std::int64_t{1} << 40));
  // A quarter is exact in binary, which allows the plain comparison below.
  EXPECT_TRUE(store->AddOrUpdateKeyAndValue("volume", 0.25));
  EXPECT_FALSE(store->AddOrUpdateKeyAndValue("name", ""));
  EXPECT_FALSE(store->AddOrUpdateKeyAndValue("", std::int64_t{1}));

  ResetForTests();
  // Puts back the folders noted at the start, so that the second model looks for its files where
  // the first one left them.
  Lumen::App::SetPaths(paths);
  store = Start();
  Text text;
  std::int64_t number = 0;
  double real = 0;
  EXPECT_TRUE(store->GetValueWithKey("name", text));
  EXPECT_TRUE(store->GetValueWithKey("spins", number));
  EXPECT_TRUE(store->GetValueWithKey("volume", real));
  EXPECT_EQ(text, "Ann");
  EXPECT_EQ(number, std::int64_t{1} << 40);
  EXPECT_EQ(real, 0.25);
  // The variable still holds "Ann" here; the failed search must empty it.
  EXPECT_FALSE(store->GetValueWithKey("spins", text));
  EXPECT_EQ(text, Text());

  EXPECT_TRUE(store->RemoveKey("spins"));
  EXPECT_FALSE(store->ContainsKey("spins"));
  EXPECT_TRUE(store->ContainsKey("volume"));

  Lumen::TestFolders::FillDisk();
  EXPECT_TRUE(store->AddOrUpdateKeyAndValue("name", "Bob"));  // is stored later
  EXPECT_TRUE(store->GetValueWithKey("name", text));
  EXPECT_EQ(text, "Bob");
}

}  // namespace
}  // namespace Veltro
