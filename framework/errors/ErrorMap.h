#pragma once

#include <unordered_map>

#include "framework/errors/Error.h"

namespace Veltro {

// Which error the player is told for which failure, and what then happens when it is dismissed.
template <class TException, class TError = Error>
class ErrorMap {
 public:
  void AddHandledError(const TException& key, Ref<const TError> error, Listener<> callback = {}) {
    handled_.insert_or_assign(key, Handled{std::move(error), std::move(callback)});
  }

  bool IsHandledException(const TException& key) const { return handled_.contains(key); }
  // These need a handled one.
  const Ref<const TError>& GetErrorForException(const TException& key) const {
    return handled_.at(key).error;
  }
  const Listener<>& GetCallbackForException(const TException& key) const { return handled_.at(key).callback; }

  // The error to post, with its callback; none for what isn't handled.
  Ref<const Error> ProcessException(const TException& key) const {
    const auto found = handled_.find(key);
    if (found == handled_.end() || !found->second.error) return nullptr;
    return found->second.error->WithCallBack(found->second.callback, false);
  }

 private:
  struct Handled {
    Ref<const TError> error;
    Listener<> callback;
  };

  std::unordered_map<TException, Handled> handled_;
};

}  // namespace Veltro
