/*
 * Completes the state graphs of the content and checks them once they are loaded. CompleteGraphs
 * works on JSON text: it multiplies entries that name several states, joins sub-states of the same
 * name and fills in the payload types of triggers. CheckGraphs works on assets: the constructor of
 * GraphCheck collects the triggers that each state's scripts and templates offer, then holds the
 * transitions against them, and at last reports the triggers that no transition uses.
 */
#include <algorithm>
#include <boost/json.hpp>
#include <set>
#include <vector>

#include "base/Classes.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Text.h"
#include "framework/statemachine/StateMachineInfo.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

namespace json = boost::json;

template <class Visit>
void EachTrigger(const ClassInfo& component, const Visit& visit) {
  component.EachPart(nullptr, [&](const ClassInfo& part, void*) {
    for (const TriggerMember& trigger : part.Triggers) visit(trigger);
  });
}

// Whether the trigger's payload is really a T. The payload's name can't tell, since Text and
// std::string share one in graphs, so a component is created and its member of that name is cast
// to a Trigger of T. A class that can't be created gives false.
template <class T>
bool HandsOver(const TriggerInfo& trigger) {
  const auto component = Classes::Create<Tracked>(trigger.Component.Type);
  if (!component) return false;
  bool found = false;
  Classes::Of(*component)
      ->EachPart(dynamic_cast<void*>(component.Get()), [&](const ClassInfo& part, void* owner) {
        for (const TriggerMember& member : part.Triggers) {
          auto* own = static_cast<AnyTrigger*>(member.Address(owner));
          found |= member.Name == trigger.Name && dynamic_cast<Trigger<T>*>(own);
        }
      });
  return found;
}

// Asks by trying: a component of the class is created, and that works only if it has the payload
// interface for T.
template <class T>
bool Takes(const ClassInfo& component) {
  return static_cast<bool>(Classes::Create<IStateComponentWithPayload<T>>(component.Name));
}

// Empty where there is no such text.
std::string TextAt(const json::value& object, std::string_view name) {
  const json::value* value = object.is_object() ? object.get_object().if_contains(name) : nullptr;
  return value && value->is_string() ? std::string(value->get_string()) : "";
}

// The entries of a graph's list. One whose "From" names several states stands for as many entries, and a star
// in it for the state's name.
json::array ForEachState(const json::array& entries) {
  // With "From": ["#Shop", "#Park"], an entry named "*Kiosk" becomes "ShopKiosk" from "#Shop" and
  // "ParkKiosk" from "#Park". An entry with a single state or none is kept as it is, stars
  // included, and an empty list leaves no entry.
  json::array all;
  for (const json::value& entry : entries) {
    const json::value* from = entry.as_object().if_contains("From");
    if (!from || !from->is_array()) {
      all.push_back(entry);
      continue;
    }
    for (const json::value& state : from->get_array()) {
      const std::string_view path = state.as_string();
      const std::string_view name = path.substr(path.find('#') + 1);
      // Replaced in the serialized text, so that stars at any depth are reached, such as in an
      // exit's "To". From is set afterwards because the copy still holds the whole list.
      json::value own = json::parse(Replace(json::serialize(entry), "*", name));
      own.as_object()["From"] = state;
      all.push_back(std::move(own));
    }
  }
  return all;
}

// An entry without a graph of its own adds its exits to the one of the same name.
json::array JoinSubStates(const json::array& entries) {
  json::array joined;
  for (const json::value& entry : entries) {
    // Only entries already joined are searched, so the one with the graph must come before those
    // that add exits to it. An entry that finds no namesake stays as an entry of its own.
    const auto whole = std::ranges::find(joined, TextAt(entry, "name"),
                                         [](const json::value& one) { return TextAt(one, "name"); });
    if (whole == joined.end() || entry.as_object().contains("StateMachine")) {
      joined.push_back(entry);
      continue;
    }
    json::array& exits = whole->at("ExitTransitions").as_array();
    for (const json::value& exit : entry.at("ExitTransitions").as_array()) exits.push_back(exit);
  }
  return joined;
}

