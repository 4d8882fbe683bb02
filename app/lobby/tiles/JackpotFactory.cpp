/*
 * Picks a jackpot template by testing the jackpot from the most specific case to the most general,
 * and the first match wins. A game's own template is tried before that, but only through the
 * overload that takes a name. Create uses the other overload, then instantiates the result.
 */
#include "app/lobby/tiles/JackpotFactory.h"

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "core/log/Log.h"
#include "lumen/assets/Template.h"

namespace Veltro {

LinkType ShownLinkType(LinkType type, bool isSupported) {
  if (isSupported) return type;
  Log::Warn("JackpotFactory", "Unsupported LinkType");
  return LinkType::None;
}

Ref<Lumen::Template> JackpotFactory::GetPrefab(const Ref<IJackpotGameDecorator>& jackpot, LinkType type,
                                               bool isSupported) const {
  using Kind = JackpotTemplateType;
  // Without assets there is not even a default, and Create returns an empty handle.
  if (!assets_) return nullptr;
  if (!jackpot) return assets_->Default;
  // Tested before the link, so a linked single jackpot with the super display gets Super, not its
  // link's template.
  if (jackpot->HasJackpotsOfType(Kind::Single) &&
      jackpot->HasJackpotDisplaysOfType(JackpotDisplayType::Super)) {
    return assets_->Super;
  }
  // Tested before the kinds, so a linked Wap jackpot gets its link's template instead of WAP. The
  // type matters only here.
  if (jackpot->IsLinked()) return assets_->GetLinkedJackpot(ShownLinkType(type, isSupported));
  if (jackpot->HasJackpotsOfType(Kind::Single)) return assets_->Single;
  if (jackpot->HasJackpotsOfType(Kind::MultiTier)) return assets_->MultiTier;
  if (jackpot->HasJackpotsOfType(Kind::Sap)) return assets_->SAP;
  if (jackpot->HasJackpotsOfType(Kind::Wap)) return assets_->WAP;
  return assets_->Default;
}

Ref<Lumen::Template> JackpotFactory::GetPrefab(const Text& internalName,
                                               const Ref<IJackpotGameDecorator>& jackpot, LinkType type,
                                               bool isSupported) const {
  // A name alone is not enough: without a jackpot the game falls through to Default.
  if (assets_ && jackpot && internalName && !internalName->empty()) {
    if (auto own = assets_->GetUniqueJackpot(*internalName)) return own;
  }
  return GetPrefab(jackpot, type, isSupported);
}

Lumen::Handle<Lumen::Object> JackpotFactory::Create(const Ref<IJackpotGameDecorator>& jackpot, LinkType type,
                                                    bool isSupported,
                                                    const Lumen::Handle<Lumen::Object>& parent) const {
  const auto prefab = GetPrefab(jackpot, type, isSupported);
  if (!prefab) return {};
  return Lumen::Instantiate(prefab, parent);
}

}  // namespace Veltro
