/*
 * Warns of lines in SVG pictures that would vanish. By the SVG standard, a gradient without
 * gradientUnits="userSpaceOnUse" is measured by the bounding box of what it paints, and it paints
 * nothing where that box has no width or no height, as with a level line. Lines reads a picture
 * once and notes level lines and such gradients. Lost compares the two afterwards, since a
 * gradient may stand below the line that uses it.
 */
#include <expat.h>

#include <cctype>
#include <charconv>
#include <memory>
#include <set>
#include <vector>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

// Whether a path lies on one horizontal or vertical line. Curves are taken for what they look like.
bool LiesOnALevel(std::string_view path) {
  // The coordinates that the path touches. "M3 10L40 10" gives 3 and 40 across but only 10 down,
  // so it is level. A single point has one of each and an empty path has none, and both are
  // refused.
  std::set<double> places[2];  // across and down
  double at[2] = {};
  char command = 0;
  int axis = 0;
  while (true) {
    // from_chars takes no leading plus, so that is skipped like a separator. min turns npos into
    // the whole length when only separators are left.
    path.remove_prefix(std::min(path.find_first_not_of(" ,+\t\r\n"), path.size()));
    if (path.empty()) break;
    if (std::isalpha(static_cast<unsigned char>(path.front()))) {
      command = path.front();
      axis = std::toupper(command) == 'V';
      path.remove_prefix(1);
      if (std::string_view("MLHVZ").find(static_cast<char>(std::toupper(command))) == path.npos) return false;
      continue;
    }
    double value = 0;
    const auto [end, error] = std::from_chars(path.begin(), path.end(), value);
    if (error != std::errc()) return false;
    path.remove_prefix(static_cast<std::size_t>(end - path.begin()));
    at[axis] = std::islower(command) ? at[axis] + value : value;
    const bool isPair = std::toupper(command) == 'M' || std::toupper(command) == 'L';
    if (isPair) axis = 1 - axis;
    if (isPair && axis == 1) continue;  // the other half follows
    for (int i = 0; i < 2; ++i) places[i].insert(at[i]);
  }
  return (places[0].size() == 1) != (places[1].size() == 1);
}

// The level lines of a picture, and the gradients that they are drawn with.
class Lines {
 public:
  explicit Lines(const std::string& svg) {
    const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate(nullptr),
                                                                              &XML_ParserFree);
    XML_SetUserData(parser.get(), this);
    XML_SetElementHandler(
        parser.get(),
        [](void* self, const XML_Char* name, const XML_Char** attributes) {
          static_cast<Lines*>(self)->Begin(name, attributes);
        },
        [](void* self, const XML_Char*) { static_cast<Lines*>(self)->strokes_.pop_back(); });
    XML_Parse(parser.get(), svg.data(), static_cast<int>(svg.size()),
              XML_TRUE);  // who draws it tells mistakes
  }

  // Of lines that can't be seen.
  std::vector<std::string> Lost() const {
    std::vector<std::string> lost;
    for (const auto& [path, gradient] : level_) {
      if (stretched_.contains(gradient)) lost.push_back(path);
    }
    return lost;
  }

 private:
  // The handler for an element's end takes one stroke off strokes_, so every call must add exactly
  // one, even if it is empty.
  void Begin(std::string_view element, const XML_Char** attributes) {
    std::map<std::string_view, std::string> values;
    for (; *attributes; attributes += 2) values[attributes[0]] = attributes[1];
    const auto number = [&](const char* name) { return values[name].empty() ? "0" : values[name]; };

    // A stroke is inherited: without one of its own, an element is drawn with that of the element
    // around it.
    if (!values.contains("stroke") && !strokes_.empty()) values["stroke"] = strokes_.back();
    const std::string& stroke = strokes_.emplace_back(values["stroke"]);
    if (element.ends_with("Gradient") && values["gradientUnits"] != "userSpaceOnUse") {
      // Written the way a stroke refers to it, so that Lost can compare the texts.
      stretched_.insert("url(#" + values["id"] + ")");
    }
    std::string path = values["d"];
    if (element == "polyline") path = "M" + values["points"];
    if (element == "line") {
      path = Format("M{0} {1}L{2} {3}", number("x1"), number("y1"), number("x2"), number("y2"));
    }
    if (LiesOnALevel(path)) level_.emplace_back(path, stroke);
  }

  std::vector<std::string> strokes_;  // of the open elements
  std::vector<std::pair<std::string, std::string>> level_;
  std::set<std::string> stretched_;
};

}  // namespace

void CheckLines(const ContentFiles& files) {
  for (const auto& [path, contents] : files) {
    if (!path.ends_with(".svg")) continue;
    for (const std::string& line : Lines(contents).Lost()) {
      Lumen::EngineLog::Warning(
          Format("{0}: the line {1} isn't seen, since its gradient lacks gradientUnits=\"userSpaceOnUse\"",
                 path, line));
    }
  }
}

}  // namespace Veltro
