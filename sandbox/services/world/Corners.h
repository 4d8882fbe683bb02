#pragma once

#include <any>
#include <map>
#include <string>

#include "base/TypeName.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {

// One whose struct has a constant IsSecret, since it holds what only the backend may know.
template <class T>
concept SecretCorner = requires {
  T::IsSecret;
};

// What each feature keeps: one described struct with defaults, stored under its name. Structs that nobody
// asks for stay as they were stored.
class Corners {
 public:
  template <class T>
  T& Keep() {
    Corner& corner = corners_[TypeName<T>()];
    if (!corner.Value.has_value()) corner.Read(kind_<T>);
    return std::any_cast<T&>(corner.Value);
  }

  void Write(JsonWriter& json) const;
  void Read(const KeptJson& document, const JsonValue& json);
  // At once, what else waits until it is asked for. Throws a JsonException where something can't be read.
  void ReadAll();
  // Moves the secret ones.
  Corners TakeSecrets();
  void Add(Corners others) { corners_.merge(others.corners_); }

 private:
  // A struct that somebody keeps. All of them are known by their names.
  struct Kind {
    Kind(const std::string& name, bool isSecret, std::any (*read)(const JsonValue&),
         std::string (*toText)(const std::any&))
        : IsSecret(isSecret), Read(read), ToText(toText) {
      All().emplace(name, this);
    }
    static std::map<std::string, const Kind*, std::less<>>& All();

    const bool IsSecret;
    std::any (*const Read)(const JsonValue& json);
    std::string (*const ToText)(const std::any& kept);  // of the defaults, if there is no value
  };

  struct Corner {
    void Read(const Kind& kind);

    KeptJson Json;  // as it was stored
    std::any Value;
    const Kind* Type = nullptr;  // once there is a value
  };

  template <class T>
  static inline const Kind kind_{TypeName<T>(), SecretCorner<T>,
                                 [](const JsonValue& json) {
                                   T value;
                                   Stored::Read(json, value);
                                   return std::any(std::move(value));
                                 },
                                 [](const std::any& kept) {
                                   JsonWriter json;
                                   Stored::Write(json,
                                                 kept.has_value() ? std::any_cast<const T&>(kept) : T());
                                   return std::move(json).Text();
                                 }};

  std::map<std::string, Corner, std::less<>> corners_;
};

}  // namespace Veltro
