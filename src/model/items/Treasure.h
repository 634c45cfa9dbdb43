// A treasure of the secret safe, whether the player has it already or not: its rows in the table, and how far its skill
// is.
//     const Treasure treasure(contentID);
//     if (treasure.GetState() == Treasure::State::Ready) …
#pragma once
#include "core/time/Time.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "model/items/InventoryContainer.h"

namespace game {

struct Treasure {
    using Row = COMMON_TREASURE_INFO::tagTABLE;
    enum class State { Ready, Locked, Running, Cooling };

    explicit Treasure(std::uint64_t contentID);
    State GetState() const;
    TimeSpan RunsFor() const;   // both are zero or less once they are over
    TimeSpan CoolsFor() const;  // from the skill's use on

    Ptr<const ItemObj> item;  // null while he hasn't got it
    std::int64_t level = 0;
    const COMMON_TREASURE_INFO::tagTREASUREDEFAULT* look = nullptr;
    const Row* row = nullptr;    // at his level
    const Row* shown = nullptr;  // the same, or the first level that has a skill
    bool isOpen = true;          // the building is large enough
    std::int64_t openLevel = 0;  // that the building needs
};

std::string TreasureSkillValue(const Treasure::Row* row);  // what its skill brings at this level; empty without one
std::string TreasureSkillText(const COMMON_TREASURE_INFO::tagTREASUREDEFAULT* look, const Treasure::Row* row);

}  // namespace game
