#pragma once

namespace practice {

class ResourceMaker;

// Each adds the pictures, sounds or files of one topic.
void addBackdrops(ResourceMaker& maker);
void addFigures(ResourceMaker& maker);
void addFonts(ResourceMaker& maker);
void addFrames(ResourceMaker& maker);
void addIcons(ResourceMaker& maker);
void addSounds(ResourceMaker& maker);

}  // namespace practice
