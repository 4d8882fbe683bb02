/*
 * Parses JSON into one flat vector of small nodes in document order, and writes JSON back.
 * KeptJson::Parse checks the size and builds a JsonDocument, whose Reader takes the events of the
 * parser and appends a node for each name and value; texts and numbers are kept as places in the
 * document's copy of the text. JsonValue walks these nodes, steps over a whole array or object by
 * its count of nodes, and converts only when asked. JsonWriter appends to a string and keeps a
 * flag for each open bracket to know where commas belong.
 */
#include "base/Json.h"

#include <algorithm>
#include <boost/json/basic_parser_impl.hpp>
#include <cmath>
#include <limits>

#include "base/Format.h"

namespace Veltro {
namespace {

constexpr std::uint32_t MaxSize = (1u << 28) - 1;  // what a node can hold

// What is wrong and where, but nothing of the text itself: it may hold secrets.
[[noreturn]] void FailAt(std::string_view text, std::size_t place, const std::string& why) {
  const std::string_view before = text.substr(0, place);
  // On the first line rfind gives npos, and npos + 1 wraps to 0, so the line starts at the
  // beginning of the text.
  const std::string_view line = before.substr(before.rfind('\n') + 1);
  const auto startsCharacter = [](char byte) { return (byte & 0xC0) != 0x80; };
  throw JsonException(Format("line {0}, column {1}: {2}", std::ranges::count(before, '\n') + 1,
                             std::ranges::count_if(line, startsCharacter) + 1, why));
}

// The letter behind the backslash, 'u' where the code has to follow, or 0 for what needs no escape.
char EscapeLetter(char letter) {
  if (letter == '"' || letter == '\\') return letter;
  // The codes 8 to 13 in order. The vertical tab, 11, has no short escape in JSON, hence the 'u'
  // in the middle.
  if (letter >= '\b' && letter <= '\r') return "btnufr"[letter - '\b'];
  // The cast keeps bytes from 0x80 up, negative where char is signed, from passing as control
  // characters.
  return static_cast<unsigned char>(letter) < ' ' ? 'u' : '\0';
}

}  // namespace

// The text is copied once and the nodes refer to the copy. What has escapes is unescaped in place.
struct JsonDocument {
  using Node = JsonValue::Node;
  class Reader;

  JsonDocument(std::string_view text, std::size_t maxDepth);

  JsonValue Root() const { return {&Nodes[1], Text.data()}; }

  // Must not change its size or move once the nodes exist, as every JsonValue holds a pointer to
  // its start.
  std::string Text;
  std::vector<Node> Nodes;  // the first one only says that the root has no name
};

// Takes the events of the parser.
class JsonDocument::Reader {
 public:
  // The same bound as the 28 bits of Node::Size, so masking with MaxSize never cuts a count or a
  // length.
  static constexpr std::size_t max_array_size = MaxSize;
  static constexpr std::size_t max_object_size = MaxSize;
  static constexpr std::size_t max_string_size = MaxSize;
  static constexpr std::size_t max_key_size = MaxSize;

  using Error = boost::json::error_code;
  using View = boost::json::string_view;

  explicit Reader(JsonDocument& document)
      : nodes_(document.Nodes), text_(document.Text.data()), size_(document.Text.size()), free_(text_) {}

  bool on_document_begin(Error&) { return true; }
  bool on_document_end(Error&) { return true; }
  bool on_array_begin(Error&) { return Open(JsonValue::Kind::Array); }
  bool on_array_end(std::size_t count, Error&) { return Close(count); }
  bool on_object_begin(Error&) { return Open(JsonValue::Kind::Object); }
  bool on_object_end(std::size_t count, Error&) { return Close(count); }
  bool on_key_part(View part, std::size_t, Error&) { return AddPart(part); }
  bool on_key(View part, std::size_t size, Error&) { return AddText(part, size, true); }
  bool on_string_part(View part, std::size_t, Error&) { return AddPart(part); }
  bool on_string(View part, std::size_t size, Error&) { return AddText(part, size, false); }
  // Nothing to collect: the parser gets the whole text in one buffer, so the final number event
  // carries the full spelling.
  bool on_number_part(View, Error&) { return true; }
  bool on_int64(std::int64_t, View spelling, Error&) { return AddNumber(spelling); }
  bool on_uint64(std::uint64_t, View spelling, Error&) { return AddNumber(spelling); }
  bool on_double(double, View spelling, Error&) { return AddNumber(spelling); }
  bool on_bool(bool value, Error&) { return Add(JsonValue::Kind::Boolean, 0, value); }
  bool on_null(Error&) { return Add(JsonValue::Kind::Null, 0, 0); }
  // Comments are off in the default parse options, but the parser still needs both handlers to
  // compile.
  bool on_comment_part(View, Error&) { return true; }
  bool on_comment(View, Error&) { return true; }

