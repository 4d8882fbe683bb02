/*
 * Declares two kinds of rows as bare combinations of a template, a presenter and a view, with all
 * behavior left to the base classes.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

// Rows that only show what their templates say.
namespace Veltro::Prefabs::Views {

class ClubStandingItemProperties : public PrefabBehaviour {};

class PlayerContributionItemProperties : public PrefabBehaviour {
 public:
  // These names are repeated in the DESCRIBE list of the source file, so a renamed field has to be
  // renamed there too.
  Lumen::Handle<Lumen::Label> PositionNumber, PlayerScore;
  Lumen::Handle<Lumen::PlainLabel> PlayerName;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class ClubStandingItemPresenter final : public PresenterBehaviour {};
class PlayerContributionItemPresenter final : public PresenterBehaviour {};

class ClubStandingItemView final
    : public ViewBehaviour<ClubStandingItemPresenter, Prefabs::Views::ClubStandingItemProperties> {};
class PlayerContributionItemView final
    : public ViewBehaviour<PlayerContributionItemPresenter,
                           Prefabs::Views::PlayerContributionItemProperties> {};

}  // namespace Veltro
