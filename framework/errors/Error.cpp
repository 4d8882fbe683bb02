/*
 * Copies errors to attach callbacks, so that the shared instances stay as they are.
 */
#include "framework/errors/Error.h"

#include <tuple>

namespace Veltro {

Ref<const Error> Error::CloneWithCallbacks() const { return WithCallBack({}, true); }

Ref<const Error> Error::WithCallBack(Listener<> callBack, bool keepExistingCallbacks) const {
  // Clone is virtual, so the copy keeps the derived class.
  const Ref<Error> clone = Clone();
  if (keepExistingCallbacks) clone->callBack_ = callBack_;
  if (callBack) clone->callBack_.push_back(std::move(callBack));
  return clone;
}

bool Error::IsEqual(const Error* other) const {
  const auto fields = [](const Error& error) {
    return std::tie(error.Title, error.Description, error.IsDismissable, error.Group, error.Priority);
  };
  // Null is ruled out first, as fields dereferences its argument.
  return other && fields(*this) == fields(*other);
}

}  // namespace Veltro
