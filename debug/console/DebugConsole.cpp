#include "debug/console/DebugConsole.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <limits>
#include <optional>
#include <tuple>

#include "base/Classes.h"
#include "debug/console/DebugCommand.h"
#include "lumen/device/Files.h"
#include "lumen/device/Input.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Background.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"

namespace Veltro {
namespace {

constexpr double HoldingTime = 2;
constexpr std::size_t MostRecent = 20;
constexpr const char* RecentKey = "DebugConsoleCommands";  // one a line

// Blanks divide words, but not inside quotes.
std::vector<Text> WordsOf(std::string_view line) {
  std::vector<Text> words;
  for (;;) {
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    if (line.empty()) return words;
    const bool quoted = line.starts_with('"');
    if (quoted) line.remove_prefix(1);
    const std::size_t end = std::min(line.find(quoted ? '"' : ' '), line.size());
    words.emplace_back(line.substr(0, end));
    line.remove_prefix(std::min(end + 1, line.size()));
  }
}

bool CanBeRead(const Text& word, CommandInfo::Parameter as) {
  switch (as) {
    case CommandInfo::Parameter::Int32:
      return word && ParseInteger<std::int32_t>(*word);
    case CommandInfo::Parameter::Int64:
      return word && ParseInteger(*word);
    case CommandInfo::Parameter::Single: {
      const auto number = word ? ParseReal(*word) : std::nullopt;
      return number && std::abs(*number) <= std::numeric_limits<float>::max();
    }
    default:
      return true;
  }
}

// Over how much of the name the letters are spread, in their order; none: it doesn't hold them.
std::optional<std::size_t> SpreadIn(std::string_view name, std::string_view letters) {
  std::optional<std::size_t> least;
  for (std::size_t begin = 0; begin < name.size(); ++begin) {
    std::size_t at = begin;
    std::size_t found = 0;
    for (; at < name.size() && found < letters.size(); ++at) {
      if (EqualsIgnoringCase(name.substr(at, 1), letters.substr(found, 1))) ++found;
    }
    if (found < letters.size()) break;
    least = std::min(least.value_or(at - begin), at - begin);
  }
  return least;
}

bool IsHeldInCorner() {
  const auto touch = Lumen::Input::FirstFinger() ? Lumen::Input::FirstFinger() : Lumen::Input::MouseButton();
  const float corner = static_cast<float>(std::min(Lumen::Screen::Width(), Lumen::Screen::Height())) / 8;
  return touch && touch->Phase != Lumen::TouchPhase::Ended && touch->Position.X < corner &&
         touch->Position.Y > static_cast<float>(Lumen::Screen::Height()) - corner;
}

// The file is only a way to the bytes.
std::string PngOf(const Lumen::Texture& picture, const std::filesystem::path& file) {
  struct Passing {
    ~Passing() {
      std::error_code ignored;
      remove(File, ignored);
    }
    const std::filesystem::path& File;
  };
  const Passing passing{file};
  picture.SavePng(file);
  return Lumen::Files::Read(file);
}

}  // namespace

DESCRIBE(DebugConsole, (Lumen::Component), (Panel, Shade, DisablesUi, Close))

Lumen::Handle<DebugConsole> DebugConsole::Instance() { return Lumen::World::Find<DebugConsole>(); }

void DebugConsole::WhenCreated() {
  Owner().Persist();
  Lumen::EngineLog::ReceivedThreaded.Add(this, [log = log_](const std::string& line, const std::string&,
                                                            Lumen::LogKind kind) { log->Add(line, kind); });
}

// ---- Commands

void DebugConsole::Register(const Ref<DebugCommand>& commands) {
  for (const CommandInfo& info : CommandClass::Of(*commands).Commands())
    commands_.push_back({&info, commands});
}

void DebugConsole::Unregister(const Ref<DebugCommand>& commands) {
  std::erase_if(commands_, [&](const Known& known) { return known.Object == commands; });
}

std::string DebugConsole::Run(std::string_view line) {
  Lumen::EngineLog::Information("> " + std::string(line));
  const auto console = Instance();
  const std::string answer = console ? console->Execute(line) : "There is no console";
  if (!answer.empty()) Lumen::EngineLog::Warning(answer);
  return answer;
}

std::string DebugConsole::Execute(std::string_view line) {
  std::vector<Text> words = WordsOf(line);
  if (words.empty()) return {};
  const std::string name = *words.front();
  const Known* found = Find(name);
  if (!found) {
    const auto similar = SuggestionsFor(name);
    return Format("There is no command {0}.{1}", name, similar.empty() ? "" : " " + similar[0].Usage + "?");
  }
  const Known command = *found;  // it may unregister itself
  words.erase(words.begin());
  const auto& parameters = command.Info->Parameters;
  const bool tooMany = words.size() > parameters.size();
  words.resize(parameters.size());
  if (tooMany || !std::ranges::equal(words, parameters, &CanBeRead)) return command.Info->Usage();
  Remember(line);
  try {
    command.Info->Run(*command.Object, words);
  } catch (...) {
    return FullText(CurrentFailure());
  }
  return {};
}

const DebugConsole::Known* DebugConsole::Find(std::string_view name) const {
  const auto known = std::ranges::find_if(
      commands_, [name](const Known& one) { return EqualsIgnoringCase(one.Info->Name, name); });
  return known == commands_.end() ? nullptr : &*known;
}

std::vector<DebugConsole::Suggestion> DebugConsole::SuggestionsFor(std::string_view typed) const {
  std::vector<Suggestion> suggestions;
  const std::vector<Text> words = WordsOf(typed);
  if (words.empty()) {
    for (const std::string& line : RecentCommands()) {
      const Known* known = Find(*WordsOf(line).at(0));
      suggestions.push_back({line, line, known ? known->Info->Description : ""});
    }
    return suggestions;
  }
  std::vector<std::pair<std::size_t, const CommandInfo*>> fitting;
  for (const Known& known : commands_) {
    if (const auto spread = SpreadIn(known.Info->Name, *words[0])) fitting.emplace_back(*spread, known.Info);
  }
  std::ranges::sort(fitting, {}, [](const auto& one) { return std::tie(one.first, one.second->Name); });
  for (const auto& [spread, info] : fitting) {
    suggestions.push_back(
        {info->Name + (info->Parameters.empty() ? "" : " "), info->Usage(), info->Description});
  }
  return suggestions;
}

// ---- Recent lines

std::vector<std::string> DebugConsole::RecentCommands() const {
  std::vector<std::string> lines;
  const std::string kept = Lumen::Preferences::GetText(RecentKey).value_or("");
  for (const std::string_view line : Split(kept, '\n')) {
    if (!WordsOf(line).empty()) lines.emplace_back(line);
  }
  return lines;
}

void DebugConsole::Remember(std::string_view line) {
  std::vector<std::string> lines = RecentCommands();
  std::erase(lines, line);
  lines.emplace(lines.begin(), line);
  if (lines.size() > MostRecent) lines.resize(MostRecent);
  Lumen::Preferences::SetText(RecentKey, Join(lines, "\n"));
  Lumen::Frames::Attempt(this, &Lumen::Preferences::Save);
}

void DebugConsole::ClearRecentCommands() {
  Lumen::Preferences::Delete(RecentKey);
  Lumen::Preferences::Save();
}

// ---- The screen

bool DebugConsole::Visible() const { return Panel && Panel->Active(); }

void DebugConsole::SetVisible(bool visible) {
  if (Shade) Shade->SetActive(visible && DisablesUi);
  if (Panel) Panel->SetActive(visible);
}

void DebugConsole::EachFrame() {
  held_ = IsHeldInCorner() ? held_ + Lumen::FrameTime::RealDelta() : 0;
  const bool pressed = Lumen::Input::WentDown(Lumen::Key::F1);
  if (Visible()) {
    if (pressed) Close();
  } else if (pressed || held_ >= HoldingTime) {
    Lumen::Frames::Attempt(this, [this] { Opening.Raise(); });
    SetVisible(true);
  }
}

// ---- The log as a file

void DebugConsole::Export(const std::string& file, bool withPicture, const Listener<bool>& finished) {
  StartRoutine(Save(file, withPicture, finished));
}

Lumen::Routine DebugConsole::Save(std::string file, bool withPicture, Listener<bool> finished) {
  Ref<Lumen::Texture> picture;
  if (withPicture) {
    const auto canvas = Owner().Get<Lumen::Canvas>();  // would hide what the picture is to show
    if (canvas) canvas->SetEnabled(false);
    co_yield Lumen::EndOfFrame{};
    Lumen::Frames::Attempt(this, [&] { picture = Lumen::Screen::Capture(); });
    if (canvas) canvas->SetEnabled(true);
  }
  Lumen::Background::Run([file, picture, log = log_, finished]() -> Lumen::Background::Answer {
    Failure problem;
    try {
      const std::string png = picture ? PngOf(*picture, file + ".png") : "";
      Lumen::Files::Write(file, DebugConsoleLog::ToHtml(log->Lines(), png));
    } catch (...) {
      problem = CurrentFailure();
    }
    return [problem, finished, picture] {
      if (problem) Lumen::EngineLog::Warning("The log can't be saved: " + FullText(problem));
      if (finished) finished(!problem);
    };
  });
}

}  // namespace Veltro
