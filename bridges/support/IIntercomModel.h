#pragma once

#include "contracts/session/ServerConfiguration.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The chat with the support, whose launcher floats over the app.
class IIntercomModel : public virtual IModel {
 public:
  virtual bool IsEnabled() const = 0;
  virtual bool IsVisible() const = 0;
  virtual void SetIsVisible(bool isVisible) = 0;
  virtual bool IsDebug() const = 0;
  virtual void SetIsDebug(bool isDebug) = 0;
  virtual IntercomNotificationPosition Position() const = 0;
  virtual void SetPosition(IntercomNotificationPosition position) = 0;

  virtual void ShowConversationsList() = 0;
  virtual void ShowMessageComposer() = 0;
};

}  // namespace Veltro
