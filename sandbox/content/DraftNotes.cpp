/*
 * Looks up by pattern what the notes file says about holders and their fields. The constructor
 * keeps three sections of the parsed file and checks the notes once; after that they are only
 * read. FrameOf stops at the first pattern that fits, while NotesFor and PartsOf collect from all
 * that fit and put what the star stood for into the noted text.
 */
#include "sandbox/content/DraftNotes.h"

#include <optional>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Holders.h"
#include "sandbox/content/Theme.h"

namespace Veltro {
namespace {

constexpr const char* NotesFile = "Drafts.json";

bool IsPattern(std::string_view text) { return text.find('*') != text.npos; }

// What the pattern's star stands for, if the text fits.
std::optional<std::string_view> Match(std::string_view pattern, std::string_view text) {
  const std::size_t star = pattern.find('*');
  if (star == pattern.npos) return pattern == text ? std::optional<std::string_view>("") : std::nullopt;
  const std::string_view begin = pattern.substr(0, star);
  const std::string_view end = pattern.substr(star + 1);
  // The length test keeps both ends from sharing characters: "ab*ba" must not fit "aba". A second
  // star counts as a plain character of the end.
  if (text.size() < begin.size() + end.size() || !text.starts_with(begin) || !text.ends_with(end)) return {};
  return text.substr(star, text.size() - begin.size() - end.size());
}

// The same for a field, which may be noted under its class or one of that one's bases.
std::optional<std::string_view> Match(std::string_view pattern, const ClassInfo& owner,
                                      const FieldInfo& field) {
  const std::size_t dot = pattern.find('.');
  if (dot == pattern.npos) return Match(pattern, field.Name);
  const ClassInfo* named = FindBySimpleName(pattern.substr(0, dot));
  return named && owner.IsA(named->Type) ? Match(pattern.substr(dot + 1), field.Name) : std::nullopt;
}

}  // namespace

DraftNotes::DraftNotes(const ContentFiles& files, const Theme& theme) {
  const auto file = files.find(NotesFile);
  if (file == files.end()) throw Exception(Format("There is no {0}", NotesFile));
  const KeptJson notes = KeptJson::Parse(file->second);
  frames_ = notes.Keep((*notes)["Frames"]);
  fields_ = notes.Keep((*notes)["Fields"]);
  parts_ = notes.Keep((*notes)["Parts"]);
  Check(theme);
}

// Only logs, so drafting goes on despite a bad note. It reads the kept sections, which must be set
// before.
void DraftNotes::Check(const Theme& theme) const {
  const auto complain = [](std::string_view name, const std::string& why) {
    Lumen::EngineLog::Error(Format("{0}: {1}: {2}", NotesFile, name, why));
  };
  for (const KeptJson& notes : {fields_, parts_}) {
    for (const auto& [name, note] : notes->EachMember()) {
      const std::size_t dot = name.find('.');
      // Without a dot a name applies to any class, and with a star to many fields, so there is no
      // single field to look up.
      if (dot == name.npos || IsPattern(name)) continue;
      const ClassInfo* info = FindBySimpleName(name.substr(0, dot));
      if (!info || !info->FindField(name.substr(dot + 1))) complain(name, "there is no such field");
    }
  }
  for (const auto& [name, note] : fields_->EachMember()) {
    // A star in the text is filled in for each field later, so there is nothing to look up yet.
    if (!note.IsString() || IsPattern(note.StringView())) continue;
    const std::string_view meant = note.StringView();
    if (!meant.ends_with(".prefab") && !theme.Has(meant) && !FindHolder(meant) && !FindAnimation(meant)) {
      complain(name, Format("there is no widget, holder or animation {0}", meant));
    }
  }
}

std::string DraftNotes::FrameOf(const ClassInfo& holder) const {
  for (const auto& [pattern, frame] : frames_->EachMember()) {
    const ClassInfo* base = FindBySimpleName(pattern);
    // The name of a class also covers those derived from it; anything else is matched as text.
    // Exceptions must stand before the patterns that would cover them too.
    if (base ? holder.IsA(base->Type) : Match(pattern, holder.Name).has_value()) return frame.AsString();
  }
  throw Exception(Format("{0}: {1} has no frame", NotesFile, holder.Name));
}

std::vector<DraftNotes::Note> DraftNotes::NotesFor(const ClassInfo& owner, const FieldInfo& field) const {
  std::vector<Note> notes;
  for (const auto& [pattern, value] : fields_->EachMember()) {
    const auto star = Match(pattern, owner, field);
    // For the field "ShopPrefab", the pattern "*Prefab" with the note "*Properties" gives
    // "ShopProperties". A note that isn't text gets an empty Name, by which ListOf finds its row
    // count.
    if (star) notes.push_back({value, value.IsString() ? Replace(value.AsString(), "*", *star) : ""});
  }
  return notes;
}

std::vector<std::string> DraftNotes::PartsOf(const ClassInfo& owner, const FieldInfo& field) const {
  std::vector<std::string> parts;
  for (const auto& [pattern, names] : parts_->EachMember()) {
    const auto star = Match(pattern, owner, field);
    if (!star) continue;
    // Names may repeat or belong to no field of the class; JoinParts passes over both.
    for (const JsonValue name : names.EachItem()) parts.push_back(Replace(name.AsString(), "*", *star));
  }
  return parts;
}

}  // namespace Veltro
