// What windows about cities share.
//     lblInfo->text = Util::TextOfBenefits(*row);
//     Util::WhenSeen(city, [city] { Open<GUI_X>({.city = city}); });
#pragma once
#include <functional>
#include <string>

#include "core/ObjID.h"

namespace game {
struct FODCity;
struct IQDTBuff;
struct IQDTCity;

namespace Util {
std::string TextOfBuff(const IQDTBuff& buff);      // what it strengthens, and how much
std::string TextOfBuffs(const IQDTCity& city);     // a line for each
std::string TextOfBenefits(const IQDTCity& city);  // these, and what it brings each day
std::string TextOfNextSiege(const FODCity& city);  // how long until it begins, or that it goes on; empty without one

// The server tells of a city only who looks at it. Others are taken there first.
void WhenSeen(const ObjID& cityOrTower, const std::function<void()>& then);
}  // namespace Util

}  // namespace game
