/*
 * Answers questions about device, screen and app that are put as a text label. Facts::Find looks
 * the label up in four constant tables, one after the other. The first pairs labels with functions
 * that run when asked, so such an answer is as fresh as the getter behind it. The other three hold
 * bare labels, and the table that holds a label decides its fixed answer. A label in none of them
 * ends in an exception.
 */
#include <boost/describe/enumerators.hpp>
#include <boost/mp11.hpp>
#include <iterator>
#include <thread>

#include "base/Format.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/drawing/Painter.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/FrameTime.h"

namespace Lumen {
namespace {

using Veltro::ToText;

// The enumeration must be described with Boost.Describe, or this won't compile. Both types are
// deduced from a function pointer, and deduction considers no conversions: hence the unary plus
// before the lambdas that are passed in.
template <class Value, class Enumeration>
std::string ForEach(Value (*valueOf)(Enumeration)) {
  std::string list;
  // Each entry ends in "; ", the last one too, so the list for LogKind contains "Exception: Full;
  // ".
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enumeration>>(
      [&](const auto& one) { list += Veltro::Format("{0}: {1}; ", one.name, valueOf(one.value)); });
  return list;
}

// Overloads the ToText taken over from Veltro, so that rows can treat a mode like any other value.
// Width 1280, height 720 and rate 60 become "1280 x 720 @ 60Hz".
std::string ToText(const Screen::Resolution& mode) {
  return Veltro::Format("{0} x {1} @ {2}Hz", mode.Width, mode.Height, mode.RefreshRate);
}

// Two rows share this list, so a change here alters both answers.
std::string CanBeDrawnOn() {
  return ForEach(+[](TextureFormat format) { return format == TextureFormat::RGBA32; });
}

// Row::Value takes no arguments, so the orientation has to be part of the function's type: each
// instantiation asks about its own one.
template <ScreenOrientation Orientation>
std::string TurnsTo() {
  return ToText(Screen::Allows(Orientation));
}

// Value is a plain function pointer. A lambda in the table can therefore capture nothing and must
// return std::string itself; a getter's reference becomes a copy through the deduced return type.
struct Row {
  std::string_view Label;
  std::string (*Value)();
};

// Labels are matched character by character, capitals included, so changing one changes what
// callers must pass. Without a Painter the graphics device type is empty.
constexpr Row Told[] = {
    {"Battery Level", [] { return ToText(Facts::BatteryLevel()); }},
    {"Battery State", [] { return ToText(Facts::BatteryState()); }},
    {"Device Model", [] { return Facts::DeviceModel(); }},
    {"Device Name", [] { return Facts::DeviceName(); }},
    {"Device Unique Identifier", [] { return Facts::UniqueId(); }},
    {"Graphics Device Type", [] { return Screen::Painter() ? Screen::Painter()->Interface() : ""; }},
    {"Max Texture Size", [] { return ToText(Texture::LongestSide); }},
    {"Non-power-of-two (NPOT) Supported", [] { return std::string("Full"); }},
    {"Operating System", [] { return Facts::OperatingSystem(); }},
    {"Operating System Family", [] { return std::string("Linux"); }},
    {"Processor Count", [] { return ToText(std::thread::hardware_concurrency()); }},
    {"Processor Frequency", [] { return ToText(Facts::ProcessorFrequency()); }},
    {"Processor Type", [] { return Facts::Processor(); }},
    {"Supported Render Target Count", [] { return ToText(1); }},
    {"Supports Audio", [] { return ToText(true); }},
    {"System Memory Size", [] { return ToText(Facts::Memory()); }},
    {"Supported Blending On Render Texture Formats", CanBeDrawnOn},
    {"Supported Render Texture Formats", CanBeDrawnOn},
    {"Supported Texture Formats", [] { return ForEach(Texture::Supports); }},

    {"Autorotate to Landcape Left", TurnsTo<ScreenOrientation::LandscapeLeft>},
    {"Autorotate to Landcape Right", TurnsTo<ScreenOrientation::LandscapeRight>},
    {"Autorotate to Portrait", TurnsTo<ScreenOrientation::Portrait>},
    {"Autorotate to Portrait Upside Down", TurnsTo<ScreenOrientation::PortraitUpsideDown>},
    {"Current Resolution", [] { return ToText(Screen::CurrentResolution()); }},
    {"DPI", [] { return ToText(Screen::DotsPerInch()); }},
    {"Fullscreen Mode", [] { return std::string("Windowed"); }},
    {"Height", [] { return ToText(Screen::Height()); }},
    {"Orientation", [] { return ToText(Screen::Orientation()); }},
    {"Safe Area", [] { return ToText(Screen::SafeArea()); }},
    {"Sleep Timeout", [] { return ToText(Screen::SleepTimeout()); }},
    {"Width", [] { return ToText(Screen::Width()); }},
    {"Resolutions",
     [] {
       // Every mode is followed by ", ", the last one too; without modes the text is empty.
       std::string list;
       for (const auto& mode : Screen::Resolutions()) list += ToText(mode) + ", ";
       return list;
     }},

    {"Data Path", [] { return App::Paths().Data.string(); }},
    {"Identifier", [] { return App::About().PackageId; }},
    {"Is Batch Mode", [] { return ToText(!Screen::HasWindow()); }},
    {"Is Editor", [] { return ToText(App::IsEditor()); }},
    {"Is Focused", [] { return ToText(App::HasFocus()); }},
    {"Is Mobile Platform",
     [] {
       const RuntimePlatform platform = App::Platform();
       return ToText(platform == RuntimePlatform::Android || platform == RuntimePlatform::IPhone);
     }},
    {"Is Playing", [] { return ToText(true); }},
    {"Persistant Data Path", [] { return App::Paths().Persistent.string(); }},
    {"Platform", [] { return ToText(App::Platform()); }},
    {"Product Name", [] { return App::About().Name; }},
    {"Run in Background", [] { return ToText(App::RunsInBackground()); }},
    {"Streaming Assets Path", [] { return App::Paths().Packaged.string(); }},
    {"System Language", [] { return ToText(App::Language()); }},
    {"Target Framerate", [] { return ToText(FrameTime::TargetRate()); }},
    {"Temporary Cache PAth", [] { return App::Paths().Cache.string(); }},
    {"Version", [] { return App::About().Version; }},
    {"Stack Trace Log Type",
     [] { return ForEach(+[](LogKind kind) { return kind == LogKind::Exception ? "Full" : "None"; }); }},
    {"Has User Authorization", [] { return std::string("Camera: False; Microphone: False; "); }},
};

// Answered with "False", without asking the device. A feature that becomes available needs a row
// in Told, which is searched before this.
constexpr std::string_view NotThere[] = {
    "Fullscreen",
    "Graphics Device Multithreaded",
    "Graphics Device UV Starts At Top",
    "Has Dynamic Uniform Array Indexing in Fragment Shaders",
    "Has Hidden Surface Removal on GPU",
    "Is Console Platform",
    "Supports 2D Array Textures",
    "Supports 32 bits Index Buffer",
    "Supports 3D Rdner Textures",
    "Supports 3D Textures",
    "Supports Accelerometer",
    "Supports Async Compute",
    "Supports Async GPU Readback",
    "Supports Compute Shaders",
    "Supports Cubemap Array Textures",
    "Supports GPU Fence",
    "Supports Gyroscope",
    "Supports Hardware Quad Topology",
    "Supports Image Effects",
    "Supports Instancing",
    "Supports Location Service",
    "Supports Mip Streaming",
    "Supports Motion Vectors",
    "Supports Multisample Auto Resolve",
    "Supports Raw Shadow Depth Sampling",
    "Supports Render to Cubemap",
    "Supports Separated Render Targets Blend",
    "Supports Shadows",
    "Supports Sparse Textures",
    "Supports Vibration",
    "Uses Revered Z-Buffer",
};

// Answered with "-1". That goes for the two labels that begin with "Supports" as well: they don't
// give "False".
constexpr std::string_view UnknownNumbers[] = {
    "Graphics Device ID",
    "Graphics Device Memory Size",
    "Graphics Device Shader Level",
    "Graphics Device Vendor ID",
    "Max Cubemap Size",
    "Supports Multisample Textures",
    "Supports Texture Wrap Mirror Once",
};

// Answered with an empty text, which tells a caller that the label is known though its value
// isn't.
constexpr std::string_view UnknownTexts[] = {
    "Absolute URL",
    "Background Loading Priority",
    "Build GUID (Globally Unique ID)",
    "Build Tags",
    "Cloud Project ID",
    "Company Name",
    "Console Log Path",
    "Copy Texture Supported",
    "Device Type",
    "Graphics Device Name",
    "Graphics Device Vendor",
    "Graphics Device Version",
    "Installer Mode",
    "Installer Name",
    "Internet Reachability",
    "Lumen Version",
    "Sandbox Type",
};

}  // namespace

// "Supports Shadows" isn't in Told but in NotThere, and gives "False"; "supports shadows" is in no
// table and throws.
std::string Facts::Find(std::string_view label) {
  if (const auto row = std::ranges::find(Told, label, &Row::Label); row != std::end(Told))
    return row->Value();
  // The tables differ in length and thus in type, so the lambda is generic. It takes them by
  // reference because std::end needs the array, not a pointer to its start.
  const auto isIn = [label](const auto& labels) {
    return std::ranges::find(labels, label) != std::end(labels);
  };
  if (isIn(NotThere)) return "False";
  if (isIn(UnknownNumbers)) return "-1";
  if (isIn(UnknownTexts)) return "";
  throw Veltro::ArgumentException(Veltro::Format("Nobody knows a device's \"{0}\"", label));
}

}  // namespace Lumen
