/*
 * Declares the panel for trying out a running game in three parts: the handles into its prefab, a
 * presenter that talks to the models, and a view that joins the two. Presses travel from the view
 * through the presenter to the game; switches and jackpot values travel the other way.
 */
#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Components::InGame {

// The source file lists these fields again in its DESCRIBE, so a field that is added or renamed
// here has to be changed there too.
class InGameDebuggerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Simple, Advanced, Jackpot;
  Lumen::Handle<Lumen::Transform> Container, TopAnchor, BottomAnchor;
  Lumen::Handle<Lumen::PlainLabel> FeatureInput;
  Lumen::Handle<Lumen::Button> TriggerFeature, IncreaseBet, DecreaseBet, MaxBet, Spin, Move;
  Lumen::Handle<Lumen::Label> JackpotValues;
};

}  // namespace Veltro::Prefabs::Components::InGame

namespace Veltro {

class IApplicationModel;
class IPavexGame;
class IPavexGameState;
class IPavexModel;

namespace Norvik {

// Lets a developer play the slot game that runs, and order its features. Without a game nothing happens.
class InGameDebuggerPresenter final : public PresenterBehaviour {
 public:
  // False until Initialize has looked at the current game.
  bool IsHaldenGame = false;
  Event<List<std::int64_t>> JackpotValuesChanged;

  IBindableProperty<bool>& IsDebugEnabled() const;
  IBindableProperty<bool>& IsAdvancedDebugEnabled() const;
  IBindableProperty<bool>& IsJackpotDebugEnabled() const;
  IBindableProperty<bool>& UIEnabled() const;
  // This and CurrentGame may return null, so callers test the result before using it.
  Ref<IPavexGameState> CurrentGameState() const;
  Ref<IPavexGame> CurrentGame() const;
  bool IsAutoSpinEnabled() const;

  void TriggerFeature(std::int32_t featureId);
  void IncrementBet();
  void DecrementBet();
  void SetMaxBet();
  void Spin();

  void Initialize() override;

 private:
  // Both are set in Initialize; the getters above go through them and must not be called earlier.
  Lumen::Handle<IPavexModel> pavexModel_;
  Lumen::Handle<IApplicationModel> applicationModel_;
};

}  // namespace Norvik

// A panel over the game. It is there only while its switch is on, which the console turns.
class InGameDebuggerView final : public ViewBehaviour<Norvik::InGameDebuggerPresenter,
                                                      Prefabs::Components::InGame::InGameDebuggerProperties> {
 public:
  void Initialize() override;

 private:
  void EnableButtons(bool enabled);
  // Switches the object that the view itself sits on, while the next two switch only a section of
  // it.
  void ShowPanel(bool shown) { Owner().SetActive(shown); }
  void ShowAdvanced(bool shown) { Prefab()->Advanced->SetActive(shown); }
  void ShowJackpot(bool shown);
  void ShowJackpotValues(const List<std::int64_t>& values);
  void TriggerFeature();
  void Move();
};

}  // namespace Veltro
