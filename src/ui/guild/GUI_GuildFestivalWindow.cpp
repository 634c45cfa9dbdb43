/*
 * Draws the player's guild festival from model state and sends the player's choices to the server.
 * The model events listed in OnBuilt call the Show methods that depend on them; these rebuild
 * their rows, and a clicked row comes back to a handler. A handler checks what it can locally,
 * then asks the player or opens a popup, and the request goes out only after that. The board
 * belongs to the whole guild and can change while a question is open, so Start, GiveUp and Remove
 * look their slot up again before sending. The selected slot (m_slot) and the slot the player
 * holds are separate: starting and removing act on the first, giving up and collecting on the
 * second.
 */
#include "ui/guild/GUI_GuildFestivalWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/missions/ListedMission.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MISSION.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Guild.h"
#include "requests/Missions.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/events/EventPage.h"
#include "ui/events/GUI_SelectRewardPopup.h"
#include "ui/guild/GUI_GuildLogWindow.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/InvaderRewards.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_AssetCashPopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"

namespace game {
using GuildManager::FailedReason;
using Festivals = COMMON_GUILD_FESTIVAL_INFO;
using enum EnumFestivalMissionState;

static const GuildFestivalContainer::Festival& State() {
    return MyGuild::GuildFestivalContainer().State();
}
static Ptr<const GuildFestivalMissionObj> Held() {  // the slot whose mission the player has taken
    return MyGuild::GuildFestivalContainer().Seek_UserID(User::UserID());
}
// Looks at the progress of the member who took the slot, not at the slot's own State, so a slot
// can be FMProcessing and completed at once. A slot that nobody has taken has no UserMission and
// counts as not completed.
static bool IsCompleted(const GuildFestivalMissionObj& slot) {
    return slot.UserMission && slot.UserMission->State == EnumMissionState::MissionCompleted;
}
static std::int64_t Amount(EnumResourcePoint point) {
    return User::ResourcePointContainer().GetAmount(point);
}
static void Refuse(std::string_view textKey) {
    ToastMessage::Show(Util::Text(textKey));
}
// Starting a mission and buying tries go through this check; giving up, removing and collecting do
// not.
static bool IsActive() {  // if not, tells the player why
    const FailedReason reason = GuildManager::CanActiveFestival();
    if (reason != FailedReason::NONE) GuildManager::ShowFailedMessage(reason);
    return reason == FailedReason::NONE;
}

std::string GUI_GuildFestivalWindow::MainTitle() const {
    return Util::MakeNameTagText("", MyGuild::BaseInfo().GuildNick, MyGuild::BaseInfo().GuildName);
}
void GUI_GuildFestivalWindow::OnBuilt() {
    using Me = GUI_GuildFestivalWindow;
    TakeParam(m_param, &Me::Begin);
    // The member event is needed because the last reward rank taken is kept on the player's member
    // object, and the resource event because the player's own points are drawn here too.
    Draws(&Me::ShowRank, {ID::DATA_BASE_INFO_GUILD_FESTIVAL, ID::DATA_BASE_INFO_GUILD_FESTIVAL_BASE,
                          ID::DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD, ID::DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD,
                          ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowMembers, {ID::DATA_BASE_INFO_GUILD_MEMBER});
    // The resource event is listed for the number of tries left, which ShowMissions writes beside
    // the board.
    Draws(&Me::ShowMissions, {ID::DATA_BASE_INFO_GUILD_FESTIVAL, ID::DATA_BASE_INFO_GUILD_FESTIVAL_MISSION,
                              ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowLog, {ID::DATA_BASE_INFO_GUILD_LOG});
    tabs.Bind(this, &Me::OnTab);
    BindControlEvent(logInfo->btn_Log, &Me::OnClickLog);
    // Ranks react to the button inside a row, which RankBlock reports as ItemNotify, while a
    // mission is selected by a click on the row itself.
    BindSheetEvent(sheetRanks, eSheetEvent::ItemNotify, &Me::OnClickRank);
    BindControlEvent(btn_PointReward, &Me::OnClickPointReward);
    ReceiveGameEvent(&Me::OnRankReward);
    BindSheetEvent(sheetMissions, eSheetEvent::ItemClicked, &Me::OnClickMission);
    BindControlEvent(btn_Start, &Me::OnClickStart);
    BindControlEvent(btn_GiveUp, &Me::OnClickGiveUp);
    BindControlEvent(btn_Remove, &Me::OnClickRemove);
    BindControlEvent(btn_Charge, &Me::OnClickCharge);
    BindControlEvent(btn_Reward, &Me::OnClickReward);
    Every(1s, &Me::PassTime);
    // Everything drawn here is read from the player's own guild, so the window can't stay open
    // once the player has left it.
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildFestivalWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_FESTIVAL});
}
// Preselects the mission that the player already holds, or nothing (0), and then opens the tab
// named in m_param.
void GUI_GuildFestivalWindow::Begin() {
    const auto held = Held();
    m_slot = held ? held->SlotNumber : 0;
    SetSelector(m_param.selector);
}
void GUI_GuildFestivalWindow::SetSelector(Selector selector) {
    // Selector counts from 1 because None is 0, while tabs count from 0: FestivalMission (2) opens
    // tab 1. None leaves the current tab alone.
    if (selector != Selector::None) tabs.Select(static_cast<int>(selector) - 1);
}
void GUI_GuildFestivalWindow::OnTab(int tab) {
    // Keeps m_param in step with the open tab. OnClickLog hands it over when leaving, and
    // FlyPoints reads it to know whether the board is showing.
    m_param.selector = static_cast<Selector>(tab + 1);
}

void GUI_GuildFestivalWindow::PassTime() {
    const bool hasBegun = !RealTimer::IsFutureTime(Util::ConvertUTCSecondsToDateTime(State().beginTime));
    // Before the festival begins there is no remaining time to show, only a dash. The cast to void
    // is needed because both branches of the conditional must have the same type.
    hasBegun ? ShowEventTime(lbl_Time, State().activeEndTime) : void(lbl_Time->text = "-");
    lbl_NextTime->text =
        TimeUntil(Util::ConvertUTCSecondsToDateTime(MyGuild::GuildFestivalContainer().GetNextStartTimeSec()));
    // Refreshes just the rows in view once a second, without building the list again.
    sheetMissions->UpdateItemsInViewport();
}
void GUI_GuildFestivalWindow::ShowLog() {
    logInfo->Update(EnumGuildLogType::FESTIVAL);
}
void GUI_GuildFestivalWindow::OnClickLog() {
    LeaveFor("GUI_GuildLogWindow", m_param, GUI_GuildLogWindow::PARAM{.LogType = EnumGuildLogType::FESTIVAL});
}

// The guild's rank, and its rewards

static std::vector<ObjID> Offered(const List<ObjID>& rewards) {  // a choice of rewards is listed with all options
    std::vector<ObjID> listed;
    for (const ObjID& reward : rewards) {
        if (reward.Category() != EnumCategory::SelectReward) {
            listed.push_back(reward);
            continue;
        }
        // A choice is replaced by the properties of all rows of its kind. A plain item followed by
        // a choice with rows of two and one properties gives 1 + 2 + 1 = 4 entries; a kind without
        // rows adds nothing.
        for (const auto& row : COMMON_SELECTREWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND())))
            listed.insert(listed.end(), row.Properties.begin(), row.Properties.end());
    }
    return listed;
}
void GUI_GuildFestivalWindow::ShowRank() {
    const auto& festival = State();
    const auto* const current = Festivals::Instance().GetRANK(festival.rank);
    // A rank missing from the table gives 0, which also keeps the division for the bar below from
    // being done. With 150 points of 600 the bar stands at 0.25.
    const std::int64_t most = current ? current->Point : 0;
    lbl_Rank->text = std::to_string(festival.rank);
    // At the highest rank there is no next one, so the same number is shown twice.
    lbl_NextRank->text =
        std::to_string(festival.rank == Festivals::Instance().GetMaxRank() ? festival.rank : festival.rank + 1);
    lbl_RankPoint->text = Util::WholeAmount(festival.point) + "/" + Util::WholeAmount(most);
    prog_RankPoint->value = most > 0 ? static_cast<float>(festival.point) / static_cast<float>(most) : 0;
    lbl_TotalPoint->text = Util::WholeAmount(MyGuild::GuildFestivalContainer().Get_TotalPoint());
    lbl_MyPoint->text = Util::WholeAmount(Amount(EnumResourcePoint::GuildFestivalPoint));
    Util::SetCountIconUI(go_PointNew, lbl_PointNew, User::GuildFestivalPointRewardContainer().GetNewMarkCount());

    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // Rewards are taken in order of rank, so this one number tells which have been taken. Without
    // a member object it is 0, and canTake below is false for each row.
    const int taken = me ? me->FestivalRewardRank : 0;
    std::vector<RankData> rows;
    for (const auto& row : Festivals::Instance().GetRANK()) {
        // With the guild at rank 5 and rewards taken up to rank 2, ranks 1 and 2 are taken and
        // only 3 can be taken. Rank 4 has to wait for 3, and rank 5 stays closed until the guild
        // has gone beyond it, as the comparison with festival.rank is strict.
        rows.push_back({.rank = row.Rank,
                        .rewards = Offered(row.Rewards),
                        .isTaken = row.Rank <= taken,
                        .canTake = me && row.Rank == taken + 1 && row.Rank < festival.rank});  // one after the other
    }
    sheetRanks->ShowItems<RankBlock>(std::move(rows), &RankData::rank);
}
// The button and the taken mark exclude each other. A reward that can't be taken yet keeps its
// button, but in the unusable state.
void GUI_GuildFestivalWindow::RankBlock::OnUpdatedBlock(const RankData& row) {
    lbl_Rank->text = std::to_string(row.rank);
    FillSlots(slots, row.rewards);
    game::Show(go_Taken, row.isTaken);
    game::Show(btn_Reward, !row.isTaken);
    SetUsable(btn_Reward, row.canTake);
}
void GUI_GuildFestivalWindow::ShowMembers() {
    sheetMembers->ShowItems<GuildRankingBlock>(RankMembers(&GuildMemberObj::FestivalPoint), &GuildRankingRow::userID);
}

