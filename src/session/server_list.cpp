/*
 * Turns the text form of the server list into four parallel vectors, one index per server, and
 * settles which server this run uses. loadDefaultList only picks the text and makes the command;
 * parseServerList parses it, replaces the vectors, counts the groups and commits. Committing
 * compares the new vectors with the last address, name and place, has the link connect to the
 * server found, and then stores the list. Records carry list and choice to the next start.
 */
#include "session/server_list.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <stdexcept>

#include "base/math_util.h"
#include "base/mod_config.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "base/text.h"
#include "base/text_scrambler.h"
#include "base/text_util.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "session/login.h"
#include "session/server_link.h"
#include "session/session_settings.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/screen.h"

namespace {

constexpr const char* listRecord = "VTlink2";
constexpr const char* replacedListRecord = "VTlink2Replaces";  ///< the configured list that it stands for

struct ServerEntry {
    std::string name, host;
    int port = 0;
    int group = 0;
};

struct ParsedList {
    std::vector<ServerEntry> servers;
    int language = 0;
    int defaultIndex = 0;
};

// Both bounds are allowed. Text that is no number and a number out of range end in the same
// exception, the one type that serversIn catches.
int numberWithin(const std::string& text, int least, int most, const char* what) {
    const std::optional<int> value = parseInteger(text);
    if (!value || *value < least || *value > most)
        throw std::invalid_argument(std::string("server list: ") + what);
    return *value;
}

ServerEntry parseServer(const std::string& text) {
    const std::vector<std::string> parts = MathUtil::split(trimmed(text), ":");
    if (parts.size() < 4) throw std::invalid_argument("server list: a server without host, port or group");
    // The group must stay within 0 to 2, since parseServerList uses it as an index into the three
    // groupCounts.
    return {parts[0], parts[1], numberWithin(parts[2], 0, 65535, "a port that is none"),
            numberWithin(parts[3], 0, 2, "a region that is none")};
}

ParsedList parse(const std::string& text) {
    const std::vector<std::string> parts = MathUtil::split(trimmed(text), ",");
    if (parts.size() < 3) throw std::invalid_argument("server list: no server");
    ParsedList result;
    // The last two parts are numbers, the rest are servers: "A:h:1:0,B:k:2:1,0,-1" splits into 4
    // parts, which gives 2 servers, language 0 and default index -1.
    const std::size_t servers = parts.size() - 2;
    for (std::size_t i = 0; i < servers; ++i) result.servers.push_back(parseServer(parts[i]));
    result.language = numberWithin(parts[servers], -128, 127, "no language group");
    result.defaultIndex = numberWithin(parts[servers + 1], -128, 127, "no default index");
    return result;
}

/// None where the text is no list.
std::vector<ServerEntry> serversIn(const std::string& scrambled) {
    try {
        return parse(TextScrambler::unscramble(scrambled)).servers;
    } catch (const std::invalid_argument&) {
        // Such a record counts as an empty one, so loadDefaultList keeps the configured list and
        // formerName finds no name.
        return {};
    }
}

/// Servers may share an address or a name: then it is the one in its usual place.
std::optional<int> placeOf(std::size_t servers, int usualPlace,
                           const std::function<bool(std::size_t)>& isMeant) {
    // A place of -1 becomes a huge number here, fails the range check and leaves it to the search,
    // which takes the first match.
    const auto usual = static_cast<std::size_t>(usualPlace);
    if (usual < servers && isMeant(usual)) return usualPlace;
    for (std::size_t i = 0; i < servers; ++i)
        if (isMeant(i)) return static_cast<int>(i);
    return std::nullopt;
}

// Gets a finished ParsedList, so bad text has thrown before anything is cleared. The vectors must
// keep equal length, as size() looks at the names alone.
void take(ServerList& list, const ParsedList& parsed) {
    list.serverNames.clear();
    list.serverHosts.clear();
    list.serverPorts.clear();
    list.serverGroups.clear();
    for (const ServerEntry& server : parsed.servers) {
        list.serverNames.push_back(server.name);
        list.serverHosts.push_back(server.host);
        list.serverPorts.push_back(server.port);
        list.serverGroups.push_back(server.group);
    }
    list.client.texts->setLanguage(parsed.language);
}

}  // namespace

/// A list that was chosen later counts until another one is built in or configured.
void ServerList::loadDefaultList() {
    listCommand = std::make_shared<Command>(client);
    // The action captures this, so the command must not run once the list is gone.
    listCommand->textAction = [this](const std::string& text) { parseServerList(text); };
    const std::string& configured = client.app.modConfig->defaultServerList;
    listText = TextScrambler::unscramble(configured);
    // A missing record differs as well, so a first start, or one after forgetStoredList, ends here
    // with the configured list.
    if (client.records->loadString(replacedListRecord) != configured) return;
    const std::string stored = client.records->loadString(listRecord).value_or("");
    if (!serversIn(stored).empty()) listText = TextScrambler::unscramble(stored);
}

void ServerList::parseServerEntries(const std::string& text) {
    take(*this, parse(text));
    fallbackTried = 0;
}

void ServerList::parseServerList(const std::string& text) {
    const ParsedList parsed = parse(text);
    listText = text;
    take(*this, parsed);
    fallbackTried = 0;
    groupCounts = {};
    for (const int group : serverGroups) ++groupCounts[static_cast<std::size_t>(group)];
    defaultIndex = parsed.defaultIndex;
    // Comes after the assignments above, because choosing a server reads the new vectors, and
    // firstChoice the counts and the default index.
    commitServerList();
    if (client.dialogs->currentScreen)
        client.dialogs->currentScreen->showServers();  // else a tap would mean one of the old list
}

