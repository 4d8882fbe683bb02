#pragma once

#include <typeinfo>

#include "contracts/jackpots/JackpotWin.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The jackpots that the player has won and not yet collected.
class IJackpotsModel : public virtual IModel {
 public:
  template <class T>
  bool HasJackpotWins() const {
    return !GetJackpotWins(typeid(T)).empty();
  }
  template <class T>
  std::vector<Ref<const T>> GetJackpotWins() const {
    std::vector<Ref<const T>> wins;
    for (const auto& win : GetJackpotWins(typeid(T))) wins.push_back(dynamic_pointer_cast<const T>(win));
    return wins;
  }

 protected:
  virtual std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const = 0;
};

}  // namespace Veltro