// Only the first Gem entry of the consumption list counts, and its Value1 is the price. Entries of
// other categories are passed over.
static std::int64_t GemsFor(const Festivals::tagRANK& row) {  // price of all rewards of a rank; 0: not for sale
    const auto price =
        std::ranges::find(row.RewardConsumption, EnumCategory::Gem, [](const ObjID& each) { return each.Category(); });
    return price == row.RewardConsumption.end() ? 0 : price->Value1();
}
void GUI_GuildFestivalWindow::OnClickRank(RankData& data) {
    const auto* const row = Festivals::Instance().GetRANK(data.rank);
    // Tests canTake again instead of relying on the look of the button, and makes sure that the
    // row can be dereferenced below.
    if (!data.canTake || !row) return;
    // Besides the guild's rank, the player needs a minimum of personal festival points.
    if (Amount(EnumResourcePoint::GuildFestivalPoint) < Festivals::GUILD_FESTIVAL_REQUIREMENT_POINT) {
        return void(ToastMessage::Show(
            Util::TextFormat("COMMON_MESSAGE_FESTIVAL_FAIL_REWARD", Festivals::GUILD_FESTIVAL_REQUIREMENT_POINT)));
    }
    const std::int64_t gems = GemsFor(*row);
    // The popup can outlive this window, so the callback holds a Ref and tests it before use. Rank
    // and price are copied because ShowRank may replace the row behind data while the popup is
    // open.
    const auto offerAll = [window = Ref(this), rank = static_cast<std::int32_t>(data.rank), gems] {
        if (window && window->IsOpened()) window->OfferAll(rank, gems);
    };
    // The popup gets the callback for taking all rewards only if the rank has a gem price; with 0
    // gems it gets an empty function.
    Open<GUI_SelectRewardPopup>({.CurrentKind = data.rank,
                                 ._AttendanceType = GUI_SelectRewardPopup::RewardType::GUILDFESTIVAL,
                                 .nGemPrice = gems,
                                 .GemButtonCB = gems > 0 ? std::function<void()>(offerAll) : nullptr});
}
// Too few coins lead to the recharge popup instead of the question, so TakeAll is reached only if
// the coins were enough when the question was put.
void GUI_GuildFestivalWindow::OfferAll(std::int32_t rank, std::int64_t gems) {
    if (PaymentManager::CurCoin() < gems) return void(Open<GUI_RechargeGemPopup>({.NeedResource = gems}));
    Ask(Util::Text("COMMON_UI_FESTIVAL_GETREWARD_ALL_DESC"), &GUI_GuildFestivalWindow::TakeAll, rank);
}
// Only the rank is sent, not the price that the player was shown.
void GUI_GuildFestivalWindow::TakeAll(std::int32_t rank) {
    AskOnce<proto::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK>(SendHandle::SendGS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ, rank);
}
void GUI_GuildFestivalWindow::OnRankReward(const DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD& taken) {
    GUI_RewardItemDirector::ReserveResourceDirector(taken.Reward, {.immediately = true});
}
void GUI_GuildFestivalWindow::OnClickPointReward() {
    Open<GUI_ForgottenLaboratoryAllRewardPopup>(
        {.target = EnumCategory::GuildFestival, .score = Amount(EnumResourcePoint::GuildFestivalPoint)});
}

