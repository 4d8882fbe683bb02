#pragma once

#include <string>
#include <string_view>

#include "base/Json.h"

namespace Veltro {

// Plays a sound of a slot machine, and gives what is heard as a WAV file.
//
//   "instruments": {"bell": {"partials": [[1, 1, 0.9], [2.76, 0.4, 0.5]], "attack": 0.002}}
//   "sounds": {"win": {"length": 1.5, "notes": [["bell", 0, 72, 0.4], ["bell", 0.1, 76, 0.4]]}}
//
// A partial is a multiple of the note's pitch, its strength and the seconds until it has faded to a third;
// "glide" bends it by so many octaves a second. An instrument with "noise", such as [0.3, 0.05, 900], also
// hisses: strength, fading, and the highest pitch in hertz. One that "holds" fades only when a note's length
// is over. A note is an instrument, when it begins, its number as in MIDI or several, its strength, and its
// length.
//
// Longer pieces have more:
//
//   "beat"     the seconds that all times and lengths are counted in
//   "volume"   of the whole
//   "hall"     how strongly the room answers
//   "loops"    what still sounds at the end goes on at the start
//   "voices"   melodies: each note is a pitch, or null for a rest, and its length. They and figures begin at
//              each of "starts", or else at once.
//   "figures"  notes that are played again for each of "chords", one "every" so many beats, null for a rest.
//              Their pitch is the place of a tone in the chord, as "harmony" lists it.
//   "drops"    notes by chance: instrument, how many a second, lowest, highest, strength
//
// Each machine has its "instruments", its "sounds" and a "key", by how many semitones the house's "tunes" are
// moved up for it. All that it lacks comes from the house.
std::string Perform(JsonValue machine, JsonValue house, std::string_view name);

}  // namespace Veltro
