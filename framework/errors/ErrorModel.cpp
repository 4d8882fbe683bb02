#include "framework/errors/ErrorModel.h"

#include <algorithm>

namespace Veltro {

bool ErrorModel::AddToQueue(const Ref<const Error>& error) {
  const auto makesNeedless = [&](const Ref<const Error>& queued) {
    return queued->IsEqual(error.Get()) ||
           (error->Group && queued->Group == error->Group && queued->Priority >= error->Priority);
  };
  if (std::ranges::any_of(queue_, makesNeedless)) return false;

  // The one that the player is reading stays first: it is the next to be popped. Behind it, in front of the
  // less important ones, but right behind the first of its own priority.
  const bool isReading = Any() && isDisplayingError_.Value();
  auto place = std::find_if(queue_.begin() + isReading, queue_.end(), [&](const Ref<const Error>& queued) {
    return queued->Priority <= error->Priority;
  });
  if (place != queue_.end() && (*place)->Priority == error->Priority) ++place;
  queue_.insert(place, error);
  return true;
}

}  // namespace Veltro
