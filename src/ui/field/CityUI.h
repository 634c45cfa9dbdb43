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

// Calls `then` at once if the client knows the city or tower. Otherwise, the view moves to the city, and `then` is
// called when the field map has opened for this.
void WhenSeen(const ObjID& cityOrTower, const std::function<void()>& then);
}  // namespace Util

}  // namespace game
