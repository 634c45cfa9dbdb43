/*
 * Keeps the lairs that stand on the map in one list and those that have left it in another. Find
 * adds to the first, Leave moves an entry to the second, and Beat does so for each lair of a
 * stage. News joins both lists, so a lair must never be in both at once.
 */
#include "peer/field/Lairs.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const SampleRow* RowOf(std::int64_t kind) {
    return SampleRowOf("COMMON_FIELD_EXPLORE_MONSTER_INFO", "[TABLE]", {{"KIND", kind}});
}
Lairs::Pawns Lairs::Find(std::int64_t kind, int x, int y) {
    const auto row = RowOf(kind);
    if (!row) return {};
    // The kind is also the number within the ID, so there is at most one lair of a kind at a time.
    const ObjID id(EnumCategory::IsleExploreMonster, kind, kind);
    const auto known = std::ranges::find(m_pawns, id, &answer::INFO_PRIVATE_PAWN::GameObjID);
    if (known != m_pawns.end()) return {*known};
    // A lair that is found again must leave the list of gone ones, or News would report it as both
    // active and removed.
    std::erase_if(m_gone, [&](const auto& pawn) { return pawn.GameObjID == id; });
    m_pawns.push_back({.GameObjID = id,
                       .State = static_cast<int>(EnumPrivatePawnState::Active),
                       .PosX = x,
                       .PosY = y,
                       .Volume = static_cast<int>(row->Number("Volume"))});
    return {m_pawns.back()};
}
bool Lairs::Leave(const ObjID& lair) {
    const auto pawn = std::ranges::find(m_pawns, lair, &answer::INFO_PRIVATE_PAWN::GameObjID);
    if (pawn == m_pawns.end()) return false;
    // The copy has to come before the erase, which invalidates the iterator.
    m_gone.push_back(*pawn);
    m_gone.back().State = static_cast<int>(EnumPrivatePawnState::Remove);
    m_pawns.erase(pawn);
    return true;
}
Lairs::Pawns Lairs::Beat(std::int64_t stage) {
    Pawns beaten;
    // Loops over a copy, because Leave erases from m_pawns.
    for (const auto& pawn : Pawns(m_pawns)) {
        // The row can't be null: Find, which alone adds lairs, turns away kinds without one.
        if (RowOf(static_cast<std::int64_t>(pawn.GameObjID.KIND()))->Number("ExploreBattleKIND") != stage) continue;
        Leave(pawn.GameObjID);
        beaten.push_back(m_gone.back());
    }
    return beaten;
}
Lairs::Pawns Lairs::News() const {
    Pawns news = m_pawns;
    news.insert(news.end(), m_gone.begin(), m_gone.end());
    return news;
}

}  // namespace peer
