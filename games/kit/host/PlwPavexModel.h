#pragma once

#include "games/kit/host/PavexModel.h"

namespace Veltro {

// Launches a game: selects it on the backend, unless that has been done, and sees to its packages.
class PlwPavexModel final : public PavexModel {
 public:
  using PavexModel::PavexModel;

  Ref<Promise<>> StartGame(const Ref<IGameSession>& session) override;

 private:
  Ref<Promise<>> SelectGame(const Ref<IGameSession>& session);
};

}  // namespace Veltro
