/*
 * Keeps accounts, players and clans in one file of named facts, each a text under a key such as
 * "player/7/gold". The eachFact functions list what belongs to a player or a clan, and both
 * directions go through them: write turns the values into text, read fills them from it. The
 * constructor loads the file into the accounts and clans that it was given, and save later writes
 * their whole present state. If the file can't be used, the world goes on without it and save does
 * nothing.
 */
#include "practice/server/memory.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "practice/server/accounts.h"
#include "practice/server/clans.h"
#include "practice/server/fact_text.h"
#include "practice/world/tables.h"

namespace practice {

// Found by the type of the thing, so not in a namespace without a name.
void eachField(auto& step, Trait& trait) {
    // The order of the values is the format, for writing and reading alike. Changing it here or in
    // the functions below would give old files another meaning.
    step(trait.option, trait.value);
}
void eachField(auto& step, BagSlot& slot) {
    step(slot.itemId, slot.count, slot.traits);
}
void eachField(auto& step, Consignment& one) {
    step(one.id, one.thing, one.ingots, one.gems, one.isSold, one.isOnTop);
}
void eachField(auto& step, Progress& progress) {
    step(progress.task, progress.step, progress.count);
}
void eachField(auto& step, ClanNote& note) {
    step(note.id, note.kind, note.authorId, note.author, note.text, note.beans);
}

namespace {

constexpr const char* accountPrefix = "account/";

/// Whatever a player keeps stands here under the name that it has in the file. What an older file lacks stays
/// as a newcomer has it.
void eachFact(const auto& fact, Player& player) {
    // The quoted names are keys in the file, whatever the fields are called. After a change to
    // one, read wouldn't find the old fact, and the player would start with a newcomer's value
    // without an error.
    fact("name", player.name);
    fact("race", player.race);
    fact("head", player.head);
    fact("body", player.body);
    fact("leg", player.leg);
    fact("power", player.power);
    fact("gold", player.gold);
    fact("gems", player.gems);
    fact("rubies", player.rubies);
    fact("potential", player.potential);
    fact("raised", player.raised);
    fact("worn", player.worn);
    fact("bag", player.bag);
    fact("chest", player.chest);
    fact("disciple's things", player.discipleWorn);
    fact("second disciple's things", player.secondDiscipleWorn);
    fact("second disciple's order", player.secondDiscipleOrder);
    fact("prizes", player.prizes);
    fact("consigned", player.consigned);
    fact("disciple's order", player.discipleOrder);
    fact("intrinsics opened", player.intrinsicsOpened);
    fact("skills", player.skills);
    fact("skill bar", player.skillBar);
    fact("chosen skill", player.chosenSkill);
    fact("hunted", player.hunted);
    fact("shown cards", player.shownCards);
    fact("claimed", player.claimed);
    fact("friends", player.friends);
    fact("enemies", player.enemies);
    fact("task", player.progress);
    fact("last harvest", player.lastHarvest);
    fact("map", player.map);
    fact("x", player.x);
}

void eachFact(const auto& fact, Clan& clan) {
    fact("name", clan.name);
    fact("slogan", clan.slogan);
    fact("icon", clan.icon);
    fact("members", clan.members);
    fact("deputies", clan.deputies);
    fact("beans given", clan.beansGiven);
    fact("beans received", clan.beansReceived);
    fact("notes", clan.notes);
    // Beside them: with one more value in each note older files couldn't be read.
    std::vector<std::int64_t> times;
    // Must follow "notes": reading those makes the notes whose times are gathered here.
    for (const ClanNote& note : clan.notes) times.push_back(note.sentAt);
    fact("note times", times);
    // After reading, this puts the times into the notes; while writing, it changes nothing. With 3
    // notes but 2 times in the file, the third keeps what it had.
    for (std::size_t i = 0; i < std::min(times.size(), clan.notes.size()); ++i)
        clan.notes[i].sentAt = times[i];
}

std::string prefixOf(const Player& player) {
    return "player/" + std::to_string(player.id) + "/";
}

std::string prefixOf(const Clan& clan) {
    return "clan/" + std::to_string(clan.id) + "/";
}

void write(Facts& facts, auto& thing) {
    const std::string prefix = prefixOf(thing);
    eachFact(
        [&](const char* name, auto& value) {
            FactWriter out;
            out(value);
            facts[prefix + name] = out.text();
        },
        thing);
}

void read(const Facts& facts, auto& thing) {
    const std::string prefix = prefixOf(thing);
    eachFact(
        [&](const char* name, auto& value) {
            if (const auto known = facts.find(prefix + name); known != facts.end())
                FactReader(known->second)(value);
        },
        thing);
}

Facts factsOf(Accounts& accounts, Clans& clans) {
    Facts facts;
    for (auto& [name, account] : accounts.all) {
        std::vector<int> ids;
        for (Player& player : account.players) {
            ids.push_back(player.id);
            write(facts, player);
        }
        FactWriter out;
        out(account.passwordHash, ids);
        facts[accountPrefix + name] = out.text();
    }
    for (Clan& clan : clans.all) write(facts, clan);
    return facts;
}

Accounts accountsFrom(const Facts& facts) {
    Accounts accounts;
    // Facts are sorted by key, so those of the accounts lie together and the loop can end at the
    // first other key. "account/hunter" gives the name "hunter".
    for (auto at = facts.lower_bound(accountPrefix);
         at != facts.end() && at->first.starts_with(accountPrefix); ++at) {
        Account& account = accounts.all[at->first.substr(std::string(accountPrefix).size())];
        std::vector<int> ids;
        FactReader in(at->second);
        in(account.passwordHash, ids);
        for (const int id : ids) {
            Player& player = account.players.emplace_back();
            // Must come before read, which builds the player's keys from the id.
            player.id = id;
            read(facts, player);
            // The file may hold a number out of range: a race of -1 becomes 0.
            player.race = std::clamp(player.race, 0, raceCount - 1);
            player.intrinsicsOpened = std::max(0, player.intrinsicsOpened);
            accounts.lastPlayerId = std::max(accounts.lastPlayerId, id);
        }
    }
    return accounts;
}

Clans clansFrom(const Facts& facts) {
    Clans clans;
    Clan next;
    next.id = 1;
    if (!facts.contains(prefixOf(next) + "name")) return clans;  // a new world has some of its own
    clans.all.clear();
    // Clans count from 1, and a missing name ends them: with names for 1, 2 and 4, two clans are
    // read.
    for (; facts.contains(prefixOf(next) + "name"); ++next.id) {
        Clan& clan = clans.all.emplace_back(next);
        read(facts, clan);
        for (const ClanNote& note : clan.notes) clans.notes = std::max(clans.notes, note.id);
    }
    return clans;
}

constexpr const char* playersFile = "practice-world.sqlite";

/// With the journal that belongs to it, under the first free name.
std::string putAside(const std::string& path) {
    int number = 1;
    const auto aside = [&] { return path + ".damaged-" + std::to_string(number); };
    while (std::filesystem::exists(aside())) ++number;
    // SQLite looks for this journal under the database's name, so one left behind would be taken
    // for the new file's.
    for (const char* part : {"", "-wal"})
        if (std::filesystem::exists(path + part)) std::filesystem::rename(path + part, aside() + part);
    return aside();
}

}  // namespace

Memory::Memory(const std::string& dataFolder, Log lines, Accounts& allAccounts, Clans& allClans)
    : folder(dataFolder, platform::Links::followed),
      path(dataFolder + "/" + playersFile),
      log(std::move(lines)),
      accounts(allAccounts),
      clans(allClans) {
    // Damage is answered once, with an empty file. Whatever else fails, the second recall
    // included, ends in the outer catch and leaves the server without a file.
    try {
        folder.makeFolder();
        try {
            recall();
        } catch (const FactFileError& failure) {
            // A file that fails for another reason may still be whole, so it isn't moved.
            if (!failure.isDamaged) throw;
            // Let go before putAside renames it; recall has to wait for the renaming, or it would
            // open the damaged file again.
            file.reset();
            log("The file of the players is damaged (" + std::string(failure.what()) + "). It now lies in " +
                putAside(path) + ", and a new one begins.");
            recall();
        }
    } catch (const std::exception& failure) {
        file.reset();
        log("Players are forgotten when the server ends: " + path + " cannot be used (" + failure.what() +
            ").");
    }
}

void Memory::recall() {
    // Password hashes stand in it: from its first moment on nobody else reads it.
    folder.append(playersFile, {});
    std::filesystem::permissions(path, std::filesystem::perms(0600));
    file = std::make_unique<FactFile>(path);
    try {
        // Both are read to the end before either is replaced, so a fact that can't be read leaves
        // accounts and clans as they were.
        Accounts known = accountsFrom(file->all());
        clans = clansFrom(file->all());
        accounts = std::move(known);
    } catch (const std::ios_base::failure&) {
        // Marked as damaged, so that the constructor puts the file aside and begins a new one.
        throw FactFileError("it holds something else", true);
    }
}

void Memory::save() {
    if (!file) return;
    try {
        file->write(factsOf(accounts, clans));
        isRefused = false;
    } catch (const FactFileError& failure) {
        // exchange returns the old value: the first failure is logged, further ones aren't until a
        // save succeeds and sets it back.
        if (!std::exchange(isRefused, true))
            log("The players cannot be saved: " + std::string(failure.what()));
    }
}

}  // namespace practice
