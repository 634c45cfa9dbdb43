// A treasure of the secret safe, whether or not the player has it: its rows in the table, and the state of its skill.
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
    TimeSpan RunsFor() const;   // how long the skill still works; zero or less: it doesn't
    TimeSpan CoolsFor() const;  // rest of the cooldown, which begins when the skill is used; likewise

    Ptr<const ItemObj> item;  // null: the player doesn't have it
    std::int64_t level = 0;
    const COMMON_TREASURE_INFO::tagTREASUREDEFAULT* look = nullptr;
    const Row* row = nullptr;    // at the treasure's level
    const Row* shown = nullptr;  // the same, or the first level that has a skill
    bool isOpen = true;          // the building's level is high enough
    std::int64_t openLevel = 0;  // building level that is required
};

std::string TreasureSkillValue(const Treasure::Row* row);  // the value of the skill at this level; empty: no skill
std::string TreasureSkillText(const COMMON_TREASURE_INFO::tagTREASUREDEFAULT* look, const Treasure::Row* row);

}  // namespace game