// The board of missions

static std::int64_t PointsOf(const MissionRow* mission) {
    // Compares by content ID, which leaves the amount out; the amount is then read from Value1. A
    // mission without festival points gives 0, as does a null row, so callers can pass on a failed
    // table lookup.
    constexpr auto kPoint = ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::GuildFestivalPoint);
    if (!mission) return 0;
    const auto points = std::ranges::find(mission->Rewards, kPoint, &ObjID::ContentID);
    return points == mission->Rewards.end() ? 0 : points->Value1();
}
// Runs on model events and also after each click on a mission, since the selection is part of the
// row data.
void GUI_GuildFestivalWindow::ShowMissions() {
    std::vector<MissionData> rows;
    for (const auto& [number, slot] : MyGuild::GuildFestivalContainer().Repository()) {
        rows.push_back({slot, slot->SlotNumber == m_slot});
    }
    // Sorting by slot number keeps each mission in its place whatever order the repository yields.
    std::ranges::sort(rows, {}, &MissionData::Number);
    sheetMissions->ShowItems<MissionBlock>(std::move(rows), &MissionData::Number);
    lbl_TryCount->text = Util::WholeAmount(Amount(EnumResourcePoint::GuildFestivalTryCount));
    const auto held = Held();
    // Depends on the mission that the player holds, so the button can show while a different slot
    // is selected.
    Show(btn_Reward, held && IsCompleted(*held));
}
void GUI_GuildFestivalWindow::MissionBlock::OnUpdatedBlock(const MissionData& row) {
    const GuildFestivalMissionObj& slot = *row.slot;
    const MissionRow* const mission = COMMON_MISSION_INFO::Instance().GetTABLE(slot.MissionKind);
    // During the cooldown the slot still has a MissionKind, but its name, icon and points are kept
    // hidden.
    const bool isWaiting = slot.State == FMOnCooldown;  // for the slot's next mission
    lbl_Name->text =
        mission && !isWaiting ? Util::Text(mission->NameTextKey) + Listed(*mission).KindForDevelopers() : "";
    // The sprite key comes from the mission's row, so an unknown kind skips this step; the icon is
    // then hidden by the Show below.
    if (mission)
        Util::SpriteTo(spr_Icon, Util::GetGuildFestivalMissionIconSpriteKey(mission->CompleteCondition.ContentID()));
    game::Show(spr_Icon, mission && !isWaiting);
    lbl_Point->text = isWaiting ? "" : Util::WholeAmount(PointsOf(mission));
    lbl_User->text = Util::MakeTextNameTagOnly(slot.UserName);
    const auto& own = slot.UserMission;
    lbl_Progress->text =
        own ? Util::WholeAmount(own->CurrProgressCount) + "/" + Util::WholeAmount(own->MaxProgressCount) : "";
    // Two states have a running clock: a mission being worked on, and the wait for the slot's next
    // one.
    time.Show(slot.State == FMProcessing || isWaiting);
    // The slot stores seconds and the countdown takes milliseconds, so 90 becomes 90000.
    time.Update(slot.BeginTime * 1000, slot.EndTime * 1000);
    game::Show(go_Selected, row.isSelected);
    game::Show(go_Ready, slot.State == FMReady);
    // These marks are not exclusive: a mission that is done but not yet collected can show both
    // go_Processing and go_Completed.
    game::Show(go_Processing, slot.State == FMProcessing);
    game::Show(go_Cooldown, isWaiting);
    game::Show(go_Completed, IsCompleted(slot));
}
void GUI_GuildFestivalWindow::OnClickMission(MissionData& row) {
    // Stores the number instead of the slot object, so the selection still holds when the
    // container replaces that object. Drawing the whole board again also clears the mark on the
    // previous row.
    m_slot = row.Number();
    ShowMissions();
}
// Looks the slot up anew on each call; callers have to test the result for null.
GUI_GuildFestivalWindow::Slot GUI_GuildFestivalWindow::Selected() const {
    return MyGuild::GuildFestivalContainer().GetData(m_slot);
}

