/*
 * Paints the state of a Machine into a frame and finds which button a finger means. The
 * constructor settles once where the cabinet stands, then loads its pictures at that size, so
 * another screen size needs another Cabinet. Draw compares what it would show with what it showed
 * last, and if need be paints layer upon layer on the stage before copying that to the frame.
 * Touch and Release share the held knob with Draw. Release only returns the button; pressing it on
 * the machine is left to the caller.
 */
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
  // Clamped before the cast, and tight enough that the product of two lengths, at most 8192 * 8192
  // = 67108864, fits an int in AreaOf.
  return static_cast<int>(std::lround(std::clamp(value, -8192.f, 8192.f)));
}

// The screen that the game was started for. The device has its longer side as its width, also when it stands
// upright.
SDL_Point ScreenOf(const boost::json::object& configuration) {
  SDL_Point screen{LengthOf(configuration, "deviceWidth"), LengthOf(configuration, "deviceHeight")};
  // A device of 1920 x 1080 with a game of 600 x 1000 gives a screen of 1080 x 1920.
  if (LengthOf(configuration, "gameHeight") > LengthOf(configuration, "gameWidth"))
    std::swap(screen.x, screen.y);
  return screen;
}

// The part of the screen that the game has been given, in pixels. It may reach beyond the screen. On another
// screen it has the same share.
SDL_Rect AreaOf(const boost::json::object& configuration, SDL_Point screen) {
  const SDL_Point first = ScreenOf(configuration);
  const auto share = [&](const char* member, int now, int then) {
    // Multiplied before it is divided, as whole numbers would lose the share: a gameX of 100 on a
    // first width of 1920 is 100 * 960 / 1920 = 50 on a screen 960 wide. A first length of 0
    // counts as 1.
    return LengthOf(configuration, member) * now / std::max(then, 1);
  };
  const SDL_Rect game{share("gameX", screen.x, first.x), share("gameY", screen.y, first.y),
                      share("gameWidth", screen.x, first.x), share("gameHeight", screen.y, first.y)};
  const SDL_Rect whole{0, 0, screen.x, screen.y};
  SDL_Rect area;
  // What reaches beyond the screen is cut off here, so the later layout can rely on an area within
  // the screen of at least 160 x 90.
  if (!SDL_IntersectRect(&game, &whole, &area) || area.w < 160 || area.h < 90) {
    throw std::runtime_error("the game has no place on the screen");
  }
  return area;
}

// Whether a press on it does something, now or as soon as the lobby has booked the round that was shown.
bool IsAlive(const Machine& machine, Button button) {
  constexpr double Booking = 1;
  // During automatic play the only live knob is the one that stops it.
  if (machine.IsAutoPlaying()) return button == Button::AutoPlay;
  if (machine.CanPress(button)) return true;
  // The limit on the time keeps the knobs from looking alive for good when the machine is not
  // enabled again after its round.
  const bool isBooked = machine.Plan().Spins().empty() || machine.IsEnabled() ||
                        machine.RoundTime() > machine.Plan().End() + Booking;
  if (button == Button::AutoPlay) return !isBooked;
  return button == Button::Spin && (machine.CanHurry() || !isBooked);
}

}  // namespace

Cabinet::Cabinet(const Machine& machine) : Cabinet(machine, ScreenOf(machine.Configuration())) {}

