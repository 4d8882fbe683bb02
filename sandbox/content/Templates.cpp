/*
 * Rewrites the prefabs that use the theme, in place: values are filled in, parts laid out and
 * paths put in, and the result is written back as JSON text.
 */
#include <optional>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Theme.h"

namespace Veltro {
namespace {

constexpr std::string_view ValueMark = "\"$";

bool UsesTheme(const std::string& path, const std::string& contents) {
  return path.ends_with(".prefab") &&
         (contents.find("\"part\"") != contents.npos || contents.find(ValueMark) != contents.npos);
}

// All that the theme knows has been filled in before.
void CheckFilled(const Piece& piece) {
  for (const std::string& component : piece.Components) {
    const std::size_t mark = component.find(ValueMark);
    if (mark == component.npos) continue;
    const std::size_t name = mark + ValueMark.size();
    throw Exception(Format("{0}: there is no value {1}", piece.Name,
                           component.substr(name, component.find('"', name) - name)));
  }
  for (const Piece& child : piece.Children) CheckFilled(child);
}

}  // namespace

void CompleteTemplates(ContentFiles& files) {
  std::optional<ThemeParts> theme;
  for (auto& [path, contents] : files) {
    if (!UsesTheme(path, contents)) continue;
    // Built on first use, so content without such prefabs needs no theme file. It stands outside
    // the try, so a missing one ends the whole pass.
    if (!theme) theme.emplace(files);
    try {
      Piece whole = theme->Read(*KeptJson::Parse(theme->FillValues(contents)));
      // Goes before CheckFilled, which would take a remaining "$path" for an unknown value.
      whole.FillPaths();
      CheckFilled(whole);
      // Assigned last, so a prefab that fails keeps its old text.
      contents = whole.Write() + "\n";
    } catch (const Exception& error) {
      Lumen::EngineLog::Error(Format("{0}: {1}", path, error.what()));
    }
  }
}

}  // namespace Veltro
