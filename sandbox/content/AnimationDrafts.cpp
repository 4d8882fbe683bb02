/*
 * Drafts an animation graph for each animation class that has no designed one. The states are read
 * from the parameter of the class's AnimationComplete method. Each becomes a clip with a trigger
 * of the same name, and at its end the clip calls that method with the state that ReportFor picks.
 */
#include <algorithm>
#include <vector>

#include "base/Format.h"
#include "base/Json.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/Holders.h"

namespace Veltro {
namespace {

std::vector<std::string> StatesOf(const ClassInfo& animation) {
  std::vector<std::string> states;
  void* none = nullptr;
  const MethodInfo* report = animation.FindMethod("AnimationComplete", none);
  // Asks for the names of 0, 1, 2 and so on until one is empty, so states behind a gap in the
  // numbering would be missed. A class without the method has no states.
  for (std::int32_t state = 0; report; ++state) {
    const std::string name = report->Parameter->Text(&state);
    if (name.empty()) break;
    states.push_back(name);
  }
  return states;
}

// What the clip of a state reports at its end: that it is complete, where there is such a state.
std::string ReportFor(std::size_t state, const std::vector<std::string>& states) {
  const std::string complete = states[state] + "Complete";
  if (std::ranges::find(states, complete) != states.end()) return complete;
  // Without a completion of its own, a state takes the next one in the list that ends like one,
  // going round past the end: of Completed, In, Out, the state Out finds Completed. If there is
  // none, it reports itself.
  for (std::size_t i = 1; i < states.size(); ++i) {
    const std::string& next = states[(state + i) % states.size()];
    for (const std::string_view ending : {"Complete", "Completed", "Ended"}) {
      if (next.ends_with(ending)) return next;
    }
  }
  return states[state];
}

// A clip for each state, started by the trigger of that name.
std::string MakeGraph(const ClassInfo& animation) {
  constexpr double Length = .3;
  JsonWriter json(JsonWriter::Style::Spaced);
  const std::vector<std::string> states = StatesOf(animation);
  json.BeginObject().Key("class").Value("Lumen.AnimationGraph").Key("States").BeginArray();
  json.BeginObject().Key("Name").Value("Idle").EndObject();
  for (std::size_t i = 0; i < states.size(); ++i) {
    json.BeginObject().Key("Name").Value(states[i]).Key("Clip").BeginObject().Key("Length").Value(Length);
    // The call comes at the very end of the clip, hence the same Length.
    json.Key("Calls").BeginArray().BeginObject().Key("Time").Value(Length);
    json.Key("Method").Value("AnimationComplete").Key("Argument").Value(ReportFor(i, states));
    json.EndObject().EndArray().EndObject().EndObject();
  }
  json.EndArray().Key("Changes").BeginArray();
  for (const std::string& state : states) {
    // A change names no state to come from, just its target and trigger.
    json.BeginObject().Key("To").Value(state).Key("Trigger").Value(state).EndObject();
  }
  json.EndArray().EndObject();
  return json.Text();
}

}  // namespace

void AddAnimationDrafts(ContentFiles& files) {
  for (const ClassInfo* info : Classes::All()) {
    if (!info->IsA(typeid(AnimationBehaviour))) continue;
    const std::string path = Format("Assets/AppAssets/Animations/{0}.asset", SimpleName(*info));
    // A file that is already there wins, so a draft never replaces a designed graph.
    if (!files.contains(path)) files.emplace(path, MakeGraph(*info));
  }
}

}  // namespace Veltro
