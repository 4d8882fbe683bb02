/*
 * Cuts a text with tags into runs of one look each. Reader adds plain text to the current run,
 * while a tag that Take accepts changes the list of open tags, from which the look of the next run
 * is built anew. What Take refuses stays in the text as it was typed.
 */
#include "lumen/ui/Markup.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Lumen {
namespace {

bool ReadLength(std::optional<float>& length, std::string_view text) {
  constexpr double Most = 10000;
  // An empty text fails here too, so a size without a value is no tag.
  const bool isPlain = text.find_first_of("0123456789.") == 0;  // "+10" would mean something else
  const auto number = isPlain ? Veltro::ParseReal(text) : std::nullopt;
  if (!number || !(*number >= 0 && *number <= Most)) return false;
  length = static_cast<float>(*number);
  return true;
}

struct Tag {
  std::string_view name;
  bool (*apply)(TextRun& run, std::string_view value);  // false where there can't be such a value
};

constexpr std::array Tags{
    Tag{"b",
        [](TextRun& run, std::string_view value) {
          run.Style = run.Style | FontStyle::Bold;
          return value.empty();
        }},
    Tag{"u",
        [](TextRun& run, std::string_view value) {
          run.Style = run.Style | FontStyle::Underline;
          return value.empty();
        }},
    Tag{"color",
        [](TextRun& run, std::string_view value) {
          run.Color = Color::Parse(value);
          return run.Color.has_value();
        }},
    Tag{"size", [](TextRun& run, std::string_view value) { return ReadLength(run.Size, value); }},
    Tag{"mspace", [](TextRun& run, std::string_view value) { return ReadLength(run.CharacterWidth, value); }},
    Tag{"link",
        [](TextRun& run, std::string_view value) {
          run.Link = std::string(value);
          return true;
        }},
};

std::string_view Unquote(std::string_view value) {
  // Two characters at least, or a single quote mark would count as its own partner.
  const bool quoted = value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0];
  return quoted ? value.substr(1, value.size() - 2) : value;
}

class Reader {
 public:
  std::vector<TextRun> Read(std::string_view text) {
    while (!text.empty()) {
      const std::size_t begin = std::min(text.find('<'), text.size());
      Append(text.substr(0, begin));
      text.remove_prefix(begin);
      // Another opening bracket before the closing one means that this one is text: in "a < b
      // <b>c" the first goes into the run alone, and the search continues behind it.
      const std::size_t end = text.find_first_of("<>", 1);
      if (end != std::string_view::npos && text[end] == '>' && Take(text.substr(1, end - 1))) {
        text.remove_prefix(end + 1);
      } else if (!text.empty()) {
        Append(text.substr(0, 1));
        text.remove_prefix(1);
      }
    }
    return std::move(runs_);
  }

 private:
  void Append(std::string_view text) {
    if (text.empty()) return;
    // A run begins only when text arrives, so tags with nothing between them leave no empty run.
    if (runs_.empty() || std::exchange(changed_, false)) runs_.push_back(look_);
    runs_.back().Text += text;
  }

  // What stands between the brackets; false when that is no tag.
  bool Take(std::string_view tag) {
    const bool closing = tag.starts_with('/');
    if (closing) tag.remove_prefix(1);
    const std::size_t equals = std::min(tag.find('='), tag.size());
    const auto known = std::ranges::find(Tags, tag.substr(0, equals), &Tag::name);
    if (known == Tags.end()) return false;
    if (closing) {
      const auto opened = std::ranges::find(opened_.rbegin(), opened_.rend(), known, &Opened::first);
      // Takes out the latest of its kind, even if others were opened after it. base() points one
      // behind the reverse iterator's element, hence the next.
      if (opened != opened_.rend()) opened_.erase(std::next(opened).base());
    } else {
      const std::string_view value = Unquote(tag.substr(std::min(equals + 1, tag.size())));
      // Tried on a spare run, since apply may write to the run before it turns the value down.
      TextRun tried;
      if (opened_.size() == MostNested || !known->apply(tried, value)) return false;
      opened_.emplace_back(known, value);
    }
    changed_ = true;
    look_ = {};
    // Replayed in order, so closing the inner of two sizes brings back the outer one.
    for (const auto& [one, value] : opened_) one->apply(look_, value);
    return true;
  }

  using Opened = std::pair<const Tag*, std::string_view>;
  static constexpr std::size_t MostNested = 100;

  std::vector<Opened> opened_;
  TextRun look_;  // what comes next
  bool changed_ = false;
  std::vector<TextRun> runs_;
};

}  // namespace

std::vector<TextRun> ReadMarkup(std::string_view text) { return Reader().Read(text); }

}  // namespace Lumen
