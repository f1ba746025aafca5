/*
 * Each onMessage raises count and then moves the shared manual clock on by messageMs, so slow
 * reading costs test time without a real wait.
 */
#pragma once

#include "net/connection_listener.h"
#include "platform/clock.h"

/// Counts the messages and takes its time over each.
struct SlowReader : IMessageHandler {
    SlowReader(platform::ManualClock& hand, int eachMs) : clock(hand), messageMs(eachMs) {}
    void onMessage(Message&) override { ++count, clock.advanceMs(messageMs); }
    void onConnectionFail(bool) override {}
    void onDisconnected(bool) override {}
    void onConnectOK(bool) override {}

    platform::ManualClock& clock;
    const int messageMs;
    int count = 0;
};
