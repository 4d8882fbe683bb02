#pragma once

#include <string_view>

namespace Veltro {

class IMixerManager {
 public:
  virtual ~IMixerManager() = default;
  virtual bool AreAllMixersMuted() = 0;
  virtual void MuteAllMixers() = 0;
  virtual void UnmuteAllMixers() = 0;  // those too that were muted by name
  virtual bool IsMixerMuted(std::string_view mixer) = 0;
  virtual void MuteMixer(std::string_view mixer) = 0;  // also one that nobody has used yet
  virtual void UnmuteMixer(std::string_view mixer) = 0;
};

}  // namespace Veltro
