/*
 * Turns the words of a command line into Options, or throws an Error whose text names the option
 * at fault. Read goes through the words once; an option with a value takes the next word itself,
 * which moves the loop's index on. Flags without a value are looked up in a table, the others in a
 * chain of comparisons. Read accepts the developers' options too, so RefuseTools has to be called
 * on its result where they aren't allowed.
 */
#include "startup/Options.h"

#include <algorithm>
#include <filesystem>
#include <iterator>

#include "base/Text.h"

namespace Veltro {
namespace {

// Each name leads to the member that it sets, so a further flag needs an entry here, a field and a
// line in Help, but no branch in Read.
constexpr std::pair<std::string_view, bool Options::*> Flags[] = {
    {"--headless", &Options::Headless}, {"--consent", &Options::Consent}, {"--notices", &Options::Notices},
    {"--lucky", &Options::Lucky},       {"--monitor", &Options::Monitor}, {"--record", &Options::Record}};

Options::Command ReadCommand(const std::string& text) {
  const std::size_t blank = text.find(' ');
  // For "12 UnlockGame 110" the blank is at 2, which gives 12 seconds and the line "UnlockGame
  // 110" with its own blank. Without a blank substr takes the whole text, so "12" is read as a
  // number and is refused only for the missing blank.
  const auto seconds = ParseReal(text.substr(0, blank));
  if (!seconds || *seconds < 0 || blank == std::string::npos) {
    throw Options::Error("--do needs a number of seconds and a command, such as \"12 UnlockGame 110\"");
  }
  return {*seconds, text.substr(blank + 1)};
}

}  // namespace

// The defaults told here are written by hand: 1280x720 must agree with Width and Height in the
// header.
const char* const Options::Help = R"(Usage: ./run [options]
  --headless       no window: draws into memory (also when there is no display)
  --seconds N      quits by itself after N seconds
  --capture FILE   writes the last frame as PNG
  --size WxH       size of the window in pixels, 1280x720 by default
  --outage FROM-TO the sandbox's servers are gone from one second to another
  --expel N        after N seconds the club removes the player
  --round N        clubs compete in rounds of N seconds, by default of a day
  --link QUERY     as when a link has opened the app, such as promo=WELCOME500
  --notification DATA
                   as when a push with these data has opened it, such as promo=WELCOME500
  --remind N       reminders are due after N seconds
  --consent        the player is asked for her consent to adverts
  --notices        the house has one notice of each kind for the player
  --lucky          each round that can win a jackpot does
  --monitor        a panel tells player, payments, connections and log
  --help           this text
Where config.json has debugConsoleEnabled:
  --do "SECONDS COMMAND"
                   runs a command of the console so long after the start, such as "12 UnlockGame 110";
                   can be repeated
  --fake wallet    sells without a store
  --fake facebook  signs in without a network
  --record         records web-hosted games, for --scene Playback
  --scene NAME     starts with that scene of the developers' tools, without services and player
)";

// The words must not include the program's own name, which would be refused as an unknown option.
// When an option is repeated its last value counts, except that --do and --fake collect theirs.
Options Options::Read(std::span<const char* const> words) {
  Options options;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string option = words[i];
    // Moves the loop's index, so it may be called just once for an option. The next word is taken
    // whatever it looks like: "--link --headless" gives the link "--headless" and sets no flag.
    const auto value = [&]() -> std::string {
      if (++i == words.size()) throw Error(option + " needs a value");
      return words[i];
    };
    const auto seconds = [&] {
      const auto number = ParseReal(value());
      if (!number || *number < 0) throw Error(option + " needs a number of seconds");
      return *number;
    };
    const auto flag = std::ranges::find(Flags, option, [](const auto& one) { return one.first; });
    if (flag != std::end(Flags)) {
      options.*flag->second = true;
    } else if (option == "--seconds") {
      options.Seconds = seconds();
    } else if (option == "--capture") {
      // Made absolute at once, so that a later change of the working directory doesn't move the
      // picture.
      options.Capture = std::filesystem::absolute(value());
    } else if (option == "--size") {
      const std::string size = value();
      const std::size_t by = size.find('x');
      const auto width = ParseInteger(size.substr(0, by));
      // Without an "x" the position is npos, and npos + 1 wraps to 0, which would read the width
      // again as the height. So "1280" has to get no height here, and is refused.
      const auto height = by == std::string::npos ? std::nullopt : ParseInteger(size.substr(by + 1));
      // The range is checked on the wide integers, before the casts to int below, which therefore
      // can't lose anything.
      if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) {
        throw Error("--size needs a width and a height, such as 1280x720");
      }
      options.Width = static_cast<int>(*width);
      options.Height = static_cast<int>(*height);
    } else if (option == "--expel") {
      options.Expel = seconds();
    } else if (option == "--round") {
      options.Round = ParseInteger(value());
      if (!options.Round || *options.Round < 1) throw Error("--round needs a whole number of seconds");
    } else if (option == "--link") {
      options.Link = value();
    } else if (option == "--notification") {
      options.Notification = value();
    } else if (option == "--remind") {
      options.Remind = seconds();
    } else if (option == "--outage") {
      const std::string times = value();
      const std::size_t to = times.find('-');
      const auto from = ParseReal(times.substr(0, to));
      // Guarded like the height above: "10" alone has no second time. "10-25" gives 10 and 25,
      // "9-3" is refused because it ends before it begins, and equal times pass.
      const auto until = to == std::string::npos ? std::nullopt : ParseReal(times.substr(to + 1));
      if (!from || !until || *until < *from) {
        throw Error("--outage needs two times in seconds, such as 10-25");
      }
      options.Outage = {*from, *until};
    } else if (option == "--do") {
      options.Commands.push_back(ReadCommand(value()));
    } else if (option == "--fake") {
      options.Fakes.push_back(value());
    } else if (option == "--scene") {
      options.Scene = value();
    } else {
      throw Error("There is no option " + option);
    }
  }
  return options;
}

void Options::RefuseTools() const {
  // The first option in this order that was asked for is the one named, even if there are several.
  for (const auto& [option, isAsked] : {std::pair("--do", !Commands.empty()),
                                        {"--fake", !Fakes.empty()},
                                        {"--record", Record},
                                        {"--scene", !Scene.empty()}}) {
    if (isAsked) throw Error(std::string(option) + " needs debugConsoleEnabled in config.json");
  }
}

}  // namespace Veltro
