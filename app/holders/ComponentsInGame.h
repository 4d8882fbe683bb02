#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
class PlainLabel;
class Transform;
}  // namespace Lumen

namespace Veltro::Prefabs::Components::InGame {

class GameInputHandlerProperties : public PrefabBehaviour {};

class InGameDebuggerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Simple, Advanced, Jackpot;
  Lumen::Handle<Lumen::Transform> Container, TopAnchor, BottomAnchor;
  Lumen::Handle<Lumen::PlainLabel> FeatureInput;
  Lumen::Handle<Lumen::Button> TriggerFeature, IncreaseBet, DecreaseBet, MaxBet, Spin, Move;
  Lumen::Handle<Lumen::Label> JackpotValues;
};

}  // namespace Veltro::Prefabs::Components::InGame
