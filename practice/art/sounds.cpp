/*
 * Synthesises sound effects and three pieces of background sound as WAV files, without any
 * recorded input. A Voice describes one gliding tone; play turns it into float samples, and toWav
 * packs samples into 16-bit mono. Rain is built straight from noise, while the melody strings
 * together notes from play. addSounds registers a callback per file, and an effect's index in the
 * table is its file number, so inserting an entry renumbers those after it.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <string>
#include <string_view>
#include <vector>

#include "practice/art/artwork.h"
#include "practice/art/resource_maker.h"

namespace practice {

namespace {

constexpr int sampleRate = 22050;

enum class Timbre {
    bell,   ///< clear, rings out
    pluck,  ///< short and woody
    thud,   ///< dull blow
    air,    ///< breath of noise; the pitch says how bright
    spark,  ///< noise and tone together
};

/// A tone that glides from one pitch to another.
struct Voice {
    Timbre timbre;
    float fromHz;
    float toHz;
    // The sample count is worked out in int arithmetic, which overflows above about 97,000
    // milliseconds.
    int milliseconds;
};

// In the order of the client's effects.
constexpr std::array<Voice, 39> effects = {{
    {Timbre::bell, 880, 1320, 260},                                   // an item is gained
    {Timbre::thud, 150, 110, 60},                                     // a step
    {Timbre::thud, 190, 90, 120},                                     // blows
    {Timbre::thud, 150, 70, 150},    {Timbre::air, 700, 500, 350},    // flying
    {Timbre::air, 400, 900, 180},    {Timbre::pluck, 520, 780, 140},  // panel, menu, buttons
    {Timbre::pluck, 780, 520, 140},  {Timbre::pluck, 660, 660, 60},
    {Timbre::thud, 230, 80, 160},    {Timbre::thud, 180, 60, 190},
    {Timbre::pluck, 590, 620, 70},   {Timbre::pluck, 300, 500, 180},   // a bean is eaten
    {Timbre::bell, 660, 660, 240},                                     // somebody talks
    {Timbre::air, 1500, 600, 300},   {Timbre::spark, 500, 1200, 420},  // skills
    {Timbre::spark, 900, 400, 420},  {Timbre::thud, 120, 40, 420},     // hits of darts
    {Timbre::thud, 100, 35, 600},    {Timbre::spark, 400, 700, 350},
    {Timbre::bell, 520, 1040, 420},  // health comes back
    {Timbre::spark, 300, 1500, 500}, {Timbre::bell, 440, 880, 800},
    {Timbre::bell, 180, 175, 1400},  // a gong
    {Timbre::air, 300, 350, 300},    {Timbre::thud, 80, 25, 900},
    {Timbre::spark, 700, 250, 500},  {Timbre::air, 250, 1800, 900},  // a skill is charged
    {Timbre::pluck, 880, 990, 80},   {Timbre::bell, 990, 1480, 300},
    {Timbre::spark, 1200, 300, 700},  // fireworks and great skills
    {Timbre::air, 200, 1200, 800},   {Timbre::spark, 250, 900, 800},
    {Timbre::thud, 140, 50, 350},    {Timbre::thud, 90, 25, 1000},
    {Timbre::spark, 600, 1300, 600}, {Timbre::spark, 1300, 500, 600},
    {Timbre::air, 1600, 300, 700},   {Timbre::thud, 110, 30, 800},
}};

/// The same rustle on every run.
class Noise {
public:
    // Steps a linear congruential generator that wraps at 32 bits. Its low bits repeat after short
    // periods, so the upper 24 are used; they fit a float exactly and are scaled to the range from
    // -1 up to just below 1. The first value from state 1 is about -0.527.
    float next() {
        state = state * 1664525U + 1013904223U;
        return static_cast<float>(state >> 8) / static_cast<float>(1U << 23) - 1;
    }

private:
    std::uint32_t state = 1;
};

using Samples = std::vector<float>;

// Computes pitch, tone, filtered noise and fade for each sample, then mixes them by timbre. A
// voice of 260 milliseconds gives 22050 * 260 / 1000 = 5733 samples; one of zero length gives an
// empty list and skips the loop, so nothing is divided by zero.
Samples play(const Voice& voice) {
    Samples samples(static_cast<std::size_t>(sampleRate * voice.milliseconds / 1000));
    Noise noise;
    float phase = 0;
    float breath = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float done = static_cast<float>(i) / static_cast<float>(samples.size());
        const float hz = voice.fromHz + (voice.toHz - voice.fromHz) * done;
        // Adding up the phase keeps the wave continuous while the pitch glides; computing it
        // afresh from time and the current pitch would bend the glide.
        phase += 2 * std::numbers::pi_v<float> * hz / sampleRate;
        // A low-pass filter that follows the pitch: at 500 Hz breath moves a fifth of the way to
        // the new noise value, and from 2500 Hz on it equals the raw noise. The cap at 1 prevents
        // overshooting.
        breath += std::min(1.0F, hz / 2500) * (noise.next() - breath);
        const float tone = std::sin(phase);
        const float left = 1 - done;
        switch (voice.timbre) {
            case Timbre::bell:
                // The overtone at 2.76 times the pitch is not a harmonic, which gives the metallic
                // ring, and its extra factor of left makes it fade sooner than the base tone.
                samples[i] = (tone + 0.4F * std::sin(2.76F * phase) * left) * left * left * 0.6F;
                break;
            case Timbre::pluck:
                samples[i] = (tone + 0.3F * std::sin(3 * phase)) * left * left * left * 0.7F;
                break;
            case Timbre::thud: samples[i] = (0.8F * tone + breath * left * left) * left * left; break;
            // Half a sine wave over the whole length, so the breath swells from silence and sinks
            // back to it.
            case Timbre::air: samples[i] = breath * std::sin(std::numbers::pi_v<float> * done); break;
            // The last factor rises to 1 within the first eighth, which softens the start.
            case Timbre::spark: samples[i] = (0.5F * tone + breath) * left * std::min(1.0F, 8 * done); break;
        }
    }
    return samples;
}

/// Rain without an audible seam: its end runs over into its start.
Samples rain() {
    // Four seconds are kept, and half a second more is generated to be blended into the start.
    constexpr std::size_t length = 4 * sampleRate, seam = sampleRate / 2;
    Noise noise;
    Samples all(length + seam);
    float low = 0;
    for (float& sample : all) {
        const float drop = noise.next();
        low += 0.25F * (drop - low);
        // About one noise value in 2000 passes the threshold, which makes roughly 11 audible drops
        // per second over the soft hiss.
        sample = 0.5F * low + (std::abs(drop) > 0.9995F ? drop * 0.5F : 0);
    }
    for (std::size_t i = 0; i < seam; ++i) {
        const float in = static_cast<float>(i) / seam;
        // At i = 0 the result is all[length], the sample that followed the last one kept, so the
        // jump from end to start continues the same noise. The blend then moves over to the
        // original start.
        all[i] = all[i] * in + all[length + i] * (1 - in);
    }
    all.resize(length);
    return all;
}

Samples melody() {
    Samples all;
    // The bell fades out towards zero and the next note starts at phase zero, so the notes can be
    // joined without a click.
    for (const float hz : {392.0F, 440.0F, 523.3F, 587.3F, 523.3F, 440.0F, 392.0F, 293.7F}) {
        const Samples note = play({Timbre::bell, hz, hz, 350});
        all.insert(all.end(), note.begin(), note.end());
    }
    return all;
}

// Writes a 44-byte header and then the samples, with numbers in little-endian order. The sizes are
// computed beforehand from the sample count, at two bytes per sample.
platform::Bytes toWav(const Samples& samples) {
    platform::Bytes file;
    const auto text = [&file](std::string_view word) {
        for (const char letter : word) file.push_back(static_cast<std::uint8_t>(letter));
    };
    const auto number = [&file](std::uint32_t value, int bytes) {
        for (; bytes > 0; --bytes, value >>= 8) file.push_back(static_cast<std::uint8_t>(value));
    };
    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    // The RIFF size leaves out its own eight leading bytes, hence 36 of the 44 header bytes plus
    // the data.
    text("RIFF"), number(36 + size, 4), text("WAVE");
    text("fmt "), number(16, 4), number(1, 2), number(1, 2), number(sampleRate, 4), number(sampleRate * 2, 4);
    number(2, 2), number(16, 2);
    text("data"), number(size, 4);
    // Clamping keeps loud mixes from wrapping round in 16 bits. A sample of -1 becomes -32000,
    // whose low two bytes are written as 00 83.
    for (const float sample : samples)
        number(static_cast<std::uint32_t>(std::lround(std::clamp(sample, -1.0F, 1.0F) * 32000)), 2);
    return file;
}

}  // namespace

void addSounds(ResourceMaker& maker) {
    for (std::size_t i = 0; i < effects.size(); ++i)
        maker.add("res/sound/" + std::to_string(i) + ".wav", [i] { return toWav(play(effects[i])); });
    maker.add("res/music/0.wav", [] { return toWav(play({Timbre::air, 200, 420, 2500})); });  // an airship
    maker.add("res/music/1.wav", [] { return toWav(rain()); });
    maker.add("res/music/2.wav", [] { return toWav(melody()); });
}

}  // namespace practice
