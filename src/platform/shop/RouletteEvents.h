// Roulettes are packages of the shop, but listed among the events like missions. The mission's id tells them apart.
//     for (const ObjID& event : Util::GetRouletteEventIDs())
//         AddTab(event, Util::GetEventPopupRouletteTabText(event.DatabaseID()));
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

struct RouletteSpins {  // the package for each kind of spin; null: the roulette has none
    Ptr<PackageShopData> free, single, multiple;
    DateTime endTime;

    Ptr<PackageShopData> Shown() const { return single ? single : free; }  // its texts and prizes are shown
};
RouletteSpins GetRouletteSpins(int subGroupCode);
void AddRoulettePoints(PackageShopData& multiple, int points);  // to its track of rewards, until the shop updates it

ObjID MakeTempRouletteMissionID(int subGroupCode);
bool IsTempRouletteMissionID(const ObjID& id);
// These two return an empty id when there is no roulette.
ObjID GetRouletteEventID(int subGroupCode);
ObjID GetFirstRouletteEventID();
std::vector<ObjID> GetRouletteEventIDs();  // empty while the player is on another server

bool IsExistRouletteFreeSpin();
bool IsExistRouletteFreeSpin(int subGroupCode);
bool IsExistRouletteBonusReward();
bool IsExistRouletteBonusReward(int subGroupCode);
int GetRouletteBonusRewardCount();

std::string GetEventPopupRouletteTabText(int subGroupCode);
std::string GetEventPopupRouletteTabImage(int subGroupCode, std::size_t index);
bool IsItemInRoulette(const ObjID& item);  // in any roulette

}  // namespace game::Util
