/*
 * Decodes a sound block by block as it is read. decodeSampleRange asks BlockWith for the block
 * that holds a position, copies from it and moves on until the output is full or no block can be
 * had. Reads and Dispose share one mutex, as both touch the decoder.
 */
#include "games/engineclient/packs/AudioClipMaterial.h"

#include <algorithm>

#include "core/log/Log.h"
#include "games/engineclient/packs/StringHash.h"

namespace Veltro {

AudioClipMaterial::AudioClipMaterial(const DeserializerNode& node)
    : hash_(node.Need(StringHash::Hash).AsUint32()),
      format_(node.Need(StringHash::Format).AsUint32()),
      waveData_(node.Need(StringHash::Waveform).AsRawData),
      decoder_(NativeEntryPoints::audio_openDecoder(waveData_.data(),
                                                    static_cast<std::int32_t>(waveData_.size()))) {
  if (!decoder_) {
    Log::Warn(this, "Could not decode sound {0}", hash_);
    return;
  }
  sampleRate_ = NativeEntryPoints::audio_sampleRate(decoder_.get());
  channels_ = NativeEntryPoints::audio_channels(decoder_.get());
  cells_ = NativeEntryPoints::audio_cells(decoder_.get());
}

void AudioClipMaterial::decodeSampleRange(std::int32_t position, std::span<float> output) {
  const std::scoped_lock lock(mutex_);
  while (!output.empty()) {
    const DecodedSampleBlock* block = BlockWith(position);
    if (!block) break;
    const std::size_t count = block->FillInSampleRange(position, output);
    position += static_cast<std::int32_t>(count);
    output = output.subspan(count);
  }
  // Only the unfilled rest is left here: 5000 values from 47,000 in a sound of 48,000 leave 4000
  // to silence.
  std::ranges::fill(output, 0.f);
}

const DecodedSampleBlock* AudioClipMaterial::BlockWith(std::int32_t position) {
  // Checked before the kept blocks, so a disposed clip is silent even where it was already
  // decoded.
  if (!decoder_) return nullptr;
  const auto found = std::ranges::find_if(sampleCollection_,
                                          [position](const auto& block) { return block.Contains(position); });
  if (found != sampleCollection_.end()) return &*found;
  // Blocks are replaced in the order they were decoded; a failed decode doesn't move the turn on.
  DecodedSampleBlock& next = sampleCollection_[sampleCollectionPointer_];
  if (!next.DecodeAt(decoder_.get(), decoderPos_, position, cells_ * channels_)) return nullptr;
  sampleCollectionPointer_ = (sampleCollectionPointer_ + 1) % sampleCollection_.size();
  return &next;
}

void AudioClipMaterial::Dispose() {
  const std::scoped_lock lock(mutex_);
  // The decoder was opened on the bytes of waveData_, so it goes first.
  decoder_.reset();
  waveData_ = {};
}

}  // namespace Veltro
