/*
 * Builds the texts that describe a city's buffs, daily rewards and next siege, and runs an action
 * once a city or tower is known on the field. The longer texts are made from the shorter ones, and
 * ids without table data are left out.
 */
#include "ui/field/CityUI.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "data/rows/IQDT.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

std::string Util::TextOfBuff(const IQDTBuff& buff) {
    constexpr std::uint64_t kMissileHarm = BuffContents::EffectID(EnumBuffCategory::Harm, EnumCategory::Missile);
    const std::string what = BuffTitleString(&buff);
    const ObjID property = BuffContents::GetShownProperty(buff);
    if (property.ContentID() != kMissileHarm) return what + " " + BuffValueToString(&buff);
    // Value2 counts hundredths of a percent and is rounded up: 2500 gives 25, and 2501 gives 26.
    return TextFormat(what, (property.Value2() + 99) / 100);  // the title has a placeholder for the percentage
}
static void AddLine(std::string& text, const std::string& line) {
    // The break goes before a line, and only if there is text already, so the result neither
    // begins nor ends with an empty line.
    text += (text.empty() ? "" : "\n") + line;
}
std::string Util::TextOfBuffs(const IQDTCity& city) {
    std::string text;
    for (const ObjID& id : city.GetBuffReward()) {
        if (const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(id)) {
            AddLine(text, TextOfBuff(*buff));
        }
    }
    return text;
}
std::string Util::TextOfBenefits(const IQDTCity& city) {
    std::string text = TextOfBuffs(city);
    // Daily rewards follow the buffs without a gap, as AddLine continues the same text.
    for (const ObjID& id : city.GetDailyReward()) {
        if (const auto reward = GetItemNameAndDesc(id)) AddLine(text, reward->szDesc);
    }
    return text;
}
std::string Util::TextOfNextSiege(const FODCity& city) {
    // A running siege is checked first, so the countdown appears only between sieges.
    if (city.IsDuringSiegeWar()) {
        if (!IsWorldWarCity(city.MyObjID.KIND())) return Text("COMMON_OCCUPATION_BATTLE_DOING");
        return Text(IsRunningWorldCity(city.MyObjID) ? "(임시)점령전 진행중" : "(임시)점령전 가능");
    }
    if (!city.HasSiegeWar()) return {};
    // Once the start has passed, the remaining time could be negative; the clock then stays at
    // zero.
    return TimeSpanToDigitalString(std::max(GetNextSiegeWarRemainRealTime(city), TimeSpan()));
}

void Util::WhenSeen(const ObjID& cityOrTower, const std::function<void()>& then) {
    // Here the action runs before WhenSeen returns, so callers must be ready for it at once.
    if (Field::FieldObjectContainer().GetData(cityOrTower)) return then();
    // An unknown tower has no city row to take a position from. Nothing happens then, and the
    // action is never called; the same holds for a city without a row.
    if (cityOrTower.Category() != EnumCategory::City) return;
    const auto* const row = Util::CityRowOf(cityOrTower);
    if (!row) return;
    ShowOnField({.cell = {row->GetPosX(), row->GetPosZ()}, .target = cityOrTower, .click = true, .onField = then});
}

}  // namespace game
