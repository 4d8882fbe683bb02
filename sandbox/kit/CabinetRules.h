#pragma once

#include <string>
#include <vector>

#include "sandbox/kit/CabinetLayout.h"
#include "sandbox/kit/CabinetStage.h"
#include "sandbox/kit/Reels.h"
#include "sandbox/kit/Words.h"

namespace Ferrowane {

// Tells on a board what a machine pays, and for what.
class CabinetRules {
 public:
  // "signs" have the names of the jackpots.
  CabinetRules(const Machine& machine, const CabinetLayout::Board& layout, const Words& words,
               const std::vector<Picture>& signs, Reels& reels, const CabinetStage& cabinet);

  void Draw() const;

 private:
  // Things of one kind, in rows as long as each other.
  struct Part {
    std::string Caption;
    std::vector<int> Things;
    int MostInRow;
    float RowHeight;
    void (CabinetRules::*Draw)(int thing, float x, float y, float width) const;  // around that place

    int Rows() const;
    int InRow() const;
    float Top() const;
    float Height() const;
  };

  // What a symbol does besides paying.
  struct Note {
    int Symbol;
    std::string Text;
  };

  void DrawPart(const Part& part, float top) const;
  void DrawPay(int symbol, float x, float y, float width) const;
  void DrawLine(int line, float x, float y, float) const;
  void DrawJackpot(int count, float x, float y, float width) const;
  void DrawNote(int note, float x, float y, float width) const;
  void DrawLobbyJackpot(int jackpot, float x, float y, float width) const;

  const Machine& machine_;
  const Game& game_;
  const CabinetLayout::Board& layout_;
  const Words& words_;
  const std::vector<Picture>& signs_;
  Reels& reels_;
  const CabinetStage stage_;  // begins in the middle of the board
  std::vector<Note> notes_;
  std::vector<Part> parts_;
  float lineSide_;  // of each place that a line can cross
};

}  // namespace Ferrowane