// Goes through the value from the inside out. An object whose Component names a described class
// gets the payload type of the trigger called Name as its Type; other objects are left alone.
void FillTypes(json::value& value) {
  if (json::array* items = value.if_array()) {
    for (json::value& item : *items) FillTypes(item);
  } else if (json::object* members = value.if_object()) {
    for (auto& member : *members) FillTypes(member.value());
    const json::value* component = members->if_contains("Component");
    const ClassInfo* info = component ? Classes::Find(TextAt(*component, "Type")) : nullptr;
    if (!info) return;
    EachTrigger(*info, [&](const TriggerMember& trigger) {
      // emplace doesn't replace a Type that is already written in the graph. It may move the
      // object's members, so it has to come after the loop over them and after the last use of
      // component.
      if (trigger.Name == TextAt(value, "Name")) members->emplace("Type", trigger.Payload);
    });
  }
}

// Holds the findings of one check. States and classes are kept as plain pointers, so the assets
// must outlive it. EachGraph sets path_ so that Warn can name the file at hand.
class GraphCheck {
 public:
  GraphCheck(const ContentAssets& assets, const ContentFiles& files) : assets_(assets) {
    // Transitions may lead from one graph into another.
    EachGraph([this](const StateMachineInfo& graph) {
      for (const auto& state : graph.States) Read(*state);
    });
    EachGraph([this](const StateMachineInfo& graph) {
      for (const auto& transition : graph.Transitions) Check(*transition);
      for (const auto& inner : graph.SubStates) {
        if (!inner->StateMachine) Warn(*inner, "StateMachine", "it is missing");
        for (const auto& transition : inner->ExitTransitions) Check(*transition);
      }
    });
    CheckWays(files);
  }

 private:
  // What can lead out of a state.
  struct Way {
    const StateInfo* From;
    TriggerInfo Trigger;
    // Set by Check once a transition uses the trigger; CheckWays looks at those where it stays
    // false.
    bool IsBound = false;
  };

  template <class Visit>
  void EachGraph(const Visit& visit) {
    for (const auto& [path, asset] : assets_) {
      path_ = path;
      if (const auto graph = dynamic_pointer_cast<StateMachineInfo>(asset)) visit(*graph);
    }
  }

  void Warn(const Lumen::Asset& where, std::string_view field, const std::string& message) const {
    Lumen::EngineLog::Warning(
        Format("{0}: {1}, {2}.{3}: {4}", path_, where.Name(), TypeName(typeid(where)), field, message));
  }

  void Read(const StateInfo& state) {
    if (!state.StateConfiguration) return Warn(state, "StateConfiguration", "it is missing");
    const StateConfigurationInfo& configuration = *state.StateConfiguration;
    if (configuration.Layer == StateLayers::Overlay) Warn(state, "Layer", "there is no layer Overlay");

    for (const std::string& script : configuration.Scripts) {
      const ClassInfo* info = Classes::Find(script);
      if (!info) Warn(state, "Scripts", "there is no class " + script);
      // For a script, the layer's name stands where a template's component has the name of its
      // object, so a transition must give the layer as the component's name.
      if (info) Offer(state, boost::describe::enum_to_string(configuration.Layer, ""), *info);
    }
    for (const AssetReference& reference : configuration.AssetReferences) {
      const auto found = assets_.find(ToLower(reference.AssetPath));
      const auto shown =
          found == assets_.end() ? nullptr : dynamic_pointer_cast<Lumen::Template>(found->second);
      if (!shown) {
        Warn(state, "AssetPath", "there is no template " + reference.AssetPath);
        continue;
      }
      const auto components = shown->Original()->GetAllBelow<Lumen::Component>(Lumen::Object::Search::All);
      for (const auto& component : components) {
        const ClassInfo* info = Classes::Of(*component);
        if (info) Offer(state, component->Owner().Name(), *info);
      }
    }
  }

  void Offer(const StateInfo& state, const std::string& object, const ClassInfo& component) {
    // Kept even for a component without triggers, as it may be the one that takes a payload.
    shown_.emplace(&state, &component);
    EachTrigger(component, [&](const TriggerMember& trigger) {
      ways_.push_back(
          {&state, {{object, component.Name}, std::string(trigger.Name), std::string(trigger.Payload)}});
    });
  }

