#pragma once

#include <array>

#include "sandbox/kit/Machine.h"

namespace Ferrowane {

// Where everything of a cabinet stands, in the units of its pictures.
struct CabinetLayout {
  struct Knob {
    Ferrowane::Button Button;
    const char* Sign;  // else it has a label
    const char* Label;
    float X;
    float Y;
    float Radius;
    float Size;  // of what is written on it
  };
  struct Writing {
    float X;
    float Y;
    float Size;
    float Width = 0;  // the most that it takes; 0 is any
  };
  struct Meter {
    Writing Caption;
    Writing Value;
  };

  // What tells the rules. All but its middle is in larger units, and so many things stand in a row at most.
  struct Board {
    float X;
    float Y;
    float Scale;
    float Width;  // of what is written on it
    float Height;
    float LinesHeight;  // the most that the drawn lines take
    float NoteWidth;    // beside an upright one the lobby shows the club's table
    int PaysInRow;
    int LinesInRow;
    int JackpotsInRow;
  };

  float Width;
  float Height;
  float NeededWidth;  // what has to be seen when the screen is narrow
  float WindowTop;
  float WindowHeight;
  float WidestWindow;
  float WidestReel;
  float NewsScale;  // of what is told over the reels
  Meter Balance;
  Meter Bet;
  Meter Won;
  Writing News;  // below what was won
  Writing Name;
  Board Rules;
  std::array<Knob, 6> Knobs;
};

inline constexpr CabinetLayout WideCabinet{
    .Width = 1200,
    .Height = 720,
    .NeededWidth = 1056,
    .WindowTop = 98,
    .WindowHeight = 440,
    .WidestWindow = 860,
    .WidestReel = 230,
    .NewsScale = 1,
    .Balance = {{241, 611, 15}, {241, 648, 31, 176}},
    .Bet = {{464, 611, 15}, {464, 648, 29, 124}},
    .Won = {{770, 605, 15}, {770, 640, 38, 200}},
    .News = {770, 674, 15, 200},
    .Name = {600, 44, 46, 364},
    .Rules = {.X = 600,
              .Y = 350,
              .Scale = 1,
              .Width = 950,
              .Height = 650,
              .LinesHeight = 168,
              .NoteWidth = 470,
              .PaysInRow = 5,
              .LinesInRow = 10,
              .JackpotsInRow = 4},
    .Knobs = {{{Button::Wins, nullptr, "pays", 106, 640, 32, 17},
               {Button::BetDown, "-", {}, 368, 646, 23, 32},
               {Button::BetUp, "+", {}, 560, 646, 23, 32},
               {Button::MaxBet, nullptr, "most", 616, 640, 30, 17},
               {Button::AutoPlay, nullptr, "auto", 922, 640, 34, 17},
               {Button::Spin, nullptr, "spin", 1040, 632, 76, 36}}},
};

inline constexpr CabinetLayout UprightCabinet{
    .Width = 1080,
    .Height = 1800,
    .NeededWidth = 1080,
    .WindowTop = 150,
    .WindowHeight = 840,
    .WidestWindow = 950,
    .WidestReel = 230,
    .NewsScale = 1.4f,
    .Balance = {{215, 1292, 24}, {215, 1340, 46, 300}},
    .Bet = {{645, 1292, 24}, {645, 1340, 46, 220}},
    .Won = {{540, 1122, 24}, {540, 1172, 64, 500}},
    .News = {540, 1220, 24, 500},
    .Name = {540, 60, 66, 580},
    .Rules = {.X = 540,
              .Y = 886,
              .Scale = 1.5f,
              .Width = 547,
              .Height = 1115,
              .LinesHeight = 270,
              .NoteWidth = 366,
              .PaysInRow = 2,
              .LinesInRow = 5,
              .JackpotsInRow = 2},
    .Knobs = {{{Button::Wins, nullptr, "pays", 180, 1590, 72, 34},
               {Button::BetDown, "-", {}, 455, 1326, 44, 60},
               {Button::BetUp, "+", {}, 835, 1326, 44, 60},
               {Button::MaxBet, nullptr, "most", 965, 1326, 58, 30},
               {Button::AutoPlay, nullptr, "auto", 900, 1590, 72, 34},
               {Button::Spin, nullptr, "spin", 540, 1590, 158, 74}}},
};

}  // namespace Ferrowane
