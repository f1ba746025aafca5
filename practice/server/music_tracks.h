#pragma once

#include <string>
#include <vector>

#include "platform/bytes.h"

namespace practice {

struct MusicTrack {
    std::string fileName;
    platform::Bytes file;  ///< MP3
};

/// What the practice server hands out as music.
std::vector<MusicTrack> makeMusicTracks();

}  // namespace practice
