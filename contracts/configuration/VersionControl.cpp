/*
 * Reads a notice about a newer version from one of two members, whose name tells whether the
 * update is a must.
 */
#include "contracts/configuration/VersionControl.h"

namespace Veltro {

void VersionControl::Read(const JsonValue& json) {
  const auto optional = json.Find("optional");
  const auto details = optional ? optional : json.Find("required");
  if (!details) return;
  // If both members are there, "optional" wins and this is false. With neither, Read has already
  // returned and the fields keep their values.
  IsRequired = !optional;
  Optional(*details, "version", Version);
  Optional(*details, "upgrade_url", UpgradeUrl);
  Optional(*details, "message", Message);
  Optional(*details, "release_notes", ReleaseNotes);
}

}  // namespace Veltro