  // Goes on after a missing To or an unknown class, to report as much as possible in one run.
  // Without From it has to stop, as there is no state whose ways could be searched.
  void Check(const TransitionInfo& transition) {
    if (!transition.To) Warn(transition, "To", "it is missing");
    if (!Classes::Find(transition.TransitionType)) {
      Warn(transition, "TransitionType", "there is no class " + transition.TransitionType);
    }
    if (!transition.From) return Warn(transition, "From", "it is missing");
    const TriggerInfo& trigger = transition.TriggerInfo;
    const auto way = std::ranges::find_if(ways_, [&](const Way& one) {
      return one.From == transition.From.Get() && one.Trigger.Component == trigger.Component &&
             one.Trigger.Name == trigger.Name;
    });
    if (way == ways_.end()) {
      return Warn(transition, "TriggerInfo",
                  Format("{0} shows no {1} with a {2} that has the trigger {3}", transition.From->Name(),
                         trigger.Component.Name, trigger.Component.Type, trigger.Name));
    }
    way->IsBound = true;
    if (way->Trigger.Type != trigger.Type) {
      Warn(transition, "TriggerInfo.Type", Format("{0} hands over {1}", trigger.Name, way->Trigger.Type));
    }
    // A missing To has no components in shown_, so LosesText is false then and To isn't asked for
    // its name.
    if (LosesText<Text, std::string>(transition) || LosesText<std::string, Text>(transition)) {
      Warn(transition, "TriggerInfo",
           Format("{0} hands over another kind of text than {1} takes (Text and std::string)", trigger.Name,
                  transition.To->Name()));
    }
  }

  // A dead trigger is no mistake as long as the screen behind it is still to be made.
  void CheckWays(const ContentFiles& files) const {
    std::set<std::string> excused;  // "State: Component.Trigger"
    std::set<std::string> needless;
    // Triggers.json gives for each reason a list of texts such as "Street: Postbox.Card". Without
    // the file nothing is excused.
    if (const auto notes = files.find("Triggers.json"); notes != files.end()) {
      const KeptJson reasons = KeptJson::Parse(notes->second);
      for (const auto& [reason, triggers] : reasons->EachMember()) {
        for (const JsonValue trigger : triggers.EachItem()) excused.insert(trigger.AsString());
      }
      needless = excused;
    }
    for (const Way& way : ways_) {
      if (way.IsBound) continue;
      const std::string name =
          Format("{0}: {1}.{2}", way.From->Name(), way.Trigger.Component.Type, way.Trigger.Name);
      // Taken from a copy, since excused is still needed: two objects with the same class give the
      // same name.
      needless.erase(name);
      if (excused.contains(name)) continue;
      Lumen::EngineLog::Information(Format("Warning: nothing happens when {0} fires {1} in the state {2}",
                                           way.Trigger.Component.Type, way.Trigger.Name, way.From->Name()));
    }
    for (const std::string& name : needless) {
      Lumen::EngineLog::Information(
          Format("Warning: Triggers.json excuses {0}, which leads somewhere", name));
    }
  }

  // Both kinds have the same name in graphs, but a component takes only the one that it means.
  template <class TGiven, class TTaken>
  bool LosesText(const TransitionInfo& transition) const {
    // True only if some component of the target state takes the other kind and not the given one.
    // A component that takes both gets its text, and a state where none takes text has nothing to
    // lose.
    const auto [first, last] = shown_.equal_range(transition.To.Get());
    return HandsOver<TGiven>(transition.TriggerInfo) && std::any_of(first, last, [](const auto& shown) {
             return Takes<TTaken>(*shown.second) && !Takes<TGiven>(*shown.second);
           });
  }

  const ContentAssets& assets_;
  std::string path_;
  std::vector<Way> ways_;
  std::multimap<const StateInfo*, const ClassInfo*> shown_;  // the components of each state
};

}  // namespace

void CompleteGraphs(ContentFiles& files) {
  for (auto& [path, contents] : files) {
    if (!path.ends_with(".asset")) continue;
    json::value graph = json::parse(contents);
    if (TextAt(graph, "class") != "StateMachineInfo") continue;
    try {
      json::object& members = graph.as_object();
      if (json::value* transitions = members.if_contains("Transitions")) {
        *transitions = ForEachState(transitions->as_array());
      }
      if (json::value* subStates = members.if_contains("SubStates")) {
        // Stars are replaced first, for JoinSubStates compares the final names: "*Kiosk" has to be
        // "ParkKiosk" before exits can be added to it.
        json::array all = ForEachState(subStates->as_array());
        for (json::value& one : all) one.as_object().erase("From");  // it lies in no state
        *subStates = JoinSubStates(all);
      }
      FillTypes(graph);
      // Set last, so a graph that fails on the way keeps its old text while the error is logged
      // and the next file is tried.
      contents = json::serialize(graph);
    } catch (const std::exception& error) {
      Lumen::EngineLog::Error(Format("{0}: {1}", path, error));
    }
  }
}

void CheckGraphs(const ContentAssets& assets, const ContentFiles& files) { GraphCheck(assets, files); }

}  // namespace Veltro
