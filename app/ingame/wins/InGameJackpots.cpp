/*
 * Shows the jackpots of the running game and greys the tiers that the bet doesn't reach. The
 * presenter turns stake changes into an event with the current bet. The view builds the bar once
 * and fills it again on each change. While jackpot_ is null there is no bar, and bet changes and
 * the view's Dispose() do nothing. When the values report a removal, the view takes the bar down
 * and has a notification queued.
 */
#include "app/ingame/wins/InGameJackpots.h"

#include <algorithm>

#include "app/ingame/jackpots/IJackpotsModel.h"
#include "app/ingame/notifications/GameNotifications.h"
#include "app/lobby/tiles/JackpotFactory.h"
#include "base/Classes.h"
#include "framework/app/ILinkModel.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "games/catalogue/IBetConfiguration.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/ILocaleModel.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/Image.h"

namespace Veltro::Prefabs::Components::Jackpots {

DESCRIBE(QualifyableJackpotProperties, (Lumen::Component), (Tiers))

}  // namespace Veltro::Prefabs::Components::Jackpots

namespace Veltro {

using Prefabs::Components::Jackpots::JackpotProperties;
using Prefabs::Components::Jackpots::QualifyableJackpotProperties;

DESCRIBE(Prefabs::Components::TopBar::InGameJackpotProperties, (PrefabBehaviour),
         (JackpotLibrary, JackpotContainer))
DESCRIBE(InGameJackpotsPresenter, (PresenterBehaviour), ())
DESCRIBE(InGameJackpotsView, (InGameJackpotsView::Base), ())

void InGameJackpotsPresenter::Initialize() {
  // Kept, so that Dispose() takes the handler off the same model.
  pavexModel_ = Get<IPavexModel>();
  pavexModel_->CurrentBetChanged.Add(this, &InGameJackpotsPresenter::OnCurrentBetChanged);
}

void InGameJackpotsPresenter::Dispose() {
  pavexModel_->CurrentBetChanged.Remove(this, &InGameJackpotsPresenter::OnCurrentBetChanged);
}

Ref<IBetConfiguration> InGameJackpotsPresenter::CurrentBet() const { return pavexModel_->CurrentBet(); }

Ref<IGameConfiguration> InGameJackpotsPresenter::Game() const {
  // Needs a running session, as the result is used untested.
  return pavexModel_->CurrentGameSession()->Game();
}

Ref<IJackpotGameDecorator> InGameJackpotsPresenter::TryGetJackpotGame() {
  return Get<IJackpotsModel>()->TryGetJackpotGame(Game());
}

bool InGameJackpotsPresenter::IsLinkTypeSupported(LinkType type) {
  return Get<ILinkModel>()->IsLinkTypeSupported(type);
}

Norvik::ILocaleModel& InGameJackpotsPresenter::Locale() { return *Get<Norvik::ILocaleModel>(); }

void InGameJackpotsPresenter::JackpotRemoved() {
  Get<INotificationsModel>()->Queue(MakeRef<const JackpotDisabledNotification>());
}

void InGameJackpotsView::Initialize() {
  // Without a jackpot or a prefab nothing is subscribed, so Dispose() has nothing to undo.
  if (!TryCreateJackpot()) return;
  values_.Removed.Add(this, &InGameJackpotsView::OnRemoved);
  Presenter()->CurrentBetChanged.Add(this, &InGameJackpotsView::OnCurrentBetChanged);
  // The event tells only of changes, so the first bet has to be fetched.
  OnCurrentBetChanged(Presenter()->CurrentBet());
}

bool InGameJackpotsView::TryCreateJackpot() {
  const auto jackpot = Presenter()->TryGetJackpotGame();
  if (!jackpot) return false;
  const auto game = Presenter()->Game();
  const auto original = JackpotFactory(Prefab()->JackpotLibrary)
                            .GetPrefab(game->InternalName, jackpot, game->LinkType,
                                       Presenter()->IsLinkTypeSupported(game->LinkType));
  if (!original) return false;

  block_ = Lumen::Instantiate(original, &Prefab()->JackpotContainer->Owner());
  // Set only now that the bar exists, as the other methods take it for a sign that block_ can be
  // used.
  jackpot_ = jackpot;
  auto& tickers = block_->Get<JackpotProperties>()->Tickers;
  const auto& tiers = block_->Get<QualifyableJackpotProperties>()->Tiers;
  // Five tickers with four looks leave four. Missing ones are not added.
  if (tickers.size() > tiers.size()) tickers.resize(tiers.size());
  for (const auto& tier : tiers) {
    Presenter()->Locale().Translate(*tier.Icon->TargetGraphic, false);
    // The normal image and the grey one take turns, so both are translated. A tier without a grey
    // sprite is left as it is.
    if (auto& grey = tier.Icon->Sprite) grey = Presenter()->Locale().Translate(grey, false);
  }
  return true;
}

void InGameJackpotsView::Dispose() {
  if (!jackpot_) return;
  Presenter()->CurrentBetChanged.Remove(this, &InGameJackpotsView::OnCurrentBetChanged);
  values_.Destroy();
  jackpot_ = nullptr;
}

// Whoever heard of the bet before may have taken the bar away.
void InGameJackpotsView::OnCurrentBetChanged(const Ref<IBetConfiguration>& bet) {
  if (!jackpot_) return;
  // The values go by the line bet, but whether a tier qualifies goes by the total bet.
  values_.Create(jackpot_, bet->LineBet(), *block_->Get<JackpotProperties>());
  const auto& tiers = jackpot_->GetAllTiers(Jackpots::NoBet);
  const auto& looks = block_->Get<QualifyableJackpotProperties>()->Tiers;
  // The prefab may have more or fewer looks than the jackpot has tiers; the shorter list decides.
  for (std::size_t i = 0; i < std::min(tiers.size(), looks.size()); ++i) {
    const bool isGrey = !tiers[i]->DoesQualify(bet->TotalBet());
    looks[i].Icon->OverrideDefault(isGrey);
    looks[i].Material->OverrideDefault(isGrey);
  }
}

void InGameJackpotsView::OnRemoved() {
  // Comes first, while block_ is still there. It also clears jackpot_, so that a later Dispose()
  // of the view does nothing.
  Dispose();
  block_->Destroy();
  Presenter()->Dispose();
  // Uses nothing that the presenter's Dispose() has undone, so it can come last.
  Presenter()->JackpotRemoved();
}

}  // namespace Veltro
