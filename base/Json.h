#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/Exception.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

class JsonException : public Exception {
 public:
  using Exception::Exception;
};

struct JsonDocument;

// One value of a parsed document: a light view, valid as long as its document. Members keep their order and
// numbers their spelling. A default JsonValue is null.
//
// As…() reads with the conversions that the backend counts on: numbers and texts that hold one convert into
// each other, a fraction read as an integer rounds to the nearest (halves to even), a non-zero number is
// true. What can't be converted, null included, throws a JsonException with the name of the member, but
// without its content, which may be secret.
class JsonValue {
 public:
  enum class Kind : std::uint8_t { Null, Boolean, Number, String, Array, Object };
  struct Member;
  template <class Item>
  class Range;
  using Items = Range<JsonValue>;
  using Members = Range<Member>;

  JsonValue() noexcept = default;

  Kind Type() const { return node_->Type; }
  bool IsNull() const { return Type() == Kind::Null; }
  bool IsArray() const { return Type() == Kind::Array; }
  bool IsObject() const { return Type() == Kind::Object; }
  bool IsString() const { return Type() == Kind::String; }

  // Of a repeated name the last member counts. Anything but an object has no members.
  bool Has(std::string_view name) const { return Find(name).has_value(); }
  std::optional<JsonValue> Find(std::string_view name) const;
  JsonValue operator[](std::string_view name) const;  // throws where the member is absent
  // An item of an array, throws beyond the end. It is found by counting, so loops use EachItem().
  JsonValue operator[](std::size_t index) const;

  std::size_t Size() const;    // items of an array, members of an object, else 0
  Items EachItem() const;      // the items of an array or the values of an object; throws for anything else
  Members EachMember() const;  // throws for anything but an object

  bool AsBool() const;
  std::int32_t AsInt() const;
  std::uint32_t AsUnsigned() const;
  std::int64_t AsLong() const;
  std::uint64_t AsUnsignedLong() const;
  std::int64_t AsRounded() const;  // unlike AsLong, it takes a text with a fraction too
  float AsFloat() const;
  double AsDouble() const;
  std::string AsString() const;
  Text AsText() const;                              // null is an absent text
  std::string TextOf(std::string_view name) const;  // a member's, empty where it is absent
  std::string_view StringView() const;  // the text as it stands, without conversion; throws for other kinds
  DateTime AsUnixTime() const;          // ends at the limits of a DateTime

  // The value written back without blanks.
  std::string Compact() const;

  // Tells it from all other values, and within a document those in front from those behind.
  const void* Place() const { return node_; }

 private:
  friend struct JsonDocument;
  friend class KeptJson;
  friend class JsonWriter;

  // An array or object is followed by the nodes of what it holds, a name by that of its value.
  struct Node {
    std::uint32_t Place;      // where a name, text or number starts; how many nodes an array or object takes
    std::uint32_t Size : 28;  // in bytes; in items or members; 1 for true
    bool IsName : 1;
    Kind Type : 3;
  };
  static const Node Nothing[2];

  JsonValue(const Node* node, const char* text) : node_(node), text_(text) {}

  std::string_view Content() const { return {text_ + node_->Place, node_->Size}; }
  const Node* End() const { return node_ + (Type() < Kind::Array ? 1 : node_->Place); }
  template <class Number>
  Number Integer(bool takesReals = false) const;
  [[noreturn]] void Fail(std::string_view why) const;

  const Node* node_ = &Nothing[1];
  const char* text_ = nullptr;
};

struct JsonValue::Member {
  std::string_view Name;
  JsonValue Value;
};

// for (const JsonValue item : json.EachItem()), for (const auto& [name, value] : json.EachMember())
template <class Item>
class JsonValue::Range {
 public:
  class Iterator {
   public:
    using value_type = Item;
    using difference_type = std::ptrdiff_t;

    Iterator() = default;

