#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "base/byte_conv.h"

class ClientInstance;
class Message;
enum class Again;

/// What may answer a request; several of them may. It is better to name one too many: without its answer the
/// same request isn't sent again for a while.
namespace answer {
inline constexpr int things = 1;  ///< the player's things and money
inline constexpr int stats = 2, discipleStats = 4;
inline constexpr int life = 8;                 ///< his health and energy
inline constexpr int place = 16;               ///< another map
inline constexpr int shown = 32;               ///< a menu, a question, a shop: what opens before the player
inline constexpr int effect = 64;              ///< what he looks like, and what is said about a deed
inline constexpr int deed = 128;               ///< what else may come of a thing
inline constexpr int chest = 256, worn = 512;  ///< the bag alone may come for any reason
inline constexpr int list = 1024;  ///< the player sees what he has asked for; nothing waits for it

inline constexpr int deal = things | shown | effect;            ///< to what is bought or sold
inline constexpr int use = deal | stats | life | place | deed;  ///< a thing may do anything
inline constexpr int choice = place | shown;                    ///< in a menu; many have none
}  // namespace answer

/// Who asks: the player with his own hand, or what runs by itself.
enum class Asker { player, raise, reroll, purchase, stars, wheel, revival, travel, wayBack };

/// What the server was asked to spend, to move or to open, and hasn't answered yet.
class Awaited {
public:
    explicit Awaited(ClientInstance& instance) : client(instance) {}

    bool begin(const Message& request, int answers, Again again);  ///< false: it isn't to be sent
    bool onMessage(const Message& message);  ///< before it is handled; true when it ends a wait
    bool isWaiting(Asker who);
    bool isIgnored(Asker who) const;             ///< nothing has come of what it asked for last
    std::optional<Asker> takeRefused();          ///< of what runs by itself
    bool isRefused(std::int64_t askedAt) const;  ///< the server has only spoken since
    bool isOverdue(std::int64_t askedAt, int patienceMs) const;
    std::int64_t unheardMs() const;  ///< how long ago the first request was sent after which nothing has come
    void forget();                   ///< with the login

    template <class Act>
    void askFor(Asker who, Act act) {
        const Asker former = std::exchange(asker, who);
        act();
        asker = former;
    }

    int usualMs = 0;  ///< the last answer took so long

private:
    struct Asked {
        int request;
        Bytes payload;
        int answers;
        Asker asker;
        std::int64_t at;
    };
    void dropOverdue();
    bool isMenuDue() const;

    ClientInstance& client;
    std::vector<Asked> waiting;
    std::set<Asker> ignored;
    Asked lastByHand = {};
    Asker asker = Asker::player;
    std::int64_t toldAt = -1;      ///< the server's last dialog
    std::int64_t heardAt = 0;      ///< its last message
    std::int64_t speaksSince = 0;  ///< without a pause
    std::int64_t owesSince = 0;    ///< the first request since then, if it is later
};
