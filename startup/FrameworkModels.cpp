#include "base/Rows.h"
#include "framework/app/ForegroundService.h"
#include "framework/app/LinkModel.h"
#include "framework/app/OrientationModel.h"
#include "framework/app/PallowApplicationModel.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/errors/ErrorModel.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/sound/AudioModel.h"

namespace Veltro {
namespace {

const Row<ModelLocator> errors(1, [](ModelLocator& models) { models.AddModel<ErrorModel>(); });
const Row<ModelLocator> application(4,
                                    [](ModelLocator& models) { models.AddModel<PallowApplicationModel>(); });
const Row<ModelLocator> store(14, [](ModelLocator& models) { models.AddModel<PersistentStoreModel>(); });
const Row<ModelLocator> foreground(22, [](ModelLocator& models) { models.AddModel<ForegroundService>(); });
const Row<ModelLocator> audio(39, [](ModelLocator& models) { models.AddModel<AudioModel>(); });
const Row<ModelLocator> orientation(41, [](ModelLocator& models) { models.AddModel<OrientationModel>(); });
const Row<ModelLocator> linkTypes(42, [](ModelLocator& models) { models.AddModel<LinkModel>(); });

}  // namespace
}  // namespace Veltro
