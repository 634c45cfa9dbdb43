/*
 * Shows a rally that is still waiting, and lets its leader start, reorder or disband it while
 * members join or withdraw. The rally itself is looked up through Rally() whenever it is needed;
 * the members, the enemy's name and the leave to start alone come from the server and are kept
 * here. When a march of the rally changes, OnMarches asks for the members again, SetMembers
 * filters and sorts them, and ShowAll draws the result. Once Rally() gives null, ShowAll and
 * PassTime close the window.
 */
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/time/TimeCheck.h"
#include "data/rows/IQDT.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskDetailData.h"
#include "model/guild/GuildRelations.h"
#include "model/player/Requirements.h"
#include "net/messages/Take.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "requests/Field.h"
#include "ui/field/ConfirmAttack.h"
#include "ui/field/GUI_CountNoticePopup.h"
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/troops/OpenDeparture.h"
#include "world/camera/GameCameraController.h"

namespace game {
std::string GUI_GuildJointAttackInfoWindow::MainTitle() const {
    return Util::Text("GUILD_UI_TITLE_RALLY_SQUAD");
}

void GUI_GuildJointAttackInfoWindow::OnBuilt() {
    using Me = GUI_GuildJointAttackInfoWindow;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForMembers);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK});
    BindControlEvent(btn_JointStart, &Me::OnClickStart);
    BindControlEvent(btn_JointBreak, &Me::OnClickDisband);
    BindControlEvent(btn_Join, &Me::OnClickJoin);
    BindControlEvent(btn_EnemyPosition, &Me::OnClickTarget);
    BindSheetEvent(sheetSquad, eSheetEvent::ItemClicked, &Me::OnClickMember);
    BindSheetEvent(sheetSquad, eSheetEvent::ItemNotify, &Me::OnClickMemberButton);
    ReceivePacket(&Me::OnMembers);
    ReceivePacket(&Me::OnReordered);
    ReceivePacket(&Me::OnStarted);
    ReceivePacket(&Me::OnToldOfStart);
    ReceiveGameEvent(&Me::OnMarches);
    // Besides moving the countdowns, this closes the window within about a second when the rally
    // no longer waits, even if no change was announced.
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildJointAttackInfoWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
// Clears what belonged to an earlier rally. Otherwise its members and enemy name would be drawn
// beside the new target until the server answers.
void GUI_GuildJointAttackInfoWindow::Begin() {
    m_members.clear();
    m_enemyName.clear();
    m_canStartAlone = false;
}

// Null means either that the march is unknown or that it no longer waits, so callers treat a rally
// that has set out like one that was disbanded. The lookup is repeated at each call, so callers
// must test the result every time.
Ptr<const FieldTaskObj> GUI_GuildJointAttackInfoWindow::Rally() const {
    const auto march = Field::FieldTaskContainer().GetData(m_param.fieldTaskID);
    return march && march->IsRallyWait() ? march : nullptr;
}
// False also when there is no rally, so the leader's buttons stay hidden in that case.
bool GUI_GuildJointAttackInfoWindow::IsLeader() const {
    const auto rally = Rally();
    return rally && rally->RallyInfo.LeaderID.Value1() == static_cast<std::int64_t>(User::UserID());
}

// Members

