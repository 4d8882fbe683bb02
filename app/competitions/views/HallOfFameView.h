/*
 * Declares the hall's view, the view of a single row and the prefab properties that go with them.
 * A podium place and a row share HallOfFameItemProperties, so the same routine can fill either.
 */
#pragma once

#include <vector>

#include "app/clubs/ComponentBuilder.h"
#include "app/competitions/views/HallOfFamePresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/scrolling/ScrollPositionIndicator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs {

class HallOfFameItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  Lumen::Handle<Lumen::Object> ClubLogo;
  Lumen::Handle<Lumen::Label> RankPlayerText, PlayerScoreText;
  Lumen::Handle<Lumen::PlainLabel> BestPlayerText, ClubNameText;
};

}  // namespace Veltro::Prefabs

namespace Veltro::Prefabs::Views {

class HallOfFameProperties : public PrefabBehaviour {
 public:
  // The best one's place comes first. The size decides how many contributors stand on the podium
  // before the list begins.
  std::vector<Lumen::Handle<Prefabs::HallOfFameItemProperties>> TopThreeContributors;
  Lumen::Handle<Lumen::RectTransform> BestPlayersScrollContentTransform;
  // The pattern from which rows_ builds the rows of the list.
  Lumen::Handle<Lumen::Object> BestPlayerListItem;
  Lumen::Handle<Lumen::Button> BackButton;
  // The type is written with its namespace because the member bears the same name.
  Lumen::Handle<Veltro::ScrollPositionIndicator> ScrollPositionIndicator;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Has nothing to do, but ViewBehaviour takes a presenter type as its first argument.
class HallOfFameItemPresenter final : public PresenterBehaviour {};

// The hall fills what it shows.
class HallOfFameItemView final
    : public ViewBehaviour<HallOfFameItemPresenter, Prefabs::HallOfFameItemProperties> {
 public:
  Ref<IHallOfFameItemDecorator> Decorator;

  using Base::Initialize;
  // Stores the row's item. The using above is needed, as this overload would otherwise hide the
  // base's Initialize.
  void Initialize(const Ref<IHallOfFameItemDecorator>& decorator) { Decorator = decorator; }
};

// A podium for the first three, and a list of the others.
class HallOfFameView final : public ViewBehaviour<HallOfFamePresenter, Prefabs::Views::HallOfFameProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnUiEnabledChanged(bool enabled);
  void OnTopContributorsLoaded();
  Lumen::Handle<Prefabs::HallOfFameItemProperties> PlaceOf(const Ref<IHallOfFameItemDecorator>& item,
                                                           std::size_t index);
  void Show(const Ref<IHallOfFameItemDecorator>& item, const Prefabs::HallOfFameItemProperties& place);

  // Gets its prefab and parent in Initialize, which has to run before the first Build.
  ComponentBuilder<HallOfFameItemView, IHallOfFameItemDecorator> rows_;
};

}  // namespace Veltro
