#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "games/engineclient/render/FactoryPool.h"
#include "games/engineclient/render/RenderCommands.h"

namespace Veltro {

// Carries out the messages in which the page says what is to be drawn and heard.
class RenderMessageProcessor {
 public:
  // One message, whole. What can't be read of it costs a warning, with all that follows.
  void Process(std::span<const std::uint32_t> payload, std::span<const float> vertices);
  void HandleFastReload();  // a new page begins

 private:
  static constexpr int RecordsAtHand = 256;  // more than most messages have

  void GenerateFrameCommands(RenderStream stream);
  // Counts the links of all chains.
  void ParseCommand(RenderStream& stream, float depth, std::size_t& links);

  FactoryPool<Sprite2dCommand> sprite2dCommandPool_{RecordsAtHand};
  FactoryPool<Text2dCommand> text2dCommandPool_{RecordsAtHand};
  std::vector<std::unique_ptr<Sprite2dCommand>> pendingSprite2dCommands_;
  std::vector<std::unique_ptr<Text2dCommand>> pendingText2dCommands_;
  std::vector<UpdateMaskCommand> pendingUpdateMaskCommands_;
  std::vector<SoundCommand> pendingSoundCommands_;
};

}  // namespace Veltro
