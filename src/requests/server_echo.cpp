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

}  // namespace

/// Before the login, and from a server that doesn't answer, any message has to do for an echo.
bool ServerEcho::isProven() const {
    return proofs >= enoughProofs;
}

void ServerEcho::begin(int ofRace) {
    race = ofRace;
    for (int proof = proofs; proof < enoughProofs; ++proof) client.requests->requestLevelCaptions(race);
    if (isProven()) call();
}

int ServerEcho::call() {
    if (std::exchange(isUnsent, true)) return called;
    if (called == heard) owedSince = client.awakeMs();
    return ++called;
}

/// A server may lose a question, as while it moves the player, or answer none any more. Whether it still
/// hears is told by the list of zones, which nobody sends unasked.
void ServerEcho::send() {
    const bool isDue = std::exchange(isUnsent, false);
    const bool isLost = std::min(owedMs(), client.awakeMs() - askedAt) > patienceMs;
    if (!isProven() || !(isDue || isLost)) return;
    askedAt = client.awakeMs();
    if (isDue)
        client.requests->requestLevelCaptions(race);
    else
        client.requests->requestZoneList();
}

bool ServerEcho::hear(const Message& message) {
    const bool wasProven = isProven();
    if (wasProven && message.command == Cmd::zoneList && owedMs() > patienceMs) {
        forget();
        begin(race);  // it has to prove itself again
        return true;
    }
    const bool isEcho = message.command == Cmd::levelCaptions;
    if (isEcho) ++proofs;
    if ((wasProven && !isEcho) || heard == called) return false;
    heard = wasProven ? heard + 1 : called;
    if (heard == called) isUnsent = false;
    owedSince = client.awakeMs();
    return true;
}

std::int64_t ServerEcho::owedMs() const {
    return heard < called ? client.awakeMs() - owedSince : 0;
}

void ServerEcho::forget() {
    heard = called;
    proofs = 0;
    isUnsent = false;
}