// The members are set in the order of their declaration, which matters here: words_ needs
// commonFolder_, area_ needs screen_, and IsUpright reads area_ to choose the layout.
Cabinet::Cabinet(const Machine& machine, SDL_Point screen)
    : gameFolder_(boost::json::value_to<std::string>(machine.Configuration().at("paths").at(0))),
      commonFolder_(boost::json::value_to<std::string>(machine.Configuration().at("paths").at(2))),
      words_(commonFolder_, boost::json::value_to<std::string>(machine.Configuration().at("locale"))),
      screen_(screen),
      firstScreen_(ScreenOf(machine.Configuration())),
      area_(AreaOf(machine.Configuration(), screen)),
      layout_(IsUpright() ? UprightCabinet : WideCabinet),
      stage_(screen, commonFolder_ / "letters.ttf") {
  const Game& game = machine.Rules();
  const auto width = static_cast<float>(area_.w);
  const auto screenWidth = static_cast<float>(screen_.x);
  // The size of the lobby's strips follows the screen, not the game's area. A screen of 2400 x 800
  // counts as 800 * 2.25 = 1800 wide, which makes the unit 1800 / 1920 = 0.9375.
  const float unit = IsUpright()
                         ? screenWidth / UprightScreenWidth
                         : std::min(screenWidth, static_cast<float>(screen_.y) * WidestRatio) / ScreenWidth;
  const float strips = (HomeStrip + (game.LobbyJackpots.empty() ? 0 : JackpotBar)) * unit;
  // Only the part of the strips that reaches into the area is taken off. With strips of 190 and an
  // area of 1920 x 1080 at the top, 890 remain; if the area began at 190, its whole height would.
  const float height = static_cast<float>(area_.h) - std::max(strips - static_cast<float>(area_.y), 0.f);
  // NeededWidth, not Width, limits the scale, so on a narrow screen the cabinet's outer edges may
  // be cut off. In the wide example it is min(890 / 720, 1920 / 1056) = 1.236.
  const float scale = std::min(height / layout_.Height, width / layout_.NeededWidth);
  // Centred across the area and standing on its bottom edge. This has to come before the pictures
  // are read and anything is placed, since both go by the stage's scale.
  stage_ = stage_.At(static_cast<float>(area_.x) + (width - layout_.Width * scale) / 2,
                     static_cast<float>(area_.y + area_.h) - layout_.Height * scale, scale);
  BuildBackground();

  for (const CabinetLayout::Knob& knob : layout_.Knobs) {
    const float side = 2 * knob.Radius;
    // One picture for each knob in the layout's order, as DrawKnobs uses the same index for both.
    knobs_.push_back(Read(knob.Button == Button::Spin ? "spin" : "button", side, side));
    if (knob.Button == Button::AutoPlay) stop_ = Read("stop", side, side);
  }
  banner_ = Read("banner", 720 * layout_.NewsScale, 150 * layout_.NewsScale);
  ribbon_ = Read("ribbon", 720 * layout_.NewsScale, 150 * layout_.NewsScale);
  meter_ = Read("meter", 144, 62);
  coin_ = Read("coin", 54, 54);
  lamp_ = Read("lamp", 40, 40);
  // Without jackpots signs_ stays empty, and DrawJackpots relies on that.
  if (game.Jackpot) {
    for (const Game::Jackpots::Label& label : game.Jackpot->Labels) signs_.push_back(DrawSign(label));
  }
  board_ = IsUpright() ? Read("board_upright", 1040, 1790) : Read("board", 1040, 720);

  const auto reels = static_cast<int>(game.Reels.size());
  // The wide layout gives five reels 860 / 5 = 172 each; three would get 286 and are held to 230.
  const int reel =
      stage_.Across(std::min(layout_.WidestWindow / static_cast<float>(reels), layout_.WidestReel));
  const int row = stage_.Across(layout_.WindowHeight / static_cast<float>(game.Rows));
  // Built from whole reels and rows in pixels, so that rounding leaves no gap within the window.
  const SDL_Rect window{stage_.X(layout_.Width / 2) - reel * reels / 2, stage_.Y(layout_.WindowTop),
                        reel * reels, row * game.Rows};
  reels_.emplace(game, gameFolder_, ReadPicture(commonFolder_ / "halo.png"), DrawWild(), window);
  // The width is in pixels by now, and PlaceLamps wants the layout's units.
  PlaceLamps(static_cast<float>(reel * reels) / scale);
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
    // The gap is stretched or shrunk to fit a whole number of lamps: a side of 886 gets 886 / 44 =
    // 20 lamps, 44.3 apart.
    const int count = static_cast<int>(std::lround((std::abs(toX) + std::abs(toY)) / Gap));
    // The end of a side is left out because the next side begins there; otherwise each corner
    // would have two lamps.
    for (int i = 0; i < count; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(count);
      const SDL_Point lamp{stage_.X(x + toX * share), stage_.Y(y + toY * share)};
      // Only the upper side runs to the right, so toX > 0 picks it out.
      const bool isHidden =
          !IsUpright() && toX > 0 && std::abs(lamp.x - stage_.X(layout_.Width / 2)) < stage_.Across(HalfName);
      if (!isHidden) lamps_.push_back(lamp);
    }
  };
  // Clockwise from the upper left. DrawLamps needs the lamps in this order to make the light run
  // around.
  place(left, top, width, 0);
  place(left + width, top, 0, height);
  place(left + width, top + height, -width, 0);
  place(left, top + height, 0, -height);
}

