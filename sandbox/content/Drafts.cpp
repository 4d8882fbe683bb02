#include <algorithm>
#include <optional>
#include <vector>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Json.h"
#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/device/EngineLog.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/RawImage.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Selectable.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

// ---- How drafts look. Components are written without their braces.

std::string Box(std::string_view color) {
  return Format(
      R"("class": "Lumen.Image", "Sprite": "Assets/AppAssets/Embedded/Textures/Box.png", "Color": "{0}")",
      color);
}

const std::string Shade = R"("class": "Lumen.Image", "Color": "#0B0716D0")";
const std::string Panel = Box("#22163D");
const std::string Group = Box("#302152");
const std::string PanelPlace =
    R"("class": "Lumen.RectTransform", "AnchorMin": [0.2, 0.08], "AnchorMax": [0.8, 0.92])";
const std::string HeightAsRow = R"("class": "Lumen.LayoutElement", "PreferredHeight": 480)";

const std::string Column = R"("class": "Lumen.ColumnLayout", "Spacing": 12)";
const std::string PaddedColumn = Column + R"(, "Insets": {"Left": 24, "Right": 24, "Top": 20, "Bottom": 20})";
const std::string Row = R"("class": "Lumen.RowLayout", "Spacing": 24)";

constexpr std::string_view Title = R"("class": "Lumen.Label", "Size": 28, "Color": "#8F82B0", "Text": "{0}")";
constexpr std::string_view Caption =
    R"("class": "Lumen.Label", "Size": 18, "Color": "#8F82B0", "Alignment": "MiddleLeft", "Text": "{0}")";
const std::string CaptionSize =
    R"("class": "Lumen.LayoutElement", "MinimumWidth": 280, "PreferredWidth": 280)";
constexpr std::string_view Inscription = R"("class": "{0}", "Size": 28, "Color": "#3A1A08")";

constexpr std::int64_t RowsOfAList = 3;

