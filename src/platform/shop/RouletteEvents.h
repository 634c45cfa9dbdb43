// Roulettes are packages of the shop, shown among the events as if each were a mission: its id tells which one.
//     for (const ObjID& event : Util::GetRouletteEventIDs()) AddTab(event,
//     Util::GetEventPopupRouletteTabText(event.DatabaseID()));
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"

namespace game {
struct PackageShopData;
}

namespace game::Util {

struct RouletteSpins {  // the packages that are bought with a spin; null: there is no such one
    Ptr<PackageShopData> free, single, multiple;
    DateTime endTime;

    Ptr<PackageShopData> Shown() const { return single ? single : free; }  // whose texts and prizes it shows
};
RouletteSpins GetRouletteSpins(int subGroupCode);
void AddRoulettePoints(PackageShopData& multiple, int points);  // to its ladder, until the shop tells them anew

ObjID MakeTempRouletteMissionID(int subGroupCode);
bool IsTempRouletteMissionID(const ObjID& id);
ObjID GetRouletteEventID(int subGroupCode);  // empty when there is none, as for the next one
ObjID GetFirstRouletteEventID();
std::vector<ObjID> GetRouletteEventIDs();  // none on other players' servers

bool IsExistRouletteFreeSpin();
bool IsExistRouletteFreeSpin(int subGroupCode);
bool IsExistRouletteBonusReward();
bool IsExistRouletteBonusReward(int subGroupCode);
int GetRouletteBonusRewardCount();

std::string GetEventPopupRouletteTabText(int subGroupCode);
std::string GetEventPopupRouletteTabImage(int subGroupCode, std::size_t index);
bool IsItemInRoulette(const ObjID& item);  // of any of them

}  // namespace game::Util
