#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class ClientInstance;

/// Small images that the client asks for by an id: a clan icon on offer, or the frames of a bag part.
struct IdRecord {
    int recordId = 0;
    std::string recordName;
    int recordGoldPrice = 0;
    int recordGemPrice = 0;
    std::vector<int> recordIcon;  ///< empty until the server answers
};
using IdRecordPtr = std::shared_ptr<IdRecord>;

class IdRecordTables {
public:
    explicit IdRecordTables(ClientInstance& instance) : client(instance) {}

    void addIdRecord(const IdRecordPtr& record);  ///< asks the server for its frames, too
    IdRecordPtr findIdRecord(int id) const;       ///< compared as 16-bit values
    bool idRecordExists(int id) const { return findIdRecord(id) != nullptr; }

    ClientInstance& client;
    std::vector<IdRecordPtr> clanIcons;
    std::unordered_map<int, IdRecordPtr> bagFrames;  ///< by bag id; empty frames while the server is asked
};
