#include "platform/device/facts/AndroidVersion.h"

#include "base/Format.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

Text VersionText(std::string_view field) {
  return Lumen::Java::GetStatic<Text>("android.os.Build$VERSION", field);
}
std::int32_t VersionNumber(std::string_view field) {
  return static_cast<std::int32_t>(Lumen::Java::GetStatic<std::int64_t>("android.os.Build$VERSION", field));
}

}  // namespace

AndroidVersion::AndroidVersion()
    : SdkInt(VersionNumber("SDK_INT")),
      PreviewSdkInt(SdkInt > 22 ? VersionNumber("PREVIEW_SDK_INT") : -1),
      BaseOs(SdkInt > 22 ? VersionText("BASE_OS") : ""),
      SecurityPatch(SdkInt > 22 ? VersionText("SECURITY_PATCH") : ""),
      Codename(VersionText("CODENAME")),
      Incremental(VersionText("INCREMENTAL")),
      Release(VersionText("RELEASE")),
      Sdk(VersionText("SDK")),
      all_{{"BASE_OS", BaseOs},          {"CODENAME", Codename},
           {"INCREMENTAL", Incremental}, {"PREVIEW_SDK_INT", ToText(PreviewSdkInt)},
           {"RELEASE", Release},         {"SDK", Sdk},
           {"SDK_INT", ToText(SdkInt)},  {"SECURITY_PATCH", SecurityPatch}} {}

std::string AndroidVersion::ToString() const {
  std::vector<std::string> entries;
  for (const auto& [name, value] : all_) entries.push_back(Format("{0}={1}", name, value));
  return Join(entries, ";");
}

}  // namespace Veltro
