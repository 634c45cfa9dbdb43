/*
 * Turns the cities to be listed into sorted rows and carries out what the buttons of a row ask
 * for. ShowCities takes a snapshot of each city's state into an ItemData, and the blocks draw from
 * that. A tap travels back through the sheet to OnClickButton with the item and a number from the
 * Block's enum. Every second PassTime renews only the time texts of visible blocks, so flags such
 * as canReceive change only when ShowCities runs again. Taking a reward and abandoning a city just
 * send a request; neither touches the rows itself.
 */
#include "ui/field/GUI_CityWindow.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/text/Format.h"
#include "data/rows/IQDT.h"
#include "data/shown/CityText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/FODCity.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/field/CityUI.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_UserTitleWindow.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_ChronicleWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

using GuildManager::FailedReason;

static std::vector<ObjID> ListedCities() {
    // This comes first, so in an invasion server neither the player's guild nor its alliance
    // matters.
    if (RuntimeData::IsInInvasionServer()) return Util::GetDisabledCity();
    std::vector<ObjID> cities = Util::GetGuildCitys(User::Instance().GuildID);
    // Elsewhere than in the world war, or without a guild, the list ends with what was found for
    // the player's own guild ID.
    if (!RuntimeData::IsServerType(EnumGameServerType::WorldWar) || !MyGuild::Exists()) return cities;
    // Appends one guild's cities at the end; the order is of no matter here, since ShowCities
    // sorts the rows.
    const auto add = [&](const GuildBaseInfoObj::AllianceData& guild) {
        const auto theirs = Util::GetGuildCitys(guild.GuildID);
        cities.insert(cities.end(), theirs.begin(), theirs.end());
    };
    add(MyGuild::BaseInfo().ParentGuild);
    std::ranges::for_each(MyGuild::BaseInfo().ChildGuilds, add);
    return cities;
}

std::string GUI_CityWindow::MainTitle() const {
    return Util::Text("COMMON_UI_GUILD_CITY_TITLE");
}
void GUI_CityWindow::OnBuilt() {
    using Me = GUI_CityWindow;
    Draws(&Me::ShowCities, {ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_CITY_REWARD});
    BindControlEvent(btn_Chronicle, &Me::OnClickChronicle);
    BindSheetEvent(sheet_City, eSheetEvent::ItemNotify, &Me::OnClickButton);
    Every(1s, &Me::PassTime);
}
void GUI_CityWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Button_Help,
                                  .baseParam = param,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_CITY_LIST_INFO,
                                  .ContentsBtnTextKey = "COMMON_UI_GUILD_CITY_LIST",
                                  .OnClickContentBtn = [this] { LeaveFor("GUI_CityListWindow"); }});
    // Asks the server for the daily rewards if they aren't up to date.
    User::CityRewardContainer().CheckRequestCondition_DailyReward();
}

void GUI_CityWindow::ShowCities() {
    // The answer doesn't depend on a city, so it is asked once and given to all rows.
    const bool canAbandon = GuildManager::CanAbandonCity() == FailedReason::NONE;
    std::vector<ItemData> rows;
    for (const ObjID& id : ListedCities()) {
        const auto city = Util::FindCity(id);
        const IQDTCity* const row = Util::CityRowOf(id);
        ItemData item{.city = id, .isLost = city->CityStatus == EnumCityStatus::Disabled, .canAbandon = canAbandon};
        item.isCapital = Util::IsCapital(id);
        item.isSieged = city->IsDuringSiegeWar();
        if (row) item.grade = row->GetGrade();
        // Only the first entry of the daily reward is shown. Without a table row or a reward,
        // item.reward stays empty, which also keeps canReceive false below.
        if (row && CityRewardContainer::HaveDailyReward(id)) item.reward = row->GetDailyReward()[0];
        item.canReceive = !item.reward.IsEmpty() && User::CityRewardContainer().CanReceive_CItyDailyReward(id, false);
        rows.push_back(item);
    }
    // The grade is negated to put high grades first, while equal grades go by rising KIND. Grade 3
    // with KIND 20, grade 5 with KIND 31 and grade 3 with KIND 12 become 31, 12, 20. Cities
    // without a table row have grade 0 and follow those with higher grades.
    std::ranges::sort(rows, {}, [](const ItemData& row) { return std::pair(-row.grade, row.city.KIND()); });
    if (GUIDisplaySetting* const setting = DisplaySetting()) setting->ActivateObjects(!rows.empty());
    sheet_City->ShowItems<Block>(std::move(rows), &ItemData::city);
}
void GUI_CityWindow::PassTime() {
    for (const int city : sheet_City->GetItemsInViewport()) {
        // An entry of the viewport may have no block to hand out, so null is skipped.
        if (auto* const block = sheet_City->GetSheetBlockHandler<Block>(city)) block->ShowTime();
    }
}

