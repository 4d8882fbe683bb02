#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Event.h"

namespace Veltro {

// The web page that a game runs in. Nobody sees it.
class IEnginePage {
 public:
  virtual ~IEnginePage() = default;

  Event<int> Loaded;          // with the HTTP status
  Event<std::string> Failed;  // why it can't be loaded, or has died
  Event<std::string> MessageReceived;

  virtual void Load(const std::string& address) = 0;
  // Every one of these calls, also behind one that throws.
  virtual void Run(const std::vector<std::string>& calls) = 0;

  // In the browser, unless a test has other pages.
  static Ref<IEnginePage> Open();
  static void SetOpener(std::function<Ref<IEnginePage>()> opener);
};

}  // namespace Veltro