void GUI_GuildJointAttackInfoWindow::AskForMembers() {
    if (Rally()) SendHandle::SendGS_FIELD_TASK_RALLY_INFO_REQ(m_param.fieldTaskID);
}
// The server tells only where each march goes, so the members are requested again whenever one joins, leaves or
// arrives.
void GUI_GuildJointAttackInfoWindow::OnMarches(const DATA_BASE_INFO_FIELDTASK& changed) {
    const auto isMember = [&](const ObjID& march) {  // a march's record may come without its rally
        return std::ranges::any_of(m_members, [&](const auto& member) { return member->FieldTask.MyObjID == march; });
    };
    // A change concerns this rally if it is the leader's march, a march that names it as its
    // leader's, or one of the members known so far. A newcomer is found by the second test, as
    // m_members does not hold him yet; a member whose record has lost its rally is found by the
    // third.
    const auto isOfThisRally = [&](const auto& march) {
        return march.first == m_param.fieldTaskID || march.second->RallyInfo.LeaderFieldTaskID == m_param.fieldTaskID ||
               isMember(march.first);
    };
    // However many marches of the rally changed at once, one request is made for the batch.
    if (Rally() && std::ranges::any_of(changed.dicChangedData, isOfThisRally)) AskForMembers();
}
void GUI_GuildJointAttackInfoWindow::OnMembers(const proto::GS_FIELD_TASK_RALLY_INFO_ACK& answer) {
    Take(m_enemyName, answer.EnemyName());
    // Has to be stored before SetMembers, which redraws the window at once, as does the enemy's
    // name above.
    m_canStartAlone = answer.QARallyStartAlone() == 1;
    SetMembers(answer.Members());
}
void GUI_GuildJointAttackInfoWindow::OnReordered(const proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK& answer) {
    SetMembers(answer.Members());
}
void GUI_GuildJointAttackInfoWindow::SetMembers(const proto::List<proto::INFO_FIELD_TASK_DETAIL>& members) {
    m_members.clear();
    for (const auto& record : members) {
        // The rows share this record with m_members, so a row keeps valid data even after the list
        // has been cleared for the next answer.
        const auto member = std::make_shared<const FieldTaskDetailData>(record);
        const FieldTaskObj& march = member->FieldTask;
        // Keeps those who have arrived and those on their way. Marches in other states are left
        // out of the rows, and so also out of the power, the squad count and the order.
        if (march.IsRallyWait() || march.Is(EnumFieldTaskState::GoToRallyPoint)) m_members.emplace_back(member);
    }
    // Members with equal combat order stay as the server listed them. The number on a row is its
    // place after sorting: orders 2, 5 and 9 are shown as 1, 2 and 3.
    std::ranges::stable_sort(m_members, {}, [](const auto& member) { return member->RallyCombatOrder; });
    ShowAll();
}

// Display

void GUI_GuildJointAttackInfoWindow::ShowAll() {
    const auto rally = Rally();
    if (!rally) return Close();
    ShowTarget(*rally);
    ShowStrength(*rally);
    ShowMembers();
    PassTime();

    const auto mine = std::ranges::find(m_members, User::UserID(), [](const auto& member) { return member->UserID; });
    const bool hasJoined = mine != m_members.end();
    // The test of hasJoined comes first because mine may be the end of the list, which must not be
    // dereferenced. Exactly one of the three displays below is shown: the join button, the moving
    // member or the joined member.
    const bool hasCome = hasJoined && (*mine)->FieldTask.IsRallyWait();
    Show(goBtnLeader, IsLeader());
    Show(goBtnMember, !IsLeader());
    Show(btn_Join, !hasJoined);
    Show(goMemberMoving, hasJoined && !hasCome);
    Show(goMemberJoined, hasCome);
}

