/*
 * Holds the labels and the button of the message that shows a completed reward, its coins and the
 * new balance.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Lobby {

class IronSourceRewardCompleteProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsAwardedTitle, CoinsAwardedAmount, NewBalanceTitle,
      NewBalanceAmount, LoyaltyPoints, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Lobby
