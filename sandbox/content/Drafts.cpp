#include <algorithm>
#include <optional>
#include <set>
#include <vector>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Json.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/device/EngineLog.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Theme.h"

namespace Veltro {
namespace {

constexpr std::string_view Notes = "Drafts.json";
constexpr std::int64_t RowsOfAList = 3;
constexpr std::size_t ItemsInACardsRow = 3;

// ---- Classes and their fields

const ClassInfo* FindBySimpleName(std::string_view name) {
  const auto all = Classes::All();
  const auto found = std::ranges::find(all, name, [](const ClassInfo* info) { return SimpleName(*info); });
  return found == all.end() ? nullptr : *found;
}

// Some rows that code repeats have a plain component instead.
bool IsHolder(const ClassInfo& info) {
  return info.Create && (info.IsA(typeid(PrefabBehaviour)) ||
                         (info.Name.starts_with("Prefabs.") && info.IsA(typeid(Lumen::Component))));
}

const ClassInfo* FindHolder(const std::string& name) {
  const ClassInfo* info = FindBySimpleName(name);
  return info && IsHolder(*info) ? info : nullptr;
}

const ClassInfo* FindAnimation(const std::string& name) {
  const ClassInfo* info = FindBySimpleName(name);
  return info && info->IsA(typeid(AnimationBehaviour)) ? info : nullptr;
}

// For an abstract component, the first one that derives from it.
const ClassInfo* Concrete(const ClassInfo* info) {
  if (!info || info->Create || !info->IsA(typeid(Lumen::Component))) return info;
  const auto all = Classes::All();
  const auto found =
      std::ranges::find_if(all, [&](const ClassInfo* one) { return one->Create && one->IsA(info->Type); });
  return found == all.end() ? nullptr : *found;
}

std::vector<FieldInfo> FieldsOf(const ClassInfo& info) {
  std::vector<FieldInfo> fields;
  info.EachField(nullptr, [&](const FieldInfo& field, void*) { fields.push_back(field); });
  return fields;
}

// The described class that a field refers to.
const ClassInfo* TargetOf(const FieldType& type) {
  return type.Target() ? Classes::Find(*type.Target()) : nullptr;
}

bool RefersToObject(const FieldType& type) {
  return type.Target() && *type.Target() == typeid(Lumen::Object);
}

bool IsA(const FieldInfo& field, const std::type_info& type) {
  const ClassInfo* info = TargetOf(*field.Type);
  return info && info->IsA(type);
}

// "YesText" is what "YesButton" says, unless there is a "YesButtonText". A plain "Label" is what a plain
// "Button" says.
const FieldInfo* InscriptionOf(const FieldInfo& button, const std::vector<FieldInfo>& fields) {
  const std::string name(button.Name);
  if (!name.ends_with("Button") || !IsA(button, typeid(Lumen::Button))) return nullptr;
  for (const std::string& text :
       {name + "Text", Replace(name, "Button", "Text"), Replace(name, "Button", "Label")}) {
    const auto found = std::ranges::find(fields, text, &FieldInfo::Name);
    if (found != fields.end() && IsA(*found, typeid(Lumen::Label))) return &*found;
  }
  return nullptr;
}

// ---- Animations

// What the clip of a state reports at its end: that it is complete, where there is such a state.
std::string ReportFor(std::size_t state, const std::vector<std::string>& states) {
  const std::string complete = states[state] + "Complete";
  if (std::ranges::find(states, complete) != states.end()) return complete;
  for (std::size_t i = 1; i < states.size(); ++i) {
    const std::string& next = states[(state + i) % states.size()];
    for (const std::string_view ending : {"Complete", "Completed", "Ended"}) {
      if (next.ends_with(ending)) return next;
    }
  }
  return states[state];
}

std::vector<std::string> StatesOf(const ClassInfo& animation) {
  std::vector<std::string> states;
  void* none = nullptr;
  const MethodInfo* report = animation.FindMethod("AnimationComplete", none);
  for (std::int32_t state = 0; report; ++state) {
    const std::string name = report->Parameter->Text(&state);
    if (name.empty()) break;
    states.push_back(name);
  }
  return states;
}

// A clip for each state, started by the trigger of that name.
std::string MakeGraph(const ClassInfo& animation) {
  constexpr double Length = .3;
  JsonWriter json(JsonWriter::Style::Spaced);
  const std::vector<std::string> states = StatesOf(animation);
  json.BeginObject().Key("class").Value("Lumen.AnimationGraph").Key("States").BeginArray();
  json.BeginObject().Key("Name").Value("Idle").EndObject();
  for (std::size_t i = 0; i < states.size(); ++i) {
    json.BeginObject().Key("Name").Value(states[i]).Key("Clip").BeginObject().Key("Length").Value(Length);
    json.Key("Calls").BeginArray().BeginObject().Key("Time").Value(Length);
    json.Key("Method").Value("AnimationComplete").Key("Argument").Value(ReportFor(i, states));
    json.EndObject().EndArray().EndObject().EndObject();
  }
  json.EndArray().Key("Changes").BeginArray();
  for (const std::string& state : states) {
    json.BeginObject().Key("To").Value(state).Key("Trigger").Value(state).EndObject();
  }
  json.EndArray().EndObject();
  return json.Text();
}

// ---- Drafts

std::string BareName(std::string_view path) {
  path = path.substr(path.rfind('/') + 1);
  return std::string(path.substr(0, path.rfind('.')));
}

class Drafts {
 public:
  explicit Drafts(const ContentFiles& files) : theme_(files) {
    std::map<std::string, std::string> asked;  // templates, by who wants them
    for (const auto& [path, contents] : files) {
      if (path.ends_with(".prefab") || path.ends_with(".asset") || path == Notes) {
        Read(path, KeptJson::Parse(contents), asked);
      }
    }
    for (const auto& [path, asking] : asked) {
      if (files.contains(path)) continue;
      const std::string name = BareName(path);
      const std::string holder = name.substr(name.rfind('_') + 1) + "Properties";
      if (const ClassInfo* info = FindHolder(holder)) {
        missing_.emplace(path, info);
        templates_.emplace(info, path);
      } else {
        Lumen::EngineLog::Error(Format("{0}: there is neither {1} nor a holder {2}", asking, path, holder));
      }
    }
    for (const ClassInfo* info : Classes::All()) {
      if (!IsHolder(*info) || info->Type == typeid(PrefabBehaviour)) continue;
      const std::string path =
          "Assets/AppAssets/Drafts/" + Replace(SimpleName(*info), "Properties", ".prefab");
      if (templates_.emplace(info, path).second) missing_.emplace(path, info);
      for (const FieldInfo& field : FieldsOf(*info)) {
        if (const ClassInfo* row = RowFor(field, NoteFor(*info, field))) rows_.insert(row);
      }
    }
  }

