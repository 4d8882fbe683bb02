#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Text.h"

namespace Veltro {

// Something that the player is told about. Title and description are keys of the text tables; the description
// is also the error's identity in logs and analytics. Errors never change: those with a callback are copies.
class Error {
 public:
  static constexpr std::int32_t PriorityLow = 0;
  static constexpr std::int32_t PriorityDefault = 500;
  static constexpr std::int32_t PriorityHigh = 1000;

  explicit Error(std::string description, std::string title = "ERROR_GENERIC_TITLE",
                 bool isDismissable = true, Text group = {}, std::int32_t priority = PriorityDefault)
      : Title(std::move(title)),
        Description(std::move(description)),
        IsDismissable(isDismissable),
        Group(std::move(group)),
        Priority(priority) {}
  virtual ~Error() = default;

  const std::string Title;
  const std::string Description;
  const bool IsDismissable;
  const Text Group;  // within one, the higher priority keeps the others out
  const std::int32_t Priority;

  // To be called in this order when the player dismisses it.
  const std::vector<Listener<>>& CallBack() const { return callBack_; }

  virtual Ref<Error> Clone() const { return CloneAs<Error>(); }  // without callbacks, of the same class
  Ref<const Error> CloneWithCallbacks() const;
  Ref<const Error> WithCallBack(Listener<> callBack, bool keepExistingCallbacks) const;

  // Callbacks and class don't count.
  bool IsEqual(const Error* other) const;

  // Known ones, shared by all who post them. They stand here so that static tables elsewhere can hold them.
  static inline const Ref<const Error> ApplicationStart = MakeRef<Error>("ERROR_APPLICATION_STARTUP_FAILED");
  static inline const Ref<const Error> ApplicationStartConnectionError =
      MakeRef<Error>("ERROR_APPLICATION_STARTUP_CONNECTION_FAILED");
  static inline const Ref<const Error> InvalidBonus = MakeRef<Error>("ERROR_BONUS_INVALID");
  static inline const Ref<const Error> FacebookMerge = MakeRef<Error>("ERROR_FACEBOOK_MERGE");
  static inline const Ref<const Error> FacebookLogin = MakeRef<Error>("ERROR_FACEBOOK_LOGIN");
  static inline const Ref<const Error> FacebookLogout = MakeRef<Error>("ERROR_FACEBOOK_LOGOUT");
  static inline const Ref<const Error> FacebookPasswordChanged =
      MakeRef<Error>("ERROR_FACEBOOK_PASSWORD_CHANGED");
  static inline const Ref<const Error> FacebookAppDeauthorized =
      MakeRef<Error>("ERROR_FACEBOOK_APP_DEAUTHORIZED");
  static inline const Ref<const Error> PersistentStore = MakeRef<Error>("ERROR_PERSISTENT_STORE");
  static inline const Ref<const Error> ApplicationRestart =
      MakeRef<Error>("ERROR_APPLICATION_RESTART", "ERROR_APPLICATION_TITLE", true, Text(), PriorityLow);
  static inline const Ref<const Error> UnableToAwardCoins = MakeRef<Error>("ERROR_CRM_COINS");
  static inline const Ref<const Error> UnableToAwardLoyaltyPoints =
      MakeRef<Error>("ERROR_CRM_LOYALTY_POINTS");
  static inline const Ref<const Error> UnableToSubmitDetails = MakeRef<Error>("ERROR_CRM_DETAILS_NOT_SENT");
  static inline const Ref<const Error> GenericError = MakeRef<Error>("ERROR_GENERIC");

 protected:
  template <class T>
  Ref<Error> CloneAs() const {
    return MakeRef<T>(Description, Title, IsDismissable, Group, Priority);
  }

 private:
  std::vector<Listener<>> callBack_;
};

}  // namespace Veltro
