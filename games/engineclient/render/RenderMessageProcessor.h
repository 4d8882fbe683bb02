#pragma once

#include <cstdint>
#include <span>

namespace Veltro {

// Carries out the messages in which the page says what is to be drawn and heard.
class RenderMessageProcessor {
 public:
  RenderMessageProcessor();
  ~RenderMessageProcessor();

  // One message, whole.
  void Process(std::span<const std::uint32_t> payload, std::span<const float> vertices);
  void HandleFastReload();  // a new page begins
};

}  // namespace Veltro
