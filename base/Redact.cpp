#include "base/Redact.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <mutex>

#include "base/ProcessState.h"
#include "base/Text.h"

namespace Veltro {
namespace {

// How far a value without quotes goes: "Bearer abc" is two words, and cookies fill their line.
enum class Reach { Word, SchemeAndWord, Line };

struct Secret {
  std::string_view name;
  Reach reach = Reach::Word;
};

// The ends of the names that carry secrets, in small letters and without what stands between their words.
// "tokens" is none of them: it is a currency.
constexpr std::array Secrets{
    Secret{"token"},
    Secret{"tokenstring"},
    Secret{"sessionid"},
    Secret{"signature"},
    Secret{"password"},
    Secret{"secret"},
    Secret{"apikey"},
    Secret{"appkey"},
    Secret{"developerkey"},
    Secret{"receiptdata"},
    Secret{"authorizationcode"},
    Secret{"authorisationcode"},
    Secret{"authorization", Reach::SchemeAndWord},
    Secret{"cookie", Reach::Line},
};

constexpr char Small(char letter) { return static_cast<char>(letter | 0x20); }  // right for letters only
constexpr bool IsLetter(char letter) { return Small(letter) >= 'a' && Small(letter) <= 'z'; }
constexpr bool IsBlank(char letter) { return letter == ' ' || letter == '\t'; }
constexpr bool IsQuote(char letter) { return letter == '"' || letter == '\''; }

const Secret* FindSecret(std::string_view upToNameEnd) {
  const auto found = std::ranges::find_if(Secrets, [&](const Secret& secret) {
    std::string_view rest = upToNameEnd;
    for (std::size_t i = secret.name.size(); i-- > 0; rest.remove_suffix(1)) {
      while (rest.ends_with('_') || rest.ends_with('-') || rest.ends_with(' ')) rest.remove_suffix(1);
      if (rest.empty() || Small(rest.back()) != secret.name[i]) return false;
    }
    return true;
  });
  return found == Secrets.end() ? nullptr : &*found;
}

struct Letter {
  char value = 0;
  std::size_t length = 0;
};

// A text inside another one has backslashes before its quotes: "{\"a\":\"b\"}".
struct Quote {
  char mark = 0;  // none when there is no quote
  std::size_t backslashes = 0;
  std::size_t end = 0;
};

struct Value {
  std::size_t start = 0;
  std::size_t end = 0;
  std::string_view quote;  // what has to stand around its replacement
};

// The surroundings of one "=" or ":". Where that is escaped for a URL, so is everything around it.
class Pair {
 public:
  Pair(std::string_view text, std::size_t separator)
      : text_(text), separator_(separator), escaped_(text[separator] == '%') {}

  // Empty when there is nothing to hide.
  Value FindSecretValue() const {
    std::size_t keyEnd = separator_;
    while (IsBlank(Before(keyEnd).value)) keyEnd -= Before(keyEnd).length;
    std::size_t nameEnd = keyEnd;
    if (IsQuote(Before(nameEnd).value)) {
      do nameEnd -= Before(nameEnd).length;
      while (Before(nameEnd).value == '\\');
    }
    const Secret* secret = FindSecret(text_.substr(0, nameEnd));
    if (!secret) return {};

    const Letter separator = At(separator_);
    std::size_t start = separator_ + separator.length;
    if (separator.value == ':' && At(start).value == ':') return {};  // a qualified name
    const bool arrow = separator.value == '=' && At(start).value == '>';
    if (arrow) start += At(start).length;
    // "a=" followed by a blank is an empty value, "a = b" is none.
    if (arrow || separator.value == ':' || keyEnd != separator_) {
      while (IsBlank(At(start).value)) start += At(start).length;
    }

    if (const Quote quote = QuoteAt(start); quote.mark) return {quote.end, EndOfQuoted(quote), {}};
    if (At(start).value == '{') return {};  // its members are looked at one by one
    const std::size_t end = At(start).value == '['
                                ? EndOfList(start)
                                : EndOfUnquoted(start, secret->reach, separator.value == '=');
    return {start, end, text_.substr(nameEnd, keyEnd - nameEnd)};
  }

 private:
  Letter At(std::size_t position) const {
    if (position >= text_.size()) return {};
    return escaped_ ? Unescaped(text_.substr(position, 3)) : Letter{text_[position], 1};
  }

  Letter Before(std::size_t position) const {
    if (position == 0) return {};
    if (escaped_ && position >= 3 && text_[position - 3] == '%') {
      if (const Letter letter = Unescaped(text_.substr(position - 3, 3)); letter.length == 3) return letter;
    }
    return escaped_ ? Unescaped(text_.substr(position - 1, 1)) : Letter{text_[position - 1], 1};
  }

  static Letter Unescaped(std::string_view text) {
    if (text[0] == '+') return {' ', 1};
    const std::string plain = UnescapeUrl(text);
    return {plain[0], plain.size() == 1 ? text.size() : 1};
  }

