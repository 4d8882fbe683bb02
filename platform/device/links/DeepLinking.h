#pragma once

#include "base/TextMap.h"

namespace Veltro {

// The link that has opened the app.
class IDeepLinking {
 public:
  virtual ~IDeepLinking() = default;

  virtual Ref<const TextMap> DeepLink() const = 0;  // its parameters; none before the first question
  virtual bool HasDeepLink() = 0;                   // takes in a new link: each is there only once
};

class DeepLinking final : public IDeepLinking {
 public:
  static constexpr std::string_view LaunchUrl = "launchUrl";  // the preference where Android leaves it

  static const Ref<IDeepLinking>& Instance();

  Ref<const TextMap> DeepLink() const override { return deepLink_; }
  bool HasDeepLink() override;

 private:
  Ref<const TextMap> deepLink_;
};

}  // namespace Veltro
