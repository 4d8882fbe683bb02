#pragma once

#include "games/catalogue/GameTile.h"
#include "games/catalogue/SelectedGameConfigurationDecorator.h"

namespace Veltro {

class IBetConfiguration;

// One launch of a game.
class IGameSession {
 public:
  virtual ~IGameSession() = default;

  virtual std::int32_t TileId() const = 0;
  virtual Ref<IGameTile> GameTile() const = 0;  // from which it was launched
  virtual Ref<IGameConfiguration> Game() const = 0;
  virtual Ref<IBetConfiguration> Bet() const = 0;
  virtual Ref<ISelectedGameConfigurationDecorator> Configuration() const = 0;  // none until one is set
  virtual void SetConfiguration(const Ref<ISelectedGameConfigurationDecorator>& configuration) = 0;
  virtual bool HasConfiguration() const = 0;
  virtual std::int64_t Token() const = 0;  // of the last round
  virtual void SetToken(std::int64_t token) = 0;

  virtual std::string ToString() const = 0;  // for the log; without the token
};

}  // namespace Veltro
