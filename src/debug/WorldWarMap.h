// The field map of world wars, as a map tool edits it: where land opens, where headquarters and mines stand. It is
// loaded from the game's table, and saved as that table's text.
//     map.Load(COMMON_WORLD_WAR_FIELD_INFO::Instance());
//     map.HQPosition.Add({.KIND = 7, .PosX = 100, .PosY = 200});
//     WriteFile(map.OriginFilePath, map.Save());
// A row only refers to its texts, so these must live as long as the row.
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "data/tables/COMMON_WORLD_WAR_FIELD_INFO.h"

namespace game {

class WorldWarMap {
public:
    using Table = COMMON_WORLD_WAR_FIELD_INFO;

    template <class Row>
    class Section : public std::vector<Row> {  // in the order of their insertion
    public:
        const Row* Find(std::int64_t kind) const {  // or null
            const auto found = std::ranges::find(*this, kind, &Row::KIND);
            return found == this->end() ? nullptr : &*found;
        }
        void Add(const Row& row) {  // unless there is a row of its kind
            if (!Find(row.KIND)) this->push_back(row);
        }
        void Remove(std::int64_t kind) {
            std::erase_if(*this, [kind](const Row& row) { return row.KIND == kind; });
        }
    };
    Section<Table::tagMINEPOSITION> MinePosition;
    Section<Table::tagLOCKREGION> LockRegion;
    Section<Table::tagHQPOSITION> HQPosition;
    Section<Table::tagMINE> Mine;
    std::int32_t LOCK_REGION_UNIT_SIZE = 0;  // cells
    std::uint16_t USER_MAX_HARVEST = 0, USER_GAIN_RATE = 0;
    std::string OriginFilePath;

    void Load(const Table& table);
    std::string Save() const;
};

}  // namespace game
