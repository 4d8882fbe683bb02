/*
 * Declares the field sets through which code reaches the parts of popup prefabs: labels, buttons,
 * images, animations and nested prefabs. The classes have no methods and their fields are public,
 * so outside code reads and writes them directly and no rule between fields is enforced here. A
 * few small bases (GenericProperties, CrmProperties, LiveOpsDisplayProperties) carry the close
 * button and other shared parts, and richer popups derive from them. CrmImageProperties and
 * LiveOpsImageDisplayProperties are plain components rather than prefab behaviours, and the Crm
 * and LiveOps popup bases point to them through a handle.
 */
#pragma once

#include <cstdint>

#include "framework/mvp/PrefabBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
// Forward declarations are enough here because the fields name these types only as arguments to
// Handle. Code that calls through such a handle must include the matching lumen header itself.
// Object is not declared in this list, so it has to come from the headers included above.
class Animator;
class AspectFitter;
class Button;
class CanvasGroup;
class Image;
class InputField;
class Label;
class Layout;
class PlainLabel;
class RawImage;
class RectTransform;
class Transform;
}  // namespace Lumen

namespace Veltro {
// Declared in Veltro itself, so the popup namespace below can name these types without
// qualification through ordinary outward lookup.
class AnimationBehaviour;
class AudioComponent;
class ImageOverrider;
class ImageVariant;
class ImageVariantString;
class LiveOpsAllocatedItemAnimation;
class LiveOpsCoinsAnimation;
class MTJTapToSpinAnimation;
class ParticleAttractor;
class RectTransformResize;
class ScrollSnap;
class SingleJackpotWonAnimation;
class TextMeshValueTicker;
class UIWheel;
}  // namespace Veltro

namespace Veltro::Prefabs::Components {
// Has to be declared in its own namespace. Naming it first inside Popups would introduce a
// separate, unrelated ShareProperties class there.
class ShareProperties;
}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Popups {
// Both image classes are defined further down, after the popups that hold handles to them. Without
// these two lines CrmProperties and LiveOpsDisplayProperties would not compile.
class CrmImageProperties;
class LiveOpsImageDisplayProperties;

class CashbackBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ContainerCashBackBonus;
  Lumen::Handle<Lumen::Label> BonusFooterTitle, BonusFooterValue, BonusNotAchievedValue, BonusCenterValue,
      IncludesBonusText;
  Lumen::Handle<Lumen::Image> LoyaltySymbol;
};

// Adds no fields, but is still a distinct type, so code can tell this popup from another by class
// alone.
class CategoryChangerProperties : public PrefabBehaviour {};

class ClubParticipationBonusProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderText, CoinsAmountText, CollectButtonText;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<AnimationBehaviour> Animation;
};

// Has the same single field as CrmAwardingLoyaltyPointsProperties, but the two are unrelated
// types, so one cannot be passed where the other is expected.
class CrmAwardingCoinsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

class CrmAwardingLoyaltyPointsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

// Shared base of the Crm catalog and form popups. Code that takes a CrmProperties can handle the
// close button and image for both, and a field added here appears in both.
class CrmProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  // Points to the image component rather than to a raw image, so the picture, its button and its
  // frame are reached through one further step, as in Image->Button.
  Lumen::Handle<CrmImageProperties> Image;
  Lumen::Handle<Lumen::Transform> CloseButtonAnchor, CloseButtonContainer;
};

// Inherits the close button and image from CrmProperties and adds only what a list of buttons
// needs: a layout and a prefab typed as a bare Object. The declaration does not enforce which
// component that prefab carries.
class CrmCatalogProperties : public CrmProperties {
 public:
  Lumen::Handle<Lumen::Layout> LayoutGroup;
  Lumen::Handle<Lumen::Object> ButtonPrefab;
};

// LiveOpsFormDisplayProperties repeats these fields under the same names but shares no Crm base,
// so a change to the form here has to be made there as well.
class CrmFormProperties : public CrmProperties {
 public:
  Lumen::Handle<Lumen::RectTransform> TextTransform;
  // InputField is a Label here, despite its name. The component of type Lumen::InputField is the
  // InputFormatting member below.
  Lumen::Handle<Lumen::Label> InputField, SubmitButtonText, IncorrectDetailsMessage;
  // The Lumen:: prefix is required: inside this class a bare InputField means the label declared
  // just above, not the type.
  Lumen::Handle<Lumen::InputField> InputFormatting;
  Lumen::Handle<Lumen::Button> SubmitButton;
  // An Object handle separate from the IncorrectDetailsMessage label, so the container can be
  // switched as a whole while the label's text is set on its own.
  Lumen::Handle<Lumen::Object> IncorrectDetailsContainer;
};

class CrmFormSendingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

class CrmFormSentProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

// Derives from Lumen::Component, not PrefabBehaviour, so it cannot be used where a popup's
// PrefabBehaviour is expected. It is a part of a popup, reached through CrmProperties::Image.
class CrmImageProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RawImage> Image;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::AspectFitter> AspectRatio;
  Lumen::Handle<Lumen::RectTransform> Container;
  Lumen::Handle<Lumen::Object> Frame;
  // Stored by value, unlike the handles above, so each component carries its own four numbers and
  // changing one leaves other components alone.
  Lumen::Vector4 ContainerSizeWithoutFrame;
};

class CrmTargetRouterProperties : public PrefabBehaviour {};

class CrmVisualRouterProperties : public PrefabBehaviour {};

// Groups what the wheel popup needs for its stages: the wheel and its segment library, the spin
// and skip buttons, the two value tickers and seven separate audio handles. Nothing here orders
// those stages, so the sequence is up to the code that uses the fields.
class DailyWheelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<UIWheel> Wheel;
  // The type is written with Veltro:: because the member takes the same name as the type. Without
  // the prefix the name would change meaning within the class, which C++ does not allow.
  Ref<Veltro::WheelSegmentLibrary> WheelSegmentLibrary;
  Lumen::Handle<AnimationBehaviour> DailyWheelAnimation;
  // Starts at 0 until a value is written. The unit is not stated by the type, so check the code
  // that reads it before changing a value.
  std::int32_t AutoSpinTimeout = 0;
  Lumen::Handle<Lumen::Button> TouchToSpinButton, TouchToSkipButton;
  Lumen::Handle<Lumen::Label> TouchToSpinText, AutoSpinText;
  // These are tickers rather than labels, unlike the captions on the line above, so code has to go
  // through the TextMeshValueTicker interface to change the numbers.
  Lumen::Handle<TextMeshValueTicker> AutoSpinValue, DailyWheelValue;
  Lumen::Handle<Lumen::Image> YouWinImage;
  Lumen::Handle<AudioComponent> WheelInAudio, WheelSpinAudio, PointerHitAudio, WheelLandedAudio,
      CelebrationAudio, CoinBurstAudio, WheelOutAudio;
};

class ErrorProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText, ButtonText;
  // Separate from Button: as an Object it can be switched with SetActive, the call
  // ClubRegionComponentProperties makes on its highlight, without going through the button
  // component.
  Lumen::Handle<Lumen::Object> ButtonArea;
  Lumen::Handle<Lumen::Button> Button;
};

class ExitApplicationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, YesText, NoText;
  Lumen::Handle<Lumen::Button> YesButton, NoButton;
};

class FacebookSignInProperties : public PrefabBehaviour {};

class FastReloadProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class ForceUpdateProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> HeaderText, MainText, UpdateButtonText;
  Lumen::Handle<Lumen::Button> UpdateButton;
};

class GDPRProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

// Combines four asset references, held through Ref, with scene parts, held through Handle. The
// separate containers give default, jackpot and link buttons a parent each, so code that adds a
// button must choose the right one.
class GameInfoProperties : public PrefabBehaviour {
 public:
  // The member is called a library but its type is Types::Jackpot, so look there, not in a type
  // named JackpotLibrary, for what it offers.
  Ref<Types::Jackpot> JackpotLibrary;
  Ref<TileBorderLibrary> BorderLibrary;
  Ref<GameInfoButtonLibrary> ButtonLibrary;
  // Qualified for the same reason as the wheel's segment library: member and type share one name.
  Ref<Veltro::BetUpContainerLibrary> BetUpContainerLibrary;
  Lumen::Handle<Lumen::Image> Background, GameLogo, GameImage;
  Lumen::Handle<Lumen::Label> Description;
  Lumen::Handle<Lumen::CanvasGroup> CanvasGroup;
  Lumen::Handle<Lumen::RectTransform> JackpotContainer, DefaultButtonsContainer, JackpotButtonsContainer,
      LinkButtonsContainer, LayoutContainer;
};

