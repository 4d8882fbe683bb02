/*
 * Gives in-game code typed access to the widgets of its prefabs. The classes carry no logic.
 * Widget types are only forward declared, while Libraries.h is included for the lantern library.
 */
#pragma once

#include <vector>

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"

namespace Lumen {
class Animator;
class Button;
class Label;
class PlainLabel;
class RectTransform;
class Transform;
}  // namespace Lumen

namespace Veltro {
class MultiUIImageFillController;
}  // namespace Veltro

namespace Veltro::Prefabs::Components::InGame {

// Has no data of its own, so what it adds is a distinct type.
class GameInputHandlerProperties : public PrefabBehaviour {};

class InGameDebuggerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Simple, Advanced, Jackpot;
  Lumen::Handle<Lumen::Transform> Container, TopAnchor, BottomAnchor;
  // The one PlainLabel here; JackpotValues below is a Label.
  Lumen::Handle<Lumen::PlainLabel> FeatureInput;
  Lumen::Handle<Lumen::Button> TriggerFeature, IncreaseBet, DecreaseBet, MaxBet, Spin, Move;
  Lumen::Handle<Lumen::Label> JackpotValues;
};

class ThermometerBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<MultiUIImageFillController> FillThermometer;
  Ref<Veltro::LanternsLibrary> LanternsLibrary;
  Lumen::Handle<Lumen::Label> ThermometerTitle, ThermometerMessage;
  Lumen::Handle<Lumen::Object> MainLantern, ThermometerLock, PoppableLantern;
  Lumen::Handle<Lumen::RectTransform> MainLanternParent;
  // The list may be empty or of any length, so code that picks a position has to check the size
  // first.
  std::vector<Lumen::Handle<Lumen::RectTransform>> ListStartingPositions;
  Lumen::Handle<Lumen::Animator> ShowHideThermometer;
  Lumen::Handle<Lumen::Button> ShowThermometerButton;
};

}  // namespace Veltro::Prefabs::Components::InGame
