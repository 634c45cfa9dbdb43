/*
 * Shows the rallies that defend a city or tower of the player's guild, and the troops in the
 * chosen one. ShowAll builds a row for each rally, settles which is chosen and passes on to
 * ShowChosen, which lists the leader and members of that rally. m_chosen holds the choice as a
 * march id, so it survives redraws in which rows move. From here the player can go to a troop's
 * position or, as leader, call the rally back.
 */
#include "ui/field/GUI_CityForcePostWindow.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskObj.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"

namespace game {
using Me = GUI_CityForcePostWindow;
using March = Ptr<const FieldTaskObj>;

// Does nothing for a place that isn't known at the moment or belongs to another guild.
void Me::OpenFor(const ObjID& cityOrTower) {
    const auto place = Field::FieldObjectContainer().GetData(cityOrTower);
    if (place && place->GuildID == User::GuildDBID()) Open<Me>({.cityOrTower = cityOrTower});
}

std::string Me::MainTitle() const {
    return Util::Text("COMMON_UI_CITY_INFO");
}
void Me::OnBuilt() {
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_FIELD_OBJECT, ID::DATA_BASE_INFO_GUILD});
    sheet_SquadSummary->m_selectStyle = UISheet::eStyle::SingleSelect;
    btn_ComebackHome->allowOnClickEventWhenDisabled = true;  // a click then says why
    BindControlEvent(btn_ComebackHome, &Me::OnClickReturn);
    BindSheetEvent(sheet_SquadSummary, eSheetEvent::ItemClicked, &Me::OnChoose);
    BindSheetEvent(sheet_SquadSummary, eSheetEvent::ItemNotify, &Me::OnClickRallyPlace);
    BindSheetEvent(sheet_SquadDetail, eSheetEvent::ItemNotify, &Me::OnClickMemberPlace);
}
void Me::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly, .baseParam = param});
}

// Members whose march isn't known are skipped, so the list can be shorter than MemberIds.
static std::vector<March> MembersOf(const FieldTaskObj& rally) {  // without its leader
    std::vector<March> members;
    for (const ObjID& id : rally.RallyInfo.MemberIds) {
        if (const March member = Field::FieldTaskContainer().GetData(id)) members.push_back(member);
    }
    return members;
}
// The space makes the result non-empty even if both parts are empty. An empty Troop::name
// therefore means that no owner was found, which GoTo and TroopView::Show rely on.
static std::string NameOf(std::string_view guildNick, std::string_view name) {
    return Util::MakeTextGuildNickTagOnly(guildNick) + " " + Util::MakeTextNameTagOnly(name);
}

static Me::Rally RowOfRally(const FieldTaskObj& rally) {
    Me::Rally row;
    row.march = rally.MyObjID;
    row.cell = {rally.PosX, rally.PosY};
    // Starts with the leader's own power, to which the members' is added: 500 with members of 300
    // and 200 gives 1000.
    row.battlePower = rally.BattlePower;
    for (const March& member : MembersOf(rally)) row.battlePower += member->BattlePower;
    if (const auto leader = MyGuild::GuildMemberContainer().GetData(rally.OwnerID.DatabaseID())) {
        row.name = NameOf(MyGuild::BaseInfo().GuildNick, leader->Name);
        row.portrait = leader->ImageID;
        row.commanderRank = leader->CommanderRank;
        row.level = leader->CastleLV;
    }
    return row;
}
// Name, portrait, level and cell come from the owner's isle on the field, not from the march. If
// that isle isn't among the known objects, they keep their defaults and only the troops are filled
// in.
static Me::Member RowOfMember(const FieldTaskObj& march) {
    Me::Member row;
    row.march = march.MyObjID;
    row.battlePower = march.BattlePower;
    for (const auto& each : Field::FieldObjectContainer().GetCollectionByOwnerID(march.OwnerID)) {
        const auto isle = std::dynamic_pointer_cast<const FODIsleUser>(each);
        if (!isle) continue;
        row.name = NameOf(isle->GuildNick, isle->Name);
        row.portrait = isle->ImageID;
        row.commanderRank = isle->Rank;
        row.level = isle->Level;
        row.cell = isle->Cell();
    }
    for (const FieldBattleSquadInfo& squad : march.AttkSquads) {
        if (squad.sqid.IsEmpty() || !squad.isTroop()) continue;
        // A beaten squad moves to the other squad count, but its units are still added below. A
        // standing squad of 100 soldiers and a beaten one of 40 vehicles give one squad each way,
        // 100 infantry and 40 vehicles. Categories other than those two count as aircraft.
        ++(squad.IsDie() ? row.beatenSquads : row.squads);
        (squad.category == EnumCategory::Soldier   ? row.infantry
         : squad.category == EnumCategory::Vehicle ? row.vehicles
                                                   : row.aircraft) += squad.cnt;
    }
    return row;
}

