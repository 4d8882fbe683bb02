/*
 * Holds the handles through which code reaches the pieces of the top bar: buttons, labels, images,
 * animations, sounds and containers. Each class is a passive set of public fields on top of
 * PrefabBehaviour, with no methods and no checks of its own. The fields are listed a second time
 * in the DESCRIBE entries of the matching source file, so the two have to change together.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"

namespace Lumen {
// A handle to these types compiles with a bare declaration, which keeps the widget headers out of
// the files that include this one. Code that calls something through a handle must include the
// full type itself.
class Button;
class Image;
class Label;
class PlainLabel;
class RawImage;
class Transform;
}  // namespace Lumen

namespace Veltro {
class ActiveViewSelector;
class AnimationBehaviour;
class AudioComponent;
class ParticleAttractor;
class TextMeshValueTicker;
class UIMultiFill;
class UIShineEffectController;
}  // namespace Veltro

namespace Veltro::Prefabs::Components {
// Declared in Components, the parent namespace. The same line inside TopBar would declare a
// different class, and MissionsWidget below would no longer accept the real one.
class MissionsWidgetTopBarProperties;
}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Components::TopBar {

class BalanceProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Text, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<AnimationBehaviour> BalanceAnimation;
};

// The buttons and labels pair up by name and order: SaleBuyButtonText goes with SaleBuyButton,
// SaleButtonText with SaleButton. The two sale buttons are separate handles, so a listener added
// to one doesn't cover the other.
class BuyButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> BuyButtonGroup, SaleButtonGroup;
  Lumen::Handle<Lumen::Button> BuyButton, SaleBuyButton, SaleButton;
  Lumen::Handle<Lumen::Label> BuyButtonText, SaleBuyButtonText, SaleButtonText;
};

class ExperienceProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Fill, GlowFill;
  Lumen::Handle<Lumen::Label> Text;
  Lumen::Handle<AnimationBehaviour> LevelUpAnimation, LevelProgressAnimation;
};

class FeedbackButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

class HomeButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Label> Text;
};

class InGameJackpotProperties : public PrefabBehaviour {
 public:
  // Not forward-declared above, so Types::Jackpot has to come from an included header.
  Ref<Types::Jackpot> JackpotLibrary;
  Lumen::Handle<Lumen::Transform> JackpotContainer;
};

class LoyaltyButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

class MissionsTopBarProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ActiveViewSelector> ViewSelector;
  Lumen::Handle<Prefabs::Components::MissionsWidgetTopBarProperties> MissionsWidget;
  Lumen::Handle<Lumen::Label> NoClubJoinNowText;
};

// The player's name is a PlainLabel, while the other text handles in this header are of type
// Label, so the two can't be swapped.
class PlayerScrollBarInformationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::Button> PlayerProfileButton;
  Lumen::Handle<Lumen::PlainLabel> PlayerNameText;
};

class PlayerTopBarInformationProperties : public PrefabBehaviour {
 public:
  // The type keeps its Veltro:: prefix because the member has the same name. Unqualified, the name
  // would change its meaning within the class, which C++ doesn't allow.
  Lumen::Handle<Veltro::ActiveViewSelector> ActiveViewSelector;
  Lumen::Handle<Lumen::Object> PlayerProgressContainer, PlayerProfileContainer;
  Lumen::Handle<Lumen::RawImage> UserImage;
  Lumen::Handle<Lumen::Button> PlayerProfileButton;
};

class PlayerTopBarProfileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ClubContributionContainer;
  Lumen::Handle<Lumen::Label> ClubContributionHeaderText, ClubContributionAmountText;
  Lumen::Handle<Lumen::RawImage> CharmImage;
  Lumen::Handle<AnimationBehaviour> LeaguePointsAnimation, SwitcherAnimation;
};

class SpecialOfferButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

class TimeBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UIMultiFill> Segments;
  // A value ticker rather than a Label, so code written for the label handles can't take it.
  Lumen::Handle<TextMeshValueTicker> Timer;
  Lumen::Handle<Lumen::Label> ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<AnimationBehaviour> BonusAnimation;
  Lumen::Handle<ParticleAttractor> CoinAttractor;
  Lumen::Handle<AudioComponent> CollectAudio, ConsumeAudio;
  Lumen::Handle<UIShineEffectController> ShineEffectController;
};

class TopBarPointsProperties : public PrefabBehaviour {
 public:
  // The points and their suffix are separate labels, so code that changes one has to keep the
  // other in step.
  Lumen::Handle<Lumen::Label> ClubTournamentPositionText, TournamentPointsText, TournamentPointsSuffixText;
};

}  // namespace Veltro::Prefabs::Components::TopBar