// A city's place comes from its table row. Other targets, and a city without a row, use the target
// cell of the march.
static FieldCell PlaceOf(const FieldTaskObj& rally) {
    const ObjID& target = rally.DefenderID;
    const auto* const city = target.Category() == EnumCategory::City ? Util::CityRowOf(target) : nullptr;
    return city ? FieldCell{city->GetPosX(), city->GetPosZ()} : FieldCell{rally.TargetPosX, rally.TargetPosY};
}
void GUI_GuildJointAttackInfoWindow::ShowTarget(const FieldTaskObj& rally) {
    const auto target =
        Util::MakeFieldObjectUIData_FieldTask(rally.MyObjID, true, Util::FieldObjectInfoForUI::UIType::UI_00);
    Show(spritePortrait_Person, target.IsKeyPerson);
    Show(spritePortrait_Building, !target.IsKeyPerson);
    Util::SpriteTo(target.IsKeyPerson ? spritePortrait_Person : spritePortrait_Building, target.BigKey);
    const EnumCategory category = rally.DefenderID.Category();
    const bool isPlayers = category == EnumCategory::IsleUser || category == EnumCategory::IsleOutpost;
    // The name sent with the members is used just for a player's target, and once it has come.
    // Until then, and for targets such as monsters or cities, the name from the field data is
    // shown.
    const std::string& name = isPlayers && !m_enemyName.empty() ? m_enemyName : target.Name;
    lbl_EnemyName->text =
        Util::MakeNameTagText("", target.GuildNick, name, TagLook{EnumNameTagType::Field_UI, target.TagTarget});
    Util::MakeLevelUIForNameTag(lblLevelUI_Enemy, sprLevelUIBG_Enemy, target.Level, target.TagTarget);
    const FieldCell place = PlaceOf(rally);
    lbl_EnemyPosition->text = *Format("{0}, {1}", place.x, place.y);
}
// The power is the sum over all members listed, including those still on their way: 3000 and 5000
// give 8000. The capacity is the leader's alone and stays 0 while no leader is in the list, as
// before the first answer.
void GUI_GuildJointAttackInfoWindow::ShowStrength(const FieldTaskObj& rally) {
    const SquadDatas squads = SquadsOf(m_members);
    counts.Show(squads);
    std::int64_t power = 0, capacity = 0;
    for (const auto& member : m_members) {
        power += member->BattlePower;
        if (member->FieldTask.IsRallyLeader()) capacity = member->Capacity;
    }
    lbl_BattlePower->text = lbl_MonsterBattlePower->text = Util::MakeAmountString(power, {.fullset = true});
    lbl_SquadCount->text = *Format("{0} / {1}", squads.HeroCount(), capacity);

    const auto* const monster =
        rally.DefenderID.Category() == EnumCategory::Monster
            ? COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(rally.DefenderID.KIND()))
            : nullptr;
    // True just for elite monsters, whose table row limits both players and squads. They get a
    // panel of their own in place of the usual one.
    const bool isLimited = monster && static_cast<EnumMonsterType>(monster->Type) == EnumMonsterType::Elite;
    Show(go_BattleInfo, !isLimited);
    Show(go_MonsterBattleInfo, isLimited);
    // The lines below read the monster's row, which is null for other kinds of target, so this
    // return must stay before them.
    if (!isLimited) return;
    lbl_MonsterUserCount->text = *Format("{0} / {1}", m_members.size(), monster->User_Max);
    lbl_MonsterSquadCount->text = *Format("{0} / {1}", squads.HeroCount(), monster->Squad_Max);
}
void GUI_GuildJointAttackInfoWindow::ShowMembers() {
    std::vector<ItemData> rows;
    for (const auto& member : m_members) {
        // The order counts from 1, and last is the number of members. The block compares the two
        // to decide which arrows to show, and OnClickMemberButton turns the order back into an
        // index of m_members.
        rows.push_back({.member = member,
                        .order = static_cast<int>(rows.size()) + 1,
                        .last = static_cast<int>(m_members.size()),
                        .isMine = member->UserID == User::UserID(),
                        .isLed = IsLeader()});
    }
    sheetSquad->ShowItems<Block>(std::move(rows), [](const ItemData& item) { return item.member->FieldTask.MyObjID; });
}
void GUI_GuildJointAttackInfoWindow::PassTime() {
    const auto rally = Rally();
    if (!rally) return Close();
    timer.Update(rally->BeginTime, rally->EndTime);
    // Without both times and a positive duration there is no span to count down, so the timer is
    // hidden.
    timer.Show(rally->BeginTime > 0 && rally->EndTime > 0 && rally->Duration() > 0);
    // A block works out the time left to arrival when it is drawn, so the visible rows are redrawn
    // for their countdowns to move.
    sheetSquad->UpdateItemsInViewport();
}