// The mission in this slot; null if another one has taken its place since the player was asked about it.
static Ptr<const GuildFestivalMissionObj> Find(std::int64_t slot, std::int64_t mission) {
    const auto found = MyGuild::GuildFestivalContainer().GetData(slot);
    // If the player was asked about mission 40 in slot 3 and the slot now holds mission 41, the
    // number still matches but the kind doesn't, and the result is null.
    return found && found->MissionKind == mission ? found : nullptr;
}

// The first check that fails decides which message the player sees. A slot that isn't FMReady is
// refused with the same text whether it is taken or cooling down.
void GUI_GuildFestivalWindow::OnClickStart() {
    if (!IsActive()) return;
    const Slot slot = Selected();
    if (!slot) return Refuse("E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING");
    if (slot->State != FMReady) return Refuse("E_GUILD_FESTIVAL_ALREADY_PROCESSING");
    if (Amount(EnumResourcePoint::GuildFestivalTryCount) < 1) return Refuse("E_GUILD_FESTIVAL_TRYCOUNT");
    const Slot held = Held();
    // Three cases: no mission held, a finished one whose points are still to be collected, and an
    // unfinished one that would be given up.
    const std::string_view question = !held                ? "COMMON_UI_FESTIVAL_ACCEPTMISSION"
                                      : IsCompleted(*held) ? "COMMON_UI_FESTIVAL_CHANGEMISSION_CLEAR"
                                                           : "COMMON_UI_FESTIVAL_CHANGEMISSION";
    // Passes plain numbers instead of the slot, so that Start has to look up the current state.
    // The last argument records whether the player was told about giving up a held mission.
    Ask(Util::Text(question), &GUI_GuildFestivalWindow::Start, slot->SlotNumber, slot->MissionKind, held != nullptr);
}
void GUI_GuildFestivalWindow::Start(std::int64_t slot, std::int64_t mission, bool isAcceptAbandon) {
    const Slot wanted = Find(slot, mission);
    // Another member may have taken or removed the mission while the question was open; then
    // nothing is sent.
    if (!wanted || wanted->State != FMReady) return;
    // Looked up again, as the held mission may have been completed since the question was put.
    const Slot held = Held();
    // AskOnce calls this function only when no earlier request of the kind is waiting, so the
    // points fly only together with a real attempt to send.
    AskOnce<proto::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK>([&] {
        if (isAcceptAbandon && held && IsCompleted(*held)) FlyPoints(*held);  // starting the next one pays them out
        return SendHandle::SendGS_GUILD_FESTIVAL_MISSION_SELECT_REQ(static_cast<std::int16_t>(slot), isAcceptAbandon);
    });
}
void GUI_GuildFestivalWindow::FlyPoints(const GuildFestivalMissionObj& slot) {
    const std::int64_t points = PointsOf(COMMON_MISSION_INFO::Instance().GetTABLE(slot.MissionKind));
    // There is nowhere to fly from unless the board's tab is open, and m_param.selector follows
    // the tab through OnTab.
    if (m_param.selector != Selector::FestivalMission || points < 1) return;
    const int index = sheetMissions->FindItemIndexByData<MissionData>(
        [&](const MissionData& row) { return row.Number() == slot.SlotNumber; });
    const SceneObject* const block = sheetMissions->FindBlockGameObjectAt(index);
    // Starts at the slot's own block if the sheet has one for it, and otherwise at the sheet as a
    // whole.
    GUI_ResourceDirector::Fly(
        block ? *block : sheetMissions->object(), *spr_Point,
        {.content = ObjID(EnumCategory::Resource, EnumResourcePoint::GuildFestivalPoint, points)});
}

