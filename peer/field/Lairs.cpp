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
    const ObjID id(EnumCategory::IsleExploreMonster, kind, kind);
    const auto known = std::ranges::find(m_pawns, id, &answer::INFO_PRIVATE_PAWN::GameObjID);
    if (known != m_pawns.end()) return {*known};
    m_pawns.push_back({.GameObjID = id,
                       .State = static_cast<int>(EnumPrivatePawnState::Active),
                       .PosX = x,
                       .PosY = y,
                       .Volume = static_cast<int>(row->Number("Volume"))});
    return {m_pawns.back()};
}
bool Lairs::Leave(const ObjID& lair) {
    return std::erase_if(m_pawns, [&](const auto& pawn) { return pawn.GameObjID == lair; }) > 0;
}
Lairs::Pawns Lairs::Beat(std::int64_t stage) {
    Pawns gone;
    for (auto pawn : m_pawns) {
        if (RowOf(static_cast<std::int64_t>(pawn.GameObjID.KIND()))->Number("ExploreBattleKIND") != stage) continue;
        pawn.State = static_cast<int>(EnumPrivatePawnState::Remove);
        gone.push_back(pawn);
    }
    for (const auto& pawn : gone) Leave(pawn.GameObjID);
    return gone;
}

}  // namespace peer
