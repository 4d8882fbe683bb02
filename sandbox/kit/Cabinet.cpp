#include "sandbox/kit/Cabinet.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace Ferrowane {
namespace {

// The lobby's screens are so wide, and its strips so high.
constexpr float ScreenWidth = 1920;
constexpr float WidestRatio = 2.25f;  // on wider ones the height counts
constexpr float UprightScreenWidth = 1080;
constexpr float HomeStrip = 100;
constexpr float JackpotBar = 90;

int LengthOf(const boost::json::object& configuration, const char* member) {
  const float value = configuration.at(member).to_number<float>();
  return static_cast<int>(std::lround(std::clamp(value, -8192.f, 8192.f)));
}

// The screen that the game was started for. The device has its longer side as its width, also when it stands
// upright.
SDL_Point ScreenOf(const boost::json::object& configuration) {
  SDL_Point screen{LengthOf(configuration, "deviceWidth"), LengthOf(configuration, "deviceHeight")};
  if (LengthOf(configuration, "gameHeight") > LengthOf(configuration, "gameWidth"))
    std::swap(screen.x, screen.y);
  return screen;
}

// The part of the screen that the game has been given, in pixels. It may reach beyond the screen. On another
// screen it has the same share.
SDL_Rect AreaOf(const boost::json::object& configuration, SDL_Point screen) {
  const SDL_Point first = ScreenOf(configuration);
  const auto share = [&](const char* member, int now, int then) {
    return LengthOf(configuration, member) * now / std::max(then, 1);
  };
  const SDL_Rect game{share("gameX", screen.x, first.x), share("gameY", screen.y, first.y),
                      share("gameWidth", screen.x, first.x), share("gameHeight", screen.y, first.y)};
  const SDL_Rect whole{0, 0, screen.x, screen.y};
  SDL_Rect area;
  if (!SDL_IntersectRect(&game, &whole, &area) || area.w < 160 || area.h < 90) {
    throw std::runtime_error("the game has no place on the screen");
  }
  return area;
}

constexpr Ink Gold{0xfff6c8, 0xf0a62e, true};
constexpr Ink Plain{0xffffff, 0xd8dcec, true};
constexpr Ink Caption{0xe9c98a, 0xc79a55, false};
constexpr Ink Dim{0x8f8a96, 0x6d6874, false};

}  // namespace

Cabinet::Cabinet(const Machine& machine) : Cabinet(machine, ScreenOf(machine.Configuration())) {}

Cabinet::Cabinet(const Machine& machine, SDL_Point screen)
    : gameFolder_(boost::json::value_to<std::string>(machine.Configuration().at("paths").at(0))),
      commonFolder_(boost::json::value_to<std::string>(machine.Configuration().at("paths").at(2))),
      words_(boost::json::value_to<std::string>(machine.Configuration().at("locale"))),
      letters_(commonFolder_ / "letters.ttf"),
      screen_(screen),
      area_(AreaOf(machine.Configuration(), screen)),
      layout_(IsUpright() ? UprightCabinet : WideCabinet) {
  const Game& game = machine.Rules();
  const auto width = static_cast<float>(area_.w);
  const auto screenWidth = static_cast<float>(screen_.x);
  const float unit = IsUpright()
                         ? screenWidth / UprightScreenWidth
                         : std::min(screenWidth, static_cast<float>(screen_.y) * WidestRatio) / ScreenWidth;
  const float strips = (HomeStrip + (game.HasJackpotBar ? JackpotBar : 0)) * unit;
  const float height = static_cast<float>(area_.h) - std::max(strips - static_cast<float>(area_.y), 0.f);
  scale_ = std::min(height / layout_.Height, width / layout_.NeededWidth);
  left_ = static_cast<float>(area_.x) + (width - layout_.Width * scale_) / 2;
  top_ = static_cast<float>(area_.y + area_.h) - layout_.Height * scale_;
  stage_ = MakeOpaquePicture(screen_.x, screen_.y);
  BuildBackground(game);

  for (const CabinetLayout::Knob& knob : layout_.Knobs) {
    knobs_.push_back(Read(knob.Button == Button::Spin ? "spin" : "button", 2 * knob.Radius, 2 * knob.Radius));
  }
  banner_ = Read("banner", 720, 150);
  board_ = Read("board", 1040, 560);
  meter_ = Read("meter", 144, 62);
  coin_ = Read("coin", 54, 54);
  lamp_ = Read("lamp", 40, 40);

  const auto reels = static_cast<int>(game.Reels.size());
  const int reel = Across(std::min(layout_.WidestWindow / static_cast<float>(reels), layout_.WidestReel));
  const int row = Across(layout_.WindowHeight / static_cast<float>(game.Rows));
  reels_.emplace(
      game, gameFolder_, ReadPicture(commonFolder_ / "halo.png"),
      SDL_Rect{X(layout_.Width / 2) - reel * reels / 2, Y(layout_.WindowTop), reel * reels, row * game.Rows});
  PlaceLamps(static_cast<float>(reel * reels) / scale_);
}

