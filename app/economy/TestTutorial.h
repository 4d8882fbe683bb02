/*
 * Gives tests a tutorial without tabs that counts as seen, to derive from and override in part.
 */
#pragma once

#include "app/economy/ITutorialModel.h"

namespace Veltro {

// For test models that only some questions concern.
class TestTutorial : public virtual ITutorialModel {
 public:
  std::vector<TranslationKeys> Tabs() const override { return {}; }
  bool HasSeenTutorial() const override { return true; }
  void Load() override {}
  std::string GetImagePath(TranslationKeys) const override { return {}; }
  std::string GetAnalyticsKey(TranslationKeys) const override { return {}; }
  // Returns the tab's own key, so a test can tell which tab was asked for.
  TranslationKeys GetInformation(TranslationKeys tab) const override { return tab; }
  void SetTutorialSeen() override {}
};

}  // namespace Veltro
