#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>

#include "base/Event.h"
#include "base/Exception.h"
#include "base/TypeName.h"
#include "contracts/registry/Reading.h"

namespace Veltro {

// Why an answer is no record. Its own text stays out of the message: it may hold secrets.
class ParseException : public Exception {
 public:
  ParseException(std::string type, std::string json, Failure cause);

  const std::string Type;  // that was asked for
  const std::string Json;  // never to be logged
};

namespace DataContracts {

// Told what is odd but no failure: by whom, and a message.
struct Logger {
  static Event<std::string, std::string> Warn;
};

}  // namespace DataContracts

// All records that can be read by their type. Each folder brings its own; Records.cpp knows them all.
class Registry {
 public:
  using Record = std::shared_ptr<void>;
  using Reader = Record (*)(const JsonValue& json);
  using Maker = Record (*)();

  static const Registry& Instance();

  // Told of each failure that a Parse without a ParseException hides: the exception, the type and the text,
  // which must not be logged.
  static Event<Failure, std::string, std::string> DataContractsErrors;

  // A record that reads itself.
  template <class T>
  void AddParser() {
    parsers_.emplace(KeyOf<T>(), [](const JsonValue& json) { return Record(ToObject<T>(json).Shared()); });
  }
  // One whose "type" chooses the class.
  template <class T, Ref<T> (*Create)(const JsonValue&)>
  void AddCreator() {
    creators_.emplace(KeyOf<T>(), [](const JsonValue& json) -> Record {
      return std::const_pointer_cast<std::remove_const_t<T>>(Create(json).Shared());
    });
  }
  // One that callers fill themselves.
  template <class T>
  void AddType() {
    makers_.emplace(KeyOf<T>(), []() -> Record { return std::make_shared<T>(); });
  }

 private:
  template <class>
  friend class Factory;

  // A record and its read-only interface are one type.
  template <class T>
  static std::type_index KeyOf() {
    return typeid(std::remove_const_t<T>*);
  }

  Record Parse(std::type_index key, const std::string& type, const JsonValue& json) const;
  Record Parse(std::type_index key, const std::string& type, const JsonValue& json,
               Ref<const ParseException>& exception) const;
  Record Create(std::type_index key) const;

  std::unordered_map<std::type_index, Reader> parsers_;
  std::unordered_map<std::type_index, Reader> creators_;
  std::unordered_map<std::type_index, Maker> makers_;
};

// Reads records by their interface: Factory<IPlayer>::Parse(json).
template <class T>
class Factory {
 public:
  // None when the read fails, or when there is nothing to read: null is no record.
  static Ref<T> Parse(const JsonValue& json) {
    return As(Registry::Instance().Parse(Key(), TypeName<T>(), json));
  }
  // Tells why the read failed. It doesn't know the types whose class is chosen by a text.
  static Ref<T> Parse(const JsonValue& json, Ref<const ParseException>& exception) {
    return As(Registry::Instance().Parse(Key(), TypeName<T>(), json, exception));
  }
  // An empty record, for those that callers fill.
  static Ref<T> CreateType() { return As(Registry::Instance().Create(Key())); }

 private:
  static std::type_index Key() { return Registry::KeyOf<T>(); }
  static Ref<T> As(const Registry::Record& record) { return std::static_pointer_cast<T>(record); }
};

struct Manufactory {
  template <class T>
  static Ref<T> CreateFrom(const JsonValue& json) {
    return Factory<T>::Parse(json);
  }
};

}  // namespace Veltro
