// What the player last sent against a target, kept on his phone so that the next departure begins with it.
//     for (const std::int32_t hero : SquadAutoRegist::Get(target.Category(), target.KIND())) ...
#pragma once
#include <cstdint>
#include <vector>

#include "core/ObjID.h"
#include "core/text/JsonRecord.h"

namespace game {
namespace proto {
struct INFO_FIELD_BATTLE_RESULT;
}

// The heroes by their kind, each in his place; 0: an empty place. For the arena, `kind` is the number of the deck.
namespace SquadAutoRegist {
std::vector<std::int32_t> Get(EnumCategory category, std::uint64_t kind);  // empty: nothing is kept
std::vector<ObjID> Targets();  // targets for which this player's heroes are kept
void Set(EnumCategory category, std::uint64_t kind, const std::vector<std::int32_t>& heroes);
void Set(const proto::INFO_FIELD_BATTLE_RESULT& result);  // after something was cleared
void SetSquads(const ObjID& target, const std::vector<ObjID>& squads);
}  // namespace SquadAutoRegist

// Whether the player let the same troop fight several times.
struct DepartureLocalProperty {
    std::uint64_t ID = 0;              // content id of the target
    std::int32_t MultiBattle = 0;      // 1: no, 2: yes, 0: never asked
    std::int32_t MultiBattleKIND = 0;  // how often the troop fights
    JSON_RECORD(ID, MultiBattle, MultiBattleKIND)
    bool operator==(const DepartureLocalProperty&) const = default;
};
namespace DepartureLocalRegist {
DepartureLocalProperty Get(std::uint64_t target);
void Set(const DepartureLocalProperty& choice);  // does nothing if the player chose nothing
}  // namespace DepartureLocalRegist

}  // namespace game
