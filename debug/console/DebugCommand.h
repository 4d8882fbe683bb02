#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "base/Event.h"
#include "base/Text.h"
#include "core/log/Log.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class Error;
class IVeltroContext;

// Under which heading the console lists a command.
struct DebugGroups {
  static constexpr const char* User = "User";
  static constexpr const char* Crms = "Crms";
  static constexpr const char* Facebook = "Facebook";
  static constexpr const char* Game = "Game";
  static constexpr const char* Payments = "Payments";
  static constexpr const char* Settings = "Settings";
  static constexpr const char* NewRelic = "NewRelic";
  static constexpr const char* Console = "Console";
  static constexpr const char* StateMachine = "StateMachine";
  static constexpr const char* Loyalty = "Loyalty";
  static constexpr const char* Locale = "Locale";
  static constexpr const char* Faye = "Faye";
  static constexpr const char* Intercom = "Intercom";
  static constexpr const char* LiveOps = "LiveOps";
};

// A class of commands for the console: public methods, which a table beside the class lists. What they throw
// is the console's answer.
class DebugCommand : public Tracked {
 public:
  // Else the first one in the loaded scenes is found.
  void SetModelLocator(Lumen::Handle<IModelLocator> modelLocator) { modelLocator_ = std::move(modelLocator); }

 protected:
  std::string Name() const;  // of its class, without the namespace

  // Throws when there is no locator, or it has no such model.
  template <class T>
  Lumen::Handle<T> Get() {
    return ModelLocator().Get<T>();
  }
  Ref<IVeltroContext> GetVeltroContext() { return ModelLocator().GetVeltroContext(); }

  void ThrowError(const Ref<const Error>& error);
  void ThrowError(const Ref<const Error>& error, const Listener<>& callback);

 private:
  IModelLocator& ModelLocator();

  Lumen::Handle<IModelLocator> modelLocator_;
};

// What the console knows of a command.
struct CommandInfo {
  enum class Parameter { Text, Int32, Int64, Single };

  std::string Name;
  std::string Group;
  std::string Description;
  std::vector<Parameter> Parameters;

  std::string Usage() const;  // its name, and what it takes

  // Each word has been checked: a number can be read, and only a text can be absent.
  std::function<void(DebugCommand&, const std::vector<Text>& words)> Run;
};

// One class of commands. All of them are known before main begins.
class CommandClass {
 public:
  CommandClass(const std::type_info& type, Ref<DebugCommand> (*create)(), std::vector<CommandInfo> commands);
  CommandClass(const CommandClass&) = delete;

  Ref<DebugCommand> Create() const { return create_(); }
  const std::vector<CommandInfo>& Commands() const { return commands_; }

  static std::vector<const CommandClass*> All();
  static const CommandClass& Of(const DebugCommand& command);

 private:
  std::type_index type_;
  Ref<DebugCommand> (*create_)();
  std::vector<CommandInfo> commands_;
  const CommandClass* next_;
};

// The table beside a class:
//
//   const CommandsOf<GameModelDebugCommand> gameCommands{
//       {"PrintGames", DebugGroups::Game, "Lists all games sent to the client",
//        &GameModelDebugCommand::PrintGames}};
template <class Class>
class CommandsOf final : public CommandClass {
 public:
  struct Row : CommandInfo {
    template <class... Arguments>
    Row(const char* name, const char* group, const char* description, void (Class::*method)(Arguments...))
        : CommandInfo{name, group, description, {KindOf<std::remove_cvref_t<Arguments>>()...}, {}} {
      Run = [method](DebugCommand& command, const std::vector<Text>& words) {
        Call(static_cast<Class&>(command), method, words, std::index_sequence_for<Arguments...>());
      };
    }
  };

  CommandsOf(std::initializer_list<Row> rows)
      : CommandClass(typeid(Class), []() -> Ref<DebugCommand> { return MakeRef<Class>(); },
                     {rows.begin(), rows.end()}) {}

 private:
  template <class Argument>
  static constexpr CommandInfo::Parameter KindOf() {
    if constexpr (std::same_as<Argument, std::int32_t>) return CommandInfo::Parameter::Int32;
    if constexpr (std::same_as<Argument, std::int64_t>) return CommandInfo::Parameter::Int64;
    if constexpr (std::same_as<Argument, float>) return CommandInfo::Parameter::Single;
    if constexpr (std::same_as<Argument, Text>) return CommandInfo::Parameter::Text;
  }

  template <class Argument>
  static Argument Read(const Text& word) {
    if constexpr (std::same_as<Argument, Text>) return word;
    if constexpr (std::same_as<Argument, float>) return static_cast<float>(*ParseReal(*word));
    if constexpr (std::integral<Argument>) return static_cast<Argument>(*ParseInteger(*word));
  }

  template <class... Arguments, std::size_t... Index>
  static void Call(Class& command, void (Class::*method)(Arguments...), const std::vector<Text>& words,
                   std::index_sequence<Index...>) {
    (command.*method)(Read<std::remove_cvref_t<Arguments>>(words[Index])...);
  }
};

}  // namespace Veltro
