#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "sandbox/content/Content.h"

namespace Veltro {

struct ClassInfo;

// A tree of objects that is still text: its components are JSON.
struct Piece {
  std::string Name;
  std::vector<std::string> Components;
  std::vector<Piece> Children;

  static Piece Read(JsonValue json);
  std::string Write(const std::string& indent = "") const;

  void Replace(std::string_view word, std::string_view by);
  Piece* Find(std::string_view name);
  // Puts each object's own path in the place of "$path".
  void FillPaths(const std::string& path = "#");
};

// How drafts look, from the content file "Theme.json". It has trees of objects for the parts of a draft, and
// for each kind of component that a field can refer to. "$name" and "$words" in them stand for the field's
// name, "$class" for the component's class, "$path" for the object's own path, and all other "$..." for the
// file's values.
class Theme {
 public:
  explicit Theme(const ContentFiles& files);

  Piece Part(std::string_view part, const std::string& name) const;

  // Where what stands for a field goes: into a row of its own, out of sight, or onto the draft's root.
  enum class Place { Row, Unseen, Root };
  struct Widget {
    const ClassInfo* Class;  // or one that derives from it
    Place Where;
    Piece Tree;
  };
  // What there is for the class, if any, or else for its nearest base.
  std::optional<Widget> WidgetFor(const ClassInfo* info, const std::string& name) const;

 private:
  KeptJson json_;
  std::vector<Widget> widgets_;
};

std::string SimpleName(const ClassInfo& info);

// "MissionTimerText" is "Mission timer".
std::string InWords(std::string name);

}  // namespace Veltro
