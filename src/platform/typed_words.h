#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/input.h"

namespace platform {

/// Brings what an input method says into the order in which the player typed it. The method hands a word over
/// behind the key that ended it, and knows nothing of a tap that leaves the field.
class TypedWords {
public:
    explicit TypedWords(std::vector<InputEvent>& eventsOfFrame) : events(eventsOfFrame) {}

    void startFrame() { end.reset(); }
    void compose(std::string newWord);  ///< the word under way, as it stands now
    void endByKey();                    ///< the method left the next key to us
    void add(std::string text);         ///< typed, or handed over
    bool take();                        ///< types the word under way; true when the method has to forget it
    void drop();                        ///< its field is gone

private:
    std::vector<InputEvent>& events;
    std::string word;
    std::string taken;               ///< some methods hand over what was taken, others forget it
    std::optional<std::size_t> end;  ///< the place of the key that ended the word
};

}  // namespace platform
