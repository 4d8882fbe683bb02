#pragma once

#include <boost/describe/enum.hpp>

#include "app/payments/store/IAppStore.h"

namespace Veltro {

enum class AppStoreState : std::int32_t {
  Unknown,  // not initialised, or not successfully
  Initializing,
  Fetching,
  Ready,
  Purchasing,
  Deferred,    // nothing to do, but something paid is held
  Delivering,  // the backend verifies a purchase
  Resuming
};
BOOST_DESCRIBE_ENUM(AppStoreState, Unknown, Initializing, Fetching, Ready, Purchasing, Deferred, Delivering,
                    Resuming)

// Says what the store may do now.
class IAppStoreStateMachine {
 public:
  virtual ~IAppStoreStateMachine() = default;

  Event<AppStoreState, AppStoreState> ChangedState;  // from, to

  virtual AppStoreState CurrentState() const = 0;
  // What came with the latest change: the purchase in flight, if any.
  virtual Ref<BasePromise> AsyncState() const = 0;

  // A refused change leaves everything as it is.
  virtual bool TryUpdateState(AppStoreState newState, Ref<BasePromise> data = {}) = 0;
  virtual void ReturnToPreviousState() = 0;
};

class AppStoreStateMachine final : public IAppStoreStateMachine {
 public:
  explicit AppStoreStateMachine(Ref<IAppStoreLogger> appStoreLogger = {})
      : appStoreLogger_(std::move(appStoreLogger)) {}

  AppStoreState CurrentState() const override { return currentState_; }
  Ref<BasePromise> AsyncState() const override { return asyncState_; }
  bool TryUpdateState(AppStoreState newState, Ref<BasePromise> data = {}) override;
  void ReturnToPreviousState() override { TryUpdateState(previousState_); }

 private:
  const Ref<IAppStoreLogger> appStoreLogger_;
  AppStoreState currentState_ = AppStoreState::Unknown;
  AppStoreState previousState_ = AppStoreState::Unknown;
  Ref<BasePromise> asyncState_;
};

}  // namespace Veltro
