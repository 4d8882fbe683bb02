/*
 * Shows campaign messages on a tile, one sliding in after the other. The presenter keeps the list
 * and follows the model's events for its own tile; the view keeps the index of the message on the
 * left picture and moves it on when a slide ends. A removed message stays in the list until the
 * view asks for the purge, so indices hold during a slide. From two messages on, the cycle feeds
 * itself: a slide ends, the pictures are switched, the interval passes and the next slide starts.
 */
#include "app/lobby/tiles/CrmTile.h"

#include <algorithm>

#include "app/liveops/ILiveOpsModel.h"
#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsTargetActions.h"
#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::CrmTileProperties, (PrefabBehaviour),
         (Sizer, Button, DefaultGraphic, LeftImage, RightImage, Animation, Pagination))
DESCRIBE(CrmTilePresenter, (PresenterBehaviour), ())
DESCRIBE(CrmTileView, (CrmTileView::Base), ())

namespace {

void ShowPicture(Lumen::RawImage& image, const Ref<Lumen::Texture>& picture) {
  image.SetTexture(picture);
  image.SetEnabled(true);
}

// One of the three is enough: a display action or a target action other than the None kind, or an
// end location.
bool LeadsToAnotherScreen(const ICrmTile& crm) {
  return !dynamic_pointer_cast<ILiveOpsNoneDisplayAction>(crm.DisplayAction()) ||
         !dynamic_pointer_cast<ILiveOpsNoneTargetAction>(crm.TargetAction()) || crm.EndLocation();
}

}  // namespace

// ---- The messages

void CrmTilePresenter::Initialize(const Ref<CrmTileDecorator>& tile) {
  tile_ = tile;
  const auto model = Get<ICrmTileModel>();
  for (const auto& crm : model->TryGetCrmsForTile(tile->TileId)) AddCrm(crm);
  model->CrmAdded.Add(this, &CrmTilePresenter::OnCrmAdded);
  model->CrmRemoved.Add(this, &CrmTilePresenter::OnCrmRemoved);
}

void CrmTilePresenter::AddCrm(const Ref<ICrmTile>& crm) {
  // Goes in before the event, since the view tells the first and the second message from later
  // ones by the count.
  crms_.push_back(crm);
  // Called on joining the tile, not on sliding into sight: a third message gets it while another
  // is still displayed.
  crm->ShowTile();
  TileAdded.Raise(crm->TileImage());
}

void CrmTilePresenter::OnCrmAdded(const Text& tileId, const Ref<ICrmTile>& crm) {
  if (tileId == tile_->TileId) AddCrm(crm);
}

void CrmTilePresenter::OnCrmRemoved(const Text& tileId, const Ref<ICrmTile>& crm) {
  if (tileId != tile_->TileId || std::ranges::find(crms_, crm) == crms_.end()) return;
  // Left in crms_ for now, so that the view's index goes on meaning the same message.
  removed_.push_back(crm);
  TileRemoved.Raise();
}

bool CrmTilePresenter::IsRemoved(std::int32_t index) const {
  return std::ranges::count(removed_, crms_.at(static_cast<std::size_t>(index))) > 0;
}

void CrmTilePresenter::PurgeRemovedCrms() {
  // Each removal erases one entry, the earliest: if message 1 was removed and added again, the
  // list 0, 1, 1 becomes 0, 1.
  for (const auto& crm : std::exchange(removed_, {})) {
    const auto found = std::ranges::find(crms_, crm);  // it may have come back since, at the end
    if (found != crms_.end()) crms_.erase(found);
  }
}

void CrmTilePresenter::CrmPressed(std::int32_t index) {
  // Also catches a press on an empty tile, where index and count are both 0.
  if (index < 0 || index >= TotalCrms()) {
    return Log::Warn(this, "CrmTile contains null crm at index {0}", index);
  }
  const auto crm = crms_[static_cast<std::size_t>(index)];
  crm->ClickTile();
  if (LeadsToAnotherScreen(*crm)) Get<ILiveOpsModel>()->QueueItem(crm);
}

// ---- The tile

void CrmTileView::Initialize(const Ref<CrmTileDecorator>& tile) {
  Prefab()->Button->SetInteractable(false);
  Prefab()->Button->Clicked.Add(this, &CrmTileView::OnButtonPressed);
  // Attached before the presenter is initialised, because that raises TileAdded for messages which
  // are there already.
  Presenter()->TileAdded.Add(this, &CrmTileView::OnTileAdded);
  Presenter()->TileRemoved.Add(this, &CrmTileView::OnTileRemoved);
  Presenter()->Initialize(tile);
  // Has to follow the presenter's Initialize, which stores the tile that IsSmallTile reads.
  Prefab()->DefaultGraphic->OverrideDefault(Presenter()->IsSmallTile());
}

