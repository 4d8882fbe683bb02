#include "sandbox/content/Theme.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

constexpr std::string_view File = "Theme.json";

Piece Named(Piece piece, const std::string& name) {
  piece.Name = name;
  piece.Replace("$name", name);
  piece.Replace("$words", InWords(name));
  return piece;
}

}  // namespace

std::string SimpleName(const ClassInfo& info) { return info.Name.substr(info.Name.rfind('.') + 1); }

std::string InWords(std::string name) {
  for (const std::string_view ending : {"Properties", "Text", "Label", "Button"}) {
    if (name.size() > ending.size() && name.ends_with(ending)) name.resize(name.size() - ending.size());
  }
  std::string words;
  for (const char letter : name) {
    const bool begins = letter >= 'A' && letter <= 'Z' && !words.empty();
    if (begins) words += ' ';
    words += begins ? static_cast<char>(letter - 'A' + 'a') : letter;
  }
  return words;
}

// ---- Pieces

Piece Piece::Read(JsonValue json) {
  Piece piece;
  if (const auto name = json.Find("name")) piece.Name = name->AsString();
  if (const auto components = json.Find("components")) {
    for (const JsonValue component : components->EachItem()) piece.Components.push_back(component.Compact());
  }
  if (const auto children = json.Find("children")) {
    for (const JsonValue child : children->EachItem()) piece.Children.push_back(Read(child));
  }
  return piece;
}

std::string Piece::Write(const std::string& indent) const {
  const std::string next = ",\n" + indent + "  ";
  std::string text = "{\"name\": \"" + Name + "\"";
  if (!Components.empty()) text += ", \"components\": [\n" + indent + "  " + Join(Components, next) + "]";
  if (!Children.empty()) {
    std::vector<std::string> children;
    for (const Piece& child : Children) children.push_back(child.Write(indent + "  "));
    text += ", \"children\": [\n" + indent + "  " + Join(children, next) + "]";
  }
  return text + "}";
}

void Piece::Replace(std::string_view word, std::string_view by) {
  for (std::string& component : Components) component = Veltro::Replace(component, word, by);
  for (Piece& child : Children) child.Replace(word, by);
}

Piece* Piece::Find(std::string_view name) {
  if (Name == name) return this;
  for (Piece& child : Children) {
    if (Piece* found = child.Find(name)) return found;
  }
  return nullptr;
}

void Piece::FillPaths(const std::string& path) {
  for (std::string& component : Components) component = Veltro::Replace(component, "$path", path);
  for (Piece& child : Children) child.FillPaths(path == "#" ? path + child.Name : path + "/" + child.Name);
}

// ---- The theme

Theme::Theme(const ContentFiles& files) {
  const auto file = files.find(std::string(File));
  if (file == files.end()) throw Exception(Format("There is no {0}", File));
  std::string text = file->second;
  const KeptJson values = KeptJson::Parse(text);
  for (const auto& [name, value] : (*values)["Values"].EachMember()) {
    text = Replace(text, Format("\"${0}\"", name), value.Compact());
  }
  json_ = KeptJson::Parse(text);
  for (const auto& [name, tree] : (*json_)["Widgets"].EachMember()) {
    const ClassInfo* info = Classes::Find(name);
    if (!info) {
      Lumen::EngineLog::Error(Format("{0}: there is no class {1}", File, name));
      continue;
    }
    const auto place = tree.Find("place");
    const Place where = !place ? Place::Row : place->AsString() == "root" ? Place::Root : Place::Unseen;
    widgets_.push_back({info, where, Piece::Read(tree)});
  }
}

Piece Theme::Part(std::string_view part, const std::string& name) const {
  return Named(Piece::Read((*json_)["Parts"][part]), name);
}

std::optional<Theme::Widget> Theme::WidgetFor(const ClassInfo* info, const std::string& name) const {
  const Widget* nearest = nullptr;
  for (const Widget& widget : widgets_) {
    if (info && info->IsA(widget.Class->Type) && (!nearest || widget.Class->IsA(nearest->Class->Type))) {
      nearest = &widget;
    }
  }
  if (!nearest) return {};
  Widget widget{nearest->Class, nearest->Where, Named(nearest->Tree, name)};
  widget.Tree.Replace(Format("\"{0}\"", nearest->Class->Name), Format("\"{0}\"", info->Name));
  widget.Tree.Replace("$class", SimpleName(*info));
  return widget;
}

}  // namespace Veltro
