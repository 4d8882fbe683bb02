#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// The newer version of the app that any answer may ask for.
struct VersionControl : IJsonReadable {
  bool IsRequired = false;
  Text Version;
  Text UpgradeUrl;
  Text Message;
  Text ReleaseNotes;

  void Read(const JsonValue& json) override;
};
using IVersionControl = const VersionControl;

}  // namespace Veltro
