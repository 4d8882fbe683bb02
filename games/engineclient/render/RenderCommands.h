#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "games/engineclient/render/MaskInfo.h"
#include "games/engineclient/render/RenderStream.h"
#include "games/engineclient/render/TransformCommand.h"
#include "lumen/scene/Values.h"

namespace Veltro {

enum class RenderCommand : std::uint32_t {
  Sprite2D = 4096,
  Text2D,
  UpdateMask,
  PushMask,
  PopMask,
  SetCamera,
  Sound,
  LastCommandIndex
};

// What the page wants to be drawn in this frame, or heard. Places count downwards from the top left, in units
// of the page.

struct Sprite2dCommand {
  std::uint32_t Hash = 0;
  std::uint32_t ElementId = 0;
  bool Dirty = false;    // has UVs
  bool Animate = false;  // has a frame
  MaskInfo SpriteMaskInfo;
  Lumen::Vector3 Scale;
  float X = 0;
  float Y = 0;
  float Z = 0;  // the farther down in the message, the nearer
  Lumen::Quaternion Rotation;
  float Width = 0;
  float Height = 0;
  float Opacity = 0;
  Lumen::Rect UVs;
  std::uint32_t Frame = 0;
  std::optional<TransformCommand> Transforms;

  // Fills a record that has been in use. What its flags don't announce keeps its old value.
  static void MakeSprite2dCommand(RenderStream& stream, float depth, Sprite2dCommand& command);
};

struct Text2dCommand {
  std::uint32_t ElementId = 0;
  std::uint32_t CharCount = 0;
  bool Dirty = false;
  std::uint32_t TextColor = 0;  // red in the highest byte, then green, blue, alpha
  MaskInfo TextMaskInfo;
  Lumen::Vector3 Scale;
  Lumen::Vector3 Position;
  Lumen::Quaternion Rotation;
  std::optional<TransformCommand> Transforms;

  static void MakeText2dCommand(RenderStream& stream, float depth, Text2dCommand& command);

  // Reads the glyphs, which most texts keep from frame to frame. Only while the message is being processed.
  void FullRebuild();
  // Filled by that: for each glyph a texture, 0 for none, six places and six spots on the texture.
  std::vector<std::uint32_t> CharacterTextureHashes;
  std::vector<Lumen::Vector2> CharacterPositions;
  std::vector<Lumen::Vector2> CharacterUVs;

  std::span<const std::uint32_t> HashStream;  // as the message has them
  std::span<const float> GlyphStream;
};

struct UpdateMaskCommand {
  std::uint32_t RootId = 0;
  std::uint32_t MaterialHash = 0;
  float X = 0;
  float Y = 0;
  float Z = 0;
  float ScaleX = 0;
  float ScaleY = 0;
  float ScaleZ = 0;
  float SizeX = 0;
  float SizeY = 0;
  std::array<Lumen::Vector3, 6> Vertices;  // the lowest of each axis is 0

  static UpdateMaskCommand MakeUpdateMaskCommand(RenderStream& stream);
};

struct SetCameraCommand {
  Lumen::Rect CameraRect;

  static SetCameraCommand MakeSetCameraCommand(RenderStream& stream);
};

enum class SoundOp : std::uint32_t { Play, Stop, Volume, Pause, Resume };

struct SoundCommand {
  std::uint32_t InstanceId = 0;
  std::uint32_t SoundHash = 0;
  std::uint32_t AudioClipHash = 0;
  SoundOp Operation = SoundOp::Play;
  float Volume = 0;
  std::int32_t LoopCount = 0;  // -1: until it is stopped

  static SoundCommand MakeSoundCommand(RenderStream& stream);
};

}  // namespace Veltro
