#pragma once

extern "C" {
#include <libswscale/swscale.h>
}

#include <optional>

#include "sandbox/decoder/Media.h"

namespace VideoDecoder {

// A WebM video that shows any of its frames. They are as large as the first one.
class Video {
 public:
  struct Facts {
    std::int32_t Width = 0;
    std::int32_t Height = 0;
    std::int32_t Frames = 0;
  };

  // Throws when not even its first frame can be decoded.
  explicit Video(std::span<const std::uint8_t> file);

  const Facts& About() const { return about_; }
  // Red, green, blue and alpha of each pixel, the top row first. They stay until the next call.
  const std::uint8_t* Decode(std::int32_t frame);

 private:
  // The colours or, as a video of its own, the alphas. Where one is damaged, the picture before it stays.
  class Layer {
   public:
    explicit Layer(const AVCodecParameters& parameters);

    void Decode(std::span<const std::uint8_t> bytes);
    void Restart() { codec_.Restart(); }
    const AVFrame& Picture() const { return *picture_; }

   private:
    Codec codec_;
    Packet packet_;
    Frame picture_;
    Frame arriving_;
  };

  // Some packets only help others.
  struct Place {
    std::size_t Packet;
    std::size_t Key;  // the packet with which decoding has to begin
  };

  void DecodePacket();
  void Convert();

  const Media media_;
  std::vector<Place> places_;  // of each frame
  std::size_t next_ = 0;       // packet
  Layer colors_;
  std::optional<Layer> alphas_;
  Facts about_;
  Frame converted_;  // its rows are longer than the picture, since the converter writes beyond their ends
  std::vector<std::uint8_t> pixels_;
  std::unique_ptr<SwsContext, decltype(&sws_freeContext)> converter_{nullptr, &sws_freeContext};
};

}  // namespace VideoDecoder
