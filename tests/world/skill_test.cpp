/*
 * Checks the texts a skill shows for its mastery and cooldown, and that a refusal can be ended.
 */
#include "world/skills/skill.h"

#include <gtest/gtest.h>

#include "tests/support/headless_client.h"

// Mastery counts tenths of a percent, so 5 is 0.5% and 1000 is full. Cooldowns are cut, not
// rounded, to hundredths of a second: 1255 ms gives 1.25.
TEST(Skill, SaysItsNumbers) {
    Skill skill;
    for (const auto& [mastery, text] :
         {std::pair{0, "0%"}, {5, "0.5%"}, {990, "99%"}, {999, "99.9%"}, {1000, "MAX"}}) {
        skill.mastery = mastery;
        EXPECT_EQ(skill.percentText(), text);
    }
    for (const auto& [ms, text] :
         {std::pair{0, "0"}, {3000, "3"}, {1500, "1.5"}, {1255, "1.25"}, {1050, "1.05"}, {50, "0.05"}}) {
        skill.cooldownMs = ms;
        EXPECT_EQ(skill.cooldownSecondsText(), text);
    }
}

TEST(Skill, PaintsItsIconWhateverTheServerSaysOfItsCooldown) {
    HeadlessApp host;
    ClientInstance& client = host.client();
    Skill skill;
    skill.notReady = true;
    skill.lastUseTime = client.now() + 1000;  // more time left than the skill ever needs
    skill.paintSkillIcon(client, 10, 10, *client.surface);
    skill.endRefusal(client.now());
    EXPECT_FALSE(skill.notReady);
}