// A game can have a part of its own.
Picture Cabinet::Read(const std::string& name, float width, float height) const {
  const std::string file = name + ".png";
  // The game's folder comes first, and the common one serves for what it lacks.
  const Picture read = ReadPicture((exists(gameFolder_ / file) ? gameFolder_ : commonFolder_) / file);
  return Resize(read, stage_.Across(width), stage_.Across(height));
}

void Cabinet::BuildBackground() {
  constexpr float ConsoleTop = 560;
  background_ = MakeOpaquePicture(screen_.x, screen_.y);
  const Picture scene = ReadPicture(gameFolder_ / "backdrop.png");
  // The larger ratio fills the screen both ways and lets the rest hang over. A backdrop of 1000 x
  // 500 on 1920 x 1080 takes 2.16, becomes 2160 x 1080 and loses 120 at either side.
  const double cover = std::max(1. * screen_.x / scene->w, 1. * screen_.y / scene->h);
  // Rounded up, as a pixel too few would leave an edge bare.
  const auto cut = [&](int length) { return static_cast<int>(std::ceil(length * cover)); };
  PaintAround(Resize(scene, cut(scene->w), cut(scene->h)), background_, screen_.x / 2, screen_.y / 2);
  Paint(Read(IsUpright() ? "upright" : "cabinet", layout_.Width, layout_.Height), background_, stage_.X(0),
        stage_.Y(0));
  if (IsUpright()) return;
  Paint(Read("console", layout_.Width, layout_.Height - ConsoleTop), background_, stage_.X(0),
        stage_.Y(ConsoleTop));
}

// What lies over a symbol that stands for others.
Picture Cabinet::DrawWild() const {
  constexpr Ink White{0xffffff, 0xffffff, true};
  const Picture band = ReadPicture(commonFolder_ / "wild.png");
  const int side = band->w;
  Letters letters(commonFolder_ / "letters.ttf");
  // Measured in the picture's own pixels, not the stage's: on a band 200 wide the word has size
  // 42, at most 140 of width, and its middle at 100, 146.
  PaintAround(letters.Write(words_.Text("wild"), side * 21 / 100, White, side * 7 / 10), band, side / 2,
              side * 73 / 100);
  return band;
}

Picture Cabinet::DrawSign(const Game::Jackpots::Label& label) const {
  const float height = 24 * layout_.Rules.Scale;
  const float width = 126 * layout_.Rules.Scale;
  const Picture face = Read("sign", width, height);
  const Picture sign = MakePicture(face->w, face->h);
  // Copied rather than blended, so that the sign takes over the transparency of its face.
  Paint(face, sign, 0, 0, {.Colour = label.Colour, .Mode = SDL_BLENDMODE_NONE});
  PaintAround(stage_.Letter(label.Name, height * .75f, PlainInk, width * .9f), sign, sign->w / 2,
              sign->h / 2);
  return sign;
}

std::optional<Button> Cabinet::Find(float x, float y) const {
  const auto share = [](int now, int then) {
    return static_cast<float>(now) / static_cast<float>(std::max(then, 1));
  };
  for (const CabinetLayout::Knob& knob : layout_.Knobs) {
    // Touches come in pixels of the first screen, while the knobs stand on the present one: an x
    // of 960 on a width of 1920 means 640 on one of 1280.
    const float dx = x * share(screen_.x, firstScreen_.x) - static_cast<float>(stage_.X(knob.X));
    const float dy = y * share(screen_.y, firstScreen_.y) - static_cast<float>(stage_.Y(knob.Y));
    // The reach is 5 units wider than the knob, so neighbours can overlap. In the wide layout
    // BetUp and MaxBet are 56 apart but reach 28 + 35 = 63; there the earlier in Knobs wins.
    if (std::hypot(dx, dy) < static_cast<float>(stage_.Across(knob.Radius + 5))) return knob.Button;
  }
  return {};
}

void Cabinet::Touch(float x, float y) {
  held_ = Find(x, y);
  looksHeld_ = true;
}

std::optional<Button> Cabinet::Release(float x, float y) {
  // Taken out at once, so that a second Release without a Touch returns nothing. Whether the
  // button can be pressed is not asked here.
  const auto held = std::exchange(held_, std::nullopt);
  return Find(x, y) == held ? held : std::nullopt;
}

