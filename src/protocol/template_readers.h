#pragma once

#include <vector>

class ByteReader;
class ClientInstance;

// Template tables as messages carry them. The stored records hold the same bytes, and these functions read
// both.

using IntTable = std::vector<std::vector<int>>;

enum class StoreCopy { no, yes };

/// Map names, NPC and monster templates. Throws at the first fault; the caller asks the server anew.
void readMapTemplates(ClientInstance& client, ByteReader& in);
/// Skill options, classes, skills with their levels. Throws like the one above.
void readSkillTemplates(ClientInstance& client, ByteReader& in);
/// One of the four parts of the item data. Never throws.
void readItemTemplates(ClientInstance& client, ByteReader& in, StoreCopy store);

IntTable readShortTable(ByteReader& in);  ///< never throws: what could be read, else one default row
void readMonsterFrameTable(ClientInstance& client, ByteReader& in, int templateId);
