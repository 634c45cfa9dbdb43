#include "Reports.h"

#include "core/Enums.h"
#include "net/messages/Request.h"

namespace peer {

using namespace game;

Reports::Contents Reports::Add(const answer::INFO_FIELD_TASK& march, int fights, std::int64_t now) {
    const ObjID monster(march.DefenderID.ContentID());
    if (monster.Category() != EnumCategory::Monster) return {};
    auto& hunt = m_hunts[monster];
    hunt.WinCount = hunt.WinCount + fights;
    hunt.WinEndTime = now;
    hunt.AccRewards.emplace_back(EnumCategory::Resource, EnumResourcePoint::Iron, 300 * monster.KIND() * fights);
    return All();
}
bool Reports::TakeFirst(const ObjID& monster) {
    return monster.Category() == EnumCategory::Monster && m_met.insert(ObjID(monster.ContentID())).second;
}
Reports::Contents Reports::Forget() {
    for (auto& [monster, hunt] : m_hunts) hunt = {};
    return All();
}
Reports::Contents Reports::All() const {
    Contents all;
    for (const auto& [monster, hunt] : m_hunts) {
        all.push_back({.ContentID = static_cast<std::int64_t>(monster.ContentID()),
                       .Grade = kGrade,
                       .Description = ToBytes(hunt)});
    }
    return all;
}

}  // namespace peer
