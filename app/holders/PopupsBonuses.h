/*
 * Declares the fields of the bonus popups, with the common texts, prefabs and collect button in
 * one base class and the extras in derived classes.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
class Transform;
}  // namespace Lumen

namespace Veltro {
class LevelUpPopupAnimation;
}  // namespace Veltro

namespace Veltro::Prefabs::Popups::Bonuses {

// Base of both popups below, so a field added here reaches them too and belongs in this class's
// DESCRIBE entry only, not in theirs.
class BonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> CoinsPrefab, BetUnlockedPrefab;
  Lumen::Handle<Lumen::Label> TopHeaderText, MiddleHeaderText, BottomHeaderText, CollectButtonText;
  Lumen::Handle<Lumen::Transform> RewardSocket;
  Lumen::Handle<Lumen::Button> CollectButton;
};

class LevelUpBonusProperties : public BonusProperties {
 public:
  Lumen::Handle<LevelUpPopupAnimation> Animation;
  // Starts at 0 until configured; neither the unit nor the meaning of 0 is fixed here.
  float AutoCollectWaitTime = 0;
};

class SocialConnectBonusProperties : public BonusProperties {};

}  // namespace Veltro::Prefabs::Popups::Bonuses
