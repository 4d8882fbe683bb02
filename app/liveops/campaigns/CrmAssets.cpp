/*
 * Reads the bytes of downloaded streams, decodes them into textures in the background and keeps
 * both under the same index until Dispose.
 */
#include "app/liveops/campaigns/CrmAssets.h"

#include "core/log/Log.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Background.h"

namespace Veltro {
namespace {

Ref<Lumen::Texture> DecodePicture(const std::optional<Bytes>& file) {
  try {
    return file ? Lumen::Texture::FromBytes(file->Data) : nullptr;
  } catch (...) {
    // One bad picture becomes null instead of failing the whole load, and its null still takes up
    // its place in the list.
    Log::Warn("CrmAssets", "A picture can't be decoded: {0}", CurrentFailure());
    return nullptr;
  }
}

}  // namespace

void CrmAssets::Load(const List<Ref<Lumen::Stream>>& streams, Listener<Ref<ICrmAssets>> loaded) {
  auto assets = MakeRef<CrmAssets>(streams);
  std::vector<std::optional<Bytes>> files;
  // The bytes are read before the job starts, so the job itself doesn't touch the streams.
  for (std::size_t index = 0; index < streams->size(); ++index) files.push_back(assets->TryGetBytes(index));

  Lumen::Background::Run([assets = std::move(assets), files = std::move(files),
                          loaded = std::move(loaded)]() mutable -> Lumen::Background::Answer {
    for (const auto& file : files) assets->pictures_.push_back(DecodePicture(file));
    return [assets = std::move(assets), loaded = std::move(loaded)] { loaded(assets); };
  });
}

std::optional<Bytes> CrmAssets::TryGetBytes(std::size_t index) const {
  const auto stream = TryGetStream<Lumen::Stream>(index);
  if (!stream || !stream->IsOpen()) return std::nullopt;
  // An earlier read may have left the position at the end.
  stream->Seek(0);
  return Bytes{stream->Read(stream->Length())};
}

Ref<Lumen::Texture> CrmAssets::Picture(std::size_t index) const {
  const auto picture = index < pictures_.size() ? pictures_[index] : nullptr;
  // An index out of range and a picture that couldn't be decoded both give a blank texture of one
  // pixel, so callers get no null.
  return picture ? picture : MakeRef<Lumen::Texture>(1, 1);
}

void CrmAssets::Dispose() {
  for (const auto& stream : *streams_) stream->Close();
  streams_ = EmptyList();  // they keep their contents also once they are closed
  pictures_.clear();
}

}  // namespace Veltro
