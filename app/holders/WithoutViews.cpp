/*
 * Declares holder components that consist of public fields: handles to widgets, animations, sounds
 * and nested holders, and here and there a plain value. The classes have no methods of their own,
 * so nothing here checks that a handle is set before it is used. After each class a DESCRIBE entry
 * names its direct base and its own fields in the order of declaration, while inherited fields
 * stay with the entry of the base. A field that is added, renamed or dropped therefore has to
 * change in both places.
 */
#include <cstdint>
#include <vector>

#include "app/economy/bonuses/ShareOption.h"
#include "app/holders/GenericProperties.h"
#include "app/ingame/wins/MtjWheelScreen.h"
#include "base/Classes.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/statemachine/Overlay.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/UIBasicMovement.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/AspectFitter.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"

// Templates may have these holders, but no view fills them.
namespace Veltro::Prefabs::Popups {

// Derives straight from Lumen::Component and not from PrefabBehaviour. It serves as a nested part,
// which CrmProperties reaches through its Image field.
class CrmImageProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RawImage> Image;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<Lumen::AspectFitter> AspectRatio;
  Lumen::Handle<Lumen::RectTransform> Container;
  Lumen::Handle<Lumen::Object> Frame;
  // Held by value, unlike the handles above: the four numbers belong to this component and refer
  // to no other object.
  Lumen::Vector4 ContainerSizeWithoutFrame;
};
DESCRIBE(CrmImageProperties, (Lumen::Component),
         (Image, Button, AspectRatio, Container, Frame, ContainerSizeWithoutFrame))

class CrmProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> CloseButton;
  // This is a holder and not a picture. The raw image is one step further on, at Image->Image, and
  // its frame at Image->Frame.
  Lumen::Handle<CrmImageProperties> Image;
  Lumen::Handle<Lumen::Transform> CloseButtonAnchor, CloseButtonContainer;
};
DESCRIBE(CrmProperties, (PrefabBehaviour), (CloseButton, Image, CloseButtonAnchor, CloseButtonContainer))

class CrmCatalogProperties : public CrmProperties {
 public:
  Lumen::Handle<Lumen::Layout> LayoutGroup;
  Lumen::Handle<Lumen::Object> ButtonPrefab;
};
// The base named here is CrmProperties, so the close button and the image are covered by its entry
// and must not be listed again.
DESCRIBE(CrmCatalogProperties, (CrmProperties), (LayoutGroup, ButtonPrefab))

class CrmFormProperties : public CrmProperties {
 public:
  Lumen::Handle<Lumen::RectTransform> TextTransform;
  // Despite its name, InputField is a label like the other two. The component of type
  // Lumen::InputField is InputFormatting, below.
  Lumen::Handle<Lumen::Label> InputField, SubmitButtonText, IncorrectDetailsMessage;
  Lumen::Handle<Lumen::InputField> InputFormatting;
  Lumen::Handle<Lumen::Button> SubmitButton;
  // The container is held apart from the message label, so the whole block can be reached without
  // going through its text.
  Lumen::Handle<Lumen::Object> IncorrectDetailsContainer;
};
// Seven fields of its own; with the four from CrmProperties a form holder has eleven to be filled.
DESCRIBE(CrmFormProperties, (CrmProperties),
         (TextTransform, InputField, SubmitButtonText, IncorrectDetailsMessage, InputFormatting, SubmitButton,
          IncorrectDetailsContainer))

class CrmFormSendingProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};
DESCRIBE(CrmFormSendingProperties, (PrefabBehaviour), (Heading))

class CrmFormSentProperties : public PrefabBehaviour {
 public:
  // ButtonText is a field of its own, so the caption is reached directly and not through Button.
  Lumen::Handle<Lumen::Label> Heading, Subheading, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};
DESCRIBE(CrmFormSentProperties, (PrefabBehaviour), (Heading, Subheading, Message, ButtonText, Button))