 private:
  bool Add(JsonValue::Kind type, std::size_t place, std::size_t size, bool isName = false) {
    Node node;
    node.Place = static_cast<std::uint32_t>(place);
    node.Size = static_cast<std::uint32_t>(size) & MaxSize;
    node.IsName = isName;
    node.Type = type;
    nodes_.push_back(node);
    return true;
  }

  // Until its end is known, the place of an array or object holds the index of the one around it.
  bool Open(JsonValue::Kind type) {
    // The open arrays and objects form a stack inside the nodes themselves. For "[[7]]" the outer
    // array is node 1 and stores 0, the inner one is node 2 and stores 1, and the number is node
    // 3.
    const std::size_t around = std::exchange(open_, nodes_.size());
    return Add(type, around, 0);
  }
  bool Close(std::size_t count) {
    Node& node = nodes_[open_];
    // The count includes the node itself, so End() lands right behind the last thing it holds. In
    // "[[7]]" the inner array gets 4 - 2 = 2 and the outer one 4 - 1 = 3. The index of the outer
    // one must be read from Place before the count overwrites it.
    const std::size_t nodes = nodes_.size() - open_;
    open_ = node.Place;
    node.Place = static_cast<std::uint32_t>(nodes);
    node.Size = static_cast<std::uint32_t>(count) & MaxSize;
    return true;
  }

  bool AddNumber(View spelling) {
    const std::size_t place = spelling.data() - text_;
    // Moves the free space behind the number, or the next unescaped text would be written over its
    // spelling.
    free_ = text_ + place + spelling.size();
    return Add(JsonValue::Kind::Number, place, spelling.size());
  }

  // A text without escapes comes in one piece that lies in our copy. Any other comes in parts, some of them
  // from a buffer of the parser.
  bool AddText(View part, std::size_t size, bool isName) {
    // Compared as integers because the part may lie in another buffer. An address in front of the
    // copy wraps to a huge number, so a single comparison with size_ rules out both sides.
    const std::size_t place =
        reinterpret_cast<std::uintptr_t>(part.data()) - reinterpret_cast<std::uintptr_t>(text_);
    if (place < size_ && part.size() == size) {
      free_ = text_ + place + size;
    } else {
      AddPart(part);
    }
    // In both branches the text now ends at free_, so it starts size bytes before it. This holds
    // for a text in parts only because size is the length of all its parts together.
    return Add(JsonValue::Kind::String, free_ - text_ - size, size, isName);
  }
  bool AddPart(View part) {
    // Has to be a move, since source and target may overlap within the copy when a text shifts to
    // the left.
    std::char_traits<char>::move(free_, part.data(), part.size());
    free_ += part.size();
    return true;
  }