  // Holders by the path at which their template is missing.
  const std::map<std::string, const ClassInfo*>& Missing() const { return missing_; }

  // The objects between the holder and its widgets have names that no field can have.
  std::string Make(const ClassInfo& holder, const std::string& name) {
    card_ = rows_.contains(&holder) || holder.Name.starts_with("Prefabs.Components");
    Filling filling = Fill(holder);
    if (card_) filling.Rows = SideBySide(std::move(filling.Rows));
    Piece draft = theme_.Part(card_ ? "Card" : "Screen", name);
    draft.Components.insert(draft.Components.begin(),
                            Format(R"({"class": "{0}"{1}})", holder.Name, filling.Data));
    std::ranges::move(filling.Root, std::back_inserter(draft.Components));
    auto& rows = draft.Find("the rows")->Children;
    std::ranges::move(filling.Rows, std::back_inserter(rows));
    std::ranges::move(filling.Unseen, std::back_inserter(draft.Children));
    draft.FillPaths();
    return draft.Write() + "\n";
  }

 private:
  // What stands for the fields of a class: objects that are named like them, components on its own object, or
  // data.
  struct Filling {
    std::vector<Piece> Rows;
    std::vector<Piece> Unseen;
    std::vector<std::string> Root;
    std::string Data;
  };

  void Read(const std::string& path, const KeptJson& json, std::map<std::string, std::string>& asked) {
    FindTemplates(*json, path, asked);
    if (path == Notes) {
      if (const auto fields = json->Find("Fields")) ReadNotes(json.Keep(*fields));
    } else if (path.ends_with(".asset")) {
      const auto name = json->Find("class");
      if (const ClassInfo* info = name ? Classes::Find(name->AsString()) : nullptr)
        assets_.emplace(info, path);
    } else if (const auto components = json->Find("components")) {
      for (const JsonValue component : components->EachItem()) {
        if (const ClassInfo* info = Classes::Find(component["class"].AsString()))
          templates_.emplace(info, path);
      }
    }
  }

  // In whatever field a path stands.
  static void FindTemplates(JsonValue json, const std::string& path,
                            std::map<std::string, std::string>& asked) {
    if (json.IsString() && json.StringView().ends_with(".prefab")) asked.emplace(json.AsString(), path);
    if (!json.IsArray() && !json.IsObject()) return;
    for (const JsonValue item : json.EachItem()) FindTemplates(item, path, asked);
  }

