/*
 * Blocks the signals that ask a program to end and lets wait() collect one of them.
 */
#include "platform/end_request.h"

#include <pthread.h>

#include <csignal>
#include <initializer_list>

namespace platform {

namespace {

sigset_t endSignals() {
    sigset_t signals;
    sigemptyset(&signals);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&signals, signal);
    return signals;
}

}  // namespace

EndRequest::EndRequest() {
    sigset_t signals = endSignals();
    sigaddset(&signals, SIGPIPE);  // a log that nobody reads any more ends nothing
    // New threads inherit this mask, so the signals stay pending until wait() takes them.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

void EndRequest::wait() const {
    const sigset_t signals = endSignals();
    int signal = 0;
    sigwait(&signals, &signal);
}

}  // namespace platform
