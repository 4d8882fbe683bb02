/*
 * Registers the framework's own models. Each row pairs a place in ModelOrder with the function
 * that adds one model to a ModelLocator, and nothing here calls the rows. The explicit place
 * matters, because C++ leaves open in which order the static objects of different source files are
 * initialised.
 */
#include "base/Rows.h"
#include "framework/app/ForegroundService.h"
#include "framework/app/LinkModel.h"
#include "framework/app/OrientationModel.h"
#include "framework/app/PallowApplicationModel.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/errors/ErrorModel.h"
#include "framework/mvp/ModelLocator.h"
#include "framework/sound/AudioModel.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

// A pointer to a member function is enough here, as the model is added without arguments.
const Row<ModelLocator> errors(ModelOrder::Errors, &ModelLocator::AddModel<ErrorModel>);
const Row<ModelLocator> application(ModelOrder::Application, &ModelLocator::AddModel<PallowApplicationModel>);
const Row<ModelLocator> store(ModelOrder::PersistentStore, &ModelLocator::AddModel<PersistentStoreModel>);
const Row<ModelLocator> foreground(ModelOrder::Foreground, &ModelLocator::AddModel<ForegroundService>);
const Row<ModelLocator> audio(ModelOrder::Audio, &ModelLocator::AddModel<AudioModel>);
const Row<ModelLocator> orientation(ModelOrder::Orientation, &ModelLocator::AddModel<OrientationModel>);
const Row<ModelLocator> linkTypes(ModelOrder::Links, &ModelLocator::AddModel<LinkModel>);

}  // namespace
}  // namespace Veltro