// Holds the scroller and the transform for its contents apart, so pages are parented under
// ScrollerContents while movement goes through Scroller.
class GameInfoScrollerProperties : public PrefabBehaviour {
 public:
  // Typed as a bare Object, so the compiler does not check that the prefab carries
  // GameInfoProperties. Code that creates pages from it depends on that being set up correctly.
  Lumen::Handle<Lumen::Object> GameInfoPrefab;
  Lumen::Handle<ScrollSnap> Scroller;
  Lumen::Handle<Lumen::Transform> ScrollerContents;
  Lumen::Handle<Lumen::Button> CloseButton;
};

// Minimal base for popups that can be closed. LowOnCoinsProperties, the three Mtj popups below and
// two of the loyalty popups derive from it, so renaming or removing CloseButton affects all of
// them.
class GenericProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
};

class JackpotBalanceChangedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle,
      NewBalanceAmount, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

// Offers two buttons, play now and play later, and no close button of its own. It does not derive
// from LiveOpsDisplayProperties, so code written for that base will not accept it.
class LiveOpsAllocatedItemDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> EarlyAccess, SlotName;
  Lumen::Handle<Lumen::RawImage> Icon;
  Lumen::Handle<Lumen::Button> PlayNowButton, PlayLaterButton;
  Lumen::Handle<LiveOpsAllocatedItemAnimation> IntroAnimation;
};

// LiveOps counterpart of CrmProperties, with a resize component in addition. The two bases are
// unrelated types, so shared handling needs either a template or separate code for each.
class LiveOpsDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  Lumen::Handle<LiveOpsImageDisplayProperties> Image;
  Lumen::Handle<Lumen::Transform> CloseButtonAnchor, CloseButtonContainer;
  Lumen::Handle<RectTransformResize> RectTranfromResize;
};

// Same additions as CrmCatalogProperties, on top of the LiveOps base instead of the Crm one.
class LiveOpsCatalogDisplayProperties : public LiveOpsDisplayProperties {
 public:
  Lumen::Handle<Lumen::Layout> LayoutGroup;
  Lumen::Handle<Lumen::Object> ButtonPrefab;
};

class LiveOpsCoinsDisplayProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Balance, CollectButtonText;
  Lumen::Handle<Lumen::RawImage> Icon;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<LiveOpsCoinsAnimation> IntroAnimation;
};

class LiveOpsCoinsTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
  Lumen::Handle<ParticleAttractor> CoinsParticleAttractor;
};

class LiveOpsFormDisplayProperties : public LiveOpsDisplayProperties {
 public:
  Lumen::Handle<Lumen::RectTransform> TextTransform;
  // As in CrmFormProperties, InputField is the label and InputFormatting is the actual input
  // component.
  Lumen::Handle<Lumen::Label> InputField, SubmitButtonText, IncorrectDetailsMessage;
  Lumen::Handle<Lumen::InputField> InputFormatting;
  Lumen::Handle<Lumen::Button> SubmitButton;
  Lumen::Handle<Lumen::Object> IncorrectDetailsContainer;
};

class LiveOpsFormSentTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

class LiveOpsFormTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

// Has the same six fields as CrmImageProperties but is a separate class, so a handle to one cannot
// stand in for a handle to the other.
class LiveOpsImageDisplayProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RawImage> Image;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::AspectFitter> AspectRatio;
  Lumen::Handle<Lumen::RectTransform> Container;
  Lumen::Handle<Lumen::Object> Frame;
  Lumen::Vector4 ContainerSizeWithoutFrame;
};

class LiveOpsLoyaltyPointsTargetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};

// The inherited CloseButton and the ConfirmationButton declared here are two different handles, so
// each needs its own click handling.
class LowOnCoinsProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Label> Title, SubTitle, Header, Message, ConfirmationButtonText;
  Lumen::Handle<Lumen::Button> ConfirmationButton;
};

