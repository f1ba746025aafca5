/*
 * Finds MP3 files in the music folder and opens them as tracks. loadMusicList queues one routine
 * for each new file, and loadTrack then fills tracks or reports the failure.
 */
#include "base/music_folder.h"

#include "base/frame_tasks.h"
#include "base/text.h"
#include "host/app.h"
#include "platform/audio.h"
#include "platform/folder.h"
#include "platform/platform.h"

namespace {

const char* const folderName = "music";

}  // namespace

void MusicFolder::ensureMusicFolder() {
    try {
        app.platform.data->makeFolder(folderName);
    } catch (const platform::FileError& failure) {
        // Only logged: the caller goes on to list the folder.
        app.platform.log->error(failure.what());
    }
}

void MusicFolder::loadMusicList() {
    ensureMusicFolder();
    for (const platform::FolderEntry& entry : app.platform.data->list(folderName)) {
        const bool isTrack = !entry.isFolder && lowerCase(entry.name).ends_with(".mp3");
        // The name is entered before its routine runs, so a second call in between doesn't queue
        // the file twice.
        if (!isTrack || !known.insert(entry.name).second) continue;
        app.tasks->startRoutine([this, name = entry.name] {
            loadTrack(name);
            return CoroutineRunner::Progress::finished;
        });
    }
}

void MusicFolder::loadTrack(const std::string& name) {
    const std::string path = app.platform.data->pathOf(std::string(folderName) + "/" + name);
    if (auto track = app.platform.audio->openFile(path)) {
        tracks.push_back(std::move(track));
    } else {
        app.platform.log->error("not a track that can be played: " + path);
        // Forgotten again, so that a later loadMusicList can retry the file.
        known.erase(name);
    }
}