// Acts on the mission that the player holds, whichever slot is selected.
void GUI_GuildFestivalWindow::OnClickGiveUp() {
    const Slot held = Held();
    if (!held) return Refuse("E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING");
    Ask(Util::Text("COMMON_UI_FESTIVAL_GIVEUP"), &GUI_GuildFestivalWindow::GiveUp, held->SlotNumber, held->MissionKind,
        IsCompleted(*held));
}
// If the mission stood at 9/10 when the question was put and at 10/10 when it was confirmed,
// wasCompleted is false but the state is now completed, so nothing is sent and the points can
// still be collected.
void GUI_GuildFestivalWindow::GiveUp(std::int64_t slot, std::int64_t mission, bool wasCompleted) {
    const Slot given = Find(slot, mission);
    if (!given || IsCompleted(*given) != wasCompleted) return;  // the player didn't mean to lose its points
    AskOnce<proto::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK>(SendHandle::SendGS_GUILD_FESTIVAL_MISSION_ABANDON_REQ,
                                                          static_cast<std::int16_t>(slot));
}

// Only a mission that nobody has taken can be removed, and only by members with the right to do
// so; the right is checked last.
void GUI_GuildFestivalWindow::OnClickRemove() {
    const Slot slot = Selected();
    if (!slot) return Refuse("E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING");
    if (slot->State != FMReady) return Refuse("E_GUILD_FESTIVAL_MISSION_NOT_READY");
    if (GuildManager::CanRemoveFestivalMission() != FailedReason::NONE)
        return Refuse("E_GUILD_FESTIVAL_NOT_ENOUGH_RANK");
    Ask(Util::Text("COMMON_UI_FESTIVAL_DELETEMISSION"), &GUI_GuildFestivalWindow::Remove, slot->SlotNumber,
        slot->MissionKind);
}
void GUI_GuildFestivalWindow::Remove(std::int64_t slot, std::int64_t mission) {
    const Slot removed = Find(slot, mission);
    // If someone has started this mission in the meantime, it is no longer FMReady and is left
    // alone.
    if (!removed || removed->State != FMReady) return;
    AskOnce<proto::GS_GUILD_FESTIVAL_MISSION_REMOVE_ACK>(SendHandle::SendGS_GUILD_FESTIVAL_MISSION_REMOVE_REQ,
                                                         static_cast<std::int16_t>(slot));
}

