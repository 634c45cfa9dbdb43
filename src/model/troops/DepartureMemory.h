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

// Which heroes, by their kind, each in his place; 0 for an empty one. For the arena the kind is the deck's number.
namespace SquadAutoRegist {
std::vector<std::int32_t> Get(EnumCategory category, std::uint64_t kind);  // empty when there was none
std::vector<ObjID> Targets();                                              // for which there is one of this player
void Set(EnumCategory category, std::uint64_t kind, const std::vector<std::int32_t>& heroes);
void Set(const proto::INFO_FIELD_BATTLE_RESULT& result);  // of something that was cleared
void SetSquads(const ObjID& target, const std::vector<ObjID>& squads);
}  // namespace SquadAutoRegist

// Whether he let the same troop fight several times.
struct DepartureLocalProperty {
    std::uint64_t ID = 0;              // content of the target
    std::int32_t MultiBattle = 0;      // 1: no, 2: yes, 0: never asked
    std::int32_t MultiBattleKIND = 0;  // how often
    JSON_RECORD(ID, MultiBattle, MultiBattleKIND)
    bool operator==(const DepartureLocalProperty&) const = default;
};
namespace DepartureLocalRegist {
DepartureLocalProperty Get(std::uint64_t target);
void Set(const DepartureLocalProperty& choice);  // nothing when he chose nothing
}  // namespace DepartureLocalRegist

}  // namespace game
