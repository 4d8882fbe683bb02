#include "platform/device/system/NativeUtils.h"

#include "core/threads/LumenHelper.h"

namespace Veltro {

Ref<Promise<>> NativeUtils::OpenAppSettings() {
  if (!return_) {
    return_ = MakeRef<Promise<>>();
    lifecycle_->ApplicationPaused.Add(this, &NativeUtils::WhenPaused);
  }
  return return_;
}

void NativeUtils::WhenPaused(bool paused) {
  if (paused) return;
  lifecycle_->ApplicationPaused.Remove(this, &NativeUtils::WhenPaused);
  std::exchange(return_, nullptr)->Dispatch();
}

}  // namespace Veltro