  void ReadNotes(KeptJson notes) {
    for (const auto& [name, note] : notes->EachMember()) {
      const std::size_t dot = name.find('.');
      const ClassInfo* info = FindBySimpleName(name.substr(0, dot));
      if (!info || !info->FindField(name.substr(dot + 1))) {
        Lumen::EngineLog::Error(Format("{0}: {1}: there is no such field", Notes, name));
      } else if (note.IsString() && !note.StringView().ends_with(".prefab") && !FindHolder(note.AsString()) &&
                 !FindAnimation(note.AsString())) {
        Lumen::EngineLog::Error(
            Format("{0}: {1}: there is no holder or animation {2}", Notes, name, note.AsString()));
      }
    }
    notes_ = std::move(notes);
  }

  // Under the class itself, or a base.
  std::optional<JsonValue> NoteFor(const ClassInfo& owner, const FieldInfo& field) const {
    std::optional<JsonValue> note;
    owner.EachPart(nullptr, [&](const ClassInfo& part, void*) {
      if (const auto own = notes_->Find(SimpleName(part) + "." + std::string(field.Name))) note = own;
    });
    return note;
  }

  Filling Fill(const ClassInfo& owner) {
    Filling filling;
    std::vector<Piece> groups;  // at the end: a field would else find what belongs to a group before it
    inside_.push_back(&owner);
    const std::vector<FieldInfo> fields = FieldsOf(owner);
    for (const FieldInfo& field : fields) {
      const auto inscribes = [&](const FieldInfo& other) { return InscriptionOf(other, fields) == &field; };
      if (std::ranges::any_of(fields, inscribes)) continue;
      const std::string name(field.Name);
      const auto note = NoteFor(owner, field);
      if (AddData(field, note, filling.Data)) continue;
      auto widget = theme_.WidgetFor(ComponentFor(owner, field, note), name);
      if (widget && widget->Where == Theme::Place::Root && inside_.size() == 1) {
        std::ranges::move(widget->Tree.Components, std::back_inserter(filling.Root));
        std::ranges::move(widget->Tree.Children, std::back_inserter(filling.Unseen));
        filling.Data += Format(R"(, "{0}": "#")", name);
        continue;
      }
      if (widget && widget->Where != Theme::Place::Row) {
        filling.Unseen.push_back(std::move(widget->Tree));
        continue;
      }
      std::optional<Piece> piece =
          widget ? std::move(widget->Tree) : MakePiece(name, *field.Type, note, filling.Data);
      if (!piece) continue;
      if (IsA(field, typeid(Lumen::Button)))
        piece->Children.push_back(Inscribe(field, InscriptionOf(field, fields)));
      auto& rows = widget || piece->Children.empty() ? filling.Rows : groups;
      const bool saysItsName = card_ || (!widget && piece->Find("the heading"));
      rows.push_back(saysItsName ? std::move(*piece) : RowOf(std::move(*piece)));
    }
    inside_.pop_back();
    std::ranges::move(groups, std::back_inserter(filling.Rows));
    return filling;
  }

  // Tells whether the field needs no object then.
  bool AddData(const FieldInfo& field, const std::optional<JsonValue>& note, std::string& data) const {
    const bool isWritten = note && (note->IsArray() || note->IsObject());
    const std::string path = isWritten ? "" : FileFor(field, note);
    if (isWritten) data += Format(R"(, "{0}": {1})", field.Name, note->Compact());
    if (!path.empty()) data += Format(R"(, "{0}": "{1}")", field.Name, path);
    return !path.empty() || (isWritten && note->IsArray());  // a written record may lack references
  }

  // A button that has no text of its own says its name.
  Piece Inscribe(const FieldInfo& button, const FieldInfo* text) const {
    Piece inscription = theme_.Part("Inscription", std::string(text ? text->Name : button.Name));
    if (text) inscription.Replace("Lumen.Label", TargetOf(*text->Type)->Name);
    if (!text) inscription.Name = "the inscription";
    return inscription;
  }

  Piece RowOf(Piece piece) const {
    Piece row = theme_.Part("Row", piece.Name);
    row.Name += " row";
    row.Children.push_back(std::move(piece));
    return row;
  }

  std::vector<Piece> SideBySide(std::vector<Piece> pieces) const {
    std::vector<Piece> rows;
    for (Piece& piece : pieces) {
      if (rows.empty() || rows.back().Children.size() == ItemsInACardsRow)
        rows.push_back(theme_.Part("CardRow", Format("row {0}", rows.size())));
      rows.back().Children.push_back(std::move(piece));
    }
    return rows;
  }

  // The holder whose template the field's object is a copy of.
  static const ClassInfo* RowFor(const FieldInfo& field, const std::optional<JsonValue>& note) {
    if (!RefersToObject(*field.Type)) return nullptr;
    return FindHolder(note ? note->AsString() : Replace(std::string(field.Name), "Prefab", "Properties"));
  }

  // The template of a repeated row, or a library.
  std::string FileFor(const FieldInfo& field, const std::optional<JsonValue>& note) const {
    if (note && note->IsString() && note->StringView().ends_with(".prefab")) return note->AsString();
    if (const ClassInfo* row = RowFor(field, note)) return templates_.at(row);
    const auto asset = assets_.find(TargetOf(*field.Type));
    return RefersToObject(*field.Type) || asset == assets_.end() ? "" : asset->second;
  }

  // Screens name the common base of all animations, and mean one of them.
  static const ClassInfo* ComponentFor(const ClassInfo& owner, const FieldInfo& field,
                                       const std::optional<JsonValue>& note) {
    const ClassInfo* component = Concrete(TargetOf(*field.Type));
    if (!component || component->Type != typeid(AnimationBehaviour)) return component;
    for (const std::string& name : {note ? note->AsString() : "", std::string(field.Name),
                                    Replace(SimpleName(owner), "Properties", "Animation")}) {
      if (const ClassInfo* animation = FindAnimation(name)) return animation;
    }
    return component;
  }

  // The data of a record belong to those of the component that holds it.
  std::optional<Piece> MakePiece(const std::string& name, const FieldType& type,
                                 const std::optional<JsonValue>& note, std::string& data) {
    if (const FieldType* item = type.Item()) {
      Piece list = theme_.Part("List", name);
      const std::int64_t count = note ? note->AsLong() : RowsOfAList;
      std::string ignored;
      for (std::int64_t i = 0; i < count; ++i) {
        const std::string number = Format("item {0}", i);
        auto widget = theme_.WidgetFor(Concrete(TargetOf(*item)), number);
        auto row = widget ? std::move(widget->Tree) : MakePiece(number, *item, {}, ignored);
        if (row) list.Children.push_back(std::move(*row));
      }
      return list.Children.empty() ? std::nullopt : std::optional(std::move(list));
    }
    if (RefersToObject(type)) return theme_.Part("List", name);
    const ClassInfo* component = Concrete(TargetOf(type));
    const ClassInfo* info = component ? component : type.Record();
    if (!info || (!type.Record() && !info->IsA(typeid(Lumen::Component)))) return {};
    if (std::ranges::count(inside_, info) > 0) return {};
    Filling filling = Fill(*info);
    if (!component && filling.Rows.empty()) return {};
    Piece group = theme_.Part("Group", name);
    if (component) group.Components.push_back(Format(R"({"class": "{0}"{1}})", info->Name, filling.Data));
    if (!component && !filling.Data.empty() && !note)
      data += ", \"" + name + "\": {" + filling.Data.substr(2) + "}";
    std::ranges::move(filling.Rows, std::back_inserter(group.Children));
    std::ranges::move(filling.Unseen, std::back_inserter(group.Children));
    return group;
  }

  Theme theme_;
  std::map<const ClassInfo*, std::string> templates_;  // where the template of a holder lies
  std::map<std::string, const ClassInfo*> missing_;
  std::map<const ClassInfo*, std::string> assets_;  // the first of each class
  std::set<const ClassInfo*> rows_;                 // holders that lists repeat
  KeptJson notes_;
  std::vector<const ClassInfo*> inside_;  // whose fields are being filled: a class may hold its own kind
  bool card_ = false;                     // the draft is a part of other screens
};

}  // namespace

void AddDrafts(ContentFiles& files) {
  for (const ClassInfo* info : Classes::All()) {
    if (!info->IsA(typeid(AnimationBehaviour))) continue;
    const std::string path = Format("Assets/AppAssets/Animations/{0}.asset", SimpleName(*info));
    if (!files.contains(path)) files.emplace(path, MakeGraph(*info));
  }
  Drafts drafts(files);
  for (const auto& [path, holder] : drafts.Missing())
    files.emplace(path, drafts.Make(*holder, BareName(path)));
}

std::string DraftOf(std::string_view holder, const ContentFiles& files) {
  const ClassInfo* info = FindHolder(std::string(holder));
  if (!info) throw ArgumentException(Format("There is no holder {0}", holder));
  return Drafts(files).Make(*info, Replace(SimpleName(*info), "Properties", ""));
}

}  // namespace Veltro
