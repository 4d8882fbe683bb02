/*
 * Names the fields of the graph's types, so that a graph file can fill them in, and holds their
 * few methods. A transition ties two states to a trigger. A payload decides by component and type
 * whether it fits.
 */
#include "framework/statemachine/StateMachineInfo.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/Guid.h"

namespace Veltro {
namespace {

// "Alpha.Map<Alpha.Text,Alpha.Outer+Inner>" becomes "Map<Text,Inner>".
std::string WithoutNamespaces(std::string_view type) {
  std::string text;
  std::size_t name = 0;  // where the last one starts
  for (const char character : type) {
    if (character == '.' || character == '+') {
      // Cuts back to where this name began: in "Map<Alpha.Text" the dot drops "Alpha" and leaves
      // "Map<".
      text.resize(name);
      continue;
    }
    text += character;
    // The next name starts here, so a later dot can't cut away what stands before it.
    if (character == '<' || character == ',') name = text.size();
  }
  return text;
}

}  // namespace

DESCRIBE(ComponentVO, (), (Name, Type))
DESCRIBE(TriggerInfo, (), (Component, Name, Type))
DESCRIBE(PayloadInfo, (), (Components, PayloadType))
DESCRIBE(AssetReference, (), (AssetBundleName, AssetBundleVariant, AssetPath))
DESCRIBE(StateConfigurationInfo, (Lumen::Asset), (Layer, AssetReferences, Scripts))
DESCRIBE(StateInfo, (Lumen::Asset),
         (StateInfoGuid, SetStateInfoGuid, Position, IsEntryState, IsExitState, StateConfiguration))
DESCRIBE(SubStateInfo, (Lumen::Asset), (Position, ExitTransitions, StateMachine))
DESCRIBE(TransitionInfo, (Lumen::Asset),
         (From, To, TriggerInfo, TargetComponents, SubStateInfo, TransitionType))
DESCRIBE(StateMachineInfo, (Lumen::Asset), (PayloadSocketMode, States, SubStates, Transitions))

std::string TriggerInfo::DisplayDataType() const { return WithoutNamespaces(Type); }

std::string PayloadInfo::DisplayDataType() const { return WithoutNamespaces(PayloadType); }

bool PayloadInfo::IsCompatible(const ComponentVO* component, const std::string& type) const {
  // Without components it fits just a trigger that has none either, and the trigger's type doesn't
  // matter.
  if (Components.empty()) return PayloadType == Wildcard && !component;
  // Components are compared by name and class, so another object of the same class doesn't fit.
  return component && type == PayloadType && std::ranges::count(Components, *component) > 0;
}

const std::string& StateInfo::StateInfoGuid() const {
  // An identifier set as empty counts as none and is made anew.
  if (guid_.empty()) guid_ = NewGuid();
  return guid_;
}

Ref<TransitionInfo> TransitionInfo::Create(Ref<StateInfo> from, Veltro::TriggerInfo trigger,
                                           Ref<StateInfo> to, std::vector<ComponentVO> targets,
                                           Ref<Veltro::SubStateInfo> subState) {
  // TransitionType keeps its default, which completes at once.
  auto transition = MakeRef<TransitionInfo>();
  transition->From = std::move(from);
  transition->To = std::move(to);
  transition->TriggerInfo = std::move(trigger);
  transition->TargetComponents = std::move(targets);
  transition->SubStateInfo = std::move(subState);
  return transition;
}

}  // namespace Veltro
