/*
 * Decodes VP8 or VP9 video from a Matroska file into RGBA pixels, for whichever frame is asked
 * for. The constructor notes for each shown frame its packet and the key packet from which it can
 * be reached, and decodes the first one to learn the size. Decode goes on from the last position
 * where it can, or else restarts at the key. Colors and alphas are separate streams with a decoder
 * each; both are fed from the same packet, so that next_ holds for both, and Convert joins their
 * pictures.
 */
#include "sandbox/decoder/Video.h"

extern "C" {
#include <libavutil/imgutils.h>
}

#include <array>
#include <stdexcept>

namespace VideoDecoder {
namespace {

constexpr AVCodecID VideoCodecs[] = {AV_CODEC_ID_VP8, AV_CODEC_ID_VP9};

using Bytes = std::span<const std::uint8_t>;

Bytes ColorsOf(const AVPacket& packet) { return {packet.data, static_cast<std::size_t>(packet.size)}; }

// They stand behind the number 1, in eight bytes.
Bytes AlphasOf(const AVPacket& packet) {
  std::size_t size = 0;
  const std::uint8_t* data = av_packet_get_side_data(&packet, AV_PKT_DATA_MATROSKA_BLOCKADDITIONAL, &size);
  // The number has its highest byte first, so the 1 is in the last of the eight. An empty span
  // stands for no alphas.
  return size > 8 && data[7] == 1 ? Bytes(data, size).subspan(8) : Bytes();
}

// VP9 has what isn't shown in one packet with the next frame.
bool IsShown(Bytes picture, AVCodecID codec) { return codec != AV_CODEC_ID_VP8 || (picture[0] & 0x10) != 0; }

// Whether it needs none of those before it.
bool IsKey(Bytes picture, AVCodecID codec) {
  // In VP8 the lowest bit is 0 for a key frame. In VP9 the two bits tell of a repeated frame and
  // of one that isn't a key, so both must be 0. A packet without alphas doesn't stand in the way
  // of a key.
  return picture.empty() || (picture[0] & (codec == AV_CODEC_ID_VP8 ? 0x01 : 0x0c)) == 0;
}

}  // namespace

Video::Layer::Layer(const AVCodecParameters& parameters)
    : codec_(parameters),
      packet_(Made(av_packet_alloc())),
      picture_(Made(av_frame_alloc())),
      arriving_(Made(av_frame_alloc())) {}

void Video::Layer::Decode(Bytes bytes) {
  if (bytes.empty()) return;  // it would end the stream
  // The bytes are only lent: the packet has no buffer of its own, so the decoder copies them. The
  // cast is needed because the library's field isn't const.
  packet_->data = const_cast<std::uint8_t*>(bytes.data());
  packet_->size = static_cast<int>(bytes.size());
  // Frames are received into a second one and then swapped, because receiving clears its target
  // even when nothing comes, and the last picture would be lost.
  codec_.Send(packet_.get());
  while (codec_.Receive(*arriving_)) std::swap(picture_, arriving_);
}

Video::Video(Bytes file)
    : media_("matroska", VideoCodecs, file),
      colors_(media_.Parameters()),
      converted_(Made(av_frame_alloc())) {
  const AVCodecID codec = media_.Parameters().codec_id;
  // The last packet at which colors and alphas can both begin. With keys at 0 and 30, the frame in
  // packet 45 is noted as 45 and 30.
  std::size_t key = 0;
  for (std::size_t i = 0; i < media_.Packets().size(); ++i) {
    const Bytes colors = ColorsOf(*media_.Packets()[i]);
    // The alphas have key frames of their own.
    if (IsKey(colors, codec) && IsKey(AlphasOf(*media_.Packets()[i]), codec)) key = i;
    // Hidden packets get no place, but are still decoded on the way, since later ones may build on
    // them.
    if (IsShown(colors, codec)) places_.push_back({i, key});
  }
  if (places_.empty()) throw std::runtime_error("The video has no frames");
  if (!AlphasOf(*media_.Packets()[0]).empty()) alphas_.emplace(media_.Parameters());

  while (next_ <= places_[0].Packet) DecodePacket();
  // The first picture sets the size for the whole video; Convert scales later ones to it.
  about_ = {colors_.Picture().width, colors_.Picture().height, static_cast<std::int32_t>(places_.size())};
  if (about_.Width == 0) throw std::runtime_error("The video begins with no picture");
  converted_->width = about_.Width;
  converted_->height = about_.Height;
  converted_->format = AV_PIX_FMT_RGBA;
  if (av_frame_get_buffer(converted_.get(), 0) < 0) throw std::bad_alloc();
  // The 4 comes first as a size_t, so that the product isn't computed in 32 bits.
  pixels_.resize(std::size_t{4} * about_.Width * about_.Height);
}

// The pixels belong to this object, and the next call overwrites them.
const std::uint8_t* Video::Decode(std::int32_t frame) {
  if (frame < 0 || frame >= about_.Frames) return nullptr;
  const auto [last, key] = places_[frame];
  // After packet 5, next_ is 6. Packet 5 again needs no decoding, and 20 with key 0 goes on from
  // 6. Packet 4 is already past, so decoding restarts at its key; 40 with key 30 jumps to 30 and
  // spares the packets between.
  if (next_ > last + 1 || next_ < key) {
    colors_.Restart();
    if (alphas_) alphas_->Restart();
    next_ = key;
  }
  while (next_ <= last) DecodePacket();
  Convert();
  return pixels_.data();
}

void Video::DecodePacket() {
  const AVPacket& packet = *media_.Packets()[next_++];
  colors_.Decode(ColorsOf(packet));
  if (alphas_) alphas_->Decode(AlphasOf(packet));
}

void Video::Convert() {
  const AVFrame& colors = colors_.Picture();
  std::array<const std::uint8_t*, 4> planes{colors.data[0], colors.data[1], colors.data[2]};
  std::array<int, 4> strides{colors.linesize[0], colors.linesize[1], colors.linesize[2]};
  auto format = static_cast<AVPixelFormat>(colors.format);
  // The alphas can only be joined as a fourth plane when the layout and both sizes fit; otherwise
  // the colors are converted alone.
  if (alphas_ && format == AV_PIX_FMT_YUV420P && alphas_->Picture().width == colors.width &&
      alphas_->Picture().height == colors.height) {
    // The alphas are a video of their own, whose brightness is the alpha.
    planes[3] = alphas_->Picture().data[0];
    strides[3] = alphas_->Picture().linesize[0];
    format = AV_PIX_FMT_YUVA420P;
  }
  // The old converter is released first, because the library either gives it back or frees it and
  // makes another.
  converter_.reset(sws_getCachedContext(converter_.release(), colors.width, colors.height, format,
                                        about_.Width, about_.Height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr,
                                        nullptr, nullptr));
  if (!converter_) return;
  sws_scale(converter_.get(), planes.data(), strides.data(), 0, colors.height, converted_->data,
            converted_->linesize);
  // Rows of the frame can have padding at their end; the alignment of 1 packs them without gaps.
  av_image_copy_to_buffer(pixels_.data(), static_cast<int>(pixels_.size()), converted_->data,
                          converted_->linesize, AV_PIX_FMT_RGBA, about_.Width, about_.Height, 1);
}

}  // namespace VideoDecoder
