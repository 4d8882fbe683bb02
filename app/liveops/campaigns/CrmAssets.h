#pragma once

#include "app/liveops/campaigns/ICrmItem.h"
#include "lumen/device/Stream.h"

namespace Veltro {

class CrmAssets final : public ICrmAssets {
 public:
  // Decodes the pictures on a thread of its own, since a large one takes longer than a frame. Answers at the
  // start of a later frame.
  static void Load(const List<Ref<Lumen::Stream>>& streams, Listener<Ref<ICrmAssets>> loaded);

  explicit CrmAssets(List<Ref<Lumen::Stream>> streams) : streams_(std::move(streams)) {}

  const List<Ref<Lumen::Stream>>& Streams() const { return streams_; }
  // None when there is no such stream, or one of another kind.
  template <class TStream>
  Ref<TStream> TryGetStream(std::size_t index) const {
    return index < streams_->size() ? dynamic_pointer_cast<TStream>((*streams_)[index]) : nullptr;
  }

  std::optional<Bytes> TryGetBytes(std::size_t index) const override;
  Ref<Lumen::Texture> Picture(std::size_t index) const override;
  void Dispose() override;

 private:
  List<Ref<Lumen::Stream>> streams_;
  std::vector<Ref<Lumen::Texture>> pictures_;  // none where the bytes are no picture
};

}  // namespace Veltro