void Cabinet::Draw(const Machine& machine, const LumenFrame& frame) {
  // Only the look is dropped; held_ stays, and a Release that does come still counts.
  if (!machine.IsEnabled()) looksHeld_ = false;  // the lobby may not tell that the finger has gone up
  const Moment moment(machine);
  // Gathers what a still picture depends on. Whatever else is drawn from the machine has to be
  // added here, or a change of it alone would not be painted.
  std::vector<std::int64_t> shown = machine.Jackpots();
  shown.insert(shown.end(),
               {machine.Balance(), machine.Stake(), machine.BestWin(), moment.Won, machine.IsPlaying(),
                machine.IsAutoPlaying(), machine.ShowsWins(), machine.LacksCoins(), moment.IsLit,
                looksHeld_ && held_ ? static_cast<int>(*held_) : -1});
  for (const auto& knob : layout_.Knobs) shown.push_back(IsAlive(machine, knob.Button));
  // These states are animated and painted each time. They are also part of shown, so the first
  // frame after one ends is painted too.
  const bool moves = machine.IsPlaying() || moment.IsLit || machine.LacksCoins();
  // Another buffer or size holds nothing of ours yet, even if the machine has not changed.
  const bool isNew = pixels_ != frame.pixels || width_ != frame.width || height_ != frame.height;
  if (!moves && !isNew && shown == shown_) return;

  // The surface only borrows the frame's pixels; freeing it leaves them alone.
  const Picture screen = Own(SDL_CreateRGBSurfaceWithFormatFrom(frame.pixels, frame.width, frame.height, 32,
                                                                frame.pitch, SDL_PIXELFORMAT_ARGB8888));
  // The frame may be larger than the stage, and what the stage does not cover would keep old
  // contents.
  if (isNew) SDL_FillRect(screen.get(), nullptr, 0xff000000);
  pixels_ = frame.pixels;
  width_ = frame.width;
  height_ = frame.height;
  shown_ = shown;

  // The opaque background replaces the whole last picture, so nothing below has to erase. From
  // here on, later layers cover earlier ones.
  Paint(background_, stage_.Pixels(), 0, 0, {.Mode = SDL_BLENDMODE_NONE});
  DrawLamps(moment);
  reels_->Draw(moment, stage_.Pixels());
  // With several lines lit at once no single amount would be right.
  if (moment.Lit.size() == 1) DrawAmount(moment.Lit[0], moment);
  DrawName(moment);
  DrawConsole(machine, moment);
  DrawKnobs(machine);
  DrawJackpots(machine);
  DrawNews(machine, moment);
  if (machine.ShowsWins()) {
    stage_.Paint(board_, layout_.Rules.X, layout_.Rules.Y);
    CabinetRules(machine, layout_.Rules, words_, signs_, *reels_, stage_).Draw();
  }
  Paint(stage_.Pixels(), screen, 0, 0, {.Mode = SDL_BLENDMODE_NONE});
}

// They run around turning reels, and blink at a win.
void Cabinet::DrawLamps(const Moment& moment) {
  const int step = static_cast<int>(moment.Time * 9);
  for (int i = 0; i < std::ssize(lamps_); ++i) {
    // While the reels turn, one lamp in three is bright: 0, 3, 6 at step 0, then 1, 4, 7 at step
    // 1. At a win every other lamp is dim, and they swap after two steps. Otherwise none is dim.
    const bool isDim = moment.IsTurning ? (i + 2 * step) % 3 > 0 : moment.IsLit && (i + step / 2) % 2 > 0;
    PaintAround(lamp_, stage_.Pixels(), lamps_[i].x, lamps_[i].y, {.Light = isDim ? 110 : 255});
  }
}

// Below the last symbol that counts, but within the window.
void Cabinet::DrawAmount(const Win& win, const Moment& moment) {
  const int row = moment.Rules.Lines[win.Line][win.Count - 1];
  const SDL_Point centre = reels_->CentreOf({win.Count - 1, row});
  const float below = layout_.WindowHeight / static_cast<float>(moment.Rules.Rows) * .45f;
  // Pay is in hundredths of the stake: a stake of 200 and a pay of 250 give 500 coins. Fractions
  // are dropped.
  const std::int64_t coins = moment.Round.Stake * win.Pay / 100;
  const Picture amount = stage_.Letter(words_.Number(coins), 30 * layout_.NewsScale, GoldInk);
  // Half the height is taken off because PaintAround centres the amount, whose lower edge must not
  // leave the window.
  const int lowest = stage_.Y(layout_.WindowTop + layout_.WindowHeight) - amount->h / 2;
  PaintAround(amount, stage_.Pixels(), centre.x, std::min(centre.y + stage_.Across(below), lowest));
}