void CrmTileView::OnTileAdded(const Ref<Lumen::Texture>& picture) {
  const std::int32_t total = Presenter()->TotalCrms();
  // The first message takes the left picture, the second takes the right one and sets the sliding
  // off. Later ones change just the page count here; SwitchTiles fetches their pictures when their
  // turn comes.
  if (total == 1) {
    Prefab()->Button->SetInteractable(true);
    ShowPicture(*Prefab()->LeftImage, picture);
  } else if (total == 2) {
    ShowPicture(*Prefab()->RightImage, picture);
    StartAnimatingTiles();
  }
  Prefab()->Pagination->SetPageCount(total, itemIndex_);
}

void CrmTileView::OnTileRemoved() {
  if (Presenter()->TotalCrms() > 1) {
    shouldPurgeTiles_ = true;  // the picture may be sliding
    if (Presenter()->IsRemoved(itemIndex_)) Prefab()->Button->SetInteractable(false);  // until the next slide
    return;
  }
  // With a single message nothing slides, so it can go at once.
  Presenter()->PurgeRemovedCrms();
  ShowEmpty();
}

void CrmTileView::ShowEmpty() {
  Prefab()->LeftImage->SetEnabled(false);
  Prefab()->RightImage->SetEnabled(false);
  Prefab()->Button->SetInteractable(false);
  // The next message to arrive will be number 0 again.
  itemIndex_ = 0;
}

void CrmTileView::StartAnimatingTiles() {
  Prefab()->Animation->AddListener(CrmTileAnimationState::AnimationStarted, this,
                                   &CrmTileView::OnAnimationStarted);
  Prefab()->Animation->AddListener(CrmTileAnimationState::AnimationEnded, this,
                                   &CrmTileView::OnAnimationEnded);
  // The first slide starts without delay; the interval is waited for before the later ones, in
  // AnimateLater.
  Prefab()->Animation->PlayAnimation(CrmTileAnimationState::ShouldAnimate);
}

void CrmTileView::StopAnimatingTiles() {
  Prefab()->Animation->RemoveListener(CrmTileAnimationState::AnimationStarted);
  Prefab()->Animation->RemoveListener(CrmTileAnimationState::AnimationEnded);
}

void CrmTileView::OnAnimationStarted() { Prefab()->Button->SetInteractable(false); }

void CrmTileView::OnAnimationEnded() {
  // Comes first, so that the count below is the one after the purge.
  SwitchTiles();
  Prefab()->Button->SetInteractable(Presenter()->TotalCrms() > 0);
}

void CrmTileView::SwitchTiles() {
  // The slide has just ended, so the list may shrink now; the index and both pictures are taken
  // anew from it below.
  if (std::exchange(shouldPurgeTiles_, false)) {
    Presenter()->PurgeRemovedCrms();
    Prefab()->Pagination->SetPageCount(Presenter()->TotalCrms(), Next());
  }
  if (Presenter()->TotalCrms() == 0) {
    StopAnimatingTiles();
    return ShowEmpty();
  }
  itemIndex_ = Next();
  Prefab()->LeftImage->SetTexture(Presenter()->Picture(itemIndex_));
  if (Presenter()->TotalCrms() > 1) {
    // Made ready for the next slide: with three messages and number 2 on the left, the right one
    // gets number 0.
    Prefab()->RightImage->SetTexture(Presenter()->Picture(Next()));
    StartRoutine(AnimateLater());
  } else {
    StopAnimatingTiles();
    itemIndex_ = 0;
  }
}

Lumen::Routine CrmTileView::AnimateLater() {
  co_yield Lumen::Seconds{static_cast<double>(Presenter()->ScrollInterval())};
  Prefab()->Animation->PlayAnimation(CrmTileAnimationState::ShouldAnimate);
  // Marks the message that is sliding in; itemIndex_ follows when the slide has ended.
  Prefab()->Pagination->SetCurrentPage(Next());
}

std::int32_t CrmTileView::Next() const {
  // Wraps round at the end, 0, 1, 2, 0 for three messages, and gives 0 for an empty list too.
  return itemIndex_ + 1 < Presenter()->TotalCrms() ? itemIndex_ + 1 : 0;
}

}  // namespace Veltro
