/*
 * Reads the chain of transforms above something drawn from a stream of floats and applies single
 * ones to objects. A chain starts with its count and the length of its block, and a text has five
 * more values behind the block. The block is read from its end: each assign takes a type and then
 * the values that stand before it, and leaves a shorter block for the next.
 */
#include "games/engineclient/render/TransformCommand.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

// What stands before the type of a transform, by that type.
struct TransformKind {
  const char* Desc;
  bool Moves = false;
  bool Turns = false;
  bool Scales = false;
};
// The place in this array is the type's number, so the order must stay, and PivotType must remain
// the index of "P".
constexpr std::array TransformKinds{
    TransformKind{.Desc = "T", .Moves = true},
    TransformKind{.Desc = "R", .Turns = true},
    TransformKind{.Desc = "S", .Scales = true},
    TransformKind{.Desc = "P", .Moves = true},
    TransformKind{.Desc = "TS", .Moves = true, .Scales = true},
    TransformKind{.Desc = "TR", .Moves = true, .Turns = true},
    TransformKind{.Desc = "TP", .Moves = true},
};
constexpr std::int32_t PivotType = 3;

TransformKind KindOf(std::int32_t type) {
  // A negative type becomes a huge index and, like 7 and above, gets the kind without values, so
  // that only its type is taken from the block.
  const auto index = static_cast<std::size_t>(type);
  return index < TransformKinds.size() ? TransformKinds[index] : TransformKind{.Desc = "???"};
}

// Halves go to the even neighbour.
std::int32_t Rounded(float value) { return static_cast<std::int32_t>(std::lrint(value)); }

std::span<const float> TakeLast(std::span<const float>& block, std::size_t count) {
  if (count > block.size()) throw FormatException("A chain of transforms is longer than its block");
  const auto last = block.last(count);
  block = block.first(block.size() - count);
  return last;
}

}  // namespace

void TovianTransform::assign(std::span<const float>& block) {
  Type = Rounded(TakeLast(block, 1).front());
  const TransformKind kind = KindOf(Type);
  // The order of these steps is the block's order backwards. For type 4 the block ends in 2, 2, 1,
  // 10, 20, 0, 4: the place is (10, -20, 0) and the scale (2, 2, 1). What the type lacks isn't
  // reset, so this needs a fresh TovianTransform.
  if (kind.Moves) {
    const auto place = TakeLast(block, 3);
    (Type == PivotType ? Pivot : Translation) = {place[0], -place[1], place[2]};
  }
  if (kind.Turns) {
    const auto rotation = TakeLast(block, 4);
    // Since y is turned over, a turn about z has to run the other way.
    Rotation = {rotation[0], rotation[1], -rotation[2], rotation[3]};
  }
  if (kind.Scales) {
    const auto scale = TakeLast(block, 3);
    Scale = {scale[0], scale[1], scale[2]};
  }
}

const char* TovianTransform::Desc() const { return KindOf(Type).Desc; }

// All three, since the object may have stood for another type before.
void TovianTransform::Apply(Lumen::Object& object) const {
  Lumen::Transform& transform = object.Transform();
  transform.SetLocalPosition(Type == PivotType ? Pivot : Translation);
  transform.SetLocalRotation(Rotation);
  transform.SetLocalScale(Scale);
}

std::optional<TransformCommand> TransformCommand::parse(const RenderStream& stream, std::size_t position,
                                                        float depth, bool sizeAndScale) {
  const auto head = stream.Floats(position, 2);
  // Written this way round, it also turns away a NaN.
  if (!(head[0] >= 1)) return {};
  // Beyond this no message has numbers, so that the rest can count on whole ones.
  constexpr float Most = 1e6;
  const auto count = static_cast<std::size_t>(std::min(head[0], Most));
  // Negative lengths and NaN become 0, since max keeps its first argument when the comparison
  // fails.
  const auto length = static_cast<std::size_t>(std::min(std::max(0.f, head[1]), Most));

  TransformCommand chain;
  chain.ZOverride = depth;
  auto block = stream.Floats(position + 2, length);
  // This keeps a huge count from reserving memory. The one beyond the length is on purpose: with
  // count 5 and length 2, three are made, and the third at the latest finds the block empty and
  // throws, rather than the chain being cut short.
  chain.Transforms.resize(std::min(count, length + 1));  // each has at least its type
  // The outermost stands last in the block and so comes first in the chain. Values left over at
  // the front are ignored.
  for (TovianTransform& transform : chain.Transforms) transform.assign(block);
  if (sizeAndScale) {
    const auto text = stream.Floats(position + 2 + length, 5);
    chain.Width = text[0];
    chain.Height = text[1];
    chain.ScaleX = text[2];
    chain.ScaleY = text[3];
    chain.Alignment = Rounded(text[4]);
  }
  return chain;
}

}  // namespace Veltro
