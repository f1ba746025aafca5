#pragma once

#include <deque>
#include <string>
#include <vector>

namespace practice {

struct ClanNote {
    int id = 0;
    int kind = 0;  ///< 0 said, 1 asks for beans, as the client numbers them
    int authorId = 0;
    std::string author, text;
    int beans = 0;  ///< given so far
};

struct Clan {
    int id = 0;
    std::string name, slogan;
    int icon = 0;
    std::vector<int> members;  ///< the first one leads
    std::deque<ClanNote> notes;
};

/// The clans of the practice world; two are there from the start.
class Clans {
public:
    Clans();
    Clan* find(int id);
    Clan& found(const std::string& name, int icon, int leaderId);

    std::deque<Clan> all;  ///< in the order of their ids, from 1 on
    int notes = 0;
};

}  // namespace practice
