/*
 * Keeps a count on each monster that climbs to 10 and falls to 0 on the next call; a non-zero
 * level also resets it.
 */
#include "automation/mass_kill_settings.h"

#include "host/client_instance.h"
#include "world/monsters/monster.h"

void MassKillSettings::countHit(const MonsterPtr& monster) {
    if (monster->isDead()) return;
    monster->autoSeenTime = client.now();
    if (++monster->autoSeenCount > deathsUntilSuper) monster->autoSeenCount = 0;
}

void MassKillSettings::resetSuperHits(const MonsterPtr& monster) {
    if (monster->level != 0) monster->autoSeenCount = 0;
}
