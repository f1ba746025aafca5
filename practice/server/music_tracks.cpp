#include "practice/server/music_tracks.h"

#include <cstdint>
#include <span>

namespace practice {

namespace {

// A line of the spectrum is 38 Hz wide; these lie close to notes of one scale.
constexpr int rest = 0, g4 = 10, a4 = 11, c5 = 13, d5 = 15, e5 = 17, g5 = 20;

constexpr int morning[] = {g4, a4, c5, d5, e5, d5, c5, a4, g4, rest, e5, g5, e5, d5, c5, rest};
constexpr int evening[] = {e5, d5, c5, a4, c5, rest, a4, g4, a4, c5, d5, rest, c5, a4, g4, rest};

class BitWriter {
public:
    void put(unsigned value, int bits) {
        while (bits-- > 0) {
            if (used % 8 == 0) bytes.push_back(0);
            if ((value >> bits) & 1U) bytes.back() |= static_cast<std::uint8_t>(0x80 >> (used % 8));
            ++used;
        }
    }

    platform::Bytes bytes;
    int used = 0;
};

/// Writes MP3 frames (mono, 44.1 kHz, 32 kbit/s) in which one line of the spectrum sounds at a time: a pure
/// tone. A granule is half a frame, 13 ms.
class ToneWriter {
public:
    void addNote(int line) {
        for (int granule = 0; granule < granulesPerNote; granule += 2) addFrame(line, granule);
    }

    platform::Bytes file;

private:
    static constexpr int granulesPerNote = 28;
    static constexpr std::size_t frameSize = 104;
    static constexpr unsigned loudest = 202;

    void addFrame(int line, int granule) {
        BitWriter frame;
        frame.put(0xFFFB10C0, 32);
        frame.put(0, 18);  // nothing is borrowed from the frame before
        for (int half = 0; half < 2; ++half) {
            const int pairs = line == rest ? 0 : line / 2 + 1;
            frame.put(pairs == 0 ? 0 : static_cast<unsigned>(pairs - 1 + (line % 2 == 0 ? 3 : 4)), 12);
            frame.put(static_cast<unsigned>(pairs), 9);
            frame.put(loudest - static_cast<unsigned>(granule + half) / 2, 8);
            frame.put(0, 5);
            for (int region = 0; region < 3; ++region) frame.put(1, 5);  // the code book of zeros and ones
            frame.put(0, 10);
        }
        for (int half = 0; half < 2 && line != rest; ++half) {
            for (int pair = 0; pair < line / 2; ++pair) frame.put(1, 1);
            frame.put(1, line % 2 == 0 ? 2 : 3);
            // Signs in this order make neighbouring granules join to one wave.
            const int place = (granule + half + (line % 2 == 0 ? 0 : 1)) % 4;
            frame.put(place == 1 || place == 2 ? 1 : 0, 1);
        }
        frame.bytes.resize(frameSize);
        file.insert(file.end(), frame.bytes.begin(), frame.bytes.end());
    }
};

MusicTrack play(const char* fileName, std::span<const int> notes) {
    constexpr int rounds = 4;
    ToneWriter writer;
    for (int round = 0; round < rounds; ++round)
        for (const int line : notes) writer.addNote(line);
    return {fileName, std::move(writer.file)};
}

}  // namespace

std::vector<MusicTrack> makeMusicTracks() {
    return {play("suong-som.mp3", morning), play("nang-chieu.mp3", evening)};
}

}  // namespace practice
