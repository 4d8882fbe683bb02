#pragma once

#include "base/Exception.h"

namespace Veltro {

struct AccountStatus;
using IAccountStatus = const AccountStatus;

// The backend won't let this player in; the status says why.
class AccountStatusException : public Exception {
 public:
  explicit AccountStatusException(Ref<IAccountStatus> status) : accountStatus_(std::move(status)) {}

  const Ref<IAccountStatus>& AccountStatus() const { return accountStatus_; }

 private:
  Ref<IAccountStatus> accountStatus_;
};

}  // namespace Veltro
