/*
 * Describes as plain data how an item is to be shown, with a struct for each kind of screen. An
 * item hands out its description as a reference to the const root type, and the reader casts down
 * to learn the kind and reach its fields. Most kinds build on the image kind, so they share its
 * picture, frame and close button and add what their own screen needs. The fields are const and
 * set in the constructor, so a description stays as it was made.
 */
#pragma once

#include <cstdint>

#include "base/Text.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/store/Product.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {

// How an item of the live operations is shown. Its class chooses the screen.
struct LiveOpsDisplayAction {
  // Makes the type polymorphic, which dynamic casts from the root to a concrete kind depend on.
  virtual ~LiveOpsDisplayAction() = default;
};
using ILiveOpsDisplayAction = const LiveOpsDisplayAction;

// A cast to this type also succeeds for the kinds derived from it, such as the catalogue or the
// form. Code that picks a screen by casting must therefore test those before it tests for a plain
// image.
struct LiveOpsImageDisplayAction : LiveOpsDisplayAction {
  LiveOpsImageDisplayAction(Ref<Lumen::Texture> image, bool isShowingFrame, bool isShowingCloseButton)
      : Image(std::move(image)), IsShowingFrame(isShowingFrame), IsShowingCloseButton(isShowingCloseButton) {}

  const Ref<Lumen::Texture> Image;
  const bool IsShowingFrame;
  const bool IsShowingCloseButton;
};
using ILiveOpsImageDisplayAction = const LiveOpsImageDisplayAction;

struct LiveOpsCatalogDisplayAction : LiveOpsImageDisplayAction {
  LiveOpsCatalogDisplayAction(Ref<Lumen::Texture> image, bool isShowingFrame, bool isShowingCloseButton,
                              List<Ref<IProduct>> products)
      : LiveOpsImageDisplayAction(std::move(image), isShowingFrame, isShowingCloseButton),
        Products(std::move(products)) {}

  // Kept as passed in: an absent list is not turned into an empty one here.
  const List<Ref<IProduct>> Products;
};
using ILiveOpsCatalogDisplayAction = const LiveOpsCatalogDisplayAction;

// What the player is asked for.
enum class FormType : std::int32_t { Unknown, Email, Phone, Name, PostalAddress };

struct LiveOpsFormDisplayAction : LiveOpsImageDisplayAction {
  LiveOpsFormDisplayAction(Ref<Lumen::Texture> image, bool isShowingFrame, bool isShowingCloseButton,
                           std::int32_t textFieldHeightRatio, Veltro::FormType formType, Text formTypeString)
      : LiveOpsImageDisplayAction(std::move(image), isShowingFrame, isShowingCloseButton),
        TextFieldHeightRatio(textFieldHeightRatio),
        FormType(formType),
        FormTypeString(std::move(formTypeString)) {}

  const std::int32_t TextFieldHeightRatio;
  // The member has the same name as the enum and hides it inside the struct, hence the Veltro:: in
  // front of the type.
  const Veltro::FormType FormType;
  const Text FormTypeString;  // the key of the answer in the data of the click
};
using ILiveOpsFormDisplayAction = const LiveOpsFormDisplayAction;

// Adds no data to the image and inherits its constructor. It is a type of its own so that a cast
// can tell the two apart.
struct LiveOpsMultipleChoiceDisplayAction : LiveOpsImageDisplayAction {
  using LiveOpsImageDisplayAction::LiveOpsImageDisplayAction;
};
using ILiveOpsMultipleChoiceDisplayAction = const LiveOpsMultipleChoiceDisplayAction;

// Shows the games that were given to the player.
struct LiveOpsAllocatedItemDisplayAction : LiveOpsImageDisplayAction {
  LiveOpsAllocatedItemDisplayAction(Ref<Lumen::Texture> image, bool isShowingFrame, bool isShowingCloseButton,
                                    List<Ref<IGameConfiguration>> games)
      : LiveOpsImageDisplayAction(std::move(image), isShowingFrame, isShowingCloseButton),
        Games(std::move(games)) {}

  const List<Ref<IGameConfiguration>> Games;
};
using ILiveOpsAllocatedItemDisplayAction = const LiveOpsAllocatedItemDisplayAction;

struct LiveOpsCoinsDisplayAction : LiveOpsImageDisplayAction {
  LiveOpsCoinsDisplayAction(Ref<Lumen::Texture> image, bool isShowingFrame, bool isShowingCloseButton,
                            std::int64_t coinsAwarded)
      : LiveOpsImageDisplayAction(std::move(image), isShowingFrame, isShowingCloseButton),
        CoinsAwarded(coinsAwarded) {}

  const std::int64_t CoinsAwarded;
};
using ILiveOpsCoinsDisplayAction = const LiveOpsCoinsDisplayAction;

// Derives from the root and not from the image kind, so a cast to the image type gives null and
// there is no picture to read.
struct LiveOpsInterstitialDisplayAction : LiveOpsDisplayAction {};
using ILiveOpsInterstitialDisplayAction = const LiveOpsInterstitialDisplayAction;

struct LiveOpsNoneDisplayAction : LiveOpsDisplayAction {};
using ILiveOpsNoneDisplayAction = const LiveOpsNoneDisplayAction;

// Marks campaigns whose contents are a page.
struct IDynamicCrm {
  virtual ~IDynamicCrm() = default;
};

// Has two polymorphic bases. A reference to the root can be cast across to IDynamicCrm, which
// answers whether the contents are a page without naming this struct.
struct LiveOpsWebViewDisplayAction : LiveOpsDisplayAction, IDynamicCrm {
  LiveOpsWebViewDisplayAction(Text url, float popupScale, Ref<ICrmDeliveryMethod> crmDeliveryMethod)
      : Url(std::move(url)), PopupScale(popupScale), CrmDeliveryMethod(std::move(crmDeliveryMethod)) {}

  const Text Url;
  const float PopupScale;
  const Ref<ICrmDeliveryMethod> CrmDeliveryMethod;
};
using ILiveOpsWebViewDisplayAction = const LiveOpsWebViewDisplayAction;

}  // namespace Veltro
