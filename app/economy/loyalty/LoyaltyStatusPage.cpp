/*
 * Fills the loyalty status page from three models: the loyalty model for tier and progress, the
 * account model for name and picture, and the bonus model for the cashback. The view reaches them
 * through its presenter and writes straight into the prefab's labels and images. Initialize fills
 * the page once; after that only a new picture changes it, while the two buttons merely raise
 * events.
 */
#include "app/economy/loyalty/LoyaltyStatusPage.h"

#include <algorithm>

#include "app/economy/IBonusModel.h"
#include "app/economy/ILoyaltyModel.h"
#include "app/economy/loyalty/LoyaltyBenefit.h"
#include "bridges/social/FacebookUserUtility.h"
#include "bridges/social/IFacebookModel.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro::Prefabs::Components::Loyalty {

DESCRIBE(LoyaltyStatusBottomComponentProperties, (Lumen::Component),
         (Header, NextStatusHeader, Percent, CurrentStatusSymbol, NextStatusName, NextStatusSymbol,
          ProgressBar))

}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro {

DESCRIBE(Prefabs::Components::Loyalty::LoyaltyStatusTopComponentProperties, (PrefabBehaviour),
         (PlayerImage, PlayerName, StatusHeader, StatusName, StatusSymbol))
DESCRIBE(Prefabs::Components::Loyalty::LoyaltyStatusCashbackComponentProperties, (PrefabBehaviour),
         (Heading, CashbackQualifiedHeading, Subheading, Amount, NotAchievedImage, NotAvailableCanvasGroup))
DESCRIBE(Prefabs::Popups::Loyalty::LoyaltyStatusProperties, (Prefabs::Popups::GenericProperties),
         (LoyaltyLibrary, Header, SubHeader, LoyaltyBenefitsButtonText, TopComponent, CashbackComponent,
          BottomComponent, LoyaltyBenefitsButton))
DESCRIBE(LoyaltyStatusPresenter, (PresenterBehaviour), ())
DESCRIBE(LoyaltyStatusView, (LoyaltyStatusView::Base), ())

namespace {

constexpr std::int32_t LongestName = 20;
constexpr float DimmedAlpha = .1f;
constexpr float MostProgress = .999f;  // below the top, no bar is full and none reads 100 %

}  // namespace

Lumen::Handle<ILoyaltyModel> LoyaltyStatusPresenter::Loyalty() { return Get<ILoyaltyModel>(); }
Lumen::Handle<IFacebookModel> LoyaltyStatusPresenter::Account() { return Get<IFacebookModel>(); }
// Null when the bonus model has no bonus of this type; ShowCashback counts on that.
Ref<ICashbackBonus> LoyaltyStatusPresenter::CashbackBonus() {
  return Get<IBonusModel>()->TryGetBonus<ICashbackBonus>();
}

void LoyaltyStatusView::Initialize() {
  Prefab()->Header->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_HEADING));
  Prefab()->SubHeader->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_SUBHEADING));
  Prefab()->LoyaltyBenefitsButtonText->SetText(
      Translate(TranslationKeys::POPUP_LOYALTY_STATUS_BENEFITS_BUTTON));
  ShowPlayer();
  ShowCashback();
  ShowProgress();
  Prefab()->CloseButton->Clicked.Add(this, [this] { Closed.Raise(); });
  Prefab()->LoyaltyBenefitsButton->Clicked.Add(this, [this] { ScrollRight.Raise(); });
  // ShowPlayer has already shown a picture that was there at the start; this takes one that
  // arrives or changes later.
  Presenter()->Account()->UserImage().OnChange.Add(this, &LoyaltyStatusView::ShowPicture);
}

// Being logged in is not enough: while the account holds no user, the page shows the same neutral
// text as for a player who is logged out. The tier is shown either way.
void LoyaltyStatusView::ShowPlayer() {
  const auto top = Prefab()->TopComponent;
  const auto account = Presenter()->Account();
  const auto user = account->IsLoggedIn() ? account->User().Value() : nullptr;
  if (user) {
    ShowPicture(account->UserImage().Value());
    top->PlayerName->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_USER_NAME,
                                       FacebookUserUtility::GetDisplayName(*user, LongestName)));
  } else {
    top->PlayerName->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_YOUR_STATUS));
  }
  // Serves as the index into both picture lists, so Names and Symbols have to follow the order of
  // the levels.
  const std::int32_t tier = Presenter()->Loyalty()->CurrentLevelPosition();
  top->StatusHeader->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_CURRENT_STATUS_HEADING));
  top->StatusName->SetSprite(PictureAt(Prefab()->LoyaltyLibrary->Names, tier));
  top->StatusSymbol->SetSprite(PictureAt(Prefab()->LoyaltyLibrary->Symbols, tier));
}

