#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

class ClientInstance;
struct ArrowKind;
struct ClassTemplate;
struct DartKind;
struct ItemOptionTemplate;
struct NpcTemplate;
struct PartTemplate;
struct SkillAnimation;
struct SkillFrameStrip;
struct SkillOptionTemplate;

/// The data sets that the server announces a version for: what is loaded here, and what the server has.
struct DataVersions {
    int data = 0;  ///< parts, strips, arrows, darts, skill animations, atlas
    int map = 0;
    int skill = 0;
    int item = 0;
    friend bool operator==(const DataVersions&, const DataVersions&) = default;
};

/// A table by id. An id that names nothing gives none.
template <class T>
class DataTable {
public:
    T* find(int id) const {
        return id >= 0 && id < size() ? entries[static_cast<std::size_t>(id)].get() : nullptr;
    }
    std::shared_ptr<T> get(int id) const {
        return find(id) ? entries[static_cast<std::size_t>(id)] : nullptr;
    }
    int size() const { return static_cast<int>(entries.size()); }

    std::vector<std::shared_ptr<T>> entries;  ///< single places may be empty
};

/// The instance's tables of templates and packed game data.
class GameData {
public:
    explicit GameData(ClientInstance& instance) : client(instance) {}

    bool isUpToDate() const { return versions == announced; }

    // The packed data files, each from its record.
    void reloadPartData();
    void readPartData();
    void readEffectData();
    void readArrowData();
    void readDartData();
    void readSkillData();

    ClientInstance& client;
    DataVersions versions;  ///< of what is loaded; the login reads those of the records
    DataVersions announced;
    std::vector<std::int64_t> levelThresholds;  ///< the power that each level needs

    // From the template messages.
    DataTable<ClassTemplate> classTemplates;
    DataTable<NpcTemplate> npcTemplates;
    DataTable<const ItemOptionTemplate> itemOptionTemplates;
    DataTable<const SkillOptionTemplate> skillOptionTemplates;

    // From the packed data files.
    DataTable<const PartTemplate> partTemplates;
    DataTable<const SkillFrameStrip> effectStrips;  ///< strip number n stands at n - 1
    DataTable<const ArrowKind> arrowKinds;          ///< arrow number n stands at n - 1
    DataTable<const DartKind> dartKinds;
    DataTable<const SkillAnimation> skillAnimations;  ///< by skill id
};
