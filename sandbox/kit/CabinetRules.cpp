/*
 * Lays out and draws the board that lists pays, rules, lines and jackpots. The constructor turns
 * the game's data into parts: lists of indices, with a row height and the member function that
 * draws one index. Draw spreads the parts over the board's height, DrawPart splits a part into
 * rows, and the part's function gets the middle of its place and the width it may use. Places
 * count from the middle of the board, where stage_ begins. Stake and jackpot amounts are read
 * while drawing, so another Draw shows their present values.
 */
#include "sandbox/kit/CabinetRules.h"

#include <algorithm>
#include <numeric>

namespace Ferrowane {
namespace {

constexpr float TitleHeight = 56;
constexpr float CaptionHeight = 34;

// From how many symbols on there is more, the most first.
std::vector<int> StepsOf(const std::vector<int>& byCount) {
  // Compares each entry with the one before it, from the end: {0,0,0,5,20,100} gives 5, 4, 3, and
  // {0,0,0,5,5,20} gives 5, 3, since four symbols bring no more than three. Fewer than two entries
  // give an empty list.
  std::vector<int> steps;
  for (int count = static_cast<int>(byCount.size()) - 1; count > 0; --count) {
    if (byCount[count] != byCount[count - 1]) steps.push_back(count);
  }
  return steps;
}

std::vector<int> NumbersTo(std::size_t count) {
  std::vector<int> numbers(count);
  std::iota(numbers.begin(), numbers.end(), 0);
  return numbers;
}

}  // namespace

// The machine, layout, words, signs and reels are kept as references, so they must outlive this
// object. The stage is a copy of its own, moved to the board's place, that draws on the cabinet's
// pixels.
CabinetRules::CabinetRules(const Machine& machine, const CabinetLayout::Board& layout, const Words& words,
                           const std::vector<Picture>& signs, Reels& reels, const CabinetStage& cabinet)
    : machine_(machine),
      game_(machine.Rules()),
      layout_(layout),
      words_(words),
      signs_(signs),
      reels_(reels),
      stage_(cabinet.At(layout.X, layout.Y, layout.Scale)) {
  std::vector<int> paying;
  for (int i = 0; i < std::ssize(game_.Symbols); ++i) {
    // The last entry is the pay for the most symbols. A symbol with 0 there isn't listed among the
    // pays, but can still have notes below, even two.
    if (game_.Symbols[i].Pays.back() > 0) paying.push_back(i);
    if (game_.Symbols[i].IsWild) notes_.push_back({i, words.Text("wildRule")});
    if (game_.Free && game_.Free->Symbol == i) {
      notes_.push_back({i, words.Text("freeSpinsRule", std::to_string(game_.Free->Count),
                                      std::to_string(game_.Free->Spins))});
    }
  }

  // The order here is the order on the board, from the top. notes_ must be complete by now,
  // because its size decides which indices DrawNote gets. The lines' row height of 0 is set below,
  // once the size of a place is known.
  parts_ = {{"", paying, layout.PaysInRow, 106, &CabinetRules::DrawPay},
            {"", NumbersTo(notes_.size()), 1, 68, &CabinetRules::DrawNote},
            {"", NumbersTo(game_.LobbyJackpots.size()), 1, 32, &CabinetRules::DrawLobbyJackpot},
            {words.Text("linesRule", std::to_string(game_.Lines.size())), NumbersTo(game_.Lines.size()),
             layout.LinesInRow, 0, &CabinetRules::DrawLine}};
  // Refers to the part of the lines, so that part has to stay last in the list above. The
  // push_back below may move the parts, after which this reference must not be used.
  Part& drawn = parts_.back();
  // The largest square place that fits both ways. With 20 lines in 2 rows of 10, 5 reels and 3
  // rows of symbols, a width of 1000 allows 1000 / 50 = 20 and a height of 150 allows 150 / 6 =
  // 25, so the side is 20 and a row 60 high.
  lineSide_ = std::min(layout.Width / static_cast<float>(drawn.InRow() * std::ssize(game_.Reels)),
                       layout.LinesHeight / static_cast<float>(drawn.Rows() * game_.Rows));
  drawn.RowHeight = lineSide_ * static_cast<float>(game_.Rows);
  if (const auto& jackpot = game_.Jackpot) {
    parts_.push_back({words.Text("jackpotRule", words.Number(jackpot->Stake)), StepsOf(jackpot->Tiers),
                      layout.JackpotsInRow, 64, &CabinetRules::DrawJackpot});
  }
  // An empty part would still take a gap, and the height of its caption if it has one.
  std::erase_if(parts_, [](const Part& part) { return part.Things.empty(); });
}

// Rounds up: 11 things with at most 4 in a row need (11 + 3) / 4 = 3 rows.
int CabinetRules::Part::Rows() const { return (static_cast<int>(Things.size()) + MostInRow - 1) / MostInRow; }

// Spreads the things evenly over the rows instead of filling the first ones: 5 things with at most
// 4 in a row become 3 and 2, not 4 and 1. The 1 avoids a division by zero for an empty part, which
// the constructor can ask before it removes such parts.
int CabinetRules::Part::InRow() const {
  const int rows = std::max(Rows(), 1);
  return (static_cast<int>(Things.size()) + rows - 1) / rows;
}

float CabinetRules::Part::Top() const { return Caption.empty() ? 0 : CaptionHeight; }

float CabinetRules::Part::Height() const { return Top() + RowHeight * static_cast<float>(Rows()); }

void CabinetRules::Draw() const {
  float y = -layout_.Height / 2;
  stage_.Write(words_.Of(game_.Title), 0, y + TitleHeight / 2, 38, GoldInk);
  stage_.Write("×", -layout_.Width / 2, y + TitleHeight / 2, 44, CaptionInk);
  y += TitleHeight;
  float room = layout_.Height - TitleHeight;
  for (const Part& part : parts_) room -= part.Height();
  // What the parts leave free goes between them, so the last one ends at the lower edge: 544 of
  // room with three parts of 400 together gives two gaps of 72. Taking at least 2 parts keeps the
  // divisor at 1 or more when there are fewer.
  const float gap = room / static_cast<float>(std::max<std::size_t>(parts_.size(), 2) - 1);
  for (const Part& part : parts_) {
    DrawPart(part, y);
    y += part.Height() + gap;
  }
}

void CabinetRules::DrawPart(const Part& part, float top) const {
  if (!part.Caption.empty()) stage_.Write(part.Caption, 0, top + 14, 20, CaptionInk, layout_.Width);
  const int inRow = part.InRow();
  const float width = layout_.Width / static_cast<float>(inRow);
  const int count = static_cast<int>(part.Things.size());
  for (int i = 0; i < count; ++i) {
    const int row = i / inRow;
    // The last row may be shorter and is centred by its own count, with the column width of a full
    // row. Of 5 things in rows of 3, the last two are at -0.5 and +0.5 columns from the middle.
    const int inThisRow = std::min(count - row * inRow, inRow);
    const float fromMiddle = static_cast<float>(i % inRow) - static_cast<float>(inThisRow - 1) / 2;
    (this->*part.Draw)(part.Things[i], width * fromMiddle,
                       top + part.Top() + part.RowHeight * (static_cast<float>(row) + .5f), width);
  }
}

void CabinetRules::DrawPay(int symbol, float x, float y, float width) const {
  constexpr float Side = 80;
  constexpr float MostNeeded = 220;
  const std::vector<int>& pays = game_.Symbols[symbol].Pays;
  const std::vector<int> counts = StepsOf(pays);
  // The cap keeps the amounts near their symbol in a wide column. At a width of 300, 220 is used:
  // the symbol takes the first 80 and the amount has 118 of room, from 102 to 220.
  const float used = std::min(width - 8, MostNeeded);
  const float left = x - used / 2;
  const float room = used - Side - 22;
  stage_.Paint(reels_.SymbolOf(symbol, stage_.Across(Side)), left + Side / 2, y);
  // Lines are 28 apart and centred on y as a group: three of them are at y - 28, y and y + 28.
  float line = y - 14 * static_cast<float>(counts.size() - 1);
  for (const int count : counts) {
    stage_.Write(std::to_string(count), left + Side + 10, line, 22, CaptionInk);
    // Pays are hundredths of the stake: 250 at a stake of 50 shows 125.
    stage_.Write(words_.Number(machine_.Stake() * pays[count] / 100), left + used - room / 2, line, 22,
                 PlainInk, room);
    line += 28;
  }
}

// As a small window, with the places that the line crosses in the colour that it has there.
void CabinetRules::DrawLine(int line, float x, float y, float) const {
  constexpr std::uint32_t Unlit = 0x4a3a62;
  const int columns = static_cast<int>(game_.Reels.size());
  // Four fifths of the side leave space between neighbouring windows. The step is rounded once, in
  // pixels, so that all places are equally large, and the 1 taken off below separates them.
  const int step = stage_.Across(lineSide_ * .8f);
  const int left = stage_.X(x) - step * columns / 2;
  const int top = stage_.Y(y) - step * game_.Rows / 2;
  for (int reel = 0; reel < columns; ++reel) {
    for (int row = 0; row < game_.Rows; ++row) {
      const SDL_Rect place{left + reel * step, top + row * step, step - 1, step - 1};
      SDL_FillRect(stage_.Pixels().get(), &place,
                   game_.Lines[line][reel] == row ? ColourOfLine(line) : Unlit);
    }
  }
}

void CabinetRules::DrawJackpot(int count, float x, float y, float) const {
  // Tiers count from 1 and signs_ from 0. A tier of 0 must not get here: it would wrap to a huge
  // index, and at() would throw.
  const auto tier = static_cast<std::size_t>(game_.Jackpot->Tiers[count] - 1);
  stage_.Write(std::to_string(count), x - 100, y, 26, CaptionInk);
  stage_.Paint(reels_.SymbolOf(game_.Jackpot->Symbol, stage_.Across(56)), x - 62, y);
  stage_.Paint(signs_.at(tier), x + 36, y - 15);
  // The machine may have fewer amounts than the game has tiers. Then the sign stands without one.
  if (tier >= machine_.Jackpots().size()) return;
  stage_.Write(words_.Number(machine_.Jackpots()[tier]), x + 36, y + 15, 25, GoldInk, 130);
}

void CabinetRules::DrawNote(int note, float x, float y, float width) const {
  constexpr float Side = 64;
  constexpr float Gap = 10;
  const auto& [symbol, text] = notes_[note];
  const Picture written = stage_.Letter(text, 21, PlainInk, std::min(width, layout_.NoteWidth) - Side - Gap);
  const int side = stage_.Across(Side);
  const int gap = stage_.Across(Gap);
  // Measured in pixels, as the text's width is known only once it is written. The symbol, gap and
  // text are centred together: 64 + 10 + 300 begin 187 left of the middle.
  const int left = stage_.X(x) - (side + gap + written->w) / 2;
  PaintAround(reels_.SymbolOf(symbol, side), stage_.Pixels(), left + side / 2, stage_.Y(y));
  PaintAround(written, stage_.Pixels(), left + side + gap + written->w / 2, stage_.Y(y));
}

void CabinetRules::DrawLobbyJackpot(int jackpot, float x, float y, float width) const {
  const auto& [name, stake] = game_.LobbyJackpots[jackpot];
  stage_.Write(words_.Text("lobbyJackpotRule", name, words_.Number(stake)), x, y, 21, PlainInk, width);
}

}  // namespace Ferrowane