  Quote QuoteAt(std::size_t position) const {
    Quote quote;
    for (; At(position).value == '\\'; position += At(position).length) ++quote.backslashes;
    if (IsQuote(At(position).value)) quote.mark = At(position).value;
    quote.end = position + (quote.mark ? At(position).length : 0);
    return quote;
  }

  // A closing quote has as many backslashes as the opening one. Fewer close a text around it; more belong to
  // the value, unless they are escaped backslashes at its end.
  std::size_t EndOfQuoted(const Quote& opening) const {
    const std::size_t depth = opening.backslashes;
    std::size_t position = opening.end;
    while (position < text_.size() && At(position).value != '\n') {
      const Quote quote = QuoteAt(position);
      if (quote.mark == opening.mark &&
          (quote.backslashes < depth || quote.backslashes % (2 * depth + 2) == depth)) {
        position = quote.end;
        for (std::size_t i = 0; i <= std::min(depth, quote.backslashes); ++i)
          position -= Before(position).length;
        return position;
      }
      position = quote.mark || quote.backslashes ? quote.end : position + At(position).length;
    }
    return position;
  }

  // Behind the quoted text, the backslashes or the letter that stand there.
  std::size_t Skip(std::size_t position) const {
    const Quote quote = QuoteAt(position);
    if (quote.mark) return QuoteAt(EndOfQuoted(quote)).end;
    return quote.backslashes ? quote.end : position + At(position).length;
  }

  std::size_t EndOfList(std::size_t position) const {
    while (position < text_.size() && At(position).value != ']' && At(position).value != '\n') {
      position = Skip(position);
    }
    return position + (At(position).value == ']' ? At(position).length : 0);
  }

  // Ends at its start when there is nothing to hide.
  std::size_t EndOfUnquoted(std::size_t start, Reach reach, bool inQuery) const {
    inQuery |= escaped_;
    const auto endOfWord = [&](std::size_t from) { return FindEnd(from, " \t\r\n,;)]}<>", inQuery); };
    const std::size_t end = endOfWord(start);
    const std::string_view word = text_.substr(start, end - start);
    for (const std::string_view harmless : {"null", "true", "false"}) {
      if (EqualsIgnoringCase(word, harmless)) return start;
    }
    if (reach == Reach::Line) return FindEnd(start, "\r\n", inQuery);
    const bool isScheme = reach == Reach::SchemeAndWord && std::ranges::all_of(word, IsLetter);
    return isScheme && IsBlank(At(end).value) ? endOfWord(end + At(end).length) : end;
  }

  // A quote ends the text that the value stands in, unless it opens a part of the value: sid="abc".
  std::size_t FindEnd(std::size_t position, std::string_view ends, bool inQuery) const {
    for (char previous = 0; position < text_.size(); position = Skip(position)) {
      const char letter = At(position).value;
      const Quote quote = QuoteAt(position);
      const bool opens = previous == '=' && std::isalnum(static_cast<unsigned char>(At(quote.end).value));
      if (quote.mark ? !opens : ends.find(letter) != ends.npos || (inQuery && letter == '&')) break;
      previous = letter;
    }
    return position;
  }

  std::string_view text_;
  std::size_t separator_;
  bool escaped_;
};

bool IsSeparator(std::string_view text, std::size_t position) {
  const char letter = text[position];
  if (letter != '%') return letter == '=' || letter == ':';
  const std::string_view code = text.substr(position, 3);
  return EqualsIgnoringCase(code, "%3D") || EqualsIgnoringCase(code, "%3A");
}

std::mutex keptMutex;
std::vector<std::string> kept;

const ProcessState freshRedact([] {
  const std::scoped_lock lock(keptMutex);
  kept.clear();
});

std::string WithoutKept(std::string text) {
  const std::scoped_lock lock(keptMutex);
  for (const std::string& value : kept) text = Replace(std::move(text), value, "***");
  return text;
}

}  // namespace

void KeepSecret(std::string_view value) {
  constexpr std::size_t ShortestKept = 8;
  constexpr std::size_t MostKept = 64;
  if (value.size() < ShortestKept) return;
  const std::scoped_lock lock(keptMutex);
  if (std::ranges::count(kept, value) > 0) return;
  if (kept.size() == MostKept) kept.erase(kept.begin());
  kept.emplace_back(value);
}

std::string Redact(std::string_view text) {
  std::string redacted;
  std::size_t copied = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (!IsSeparator(text, i)) continue;
    const Value value = Pair(text, i).FindSecretValue();
    if (value.end <= value.start) continue;
    redacted += text.substr(copied, value.start - copied);
    redacted.append(value.quote).append("***").append(value.quote);
    copied = value.end;
    i = value.end - 1;
  }
  return WithoutKept(std::move(redacted += text.substr(copied)));
}

}  // namespace Veltro