class CrmAwardingCoinsProperties : public PrefabBehaviour {
 public:
  // The same single field as in CrmAwardingLoyaltyPointsProperties and CrmFormSendingProperties.
  // They share no base beyond PrefabBehaviour, so code for one of them doesn't accept another.
  Lumen::Handle<Lumen::Label> Heading;
};
DESCRIBE(CrmAwardingCoinsProperties, (PrefabBehaviour), (Heading))

class CrmAwardingLoyaltyPointsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading;
};
DESCRIBE(CrmAwardingLoyaltyPointsProperties, (PrefabBehaviour), (Heading))

class CrmTargetRouterProperties : public PrefabBehaviour {};
// Without fields, the type itself is all that this holder tells. The last list stays in place
// though it is empty, as the entry has three parts.
DESCRIBE(CrmTargetRouterProperties, (PrefabBehaviour), ())

class CrmVisualRouterProperties : public PrefabBehaviour {};
DESCRIBE(CrmVisualRouterProperties, (PrefabBehaviour), ())

class MtjTapToSpinProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Button> TouchToSpinButton;
  Lumen::Handle<Lumen::Label> ChancesLeftText, ToWinJackpotText;
  // Declared with its own animation type, where the other Mtj holders take an AnimationBehaviour
  // for their coins, so its particular members can be reached without a cast.
  Lumen::Handle<MTJTapToSpinAnimation> TapToSpinAnimation;
};
// Fields that come from GenericProperties are not repeated here; naming it as the base is what
// links the two.
DESCRIBE(MtjTapToSpinProperties, (GenericProperties),
         (Container, TouchToSpinButton, ChancesLeftText, ToWinJackpotText, TapToSpinAnimation))

class MtjWinProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Image> JackpotTypeImage;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  // Three separate fields instead of a list: whoever plays one has to pick the field by the kind
  // of jackpot, as there is no index to go by.
  Lumen::Handle<AudioComponent> MinorAudio, MajorAudio, GrandAudio;
};
DESCRIBE(MtjWinProperties, (GenericProperties),
         (Container, JackpotTypeImage, MjtWheelCoinAnimation, MinorAudio, MajorAudio, GrandAudio))

class MtjTotalWinningsProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Label> TotalWinningsTitle, CollectText;
  // The amount belongs to a ticker, whereas the title and the caption are labels. Code that treats
  // all three alike won't compile.
  Lumen::Handle<TextMeshValueTicker> TotalWinningsValue;
  Lumen::Handle<Lumen::Button> CollectButton;
  // A nested holder, so what belongs to sharing is reached through it and can change without
  // touching this class.
  Lumen::Handle<Prefabs::Components::ShareProperties> Share;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
};
DESCRIBE(MtjTotalWinningsProperties, (GenericProperties),
         (Container, TotalWinningsTitle, CollectText, TotalWinningsValue, CollectButton, Share,
          MjtWheelCoinAnimation))

}  // namespace Veltro::Prefabs::Popups

namespace Veltro::Prefabs::Views {

class MtjPreloaderProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> LoadingText, PercentageText;
  Lumen::Handle<Lumen::Image> LoadingBar;
  Lumen::Handle<UIBasicMovement> LoadingAnimation;
};
DESCRIBE(MtjPreloaderProperties, (PrefabBehaviour),
         (LoadingText, PercentageText, LoadingBar, LoadingAnimation))

class MtjWheelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Overlay;
  Lumen::Handle<UIWheel> Wheel;
  // The top bar and the footer are holders of their own. A field added to either needs no change
  // here.
  Lumen::Handle<Prefabs::Components::MtjTopBarProperties> TopBar;
  Lumen::Handle<Prefabs::Components::MtjFooterProperties> Footer;
  Lumen::Handle<AnimationBehaviour> MjtWheelCoinAnimation;
  Lumen::Handle<AudioComponent> WheelIdleAudio, SpinWheelAudio, SpinLoopAudio, ClickToSpinAudio;
};
DESCRIBE(MtjWheelProperties, (PrefabBehaviour),
         (Overlay, Wheel, TopBar, Footer, MjtWheelCoinAnimation, WheelIdleAudio, SpinWheelAudio,
          SpinLoopAudio, ClickToSpinAudio))

class LanguageButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<ImageVariantString> ImageVariant;
};
DESCRIBE(LanguageButtonProperties, (PrefabBehaviour), (Button, ImageVariant))

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs::MultiTier {

// The four holders in this namespace are empty and differ in nothing but their type, so merging
// them would take away the one thing that tells them apart.
class MultiTierProperties : public PrefabBehaviour {};
DESCRIBE(MultiTierProperties, (PrefabBehaviour), ())

class MultiTierTapToSpinProperties : public PrefabBehaviour {};
DESCRIBE(MultiTierTapToSpinProperties, (PrefabBehaviour), ())

class MultiTierJackpotWinProperties : public PrefabBehaviour {};
DESCRIBE(MultiTierJackpotWinProperties, (PrefabBehaviour), ())

class MultiTierTotalWinProperties : public PrefabBehaviour {};
DESCRIBE(MultiTierTotalWinProperties, (PrefabBehaviour), ())

}  // namespace Veltro::Prefabs::MultiTier

namespace Veltro::Prefabs::Components {

class GameInfoCabinetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Topper, TopScreen, Reels, BottomScreen;
};
DESCRIBE(GameInfoCabinetProperties, (PrefabBehaviour), (Topper, TopScreen, Reels, BottomScreen))

class GamePreloaderSymbolProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> Symbol;
  Lumen::Handle<Lumen::Label> Text;
};
// Lumen::Component is the base here, as in the class above, while the neighbours name
// PrefabBehaviour. The entry has to follow the class.
DESCRIBE(GamePreloaderSymbolProperties, (Lumen::Component), (Symbol, Text))

class WheelGaugeProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> BonusTitle, BonusValue;
  // These lists and the two below are all named for tiers, but they are separate vectors that
  // start empty, and nothing here keeps their lengths equal. Check each size before using one
  // index for all four.
  std::vector<Lumen::Handle<Lumen::Label>> TierTotalCoinValues, TierMaxBonusValues;
  std::vector<Lumen::Handle<DailyWheelTierGlowAnimation>> TierGlowAnimations;
  // Plain numbers, not handles, so an entry can't be unset: a missing tier shows only in the
  // length of the list.
  std::vector<float> TierFillPercentages;
  Lumen::Handle<Lumen::Image> Mask;
  Lumen::Handle<AudioComponent> CelebrationAudio;
};
DESCRIBE(WheelGaugeProperties, (PrefabBehaviour),
         (BonusTitle, BonusValue, TierTotalCoinValues, TierMaxBonusValues, TierGlowAnimations,
          TierFillPercentages, Mask, CelebrationAudio))

}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Components::Notifications {

class JackpotWinNotificationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Background, PlayerImage, TierImage;
  Lumen::Handle<Lumen::Label> PlayerNameText, GameNameText, WinAmount;
  // Mind the plural: Background and TierImage are single image components, Backgrounds and
  // TierImages are lists of sprites. Both lists start empty, so an index into them needs a check.
  std::vector<Ref<Lumen::Sprite>> Backgrounds, TierImages;
};
DESCRIBE(JackpotWinNotificationProperties, (PrefabBehaviour),
         (Background, PlayerImage, TierImage, PlayerNameText, GameNameText, WinAmount, Backgrounds,
          TierImages))

}  // namespace Veltro::Prefabs::Components::Notifications

namespace Veltro::Prefabs {

class ClubSettingsMemberItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::RawImage> PlayerIcon;
  // The zero gives a new item a defined number; without it a plain integer member could be left
  // indeterminate.
  std::int32_t Id = 0;
  Lumen::Handle<Lumen::PlainLabel> PlayerName, PlayerHighlightName;
  Lumen::Handle<Lumen::Object> HighlightBackground;
  Lumen::Handle<Lumen::Button> MemberSelectButton;
};
// Id is listed among the handles, so the entry covers plain values as well.
DESCRIBE(ClubSettingsMemberItemProperties, (PrefabBehaviour),
         (PlayerIcon, Id, PlayerName, PlayerHighlightName, HighlightBackground, MemberSelectButton))

}  // namespace Veltro::Prefabs
