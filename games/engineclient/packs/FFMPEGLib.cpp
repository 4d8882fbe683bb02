/*
 * Asks the native decoder about itself on the first call and keeps a copy of the answer.
 */
#include "games/engineclient/packs/FFMPEGLib.h"

#include "core/log/Log.h"

namespace Veltro {

const FFMPEGParams& FFMPEGLib::initialize() {
  // If this throws, the next call tries again.
  static const FFMPEGParams params = [] {
    const FFMPEGParams read = *NativeEntryPoints::VD_initFFMPEG();
    Log::Debug("FFMPEGLib", "Videos are decoded by version {0}.{1}, with {2} decoders and {3} formats",
               read.MajorVersion, read.MinorVersion, read.NumDecoders, read.NumFormats);
    return read;
  }();
  return params;
}

}  // namespace Veltro