void Me::ShowAll() {
    const auto rallies = Field::FieldTaskContainer().GetTaskList_CityRally(m_param.cityOrTower);
    lbl_Title->text = *Format("{0} ({1}/{2})", Util::Text("COMMON_HERO_STATE_OUTPOST"), rallies.size(),
                              COMMON_SIEGE_INFO::CITY_RALLY_CAPACITY_MAX);
    std::vector<Rally> rows;
    for (const March& rally : rallies) rows.push_back(RowOfRally(*rally));
    // Keeps the player's choice as long as that rally exists, and falls back to the first one.
    // With no rallies the id becomes empty, which ShowChosen turns into an empty list.
    auto chosen = std::ranges::find(rows, m_chosen, &Rally::march);
    if (chosen == rows.end()) chosen = rows.begin();
    m_chosen = rows.empty() ? ObjID() : chosen->march;
    // Worked out before the rows are moved into the sheet, as the iterator can't be used after
    // that.
    const auto place = static_cast<int>(chosen - rows.begin());
    sheet_SquadSummary->ShowItems<RallyBlock>(std::move(rows), &Rally::march);
    if (!sheet_SquadSummary->IsSelectedAt(place)) sheet_SquadSummary->SelectItemAt(place);
    ShowChosen();
}
// Copes with a rally that has ended since it was chosen: the details are emptied and the button is
// disabled.
void Me::ShowChosen() {
    const March rally = Field::FieldTaskContainer().GetData(m_chosen);
    if (rally && !rally->IsAllyRally()) return Close();  // the player left the guild, or it lost the city
    std::vector<Member> rows;
    if (rally) {
        // The leader comes first and is added separately, because MembersOf leaves him out.
        rows.push_back(RowOfMember(*rally));
        for (const March& member : MembersOf(*rally)) rows.push_back(RowOfMember(*member));
    }
    sheet_SquadDetail->ShowItems<MemberBlock>(std::move(rows), &Member::march);
    SetUsable(btn_ComebackHome, rally && rally->OwnerID == User::ObjID());
}
void Me::OnChoose(Rally& rally) {
    m_chosen = rally.march;
    ShowChosen();
}
// Without a name the cell was not filled in from an owner either, so there is nowhere to go.
void Me::GoTo(const Troop& troop) {
    if (troop.name.empty()) return;
    GameCameraController::SetTargetPos({static_cast<float>(troop.cell.x), 0, static_cast<float>(troop.cell.y)});
    Close();
}
void Me::OnClickReturn() {
    const March rally = Field::FieldTaskContainer().GetData(m_chosen);
    if (!rally) return;
    // Only the leader can send the rally home. Others reach this line too, since the disabled
    // button still passes on clicks, and the window stays open for them.
    if (rally->OwnerID != User::ObjID()) {
        return void(ToastMessage::Show(Util::Text("E_WITHDRAWAL_NOT_RALLY_LEADER")));
    }
    AskOnce<proto::GS_FIELD_TASK_CITY_DEFENSE_RETURN_ACK>(SendHandle::SendGS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ,
                                                          m_chosen);
    Close();
}

void Me::TroopView::Show(const Troop& troop) const {
    Util::SetPortraitRound(spr_Hero, customPortrait, troop.portrait);
    Util::SetCommanderRankUI(wrapper_Rank, troop.commanderRank);
    Util::SetLevelUI(lbl_Level, spr_LevelBG, troop.level);
    lbl_Name->text = troop.name;
    // Hidden together with the name, so that a default cell isn't shown as a real position.
    lbl_Coord->text = troop.name.empty() ? "" : Util::GetTextPosition(troop.cell.x, troop.cell.y);
    lbl_BattlePower->text = *Format("{0:0,0}", troop.battlePower);
}
void Me::MemberBlock::OnUpdatedBlock(const Member& member) {
    troop->Show(member);
    const std::pair<Label*, int> counts[] = {{lbl_AliveHero, member.squads},
                                             {lbl_InjuryHero, member.beatenSquads},
                                             {lbl_Infantry, member.infantry},
                                             {lbl_Vehicle, member.vehicles},
                                             {lbl_Aircraft, member.aircraft}};
    for (const auto& [label, count] : counts) label->text = std::to_string(count);
}

static const Named<GUI_CityForcePostWindow> s_named;

}  // namespace game
