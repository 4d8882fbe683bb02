/*
 * Turns Theme.json into trees of objects for templates and drafts. ThemeParts fills in the file's
 * values and builds a Piece from JSON by laying an object over its part, recursively. Theme reads
 * the widgets once, in file order, and then answers with copies that are fitted to a field's name,
 * words and class. Components stay text all the while, and ClassOf tells their class from the way
 * WriteComponent begins them. Unknown parts and places throw, while an unknown Lumen class is only
 * logged and its widget left out.
 */
#include "sandbox/content/Theme.h"

#include <algorithm>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Transform.h"
#include "sandbox/content/Holders.h"

namespace Veltro {
namespace {

constexpr std::string_view ThemeFile = "Theme.json";
constexpr int MostParts = 20;                           // one within the other
constexpr std::string_view AnyObject = "Lumen.Object";  // no component, but fields refer to it

// Compactly, and with its class first.
std::string WriteComponent(JsonValue component) {
  JsonWriter json;
  json.BeginObject().Key("class").Value(component["class"]);
  for (const auto& [name, value] : component.EachMember()) {
    if (name != "class") json.Key(name).Value(value);
  }
  return json.EndObject().Text();
}

// Reads only what begins as WriteComponent writes it: {"class":"A","x":1} gives A, and any other
// beginning, even one with a space in it, gives an empty name.
std::string_view ClassOf(std::string_view component) {
  constexpr std::string_view Before = R"({"class":")";
  if (!component.starts_with(Before)) return "";
  component.remove_prefix(Before.size());
  return component.substr(0, component.find('"'));
}

// Lays it over the component of its class, member by member, if the part has one. Those of the part come
// first.
void LayComponent(JsonValue component, std::vector<std::string>& components, std::size_t ofPart) {
  std::string own = WriteComponent(component);
  // Only the first ofPart components can be laid over. Those that the same object has added stay
  // apart, so it may add two of a class that its part lacks.
  const auto end = components.begin() + static_cast<std::ptrdiff_t>(ofPart);
  const auto under = std::ranges::find(components.begin(), end, ClassOf(own), ClassOf);
  if (under == end) {
    components.push_back(std::move(own));
    return;
  }
  const KeptJson part = KeptJson::Parse(*under);
  JsonWriter whole;
  whole.BeginObject();
  // The part's members keep their order, so the class stays first. Values are replaced whole:
  // {"class":"A","x":1,"y":2} with {"class":"A","y":3,"z":4} over it becomes
  // {"class":"A","x":1,"y":3,"z":4}.
  for (const auto& [name, value] : part->EachMember()) {
    whole.Key(name).Value(component.Find(name).value_or(value));
  }
  for (const auto& [name, value] : component.EachMember()) {
    if (!part->Has(name)) whole.Key(name).Value(value);
  }
  *under = whole.EndObject().Text();
}

// The root takes the given name only if it has none of its own; "$name" is replaced in the whole
// tree either way.
Piece Named(Piece piece, const std::string& name) {
  if (piece.Name.empty()) piece.Name = name;
  piece.Replace("$name", name);
  return piece;
}

Theme::Place PlaceOf(std::string_view name) {
  constexpr std::pair<std::string_view, Theme::Place> Places[] = {{"top", Theme::Place::Top},
                                                                  {"corner", Theme::Place::Corner},
                                                                  {"hidden", Theme::Place::Hidden},
                                                                  {"root", Theme::Place::Root}};
  const auto place = std::ranges::find(Places, name, &std::pair<std::string_view, Theme::Place>::first);
  if (place == std::end(Places)) throw Exception(Format("{0}: there is no place {1}", ThemeFile, name));
  return place->second;
}

}  // namespace

std::string InWords(std::string name) {
  constexpr std::string_view Endings[] = {"Properties", "Container", "Group",  "Button",     "Text",
                                          "Label",      "Image",     "Toggle", "InputField", "Dropdown",
                                          "Checkbox",   "Parent",    "View"};
  const auto endsSo = [&](std::string_view ending) { return name.ends_with(ending); };
  // Endings are taken off until none is left: CloseButtonText loses Text, then Button, and Close
  // remains. A name made of endings alone becomes empty.
  while (true) {
    const auto ending = std::ranges::find_if(Endings, endsSo);
    if (ending == std::end(Endings)) break;
    name.resize(name.size() - ending->size());
  }
  name.erase(0, name.find_first_not_of('_'));
  const auto isLarge = [&name](std::size_t at) {
    return at < name.size() && name[at] >= 'A' && name[at] <= 'Z';
  };
  const auto isSmall = [&name](std::size_t at) {
    return at < name.size() && name[at] >= 'a' && name[at] <= 'z';
  };
  std::string words;
  for (std::size_t i = 0; i < name.size(); ++i) {
    const std::string letter = name.substr(i, 1);
    // A capital begins a word when a small letter follows it or, from the third letter on,
    // precedes it. AcceptGDPRTerms becomes "Accept GDPR terms": G has a small letter before it, T
    // has one after it, and D, P and R have neither.
    const bool begins = i > 0 && isLarge(i) && (isSmall(i + 1) || (i > 1 && isSmall(i - 1)));
    if (begins) words += ' ';
    if (isLarge(i + 1)) {  // "iOS" and "GDPR" stay as they are
      words += letter;
    } else {
      words += begins ? ToLower(letter) : i == 0 ? ToUpper(letter) : letter;
    }
  }
  return words;
}

