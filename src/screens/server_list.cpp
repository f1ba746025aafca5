/*
 * Holds the definitions of the server list's loading, parsing, committing and choosing, each
 * consisting of NOT_BUILT() alone; the texts passed in go unread.
 */
#include "screens/server_list.h"

#include "base/not_built.h"

void ServerList::loadDefaultList() {
    NOT_BUILT();
}

void ServerList::parseServerList(const std::string&) {
    NOT_BUILT();
}

void ServerList::parseServerEntries(const std::string&) {
    NOT_BUILT();
}

void ServerList::reloadServerList() {
    NOT_BUILT();
}

void ServerList::commitServerList() {
    NOT_BUILT();
}

void ServerList::commitServerListText(const std::string&) {
    NOT_BUILT();
}

void ServerList::chooseServer() {
    NOT_BUILT();
}
