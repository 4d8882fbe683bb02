#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "sandbox/content/Content.h"

namespace Veltro {

class Theme;
struct ClassInfo;
struct FieldInfo;

// What the fields of holders stand for, from the content file "Drafts.json". Code guesses nothing: what most
// names mean stands there too, behind the exceptions. The first note that fits counts.
//
// A field is named "ShopProperties.Items", or "Items" in all holders. One star in such a name stands for any
// text, and in the note for the same one: "*Prefab" is the template of "*Properties".
class DraftNotes {
 public:
  // Complains about notes that can't be meant.
  DraftNotes(const ContentFiles& files, const Theme& theme);

  // The part of the theme around the fields of a holder. It may be noted under the name of a base.
  std::string FrameOf(const ClassInfo& holder) const;

  struct Note {
    JsonValue Value;
    std::string Name;  // if it is a text
  };
  // The first ones fit best. Not all may suit the field's type.
  std::vector<Note> NotesFor(const ClassInfo& owner, const FieldInfo& field) const;

  // The names of other fields of the class that lie within this one, where there are such fields.
  std::vector<std::string> PartsOf(const ClassInfo& owner, const FieldInfo& field) const;

 private:
  void Check(const Theme& theme) const;

  KeptJson frames_;
  KeptJson fields_;
  KeptJson parts_;
};

}  // namespace Veltro