    Item operator*() const {
      const JsonValue value(at_.node_ + at_.node_->IsName, at_.text_);
      if constexpr (std::same_as<Item, Member>) {
        return {at_.Content(), value};
      } else {
        return value;
      }
    }
    Iterator& operator++() {
      at_.node_ += at_.node_->IsName;
      at_.node_ = at_.End();
      return *this;
    }
    Iterator operator++(int) {
      const Iterator before = *this;
      ++*this;
      return before;
    }
    bool operator==(const Iterator& other) const { return at_.node_ == other.at_.node_; }

   private:
    friend class Range;
    explicit Iterator(JsonValue at) : at_(at) {}

    JsonValue at_;  // an item or the name of a member
  };

  Iterator begin() const { return Iterator({whole_.node_ + 1, whole_.text_}); }
  Iterator end() const { return Iterator({whole_.End(), whole_.text_}); }

 private:
  friend class JsonValue;
  explicit Range(JsonValue whole) : whole_(whole) {}

  JsonValue whole_;
};

// A value together with its document, for whatever outlives the call that parsed it.
class KeptJson {
 public:
  KeptJson() = default;

  // Throws a JsonException with line and column. Depth and size are bounded, and invalid UTF-8 is refused.
  static constexpr std::size_t MaxDepth = 256;
  static constexpr std::size_t AnswerDepth = 32;  // of what the backend sends
  static KeptJson Parse(std::string_view text, std::size_t maxDepth = MaxDepth);

  // Another value of the same document.
  KeptJson Keep(JsonValue value) const;

  const JsonValue& operator*() const { return value_; }
  const JsonValue* operator->() const { return &value_; }

 private:
  KeptJson(Ref<const JsonDocument> document, JsonValue value)
      : document_(std::move(document)), value_(value) {}

  Ref<const JsonDocument> document_;
  JsonValue value_;
};

// Writes a document member by member, in the order of the calls.
//
//   JsonWriter json;
//   json.BeginObject().Key("id").Value(7).Key("tags").BeginArray().Value("new").EndArray().EndObject();
class JsonWriter {
 public:
  // Spaced: a blank after comma and colon. Indented: a line for each item, for files that people read.
  enum class Style { Compact, Spaced, Indented };

  explicit JsonWriter(Style style = Style::Compact) : style_(style) {}

  JsonWriter& BeginObject() { return Begin('{'); }
  JsonWriter& EndObject() { return End('}'); }
  JsonWriter& BeginArray() { return Begin('['); }
  JsonWriter& EndArray() { return End(']'); }
  JsonWriter& Key(std::string_view name);
  JsonWriter& Value(std::string_view value);
  JsonWriter& Value(const char* value) { return Value(std::string_view(value)); }
  JsonWriter& Value(const std::string& value) { return Value(std::string_view(value)); }
  JsonWriter& Value(const Veltro::Text& value) { return value ? Value(std::string_view(*value)) : Null(); }
  JsonWriter& Value(bool value) { return Raw(value ? "true" : "false"); }
  JsonWriter& Value(float value);  // what is no finite number is written as null
  JsonWriter& Value(double value);
  template <std::integral Number>
    requires(!std::same_as<Number, bool>)
  JsonWriter& Value(Number value) { return Raw(std::to_string(value)); }
  JsonWriter& Value(JsonValue value);
  JsonWriter& Members(JsonValue object);  // into the open one
  JsonWriter& Null() { return Raw("null"); }

  const std::string& Text() const& { return text_; }
  std::string Text() && { return std::move(text_); }

 private:
  JsonWriter& Raw(std::string_view value);
  JsonWriter& Begin(char bracket);
  JsonWriter& End(char bracket);
  void Separate();
  void BreakLine();
  void Quote(std::string_view text);

  Style style_;
  std::string text_;
  std::vector<bool> filled_;  // for each open object or array: whether something stands in it
  bool afterKey_ = false;
};

}  // namespace Veltro
