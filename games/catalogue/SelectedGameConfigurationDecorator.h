#pragma once

#include "contracts/games/SelectedGame.h"

namespace Veltro {

// The backend's answer to selecting a game. Whether its last round is recovered is up to the lobby, so
// ApplyRecover may be changed here.
struct SelectedGameConfigurationDecorator final : SelectedGameConfiguration {
  explicit SelectedGameConfigurationDecorator(const ISelectedGameConfiguration& answer)
      : SelectedGameConfiguration(answer) {}
};
using ISelectedGameConfigurationDecorator = SelectedGameConfigurationDecorator;

}  // namespace Veltro
