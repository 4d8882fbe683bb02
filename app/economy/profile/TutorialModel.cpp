/*
 * Turns the tutorial asset into a list of tabs and a map of their contents, and tracks whether the
 * player has seen the tutorial. Load must run before the getters, which all look up their tab
 * through Find. The seen flag has two writers, the published configuration and SetTutorialSeen,
 * and the later one wins.
 */
#include "app/economy/profile/TutorialModel.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "base/Format.h"
#include "contracts/configuration/SessionSettings.h"
#include "framework/mvp/IAssetsModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void TutorialModel::Initialize() {
  VeltroContext()->Router()->Subscribe<ITutorialConfiguration>(this, &TutorialModel::OnConfiguration);
}

void TutorialModel::OnConfiguration(const Ref<ITutorialConfiguration>& configuration) {
  hasSeenTutorial_ = !configuration->Show;
}

void TutorialModel::Load() {
  const auto data =
      Get<Norvik::IAssetsModel>()->LoadFromCache<TutorialDataModel>(TutorialDataModel::TutorialDataPath);
  // Returning before the clear keeps the tabs of an earlier load.
  if (!data) return Log::Warn(this, "Unable to load tutorial data");
  tabs_.clear();
  for (const TutorialData& tab : data->TutorialData) {
    if (tab.TabNameKey.empty() || tab.InformationKey.empty()) {
      // As an error it would start the app anew, each time.
      Log::Warn(this, "Tab Name Key or Information Key is null/empty");
      continue;
    }
    const auto name = TranslationKeyNamed(tab.TabNameKey);
    const auto information = TranslationKeyNamed(tab.InformationKey);
    if (!name || !information) {
      // Names one key only: with both unknown, it is the tab's name that is reported.
      Log::Warn(this, "There is no text {0}", name ? tab.InformationKey : tab.TabNameKey);
      continue;
    }
    tabs_.push_back(*name);
    // If a name comes twice, the later record's contents replace the earlier ones.
    contents_.insert_or_assign(*name, Tab{*information, tab.Image.TexturePath(), tab.AnalyticsKey});
  }
}

std::string TutorialModel::GetImagePath(TranslationKeys tab) const {
  return Find(tab, "Image Path").ImagePath;
}
std::string TutorialModel::GetAnalyticsKey(TranslationKeys tab) const {
  return Find(tab, "Analytics Key").AnalyticsKey;
}
TranslationKeys TutorialModel::GetInformation(TranslationKeys tab) const {
  return Find(tab, "Tutorial Information").Information;
}

// The word in what only serves the message, to tell which getter was asked.
const TutorialModel::Tab& TutorialModel::Find(TranslationKeys tab, std::string_view what) const {
  const auto found = contents_.find(tab);
  if (found == contents_.end()) {
    throw KeyNotFoundException(Format("Could not find {0} for tab {1}", what, tab));
  }
  return found->second;
}

void TutorialModel::SetTutorialSeen() {
  // Set without waiting for the backend, so HasSeenTutorial is true as soon as this returns.
  hasSeenTutorial_ = true;
  VeltroContext()->Ebrix()->CallTutorialSeen();
}

}  // namespace Veltro