void GUI_GuildJointAttackInfoWindow::Block::OnInitialized() {
    NotifyOnClick(btn_JoinBreakMyTroop, kTakeBack);
    NotifyOnClick(btn_JoinBreakOtherTroop, kSendHome);
    NotifyOnClick(btn_Earlier, kEarlier);
    NotifyOnClick(btn_Later, kLater);
}
void GUI_GuildJointAttackInfoWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const FieldTaskDetailData& member = *item.member;
    player.Show({.portrait = member.ImageID,
                 .rank = member.Rank,
                 .guildNick = GuildRelations::MyGuildNick(),
                 .name = member.Name});
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, member.Level);
    lbl_BattlePower->text = Util::MakeAmountString(member.BattlePower, {.fullset = true});
    counts.Show(member.Squads);
    lbl_CombatOrder->text = std::to_string(item.order);
    const FieldTaskObj& march = member.FieldTask;
    // Held at zero, so a march past its end time shows no negative time while it is not yet marked
    // as waiting.
    const TimeSpan left = Util::GetRemainedTime(march.EndTime, Util::Negative::Zero);
    lbl_Status->text = march.IsRallyWait()
                           ? Util::Text("GUILD_UI_RALLY_ENJOYING")
                           : Util::TextFormat("GUILD_UI_RALLY_MOVING", Util::TimeSpanToDigitalString(left));
    Show(btn_JoinBreakMyTroop, item.isMine);
    Show(btn_JoinBreakOtherTroop, item.isLed && !item.isMine);
    // With three members the leader sees just the later arrow on row 1, both on row 2 and just the
    // earlier one on row 3. This keeps the neighbour's index valid in OnClickMemberButton.
    Show(btn_Earlier, item.isLed && item.order > 1);
    Show(btn_Later, item.isLed && item.order < item.last);
}

// Buttons of the leader

void GUI_GuildJointAttackInfoWindow::OnClickStart() {
    const auto rally = Rally();
    if (!rally) return;
    // The leader's own waiting march counts, so 2 means that at least one other member has
    // arrived. Those still on their way do not count.
    const auto haveCome = std::ranges::count_if(m_members, [](const auto& m) { return m->FieldTask.IsRallyWait(); });
    if (haveCome < 2 && !m_canStartAlone)
        return void(ToastMessage::Show(Util::Text("COMMON_MESSAGE_CANNOT_RALLY_ALONE")));
    const ObjID& target = rally->DefenderID;
    const bool isCity = target.Category() == EnumCategory::City || target.Category() == EnumCategory::CityTower;
    const auto waiting = isCity ? Field::FieldTaskContainer().GetTaskList_CityRally(target).size() : 0;
    // Reaching the limit does not forbid the start but brings a question first. If the limit were
    // 5, four waiting rallies would start at once and five would ask.
    if (isCity && waiting >= static_cast<std::size_t>(COMMON_SIEGE_INFO::CITY_RALLY_CAPACITY_MAX)) {
        return Ask(Util::Text("COMMON_SIEGEWAR_SEIZE_CAPACITY_MAX"), &GUI_GuildJointAttackInfoWindow::Start);
    }
    Start();
}
void GUI_GuildJointAttackInfoWindow::Start() {
    AskOnce<proto::GS_FIELD_TASK_RALLY_START_ACK>(SendHandle::SendGS_FIELD_TASK_RALLY_START_REQ, m_param.fieldTaskID);
}
void GUI_GuildJointAttackInfoWindow::OnStarted(const proto::GS_FIELD_TASK_RALLY_START_ACK& answer) {
    // The answer may concern a rally other than the one now in view, which must not close the
    // window.
    if (ObjID(answer.FieldTaskID()) == m_param.fieldTaskID) Close();
}
void GUI_GuildJointAttackInfoWindow::OnToldOfStart(const proto::GS_FIELD_TASK_RALLY_START_NFY& notice) {
    // The notice carries an error code of its own, and one other than 0 leaves the window open.
    if (notice.ErrorCode() == 0 && ObjID(notice.FieldTaskID()) == m_param.fieldTaskID) Close();
}
void GUI_GuildJointAttackInfoWindow::OnClickDisband() {
    // Disbanding is the leader's own march being cancelled, so after the question it takes the
    // same path as a member's withdrawal.
    Ask(Util::Text("COMMANDER_POPNAME_01"), Util::Text("COMMON_ASSEMBLE_BREAK_TEXT"),
        &GUI_GuildJointAttackInfoWindow::TakeBack, m_param.fieldTaskID);
}
void GUI_GuildJointAttackInfoWindow::SendHome(ObjID march) {
    SendHandle::SendGS_FIELD_TASK_RALLY_MEMBER_CANCEL_REQ(march);
}

