#pragma once

#include <functional>
#include <memory>

#include "base/Text.h"
#include "lumen/net/Transfer.h"

namespace Lumen {

// An exchange on the network's own thread. It ends there when this object goes.
class NetworkTransfer final : public Transfer {
 public:
  struct Order {
    std::string Method;
    std::string Url;
    HeaderList Headers;
    Veltro::Text Body;
    int Timeout = 0;        // in seconds; 0: none
    std::string Authority;  // a further one, as PEM text
  };
  NetworkTransfer(Order order, std::function<void()> whenNews);  // called on other threads
  ~NetworkTransfer() override;

  News Take() override;
  void Wait() override;

 private:
  std::shared_ptr<class Exchange> exchange_;
};

}  // namespace Lumen
