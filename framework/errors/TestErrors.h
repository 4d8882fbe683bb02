#pragma once

#include <string>
#include <vector>

#include "framework/errors/IErrorModel.h"

// For tests: what the player is told, and then dismisses.
namespace Veltro {

// The first error only; empty without one.
inline std::string DismissError(IModelLocator& models) {
  const auto errors = models.Get<IErrorModel>();
  if (!errors->Any()) return {};
  const auto error = errors->Pop();
  for (const Listener<>& callBack : error->CallBack()) callBack();
  return error->Description;
}

inline std::vector<std::string> DismissErrors(IModelLocator& models) {
  std::vector<std::string> told;
  while (models.Get<IErrorModel>()->Any()) told.push_back(DismissError(models));
  return told;
}

}  // namespace Veltro