// All around the window, but not on the machine's name.
void Cabinet::PlaceLamps(float windowWidth) {
  constexpr float Gap = 44;
  constexpr float ToWindow = 13;
  constexpr float HalfName = 212;
  const float width = windowWidth + 2 * ToWindow;
  const float height = layout_.WindowHeight + 2 * ToWindow;
  const float left = (layout_.Width - width) / 2;
  const float top = layout_.WindowTop - ToWindow;
  const auto place = [&](float x, float y, float toX, float toY) {
    const int count = static_cast<int>(std::lround((std::abs(toX) + std::abs(toY)) / Gap));
    for (int i = 0; i < count; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(count);
      const SDL_Point lamp{X(x + toX * share), Y(y + toY * share)};
      const bool isHidden =
          !IsUpright() && toX > 0 && std::abs(lamp.x - X(layout_.Width / 2)) < Across(HalfName);
      if (!isHidden) lamps_.push_back(lamp);
    }
  };
  place(left, top, width, 0);
  place(left + width, top, 0, height);
  place(left + width, top + height, -width, 0);
  place(left, top + height, 0, -height);
}

// A game can have a part of its own.
Picture Cabinet::Read(const std::string& name, float width, float height) const {
  const std::string file = name + ".png";
  const Picture read = ReadPicture((exists(gameFolder_ / file) ? gameFolder_ : commonFolder_) / file);
  return Resize(read, Across(width), Across(height));
}

void Cabinet::BuildBackground(const Game& game) {
  background_ = MakeOpaquePicture(screen_.x, screen_.y);
  const Picture scene = ReadPicture(gameFolder_ / "backdrop.png");
  const double cover = std::max(1. * screen_.x / scene->w, 1. * screen_.y / scene->h);
  const auto cut = [&](int length) { return static_cast<int>(std::ceil(length * cover)); };
  PaintAround(Resize(scene, cut(scene->w), cut(scene->h)), background_, screen_.x / 2, screen_.y / 2);
  if (IsUpright()) {
    constexpr float NameWidth = 580;
    Paint(Read("upright", layout_.Width, layout_.Height), background_, X(0), Y(0));
    PaintAround(letters_.Write(game.Title, Across(66), Gold, Across(NameWidth)), background_,
                X(layout_.Width / 2), Y(60));
  } else {
    constexpr float ConsoleTop = 560;
    Paint(Read("cabinet", layout_.Width, layout_.Height), background_, X(0), Y(0));
    Paint(Read("console", layout_.Width, layout_.Height - ConsoleTop), background_, X(0), Y(ConsoleTop));
  }
}

