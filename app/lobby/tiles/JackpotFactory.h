#pragma once

#include <functional>

#include "base/Text.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Handle.h"

namespace Lumen {
class Object;
}

namespace Veltro {

class IJackpotGameDecorator;

// Whether this build has pictures for a family of linked jackpots. Without the function it has none.
using SupportedLinkType = std::function<bool(LinkType)>;

// The family whose pictures stand for a linked jackpot: None, and an error in the log, if there are none of
// its own.
LinkType ShownLinkType(LinkType type, bool isSupported);

// Chooses the block that shows a game's jackpot, by the kind of that jackpot.
class JackpotFactory final {
 public:
  explicit JackpotFactory(Ref<Types::Jackpot> assets) : assets_(std::move(assets)) {}

  // None where the designers have no block for it.
  Ref<Lumen::Template> GetPrefab(const Ref<IJackpotGameDecorator>& jackpot, LinkType type,
                                 bool isSupported) const;
  // A game can have a block of its own, which goes first.
  Ref<Lumen::Template> GetPrefab(const Text& internalName, const Ref<IJackpotGameDecorator>& jackpot,
                                 LinkType type, bool isSupported) const;

  Lumen::Handle<Lumen::Object> Create(const Ref<IJackpotGameDecorator>& jackpot, LinkType type,
                                      bool isSupported,
                                      const Lumen::Handle<Lumen::Object>& parent = {}) const;

 private:
  Ref<Types::Jackpot> assets_;
};

}  // namespace Veltro
