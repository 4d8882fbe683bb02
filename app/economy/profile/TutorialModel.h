/*
 * Declares the model behind the tutorial's tabs, which are identified by the translation key of
 * their name. Tabs gives their order and the getters give the contents of one tab.
 */
#pragma once

#include <map>

#include "app/economy/ITutorialModel.h"
#include "app/economy/profile/TutorialDataModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct TutorialConfiguration;

class TutorialModel final : public Model, public virtual ITutorialModel {
 public:
  void Initialize() override;

  // A copy, so a later Load doesn't change a list that a caller holds.
  std::vector<TranslationKeys> Tabs() const override { return tabs_; }
  bool HasSeenTutorial() const override { return hasSeenTutorial_; }
  void Load() override;
  std::string GetImagePath(TranslationKeys tab) const override;
  std::string GetAnalyticsKey(TranslationKeys tab) const override;
  TranslationKeys GetInformation(TranslationKeys tab) const override;
  void SetTutorialSeen() override;

 private:
  struct Tab {
    TranslationKeys Information{};
    std::string ImagePath;
    std::string AnalyticsKey;
  };

  void OnConfiguration(const Ref<const TutorialConfiguration>& configuration);
  // Throws KeyNotFoundException for a tab that was never loaded.
  const Tab& Find(TranslationKeys tab, std::string_view what) const;

  std::vector<TranslationKeys> tabs_;
  std::map<TranslationKeys, Tab> contents_;  // also of tabs from an earlier load
  // Stays false until a configuration or SetTutorialSeen says otherwise.
  bool hasSeenTutorial_ = false;
};

}  // namespace Veltro
