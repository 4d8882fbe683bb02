#pragma once

#include <vector>

#include "app/liveops/ILiveOpsItem.h"
#include "app/liveops/LiveOpsDisplayActions.h"
#include "app/liveops/LiveOpsPresenter.h"
#include "base/Exception.h"
#include "framework/statemachine/Trigger.h"

// The screens of items, one for each kind of display action.
namespace Veltro {

class Crm;

// Shows an item until the player clicks or closes it.
template <class TItem>
class LiveOpsDisplayActionPresenter : public LiveOpsPresenter<TItem> {
 public:
  using Base = LiveOpsDisplayActionPresenter;

  Trigger<Ref<TItem>> Completed;

  void Initialize() override { this->Item()->Shown(); }
  void Click(const Ref<TextMap>& data = {}) {
    this->Item()->Clicked(data);
    Completed.Fire(this->Item());
  }
  void Close() {
    this->Item()->Closed(CrmAction::Primary);
    Completed.Fire(this->Item());
  }

 private:
  BOOST_DESCRIBE_CLASS(LiveOpsDisplayActionPresenter, (LiveOpsPresenter<TItem>), (Completed), (), ())
};

// ---- What the screens of a kind share

template <class TPresenter, class TDisplayAction>
class DisplayPresenterOf : public TPresenter {
 public:
  using Base = DisplayPresenterOf;

  const Ref<TDisplayAction>& DisplayAction() const { return displayAction_; }

  void Initialize() override {
    TPresenter::Initialize();
    displayAction_ = dynamic_pointer_cast<TDisplayAction>(this->Item()->DisplayAction());
    if (!displayAction_) throw InvalidOperationException("This screen is for another kind of display action");
  }

 private:
  Ref<TDisplayAction> displayAction_;

  BOOST_DESCRIBE_CLASS(DisplayPresenterOf, (TPresenter), (), (), ())
};

template <class TPresenter, class TDisplayAction>
class ImageDisplayPresenterOf : public DisplayPresenterOf<TPresenter, TDisplayAction> {
  using Shown = DisplayPresenterOf<TPresenter, TDisplayAction>;

 public:
  using Base = ImageDisplayPresenterOf;

  const Ref<Lumen::Texture>& Image() const { return this->DisplayAction()->Image; }
  bool HasImage() const { return static_cast<bool>(Image()); }
  bool IsShowingFrame() const { return this->DisplayAction()->IsShowingFrame; }
  bool IsShowingCloseButton() const { return this->DisplayAction()->IsShowingCloseButton; }

 private:
  BOOST_DESCRIBE_CLASS(ImageDisplayPresenterOf, (Shown), (), (), ())
};

// Leaves out what the backend has sent as null.
std::vector<Ref<IProduct>> ProductsOf(ILiveOpsCatalogDisplayAction& catalog);
// The item's end location takes the product to the shop.
void ChooseProduct(ILiveOpsItem& item, const Ref<IProduct>& product);

template <class TPresenter>
class CatalogDisplayPresenterOf : public ImageDisplayPresenterOf<TPresenter, ILiveOpsCatalogDisplayAction> {
  using Shown = ImageDisplayPresenterOf<TPresenter, ILiveOpsCatalogDisplayAction>;

 public:
  using Base = CatalogDisplayPresenterOf;

  std::vector<Ref<IProduct>> Products() const { return ProductsOf(*this->DisplayAction()); }
  void ClickedWithData(const Ref<IProduct>& product) {
    ChooseProduct(*this->Item(), product);
    this->Click();
  }

 private:
  BOOST_DESCRIBE_CLASS(CatalogDisplayPresenterOf, (Shown), (), (), ())
};

// None for a text that can be right.
Text ComplaintAbout(std::string_view entered, FormType type);

template <class TPresenter>
class FormDisplayPresenterOf : public ImageDisplayPresenterOf<TPresenter, ILiveOpsFormDisplayAction> {
  using Shown = ImageDisplayPresenterOf<TPresenter, ILiveOpsFormDisplayAction>;

 public:
  using Base = FormDisplayPresenterOf;

  std::int32_t TextFieldHeightRatio() const { return this->DisplayAction()->TextFieldHeightRatio; }
  Veltro::FormType FormType() const { return this->DisplayAction()->FormType; }

  // False with a reason, and nothing is clicked, if the text can't be right.
  bool ClickedWithData(const std::string& entered, Text& reason) {
    reason = ComplaintAbout(entered, FormType());
    if (reason) return false;
    this->Click(TextMap::Of({{this->DisplayAction()->FormTypeString.value_or(""), entered}}));
    return true;
  }

 private:
  BOOST_DESCRIBE_CLASS(FormDisplayPresenterOf, (Shown), (), (), ())
};

// ---- The screens

using DisplayPresenter = LiveOpsDisplayActionPresenter<ILiveOpsItem>;

class LiveOpsImageDisplayActionPresenter final
    : public ImageDisplayPresenterOf<DisplayPresenter, ILiveOpsImageDisplayAction> {};
class PallowLiveOpsImageDisplayActionPresenter final
    : public ImageDisplayPresenterOf<DisplayPresenter, ILiveOpsImageDisplayAction> {};

class LiveOpsCatalogDisplayActionPresenter final : public CatalogDisplayPresenterOf<DisplayPresenter> {};
class PallowLiveOpsCatalogDisplayActionPresenter final : public CatalogDisplayPresenterOf<DisplayPresenter> {
};

class LiveOpsFormDisplayActionPresenter final : public FormDisplayPresenterOf<DisplayPresenter> {};
class PallowLiveOpsFormDisplayActionPresenter final : public FormDisplayPresenterOf<DisplayPresenter> {};

// Lets the player choose one of a campaign's targets.
class LiveOpsMultipleChoiceDisplayActionPresenter final
    : public ImageDisplayPresenterOf<DisplayPresenter, ILiveOpsMultipleChoiceDisplayAction> {
 public:
  Ref<Crm> CrmItem() const;  // none for an item that is no campaign
  std::int32_t TotalChoices() const;
  void ClickedWithData(std::int32_t index);  // throws where there is no such choice
};

class LiveOpsAllocatedItemDisplayActionPresenter final
    : public ImageDisplayPresenterOf<DisplayPresenter, ILiveOpsAllocatedItemDisplayAction> {
 public:
  std::vector<Text> Games() const;  // their names
  Text Game() const;                // the first one's
};

class LiveOpsCoinsDisplayActionPresenter final
    : public ImageDisplayPresenterOf<DisplayPresenter, ILiveOpsCoinsDisplayAction> {
 public:
  std::int64_t CoinsAwarded() const { return DisplayAction()->CoinsAwarded; }
};

}  // namespace Veltro
