#pragma once

namespace Veltro {

// The support's help center, as it knows the player.
class IZendeskService {
 public:
  virtual ~IZendeskService() = default;

  virtual void ShowHelpCenter() = 0;
};

}  // namespace Veltro
