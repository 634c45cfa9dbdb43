/*
 * Lists the guild's walls on two tabs, one for those active in the field and one for those taken
 * back. ShowAll rebuilds the rows for the selected tab, on a change of tab as well as on building
 * events, and each row's buttons follow from its isTakenBack flag. OnClickWall handles the taps:
 * it requests a removal itself, but leaves going to a wall and rebuilding one to the callbacks in
 * m_param.
 */
#include "ui/guild/GUI_GuildDefenseWellInfoPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/GuildBuildingRows.h"

namespace game {
using GuildManager::FailedReason;

void GUI_GuildDefenseWellInfoPopup::OnBuilt() {
    using Me = GUI_GuildDefenseWellInfoPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_BUILDING, ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_HP});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetWalls, eSheetEvent::ItemNotify, &Me::OnClickWall);
    BindControlEvent(btn_OK, &Me::OnClickOK);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildDefenseWellInfoPopup::OnOpened(const Param&) {
    tabs.Select(0);
}
void GUI_GuildDefenseWellInfoPopup::OnTab(int) {
    ShowAll();
    // Done here and not in ShowAll, so that a redraw after a building event doesn't itself ask for
    // a jump to the top. The rows must be in place first.
    sheetWalls->SetViewPositionToItemAt(0);
}

static std::string WallName() {
    const auto* const look =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(EnumGuildBuildingKind::Wall));
    // Without a table row the name is empty, and the titles still work.
    return look ? Util::Text(look->Name) : "";
}
void GUI_GuildDefenseWellInfoPopup::ShowAll() {
    lbl_Title->text = Util::MakeTextGuildNickTagOnly(MyGuild::BaseInfo().GuildNick) + WallName();
    const bool isTakenBack = tabs.Selected() == 1;
    std::vector<ItemData> rows;
    for (auto& wall : GuildWalls([&](EnumGuildBuildingStatus status) {
             return isTakenBack ? status == EnumGuildBuildingStatus::Removed : Util::IsInFieldActive(status);
         })) {
        // The number is the position in the current list, not a property of the wall: if wall 1 of
        // 3 is taken back, the former 2 and 3 become 1 and 2.
        rows.push_back({std::move(wall), static_cast<int>(rows.size()) + 1, isTakenBack});
    }
    Show(lbl_Empty, rows.empty());
    // The wall's ID serves as the row's key because its number can shift between redraws.
    sheetWalls->ShowItems<Block>(std::move(rows), [](const ItemData& row) { return row.wall->MyObjID; });
}

// Rows

static int PercentOf(std::int64_t hp, std::int64_t most) {
    if (most == 0) return 0;
    // Cuts off the fraction instead of rounding: 2 of 3 gives 66. Values outside the range are
    // clamped, so 120 of 100 gives 100. A maximum of 0 never gets to this division.
    return static_cast<int>(std::clamp(static_cast<float>(hp) / static_cast<float>(most), 0.0f, 1.0f) * 100);
}
void GUI_GuildDefenseWellInfoPopup::Block::OnInitialized() {
    NotifyOnClick(btn_Position, kGo);
    NotifyOnClick(btn_Remove, kTakeBack);
    NotifyOnClick(btn_Rebuild, kRebuild);
}
void GUI_GuildDefenseWellInfoPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const GuildBuildingObj& wall = *item.wall;
    const auto& [hp, most] = wall.outpostInfo;
    lbl_Title->text = *Format("{0}.{1}({2}%)", item.number, WallName(), PercentOf(hp, most));
    lbl_Position->text = *Format("{0}, {1}", wall.PosX, wall.PosY);
    const auto* const level =
        COMMON_GUILD_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(wall.MyObjID.KIND()), wall.Level);
    // A level that the table doesn't have shows a price of 0.
    lbl_RebuildPoint->text = Util::MakeAmountString(level ? level->RebuildPoint : 0);
    Show(btn_Position, !item.isTakenBack);
    Show(btn_Remove, !item.isTakenBack);
    Show(btn_Rebuild, item.isTakenBack);
}
void GUI_GuildDefenseWellInfoPopup::OnClickWall(ItemData& item, int tap) {
    // The wall and the callbacks are copied first because they are used after Close(), when
    // neither the row nor the popup's own fields should be relied on.
    const ObjID wall = item.wall->MyObjID;
    const PARAM opener = m_param;
    FailedReason reason = FailedReason::NONE;
    switch (tap) {
        case Block::kGo:
            Close();
            return opener.goTo(wall);
        case Block::kTakeBack:
            reason = GuildManager::CanRemoveBuilding(wall);
            if (reason != FailedReason::NONE) break;
            AskOnceFor<proto::GS_GUILD_BUILDING_REMOVE_ACK>(wall.DatabaseID(),
                                                            SendHandle::SendGS_GUILD_BUILDING_REMOVE_REQ, wall);
            // The popup stays open. The list changes when a building event calls ShowAll, not
            // here.
            return;
        default:
            // First asks whether walls can be rebuilt at all at the moment, then whether this one
            // can. The first refusal found is the one shown.
            reason = GuildManager::CanRebuildBuildingSituation(EnumGuildBuildingKind::Wall);
            if (reason == FailedReason::NONE) reason = GuildManager::CanReBuildBuilding(wall);
            if (reason != FailedReason::NONE) break;
            Close();
            return opener.rebuild(wall);
    }
    // Reached only through a break, so the reason is never NONE here.
    GuildManager::ShowFailedMessage(reason);
}

static const Named<GUI_GuildDefenseWellInfoPopup> s_named;

}  // namespace game
