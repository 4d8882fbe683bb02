#pragma once

extern "C" {
#include <libswresample/swresample.h>
}

#include "sandbox/decoder/Media.h"

namespace VideoDecoder {

// An Ogg sound that is decoded piece by piece. Its values are the samples of all channels in turn.
class Sound {
 public:
  // Throws when there is none, or one that is longer than any in a game.
  explicit Sound(std::span<const std::uint8_t> file);

  std::int32_t Rate() const { return rate_; }
  std::int32_t Channels() const { return channels_; }
  std::int32_t Cells() const { return cells_; }  // samples for each channel
  std::int32_t BitDepth() const { return bitDepth_; }

  // How many values the next piece has; 0 at the end.
  std::int32_t Next();
  const float* Values() const { return piece_.data(); }  // of that piece
  void Restart();

 private:
  bool DecodeFrame();

  const Media media_;
  Codec codec_;
  std::size_t next_ = 0;  // packet
  Frame frame_;
  Frame converted_;
  std::unique_ptr<SwrContext, Freer<swr_free>> converter_;
  std::span<const float> piece_;
  std::span<const float> left_;  // of the frame

  std::int32_t rate_ = 0;
  std::int32_t channels_ = 0;
  std::int32_t cells_ = 0;
  std::int32_t bitDepth_ = 0;
};

}  // namespace VideoDecoder