// What stands for a field that refers to such a component.
struct Control {
  std::type_index Class;  // or one that derives from it
  std::string Fields;
  std::string Beside;  // another component that it needs
  int Height;
};
const Control Controls[] = {
    {typeid(Lumen::Label), R"(, "Size": 30, "Color": "#FFF4DC", "Alignment": "MiddleLeft")", "", 44},
    {typeid(Lumen::Selectable), "", Box("#F0B93A"), 64},
    {typeid(Lumen::Image), R"(, "Color": "#7A56C8", "Kind": "Filled")", "", 28},
    {typeid(Lumen::RawImage), R"(, "Color": "#7A56C8")", "", 120},
    {typeid(Lumen::Layout), R"(, "Spacing": 12)", "", 0},
    {typeid(Lumen::CanvasGroup), "", Column, 0},
};

// ---- Objects as text

struct Piece {
  std::string Name;
  std::vector<std::string> Components;
  std::vector<Piece> Children;
};

std::string Write(const Piece& piece, const std::string& indent = "") {
  const std::string next = ",\n" + indent + "  ";
  std::string text = "{\"name\": \"" + piece.Name + "\"";
  if (!piece.Components.empty()) {
    text += ", \"components\": [\n" + indent + "  {" + Join(piece.Components, "}" + next + "{") + "}]";
  }
  if (!piece.Children.empty()) {
    std::vector<std::string> children;
    for (const Piece& child : piece.Children) children.push_back(Write(child, indent + "  "));
    text += ", \"children\": [\n" + indent + "  " + Join(children, next) + "]";
  }
  return text + "}";
}

// ---- Classes and their fields

std::string SimpleName(const ClassInfo& info) { return info.Name.substr(info.Name.rfind('.') + 1); }

const ClassInfo* FindBySimpleName(std::string_view name) {
  const auto all = Classes::All();
  const auto found = std::ranges::find(all, name, [](const ClassInfo* info) { return SimpleName(*info); });
  return found == all.end() ? nullptr : *found;
}

bool IsHolder(const ClassInfo& info) { return info.Create && info.IsA(typeid(PrefabBehaviour)); }

const ClassInfo* FindHolder(const std::string& name) {
  const ClassInfo* info = FindBySimpleName(name);
  return info && IsHolder(*info) ? info : nullptr;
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

// "YesText" is what "YesButton" says.
bool Inscribes(const FieldInfo& text, const FieldInfo& button) {
  const std::string name(button.Name);
  if (!name.ends_with("Button")) return false;
  if (text.Name != name + "Text" && text.Name != Replace(name, "Button", "Text")) return false;
  const ClassInfo* info = TargetOf(*text.Type);
  return info && info->IsA(typeid(Lumen::Label));
}

// ---- Drafts

constexpr std::string_view Notes = "Drafts.json";

std::string BareName(std::string_view path) {
  path = path.substr(path.rfind('/') + 1);
  return std::string(path.substr(0, path.rfind('.')));
}

class Drafts {
 public:
  explicit Drafts(const ContentFiles& files) {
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
      if (!IsHolder(*info) || info->Type == typeid(PrefabBehaviour) || templates_.contains(info)) continue;
      const std::string path =
          "Assets/AppAssets/Drafts/" + Replace(SimpleName(*info), "Properties", ".prefab");
      missing_.emplace(path, info);
      templates_.emplace(info, path);
    }
  }

  // Holders by the path at which their template is missing.
  const std::map<std::string, const ClassInfo*>& Missing() const { return missing_; }

  // The objects between the holder and its widgets have names that no field can have.
  std::string Make(const ClassInfo& holder, const std::string& name) {
    Filling filling = Fill(holder);
    filling.Rows.insert(filling.Rows.begin(), {"the title", {Format(Title, name)}, {}});
    Piece rows{"the rows",
               {R"("class": "Lumen.RectTransform", "AnchorMin": [0, 1], "Pivot": [0.5, 1])", PaddedColumn,
                R"("class": "Lumen.ContentFitter", "Width": false)"},
               std::move(filling.Rows)};
    Piece panel{"the panel", {PanelPlace, Panel, R"("class": "Lumen.ClipRect")"}, {std::move(rows)}};
    return Write({name,
                  {Format(R"("class": "{0}")", holder.Name) + filling.Data, Shade,
                   R"("class": "Lumen.ScrollView", "Horizontal": false, )"
                   R"("Viewport": "#the panel", "Content": "#the panel/the rows")",
                   HeightAsRow},
                  {std::move(panel)}}) +
           "\n";
  }

 private:
  // What stands for the fields of a class: objects that are named like them, or its component's own data.
  struct Filling {
    std::vector<Piece> Rows;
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
      } else if (note.IsString() && !FindHolder(note.AsString())) {
        Lumen::EngineLog::Error(Format("{0}: {1}: there is no holder {2}", Notes, name, note.AsString()));
      }
    }
    notes_ = std::move(notes);
  }

  Filling Fill(const ClassInfo& owner) {
    Filling filling;
    std::vector<Piece> groups;  // at the end: a field would else find what belongs to a group before it
    inside_.push_back(&owner);
    const std::vector<FieldInfo> fields = FieldsOf(owner);
    for (const FieldInfo& field : fields) {
      const auto inscribes = [&](const FieldInfo& other) { return Inscribes(field, other); };
      if (std::ranges::any_of(fields, inscribes)) continue;
      const std::string name(field.Name);
      const auto note = notes_->Find(SimpleName(owner) + "." + name);
      if (const std::string path = FileFor(field, note); !path.empty()) {
        filling.Data += Format(R"(, "{0}": "{1}")", name, path);
        continue;
      }
      std::optional<Piece> piece = MakePiece(name, *field.Type, note);
      if (!piece) continue;
      auto& rows = piece->Children.empty() ? filling.Rows : groups;
      for (const FieldInfo& text : fields) {
        if (!Inscribes(text, field)) continue;
        piece->Children.push_back(
            {std::string(text.Name), {Format(Inscription, TargetOf(*text.Type)->Name)}, {}});
      }
      rows.push_back({name + " row",
                      {Row},
                      {{"the caption", {Format(Caption, name), CaptionSize}, {}}, std::move(*piece)}});
    }
    inside_.pop_back();
    std::ranges::move(groups, std::back_inserter(filling.Rows));
    return filling;
  }

  // The template of a repeated row, or a library.
  std::string FileFor(const FieldInfo& field, const std::optional<JsonValue>& note) const {
    if (!RefersToObject(*field.Type)) {
      const auto asset = assets_.find(TargetOf(*field.Type));
      return asset == assets_.end() ? "" : asset->second;
    }
    const std::string named = Replace(std::string(field.Name), "Prefab", "Properties");
    const ClassInfo* row = FindHolder(note ? note->AsString() : named);
    return row ? templates_.at(row) : "";
  }

  std::optional<Piece> MakePiece(const std::string& name, const FieldType& type,
                                 const std::optional<JsonValue>& note) {
    if (const FieldType* item = type.Item()) {
      Piece list{name, {Column, SizeOf(0)}, {}};
      for (std::int64_t i = note ? note->AsLong() : RowsOfAList; i > 0; --i) {
        if (auto row = MakePiece("item", *item, {})) list.Children.push_back(std::move(*row));
      }
      return list.Children.empty() ? std::nullopt : std::optional(std::move(list));
    }
    const ClassInfo* component = Concrete(TargetOf(type));
    if (RefersToObject(type) || (component && component->IsA(typeid(Lumen::Transform)))) {
      return Piece{name, {Column, SizeOf(0)}, {}};
    }
    const ClassInfo* info = component ? component : type.Record();
    if (!info || info->IsA(typeid(Lumen::Asset)) || std::ranges::count(inside_, info) > 0) return {};

    const std::string itself = Format(R"("class": "{0}")", info->Name);
    for (const Control& control : Controls) {
      if (!info->IsA(control.Class)) continue;
      Piece piece{name, {SizeOf(control.Height), itself + control.Fields}, {}};
      if (!control.Beside.empty()) piece.Components.insert(piece.Components.begin(), control.Beside);
      return piece;
    }
    Filling filling = Fill(*info);
    Piece group{name, {Group, PaddedColumn, SizeOf(0)}, std::move(filling.Rows)};
    if (component) group.Components.push_back(itself + filling.Data);
    return group;
  }

  static std::string SizeOf(int height) {
    return Format(R"("class": "Lumen.LayoutElement", "FlexibleWidth": 1, "MinimumHeight": {0})", height);
  }

  std::map<const ClassInfo*, std::string> templates_;  // where the template of a holder lies
  std::map<std::string, const ClassInfo*> missing_;
  std::map<const ClassInfo*, std::string> assets_;  // the first of each class
  KeptJson notes_;
  std::vector<const ClassInfo*> inside_;  // whose fields are being filled: a class may hold its own kind
};

}  // namespace

void AddDrafts(ContentFiles& files) {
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
