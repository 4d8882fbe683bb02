#pragma once

#include <string>

#include "lumen/scene/Component.h"
#include "lumen/web/WebPage.h"

namespace Veltro {

// The support's page in a browser, over the app until the player closes it. Only one is open at a time.
class HelpScreen final : public Lumen::Component {
 public:
  // On any thread. The page is told who is asking, as JSON.
  static void Open(const std::string& address, const std::string& player);

 private:
  void Load(const std::string& address, const std::string& player);
  void EachFrame() override;
  void Close();
  void GiveUp(const std::string& why);

  Ref<Lumen::WebPage> page_;
  std::shared_ptr<void> keys_;
};

}  // namespace Veltro