std::optional<Button> Cabinet::Find(float x, float y) const {
  for (const CabinetLayout::Knob& knob : layout_.Knobs) {
    const float dx = x - static_cast<float>(X(knob.X));
    const float dy = y - static_cast<float>(Y(knob.Y));
    if (std::hypot(dx, dy) < (knob.Radius + 5) * scale_) return knob.Button;
  }
  return {};
}

std::optional<Button> Cabinet::Release(float x, float y) {
  const auto held = std::exchange(held_, std::nullopt);
  return Find(x, y) == held ? held : std::nullopt;
}

void Cabinet::Draw(const Machine& machine, const LumenFrame& frame) {
  const Moment moment(machine);
  std::vector<std::int64_t> shown = machine.Jackpots();
  shown.insert(shown.end(), {machine.Balance(), machine.Stake(), machine.BestWin(), moment.Won,
                             machine.IsAutoPlaying(), machine.ShowsWins(), machine.LacksCoins(), moment.IsLit,
                             held_ ? static_cast<int>(*held_) : -1});
  for (const auto& knob : layout_.Knobs) shown.push_back(machine.CanPress(knob.Button));
  const bool moves = machine.IsPlaying() || moment.IsLit || machine.LacksCoins();
  const bool isNew = pixels_ != frame.pixels || width_ != frame.width || height_ != frame.height;
  if (!moves && !isNew && shown == shown_) return;

  const Picture screen = Own(SDL_CreateRGBSurfaceWithFormatFrom(frame.pixels, frame.width, frame.height, 32,
                                                                frame.pitch, SDL_PIXELFORMAT_ARGB8888));
  if (isNew) SDL_FillRect(screen.get(), nullptr, 0xff000000);
  pixels_ = frame.pixels;
  width_ = frame.width;
  height_ = frame.height;
  shown_ = shown;

  Paint(background_, stage_, 0, 0, {.Mode = SDL_BLENDMODE_NONE});
  DrawLamps(moment);
  reels_->Draw(moment, stage_);
  if (moment.Lit.size() == 1) DrawAmount(moment.Lit[0], moment);
  DrawConsole(machine, moment);
  DrawJackpots(machine);
  DrawNews(machine, moment);
  if (machine.ShowsWins()) DrawPays(machine);
  Paint(stage_, screen, 0, 0, {.Mode = SDL_BLENDMODE_NONE});
}

// They run around turning reels, and blink at a win.
void Cabinet::DrawLamps(const Moment& moment) {
  const int step = static_cast<int>(moment.Time * 9);
  for (int i = 0; i < std::ssize(lamps_); ++i) {
    const bool isDim = moment.IsTurning ? (i + 2 * step) % 3 > 0 : moment.IsLit && (i + step / 2) % 2 > 0;
    PaintAround(lamp_, stage_, lamps_[i].x, lamps_[i].y, {.Light = isDim ? 110 : 255});
  }
}

// Below the last symbol that counts.
void Cabinet::DrawAmount(const Win& win, const Moment& moment) {
  const int row = moment.Rules.Lines[win.Line][win.Count - 1];
  const SDL_Point centre = reels_->CentreOf({win.Count - 1, row});
  const float below = layout_.WindowHeight / static_cast<float>(moment.Rules.Rows) * .37f;
  const std::int64_t coins = moment.Round.Stake * win.Pay / 100;
  PaintAround(letters_.Write(words_.Number(coins), Across(30), Gold), stage_, centre.x,
              centre.y + Across(below));
}

