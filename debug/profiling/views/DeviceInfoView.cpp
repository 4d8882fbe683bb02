/*
 * Fills a panel with rows of label and value, driven by the table Groups. On creation each label
 * of a group becomes a row under the group's layout, with a placeholder as its value, and is
 * remembered in properties_. UpdateUi then asks the group's ValueOf for each label again and
 * writes the answer into the same row, so the set of rows stays fixed while the values change. To
 * add a fact, add its label to a group whose ValueOf knows it.
 */
#include "debug/profiling/views/DeviceInfoView.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Facts.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/permissions/IPermissionsService.h"

namespace Veltro {

DESCRIBE(PropertyView, (ToolRow), (HeaderText, ValueText))
DESCRIBE(DeviceInfoView, (ToolPanel),
         (_deviceInfoPropertiesParent, _screenInfoPropertiesParent, _iOSInfoPropertiesParent,
          _androidInfoPropertiesParent, _applicationInfoPropertiesParent, _propertyViewPrefab,
          _propertyLongViewPrefab))

namespace {

// Turns a label into the name of a platform permission and tells whether it is granted: "Camera
// Permission" asks for android.permission.CAMERA.
std::string PermissionText(std::string_view label) {
  constexpr std::pair<std::string_view, const char*> Permissions[] = {
      {"Camera Permission", "CAMERA"},
      {"Coarse Location Permission", "ACCESS_COARSE_LOCATION"},
      {"External Storage Read Permission", "READ_EXTERNAL_STORAGE"},
      {"External Storage Write Permission", "WRITE_EXTERNAL_STORAGE"},
      {"Fine Location Permission", "ACCESS_FINE_LOCATION"},
      {"Microphone Permission", "RECORD_AUDIO"}};
  const auto context = ApplicationConfigurationStorage::Instance().VeltroContext();
  // The result is used as found, so each label of the Android group must stand in this table with
  // the same spelling.
  const auto permission =
      std::ranges::find(Permissions, label, &std::pair<std::string_view, const char*>::first);
  // Without a context the answer is that of false, and no permission is asked for.
  return ToText(context &&
                context->Permissions()->IsGranted(Format("android.permission.{0}", permission->second)));
}

}  // namespace

// The labels of each group are divided by commas.
struct DeviceInfoView::Group {
  // A pointer to a member, so one static table serves each view.
  Lumen::Handle<Lumen::Layout> DeviceInfoView::*Parent;
  std::string (*ValueOf)(std::string_view label);  // none: nobody knows
  std::string_view Labels;
  std::string_view LongLabels;  // of lists
};

// A label is both the text on screen and the key given to ValueOf, so a change of spelling also
// changes what is asked for. The pieces of a string are joined as they stand: each that is
// followed by another must end in a comma. The literals live as long as the program, which lets
// the rows keep views of them.
const DeviceInfoView::Group DeviceInfoView::Groups[] = {
    {&DeviceInfoView::_deviceInfoPropertiesParent, &Lumen::Facts::Find,
     "Battery Level, Battery State, Copy Texture Supported, Device Model, Device Name, Device Type, "
     "Device Unique Identifier, Graphics Device ID, Graphics Device Name, Graphics Device Type, "
     "Graphics Device Vendor, Graphics Device Vendor ID, Graphics Device Version, "
     "Graphics Device Memory Size, Graphics Device Multithreaded, Graphics Device Shader Level, "
     "Graphics Device UV Starts At Top, Has Dynamic Uniform Array Indexing in Fragment Shaders, "
     "Has Hidden Surface Removal on GPU, Max Cubemap Size, Max Texture Size, "
     "Non-power-of-two (NPOT) Supported, Operating System, Operating System Family, Processor Count, "
     "Processor Frequency, Processor Type, Supported Render Target Count, Supports 2D Array Textures, "
     "Supports 32 bits Index Buffer, Supports 3D Rdner Textures, Supports 3D Textures, "
     "Supports Accelerometer, Supports Async Compute, Supports Async GPU Readback, Supports Audio, "
     "Supports Compute Shaders, Supports Cubemap Array Textures, Supports GPU Fence, Supports Gyroscope, "
     "Supports Hardware Quad Topology, Supports Image Effects, Supports Instancing, "
     "Supports Location Service, Supports Mip Streaming, Supports Motion Vectors, "
     "Supports Multisample Auto Resolve, Supports Multisample Textures, "
     "Supports Raw Shadow Depth Sampling, Supports Render to Cubemap, "
     "Supports Separated Render Targets Blend, Supports Shadows, Supports Sparse Textures, "
     "Supports Texture Wrap Mirror Once, Supports Vibration, System Memory Size, Uses Revered Z-Buffer",
     "Supported Blending On Render Texture Formats, Supported Render Texture Formats, "
     "Supported Texture Formats"},
    {&DeviceInfoView::_screenInfoPropertiesParent, &Lumen::Facts::Find,
     "Autorotate to Landcape Left, Autorotate to Landcape Right, Autorotate to Portrait, "
     "Autorotate to Portrait Upside Down, Current Resolution, DPI, Fullscreen, Fullscreen Mode, Height, "
     "Orientation, Safe Area, Sleep Timeout, Width",
     "Resolutions"},
    {&DeviceInfoView::_iOSInfoPropertiesParent, nullptr,
     "Advertising ID, Advertising Tracking Enabled, Defer System Gestures Mode, Generation, "
     "Hide Home Button, System Version, Vendor Identifier",
     ""},
    {&DeviceInfoView::_androidInfoPropertiesParent, &PermissionText,
     "Camera Permission, Coarse Location Permission, External Storage Read Permission, "
     "External Storage Write Permission, Fine Location Permission, Microphone Permission",
     ""},
    {&DeviceInfoView::_applicationInfoPropertiesParent, &Lumen::Facts::Find,
     "Absolute URL, Background Loading Priority, Build GUID (Globally Unique ID), Cloud Project ID, "
     "Company Name, Console Log Path, Data Path, Identifier, Installer Name, Installer Mode, "
     "Internet Reachability, Is Batch Mode, Is Console Platform, Is Editor, Is Focused, "
     "Is Mobile Platform, Is Playing, Persistant Data Path, Platform, Product Name, Run in Background, "
     "Sandbox Type, Streaming Assets Path, System Language, Target Framerate, Temporary Cache PAth, "
     "Lumen Version, Version, Build Tags, Stack Trace Log Type, Has User Authorization",
     ""}};

void DeviceInfoView::WhenCreated() {
  ToolPanel::WhenCreated();  // without values, which the first frame brings
  for (const Group& group : Groups) {
    AddProperties(group, group.Labels, _propertyViewPrefab);
    AddProperties(group, group.LongLabels, _propertyLongViewPrefab);
  }
}

void DeviceInfoView::AddProperties(const Group& group, std::string_view labels,
                                   const Lumen::Handle<Lumen::Object>& prefab) {
  // Groups without long labels end here and get no such rows.
  if (labels.empty()) return;
  for (std::string_view label : Split(labels, ',')) {
    // Takes off the blank after the comma, which would otherwise be part of the key: " DPI"
    // becomes "DPI".
    label = Trim(label);
    const auto row = Lumen::Instantiate(prefab, &(this->*group.Parent)->Owner())->Get<PropertyView>();
    row->HeaderText->SetText(Format("{0}:", label));
    // Stays for good where the group has no ValueOf, as for iOS.
    row->ValueText->SetText("n/a");
    // Group and label are kept by reference and view, not copied; both lead into Groups, which is
    // static.
    properties_.push_back({group, label, row->ValueText});
  }
}

void DeviceInfoView::UpdateUi() {
  for (const Property& property : properties_) {
    if (property.Of.ValueOf) property.Value->SetText(property.Of.ValueOf(property.Label));
  }
  // Comes after the texts are set, so that the heights are taken with the new values in place. A
  // group without ValueOf is left as it is.
  for (const Group& group : Groups) {
    const Lumen::Layout& parent = *(this->*group.Parent);
    if (group.ValueOf) FitHeight(parent.Owner().Rectangle(), parent);
  }
}

}  // namespace Veltro