  std::vector<Node>& nodes_;
  char* text_;
  std::size_t size_;
  // Behind the last text or number. From here to its own place the parser has read everything, and a text
  // never gets longer by unescaping.
  char* free_;
  // Index of the innermost open array or object; 0 while none is open.
  std::size_t open_ = 0;
};

JsonDocument::JsonDocument(std::string_view text, std::size_t maxDepth) : Text(text) {
  Nodes.reserve(text.size() / 8 + 4);  // typical records need a little less
  // Root() is node 1, and Fail() looks at the node in front of a value, so one without a name has
  // to stand there.
  Nodes.emplace_back();

  boost::json::parse_options options;
  options.max_depth = maxDepth;
  boost::json::basic_parser<Reader> parser(options, *this);
  boost::json::error_code error;
  const std::size_t end = parser.write_some(false, Text.data(), Text.size(), error);
  // The place is looked up in the caller's text, because unescaping may already have shifted bytes
  // in the copy. The offsets are the same in both.
  if (error) FailAt(text, end, error.message());
  // The parser stops after the first complete value and the blanks behind it, without an error, so
  // a second value has to be noticed here.
  if (end < text.size()) FailAt(text, end, "something stands behind the end");
}

// A default JsonValue points at the second node. The first one lets Fail() look one node back here
// too, and being all zero, both are nameless nulls.
const JsonValue::Node JsonValue::Nothing[2] = {};

std::optional<JsonValue> JsonValue::Find(std::string_view name) const {
  // Records ask for every member that they may have, so this loop is most of their reading.
  const Node* found = nullptr;
  if (IsObject()) {
    // Each member is a name node followed by its value, so the next name starts at the end of the
    // value. In {"a":[7],"b":1} the array takes two nodes, and the step from "a" leads past the 7
    // to "b". The loop doesn't stop at a match, which is how the last of a repeated name wins.
    for (const Node* member = node_ + 1; member != End(); member = JsonValue(member + 1, text_).End()) {
      if (JsonValue(member, text_).Content() == name) found = member + 1;
    }
  }
  return found ? std::optional(JsonValue(found, text_)) : std::nullopt;
}

JsonValue JsonValue::operator[](std::string_view name) const {
  const auto found = Find(name);
  if (!found) Fail(Format("has no member \"{0}\"", name));
  return *found;
}

JsonValue JsonValue::operator[](std::size_t index) const {
  if (!IsArray() || index >= Size()) Fail(Format("has no item {0}", index));
  // Items take different numbers of nodes, so the place can't be computed: reaching item n takes n
  // steps.
  return *std::next(EachItem().begin(), static_cast<std::ptrdiff_t>(index));
}

std::size_t JsonValue::Size() const { return IsArray() || IsObject() ? node_->Size : 0; }

JsonValue::Items JsonValue::EachItem() const {
  if (!IsArray() && !IsObject()) Fail("has no items");
  return Items(*this);
}

JsonValue::Members JsonValue::EachMember() const {
  if (!IsObject()) Fail("has no members");
  return Members(*this);
}

bool JsonValue::AsBool() const {
  if (Type() == Kind::Boolean) return node_->Size != 0;
  // A number beyond the range of a double, such as 1e400, throws in AsDouble instead of counting
  // as true.
  if (Type() == Kind::Number) return AsDouble() != 0;
  if (IsString() && EqualsIgnoringCase(Content(), "true")) return true;
  if (IsString() && EqualsIgnoringCase(Content(), "false")) return false;
  Fail("can't be read as a boolean");
}

template <class Number>
Number JsonValue::Integer(bool takesReals) const {
  using Limits = std::numeric_limits<Number>;
  if (Type() == Kind::Number || IsString()) {
    // Tried first because it is exact: 9007199254740993 would lose its last digit on the way
    // through a double.
    if (const auto value = ParseInteger<Number>(Content())) return *value;
  }
  // A text with a fraction gets here only through AsRounded. For the other readers "2.5" in quotes
  // is an error, while the bare number 2.5 becomes 2.
  if (takesReals || Type() == Kind::Number) {
    const double rounded = std::nearbyint(AsDouble());
    // The upper limit is the power of two behind the maximum, which a double holds exactly; the
    // maximum of a 64-bit type would itself round up to it. For 32 bits with a sign, 2147483647.5
    // rounds to 2147483648 and is refused.
    if (rounded >= static_cast<double>(Limits::min()) && rounded < std::ldexp(1.0, Limits::digits)) {
      return static_cast<Number>(rounded);
    }
  }
  Fail(Format("can't be read as an integer from {0} to {1}", Limits::min(), Limits::max()));
}

std::int32_t JsonValue::AsInt() const { return Integer<std::int32_t>(); }
std::uint32_t JsonValue::AsUnsigned() const { return Integer<std::uint32_t>(); }
std::int64_t JsonValue::AsLong() const { return Integer<std::int64_t>(); }
std::uint64_t JsonValue::AsUnsignedLong() const { return Integer<std::uint64_t>(); }
std::int64_t JsonValue::AsRounded() const { return Integer<std::int64_t>(true); }

double JsonValue::AsDouble() const {
  const auto value = Type() == Kind::Number || IsString() ? ParseReal(Content()) : std::nullopt;
  if (!value) Fail("can't be read as a real");
  return *value;
}

float JsonValue::AsFloat() const {
  const auto value = static_cast<float>(AsDouble());
  if (!std::isfinite(value)) Fail("is too large for a single real");
  return value;
}

std::string JsonValue::AsString() const {
  if (Type() == Kind::Boolean) return AsBool() ? "true" : "false";
  if (Type() != Kind::Number && !IsString()) Fail("can't be read as a text");
  // A number keeps its spelling, so 3.50 doesn't become 3.5.
  return std::string(Content());
}

Text JsonValue::AsText() const {
  if (IsNull()) return {};
  return AsString();
}

std::string JsonValue::TextOf(std::string_view name) const {
  const auto member = Find(name);
  // A member that is null reads as empty too, but an array or object still throws.
  return member ? member->AsText().value_or("") : "";
}

std::string_view JsonValue::StringView() const {
  if (!IsString()) Fail("is no text");
  return Content();
}

DateTime JsonValue::AsUnixTime() const { return DateTime::FromUnixSeconds(AsLong()); }

std::string JsonValue::Compact() const {
  JsonWriter json;
  json.Value(*this);
  return std::move(json).Text();
}

void JsonValue::Fail(std::string_view why) const {
  constexpr std::string_view kinds[] = {"null", "a boolean", "a number", "a text", "an array", "an object"};
  // A name stands directly in front of its value. In front of an item of an array stands the array
  // or the end of the previous item, neither of which is a name.
  const Node* before = node_ - 1;
  const std::string name = before->IsName ? Format("\"{0}\"", JsonValue(before, text_).Content()) : "a value";
  throw JsonException(Format("{0} ({1}) {2}", name, kinds[static_cast<std::size_t>(Type())], why));
}

KeptJson KeptJson::Parse(std::string_view text, std::size_t maxDepth) {
  // Checked before parsing, so that every place and size in the text fits into a node.
  if (text.size() > MaxSize) throw JsonException(Format("a text of {0} bytes is too large", text.size()));
  const auto document = MakeRef<const JsonDocument>(text, maxDepth);
  return {document, document->Root()};
}

KeptJson KeptJson::Keep(JsonValue value) const {
  // A default JsonValue has no text and refers to static nodes, so it can be kept with any
  // document. Otherwise equal text pointers prove that the nodes belong to the document held here.
  if (value.text_ && value.text_ != value_.text_) throw ArgumentException("The value is of another document");
  return {document_, value};
}

JsonWriter& JsonWriter::Key(std::string_view name) {
  Separate();
  Quote(name);
  text_ += style_ == Style::Compact ? ":" : ": ";
  // Tells the next Separate() that the value belongs to this key and needs neither comma nor new
  // line.
  afterKey_ = true;
  return *this;
}

JsonWriter& JsonWriter::Value(std::string_view value) {
  Separate();
  Quote(value);
  return *this;
}

JsonWriter& JsonWriter::Value(float value) { return std::isfinite(value) ? Raw(NumberText(value)) : Null(); }
JsonWriter& JsonWriter::Value(double value) { return std::isfinite(value) ? Raw(NumberText(value)) : Null(); }

JsonWriter& JsonWriter::Value(JsonValue value) {
  switch (value.Type()) {
    case JsonValue::Kind::Null:
      return Null();
    case JsonValue::Kind::Boolean:
      return Value(value.AsBool());
    case JsonValue::Kind::Number:
      // Copies the spelling, so large numbers and trailing zeros survive.
      return Raw(value.Content());
    case JsonValue::Kind::String:
      return Value(value.Content());
    case JsonValue::Kind::Array:
      BeginArray();
      // Calls itself once for each level of nesting, which the depth limit of the parser has
      // bounded.
      for (const JsonValue item : value.EachItem()) Value(item);
      return EndArray();
    case JsonValue::Kind::Object:
      return BeginObject().Members(value).EndObject();
  }
  return *this;
}

JsonWriter& JsonWriter::Members(JsonValue object) {
  for (const auto& [name, member] : object.EachMember()) Key(name).Value(member);
  return *this;
}

JsonWriter& JsonWriter::Raw(std::string_view value) {
  Separate();
  text_ += value;
  return *this;
}

JsonWriter& JsonWriter::Begin(char bracket) {
  Separate();
  text_ += bracket;
  filled_.push_back(false);
  return *this;
}

JsonWriter& JsonWriter::End(char bracket) {
  // Needs a bracket that is still open. The entry is removed before the line break, so the closing
  // bracket is indented like the line that opened it; an empty pair stays together as "{}".
  const bool filled = filled_.back();
  filled_.pop_back();
  if (filled) BreakLine();
  text_ += bracket;
  return *this;
}

void JsonWriter::Separate() {
  // Runs before each key, value and opening bracket. Only the outermost level and a value behind
  // its key need nothing; elsewhere a comma goes in front of all but the first item.
  if (std::exchange(afterKey_, false) || filled_.empty()) return;
  if (filled_.back()) text_ += style_ == Style::Spaced ? ", " : ",";
  filled_.back() = true;
  BreakLine();
}

void JsonWriter::BreakLine() {
  if (style_ == Style::Indented) text_.append("\n").append(2 * filled_.size(), ' ');
}

void JsonWriter::Quote(std::string_view text) {
  // A single byte that is no UTF-8 would make the reader refuse the whole document.
  std::string valid;
  if (std::ranges::any_of(text, [](char byte) { return (byte & 0x80) != 0; })) {
    // The way through UTF-16 puts U+FFFD in the place of broken bytes. The copy lives until the
    // end of the method, as the view now points into it.
    valid = ToUtf8(ToUtf16(text));
    text = valid;
  }
  text_ += '"';
  std::size_t written = 0;
  // Letters without an escape are copied in runs; written is the index behind the last letter
  // already put out.
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char letter = EscapeLetter(text[i]);
    if (!letter) continue;
    text_.append(text, written, i - written).append({'\\', letter});
    if (letter == 'u') text_.append({'0', '0', text[i] < 16 ? '0' : '1', "0123456789abcdef"[text[i] & 15]});
    written = i + 1;
  }
  text_.append(text, written).append("\"");
}

}  // namespace Veltro
