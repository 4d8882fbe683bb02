/*
 * Shows the welcome after a club was joined or founded, and requests the participation bonus on
 * entering. Texts are set once from the payload, while the animals are switched on each entry.
 */
#include "app/clubs/join/ClubWelcome.h"

#include "app/economy/IBonusModel.h"
#include "base/Classes.h"
#include "core/log/Log.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubCreatedProperties, (PrefabBehaviour),
         (TitleText, CongratsText, ButtonText, ClubNameText, ContinueButton, LeftTiger, LeftPheonix,
          LeftDragon, RightTiger, RightPheonix, RightDragon))
DESCRIBE(ClubCreatedPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(ClubCreatedView, (ClubCreatedView::Base), ())

void ClubCreatedPresenter::OnEnterState() {
  // The result is not waited for, and a failure is only logged, so the player can continue whether
  // or not the bonus was collected.
  Get<IBonusModel>()->Collect(BonusType::ClubParticipationBonus)->Fail(this, [this](const Failure& why) {
    Log::Warn(this, "Collection Failed: {0}", why->what());
  });
}

void ClubCreatedView::Initialize() {
  using enum TranslationKeys;
  const auto popup = Prefab();
  // The payload has to be set before this runs, as both the title and the club name are read from
  // it.
  popup->TitleText->SetText(
      Translate(Presenter()->JustCreated() ? CLUBS_CREATEJOIN_CREATED : CLUBS_CREATEJOIN_JOINED));
  const auto& club = Presenter()->Club();
  // Either the club or its name may be absent, and the label is then emptied.
  popup->ClubNameText->SetText(club ? club->Name.value_or("") : "");
  popup->CongratsText->SetText(Translate(CLUBS_CREATEJOIN_CONGRATS));
  popup->ButtonText->SetText(Translate(CLUBS_CREATEJOIN_CONTINUE));
}

void ClubCreatedView::OnEnterState() {
  const auto popup = Prefab();
  popup->ContinueButton->Clicked.Add(Entered(), Presenter().Get(), &ClubCreatedPresenter::TriggerCompleted);
  const auto& club = Presenter()->Club();
  // Without a known affiliation the six animals stay as the prefab has them.
  if (!club || !club->Affiliation) return;
  const auto show = [&](Affiliation animal, const auto& left, const auto& right) {
    // For a TIGER club the first call shows both tigers, and the other two calls hide the
    // phoenixes and dragons.
    left->SetActive(*club->Affiliation == animal);
    right->SetActive(*club->Affiliation == animal);
  };
  show(Affiliation::TIGER, popup->LeftTiger, popup->RightTiger);
  show(Affiliation::PHOENIX, popup->LeftPheonix, popup->RightPheonix);
  show(Affiliation::DRAGON, popup->LeftDragon, popup->RightDragon);
}

}  // namespace Veltro
