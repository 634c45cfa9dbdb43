// Squads as a message describes them, the player's or others': those of a march, or those that help to defend a place.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_SQUAD;
struct INFO_SQUAD_OPERATION;
}  // namespace proto

struct SquadData {
    explicit SquadData(const proto::INFO_SQUAD& squad);

    ObjID SquadID;
    std::int64_t collectionLoadage = 0, plunderLoadage = 0;  // what the squad carries
    ObjID HeroID;
    std::int32_t HeroLV = 0, HeroAwakenLV = 0, HeroAwakenPiece = 0;
    std::int32_t SoldierCount = 0, VehicleCount = 0, AircraftCount = 0;
};

struct SquadDatas : std::vector<SquadData> {
    SquadDatas() = default;
    explicit SquadDatas(const proto::List<proto::INFO_SQUAD>& squads);

    std::int32_t HeroCount() const { return static_cast<std::int32_t>(size()); }  // each squad has one
    std::int32_t SoldierCount() const { return Sum(&SquadData::SoldierCount); }
    std::int32_t VehicleCount() const { return Sum(&SquadData::VehicleCount); }
    std::int32_t AircraftCount() const { return Sum(&SquadData::AircraftCount); }
    std::vector<ObjID> GetSquadIDs() const;

private:
    std::int32_t Sum(std::int32_t SquadData::*count) const;
};

struct SquadOperationData {  // what a member of the guild contributes to a defence
    explicit SquadOperationData(const proto::INFO_SQUAD_OPERATION& member);
    std::int64_t Duration() const { return EndTime - BeginTime; }

    std::int64_t UserID = 0;
    std::int64_t BeginTime = 0, EndTime = 0;
    std::string Name;
    std::uint64_t ImageID = 0;
    std::int64_t BattlePower = 0;
    std::int32_t Capacity = 0;  // that these squads take
    std::int32_t Rank = 0;      // the commander's
    std::int32_t LV = 0;
    ObjID StartObjID;  // where the squads came from
    SquadDatas Squads;
};

}  // namespace game
