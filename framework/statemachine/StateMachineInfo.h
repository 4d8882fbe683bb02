#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "lumen/assets/Asset.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// The canvas layer of a state. Higher ones lie above lower ones.
enum class StateLayers : std::int32_t { Screen, Popup, Message, Alert, Overlay };
BOOST_DESCRIBE_ENUM(StateLayers, Screen, Popup, Message, Alert, Overlay)

// A component of a template: its class and the name of its object.
struct ComponentVO {
  std::string Name;
  std::string Type;

  bool operator==(const ComponentVO&) const = default;
};

// A component's way out of its state.
struct TriggerInfo {
  ComponentVO Component;
  std::string Name;
  std::string Type;  // of the payload; "System.Void": none

  std::string DisplayDataType() const;  // without namespaces
  bool operator==(const TriggerInfo&) const = default;
};

// What a component accepts.
struct PayloadInfo {
  static constexpr const char* Wildcard = "*";

  std::vector<ComponentVO> Components;
  std::string PayloadType;

  std::string DisplayDataType() const;
  bool IsCompatible(const ComponentVO* component, const std::string& type) const;
};

// A template of a screen. Equal references mean the same instance on a layer.
struct AssetReference {
  std::string AssetBundleName;
  std::string AssetBundleVariant;
  std::string AssetPath;

  bool operator==(const AssetReference&) const = default;
};

class StateConfigurationInfo : public Lumen::Asset {
 public:
  StateLayers Layer = StateLayers::Screen;
  std::vector<AssetReference> AssetReferences;  // the first lies lowest
  std::vector<std::string> Scripts;             // components for the layer's own object, by class name
};

class StateInfo : public Lumen::Asset {
 public:
  const std::string& StateInfoGuid() const;  // made when first asked for
  void SetStateInfoGuid(std::string guid) { guid_ = std::move(guid); }

  Lumen::Vector2 Position;
  bool IsEntryState = false;
  bool IsExitState = false;
  Ref<StateConfigurationInfo> StateConfiguration;

 private:
  mutable std::string guid_;
};

class StateMachineInfo;
class TransitionInfo;

// A graph within another one.
class SubStateInfo : public Lumen::Asset {
 public:
  Lumen::Vector2 Position;
  std::vector<Ref<TransitionInfo>> ExitTransitions;  // from a state of the nested graph back to the outer one
  Ref<StateMachineInfo> StateMachine;
};

class TransitionInfo : public Lumen::Asset {
 public:
  static constexpr const char* DefaultTransition = "DefaultTransition";  // completes at once

  Ref<StateInfo> From;
  Ref<StateInfo> To;
  Veltro::TriggerInfo TriggerInfo;
  std::vector<ComponentVO> TargetComponents;
  Ref<Veltro::SubStateInfo> SubStateInfo;  // when it leads into a nested graph: To is a state in there
  std::string TransitionType = DefaultTransition;

  static Ref<TransitionInfo> Create(Ref<StateInfo> from, Veltro::TriggerInfo trigger, Ref<StateInfo> to,
                                    std::vector<ComponentVO> targets = {},
                                    Ref<Veltro::SubStateInfo> subState = {});
};

// The screens of the app and the ways between them, as designers draw them.
class StateMachineInfo : public Lumen::Asset {
 public:
  std::int32_t PayloadSocketMode = 0;
  std::vector<Ref<StateInfo>> States;
  std::vector<Ref<SubStateInfo>> SubStates;
  std::vector<Ref<TransitionInfo>> Transitions;
};

}  // namespace Veltro
