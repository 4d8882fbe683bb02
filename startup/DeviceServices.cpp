#include "base/Rows.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/IDeviceDataProvider.h"
#include "platform/device/LanguageUtil.h"

namespace Veltro {
namespace {

// What this machine knows of itself.
class DeviceFacts final : public IDeviceDataProvider {
 public:
  Text DeviceId() const override { return facts_.Get("device_id"); }
  Text DeviceHighLevel() const override { return facts_.Get("device_high_level"); }
  Text DeviceOs() const override { return facts_.Get("device_os"); }
  Text DeviceIdfv() const override { return {}; }
  std::int32_t ScreenWidth() const override { return width_; }
  std::int32_t ScreenHeight() const override { return height_; }
  float AspectRatio() const override { return static_cast<float>(width_) / static_cast<float>(height_); }
  const TextMap& ToDictionary() const override { return facts_; }
  Text GetLegacyToken(std::string_view) const override { return {}; }

 private:
  const std::int32_t width_ = Lumen::Screen::Width();
  const std::int32_t height_ = Lumen::Screen::Height();
  const TextMap facts_{{"device_id", Lumen::Facts::UniqueId()},
                       {"device_os", Lumen::Facts::OperatingSystem()},
                       {"device_high_level", Lumen::Facts::DeviceModel()},
                       {"model", Lumen::Facts::DeviceModel()},
                       {"screen_size", Format("{0}x{1}", width_, height_)},
                       {"system_language", LanguageUtil::GetIETFSystemLanguage()}};
};

const Row<VeltroContext> device(3, [](VeltroContext& context) {
  context.Register<IDeviceDataProvider>(ServiceType::Internal, MakeRef<DeviceFacts>());
});

}  // namespace
}  // namespace Veltro
