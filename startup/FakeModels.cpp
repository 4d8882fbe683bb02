#include "startup/FakeModels.h"

#include <algorithm>
#include <vector>

#include "app/economy/FakeWalletModel.h"
#include "base/ProcessState.h"
#include "base/Rows.h"
#include "bridges/social/FakeFacebookModel.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

struct FakeModel {
  std::string_view Name;
  void (*Add)(ModelLocator& models);
};

constexpr FakeModel FakeModels[] = {
    {"wallet", [](ModelLocator& models) { models.AddModel<FakeWalletModel>(); }},
    {"facebook", [](ModelLocator& models) {
       const std::string& backend = ApplicationConfigurationStorage::Instance().EbrixHost;
       // The host is read when the row runs, not when the name is asked for, so the configuration
       // must hold it by then.
       const auto network = MakeRef<FakeFacebookModel>(backend + "/files/players/ann.png");
       models.AddModel(network);
       // No screen asks this model to sign somebody in.
       models.OnModelsInitialize.Add(&*network, [&network = *network] { network.Login(); });
     }}};

std::vector<const FakeModel*> used;
const ProcessState usedState([] { used.clear(); });

// Whoever asks for a model gets the first one that fits.
const Row<ModelLocator> fakes(ModelOrder::Fakes, [](ModelLocator& models) {
  for (const FakeModel* fake : used) fake->Add(models);
});

}  // namespace

bool UseFakeModel(std::string_view name) {
  const auto fake = std::ranges::find(FakeModels, name, &FakeModel::Name);
  if (fake == std::end(FakeModels)) return false;
  used.push_back(fake);
  return true;
}

}  // namespace Veltro
