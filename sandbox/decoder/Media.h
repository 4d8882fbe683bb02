#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <cstdint>
#include <memory>
#include <new>
#include <span>
#include <vector>

namespace VideoDecoder {

template <auto Free>
struct Freer {
  template <class T>
  void operator()(T* made) const {
    Free(&made);
  }
};
using Packet = std::unique_ptr<AVPacket, Freer<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Freer<av_frame_free>>;

// What the library has made, unless there is no memory.
template <class T>
T* Made(T* object) {
  return object ? object : throw std::bad_alloc();
}

// The packets of one stream. They are all in memory, so that decoding can begin at any of them.
class Media {
 public:
  // Reads the first stream with one of the codecs. Throws when the file has none or is of another form.
  Media(const char* form, std::span<const AVCodecID> codecs, std::span<const std::uint8_t> file);

  const AVCodecParameters& Parameters() const { return *parameters_; }
  const std::vector<Packet>& Packets() const { return packets_; }

 private:
  std::unique_ptr<AVCodecParameters, Freer<avcodec_parameters_free>> parameters_;
  std::vector<Packet> packets_;
};

// Makes frames of packets.
class Codec {
 public:
  explicit Codec(const AVCodecParameters& parameters);

  // Without a packet it gives what it has kept back. Damaged packets are passed over.
  void Send(const AVPacket* packet) { avcodec_send_packet(context_.get(), packet); }
  // False when it needs another packet.
  bool Receive(AVFrame& frame) { return avcodec_receive_frame(context_.get(), &frame) >= 0; }
  // The next packet begins anew.
  void Restart() { avcodec_flush_buffers(context_.get()); }

 private:
  std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>> context_;
};

}  // namespace VideoDecoder
