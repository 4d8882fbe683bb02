/*
 * Turns the numbers of a message into records for sprites, texts, masks, the camera and sounds.
 * Integers are taken strictly in order from the stream, so a reader that took one too many or too
 * few would shift all that follows. For what has a place, one of these integers says where its
 * floats begin. With sprites, texts and masks sixteen matrix cells come first there, then sizes,
 * points or glyphs, and for sprites and texts a chain of transforms if the matrix announces one.
 */
#include "games/engineclient/render/RenderCommands.h"

#include <algorithm>

namespace Veltro {
namespace {

constexpr std::size_t MatrixCells = 16;

// With these cells of a matrix begin the floats of whatever is placed.
struct Matrix {
  // Scale is the diagonal, position the cells 12 to 14. The rotation sits in cells that a plain
  // scale and shift leave free, and its third part changes sign. A last cell of exactly 3 says
  // that a chain follows.
  explicit Matrix(std::span<const float> cells)
      : Scale(cells[0], cells[5], cells[10]),
        Position(cells[12], cells[13], cells[14]),
        Rotation{cells[3], cells[7], -cells[11], cells[14]},
        HasChain(cells[15] == 3) {}

  Lumen::Vector3 Scale;
  Lumen::Vector3 Position;
  Lumen::Quaternion Rotation;  // shares a cell with the depth, which only masks have
  bool HasChain;
};

// Takes one integer if the mode is 1, otherwise four. After a mode of 1 the root, bank and bits
// keep their defaults.
MaskInfo NextMask(RenderStream& stream) {
  static constexpr std::uint32_t Unmasked = 1;
  MaskInfo mask;
  mask.MaskMode = stream.Next();
  if (mask.MaskMode == Unmasked) return mask;
  mask.MaskRootId = stream.Next();
  mask.MaskBank = stream.Next();
  mask.MaskBits = stream.Next();
  return mask;
}

// Needs an even count of numbers, two for each point.
void ReadPoints(std::span<const float> numbers, std::vector<Lumen::Vector2>& points) {
  points.clear();
  for (std::size_t i = 0; i < numbers.size(); i += 2) points.emplace_back(numbers[i], numbers[i + 1]);
}

}  // namespace

// The floats are 16 matrix cells, then width, height and opacity, then four for the UVs if dirty,
// then two if animated, then the chain. With both flags the chain begins 16 + 3 + 4 + 2 = 25
// floats behind the start.
void Sprite2dCommand::MakeSprite2dCommand(RenderStream& stream, float depth, Sprite2dCommand& command) {
  command.Hash = stream.Next();
  std::size_t at = stream.Next();
  command.ElementId = stream.Next();
  command.Dirty = stream.Next() != 0;
  command.SpriteMaskInfo = NextMask(stream);
  command.Animate = stream.Next() != 0;

  const Matrix matrix(stream.Floats(at, MatrixCells));
  command.Scale = {matrix.Scale.X, matrix.Scale.Y, 1};
  command.X = matrix.Position.X;
  command.Y = matrix.Position.Y;
  // Cell 14 can't serve as depth here, because it holds the last part of the rotation.
  command.Z = depth;
  command.Rotation = matrix.Rotation;

  const auto size = stream.Floats(at += MatrixCells, 3);
  command.Width = size[0];
  command.Height = size[1];
  command.Opacity = size[2];
  at += size.size();
  if (command.Dirty) {
    const auto corners = stream.Floats(at, 4);
    // Two corners become a corner and a size: 19, 20, 21, 22 give a rectangle at 19, 20 of 2 by 2.
    command.UVs = {corners[0], corners[1], corners[2] - corners[0], corners[3] - corners[1]};
    at += corners.size();
  }
  if (command.Animate) {
    static constexpr float Last = 1e9;  // more than any video has
    const auto animation = stream.Floats(at, 2);
    // Limited before the cast, since a float outside the range of the integer would be undefined
    // behaviour. With 0 as the first argument of max, a NaN becomes 0 as well.
    command.Frame = static_cast<std::uint32_t>(std::min(std::max(0.f, animation[1]), Last));
    at += animation.size();
  }
  // The record may still hold the chain of an earlier sprite.
  command.Transforms.reset();
  if (matrix.HasChain) command.Transforms = TransformCommand::parse(stream, at, depth, false);
}

// Both streams of the record are views of the message's numbers and not copies, so they must not
// be used once the message is gone.
void Text2dCommand::MakeText2dCommand(RenderStream& stream, float depth, Text2dCommand& command) {
  const std::size_t at = stream.Next();
  command.CharCount = stream.Next();
  command.ElementId = stream.Next();
  command.Dirty = stream.Next() != 0;
  command.TextColor = stream.Next();
  command.HashStream = stream.Next(command.CharCount);
  command.TextMaskInfo = NextMask(stream);

  const Matrix matrix(stream.Floats(at, MatrixCells));
  command.Scale = matrix.Scale;
  command.Position = {matrix.Position.X, matrix.Position.Y, depth};
  command.Rotation = matrix.Rotation;

  // Six places and six texture spots of two floats each make 24 for a glyph. The count is widened
  // first, since in 32 bits 200 million glyphs would wrap round.
  const std::size_t glyphFloats = std::size_t{command.CharCount} * 24;
  command.GlyphStream = stream.Floats(at + MatrixCells, glyphFloats);
  command.Transforms.reset();
  if (matrix.HasChain) {
    command.Transforms = TransformCommand::parse(stream, at + MatrixCells + glyphFloats, depth, true);
  }
}

void Text2dCommand::FullRebuild() {
  CharacterTextureHashes.assign(HashStream.begin(), HashStream.end());
  // The places of all glyphs come before all their texture spots. Two glyphs have 48 floats: the
  // first 24 are 12 places, the last 24 are 12 spots.
  const std::size_t half = GlyphStream.size() / 2;
  ReadPoints(GlyphStream.first(half), CharacterPositions);
  ReadPoints(GlyphStream.last(half), CharacterUVs);
}

UpdateMaskCommand UpdateMaskCommand::MakeUpdateMaskCommand(RenderStream& stream) {
  UpdateMaskCommand command;
  command.RootId = stream.Next();
  command.MaterialHash = stream.Next();
  const std::size_t at = stream.Next();

  const Matrix matrix(stream.Floats(at, MatrixCells));
  const Lumen::Vector3 place = matrix.Position;
  const Lumen::Vector3 scale = matrix.Scale;
  auto& vertices = command.Vertices;
  const auto numbers = stream.Floats(at + MatrixCells, vertices.size() * 3);
  for (std::size_t i = 0; i < vertices.size(); ++i) {
    vertices[i] = {numbers[3 * i], numbers[3 * i + 1], numbers[3 * i + 2]};
  }
  Lumen::Vector3 lowest = vertices.front();
  for (const Lumen::Vector3& vertex : vertices) {
    lowest = {std::min(lowest.X, vertex.X), std::min(lowest.Y, vertex.Y), std::min(lowest.Z, vertex.Z)};
  }
  // The lowest corner moves into X, Y and Z below, so that the vertices describe the shape alone.
  for (Lumen::Vector3& vertex : vertices) vertex = vertex - lowest;

  command.ScaleX = scale.X;
  command.ScaleY = scale.Y;
  command.ScaleZ = scale.Z;
  // Relies on the order of the vertices: the second lies above the first, the third to the right
  // of it.
  command.SizeX = vertices[2].X - vertices[0].X;
  command.SizeY = vertices[0].Y - vertices[1].Y;
  // Comes to place + lowest * scale: with 10, 5 and a scale of 2 it is 15 * 2 - 10 = 20. Y is the
  // lower edge, negated because the page counts downwards: a mask from 0 to 400 at scale 1 has Y =
  // -400.
  command.X = (place.X + lowest.X) * scale.X - place.X * (scale.X - 1);
  command.Y = -(place.Y * (1 - scale.Y)) - (place.Y + lowest.Y + command.SizeY) * scale.Y;
  command.Z = place.Z + lowest.Z;
  return command;
}

SetCameraCommand SetCameraCommand::MakeSetCameraCommand(RenderStream& stream) {
  const auto corners = stream.Floats(stream.Next(), 4);
  return {{corners[0], corners[1], corners[2] - corners[0], corners[3] - corners[1]}};
}

SoundCommand SoundCommand::MakeSoundCommand(RenderStream& stream) {
  SoundCommand command;
  command.InstanceId = stream.Next();
  command.SoundHash = stream.Next();
  command.AudioClipHash = stream.Next();
  command.Operation = static_cast<SoundOp>(stream.Next());
  command.Volume = static_cast<float>(stream.Next()) * .01f;
  // Any number but 0 means endless.
  command.LoopCount = stream.Next() != 0 ? -1 : 0;
  return command;
}

}  // namespace Veltro
