/*
 * Checks how link settings are read, from a bundle packed in memory and without any bundle. A
 * small locator holds the link model and a fake assets model; the first Get makes the models and
 * so loads the settings. Warnings are caught through a console log target.
 */
#include "framework/app/LinkModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

class PackagedAssets final : public Model, public virtual Norvik::IAssetsModel {
 public:
  // Null until a test sets it, and then no asset is found, as if the settings were not packaged.
  Ref<Lumen::Bundle> Bundle;

 protected:
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info& type) const override {
    return Bundle ? Bundle->Load(path, type) : nullptr;
  }
};

class LinkModels final : public ModelLocator {
 public:
  // Made along with the locator and not in CreateModels, so that a test can fill in the bundle
  // before the models are made.
  const Ref<PackagedAssets> Assets = MakeRef<PackagedAssets>();

 protected:
  void CreateModels() override {
    AddModel<LinkModel>();
    AddModel(Assets);
  }
};

TEST(LinkModelTest, SupportsWhatTheLastRowOfATypeSays) {
  // The target has to be added first, so that the warnings reach the console log that TestLog
  // reads.
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  const auto models = Lumen::Object::Make("Models")->Add<LinkModels>();
  // Must come before the Get below, because the link model loads its settings only once, while it
  // is initialized.
  models->Assets->Bundle = Lumen::Bundle::FromBytes(
      Lumen::Bundle::Pack({{LinkModel::LinkDataModelPath, R"({"class": "LinkDataModel", "LinkTypeInfo": [
            {"LinkType": "ravelin", "Supported": true}, {"LinkType": "Unheard", "Supported": true},
            {"LinkType": "Pallow", "Supported": false}, {"LinkType": "PALLOW", "Supported": true},
            {"LinkType": "Tarnwick", "Supported": true}, {"LinkType": "tarnwick"}]})"}}));
  const auto links = models->Get<ILinkModel>();
  // "ravelin" matches in spite of its small letters.
  EXPECT_TRUE(links->IsLinkTypeSupported(LinkType::Ravelin));
  // The rows say false for "Pallow" and then true for "PALLOW"; both name one type, and the later
  // row wins.
  EXPECT_TRUE(links->IsLinkTypeSupported(LinkType::Pallow));
  // The second row leaves Supported out, so it keeps its default of false and overrides the true
  // before it.
  EXPECT_FALSE(links->IsLinkTypeSupported(LinkType::Tarnwick));
  // No row names this type, so it is not in the map at all.
  EXPECT_FALSE(links->IsLinkTypeSupported(LinkType::None));
  EXPECT_THAT(log, Contains(HasSubstr("Unknown link type: Unheard")));
}

TEST(LinkModelTest, SupportsNothingWithoutSettings) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  const auto models = Lumen::Object::Make("Models")->Add<LinkModels>();
  // The bundle was never set, so loading gives null: the answer is false and the warning is
  // logged.
  EXPECT_FALSE(models->Get<ILinkModel>()->IsLinkTypeSupported(LinkType::Tarnwick));
  EXPECT_THAT(log, Contains(HasSubstr("Unable to load Link Data Model.")));
}

}  // namespace
}  // namespace Veltro