class ManualBonusProperties : public PrefabBehaviour {
 public:
  // The only PlainLabel in this class; the other texts are Label. The handle types differ, so a
  // helper that takes Label handles cannot be given this one.
  Lumen::Handle<Lumen::PlainLabel> HeaderText;
  Lumen::Handle<Lumen::Label> CoinsValue, CoinsText, CollectButtonText;
  Lumen::Handle<Lumen::Button> CollectButton;
  Lumen::Handle<AnimationBehaviour> Animation;
};

// Brings together the mission list, its banner, its timer and the uncollected rewards. The parents
// are Object handles, so each section can be switched as a whole, while the labels inside it have
// their own handles.
class MissionsPopupProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RectTransform> ClubMissionsContentTransform;
  // MissionListParent and MissionListItem are both Object handles, so the compiler will not notice
  // if the two are swapped in a call.
  Lumen::Handle<Lumen::Object> SeasonMissionsUncollectedRewardsParent, MissionsBannerParent,
      MissionsTimerParent, MissionListParent, MissionCompleteTicker, MissionListItem;
  Lumen::Handle<Lumen::Button> MissionsUncollectedRewardsButton, CloseButton;
  // These ten label names also appear, in the same order, in the ClubHomeLabels list in Views.cpp.
  // The types are unrelated, so a label added to one does not reach the other.
  Lumen::Handle<Lumen::Label> MissionsUncollectedRewardsButtonText, MissionsUncollectedRewardsMainText,
      MissionsUncollectedRewardsCoinText, MissionTimerMainText, MissionTimerText, MissionCoinText,
      NoMissionsText, NoMissionsBannerText, MissionsBannerCoinDescriptionText, MissionsCompletedBannerText;
  Lumen::Handle<Lumen::Animator> SeasonUncollectedRewardsAnimator;
};

// Its close button comes from GenericProperties; the fields here cover the spin button, the two
// texts and the animation.
class MtjTapToSpinProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Button> TouchToSpinButton;
  Lumen::Handle<Lumen::Label> ChancesLeftText, ToWinJackpotText;
  Lumen::Handle<MTJTapToSpinAnimation> TapToSpinAnimation;
};

class MtjTotalWinningsProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> TotalWinningsTitle, CollectText;
  Lumen::Handle<TextMeshValueTicker> TotalWinningsValue;
  Lumen::Handle<Lumen::Button> CollectButton;
  // Qualified from Prefabs, which is found through the enclosing Veltro namespace and leads to the
  // class declared near the top.
  Lumen::Handle<Prefabs::Components::ShareProperties> Share;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
};

class MtjWinProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Image> JackpotTypeImage;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  // One handle for each jackpot size, so the caller has to choose the sound that matches the win;
  // nothing here links them to JackpotTypeImage.
  Lumen::Handle<AudioComponent> MinorAudio, MajorAudio, GrandAudio;
};

class NetworkLossProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
  Lumen::Handle<Lumen::Animator> Animator;
};

class RecoveryEnteredProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class RecoveryFailedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class ShopItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ImageOverrider> Background;
  // Despite its name this is an ImageVariantString, not a text label. From here on a bare Label in
  // this class means this member, which is why the next fields spell out Lumen::Label.
  Lumen::Handle<ImageVariantString> Label;
  Lumen::Handle<ImageVariant> CoinIcon;
  Lumen::Handle<Lumen::Label> Coins, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::Object> GoldParticles, BlueParticles;
};

// Holds the animation, the amount ticker and the button for a single jackpot win. It derives
// straight from PrefabBehaviour, so it has no inherited CloseButton; its only button is the one
// declared here.
class SingleJackpotWinProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<SingleJackpotWonAnimation> Animation;
  Lumen::Handle<Lumen::Label> YouWonText, ButtonText;
  Lumen::Handle<Lumen::Image> JackpotImage;
  Lumen::Handle<TextMeshValueTicker> Ticker;
  Lumen::Handle<Lumen::Button> Button;
  // Starts at 0.5, the only nonzero default in this header, so an instance that is never
  // configured still has a delay. The unit is not stated by the type.
  float closeDelay = .5f;
};

class UserBlockedProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText;
};

// Declares its own CloseButton instead of deriving from GenericProperties, so code that accepts
// any GenericProperties will not take this popup.
class UserRemovedFromClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText, ButtonText;
  Lumen::Handle<Lumen::Object> ButtonArea;
  Lumen::Handle<Lumen::Button> CloseButton;
};

class ZendeskProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Popups