// Buttons of members

void GUI_GuildJointAttackInfoWindow::OnClickMember(ItemData& item) {
    Open<GUI_GuildJointAttackSquadPopup>(GUI_GuildJointAttackSquadPopup::PARAM(*item.member));
}
void GUI_GuildJointAttackInfoWindow::OnClickMemberButton(ItemData& item, int button) {
    const ObjID& march = item.member->FieldTask.MyObjID;
    switch (button) {
        case Block::kTakeBack:
            // This button appears on the player's own row alone, so isLed means that he is taking
            // back the leader's march. That ends the rally for all, hence the question; a member's
            // march is taken back at once.
            return item.isLed ? OnClickDisband() : TakeBack(march);
        case Block::kSendHome:
            return Ask(Util::Text("COMMON_UI_TROOP_RETURN_POPUP_BUTON_RETURN"),
                       Util::TextFormat("COMMON_UI_RALLY_RETURN_DESC", Util::MakeTextNameTagOnly(item.member->Name)),
                       &GUI_GuildJointAttackInfoWindow::SendHome, march);
        default:
            // From order 2, later gives 3, which is index 2 in m_members. The arrows hidden at
            // both ends keep next between 1 and last; at() would throw for an index beyond the
            // list. The server's answer brings the new order through OnReordered.
            const int next = item.order + (button == Block::kLater ? 1 : -1);
            const auto& other = m_members.at(static_cast<std::size_t>(next - 1));
            AskOnce<proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK>(SendHandle::SendGS_FIELD_TASK_CHANGE_COMBAT_ORDER_REQ,
                                                                  march, other->FieldTask.MyObjID);
    }
}
void GUI_GuildJointAttackInfoWindow::TakeBack(ObjID march) {
    // If the request could not be sent, the window stays open and the player can try again.
    if (SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(march)) Close();
}

void GUI_GuildJointAttackInfoWindow::OnClickJoin() {
    const auto rally = Rally();
    if (!rally) return;
    const ObjID& target = rally->DefenderID;
    // Unmet requirements of a monster are shown in a popup of their own, and the confirmation
    // below is then not reached.
    if (target.Category() == EnumCategory::Monster && Util::CheckVerifyMonsterRequirements(target).existMonsterLack) {
        Open<GUI_CountNoticePopup>({.monster = target});
        return Close();
    }
    // Join runs when the confirmation calls back, perhaps much later. It therefore looks the rally
    // up again and does not use the one found here.
    run(ConfirmAttack(target, {.beginner = true, .isRally = true}, [this] { Join(); }));
}
void GUI_GuildJointAttackInfoWindow::Join() {
    const auto rally = Rally();
    if (!rally) return;
    // The departure leads to the place where the rally gathers, not to the enemy, and carries the
    // rally's ID so that the march belongs to it.
    OpenDepartureAt(rally->AttackerID, {rally->PosX, rally->PosY}, RallyDeparture{.rallyID = rally->MyObjID});
    Close();
}

void GUI_GuildJointAttackInfoWindow::OnClickTarget() {
    const auto rally = Rally();
    if (!rally) return;
    const FieldCell cell{rally->TargetPosX, rally->TargetPosY};
    // On the field the camera is moved directly; from another stage, ShowOnField is given both the
    // cell and the target.
    if (GameFlow::IsAt(StageType::StageField)) {
        GameCameraController::SetPosition(Vec3(cell.x + 1, 0, cell.y + 1));  // the target's middle
    } else {
        Util::ShowOnField({.cell = cell, .target = rally->DefenderID});
    }
    Close();
}

static const Named<GUI_GuildJointAttackInfoWindow> s_named;

}  // namespace game
