#pragma once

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
  bool Active = true;
  std::string Others;  // further members, such as a layer, as they are written
  std::vector<std::string> Components;
  std::vector<Piece> Children;

  std::string Write(const std::string& indent = "") const;

  // In names and components, throughout the tree.
  void Replace(std::string_view word, std::string_view by);
  Piece* Find(std::string_view name);
  // Lets the component that a reference of that class may lead to be one of the class itself. Tells whether
  // there is any.
  bool Become(const ClassInfo& wanted);
  // Puts each object's own path in the place of "$path".
  void FillPaths(const std::string& path = "#");
};

// The "Parts" of the content file "Theme.json": trees of objects, written as in templates.
//
// An object that is a "part" lies over a copy of it, or over so many "copies": what it says of a component
// replaces what the part says, and a child lies over the part's child of that name. All else is added.
// "$path" stands for the object's own path, and other "$..." for the file's "Values".
class ThemeParts {
 public:
  explicit ThemeParts(const ContentFiles& files);

  std::string FillValues(std::string text) const;
  Piece Read(JsonValue object) const { return Read(object, 0); }

 protected:
  KeptJson json_;

 private:
  // The depth tells how many parts lie one within the other.
  Piece Read(JsonValue object, int depth) const;
  void Lay(JsonValue object, Piece& piece, int depth) const;
  void LayChild(JsonValue child, std::vector<Piece>& children, std::size_t ofPart, int depth) const;
};

// How drafts look, from the same file.
//
// "Parts" are what a draft is built from, and "Widgets" stand for fields: for those that refer to a class, or
// under a name of their own for those that a note gives it. A widget may be "like" an earlier one, with other
// children, or with further components.
//
// "$name" stands for the field's name, "$words" for what players read of it, and "$class" for its class. Two
// objects of a widget are special: a text field that is a part of it takes the place of "the caption", and a
// list that is one takes the place of "the content".
class Theme : private ThemeParts {
 public:
  explicit Theme(const ContentFiles& files);

  Piece Part(std::string_view part, const std::string& name) const;

  // Where what stands for a field goes.
  enum class Place {
    Row,
    Top,     // a row before all others
    Corner,  // wherever its own rectangle says
    Hidden,  // the same, but there is nothing to see
    Root     // onto the object that has the field
  };
  struct Widget {
    Theme::Place Place = Place::Row;
    int Abreast = 1;  // so many of its kind share a row; 0: it never shares one
    Piece Tree;
  };
  bool Has(std::string_view widget) const;
  // Of that name, if it suits the class. An object can be anything: it has no class.
  std::optional<Widget> WidgetNamed(std::string_view widget, const ClassInfo* info, const std::string& name,
                                    const std::string& words) const;
  // What there is for the class, if any, or else for its nearest base.
  std::optional<Widget> WidgetFor(const ClassInfo* info, const std::string& name,
                                  const std::string& words) const;

 private:
  struct Known {
    std::string Name;
    const ClassInfo* Class;
    Theme::Widget Widget;
  };

  Known ReadWidget(std::string_view name, JsonValue json) const;
  const Known* Find(std::string_view widget) const;

  std::vector<Known> widgets_;
};

// "MissionTimerText" is "Mission timer", and "ButtonText" says nothing.
std::string InWords(std::string name);

}  // namespace Veltro
