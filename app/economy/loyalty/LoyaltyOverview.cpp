/*
 * Builds the overview from two pages in one scroller and wires them together. Both pages go
 * through Add, which ties their events to the presenter and the scroller, so a page needs to know
 * neither. The arrows follow the page that the scroller reports after a move.
 */
#include "app/economy/loyalty/LoyaltyOverview.h"

#include "app/economy/loyalty/LoyaltyCatalogPage.h"
#include "app/economy/loyalty/LoyaltyStatusPage.h"
#include "framework/statemachine/PrefabObject.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::Loyalty::LoyaltyOverviewProperties, (PrefabBehaviour),
         (StatusPrefab, CatalogPrefab, Container, Scroller, RightArrow, LeftArrow))
DESCRIBE(LoyaltyOverviewPresenter, (PresenterBehaviour), (Closed))
DESCRIBE(LoyaltyOverviewView, (LoyaltyOverviewView::Base), ())

void LoyaltyOverviewView::Initialize() {
  const auto list = &Prefab()->Container->Owner();
  // The order decides the page numbers: the status is page 0 and the catalogue page 1, which the
  // arrows count on.
  Add(*PrefabObject::Instantiate<LoyaltyStatusView>(Prefab()->StatusPrefab, list));
  Add(*PrefabObject::Instantiate<LoyaltyCatalogView>(Prefab()->CatalogPrefab, list));

  const auto scroller = Prefab()->Scroller;
  scroller->StartingPage = 0;
  // Runs only after a scroll; for the first display OnEnterState sets the arrows.
  scroller->OnScrollEnded.Add(this, [this] { ShowArrows(Prefab()->Scroller->CurrentPage() == 0); });
  Prefab()->LeftArrow->Clicked.Add(scroller.Get(), &ScrollSnap::PreviousScreen);
  Prefab()->RightArrow->Clicked.Add(scroller.Get(), &ScrollSnap::NextScreen);
}

void LoyaltyOverviewView::Add(ILoyaltyView& page) {
  page.Closed.Add(Presenter().Get(), &LoyaltyOverviewPresenter::TriggerClosed);
  page.ScrollLeft.Add(Prefab()->Scroller.Get(), &ScrollSnap::PreviousScreen);
  page.ScrollRight.Add(Prefab()->Scroller.Get(), &ScrollSnap::NextScreen);
}

void LoyaltyOverviewView::ShowArrows(bool onFirstPage) {
  // Exactly one arrow is active, which fits two pages; a third in the middle would need both.
  Prefab()->LeftArrow->Owner().SetActive(!onFirstPage);
  Prefab()->RightArrow->Owner().SetActive(onFirstPage);
}

}  // namespace Veltro
