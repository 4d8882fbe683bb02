/*
 * Connects the panel over a running game with that game. The presenter fetches the models, passes
 * on their switches, raises their jackpot values again as its own event and hands each press to
 * the current game. The view follows those switches by showing, hiding and enabling parts of the
 * panel. The presenter's Initialize has to come before the view's, since the view at once asks for
 * properties that are reached through the handles fetched there.
 */
#include "debug/console/InGameDebugger.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/text/GroupedText.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {
namespace {

bool isOnTop = true;  // where the last move of any panel has left it
const ProcessState onTop([] { isOnTop = true; });

}  // namespace

DESCRIBE(Prefabs::Components::InGame::InGameDebuggerProperties, (PrefabBehaviour),
         (Simple, Advanced, Jackpot, Container, TopAnchor, BottomAnchor, FeatureInput, TriggerFeature,
          IncreaseBet, DecreaseBet, MaxBet, Spin, Move, JackpotValues))

namespace Norvik {

DESCRIBE(InGameDebuggerPresenter, (PresenterBehaviour), ())

void InGameDebuggerPresenter::Initialize() {
  pavexModel_ = Get<IPavexModel>();
  applicationModel_ = Get<IApplicationModel>();
  // Worked out once, from the game that is current at this moment; a later change of game doesn't
  // alter it.
  IsHaldenGame = IsWebHosted(CurrentGame());
  // Raised again as the presenter's own event, so the view can come and go as a listener without
  // knowing the model.
  pavexModel_->JackpotValuesChanged.Add(
      this, [this](const List<std::int64_t>& values) { JackpotValuesChanged.Raise(values); });
}

// This and the next three hand out the model's own property, so a listener added through them
// hears changes made anywhere.
IBindableProperty<bool>& InGameDebuggerPresenter::IsDebugEnabled() const {
  return pavexModel_->IsDebugEnabled();
}
IBindableProperty<bool>& InGameDebuggerPresenter::IsAdvancedDebugEnabled() const {
  return pavexModel_->IsAdvancedDebugEnabled();
}
IBindableProperty<bool>& InGameDebuggerPresenter::IsJackpotDebugEnabled() const {
  return pavexModel_->IsJackpotDebugEnabled();
}
IBindableProperty<bool>& InGameDebuggerPresenter::UIEnabled() const { return applicationModel_->UIEnabled(); }

Ref<IPavexGameState> InGameDebuggerPresenter::CurrentGameState() const {
  return pavexModel_->CurrentGameState();
}
Ref<IPavexGame> InGameDebuggerPresenter::CurrentGame() const { return pavexModel_->CurrentGame(); }
bool InGameDebuggerPresenter::IsAutoSpinEnabled() const {
  const auto state = CurrentGameState();
  // Without a game state there is no automatic play, and the answer is false.
  return state && state->IsAutoPlaying();
}

void InGameDebuggerPresenter::TriggerFeature(std::int32_t featureId) {
  // The game is asked for anew at each press, as it may have changed. The local keeps the one that
  // was tested for the call itself; the methods below do the same.
  if (const auto game = CurrentGame()) game->TriggerFeature(featureId);
}
void InGameDebuggerPresenter::IncrementBet() {
  if (const auto game = CurrentGame()) game->IncrementBetLevel();
}
void InGameDebuggerPresenter::DecrementBet() {
  if (const auto game = CurrentGame()) game->DecrementBetLevel();
}
void InGameDebuggerPresenter::SetMaxBet() {
  if (const auto game = CurrentGame()) game->ChangeBetLevelToMaximum();
}
void InGameDebuggerPresenter::Spin() {
  if (const auto game = CurrentGame()) game->Spin();
}

}  // namespace Norvik

DESCRIBE(InGameDebuggerView, (InGameDebuggerView::Base), ())