void GUI_GuildFestivalWindow::OnClickCharge() {
    if (!IsActive()) return;
    const std::int64_t bought = Amount(EnumResourcePoint::GuildFestivalChargeCount);
    // The limit is on tries bought, counted by a resource of its own, and not on the tries that
    // the player has left.
    if (bought >= Festivals::GUILD_FESTIVAL_TRYCOUNT_CHARGE_MAX) return Refuse("COMMON_MESSAGE_FESTIVAL_FAIL_CHARGE");
    const auto* const row = Festivals::Instance().GetFESTIVALINFO(1);
    // An empty price list has to be caught here, because the index below would become -1.
    if (!row || row->ChargingValue.empty()) return;
    // The price depends on how many tries were bought before, and the last price repeats. With
    // prices 10, 20 and 30, the first try costs 10, the third 30 and the sixth 30 again.
    const ObjID& price = row->ChargingValue[static_cast<std::size_t>(
        std::min<std::int64_t>(bought, std::ssize(row->ChargingValue) - 1))];
    // The amount from the table is always shown as gems, whatever category the entry has. The
    // payment callback tests the window first, as the popup may still be open after the window has
    // closed.
    Open<GUI_AssetCashPopup>({.title = Util::Text("SHOP_GEM_BILLING_CHECK"),
                              .message = Util::Text("COMMON_UI_FESTIVAL_BUY_MISSIONCOUNT"),
                              .buttonTitle = Util::Text("COMMON_UI_FESTIVAL_BUY_MISSIONCOUNT_1"),
                              .price = ObjID(EnumCategory::Gem, 0, price.Value1()),
                              .pay = [window = Ref(this)] {
                                  if (window && window->IsOpened()) window->Charge();
                              }});
}
void GUI_GuildFestivalWindow::Charge() {
    AskOnce<proto::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK>(SendHandle::SendGS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ);
}

void GUI_GuildFestivalWindow::OnClickReward() {
    const Slot held = Held();
    // A completed slot has a UserMission, which is what allows the dereference in the request
    // below.
    if (!held || !IsCompleted(*held)) return;
    // The points start to fly when the request is made, before the server has answered.
    AskOnce<proto::GS_MISSION_REWARD_ACK>([&] {
        FlyPoints(*held);
        return SendHandle::SendGS_MISSION_REWARD_REQ({held->UserMission->MyObjID});
    });
}

static const Named<GUI_GuildFestivalWindow> s_named;

}  // namespace game
