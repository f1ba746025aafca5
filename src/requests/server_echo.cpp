#include "requests/server_echo.h"

#include <algorithm>
#include <utility>

#include "base/message.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

namespace {

constexpr int enoughProofs = 2;             // who answers again always answers
constexpr std::int64_t patienceMs = 20000;  // a line pauses, too

/// They come only to who has asked for them, and a slow line may bring many before the echo.
constexpr int pictures[] = {Cmd::smallImage, Cmd::bgItemImage, Cmd::monsterTemplate, Cmd::effectData,
                            Cmd::namedImage};

}  // namespace

/// Before the login, and from a server that doesn't answer, any message has to do for an echo.
bool ServerEcho::isProven() const {
    return proofs >= enoughProofs;
}

void ServerEcho::begin(int ofRace) {
    race = ofRace;
    triedAt = client.awakeMs();
    for (int proof = proofs; proof < enoughProofs; ++proof) client.requests->requestLevelCaptions(*race);
    if (isProven()) call();
}

int ServerEcho::call() {
    if (std::exchange(isUnsent, true)) return called;
    if (called == heard) owedSince = client.awakeMs();
    return ++called;
}

/// A server may lose a question, as while it moves the player, or answer none any more. Whether it still
/// hears is told by the list of zones, which nobody sends unasked. Where there are none, it is asked again.
void ServerEcho::send() {
    const bool isDue = std::exchange(isUnsent, false);
    const bool hasRested = client.awakeMs() - triedAt > patienceMs;
    if (!isProven()) {
        if (isDue && hasRested && race) begin(*race);  // a proof may be lost, too
        return;
    }
    if (isDue) client.requests->requestLevelCaptions(*race);
    if (!hasRested || owedMs() <= patienceMs) return;
    triedAt = client.awakeMs();
    if (owedMs() <= 2 * patienceMs)
        client.requests->requestZoneList();
    else
        isUnsent = true;
}

bool ServerEcho::hear(const Message& message) {
    const bool wasProven = isProven();
    if (wasProven && message.command == Cmd::zoneList && owedMs() > patienceMs) {
        const int sameRace = *race;
        forget();
        begin(sameRace);  // it has to prove itself again
        return true;
    }
    if (std::ranges::count(pictures, message.command) > 0) owedSince = client.awakeMs();
    const bool isEcho = message.command == Cmd::levelCaptions;
    if (isEcho && race) ++proofs;
    if ((wasProven && !isEcho) || heard == called) return false;
    heard = wasProven ? heard + 1 : called;
    if (heard == called) isUnsent = false;
    owedSince = client.awakeMs();
    return true;
}

std::int64_t ServerEcho::owedMs() const {
    return isOwed() ? client.awakeMs() - owedSince : 0;
}

void ServerEcho::forget() {
    heard = called;
    proofs = 0;
    race.reset();
    isUnsent = false;
}
