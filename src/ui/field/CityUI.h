// Functions that the windows about cities share.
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
std::string TextOfBuffs(const IQDTCity& city);     // a line for each buff
std::string TextOfBenefits(const IQDTCity& city);  // the buffs, and what the city brings each day
std::string TextOfNextSiege(const FODCity& city);  // the time until the siege, or that it is running; empty: none

// Calls `then` once the client has the data of the city or tower. The server only sends it for what is in view, so the
// view may move there first.
void WhenSeen(const ObjID& cityOrTower, const std::function<void()>& then);
}  // namespace Util

}  // namespace game
