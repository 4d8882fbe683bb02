/*
 * Takes a media file in memory apart with libavformat and opens decoders with libavcodec. The
 * constructor of Media reads through a Reader, chooses the first stream with an accepted codec and
 * keeps its parameters and packets; the Reader and the container are gone when it ends. A Codec is
 * then made from those parameters. Limits on packets, bytes and pixels bound what a file can
 * demand, and failures become exceptions.
 */
#include "sandbox/decoder/Media.h"

#include <algorithm>
#include <stdexcept>

namespace VideoDecoder {
namespace {

constexpr std::int64_t MostPixels = 4096 * 4096;
constexpr std::size_t MostPackets = 500'000;
constexpr int BufferSize = 32'768;

void Check(int answer, const char* what) {
  if (answer < 0) throw std::runtime_error(what);
}

// A file in memory, read from its start to its end.
class Reader {
 public:
  explicit Reader(std::span<const std::uint8_t> file) : left_(file) {
    auto* buffer = static_cast<unsigned char*>(Made(av_malloc(BufferSize)));
    // There is no function for seeking, so the library can only read forwards.
    context_ = avio_alloc_context(buffer, BufferSize, 0, this, Read, nullptr, nullptr);
    // If Made throws here, the destructor doesn't run, so the buffer has to be freed first.
    if (!context_) av_free(buffer);
    Made(context_);
  }
  Reader(const Reader&) = delete;
  ~Reader() {
    // The library may have replaced the buffer by another, so the one that the context has now is
    // freed.
    av_free(context_->buffer);
    avio_context_free(&context_);
  }

  AVIOContext* Context() const { return context_; }

 private:
  static int Read(void* self, std::uint8_t* to, int count) {
    auto& left = static_cast<Reader*>(self)->left_;
    const auto part = left.first(std::min<std::size_t>(count, left.size()));
    std::ranges::copy(part, to);
    left = left.subspan(part.size());
    // The end needs its own code, as 0 bytes don't mean it to the library.
    return part.empty() ? AVERROR_EOF : static_cast<int>(part.size());
  }

  std::span<const std::uint8_t> left_;
  AVIOContext* context_;
};

}  // namespace

Media::Media(const char* form, std::span<const AVCodecID> codecs, std::span<const std::uint8_t> file)
    : parameters_(Made(avcodec_parameters_alloc())) {
  // This holds for the whole process, not just for this file.
  av_log_set_level(AV_LOG_QUIET);
  const Reader reader(file);
  AVFormatContext* opened = Made(avformat_alloc_context());
  opened->pb = reader.Context();
  // The form is given, since among those that are guessed some read other files and addresses.
  Check(avformat_open_input(&opened, "", av_find_input_format(form), nullptr),
        "This is another form of file");
  // Owned only from here on, because avformat_open_input frees the context itself when it fails.
  // Since it is declared after the reader, it is closed before the reader goes.
  const std::unique_ptr<AVFormatContext, Freer<avformat_close_input>> container(opened);

  const std::span streams(container->streams, container->nb_streams);
  const auto stream = std::ranges::find_if(streams, [&](const AVStream* candidate) {
    return std::ranges::find(codecs, candidate->codecpar->codec_id) != codecs.end();
  });
  if (stream == streams.end()) throw std::runtime_error("There is nothing to decode");
  Check(avcodec_parameters_copy(parameters_.get(), (*stream)->codecpar), "There is no memory");

  std::size_t size = 0;
  while (true) {
    Packet packet(Made(av_packet_alloc()));
    if (av_read_frame(container.get(), packet.get()) < 0) break;
    // An empty packet would tell a decoder that the stream ends, and whoever looks at a packet's
    // first byte needs one to be there.
    if (packet->stream_index != (*stream)->index || packet->size == 0) continue;
    size += packet->size;
    // Packets can be packed themselves, and unpack to very much.
    if (size > file.size() || packets_.size() == MostPackets) throw std::runtime_error("This is too much");
    packets_.push_back(std::move(packet));
  }
}

Codec::Codec(const AVCodecParameters& parameters) {
  const AVCodec* codec = avcodec_find_decoder(parameters.codec_id);
  context_.reset(Made(avcodec_alloc_context3(codec)));
  Check(avcodec_parameters_to_context(context_.get(), &parameters), "There is no memory");
  context_->max_pixels = MostPixels;
  Check(avcodec_open2(context_.get(), codec, nullptr), "The codec can't begin");
}

}  // namespace VideoDecoder
