#include <algorithm>
#include <optional>
#include <vector>

#include "base/Format.h"
#include "lumen/scene/Component.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/DraftLayout.h"
#include "sandbox/content/DraftNotes.h"
#include "sandbox/content/Holders.h"
#include "sandbox/content/TemplateIndex.h"
#include "sandbox/content/Theme.h"

namespace Veltro {
namespace {

using Place = Theme::Place;
using Widget = Theme::Widget;
using Notes = std::vector<DraftNotes::Note>;

constexpr std::int64_t RowsOfAList = 3;
constexpr std::size_t MostWidgets = 12;  // of a screen that needn't be crowded

// Makes the draft of a holder from what stands for its fields. The objects between the holder and its widgets
// have names that no field can have.
class Drafting {
 public:
  explicit Drafting(const ContentFiles& files) : theme_(files), notes_(files, theme_), templates_(files) {}

  const TemplateIndex& Templates() const { return templates_; }

  std::string Make(const ClassInfo& holder, const std::string& name) {
    const std::string frame = notes_.FrameOf(holder);
    // Its button confirms, while that of a part says what it is for.
    const std::string words = frame == "Screen" ? "OK" : InWords(SimpleName(holder));
    Piece draft = Framed(holder, frame, name, words);
    draft.FillPaths();
    return draft.Write() + "\n";
  }

 private:
  // What stands for the fields of a class: widgets, components on its own object, or data.
  struct Filling {
    std::vector<Widget> Widgets;
    std::vector<std::string> Components;
    std::string Data;
  };
  // Whose fields are being filled, and what players call it.
  struct Owner {
    const ClassInfo* Class;
    std::string Words;
  };

  // A holder with its fields, in a part of the theme that has a place for "the rows".
  Piece Framed(const ClassInfo& holder, const std::string& frame, const std::string& name,
               const std::string& words) {
    Piece draft = theme_.Part(frame, name);
    draft.Replace("$words", words);
    Filling filling = Fill({&holder, words}, &draft);
    const auto isHidden = [](const Widget& widget) { return widget.Place == Place::Hidden; };
    const bool isEmpty = std::ranges::all_of(filling.Widgets, isHidden);
    const bool isBox = frame == "Screen" || frame == "Card";
    if (isEmpty && isBox) draft = theme_.Part("Nothing", name);
    draft.Components.insert(draft.Components.begin(),
                            Format(R"({"class": "{0}"{1}})", holder.Name, filling.Data));
    std::ranges::move(filling.Components, std::back_inserter(draft.Components));
    const bool isAiry = frame != "Card" && filling.Widgets.size() <= MostWidgets;
    std::vector<Piece>& rows = draft.Find("the rows")->Children;
    std::vector<Piece> made =
        InRows(std::move(filling.Widgets), isAiry ? Density::Airy : Density::Crowded, theme_);
    rows.insert(rows.begin(), std::move_iterator(made.begin()), std::move_iterator(made.end()));
    return draft;
  }

  // The frame is that of a holder: what it has already needs no widget. A record has none.
  Filling Fill(const Owner& owner, Piece* frame) {
    Filling filling;
    const std::vector<FieldInfo> fields = FieldsOf(*owner.Class);
    std::vector<std::optional<Widget>> widgets;
    inside_.push_back(owner);
    for (const FieldInfo& field : fields) {
      const auto hasIt = [&](Piece& child) { return child.Find(field.Name) != nullptr; };
      const bool isThere = frame && std::ranges::any_of(frame->Children, hasIt);
      widgets.push_back(isThere ? std::nullopt : WidgetFor(field, filling.Data));
    }
    inside_.pop_back();
    JoinParts(*owner.Class, fields, notes_, widgets);

    std::vector<Widget> records;  // at the end: a field would else find what belongs to a record before it
    for (std::size_t i = 0; i < fields.size(); ++i) {
      if (!widgets[i]) continue;
      Widget& widget = *widgets[i];
      if (widget.Place == Place::Root && frame) {
        std::ranges::move(widget.Tree.Components, std::back_inserter(filling.Components));
        filling.Data += Format(R"(, "{0}": "$path")", fields[i].Name);
        for (Piece& child : widget.Tree.Children) {
          filling.Widgets.push_back({Place::Hidden, 0, std::move(child)});
        }
        continue;
      }
      const FieldType& type = *fields[i].Type;
      const bool isRecord = type.Record() || (type.Item() && type.Item()->Record());
      (isRecord ? records : filling.Widgets).push_back(std::move(widget));
    }
    std::ranges::move(records, std::back_inserter(filling.Widgets));
    return filling;
  }

  std::string WordsFor(const std::string& name) const {
    const std::string words = InWords(name);
    return words.empty() ? inside_.back().Words : words;
  }

