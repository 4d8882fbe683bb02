#include "platform/device/facts/DeviceInfoDaemon.h"

#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "core/threads/LumenHelper.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {
namespace {

using Request = SaveDeviceInfoRequest;

struct DeviceField {
  Text Request::*Field;
  std::string_view Fact;
};

constexpr DeviceField CommonFields[] = {{&Request::DeviceHighLevel, "device_high_level"},
                                        {&Request::DeviceOs, "device_os"},
                                        {&Request::ScreenSize, "screen_size"}};
constexpr DeviceField AndroidFields[] = {{&Request::DeviceId, "device_id"},
                                         {&Request::Board, "board"},
                                         {&Request::Brand, "brand"},
                                         {&Request::CpuAbi, "cpu_abi"},
                                         {&Request::Device, "device"},
                                         {&Request::Manufacturer, "manufacturer"},
                                         {&Request::Model, "model"},
                                         {&Request::Product, "product"},
                                         {&Request::AndroidId, "android_id"},
                                         {&Request::SystemLanguage, "system_language"},
                                         {&Request::DeviceIdThree, "device_id_three"}};

}  // namespace

DeviceInfoDaemon::DeviceInfoDaemon(const Ref<IDataRouterService>& router, Ref<IEbrixService> ebrix,
                                   std::function<Ref<IDeviceDataProvider>()> device,
                                   Ref<ILumenApplication> application)
    : ebrix_(std::move(ebrix)), device_(std::move(device)), application_(std::move(application)) {
  router->Subscribe<IInitData>(this, &DeviceInfoDaemon::SaveDeviceInfo);
}

void DeviceInfoDaemon::SaveDeviceInfo(const Ref<IInitData>& session) {
  if (!isFirst_(session)) return;
  const Ref<IDeviceDataProvider> device = device_();
  const auto request = MakeRef<Request>();
  const auto fill = [&](std::span<const DeviceField> fields) {
    for (const auto& [field, fact] : fields) (*request).*field = device->ToDictionary().Get(fact);
  };
  fill(CommonFields);
  if (application_->IsAndroid()) fill(AndroidFields);
  request->FbAttributionId = application_->GetPlayerPrefsString("fbAppAttribution");
  ebrix_->SaveDeviceInfo(request)->Fail(this, [this, session](const Failure&) { isFirst_.Forget(session); });
}

}  // namespace Veltro
