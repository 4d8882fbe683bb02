#pragma once

#include <string>

#include "base/Json.h"

namespace Veltro {

// Plays notes on instruments, and gives what is heard as a WAV file.
//
//   "instruments": {"bell": {"partials": [[1, 1, 0.9], [2.76, 0.4, 0.5]], "attack": 0.002}}
//   "sounds": {"win": {"length": 1.5, "notes": [["bell", 0, 72, 0.4], ["bell", 0.1, 76, 0.4]]}}
//
// A partial is a multiple of the note's pitch, its strength and the seconds until it has faded to a third;
// "glide" bends it by so many octaves a second. An instrument with "noise", such as [0.3, 0.05, 900], also
// hisses: strength, fading, and the highest pitch in hertz. A note is an instrument, when it begins, its
// number as in MIDI, and its strength. What "loops" goes on at its start with what still sounds at its end;
// its "drops" are notes by chance: instrument, how many a second, lowest, highest, strength.
std::string Perform(JsonValue sound, JsonValue instruments);

}  // namespace Veltro
