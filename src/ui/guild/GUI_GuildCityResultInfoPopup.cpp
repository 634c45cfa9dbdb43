/*
 * Shows a taken city as one sheet of mixed rows: a title, then its buffs and daily rewards. The
 * type held by each row's variant picks the block, a string for TitleBlock and an ObjID for
 * RewardBlock. Opening and closing each run a routine that keeps step with an animation, so
 * closing takes two steps: ConfirmToClose starts Leave, and Leave closes.
 */
#include "ui/guild/GUI_GuildCityResultInfoPopup.h"

#include <functional>

#include "core/Enums.h"
#include "data/rows/IQDT.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Cities.h"
#include "ui/controls/Controls.h"
#include "ui/items/ListedContent.h"

namespace game {
void GUI_GuildCityResultInfoPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GuildCityResultInfoPopup::ShowAll);
}
void GUI_GuildCityResultInfoPopup::OnOpened(const Param&) {
    run(Appear());
}
Routine GUI_GuildCityResultInfoPopup::Appear() {
    // The text stays hidden for the first 0.2 seconds of the opening animation.
    Show(lbl_ResultDesc, false);
    animator->play("gui_guildcityresultinfopopup_start");
    co_await seconds(0.2);
    Show(lbl_ResultDesc, true);
}
// The popup closes only after its closing animation.
bool GUI_GuildCityResultInfoPopup::ConfirmToClose(const Button*) {
    // The handle keeps a second press from starting the animation and the wait again.
    if (!m_leaving) m_leaving = run(Leave());
    return false;
}
Routine GUI_GuildCityResultInfoPopup::Leave() {
    animator->play("gui_guildcityresultinfopopup_end");
    co_await seconds(0.7);
    // ConfirmToClose refuses every time, so this call is what finally closes the popup.
    Close();
}

void GUI_GuildCityResultInfoPopup::ShowAll() {
    lbl_ResultDesc->text = ResultText();
    std::vector<std::variant<std::string, ObjID>> rows;
    const IQDTCity* const city = Util::CityRowOf(m_param.cCityID);
    // For an unknown city the sheet is emptied, while the result text above stays.
    if (!city) return sheetReward->ClearAllItems();
    rows.emplace_back(*Format("Lv{0} {1}", city->GetGrade(), Util::Text(city->GetNameKey())));
    for (const ObjID& buff : city->GetBuffReward()) {
        // A buff without a table row is left out, since RewardBlock would have no title or value
        // for it.
        if (COMMON_BUFF_INFO::Instance().GetQDTBuffData(buff)) rows.emplace_back(buff);
    }
    for (const ObjID& reward : city->GetDailyReward()) {
        // RewardBlock can describe only items and packages besides buffs, so other rewards are not
        // listed.
        const bool isShown = reward.Category() == EnumCategory::Item || reward.Category() == EnumCategory::Package;
        if (isShown) rows.emplace_back(reward);
    }
    sheetReward->ShowItems<TitleBlock, RewardBlock>(std::move(rows), std::identity());
}
std::string GUI_GuildCityResultInfoPopup::ResultText() const {
    if (!m_param.bCalledWin) return Util::Text("COMMON_UI_OCCUPATION_SUCCESS_1");
    const auto kind = static_cast<std::int64_t>(m_param.cCityID.KIND());
    const auto* const row = COMMON_SIEGE_INFO::Instance().GetTABLE(kind);
    const IQDTCity* const city = Util::CityRowOf(m_param.cCityID);
    // Points come from the siege table during an invasion and from the city's row otherwise. A
    // missing row counts as 0.
    const std::int64_t points = ServerInvasionManager::Instance().InProgressInvasion()
                                    ? row ? row->CalledPoint_Invasion : 0
                                : city ? city->GetCalledPoint_Siegewar()
                                       : 0;
    return Util::TextFormat("COMMON_OCCUPATION_COLD_POINT_NOTICE", points);
}

void GUI_GuildCityResultInfoPopup::RewardBlock::OnUpdatedBlock(const ObjID& reward) {
    const auto kind = static_cast<std::int64_t>(reward.KIND());
    const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(reward);
    const auto* const item =
        reward.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(kind) : nullptr;
    const auto* const package =
        reward.Category() == EnumCategory::Package ? COMMON_PACKAGE_INFO::Instance().GetTABLE(kind) : nullptr;
    slot->Show(reward);
    // Comes after Show, so that the buff's own sprite replaces what the slot has drawn.
    if (buff) (*slot)->MakeItem(buff->GetSpriteKey());
    lbl_Title->text = buff ? Util::BuffTitleString(buff) : NameOfContent(reward);
    // Reads lbl_Title, which must therefore be set first. A buff titled "Attack" with the value
    // "+5%" reads "Attack +5%".
    lbl_Desc->text = buff      ? lbl_Title->text + " " + Util::BuffValueToString(buff)
                     : item    ? Util::Text(item->NameDesc)
                     : package ? Util::Text(package->NameDesc)
                               : "";
    Show(lbl_Count, !buff && reward.Value1() > 0);
    lbl_Count->text = std::to_string(reward.Value1());
}

static const Named<GUI_GuildCityResultInfoPopup> s_named;

}  // namespace game
