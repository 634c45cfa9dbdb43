/*
 * Keeps count of won hunts by kind of monster; Add and Forget both return the whole list anew.
 */
#include "Reports.h"

#include "core/Enums.h"
#include "net/messages/Request.h"

namespace peer {

using namespace game;

Reports::Contents Reports::Add(const ObjID& monster, const std::vector<ObjID>& spoils, int fights, std::int64_t now) {
    // The ID is cut down to its content, so all monsters of a kind share one entry, which the
    // first fight creates.
    auto& hunt = m_hunts[ObjID(monster.ContentID())];
    hunt.WinCount = hunt.WinCount + fights;
    hunt.WinEndTime = now;
    hunt.AccRewards.insert(hunt.AccRewards.end(), spoils.begin(), spoils.end());
    return All();
}
bool Reports::TakeFirst(const ObjID& monster) {
    return monster.Category() == EnumCategory::Monster && m_met.insert(ObjID(monster.ContentID())).second;
}
Reports::Contents Reports::Forget() {
    // Empties the entries but keeps their keys, so All still lists each kind, now with nothing in
    // it.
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
