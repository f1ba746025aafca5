#pragma once

namespace practice {

class ResourceMaker;

// Each adds the pictures, sounds or files of one topic.
void addFonts(ResourceMaker& maker);
void addFrames(ResourceMaker& maker);
void addSounds(ResourceMaker& maker);

}  // namespace practice
