/*
 * Turns squad records from messages into plain structs, with the units summed by category.
 * SquadDatas makes one SquadData for each record, in the same order, and SquadOperationData adds
 * the member who sent them.
 */
#include "model/troops/SquadData.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_UNIT.h"

namespace game {

SquadData::SquadData(const proto::INFO_SQUAD& squad) {
    Take(SquadID, squad.GameObjID());
    Take(collectionLoadage, squad.CollectionLoadage());
    Take(plunderLoadage, squad.PlunderLoadage());
    // Only the first hero is read. Without one, HeroID stays empty and the hero's levels stay 0.
    if (!squad.Heroes().empty()) {
        const auto& hero = squad.Heroes()[0];
        Take(HeroID, hero.HeroID());
        Take(HeroLV, hero.LV());
        Take(HeroAwakenLV, hero.AwakenLV());
        Take(HeroAwakenPiece, hero.AwakenPiece());
    }
    // Several kinds of one category add up: 100 and 50 soldiers give a SoldierCount of 150. Units
    // of other categories are ignored.
    for (const auto& unit : squad.Units()) {
        const EnumCategory category = ObjID::GetCategory(static_cast<std::uint64_t>(unit.ContentID()));
        if (category == EnumCategory::Soldier) SoldierCount += unit.Count();
        if (category == EnumCategory::Vehicle) VehicleCount += unit.Count();
        if (category == EnumCategory::Aircraft) AircraftCount += unit.Count();
    }
}

SquadDatas::SquadDatas(const proto::List<proto::INFO_SQUAD>& squads) {
    for (const auto& squad : squads) emplace_back(squad);
}
// The pointer to member selects which count to add, so the three public totals share this loop. An
// empty list gives 0.
std::int32_t SquadDatas::Sum(std::int32_t SquadData::*count) const {
    std::int32_t sum = 0;
    for (const SquadData& squad : *this) sum += squad.*count;
    return sum;
}
std::vector<ObjID> SquadDatas::GetSquadIDs() const {
    std::vector<ObjID> ids;
    for (const SquadData& squad : *this) ids.push_back(squad.SquadID);
    return ids;
}

SquadOperationData::SquadOperationData(const proto::INFO_SQUAD_OPERATION& member) : Squads(member.SquadDatas()) {
    Take(UserID, member.UserID());
    Take(BeginTime, member.BeginTime());
    Take(EndTime, member.EndTime());
    Take(Name, member.Name());
    Take(ImageID, member.ImageID());
    Take(BattlePower, member.BattlePower());
    Take(Capacity, member.Capacity());
    Take(Rank, member.CommanderRank());
    Take(LV, member.LV());
    Take(StartObjID, member.StartObjID());
}

}  // namespace game
