#pragma once

#include <vector>

class ByteReader;
class ClientInstance;

// Template tables, from behind the version byte that each begins with. Messages and stored records hold the
// same bytes. Each reader changes the tables only when it could read all; else it throws.

using IntTable = std::vector<std::vector<int>>;

namespace itemPart {
inline constexpr int options = 0;
inline constexpr int firstItems = 1;
inline constexpr int moreItems = 2;  ///< the last to come
inline constexpr int animatedHeads = 100;
}  // namespace itemPart

/// Map names, NPC and monster templates.
void readMapTemplates(ClientInstance& client, ByteReader& in);
/// Skill options, classes, skills with their levels.
void readSkillTemplates(ClientInstance& client, ByteReader& in);
/// One of the parts of the item data; other numbers are skipped.
void readItemTemplates(ClientInstance& client, ByteReader& in);

IntTable readShortTable(ByteReader& in);  ///< one default row when there is none
void readMonsterFrameTable(ClientInstance& client, ByteReader& in, int templateId);
