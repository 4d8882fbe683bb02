#pragma once

#include "framework/errors/Error.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Messages that wait for somebody to show them.
template <class TMessage>
class IMessengerModel : public virtual IModel {
 public:
  using Message = Ref<const TMessage>;

  // Told that messages wait; also at once, when some do already.
  virtual void Subscribe(Listener<> subscriber) = 0;
  virtual void Unsubscribe(const Listener<>& subscriber) = 0;
  virtual void ClearSubscribers() = 0;
  Event<> Cleared;

  // While it is disabled, messages wait in silence.
  virtual bool IsEnable() const = 0;
  virtual void Enable() = 0;
  virtual void Disable() = 0;

  virtual void Post(const Message& message) = 0;

  // Peek and Pop need a message.
  virtual bool Any() const = 0;
  virtual Message Peek() const = 0;
  virtual Message Pop() = 0;
  virtual void Clear() = 0;
};

// The errors that the player is still to see, the most important first.
class IErrorModel : public virtual IMessengerModel<Error> {
 public:
  virtual IBindableProperty<bool>& IsDisplayingError() = 0;
  virtual IBindableProperty<bool>& IsDisplayingNetworkLoss() = 0;
  virtual void NotifyErrorDisplayed() = 0;
  virtual void NotifyErrorDismissed() = 0;
  virtual void NotifyNetworkLossDisplayed() = 0;
  virtual void NotifyNetworkLossDismissed() = 0;

  using IMessengerModel<Error>::Post;
  // The callback runs when the player dismisses the error, instead of its own.
  virtual void Post(const Ref<const Error>& error, const Listener<>& callback) = 0;
};

}  // namespace Veltro
