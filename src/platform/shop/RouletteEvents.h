// Roulettes are packages of the shop, shown among the events as if each were a mission: its id tells which one.
//     for (const ObjID& event : Util::GetRouletteEventIDs()) AddTab(event,
//     Util::GetEventPopupRouletteTabText(event.DatabaseID()));
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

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