void ServerList::reloadServerList() {
    CommandHolder::setCurrent(listText, *listCommand);
}

void ServerList::commitServerList() {
    commitServerListText(listText);
}

void ServerList::commitServerListText(const std::string& text) {
    client.guard("ERR server list: ", [&] {
        chooseServer();  // the last list still tells its name
        client.records->saveString(listRecord, TextScrambler::scramble(text));
        client.records->saveString(replacedListRecord, client.app.modConfig->defaultServerList);
    });
}

void ServerList::forgetStoredList() {
    client.records->deleteRecord(replacedListRecord);
}

int ServerList::firstChoice() {
    if (defaultIndex != -1) return defaultIndex;
    const int group = std::clamp(client.texts->languageIndex, 0, 2);
    const auto ownGroup = groupCounts.begin() + group;
    // The sum is the index of the group's first server, provided the list has its servers sorted
    // by group: with counts 3, 2, 1 and language 1 it is 3, plus a draw from randomRange(0, 2).
    return std::accumulate(groupCounts.begin(), ownGroup, 0) + client.math->randomRange(0, *ownGroup);
}

/// A new list leaves the player on the server that he has, wherever that stands in it now. One that has moved
/// is known by its name, and only that one knows his guest.
void ServerList::chooseServer() {
    const std::string remembered = client.records->loadString(recordName::chosenAddress).value_or("");
    const std::string last = isChosen ? client.settings->address() : remembered;
    const int lastPlace = isChosen ? selectedIndex : client.records->loadInt(recordName::chosenServer);
    // serverNames already holds the new list here, so the old name has to come from the login or
    // from the stored list.
    const std::string name = isChosen ? client.login->serverName : formerName(last, lastPlace);
    const auto find = [&](const auto& isMeant) { return placeOf(serverNames.size(), lastPlace, isMeant); };
    const auto place = find([&](std::size_t i) { return addressAt(static_cast<int>(i)) == last; });
    // The name is tried only when the address was not found, so a newPlace also tells that the
    // server has moved.
    const auto newPlace = place ? std::nullopt : find([&](std::size_t i) { return serverNames[i] == name; });
    const int stored = place.value_or(newPlace.value_or(lastPlace));
    // A stored -1 asks for a first choice. A place past the end falls back to defaultIndex: place
    // 5 in a list of 3 with default -1 gives -1, which useServer refuses, so server 0 is taken.
    const int wanted = stored == -1 ? firstChoice() : stored < size() ? stored : defaultIndex;
    if (!useServer(wanted) && !useServer(0)) return;
    if (last == remembered) {  // else another one stands in for it
        if (newPlace) client.login->takeGuestFrom(last);
        rememberServer();
    }
    client.serverLink->connectMainServer();
}

/// As the last list had it; empty when that didn't know it.
std::string ServerList::formerName(const std::string& address, int place) const {
    const std::vector<ServerEntry> servers = serversIn(client.records->loadString(listRecord).value_or(""));
    const auto found = placeOf(servers.size(), place, [&](std::size_t i) {
        return addressOf(servers[i].host, servers[i].port) == address;
    });
    return found ? servers[static_cast<std::size_t>(*found)].name : "";
}

std::string ServerList::addressAt(int index) const {
    const auto server = static_cast<std::size_t>(index);
    return addressOf(serverHosts[server], serverPorts[server]);
}

/// Where the player reads the name of one packaged server, the address of another one doesn't count.
bool ServerList::isPackaged(const std::string& address) const {
    std::vector<ServerEntry> servers = serversIn(client.app.modConfig->defaultServerList);
    const auto isShown = [this](const ServerEntry& server) { return server.name == selectedName(); };
    // With A at h1 and B at h2 packaged and A selected, only h1 passes; with a selected name that
    // is neither, both do.
    if (std::ranges::any_of(servers, isShown)) std::erase_if(servers, std::not_fn(isShown));
    return std::ranges::any_of(
        servers, [&](const ServerEntry& server) { return addressOf(server.host, server.port) == address; });
}

// Fills the settings, the login and the language together, but neither stores nor connects. A
// refused index changes nothing, which lets chooseServer try another.
bool ServerList::useServer(int index) {
    if (index < 0 || index >= size()) return false;
    const auto server = static_cast<std::size_t>(index);
    selectedIndex = index;
    client.settings->serverHost = serverHosts[server];
    client.settings->serverPort = serverPorts[server];
    client.login->serverName = serverNames[server];
    if (client.texts->languageIndex != serverGroups[server]) client.texts->setLanguage(serverGroups[server]);
    isChosen = true;
    return true;
}

void ServerList::rememberServer() {
    client.records->saveInt(recordName::chosenServer, selectedIndex);
    client.records->saveString(recordName::chosenAddress, client.settings->address());
}

/// With the list in which it stands: the second game may never have seen that.
void ServerList::shareWithSecondGame() {
    RecordStore& records = *client.records;
    records.saveIntSecond(recordName::chosenServer, selectedIndex);
    records.saveStringSecond(recordName::chosenAddress, client.settings->address());
    records.saveStringSecond(listRecord, TextScrambler::scramble(listText));
    // loadDefaultList takes a stored list only when this record equals the configured one, so
    // without it the second game would pass over the list saved above.
    records.saveStringSecond(replacedListRecord, client.app.modConfig->defaultServerList);
}
