/*
 * Fills the level-up screen and ends it. The presenter lowers the model's pending flag and asks
 * for a fresh bonus status, while the view reads the current level and the bonus table through the
 * same model. Each benefit with a cell for that level becomes a text or a picture item. The
 * continue button is bound when the state is entered, and its click completes the payment flow.
 */
#include "app/economy/loyalty/LoyaltyLevelUp.h"

#include <algorithm>

#include "app/economy/IBonusModel.h"
#include "app/economy/loyalty/LoyaltyBenefit.h"
#include "framework/statemachine/PrefabObject.h"

namespace Veltro::Prefabs::Components::Loyalty {

DESCRIBE(LoyaltyLevelUpTextProperties, (Lumen::Component), (Name, Value))
DESCRIBE(LoyaltyLevelUpImageProperties, (Lumen::Component), (Name, Value))

}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro {

DESCRIBE(Prefabs::Popups::Loyalty::LoyaltyLevelUpProperties, (PrefabBehaviour),
         (LoyaltyLibrary, LevelUpTextPrefab, LevelUpImagePrefab, Header, StatusHeader, ContinueButtonText,
          StatusName, StatusSymbol, Container, ContinueButton))
DESCRIBE(LoyaltyLevelUpPresenter, (PaymentCompleteRegularPresenter), ())
DESCRIBE(LoyaltyLevelUpView, (LoyaltyLevelUpView::Base), ())

// The new tier can change what the player's bonuses pay.
void LoyaltyLevelUpPresenter::Initialize() {
  PaymentCompleteRegularPresenter::Initialize();
  // The flag falls when the screen is initialized, not when the player continues, so an opened
  // screen counts as told.
  Loyalty()->ClearPendingLevelUp();
  // Nothing here waits for the answer, and a failure is only logged, so the screen can be used
  // either way.
  Get<IBonusModel>()->RefreshBonusStatus()->Fail(this, [this](const Failure& why) {
    Log::Warn(this, "Refresh Loyalty Bonus Status Failed: {0}", why->what());
  });
}

void LoyaltyLevelUpView::Initialize() {
  const std::int32_t tier = Presenter()->Loyalty()->CurrentLevelPosition();
  Prefab()->Header->SetText(Translate(TranslationKeys::POPUP_LOYALTY_LEVEL_UP_HEADER));
  Prefab()->StatusHeader->SetText(Translate(TranslationKeys::POPUP_LOYALTY_LEVEL_UP_STATUS_HEADER));
  // The position may lie behind the pictures as well as behind the table: at position 8 with three
  // symbols, the test expects the third one.
  Prefab()->StatusName->SetSprite(PictureAt(Prefab()->LoyaltyLibrary->Names, tier));
  Prefab()->StatusSymbol->SetSprite(PictureAt(Prefab()->LoyaltyLibrary->Symbols, tier));
  AddBenefits();
  Prefab()->ContinueButtonText->SetText(Translate(TranslationKeys::POPUP_LOYALTY_LEVEL_UP_CONTINUE_BUTTON));
}

void LoyaltyLevelUpView::OnEnterState() {
  Prefab()->ContinueButton->Clicked.Add(Entered(), this, &LoyaltyLevelUpView::Continue);
}

void LoyaltyLevelUpView::AddBenefits() {
  using namespace Prefabs::Components::Loyalty;
  const auto level = Presenter()->Loyalty()->CurrentLevel();
  const auto table = Presenter()->Loyalty()->BonusTable();
  // The level is null until both the player's place and a table are known; the list of benefits
  // then stays empty.
  if (!level || !table) return;
  const Lumen::Handle<Lumen::Object> list = &Prefab()->Container->Owner();
  for (const auto& row : *table) {
    // Matched by id and not by position, because a position behind the table has no column of its
    // own, while its level is the last one. Slots of tiers without a cell are null, hence the
    // check before the id is read.
    const auto cell = std::ranges::find_if(
        *row->Cells, [&](const auto& one) { return one && one->LoyaltyLevelId == level->Id; });
    // The tier doesn't have this benefit, so the screen leaves it out.
    if (cell == row->Cells->end()) continue;
    const LoyaltyBenefit benefit(**cell, *Prefab()->LoyaltyLibrary, Translator(),
                                 TranslationKeys::POPUP_LOYALTY_LEVEL_UP_BONUS_X,
                                 TranslationKeys::POPUP_LOYALTY_LEVEL_UP_BONUS_PERCENT);
    const std::string name = Translate(TranslationKeys::POPUP_LOYALTY_LEVEL_UP_BONUS_NAME, row->BonusName);
    // Text goes before a picture. A benefit with neither adds no item, so a name never stands
    // there without a value.
    if (benefit.Text) {
      const auto item =
          PrefabObject::Instantiate<LoyaltyLevelUpTextProperties>(Prefab()->LevelUpTextPrefab, list);
      item->Name->SetText(name);
      item->Value->SetText(benefit.Text);
    } else if (benefit.Picture) {
      const auto item =
          PrefabObject::Instantiate<LoyaltyLevelUpImageProperties>(Prefab()->LevelUpImagePrefab, list);
      item->Name->SetText(name);
      item->Value->SetSprite(benefit.Picture);
    }
  }
}

void LoyaltyLevelUpView::Continue() {
  // Locked before completion is triggered, so that a second click can't complete the same purchase
  // again.
  Prefab()->ContinueButton->SetInteractable(false);
  Presenter()->TriggerCompleted();
}

}  // namespace Veltro
