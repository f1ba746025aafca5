#pragma once

#include <cstdint>
#include <ctime>
#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

struct ClanNote {
    int id = 0;
    int kind = 0;  ///< 0 said, 1 asks for beans, 2 would join, as the client numbers them
    int authorId = 0;
    std::string author, text;
    int beans = 0;                             ///< given so far
    std::int64_t sentAt = std::time(nullptr);  ///< in seconds since 1970
};

struct Clan {
    int id = 0;
    std::string name, slogan;
    int icon = 0;
    std::vector<int> members;  ///< the first one leads
    std::set<int> deputies;
    std::deque<ClanNote> notes;
    std::map<int, int> beansGiven = {}, beansReceived = {};  ///< by member
};

/// The clans of the practice world; two are there from the start.
class Clans {
public:
    Clans();
    Clan* find(int id);
    int clanOf(int personId) const;  ///< its id; -1 none
    Clan& found(const std::string& name, int icon, int leaderId);

    std::deque<Clan> all;  ///< in the order of their ids, from 1 on
    int notes = 0;
};

}  // namespace practice
