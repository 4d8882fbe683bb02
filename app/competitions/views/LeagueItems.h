#pragma once

#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"

// Rows that only show what their templates say.
namespace Veltro {

class ClubStandingItemPresenter final : public PresenterBehaviour {};
class PlayerContributionItemPresenter final : public PresenterBehaviour {};

class ClubStandingItemView final
    : public ViewBehaviour<ClubStandingItemPresenter, Prefabs::Views::ClubStandingItemProperties> {};
class PlayerContributionItemView final
    : public ViewBehaviour<PlayerContributionItemPresenter,
                           Prefabs::Views::PlayerContributionItemProperties> {};

}  // namespace Veltro
