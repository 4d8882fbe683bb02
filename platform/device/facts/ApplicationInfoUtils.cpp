#include "platform/device/facts/ApplicationInfoUtils.h"

#include "lumen/device/Java.h"

namespace Veltro {
namespace {

template <class Result>
Result AskApplicationInfo(std::string_view method) {
  return Lumen::Java::CallStatic<Result>("com.kelvane.android.ApplicationInfoUtils", method,
                                         Lumen::Java::Activity());
}

}  // namespace

std::string ApplicationInfoUtilsAndroid::AppDataPath() const {
  return AskApplicationInfo<Text>("GetAppDataPath").value_or("");
}
std::int32_t ApplicationInfoUtilsAndroid::ProcessCountWithSameUID() const {
  return static_cast<std::int32_t>(AskApplicationInfo<std::int64_t>("GetNumberOfProcessesWithSameUID"));
}

}  // namespace Veltro