  // None where data stand for the field, or nothing can.
  std::optional<Widget> WidgetFor(const FieldInfo& field, std::string& data) {
    const std::string name(field.Name);
    const FieldType& type = *field.Type;
    const Notes notes = notes_.NotesFor(*inside_.back().Class, field);
    const std::string value = DataFor(type, notes);
    if (!value.empty()) data += Format(R"(, "{0}": {1})", name, value);
    // A record that is written may still lack references.
    if (type.Record()) return RecordOf(type, name, value.empty() ? &data : nullptr);
    if (!value.empty()) return {};
    return type.Item() ? ListOf(*type.Item(), name, notes) : ReferenceOf(type, name, notes);
  }

  // What is written, the template of a repeated row, or a library.
  std::string DataFor(const FieldType& type, const Notes& notes) const {
    for (const auto& [value, name] : notes) {
      if (!RefersToAnything(type) && (value.IsArray() || value.IsObject())) return value.Compact();
      if (!RefersToObject(type)) continue;
      if (value.IsObject() || theme_.Has(name)) return "";  // a widget
      if (name.ends_with(".prefab")) return '"' + name + '"';
      if (const ClassInfo* row = FindHolder(name)) return '"' + templates_.TemplateOf(*row) + '"';
    }
    const std::string asset = templates_.AssetOf(TargetOf(type));
    return asset.empty() ? "" : '"' + asset + '"';
  }

  std::optional<Widget> ReferenceOf(const FieldType& type, const std::string& name, const Notes& notes) {
    const ClassInfo* info = TargetOf(type);
    if (!RefersToObject(type) && !(info && info->IsA(typeid(Lumen::Component)))) return {};
    const std::string words = WordsFor(name);
    for (const auto& note : notes) {
      if (note.Value.IsObject()) return RowsOf(note.Value, name);
      // Screens name the common base of all animations, and mean one of them.
      const ClassInfo* animation = FindAnimation(note.Name);
      if (animation && info && animation->IsA(info->Type)) return theme_.WidgetFor(animation, name, words);
      if (auto widget = theme_.WidgetNamed(note.Name, info, name, words)) return widget;
    }
    if (auto widget = theme_.WidgetFor(info, name, words)) return widget;
    if (std::ranges::count(inside_, info, &Owner::Class) > 0) return {};  // a class may hold its own kind
    return Widget{Place::Row, 0, Framed(*info, "Card", name, words)};
  }

  // Rows that the template itself has, so many of each holder.
  Widget RowsOf(JsonValue holders, const std::string& name) {
    Widget list{Place::Row, 0, theme_.Part("List", name)};
    for (const auto& [holder, count] : holders.EachMember()) {
      const ClassInfo* info = FindHolder(holder);
      if (!info) throw ArgumentException(Format("There is no holder {0}", holder));
      for (std::int64_t i = 0; i < count.AsLong(); ++i) {
        const std::string item = Format("item {0}", list.Tree.Children.size());
        list.Tree.Children.push_back(Framed(*info, "Card", item, InWords(SimpleName(*info))));
      }
    }
    return list;
  }

  std::optional<Widget> ListOf(const FieldType& type, const std::string& name, const Notes& notes) {
    const auto counted = std::ranges::find_if(notes, [](const auto& note) { return note.Name.empty(); });
    const std::int64_t count = counted == notes.end() ? RowsOfAList : counted->Value.AsLong();
    const std::string one = name.ends_with('s') ? name.substr(0, name.size() - 1) : name;
    std::optional<Widget> list;
    for (std::int64_t i = 0; i < count; ++i) {
      auto item = type.Record() ? RecordOf(type, one, nullptr) : ReferenceOf(type, one, notes);
      if (!item) return {};
      if (!list) list = Widget{Place::Row, 0, theme_.Part(item->Abreast > 1 ? "Row" : "List", name)};
      item->Tree.Name = Format("item {0}", i);
      list->Tree.Children.push_back(std::move(item->Tree));
    }
    return list;
  }

  // Its data belong to those of the component that holds it.
  std::optional<Widget> RecordOf(const FieldType& type, const std::string& name, std::string* data) {
    Filling filling = Fill({type.Record(), WordsFor(name)}, nullptr);
    if (data && !filling.Data.empty()) *data += ", \"" + name + "\": {" + filling.Data.substr(2) + "}";
    if (filling.Widgets.empty()) return {};
    Widget group{Place::Row, 1, theme_.Part("List", name)};
    group.Tree.Children = InRows(std::move(filling.Widgets), Density::Crowded, theme_);
    return group;
  }

  Theme theme_;
  DraftNotes notes_;
  TemplateIndex templates_;
  std::vector<Owner> inside_;
};

}  // namespace

void AddDrafts(ContentFiles& files) {
  AddAnimationDrafts(files);
  Drafting drafting(files);
  for (const auto& [path, holder] : drafting.Templates().Missing()) {
    files.emplace(path, drafting.Make(*holder, BareName(path)));
  }
}

std::string DraftOf(std::string_view holder, const ContentFiles& files) {
  const ClassInfo* info = FindHolder(holder);
  if (!info) throw ArgumentException(Format("There is no holder {0}", holder));
  Drafting drafting(files);
  return drafting.Make(*info, BareName(drafting.Templates().TemplateOf(*info)));
}

}  // namespace Veltro