// ---- Pieces

std::string Piece::Write(const std::string& indent) const {
  const std::string next = ",\n" + indent + "  ";
  std::string text = "{\"name\": \"" + Name + "\"" + (Active ? "" : ", \"active\": false") + Others;
  if (!Components.empty()) text += ", \"components\": [\n" + indent + "  " + Join(Components, next) + "]";
  if (!Children.empty()) {
    std::vector<std::string> children;
    for (const Piece& child : Children) children.push_back(child.Write(indent + "  "));
    text += ", \"children\": [\n" + indent + "  " + Join(children, next) + "]";
  }
  return text + "}";
}

void Piece::Replace(std::string_view word, std::string_view by) {
  Name = Veltro::Replace(Name, word, by);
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

bool Piece::Become(const ClassInfo& wanted) {
  if (wanted.IsA(typeid(Lumen::Transform))) return true;
  for (std::string& component : Components) {
    const std::string name(ClassOf(component));
    const ClassInfo* info = Classes::Find(name);
    // A component suits if the wanted class is a kind of its class. The first that suits is
    // renamed and keeps its other members.
    if (!info || !wanted.IsA(info->Type)) continue;
    component = Veltro::Replace(component, "\"" + name + "\"", "\"" + wanted.Name + "\"");
    return true;
  }
  return false;
}

void Piece::FillPaths(const std::string& path) {
  for (std::string& component : Components) component = Veltro::Replace(component, "$path", path);
  // The root is "#" and its name is in no path: a child Panel is "#Panel", and Title within it
  // "#Panel/Title".
  for (Piece& child : Children) child.FillPaths(path == "#" ? path + child.Name : path + "/" + child.Name);
}

// ---- The parts

ThemeParts::ThemeParts(const ContentFiles& files) {
  const auto file = files.find(std::string(ThemeFile));
  if (file == files.end()) throw Exception(Format("There is no {0}", ThemeFile));
  // Parsed twice, because FillValues looks the values up in json_: the first parse serves that,
  // and the second keeps the file with them filled in.
  json_ = KeptJson::Parse(file->second);
  json_ = KeptJson::Parse(FillValues(file->second));
}

std::string ThemeParts::FillValues(std::string text) const {
  for (const auto& [name, value] : (*json_)["Values"].EachMember()) {
    // The quotes go too, so a value can be a number or an object: with Gap as 8, "spacing":"$Gap"
    // becomes "spacing":8. A mark inside a longer string stays.
    text = Replace(text, Format("\"${0}\"", name), value.Compact());
  }
  return text;
}

Piece ThemeParts::Read(JsonValue object, int depth) const {
  Piece piece;
  Lay(object, piece, depth);
  return piece;
}

void ThemeParts::Lay(JsonValue object, Piece& piece, int depth) const {
  if (const auto name = object.Find("part")) {
    const auto part = (*json_)["Parts"].Find(name->StringView());
    const auto fail = [&](std::string_view why) {
      throw Exception(Format(why, object.TextOf("name"), name->AsString()));
    };
    if (!part) fail("{0}: there is no part {1}");
    // LayChild passes the depth on as well, so a part that has itself among its children ends here
    // instead of recursing without end.
    if (depth == MostParts) fail("{0}: the part {1} holds itself");
    Lay(*part, piece, depth + 1);
  }
  // Counted after the part has been laid and before the object's own members, so that these lie
  // over what was there and not over each other.
  const std::size_t components = piece.Components.size();
  const std::size_t children = piece.Children.size();
  for (const auto& [key, value] : object.EachMember()) {
    if (key == "name") {
      piece.Name = value.AsString();
    } else if (key == "active") {
      piece.Active = value.AsBool();
    } else if (key == "components") {
      for (const JsonValue one : value.EachItem()) LayComponent(one, piece.Components, components);
    } else if (key == "children") {
      for (const JsonValue one : value.EachItem()) LayChild(one, piece.Children, children, depth);
    } else if (key != "part" && key != "copies") {
      piece.Others += Format(R"(, "{0}": {1})", key, value.Compact());
    }
  }
}

void ThemeParts::LayChild(JsonValue child, std::vector<Piece>& children, std::size_t ofPart,
                          int depth) const {
  const auto end = children.begin() + static_cast<std::ptrdiff_t>(ofPart);
  const auto under = std::ranges::find(children.begin(), end, child.TextOf("name"), &Piece::Name);
  // Here "copies" has no say: a child that lies over one of the part's changes just that one.
  if (under != end) return Lay(child, *under, depth);
  const auto copies = child.Find("copies");
  // The child is read once and inserted so many times; 0 copies leave it out.
  children.insert(children.end(), copies ? copies->AsUnsigned() : 1, Read(child, depth));
}

// ---- The theme

Theme::Theme(const ContentFiles& files) : ThemeParts(files) {
  for (const auto& [name, widget] : (*json_)["Widgets"].EachMember()) {
    // Other names without a class are kept, and can be found by name only.
    if (name.starts_with("Lumen.") && name != AnyObject && !Classes::Find(name)) {
      Lumen::EngineLog::Error(Format("{0}: there is no class {1}", ThemeFile, name));
    } else {
      widgets_.push_back(ReadWidget(name, widget));
    }
  }
}

Theme::Known Theme::ReadWidget(std::string_view name, JsonValue json) const {
  static const std::string Ignored = R"({"class":"Lumen.LayoutElement","Ignored":true})";
  Known known{std::string(name), Classes::Find(name), {}};
  Widget& widget = known.Widget;
  Piece own = Read(json);
  own.Others.clear();  // they say what the widget is
  if (const auto like = json.Find("like")) {
    // Only the widgets read so far are in widgets_, so "like" can't lead to a later one or to the
    // widget itself.
    const Known* other = Find(like->StringView());
    if (!other) {
      throw Exception(Format("{0}: {1}: there is no {2} above it", ThemeFile, name, like->StringView()));
    }
    widget = other->Widget;
    // Unlike with a part, a component of the same class replaces the inherited one whole, with no
    // member carried over.
    std::erase_if(widget.Tree.Components, [&](const std::string& component) {
      return std::ranges::find(own.Components, ClassOf(component), ClassOf) != own.Components.end();
    });
  }
  if (!own.Name.empty()) widget.Tree.Name = own.Name;
  std::ranges::move(own.Components, std::back_inserter(widget.Tree.Components));
  if (!own.Children.empty()) widget.Tree.Children = std::move(own.Children);
  if (const auto abreast = json.Find("abreast")) widget.Abreast = abreast->AsInt();
  if (const auto place = json.Find("place")) {
    widget.Place = PlaceOf(place->StringView());
    if (widget.Place == Place::Corner || widget.Place == Place::Hidden) {
      std::vector<std::string>& components = widget.Tree.Components;
      // Any other LayoutElement goes first, so that there is exactly one, and it says Ignored.
      std::erase_if(components, [](const auto& one) { return ClassOf(one) == ClassOf(Ignored); });
      components.push_back(Ignored);
    }
  }
  return known;
}

Piece Theme::Part(std::string_view part, const std::string& name) const {
  return Named(Read((*json_)["Parts"][part]), name);
}

const Theme::Known* Theme::Find(std::string_view widget) const {
  const auto found = std::ranges::find(widgets_, widget, &Known::Name);
  return found == widgets_.end() ? nullptr : &*found;
}

bool Theme::Has(std::string_view widget) const { return Find(widget); }

std::optional<Theme::Widget> Theme::WidgetNamed(std::string_view widget, const ClassInfo* info,
                                                const std::string& name, const std::string& words) const {
  const Known* known = Find(widget);
  if (!known) return {};
  Widget named = known->Widget;
  // The name must be filled in before Find can look for the object that bears it.
  named.Tree = Named(std::move(named.Tree), name);
  named.Tree.Replace("$words", words);
  if (info) {
    if (!named.Tree.Find(name)->Become(*info)) return {};
    named.Tree.Replace("$class", SimpleName(*info));
  }
  return named;
}

std::optional<Theme::Widget> Theme::WidgetFor(const ClassInfo* info, const std::string& name,
                                              const std::string& words) const {
  if (!info) return WidgetNamed(AnyObject, nullptr, name, words);
  const Known* nearest = nullptr;
  for (const Known& widget : widgets_) {
    // The most derived class wins wherever it stands in the file: with widgets for A and for B
    // derived from A, a field of C derived from B gets B's.
    if (widget.Class && info->IsA(widget.Class->Type) &&
        (!nearest || widget.Class->IsA(nearest->Class->Type))) {
      nearest = &widget;
    }
  }
  return nearest ? WidgetNamed(nearest->Name, info, name, words) : std::nullopt;
}

}  // namespace Veltro
