#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Text.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

struct AbTest;
using IAbTest = const AbTest;

// The running app as a whole.
class IApplicationModel : public virtual IModel {
 public:
  // Starts the session with the backend.
  virtual Ref<Promise<>> Startup() = 0;

  virtual Text TermsAndConditionsUrl() const = 0;
  virtual Text PrivatePolicyUrl() const = 0;
  virtual std::int32_t ReinitInterval() const = 0;    // in seconds; 0: never
  virtual std::int64_t ServerTimeOffset() const = 0;  // in milliseconds
  virtual std::int64_t ServerTime() const = 0;        // in milliseconds since 1970
  virtual bool DisplayFeedbackButton() const = 0;

  virtual bool IsRestartEnabled() const = 0;
  virtual bool IsAwaitingRestart() const = 0;

  virtual IBindableProperty<bool>& InputEnabled() = 0;
  virtual void EnableInput() = 0;
  virtual void DisableInput() = 0;
  virtual IBindableProperty<bool>& UIEnabled() = 0;  // whether buttons of the screens can be used
  virtual void EnableUI() = 0;
  virtual void DisableUI() = 0;

  // While restarts are disabled, one that is asked for waits until they are enabled again.
  Event<> RestartRequired;
  virtual void RestartApplication() = 0;
  virtual void EnableRestart(bool forceRestart) = 0;
  virtual void DisableRestart() = 0;
  virtual void QuitApplication() = 0;

  // Names of states: the present one and the one before.
  Event<std::string, std::string> LocationChanged;
  virtual IBindableProperty<std::string>& PreviousLocation() = 0;
  virtual IBindableProperty<std::string>& CurrentLocation() = 0;
  virtual void ChangeLocation(std::string_view value) = 0;

  virtual List<Ref<IAbTest>> AbTesting() const = 0;
  virtual Text GetAbTestByKey(std::string_view key) const = 0;
};

class IPallowApplicationModel : public virtual IApplicationModel {
 public:
  virtual IBindableProperty<bool>& BackgroundMusicEnabled() = 0;
  virtual void SetBackgroundMusicStatus(bool isEnabled) = 0;
};

}  // namespace Veltro
