/*
 * The views fill the popups from their presenters and turn presses into Click, ClickedWithData or
 * Close. Popups with a picture are first shaped by ShowLiveOpsPicture, through the Initialize they
 * share; the two gift popups only set an icon and play an intro. What is built once belongs to
 * Initialize, while handlers are added in OnEnterState and tied to Entered(). The form is the one
 * view that looks at the answer to a click, because its text can be refused.
 */
#include "app/liveops/screens/DisplayViews.h"

#include "base/Classes.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"

namespace Veltro::Prefabs::Popups {

DESCRIBE(LiveOpsImageDisplayProperties, (Lumen::Component),
         (Image, Button, AspectRatio, Container, Frame, ContainerSizeWithoutFrame))

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

DESCRIBE(Prefabs::Popups::LiveOpsDisplayProperties, (PrefabBehaviour),
         (CloseButton, Image, CloseButtonAnchor, CloseButtonContainer, RectTranfromResize))
DESCRIBE(Prefabs::Popups::LiveOpsCatalogDisplayProperties, (Prefabs::Popups::LiveOpsDisplayProperties),
         (LayoutGroup, ButtonPrefab))
DESCRIBE(Prefabs::Popups::LiveOpsFormDisplayProperties, (Prefabs::Popups::LiveOpsDisplayProperties),
         (TextTransform, InputField, SubmitButtonText, IncorrectDetailsMessage, InputFormatting, SubmitButton,
          IncorrectDetailsContainer))
DESCRIBE(Prefabs::Popups::LiveOpsAllocatedItemDisplayProperties, (PrefabBehaviour),
         (EarlyAccess, SlotName, Icon, PlayNowButton, PlayLaterButton, IntroAnimation))
DESCRIBE(Prefabs::Popups::LiveOpsCoinsDisplayProperties, (PrefabBehaviour),
         (Title, Balance, CollectButtonText, Icon, CollectButton, IntroAnimation))
DESCRIBE(LiveOpsView, (LiveOpsView::Base), ())
DESCRIBE(LiveOpsCatalogDisplayView, (LiveOpsCatalogDisplayView::Base), ())
DESCRIBE(LiveOpsFormDisplayView, (LiveOpsFormDisplayView::Base), ())
DESCRIBE(LiveOpsAllocatedItemDisplayView, (LiveOpsAllocatedItemDisplayView::Base), ())
DESCRIBE(LiveOpsCoinsDisplayView, (LiveOpsCoinsDisplayView::Base), ())

namespace {

// The most characters the phone field takes. Other kinds of form keep the limit set in their
// design.
constexpr std::int32_t PhoneNumberLength = 15;

// PostalAddress and Unknown have no kind of their own and get the standard input.
Lumen::InputKind InputKindOf(FormType type) {
  switch (type) {
    case FormType::Email:
      return Lumen::InputKind::Email;
    case FormType::Phone:
      return Lumen::InputKind::Integer;
    case FormType::Name:
      return Lumen::InputKind::Name;
    default:
      return Lumen::InputKind::Standard;
  }
}

// The message around the reason that the presenter gives. PostalAddress and Unknown share the one
// for addresses.
TranslationKeys ComplaintKey(FormType type) {
  switch (type) {
    case FormType::Email:
      return TranslationKeys::ERROR_CRM_INVALID_EMAIL;
    case FormType::Phone:
      return TranslationKeys::ERROR_CRM_INVALID_PHONE_NUMBER;
    case FormType::Name:
      return TranslationKeys::ERROR_CRM_INVALID_NAME;
    default:
      return TranslationKeys::ERROR_CRM_INVALID_ADDRESS;
  }
}

// A gift may come without a picture. The icon is then disabled, so that no empty image is drawn in
// its place.
void ShowGiftIcon(Lumen::RawImage& icon, const Ref<Lumen::Texture>& image) {
  icon.SetTexture(image);
  icon.SetEnabled(static_cast<bool>(image));
}

}  // namespace

// The action must have an image, as it is dereferenced at once. Frame and close button follow the
// two flags of the action, each independent of the other.
void ShowLiveOpsPicture(Prefabs::Popups::LiveOpsDisplayProperties& popup,
                        ILiveOpsImageDisplayAction& displayAction) {
  const Lumen::Texture& picture = *displayAction.Image;
  popup.RectTranfromResize->ReSizeFrame(picture);

  const auto place = popup.Image;
  place->Image->SetTexture(displayAction.Image);
  place->Image->SetColor(Lumen::White);
  // Both sizes are cast before dividing to keep the fraction: 300 by 200 gives 1.5, not 1.
  place->AspectRatio->SetRatio(static_cast<float>(picture.Width()) / static_cast<float>(picture.Height()));

  place->Frame->SetActive(displayAction.IsShowingFrame);
  if (!displayAction.IsShowingFrame) {
    const Lumen::Vector4 offsets = place->ContainerSizeWithoutFrame;
    // The order of the four values is not that of the corners: X and W make the minimum, Z and Y
    // the maximum. {1, 2, 3, 4} gives (1, 4) and (3, 2).
    place->Container->SetOffsetMin({offsets.X, offsets.W});
    place->Container->SetOffsetMax({offsets.Z, offsets.Y});
    // The button's container moves under its anchor and keeps its local placement, so it now sits
    // relative to the anchor. Nothing here moves it back, and later lookups by path must go
    // through the anchor.
    popup.CloseButtonContainer->Owner().SetParent(&popup.CloseButtonAnchor->Owner(),
                                                  Lumen::Object::Keep::LocalPlacement);
  }
  popup.CloseButton->Owner().SetActive(displayAction.IsShowingCloseButton);
}

// ---- Picture

void LiveOpsView::OnEnterState() {
  // The base adds the handler of the close button; without this call the popup could only be
  // clicked.
  Base::OnEnterState();
  Prefab()->Image->Button->Clicked.Add(Entered(), [this] { Presenter()->Click(); });
}

// ---- Catalogue

void LiveOpsCatalogDisplayView::Initialize() {
  // Shapes the popup first, then makes one copy of the button design for each product, in the
  // presenter's order.
  Base::Initialize();
  for (const auto& product : Presenter()->Products()) {
    const auto copy = Lumen::Instantiate(Prefab()->ButtonPrefab, &Prefab()->LayoutGroup->Owner());
    copy->SetName(product->ProductId.value_or(""));
    // The button may sit on a child of the copy, so it is searched for below it. It is kept with
    // its product for OnEnterState, which can then add handlers without making new copies.
    buttons_.emplace_back(copy->GetBelow<Lumen::Button>(Lumen::Object::Search::All), product);
  }
}

void LiveOpsCatalogDisplayView::OnEnterState() {
  Base::OnEnterState();
  for (const auto& [button, product] : buttons_) {
    // The product is captured by value, as the pair's names are gone once the loop moves on.
    button->Clicked.Add(Entered(), [this, product] { Presenter()->ClickedWithData(product); });
  }
}

// ---- Form

void LiveOpsFormDisplayView::Initialize() {
  const auto form = Prefab();
  form->SubmitButtonText->SetText(Translate(TranslationKeys::POPUP_CRM_FORM_SUBMIT));
  Base::Initialize();

  // A ratio of 0 leaves the field as designed, with a single line. Any other value is a percentage
  // above the lower anchor: 40 with a lower anchor of 0 puts the upper one at 0.4.
  if (const std::int32_t percent = Presenter()->TextFieldHeightRatio()) {
    const auto field = form->TextTransform;
    field->SetAnchorMax({field->AnchorMax().X, field->AnchorMin().Y + static_cast<float>(percent) / 100});
    form->InputFormatting->ManyLines = true;
  }
  const FormType type = Presenter()->FormType();
  form->InputFormatting->Kind = InputKindOf(type);
  if (type == FormType::Phone) form->InputFormatting->CharacterLimit = PhoneNumberLength;
}

void LiveOpsFormDisplayView::OnEnterState() {
  Base::OnEnterState();
  Prefab()->SubmitButton->Clicked.Add(Entered(), this, &LiveOpsFormDisplayView::Submit);
}

void LiveOpsFormDisplayView::Submit() {
  Text reason;
  // True means the text was accepted and nothing is left to do. On false the presenter has filled
  // in the reason, the complaint appears and the form stays open for another try.
  if (Presenter()->ClickedWithData(Prefab()->InputFormatting->Text(), reason)) return;
  Prefab()->IncorrectDetailsContainer->SetActive(true);
  Prefab()->IncorrectDetailsMessage->SetText(Translate(ComplaintKey(Presenter()->FormType()), reason));
}

// ---- Gifts

void LiveOpsAllocatedItemDisplayView::OnEnterState() {
  const auto popup = Prefab();
  ShowGiftIcon(*popup->Icon, Presenter()->Image());
  // Playing now counts as a click on the item, playing later as closing it.
  popup->PlayNowButton->Clicked.Add(Entered(), [this] { Presenter()->Click(); });
  popup->PlayLaterButton->Clicked.Add(Entered(), [this] { Presenter()->Close(); });
  popup->IntroAnimation->PlayAnimation(LiveOpsAllocatedItemAnimationState::TriggerIntro);
}

void LiveOpsCoinsDisplayView::OnEnterState() {
  const auto popup = Prefab();
  ShowGiftIcon(*popup->Icon, Presenter()->Image());
  // The number is already text when it reaches the translation, which only passes it through:
  // 1234567 is shown as 1,234,567.
  popup->Balance->SetText(
      Translate(TranslationKeys::NOT_LOCALISED, GroupedText(Presenter()->CoinsAwarded())));
  popup->CollectButton->Clicked.Add(Entered(), [this] { Presenter()->Click(); });
  popup->IntroAnimation->PlayAnimation(LiveOpsCoinsAnimationState::TriggerIntro);
}

}  // namespace Veltro
