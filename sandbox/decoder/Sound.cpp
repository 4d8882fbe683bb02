#include "sandbox/decoder/Sound.h"

extern "C" {
#include <libavutil/intreadwrite.h>
}

#include <algorithm>
#include <stdexcept>

namespace VideoDecoder {
namespace {

constexpr AVCodecID SoundCodecs[] = {AV_CODEC_ID_VORBIS, AV_CODEC_ID_OPUS, AV_CODEC_ID_FLAC};
constexpr std::size_t MostValues = 2048;              // of a piece
constexpr std::int64_t MostInAll = 600 * 48'000 * 2;  // a small file can hold very much silence

// With the first packet Vorbis only begins. In a file of a single page it is counted as if it had samples,
// and so many are missing at the end.
void MendEnd(const Media& media) {
  if (media.Parameters().codec_id != AV_CODEC_ID_VORBIS || media.Packets().empty()) return;
  const AVPacket& first = *media.Packets().front();
  std::size_t size = 0;
  std::uint8_t* cut = av_packet_get_side_data(media.Packets().back().get(), AV_PKT_DATA_SKIP_SAMPLES, &size);
  if (first.pts != 0 || size < 8) return;
  const std::uint32_t atEnd = AV_RL32(cut + 4);
  AV_WL32(cut + 4, atEnd - std::min(atEnd, static_cast<std::uint32_t>(first.duration)));
}

}  // namespace

Sound::Sound(std::span<const std::uint8_t> file)
    : media_("ogg", SoundCodecs, file),
      codec_(media_.Parameters()),
      frame_(Made(av_frame_alloc())),
      converted_(Made(av_frame_alloc())),
      converter_(Made(swr_alloc())) {
  MendEnd(media_);
  // What the file says of its length may be wrong, and nothing is played beyond it.
  std::int64_t values = 0;
  while (const std::int32_t count = Next()) {
    values += count;
    if (values > MostInAll) throw std::runtime_error("The sound is too long");
  }
  if (values == 0) throw std::runtime_error("The sound is empty");
  cells_ = static_cast<std::int32_t>(values / channels_);
  Restart();
}

std::int32_t Sound::Next() {
  if (left_.empty() && !DecodeFrame()) return 0;
  piece_ = left_.first(std::min(left_.size(), MostValues));
  left_ = left_.subspan(piece_.size());
  return static_cast<std::int32_t>(piece_.size());
}

void Sound::Restart() {
  codec_.Restart();
  next_ = 0;
  left_ = {};
}

bool Sound::DecodeFrame() {
  while (!codec_.Receive(*frame_)) {
    if (next_ > media_.Packets().size()) return false;
    codec_.Send(next_ < media_.Packets().size() ? media_.Packets()[next_].get() : nullptr);
    ++next_;
  }
  if (rate_ == 0) {
    rate_ = frame_->sample_rate;
    channels_ = frame_->ch_layout.nb_channels;
    bitDepth_ = 8 * av_get_bytes_per_sample(static_cast<AVSampleFormat>(frame_->format));
  }
  av_frame_unref(converted_.get());
  converted_->format = AV_SAMPLE_FMT_FLT;
  converted_->sample_rate = rate_;
  // Where rate or channels change, the sound ends.
  if (av_channel_layout_copy(&converted_->ch_layout, &frame_->ch_layout) < 0 ||
      swr_convert_frame(converter_.get(), converted_.get(), frame_.get()) < 0) {
    return false;
  }
  left_ = {reinterpret_cast<const float*>(converted_->data[0]),
           static_cast<std::size_t>(converted_->nb_samples) * channels_};
  return !left_.empty();
}

}  // namespace VideoDecoder