// Free spins are counted in its place.
void Cabinet::DrawName(const Moment& moment) {
  const auto& [x, y, size, width] = layout_.Name;
  if (moment.FreeSpin == 0) return stage_.Write(words_.Of(moment.Rules.Title), x, y, size, GoldInk, width);
  // Both lines share the title's place: at size 46 and y 44 the caption has size 18 at y 24, and
  // the count size 40 at y 55.
  stage_.Write(words_.Text("freeSpinsName"), x, y - size * .43f, size * .4f, CaptionInk, width);
  stage_.Write(words_.Text("freeSpin", std::to_string(moment.FreeSpin), std::to_string(moment.FreeSpins())),
               x, y + size * .24f, size * .86f, GoldInk, width);
}

void Cabinet::DrawConsole(const Machine& machine, const Moment& moment) {
  const auto write = [this](const std::string& text, const CabinetLayout::Writing& place, const Ink& ink) {
    stage_.Write(text, place.X, place.Y, place.Size, ink, place.Width);
  };
  write(words_.Text("balance"), layout_.Balance.Caption, CaptionInk);
  write(words_.Number(machine.Balance()), layout_.Balance.Value, PlainInk);
  write(words_.Text("bet"), layout_.Bet.Caption, CaptionInk);
  write(words_.Number(machine.Stake()), layout_.Bet.Value, PlainInk);
  write(words_.Text("won"), layout_.Won.Caption, CaptionInk);
  write(words_.Number(moment.Won), layout_.Won.Value, GoldInk);
  if (moment.FreeSpins() && moment.Spin > 0) {
    // Spin 0 is the paid one, so its win is taken off: with 700 won in all and 200 of it by that
    // spin, 500 came from the free ones.
    write(words_.Text("freeSpinsWon", words_.Number(moment.Won - moment.Round.WinOf(moment.Rules, 0))),
          layout_.News, CaptionInk);
  } else if (machine.BestWin() > 0 && machine.BestWin() >= moment.Won) {  // jackpots are no record
    write(words_.Text("best", words_.Number(machine.BestWin())), layout_.News, CaptionInk);
  }
}

void Cabinet::DrawKnobs(const Machine& machine) {
  for (std::size_t i = 0; i < layout_.Knobs.size(); ++i) {
    const CabinetLayout::Knob& knob = layout_.Knobs[i];
    const bool isHeld = looksHeld_ && held_ == knob.Button;
    const bool isAlive = IsAlive(machine, knob.Button);
    const bool stops = knob.Button == Button::AutoPlay && machine.IsAutoPlaying();
    // Being held goes before being alive, so a dead knob also reacts to the finger.
    stage_.Paint(stops ? stop_ : knobs_[i], knob.X, knob.Y, {.Light = isHeld ? 190 : isAlive ? 255 : 150});
    // A knob with a sign has a null label, which is never looked up since the sign is asked for
    // first.
    stage_.Write(knob.Sign ? knob.Sign : words_.Text(stops ? "stop" : knob.Label), knob.X,
                 knob.Y + (isHeld ? 2 : 0), knob.Size, isAlive ? PlainInk : DimInk, knob.Radius * 1.5f);
  }
}

// On both sides of the machine's name.
void Cabinet::DrawJackpots(const Machine& machine) {
  constexpr float FromMiddle[] = {-288, 288, -436, -288, 288, 436};
  const std::vector<std::int64_t> jackpots = machine.Jackpots();
  // At most four, since FromMiddle has places for no more.
  const std::size_t count = std::min({jackpots.size(), signs_.size(), std::size_t{4}});
  // Jackpot may be read only because count > 0 means that there are signs, and these are made only
  // for a game with jackpots.
  const bool playsForThem = count > 0 && machine.Stake() >= machine.Rules().Jackpot->Stake;
  for (std::size_t i = 0; i < count; ++i) {
    // The first two places serve one or two jackpots, the other four serve more: three stand at
    // -436, -288 and 288 from the middle.
    const float x = layout_.Width / 2 + FromMiddle[count > 2 ? i + 2 : i];
    stage_.Paint(meter_, x, 44);
    stage_.Paint(signs_[i], x, 28, {.Light = playsForThem ? 255 : 150});
    stage_.Write(words_.Number(jackpots[i]), x, 55, 23, playsForThem ? GoldInk : DimInk, 126);
  }
}