void Cabinet::DrawConsole(const Machine& machine, const Moment& moment) {
  const auto write = [this](const std::string& text, const CabinetLayout::Writing& place, const Ink& ink) {
    Write(text, place.X, place.Y, place.Size, ink, place.Width);
  };
  write(words_.Text(Words::Balance), layout_.Balance.Caption, Caption);
  write(words_.Number(machine.Balance()), layout_.Balance.Value, Plain);
  write(words_.Text(Words::Bet), layout_.Bet.Caption, Caption);
  write(words_.Number(machine.Stake()), layout_.Bet.Value, Plain);
  write(words_.Text(Words::Won), layout_.Won.Caption, Caption);
  write(words_.Number(moment.Won), layout_.Won.Value, Gold);
  if (machine.IsPlaying() && moment.Spin > 0) {
    write(words_.Text(Words::FreeSpin, std::to_string(moment.Spin), std::to_string(moment.FreeSpins())),
          layout_.News, Caption);
  } else if (machine.BestWin() > 0 && machine.BestWin() >= moment.Won) {  // jackpots are no record
    write(words_.Text(Words::Best, words_.Number(machine.BestWin())), layout_.News, Caption);
  }

  for (std::size_t i = 0; i < layout_.Knobs.size(); ++i) {
    const CabinetLayout::Knob& knob = layout_.Knobs[i];
    const bool isHeld = held_ == knob.Button;
    const bool isOn = machine.CanPress(knob.Button);
    PaintAround(knobs_[i], stage_, X(knob.X), Y(knob.Y), {.Light = isHeld ? 190 : isOn ? 255 : 150});
    Ink ink = isOn ? Plain : Dim;
    if (knob.Button == Button::AutoPlay && machine.IsAutoPlaying()) ink = Gold;
    Write(knob.Sign ? knob.Sign : words_.Text(knob.Label), knob.X, knob.Y + (isHeld ? 2 : 0), knob.Size, ink,
          knob.Radius * 1.5f);
  }
}

// On both sides of the machine's name.
void Cabinet::DrawJackpots(const Machine& machine) {
  constexpr float FromMiddle[] = {-288, 288, -436, -288, 288, 436};
  const std::size_t count = std::min<std::size_t>(machine.Jackpots().size(), 4);
  for (std::size_t i = 0; i < count; ++i) {
    const float x = layout_.Width / 2 + FromMiddle[count > 2 ? i + 2 : i];
    PaintAround(meter_, stage_, X(x), Y(44));
    Write(words_.Text(Words::Jackpot) + " " + std::to_string(i + 1), x, 29, 12, Caption);
    Write(words_.Number(machine.Jackpots()[i]), x, 52, 24, Gold, 126);
  }
}

void Cabinet::DrawNews(const Machine& machine, const Moment& moment) {
  const bool isCounted = moment.SinceCounted > 0;
  if (machine.LacksCoins()) {
    DrawBanner(words_.Text(Words::TooFewCoins), 1);
  } else if (moment.IsJackpot) {
    const std::int64_t won = machine.JackpotWin();
    if (won > 0) DrawCoins(machine.RoundTime() - machine.Plan().JackpotBegins());
    DrawBanner(won > 0 ? words_.Text(Words::JackpotWon, words_.Number(won)) : words_.Text(Words::Jackpot), 1,
               .82f);  // the symbols that have won it stay visible
  } else if (machine.IsPlaying() && isCounted && moment.FreeSpins() && moment.Spin == 0) {
    DrawBanner(words_.Text(Words::FreeSpins, std::to_string(moment.FreeSpins())), moment.SinceCounted);
  } else if (machine.IsPlaying() && isCounted && moment.FreeSpins() && moment.Spin == moment.FreeSpins()) {
    const std::int64_t won = moment.Won - moment.Round.WinOf(moment.Rules, 0);
    DrawBanner(words_.Text(Words::FreeSpinsWon, words_.Number(won)), moment.SinceCounted);
  } else if (moment.IsBigWin() && moment.SinceCounted < 1) {
    DrawCoins(moment.SinceStop);
    DrawBanner(words_.Text(Words::BigWin, words_.Number(moment.Won)), moment.SinceStop);
  }
}

