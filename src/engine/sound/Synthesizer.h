#pragma once
#include "core/Outline.h"
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

namespace engine {

struct Samples {
    int rate = 44100, channels = 1;
    std::vector<int16_t> data;  // of all channels in turn
    int takes = 1;              // as long as each other, one behind the other
};

// Makes a sound from its description in content. Times are in seconds, pitches in Hertz; of two numbers, the
// sound glides from the first to the second. The same description always gives the same samples.
//
//     - Shot
//       Mix loud=.9 drive=2                      loud: its highest peak, 0 to 1 (.8). length, wide, loop;
//                                                  drive presses peaks together, for a denser sound
//       Noise low=9000,900 fall=.12              white noise, filtered: low and high are the bounds of what
//       Tone pitch=160,50 fall=.18 volume=.7       passes. wave of a tone: sine, triangle, square, saw
//       Room time=.9 share=.3                    echoes of a place
//
// All layers: at (when it starts), rise, hold and fall (to silence; without it a layer lasts to the end),
// volume (its own highest peak), beat=times a second,depth and gust=seconds,depth (regular and random change
// of volume), and notes="0,0 4,.1" (half tones above the pitch or the bounds, and when). Tones: waver=times a
// second,share of the pitch, and bell=ratio,depth (a metallic ring; with a ratio of 1, brass). Noise: grain
// (crackles a second instead of a hiss).
//
// Music counts in beats: `Mix beat=.6` on the first line makes that the unit of all notes below it, and
// bars="0 0 -4 -2" plays the notes of a layer once a bar of four beats, each time so many half tones higher;
// a bar of - is silent.
//
// takes=4 makes the sound four times, each a little different, and playing it plays one of them: for what is
// heard so often that the ear would know it again.
//
// `wide` gives two channels with noise and echoes of their own; `loop` makes the end pass into the start.
Samples synthesize(const core::Outline& sound, std::string_view file, core::Problems& problems);
// A description that has been read; `make` may run on any thread.
struct PreparedSound {
    std::function<Samples()> make;
    float length = 0;  // seconds; 0: not known before it is made
};
PreparedSound prepareSound(const core::Outline& sound, std::string_view file, core::Problems& problems);

}
