/*
 * Looks up texts in one language and writes numbers in its manner. The language is settled at
 * construction, and only its texts are kept.
 */
#include "sandbox/kit/Words.h"

#include <boost/json.hpp>
#include <cctype>

#include "sandbox/rules/Files.h"

namespace Ferrowane {
namespace {

void Replace(std::string& text, std::string_view mark, std::string_view by) {
  if (const std::size_t at = text.find(mark); at != text.npos) text.replace(at, mark.size(), by);
}

}  // namespace

// The first two letters decide, in either case: "FR" and "fr-CA" are French, and whatever else
// comes is English.
Words::Words(const std::filesystem::path& folder, std::string_view locale)
    : isFrench_(locale.size() >= 2 && std::tolower(locale[0]) == 'f' && std::tolower(locale[1]) == 'r') {
  const boost::json::value words = boost::json::parse(ReadFile(folder / "words.json"));
  for (const auto& [word, texts] : words.as_object()) {
    texts_[word] = boost::json::value_to<std::string>(texts.at(isFrench_ ? "fr" : "en"));
  }
}

std::string Words::Text(const std::string& word, std::string_view first, std::string_view second) const {
  std::string text = texts_.at(word);
  Replace(text, "{0}", first);
  Replace(text, "{1}", second);
  return text;
}

std::string Words::Number(std::int64_t number) const {
  std::string text = std::to_string(number);
  // Goes from the end, so an insertion doesn't move the digits still to be grouped: 1234567,
  // 1234,567, 1,234,567. The digit test keeps -123 from becoming -,123.
  for (std::size_t at = text.size(); at > 3 && std::isdigit(text[at - 4]);) {
    at -= 3;
    text.insert(at, isFrench_ ? "\u00a0" : ",");
  }
  return text;
}

}  // namespace Ferrowane