void Cabinet::DrawCoins(double time) {
  constexpr int Coins = 40;
  for (int i = 0; i < Coins; ++i) {
    const auto chance = [i](double seed) { return std::abs(std::fmod(std::sin(i * seed) * 4000, 1)); };
    const double fallen = time - chance(1.3) * 2.2;
    const double down = -.1 + fallen * (.25 + .2 * chance(2.7)) + fallen * fallen * .22;
    if (fallen < 0 || down > 1.1) continue;
    PaintAround(coin_, stage_, X(layout_.Width * static_cast<float>(.1 + .8 * chance(5.1))),
                Y(layout_.Height * static_cast<float>(down)));
  }
}

void Cabinet::DrawBanner(const std::string& text, double shownFor, float down) {
  const Look look{.Strength = static_cast<int>(255 * std::min(shownFor / .25, 1.))};
  const int x = X(layout_.Width / 2);
  const int y = Y(layout_.WindowTop + layout_.WindowHeight * down);
  PaintAround(banner_, stage_, x, y, look);
  PaintAround(letters_.Write(text, Across(50), Gold, Across(560)), stage_, x, y, look);
}

void Cabinet::DrawPays(const Machine& machine) {
  constexpr int Columns = 4;
  const Game& game = machine.Rules();
  const float middle = layout_.Width / 2;
  const auto write = [this](const std::string& text, float x, float y, float size, const Ink& ink,
                            float width = 0) { Write(text, x, y + layout_.PaysTop, size, ink, width); };
  const auto draw = [&](int symbol, float x, float y, float side) {
    PaintAround(reels_->SymbolOf(symbol, Across(side)), stage_, X(x), Y(y + layout_.PaysTop));
  };
  PaintAround(board_, stage_, X(middle), Y(284 + layout_.PaysTop));
  write(game.Title, middle, 45, 38, Gold);

  int place = 0;
  std::vector<std::pair<int, std::string>> rules;
  for (int i = 0; i < static_cast<int>(game.Symbols.size()); ++i) {
    const Symbol& symbol = game.Symbols[i];
    if (symbol.IsWild) rules.emplace_back(i, words_.Text(Words::WildRule));
    if (game.Free && game.Free->Symbol == i) {
      rules.emplace_back(i, words_.Text(Words::FreeSpinsRule, std::to_string(game.Free->Count),
                                        std::to_string(game.Free->Spins)));
    }
    if (game.Jackpot && game.Jackpot->Symbol == i) {
      const auto needed = std::ranges::find_if(game.Jackpot->Tiers, [](int tier) { return tier > 0; });
      rules.emplace_back(i,
                         words_.Text(Words::JackpotRule, std::to_string(needed - game.Jackpot->Tiers.begin()),
                                     words_.Number(game.Jackpot->Stake)));
    }
    if (symbol.Pays.back() == 0) continue;
    const float x = middle - 430 + 232 * static_cast<float>(place % Columns);
    const float y = 138 + 128 * static_cast<float>(place / Columns);
    ++place;
    draw(i, x, y, 104);
    float line = y - 30;
    for (int count = static_cast<int>(game.Reels.size()); count > 0; --count) {
      if (symbol.Pays[count] == symbol.Pays[count - 1]) continue;
      write(std::to_string(count), x + 72, line, 21, Caption);
      write(words_.Number(machine.Stake() * symbol.Pays[count] / 100), x + 126, line, 21, Plain, 84);
      line += 28;
    }
  }

  write(words_.Text(Words::LinesRule, std::to_string(game.Lines.size())), middle, 478, 19, Caption);
  const float step = 920 / static_cast<float>(std::max<std::size_t>(rules.size(), 1));
  float x = middle - step * static_cast<float>(std::ssize(rules) - 1) / 2;
  for (const auto& [symbol, rule] : rules) {
    draw(symbol, x - 190, 518, 56);
    write(rule, x + 10, 518, 19, Plain, 330);
    x += step;
  }
}

void Cabinet::Write(const std::string& text, float x, float y, float size, const Ink& ink, float width) {
  PaintAround(letters_.Write(text, Across(size), ink, Across(width)), stage_, X(x), Y(y));
}

}  // namespace Ferrowane
