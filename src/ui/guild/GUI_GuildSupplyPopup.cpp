/*
 * Lists the shipments of the chosen tab, asks the server for one when its button is clicked, and
 * lets its resources fly once they are assigned. The tab and the guild's container are the only
 * sources of the list, which ShowAll builds anew at each draw. A click changes no row by itself:
 * the rows follow the container.
 */
#include "ui/guild/GUI_GuildSupplyPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_SUPPORT_ASSET_INFO.h"
#include "engine/Named.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "world/sound/SoundManager.h"

namespace game {
void GUI_GuildSupplyPopup::OnBuilt() {
    using Me = GUI_GuildSupplyPopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_SUPPORT_ASSET});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetSupply, eSheetEvent::ItemNotify, &Me::OnClickReceive);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_GUILD_SUPPLY_ASSET);
    ReceiveGameEvent(&Me::OnReceived);
    // Builds the list again even when no event comes, so that canReceive and the order follow the
    // present state of each shipment.
    Every(500ms, &Me::ShowAll);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildSupplyPopup::OnTab(int) {
    ShowAll();
    // Scrolls only after ShowAll, so that index 0 means the first row of the new tab.
    sheetSupply->SetViewPositionToItemAt(0);
}

// What the player can still take comes first, and of that, what expires first.
void GUI_GuildSupplyPopup::ShowAll() {
    const auto type =
        tabs.Selected() == 0 ? EnumGuildSupportAssetType::Support_Personal : EnumGuildSupportAssetType::Support_Random;
    const auto* const row = COMMON_GUILD_SUPPORT_ASSET_INFO::Instance().GetTYPETABLE(static_cast<std::int64_t>(type));
    int past = row ? row->ExpiredCount : 0;  // how many taken or missed shipments are shown
    std::vector<ItemData> rows;
    for (const auto& supply : MyGuild::GuildSupportAssetContainer().GetReceiveList(type)) {
        // A shipment that can be received doesn't use up the count, as the second test is then
        // skipped. With past = 2 and one open shipment followed by three past ones, the open one
        // and the first two past ones are shown. The choice is made before sorting, so it follows
        // the order of GetReceiveList.
        if (supply->CanReceive() || past-- > 0) rows.push_back({supply, supply->CanReceive()});
    }
    // False sorts before true, hence the negation to bring the open shipments to the top.
    // Shipments with equal end times keep the container's order.
    std::ranges::stable_sort(
        rows, {}, [](const ItemData& row) { return std::tuple(!row.canReceive, row.supply->ReceiveEndTimeUTC); });
    sheetSupply->ShowItems<Block>(std::move(rows), [](const ItemData& row) { return row.supply->MyObjID; });
}
static std::string TimeUntil(std::int64_t secondsUTC) {
    return Util::RealTimeSpanToDigitalString(Util::ConvertUTCSecondsToDateTime(secondsUTC));
}
void GUI_GuildSupplyPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const GuildSupportAssetObj& supply = *item.supply;
    const bool isForOne = supply.SupportType == EnumGuildSupportAssetType::Support_Personal;
    lblTitle->text = Util::TextFormat(
        isForOne ? "GUILD_SUPPORT_POPUP_DESC2_TITLE" : "GUILD_SUPPORT_POPUP_DESC3_TITLE",
        Util::MakeLabelColorBBCodeText(Util::MakeTextNameTagOnly(supply.SenderName), FONT_COLOR::GREEN_1));
    lblContents->text = Util::Text(isForOne ? "GUILD_SUPPORT_POPUP_DESC2_DESC" : "GUILD_SUPPORT_POPUP_DESC3_DESC");
    // Slots without an asset are switched off, or a block that showed a longer shipment before
    // would keep its icons. With two assets, slots 0 and 1 are filled and the rest hidden; assets
    // beyond the last slot aren't shown.
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots.objectAt(i).setActive(i < supply.Assets.size());
        if (i < supply.Assets.size()) slots[i].Show(supply.Assets[i]);
    }
    Show(btnReceive, item.canReceive);
    Show(btnComplete, !item.canReceive);
    Show(goDimmed, !item.canReceive);
    // Both captions are set in either state, since each sits under its own button and is seen only
    // with it.
    lblTime->text = TimeUntil(supply.ReceiveEndTimeUTC);
    lblComplete->text =
        Util::Text(supply.RewardFlag ? "GUILD_SUPPORT_BUTTON_COMPLETE" : "GUILD_UI_GIFT_BUTTON_EXPIRED");
    const bool showsEnd = !item.canReceive && MyGuild::GuildSupportAssetContainer().bShowExpiredTime;
    Show(lblExpiredTime, showsEnd);
    if (showsEnd) lblExpiredTime->text = TimeUntil(supply.EndTimeUTC);
}

void GUI_GuildSupplyPopup::OnClickReceive(ItemData& item) {
    const ObjID& id = item.supply->MyObjID;
    // The sound answers the click at once, whereas the flight waits for the server in OnReceived.
    SoundManager::Play_SFX(Defines::SFX_UI_RESOURCE_ACQ);
    AskOnceFor<proto::GS_GUILD_SUPPORT_ASSET_ASSIGN_ACK>(id.DatabaseID(),
                                                         SendHandle::SendGS_GUILD_SUPPORT_ASSET_ASSIGN_REQ, id);
}
// The resources fly from their row to the counters, if the row is in view.
void GUI_GuildSupplyPopup::OnReceived(const DATA_BASE_INFO_GUILD_SUPPORT_ASSIGN& received) {
    const int row = sheetSupply->FindItemIndexByData<ItemData>(
        [&](const ItemData& item) { return item.supply->MyObjID == received.AssignSupplyID; });
    // Without a block for the row the loop below ends before its first step, and nothing flies.
    const auto* const block = sheetSupply->GetSheetBlockHandler<Block>(row);
    for (std::size_t i = 0; block && i < received.listAssignAsset.size(); ++i) {
        // More assets may arrive than the block has slots; the surplus is passed on without a
        // starting object.
        const SceneObject* const from = i < block->slots.size() ? &block->slots.objectAt(i) : nullptr;
        GUI_ResourceDirector::ReserveResourceDirector(received.listAssignAsset[i], from);
    }
}
static const Named<GUI_GuildSupplyPopup> s_named;

}  // namespace game
