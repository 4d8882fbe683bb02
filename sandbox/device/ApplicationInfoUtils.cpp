/*
 * Answers two questions about the app: its data path, looked up at each call, and its number of
 * processes, a constant 1.
 */
#include "lumen/device/App.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Value = Lumen::Java::Value;

const AndroidClass applicationInfo(
    "com.kelvane.android.ApplicationInfoUtils",
    {{"GetAppDataPath", [](auto) -> Value { return Text(Lumen::App::Paths().Persistent); }},
     {"GetNumberOfProcessesWithSameUID", [](auto) -> Value { return std::int64_t{1}; }}});

}  // namespace
}  // namespace Veltro
