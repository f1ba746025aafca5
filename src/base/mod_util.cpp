/*
 * Writes diagnostic lines either to a daily file in the platform's kept folder or to the platform
 * log. writeLog and debugLog return without effect unless the shared debugMode is on;
 * printScrambledDebug depends only on debugText being filled.
 */
#include "base/mod_util.h"

#include <cstdio>

#include "base/logger.h"
#include "base/mod_config.h"
#include "base/text_scrambler.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/clock.h"
#include "platform/folder.h"
#include "platform/platform.h"

void ModUtil::writeLog(ClientInstance& client, const std::string& text) {
    if (!client.app.modConfig->debugMode) return;
    // One clock reading serves both file name and time stamp, so a line written around midnight
    // cannot carry one day's time into another day's file.
    const platform::LocalTime now = platform::localTime(client.platform().clock->wallMs());
    char file[32];
    char time[16];
    std::snprintf(file, sizeof file, "log_%04d%02d%02d.txt", now.year, now.month, now.day);
    std::snprintf(time, sizeof time, "%02d:%02d:%02d", now.hour, now.minute, now.second);
    const std::string line = std::string(time) + ": " + text + "\n";
    try {
        client.platform().kept->append(file,
                                       {reinterpret_cast<const std::uint8_t*>(line.data()), line.size()});
    } catch (const std::exception& failure) {
        // The failure ends here, so a log that cannot be written doesn't disturb the caller.
        if (client.isPrimary())
            client.logger->platformError(std::string("Error writing log: ") + failure.what());
        else
            debugLog(client, failure.what());
    }
}

void ModUtil::debugLog(ClientInstance& client, const std::string& text) {
    if (client.app.modConfig->debugMode) client.logger->platformInfo(text);
}

void ModUtil::printScrambledDebug(ClientInstance& client) {
    const std::string& text = client.app.modConfig->debugText;
    if (!text.empty()) client.logger->platformInfo(TextScrambler::scramble(text));
}
