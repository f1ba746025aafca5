/*
 * Passes small requests of one instance on to its clock, its logger, the memory functions and the
 * platform's link opener.
 */
#include "base/system_util.h"

#include "base/logger.h"
#include "base/mod_config.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "platform/clock.h"
#include "platform/link_opener.h"
#include "platform/memory.h"
#include "platform/platform.h"

std::int64_t SystemUtil::currentTimeMillis() const {
    return client.now();
}

int SystemUtil::currentHour() const {
    return platform::localTime(client.platform().clock->wallMs()).hour;
}

void SystemUtil::freeMemory() {
    platform::returnUnusedMemory();
}

void SystemUtil::openSupportLink() {
    const std::string& link = client.app.modConfig->supportLink;
    // A link without "://" gets https in front; one that names its scheme is opened as it stands.
    client.platform().links->open(link.find("://") == link.npos ? "https://" + link : link);
}

void SystemUtil::logMessage(const std::string& text) {
    client.logger->platformInfo(text);
}
