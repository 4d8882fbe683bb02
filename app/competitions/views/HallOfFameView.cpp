/*
 * Lays the contributors out: the first go to the podium's fixed places, the rest to rows built in
 * the scroll list. Initialize prepares the row builder, OnEnterState subscribes to the presenter,
 * and the presenter's event starts the filling. Show writes podium places and rows alike, as both
 * have the same properties.
 */
#include "app/competitions/views/HallOfFameView.h"

#include "app/clubs/rows/ClubLogo.h"
#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::HallOfFameItemProperties, (PrefabBehaviour),
         (PlayerIcon, ClubLogo, RankPlayerText, PlayerScoreText, BestPlayerText, ClubNameText))
DESCRIBE(Prefabs::Views::HallOfFameProperties, (PrefabBehaviour),
         (TopThreeContributors, BestPlayersScrollContentTransform, BestPlayerListItem, BackButton,
          ScrollPositionIndicator))
DESCRIBE(HallOfFameItemPresenter, (PresenterBehaviour), ())
DESCRIBE(HallOfFameItemView, (HallOfFameItemView::Base), ())
DESCRIBE(HallOfFameView, (HallOfFameView::Base), ())

void HallOfFameView::Initialize() {
  Presenter()->UiEnabled().AddListenerAndCallIt(this, &HallOfFameView::OnUiEnabledChanged);
  rows_.WithPrefab(Prefab()->BestPlayerListItem)
      .WithInitialParent(&Prefab()->BestPlayersScrollContentTransform->Owner());
}

void HallOfFameView::OnEnterState() {
  // Entered() ends the subscription when the view leaves its state.
  Presenter()->TopContributorsLoaded.Add(Entered(), this, &HallOfFameView::OnTopContributorsLoaded);
  Prefab()->BackButton->Clicked.Add(Entered(), [this] { Presenter()->GoBack(); });
}

void HallOfFameView::OnUiEnabledChanged(bool enabled) { Prefab()->BackButton->SetInteractable(enabled); }

void HallOfFameView::OnTopContributorsLoaded() {
  const auto& items = Presenter()->PlayerProfileItems;
  const auto& podium = Prefab()->TopThreeContributors;
  // With 1 item and 3 places this hides the places 1 and 2; with 3 items or more it does nothing.
  for (std::size_t i = items.size(); i < podium.size(); ++i) podium[i]->Owner().SetActive(false);
  for (std::size_t i = 0; i < items.size(); ++i) Show(items[i], *PlaceOf(items[i], i));
  // New rows change the content of the list, so the arrows are worked out last.
  Prefab()->ScrollPositionIndicator->CalculateArrows();
}

// Takes a podium place while there is one and builds a new row after that: with 3 places, index 2
// is the last on the podium and index 3 the first row.
Lumen::Handle<Prefabs::HallOfFameItemProperties> HallOfFameView::PlaceOf(
    const Ref<IHallOfFameItemDecorator>& item, std::size_t index) {
  const auto& podium = Prefab()->TopThreeContributors;
  if (index < podium.size()) return podium[index];
  const auto row = rows_.Build(item, &Prefab()->BestPlayersScrollContentTransform->Owner());
  row->Initialize(item);
  return row->Prefab();
}

void HallOfFameView::Show(const Ref<IHallOfFameItemDecorator>& item,
                          const Prefabs::HallOfFameItemProperties& place) {
  // The item's texts are final already, so they go in as arguments of NOT_LOCALISED.
  place.BestPlayerText->SetText(Translate(TranslationKeys::NOT_LOCALISED, item->PlayerName));
  place.ClubNameText->SetText(Translate(TranslationKeys::NOT_LOCALISED, item->ClubName));
  place.RankPlayerText->SetText(Translate(TranslationKeys::NOT_LOCALISED, item->PlayerPosition));
  place.PlayerScoreText->SetText(Translate(TranslationKeys::NOT_LOCALISED, item->PlayerScore));

  const auto icon = place.PlayerIcon;
  // The image stays off until there is a picture, and the listener swaps it if another comes
  // later.
  icon->SetEnabled(false);
  item->PlayerAvatar.AddListenerAndCallIt(Entered(), [icon](const Ref<Lumen::Texture>& picture) {
    icon->SetTexture(picture);
    icon->SetEnabled(true);
  });

  if (!item->ClubTopPlayer) return place.ClubLogo->SetActive(false);
  if (const auto logo = place.ClubLogo->Get<ClubLogoView>()) {
    // The services write a club alike, and each has a record of its own for it.
    logo->SetOtherClub(ToObject<ClubsClient::Club>(*KeptJson::Parse(item->ClubTopPlayer->ToJson())));
  }
}

}  // namespace Veltro
