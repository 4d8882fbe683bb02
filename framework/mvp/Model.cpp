#include "framework/mvp/Model.h"

#include "lumen/scene/Frames.h"

namespace Veltro {

void Model::Initialize(IModelLocator& locator, const Ref<IVeltroContext>& context) {
  locator_ = &locator;
  context_ = context;
  locator.OnModelsInitialize.Add(this, &Model::WhenInitialized);
  locator.OnModelsReset.Add(this, &Model::WhenReset);
  locator.OnModelsDisposed.Add(this, &Model::WhenDisposed);
}

void Model::WhenInitialized() {
  locator_->OnModelsInitialize.Remove(this, &Model::WhenInitialized);
  Initialize();
}

// Whoever fails costs itself, and the models behind it still begin anew.
void Model::WhenReset() {
  Lumen::Frames::Attempt(this, [this] { Reset(); });
}

// Others are gone by the time that it would hear of anything again.
void Model::WhenDisposed() {
  Dispose();
  EndLife();
}

}  // namespace Veltro
