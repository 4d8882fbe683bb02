/*
 * Carries out a message in two steps. First all its commands are read into lists, apart from the
 * camera, which is set at once; then the lists are run as masks, sprites, texts and sounds,
 * between BeginFrame and EndFrame. If reading fails, what was listed before is still carried out.
 * Records of sprites and texts come from pools and go back after use, so they arrive with old
 * values.
 */
#include "games/engineclient/render/RenderMessageProcessor.h"

#include "base/Format.h"
#include "games/engineclient/render/TovianCamera.h"
#include "games/engineclient/render/TovianObjects.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

// What can't be carried out costs itself alone.
template <class Commands, class Run>
void RunAll(TovianObjects& objects, Commands& commands, const Run& run) {
  for (auto& command : commands) {
    // The attempt surrounds a single command and not the loop, so that the next one still gets its
    // turn.
    Lumen::Frames::Attempt(&objects, [&] { run(command); });
  }
  // Also frees the records of commands that failed, which never got back to their pool.
  commands.clear();
}

// Each link has a number of its own, unless several commands name the same chain.
void CountLinks(const std::optional<TransformCommand>& chain, std::size_t& links) {
  constexpr std::size_t Most = 32768;
  if (chain) links += chain->Transforms.size();
  if (links > Most) throw FormatException("The chains of a message are too long");
}

}  // namespace

void RenderMessageProcessor::Process(std::span<const std::uint32_t> payload,
                                     std::span<const float> vertices) {
  const auto objects = TovianObjects::Instance();
  if (!objects || !objects->RootGameObject()) return;  // the game has ended
  objects->BeginFrame();
  Lumen::Frames::Attempt(objects.Get(), [&] { GenerateFrameCommands({payload, vertices}); });

  // Masks go first wherever they stand in the message, so that sprites and texts of the same frame
  // meet them in their new place.
  RunAll(*objects, pendingUpdateMaskCommands_,
         [&](const auto& command) { objects->ProcessUpdateMaskCommand(command); });
  RunAll(*objects, pendingSprite2dCommands_, [&](auto& command) {
    objects->ProcessSpriteCommand(*command);
    // Reached only if the sprite was processed without an exception.
    sprite2dCommandPool_.Return(std::move(command));
  });
  RunAll(*objects, pendingText2dCommands_, [&](auto& command) {
    objects->ProcessText2dCommand(*command);
    text2dCommandPool_.Return(std::move(command));
  });
  RunAll(*objects, pendingSoundCommands_,
         [&](const auto& command) { objects->ProcessSoundCommand(command); });
  objects->EndFrame();
}

void RenderMessageProcessor::GenerateFrameCommands(RenderStream stream) {
  const std::uint32_t numberOfOperations = stream.Next();
  if (numberOfOperations == 0) return;
  stream.Next();  // the page's own
  std::size_t links = 0;
  for (std::uint32_t k = 0; k < numberOfOperations; ++k) {
    // Later commands come nearer by a hundredth each: the third has a depth of -.02. Masks and
    // sounds use up a step too.
    ParseCommand(stream, -static_cast<float>(k) / 100, links);
  }
}

// Must take all integers of its command, since the next code is expected right behind them.
void RenderMessageProcessor::ParseCommand(RenderStream& stream, float depth, std::size_t& links) {
  const std::uint32_t code = stream.Next();
  switch (static_cast<RenderCommand>(code)) {
    case RenderCommand::Sprite2D: {
      auto command = sprite2dCommandPool_.Retrieve();
      Sprite2dCommand::MakeSprite2dCommand(stream, depth, *command);
      // Counted before the record is listed, so the command that exceeds the limit isn't drawn.
      CountLinks(command->Transforms, links);
      pendingSprite2dCommands_.push_back(std::move(command));
      return;
    }
    case RenderCommand::Text2D: {
      auto command = text2dCommandPool_.Retrieve();
      Text2dCommand::MakeText2dCommand(stream, depth, *command);
      CountLinks(command->Transforms, links);
      pendingText2dCommands_.push_back(std::move(command));
      return;
    }
    case RenderCommand::UpdateMask:
      pendingUpdateMaskCommands_.push_back(UpdateMaskCommand::MakeUpdateMaskCommand(stream));
      return;
    case RenderCommand::PushMask:
    case RenderCommand::PopMask:
      // Nothing is done with the number, but left unread it would be taken for the next command.
      stream.Next();
      return;
    // At once, since masks are measured by what the camera sees.
    case RenderCommand::SetCamera:
      TovianCamera::Instance()->ProcessCommand(SetCameraCommand::MakeSetCameraCommand(stream));
      return;
    case RenderCommand::Sound:
      pendingSoundCommands_.push_back(SoundCommand::MakeSoundCommand(stream));
      return;
    case RenderCommand::LastCommandIndex:
      // Only marks the end of the list, so it is refused like an unknown code.
      break;
  }
  throw FormatException(Format("Unknown command type: {0}", code));
}

// Drops the pools with their used records and whatever is still pending, so nothing of the old
// page lives on.
void RenderMessageProcessor::HandleFastReload() { *this = {}; }

}  // namespace Veltro
