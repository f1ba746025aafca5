#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "ui/command_ptr.h"

class ClientInstance;

/// Which game servers exist, and which one this instance uses.
/// Text form: "name:host:port:group" joined by ",", then the language group and the default index.
class ServerList {
public:
    explicit ServerList(ClientInstance& instance) : client(instance) {}

    void loadDefaultList();  ///< listText becomes the configured list, or what has replaced it
    /// Both throw std::invalid_argument for a text that is no list, and change nothing then.
    void parseServerList(const std::string& text);
    void parseServerEntries(const std::string& text);  ///< without counting, default index and choice
    void reparseServerList() { parseServerList(listText); }
    void reloadServerList();
    void commitServerList();
    void commitServerListText(const std::string& text);  ///< stores it, chooses among what is parsed already
    void forgetStoredList();  ///< from the next start on the configured one counts again
    void chooseServer();
    bool useServer(int index);                          ///< for this run; false when there is none
    void rememberServer();                              ///< for the next one, too
    void shareWithSecondGame();                         ///< which then starts on the same server
    int firstChoice();                                  ///< for a user who has not chosen yet
    bool isPackaged(const std::string& address) const;  ///< of a server that came with the client
    int size() const { return static_cast<int>(serverNames.size()); }
    std::string addressAt(int index) const;
    bool hasSelected() const { return selectedIndex >= 0 && selectedIndex < size(); }
    std::string selectedName() const {
        return hasSelected() ? serverNames[static_cast<std::size_t>(selectedIndex)] : std::string();
    }

    ClientInstance& client;
    std::string listText;
    std::vector<std::string> serverNames;
    std::vector<std::string> serverHosts;
    std::vector<int> serverPorts;
    std::vector<int> serverGroups;  ///< 0, 1 or 2
    std::array<int, 3> groupCounts = {};
    CommandPtr listCommand;  ///< its text callback parses a server list
    int defaultIndex = 0;    ///< -1: any server of the client's group
    int fallbackTried = 0;   ///< times that the first server has stood in for the chosen one
    int selectedIndex = 0;

private:
    std::string formerName(const std::string& address, int place) const;
    bool isChosen = false;  ///< in this run: from then on the records may hold another client's choice
};
