/*
 * Checks that two client instances can live in one app with only the first active, and that a
 * guard catches an exception, logs it once however often it repeats, and lets the caller go on.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/support/headless_client.h"

TEST(ClientInstance, TwoLiveSideBySide) {
    HeadlessApp host;
    ClientInstance& first = host.client();
    ClientInstance second(host.app, InstanceRole::secondary);
    EXPECT_TRUE(first.isActive());
    EXPECT_FALSE(second.isActive());
    EXPECT_NE(first.canvas.get(), second.canvas.get());
}

TEST(ClientInstance, AGuardLogsAFailureOnceAndGoesOn) {
    HeadlessApp host;
    for (int i = 0; i < 3; ++i)
        host.client().guard("ERR update: ", [] { throw std::runtime_error("broken"); });
    ASSERT_EQ(host.log.size(), 1u);
    EXPECT_NE(host.log[0].find("ERR update: broken"), std::string::npos) << host.log[0];
}
