/*
 * Builds an image sequence from a node of a pack, or throws; the textures are kept as hashes and
 * not looked up.
 */
#include "games/engineclient/packs/ImageSequence.h"

#include "base/Format.h"
#include "games/engineclient/packs/StringHash.h"

namespace Veltro {

Ref<ImageSequence> ImageSequence::Create(const DeserializerNode& node) {
  const auto sequence = MakeRef<ImageSequence>();
  sequence->Hash = node.Need(StringHash::Hash).AsUint32();
  sequence->Frames = node.Need(StringHash::Frames).AsUint32();
  sequence->Sequence = node.Need(StringHash::Sequence).AsSequence;
  sequence->SequenceRects = node.Need(StringHash::SequenceRects).AsSequenceRects;
  // The lists may be longer than Frames but not shorter, so a frame number below Frames is valid
  // in both. 2 frames with 2 textures and 1 part throw.
  if (sequence->Frames > sequence->Sequence->size() || sequence->Frames > sequence->SequenceRects->size()) {
    throw FormatException(Format("{0} frames have {1} textures and {2} parts of them", sequence->Frames,
                                 sequence->Sequence->size(), sequence->SequenceRects->size()));
  }
  return sequence;
}

}  // namespace Veltro
