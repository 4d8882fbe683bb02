/*
 * Has the parts of the display screens that don't depend on a template parameter: the product
 * list, the check of form entries, and the screens for several targets and for unlocked games.
 * What the player chose is stored on the item before the click is sent, so whoever handles the
 * click already finds the product or target in place.
 */
#include "app/liveops/screens/DisplayPresenters.h"

#include <algorithm>

#include "app/liveops/LiveOpsEndLocations.h"
#include "app/liveops/models/Crm.h"
#include "base/Classes.h"
#include "core/log/Log.h"

namespace Veltro {

DESCRIBE(LiveOpsImageDisplayActionPresenter, (LiveOpsImageDisplayActionPresenter::Base), ())
DESCRIBE(PallowLiveOpsImageDisplayActionPresenter, (PallowLiveOpsImageDisplayActionPresenter::Base), ())
DESCRIBE(LiveOpsCatalogDisplayActionPresenter, (LiveOpsCatalogDisplayActionPresenter::Base), ())
DESCRIBE(PallowLiveOpsCatalogDisplayActionPresenter, (PallowLiveOpsCatalogDisplayActionPresenter::Base), ())
DESCRIBE(LiveOpsFormDisplayActionPresenter, (LiveOpsFormDisplayActionPresenter::Base), ())
DESCRIBE(PallowLiveOpsFormDisplayActionPresenter, (PallowLiveOpsFormDisplayActionPresenter::Base), ())
DESCRIBE(LiveOpsMultipleChoiceDisplayActionPresenter, (LiveOpsMultipleChoiceDisplayActionPresenter::Base), ())
DESCRIBE(LiveOpsAllocatedItemDisplayActionPresenter, (LiveOpsAllocatedItemDisplayActionPresenter::Base), ())
DESCRIBE(LiveOpsCoinsDisplayActionPresenter, (LiveOpsCoinsDisplayActionPresenter::Base), ())

// ---- Catalogue

std::vector<Ref<IProduct>> ProductsOf(ILiveOpsCatalogDisplayAction& catalog) {
  // No list gives an empty result. Otherwise the nulls are erased from a copy, and the display
  // action keeps its own list.
  if (!catalog.Products) return {};
  std::vector<Ref<IProduct>> products(*catalog.Products);
  std::erase(products, nullptr);
  return products;
}

void ChooseProduct(ILiveOpsItem& item, const Ref<IProduct>& product) {
  if (const auto shop = dynamic_pointer_cast<ILiveOpsProductEndLocation>(item.EndLocation())) {
    shop->Product = product;
  } else {
    // Only warns. The catalogue screen sends its click all the same, just without a product.
    Log::Warn(&item, "Product Crm has invalid EndLocation!");
  }
}

// ---- Form

Text ComplaintAbout(std::string_view entered, FormType type) {
  const auto has = [&](std::string_view part) { return entered.find(part) != std::string_view::npos; };
  // Counts UTF-16 units, not bytes. A single "é" takes two bytes in UTF-8 but has the length 1
  // here, so it is too short for a name.
  const std::size_t length = ToUtf16(entered).size();
  switch (type) {
    case FormType::Unknown:
      break;
    case FormType::Email:
      // Exactly one @ and no doubled dot or underscore: "a@b" passes, "a..b@c" doesn't.
      if (has("..") || has("__") || std::ranges::count(entered, '@') != 1)
        return "Please enter a valid email!";
      break;
    case FormType::Phone:
      // Both ends are allowed, so 9 and 16 pass while 8 and 17 don't.
      if (length < 9 || length > 16) return "Please enter a valid phone number!";
      break;
    case FormType::Name:
      if (length < 2) return "Please enter a valid name!";
      break;
    case FormType::PostalAddress:
      if (length < 2) return "Please enter a valid address!";
      break;
  }
  return {};
}

// ---- Several targets

Ref<Crm> LiveOpsMultipleChoiceDisplayActionPresenter::CrmItem() const {
  return dynamic_pointer_cast<Crm>(Item());
}

std::int32_t LiveOpsMultipleChoiceDisplayActionPresenter::TotalChoices() const {
  const auto campaign = CrmItem();
  // An item that is no campaign counts as a single choice.
  return campaign ? static_cast<std::int32_t>(campaign->TargetActions().size()) : 1;
}

void LiveOpsMultipleChoiceDisplayActionPresenter::ClickedWithData(std::int32_t index) {
  const auto campaign = CrmItem();
  // Makes the target current before the click goes out, and gives its id. An item that is no
  // campaign sends -1, the same as a target without an id. A negative index turns into a huge one
  // in the cast and so is out of range too.
  const auto id = campaign ? campaign->SelectTargetAction(static_cast<std::size_t>(index)) : -1;
  Click(TextMap::Of({{"target_id", NumberText(std::int64_t{id})}}));
}

// ---- Unlocked games

std::vector<Text> LiveOpsAllocatedItemDisplayActionPresenter::Games() const {
  std::vector<Text> names;
  for (const auto& game : *DisplayAction()->Games) names.push_back(game->DisplayName);
  return names;
}

Text LiveOpsAllocatedItemDisplayActionPresenter::Game() const {
  const auto games = Games();
  // With no games the name is null, as front() needs at least one entry.
  return games.empty() ? Text() : games.front();
}

}  // namespace Veltro