void Cabinet::DrawNews(const Machine& machine, const Moment& moment) {
  const bool isCounted = moment.SinceCounted > 0;
  const auto freeSpins = static_cast<int>(moment.FreeSpins());
  // At most one banner is shown, and the order of the branches decides which: a lack of coins
  // hides even a jackpot.
  if (machine.LacksCoins()) {
    DrawBanner({words_.Text("tooFewCoins")});
  } else if (moment.Jackpot > 0) {
    const std::int64_t won = machine.JackpotWin();
    // Jackpot counts from 1, as 0 means none.
    const auto& [name, colour] = moment.Rules.Jackpot->Labels[moment.Jackpot - 1];
    // Until the sum is known, the banner has just the name and no coins fall.
    if (won > 0) DrawCoins(machine.RoundTime() - machine.Plan().JackpotBegins());
    DrawBanner({.Text = words_.Text("jackpot", name),
                .Sum = won > 0 ? words_.Number(won) : "",
                .Down = .82f,  // the symbols that have won it stay visible
                .Colour = colour});
  } else if (machine.IsPlaying() && isCounted && freeSpins > 0 && moment.Spin == 0) {
    DrawBanner(
        {.Text = words_.Text("freeSpins", std::to_string(freeSpins)), .ShownFor = moment.SinceCounted});
  } else if (isCounted && freeSpins > 0 && moment.FreeSpin == freeSpins) {
    // The same sum as in DrawConsole, told once the last free spin is counted.
    const std::int64_t won = moment.Won - moment.Round.WinOf(moment.Rules, 0);
    DrawBanner(
        {.Text = words_.Text("freeSpinsName"), .Sum = words_.Number(won), .ShownFor = moment.SinceCounted});
  } else if (moment.IsBigWin() && moment.SinceCounted < 1) {
    DrawCoins(moment.SinceStop);
    DrawBanner(
        {.Text = words_.Text("bigWin"), .Sum = words_.Number(moment.Won), .ShownFor = moment.SinceStop});
  }
}

void Cabinet::DrawCoins(double time) {
  constexpr int Coins = 40;
  for (int i = 0; i < Coins; ++i) {
    // A fraction from 0 to 1 that depends only on the coin and the seed. Each frame thus finds the
    // same column, delay and speed for a coin, and nothing has to be kept between frames.
    const auto chance = [i](double seed) { return std::abs(std::fmod(std::sin(i * seed) * 4000, 1)); };
    const double fallen = time - chance(1.3) * 2.2;
    // A share of the height, from just above the picture to just below it, gaining speed. Coin 0
    // has no delay: at time 1 it is at -.1 + .25 + .22 = .37.
    const double down = -.1 + fallen * (.25 + .2 * chance(2.7)) + fallen * fallen * .22;
    if (fallen < 0 || down > 1.1) continue;
    stage_.Paint(coin_, layout_.Width * static_cast<float>(.1 + .8 * chance(5.1)),
                 layout_.Height * static_cast<float>(down));
  }
}

void Cabinet::DrawBanner(const Banner& banner) {
  constexpr float Width = 560;
  // Fades in over the first quarter: a ShownFor of .1 gives 255 * .4 = 102. The default of 1 shows
  // a banner at full strength.
  const Look look{.Strength = static_cast<int>(255 * std::min(banner.ShownFor / .25, 1.))};
  // The banner's middle becomes the origin, so the places below are relative to it, and NewsScale
  // enlarges them and the letters. The pictures already had that scale when they were read.
  const CabinetStage stage =
      stage_.At(layout_.Width / 2, layout_.WindowTop + layout_.WindowHeight * banner.Down, layout_.NewsScale);
  const auto write = [&](const std::string& text, float down, float size) {
    stage.Paint(stage.Letter(text, size, GoldInk, Width), 0, down, look);
  };
  stage.Paint(banner_, 0, 0, look);
  stage.Paint(ribbon_, 0, 0, {.Strength = look.Strength, .Colour = banner.Colour});
  if (banner.Sum.empty()) return write(banner.Text, -5, 50);
  write(banner.Text, -33, 30);
  write(banner.Sum, 8, 54);
}

}  // namespace Ferrowane