void GUI_CityWindow::Block::OnInitialized() {
    // These numbers arrive in OnClickButton. kReceive is missing here because its button belongs
    // to the reward slot, which OnUpdatedBlock binds once there is a reward.
    NotifyOnClick(btn_Info, kInfo);
    NotifyOnClick(btn_Coord, kGo);
    NotifyOnClick(btn_Discard, kAbandon);
    NotifyOnClick(btn_AssignRole, kTitles);
}
void GUI_CityWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const IQDTCity* const row = Util::CityRowOf(item.city);
    if (!row) return;
    lbl_Title->text = Util::TextCityGradeName(*row);
    Util::SpriteTo(spr_City, row->GetPortraitSpriteKey());
    lbl_Coord->text = Util::GetTextPosition(row->GetPosX(), row->GetPosZ());
    itemSlot_DailyReward->Show(item.reward);
    if (!item.reward.IsEmpty()) {
        GUI_ItemSlot& slot = itemSlot_DailyReward->wrapper->SLOT();
        // A slot has one of three looks: lost city, dimmed and banned; reward not to be had now,
        // dimmed and checked; reward waiting, bright with the effect. All four setters run each
        // time, so a block used for another city keeps nothing of the former look.
        slot.SetDimmed(item.isLost || !item.canReceive);
        slot.SetChecked(!item.isLost && !item.canReceive);
        slot.SetBan(item.isLost);
        slot.SetEffect(!item.isLost && item.canReceive);
        if (!item.isLost && item.canReceive) slot.BindEffect(CLIENT_EFFECT_UI_INFO::FX_UI_CITY_DAILY_REWARD);
        // Sends the tap on as kReceive whatever the look of the slot, so Receive has to check the
        // state itself.
        slot.BindButtonEvent({*this, [this] { SendEventToSheet(&itemSlot_DailyReward.object(), kReceive); }});
    }
    // A player who can't abandon still sees this button, only unusable, whereas the one for titles
    // is hidden for all but a capital and unusable during its siege.
    SetUsable(btn_Discard, item.canAbandon);
    Show(btn_AssignRole, item.isCapital);
    SetUsable(btn_AssignRole, !item.isSieged);
    ShowTime();
}
void GUI_CityWindow::Block::ShowTime() {
    // PassTime calls this without an item, so the block's current one is fetched here; it may be
    // null, and then nothing is drawn.
    const ItemData* const item = GetItemData();
    const auto city = item ? Util::FindCity(item->city) : nullptr;
    const IQDTCity* const row = city ? Util::CityRowOf(item->city) : nullptr;
    if (!row) return;
    siege.Show(item->city);
    // A city that stands shows its buffs; a destroyed one uses the same label for the countdown to
    // its repair, which is why this runs every second.
    if (city->CityStatus != EnumCityStatus::Disabled) {
        lbl_BuffReward->text = Util::TextOfBuffs(*row);
        return;
    }
    const std::string left = Util::TimeSpanToDigitalString(Util::GetRepairRemainRealTime(*city));
    // The description takes the first line; the second holds the text about the restoration and
    // the time left.
    lbl_BuffReward->text = *Format("{0}\n {1} {2}",
                                   Util::Text(item->isCapital ? "COMMON_SERVER_INVASION_DESTROY_CITY_DESC"
                                                              : "COMMON_SERVER_INVASION_DESTROY_CITY_DESC_1"),
                                   Util::Text("COMMON_SERVER_INVASION_UNTIL_RESTORE"), left);
}

