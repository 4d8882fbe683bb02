/*
 * Holds the enabled flag and the launcher position itself, while visibility and debug state are
 * read from the service each time.
 */
#pragma once

#include "bridges/support/IIntercomModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class IntercomModel final : public Model, public virtual IIntercomModel {
 public:
  void Initialize() override;
  void Dispose() override { Disable(); }

  bool IsEnabled() const override { return isEnabled_; }
  bool IsVisible() const override;
  void SetIsVisible(bool isVisible) override;
  bool IsDebug() const override;
  void SetIsDebug(bool isDebug) override;
  IntercomNotificationPosition Position() const override { return position_; }
  // Only stored; the service is not told.
  void SetPosition(IntercomNotificationPosition position) override { position_ = position; }

  void ShowConversationsList() override;
  void ShowMessageComposer() override;

 private:
  void WhenConfigured(const Ref<IConfiguration>& configuration);
  void Disable();

  // Says what the configuration allows, not whether a session is open. WhenConfigured() sets it
  // and Disable() clears it.
  bool isEnabled_ = false;
  IntercomNotificationPosition position_ = IntercomNotificationPosition::Unknown;
};

}  // namespace Veltro
