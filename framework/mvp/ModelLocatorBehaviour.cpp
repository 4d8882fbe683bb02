/*
 * Gives scene components their way to the models and to the error model. The locator is looked up
 * in the world on first use and its handle kept.
 */
#include "framework/mvp/ModelLocatorBehaviour.h"

#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/IErrorModel.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(ModelLocatorBehaviour, (Lumen::Component), ())

IModelLocator& ModelLocatorBehaviour::ModelLocator() {
  if (!modelLocator_) modelLocator_ = Lumen::World::Find<IModelLocator>();
  return *modelLocator_;
}

void ModelLocatorBehaviour::ThrowError(const Ref<const Error>& error) { Get<IErrorModel>()->Post(error); }

void ModelLocatorBehaviour::ThrowError(const Ref<const Error>& error, const Listener<>& callback) {
  Get<IErrorModel>()->Post(error, callback);
}

void ModelLocatorBehaviour::ThrowErrorAndRestart(const Ref<const Error>& error) {
  ThrowError(error, RestartCallback());
}

Listener<> ModelLocatorBehaviour::RestartCallback() {
  // Holds the application model instead of this component, so it doesn't depend on the component
  // when it runs.
  return [application = Get<IApplicationModel>()] { application->RestartApplication(); };
}

}  // namespace Veltro
