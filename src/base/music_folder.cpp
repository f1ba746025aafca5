#include "base/music_folder.h"

#include "base/not_built.h"

void MusicFolder::ensureMusicFolder() {
    NOT_BUILT();
}

void MusicFolder::loadMusicList() {
    NOT_BUILT();
}

void MusicFolder::loadTrack(const std::string&) {
    NOT_BUILT();
}