void InGameDebuggerView::Initialize() {
  const auto presenter = Presenter();
  // Each listener is also called at once, so the panel starts out in line with the switches
  // instead of waiting for their first change.
  presenter->UIEnabled().AddListenerAndCallIt(this, &InGameDebuggerView::EnableButtons);
  presenter->IsDebugEnabled().AddListenerAndCallIt(this, &InGameDebuggerView::ShowPanel);
  presenter->IsAdvancedDebugEnabled().AddListenerAndCallIt(this, &InGameDebuggerView::ShowAdvanced);
  presenter->IsJackpotDebugEnabled().AddListenerAndCallIt(this, &InGameDebuggerView::ShowJackpot);

  using Norvik::InGameDebuggerPresenter;
  const auto prefab = Prefab();
  // This press goes through the view, which has to read the number from the input first. The other
  // game buttons need no input and go straight to the presenter.
  prefab->TriggerFeature->Clicked.Add(this, &InGameDebuggerView::TriggerFeature);
  prefab->IncreaseBet->Clicked.Add(presenter.Get(), &InGameDebuggerPresenter::IncrementBet);
  prefab->DecreaseBet->Clicked.Add(presenter.Get(), &InGameDebuggerPresenter::DecrementBet);
  prefab->MaxBet->Clicked.Add(presenter.Get(), &InGameDebuggerPresenter::SetMaxBet);
  prefab->Spin->Clicked.Add(presenter.Get(), &InGameDebuggerPresenter::Spin);
  prefab->Move->Clicked.Add(this, &InGameDebuggerView::Move);
}

// Between automatic spins, and in web-hosted games, a feature can be ordered while all buttons are off.
void InGameDebuggerView::EnableButtons(bool enabled) {
  const auto presenter = Presenter();
  const auto prefab = Prefab();
  // With the buttons off during automatic play this is false || true, so it stays pressable while
  // the four below don't. Automatic play is looked up only when UIEnabled calls.
  prefab->TriggerFeature->SetInteractable(enabled || presenter->IsAutoSpinEnabled() ||
                                          presenter->IsHaldenGame);
  for (const auto& button : {prefab->IncreaseBet, prefab->DecreaseBet, prefab->MaxBet, prefab->Spin}) {
    button->SetInteractable(enabled);
  }
}

void InGameDebuggerView::ShowJackpot(bool shown) {
  Prefab()->Jackpot->SetActive(shown);
  auto& changed = Presenter()->JackpotValuesChanged;
  // Values are followed only while the section is seen. Initialize may call this with false first,
  // so Remove can come before any Add.
  if (shown) {
    changed.Add(this, &InGameDebuggerView::ShowJackpotValues);
  } else {
    changed.Remove(this, &InGameDebuggerView::ShowJackpotValues);
  }
}

void InGameDebuggerView::ShowJackpotValues(const List<std::int64_t>& values) {
  std::vector<std::string> texts;
  // A null list and an empty one both end in the four zeros below.
  if (values) std::ranges::transform(*values, std::back_inserter(texts), &GroupedText);
  Prefab()->JackpotValues->SetText(texts.empty() ? "0 0 0 0" : Join(texts, " "));
}

void InGameDebuggerView::TriggerFeature() {
  // Text that isn't a whole number of 32 bits gives no value, and the press does nothing.
  if (const auto feature = ParseInteger<std::int32_t>(Prefab()->FeatureInput->Text())) {
    Presenter()->TriggerFeature(*feature);
  }
}

void InGameDebuggerView::Move() {
  const auto prefab = Prefab();
  // The flag starts as true, so the first move goes to the bottom anchor and the next one back to
  // the top.
  const auto& anchor = isOnTop ? prefab->BottomAnchor : prefab->TopAnchor;
  // The container keeps its offset from its parent, not its place on the screen; that is what
  // makes it jump to the other anchor.
  prefab->Container->Owner().SetParent(&anchor->Owner(), Lumen::Object::Keep::LocalPlacement);
  isOnTop = !isOnTop;
}

}  // namespace Veltro
