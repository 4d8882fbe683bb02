#pragma once

#include <vector>

#include "framework/mvp/IModelLocator.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

// What the tutorial's popup shows, tab by tab, and whether the player has seen it. A tab is known by the key
// of its title; asking for one that isn't loaded throws a KeyNotFoundException.
class ITutorialModel : public virtual IModel {
 public:
  virtual std::vector<TranslationKeys> Tabs() const = 0;
  virtual bool HasSeenTutorial() const = 0;
  virtual void Load() = 0;
  virtual std::string GetImagePath(TranslationKeys tab) const = 0;
  virtual std::string GetAnalyticsKey(TranslationKeys tab) const = 0;
  virtual TranslationKeys GetInformation(TranslationKeys tab) const = 0;
  virtual void SetTutorialSeen() = 0;
};

}  // namespace Veltro