// A null picture leaves the image as it is, so ShowPlayer can pass on whatever the account holds.
void LoyaltyStatusView::ShowPicture(const Ref<Lumen::Texture>& picture) {
  if (picture) Prefab()->TopComponent->PlayerImage->SetTexture(picture);
}

// There are three states. Without a bonus, the heading says so, the amount is dashes and the block
// is dimmed. With a bonus not yet achieved, the heading names its MinCollectValue. Once it is
// achieved, the plain heading is empty and the qualified one speaks instead.
void LoyaltyStatusView::ShowCashback() {
  const auto block = Prefab()->CashbackComponent;
  const auto loyalty = Presenter()->Loyalty();
  const auto bonus = loyalty->IsCashbackAvailable() ? Presenter()->CashbackBonus() : nullptr;
  // False whenever there is no bonus, so NotAchievedImage also shows when no cashback is
  // available.
  const bool isAchieved = bonus && loyalty->IsCashbackAchieved();
  std::string heading;
  if (!bonus) {
    heading = Translate(TranslationKeys::POPUP_LOYALTY_STATUS_CASHBACK_NOT_AVAILABLE);
  } else if (!isAchieved) {
    heading = Translate(TranslationKeys::POPUP_LOYALTY_STATUS_CASHBACK_NOT_ACHIEVED__HEADING,
                        GroupedText(bonus->MinCollectValue));
  }
  block->Heading->SetText(heading);
  block->CashbackQualifiedHeading->SetText(
      isAchieved ? Translate(TranslationKeys::POPUP_LOYALTY_STATUS_CASHBACK_ACHIEVED_QUALIFIED_HEADING) : "");
  block->Subheading->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_CASHBACK_BONUS_HEADING));
  block->Amount->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, bonus ? GroupedText(bonus->Amount) : "---,---"));
  block->NotAchievedImage->SetEnabled(!isAchieved);
  block->NotAvailableCanvasGroup->Alpha = bonus ? 1 : DimmedAlpha;
}

void LoyaltyStatusView::ShowProgress() {
  const auto block = Prefab()->BottomComponent;
  const auto library = Prefab()->LoyaltyLibrary;
  const auto loyalty = Presenter()->Loyalty();
  block->Header->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_YOUR_PROGRESS));
  block->CurrentStatusSymbol->SetSprite(PictureAt(library->Symbols, loyalty->CurrentLevelPosition()));
  // At the top there is no next level to ask for, so the parts that describe it are hidden. Only
  // this branch fills the bar to 1.
  if (loyalty->IsMaxLevel()) {
    block->NextStatusHeader->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_MAX_LEVEL_REACHED));
    block->NextStatusName->Owner().SetActive(false);
    block->NextStatusSymbol->Owner().SetActive(false);
    block->Percent->Owner().SetActive(false);
    block->ProgressBar->SetFillAmount(1);
    return;
  }
  const std::int32_t next = loyalty->NextLevelPosition();
  block->NextStatusHeader->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_NEXT_STATUS));
  block->NextStatusName->SetSprite(PictureAt(library->Names, next));
  block->NextStatusSymbol->SetSprite(PictureAt(library->Symbols, next));
  const float part = loyalty->PercentToNextLevel();
  // NaN fails the comparison and becomes 0, as a negative part does; casting NaN to an integer
  // would be undefined. A part of 1 becomes .999, and .999 * 100 = 99.9 is cut to 99. A part of .5
  // gives 50 and a half-full bar.
  const float shown = part > 0 ? std::min(part, MostProgress) : 0;  // it may be no number
  block->Percent->SetText(Translate(TranslationKeys::POPUP_LOYALTY_STATUS_PERCENT_TO_NEXT_LEVEL,
                                    static_cast<std::int32_t>(shown * 100)));
  block->ProgressBar->SetFillAmount(shown);
}

}  // namespace Veltro
