/*
 * Gathers what is needed to show one treasure: the player's item, if he has it, its table rows and
 * whether its skill can be used. The constructor reads the level and the building requirement
 * once, so a new Treasure is needed to see changes to them, while the remaining times are worked
 * out at each call.
 */
#include "model/items/Treasure.h"

#include "core/content/ObjIDAnalyzer.h"
#include "core/time/TimeCheck.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/User.h"
#include "model/player/Requirements.h"

namespace game {

Treasure::Treasure(std::uint64_t contentID) : item(User::InventoryContainer().GetTreasure(contentID)) {
    const auto& table = COMMON_TREASURE_INFO::Instance();
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    if (item) level = item->Level;
    look = table.GetTREASUREDEFAULT(kind);
    row = table.GetTABLE(kind, level);
    const Row* const first = table.GetTABLE(kind, COMMON_TREASURE_INFO::SKILL_ACTIVE_LEVEL);
    shown = row && row->LV >= COMMON_TREASURE_INFO::SKILL_ACTIVE_LEVEL ? row : first;
    // Without a requirement for a building, isOpen stays true and openLevel stays 0.
    for (const ObjID& requirement : first ? first->Requirements : List<ObjID>()) {
        if (requirement.Category() != EnumCategory::Building) continue;
        openLevel = ObjIDAnalyzer::GetPropertyValue(requirement);
        isOpen = Util::VerifyRequirement(requirement);
    }
}
TimeSpan Treasure::RunsFor() const {
    return item ? Util::GetRemainedTime(item->EndTime) : TimeSpan();
}
TimeSpan Treasure::CoolsFor() const {
    return item ? Util::GetRemainedTime(item->CoolTime) : TimeSpan();
}
Treasure::State Treasure::GetState() const {
    if (!isOpen || level < COMMON_TREASURE_INFO::SKILL_ACTIVE_LEVEL) return State::Locked;
    // Running goes before Cooling because the cooldown already begins with the use: with 10
    // minutes of effect and 60 of cooldown, the state is Running for 10 minutes and Cooling for
    // the other 50.
    return RunsFor() > 0s ? State::Running : CoolsFor() > 0s ? State::Cooling : State::Ready;
}

static const IQDTBuff* SkillOf(const Treasure::Row* row) {
    return row && !row->Skills.empty() ? COMMON_BUFF_INFO::Instance().GetQDTBuffData(row->Skills[0]) : nullptr;
}
std::string TreasureSkillValue(const Treasure::Row* row) {
    const IQDTBuff* const skill = SkillOf(row);
    return skill ? Util::BuffValueToString(skill, eBuffString::SHOWEMPTY) : "";
}
std::string TreasureSkillText(const COMMON_TREASURE_INFO::tagTREASUREDEFAULT* look, const Treasure::Row* row) {
    return look && SkillOf(row) ? Util::TextFormat(look->NameDescDetail, TreasureSkillValue(row)) : "";
}

}  // namespace game