// Buttons of a city

void GUI_CityWindow::OnClickButton(ItemData& item, int button) {
    const ObjID city = item.city;
    switch (button) {
        case Block::kReceive:
            return Receive(item);
        case Block::kInfo:
            return LeaveFor("GUI_CityInfomationWindow", {}, GUI_CityInfomationWindow::PARAM{city});
        case Block::kGo:
            return GoTo(city);
        case Block::kAbandon:
            return AskToAbandon(city);
        case Block::kTitles:
            // Tests again what the block shows only by hiding the button, so no other city can
            // lead to the titles.
            if (item.isCapital) LeaveFor("GUI_UserTitleWindow", {}, GUI_UserTitleWindow::PARAM{city});
            return;
        default:
            return;
    }
}
void GUI_CityWindow::Receive(const ItemData& city) {
    // The slot stays bound when dimmed, so taps on a lost city or a reward that can't be had end
    // here without a request.
    if (city.isLost || !city.canReceive) return;
    AskOnceFor<proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK>(
        city.city.KIND(), SendHandle::SendGS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ, city.city);
}
void GUI_CityWindow::GoTo(const ObjID& id) {
    const auto city = Util::FindCity(id);
    // Checked before anything is closed: if the city can't be found, the window and its history
    // stay as they are.
    if (!city) return;
    // The player leaves for the field, so the way back through earlier windows is dropped.
    // OnClickChronicle does the opposite and adds this window to the history.
    HistoryManager::Instance().ClearUIStack();
    Close();
    Util::ShowOnField({.cell = city->Cell(), .target = id});
}
void GUI_CityWindow::AskToAbandon(const ObjID& city) {
    if (RuntimeData::IsInInvasionServer()) return;
    // Asked again at the tap, since the row's canAbandon dates from the last draw. Here the reason
    // is needed too, for the message.
    const FailedReason reason = GuildManager::CanAbandonCity();
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    if (!Util::IsSeizeCity(city.KIND())) {  // another guild of the alliance holds it
        return void(ToastMessage::Show(Util::Text("[임시]세력이 보유한 연맹이라 포기할 수 없습니다.")));
    }
    const auto known = Util::FindCity(city);
    // Looks at the city as it is now, because a siege may have begun after the row was drawn. A
    // city that isn't known passes on to the question.
    if (known && known->IsDuringSiegeWar()) {
        MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("E_CITY_DISCARD_TEXT_01"));
        return;
    }
    // Nothing is sent yet; the city is handed on to Abandon, which sends the request.
    Ask(Util::Text("COMMON_UI_GUILD_BUTTON_CITY"), Util::Text("COMMON_UI_GUILD_CITY_DISCARD"), &GUI_CityWindow::Abandon,
        city);
}
// Takes the ID by value, so it doesn't depend on the sheet's item, which may have been replaced
// while the question was open.
void GUI_CityWindow::Abandon(ObjID city) {
    AskOnceFor<proto::GS_GUILD_ABANDON_CITY_ACK>(city.KIND(), SendHandle::SendGS_GUILD_ABANDON_CITY_REQ, city);
}
void GUI_CityWindow::OnClickChronicle() {
    // If the chronicle doesn't open, this window stays and the history gets no entry.
    if (!GUI_ChronicleWindow::TryOpen()) return;
    HistoryManager::Instance().Push_History<GUI_CityWindow>();
    Close();
}

static const Named<GUI_CityWindow> s_named;

}  // namespace game
