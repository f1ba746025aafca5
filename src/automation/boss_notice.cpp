#include "automation/boss_notice.h"

#include "base/not_built.h"

std::shared_ptr<BossNotice> BossNotice::parseBossNotice(ClientInstance&, const std::string&) {
    NOT_BUILT();
}

void BossNotice::paintBossNotice(ClientInstance&, DrawSurface&, int, int) {
    NOT_BUILT();
}
