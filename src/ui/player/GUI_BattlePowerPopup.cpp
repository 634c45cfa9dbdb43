#include "ui/player/GUI_BattlePowerPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "ui/battles/GUI_RankWindow.h"
#include "ui/controls/Controls.h"

namespace game {

struct PartLook {
    EnumRankingPointType points;
    std::string_view titleKey, icon;
};
static constexpr PartLook kParts[] = {
    {EnumRankingPointType::BattlePointCommander, "COMMANDER_BATTLEPOWER_01", "SPR_PICTO_MAIN_HERO"},
    {EnumRankingPointType::BattlePointHero, "COMMANDER_BATTLEPOWER_03", "SPR_PICTO_ICON_62"},
    {EnumRankingPointType::BattlePointBuilding, "COMMANDER_BATTLEPOWER_02", "SPR_PICTO_ICON_107"},
    {EnumRankingPointType::BattlePointLap, "COMMANDER_BATTLEPOWER_06", "SPR_PICTO_ICON_78"},
    {EnumRankingPointType::BattlePointUnit, "COMMANDER_BATTLEPOWER_04", "SPR_PICTO_ICON_12"},
    {EnumRankingPointType::BattlePointCommanderEquipment, "COMMANDER_BATTLEPOWER_05", "SPR_PICTO_ICON_89"},
};
static std::int32_t RankingOf(const PartLook& part) {
    return static_cast<std::int32_t>(
        COMMON_RANKING_INFO::Instance().GetRankingKind(EnumRankingTargetKind::User, part.points));
}
static std::string FullAmount(std::int64_t amount) {
    return Util::MakeAmountString(amount, {.fullset = true});
}

void GUI_BattlePowerPopup::OnBuilt() {
    using Me = GUI_BattlePowerPopup;
    Asks(&Me::AskForRanks);
    ReceivePacket(&Me::OnRanked);
    BindSheetEvent(sheet_BattlePower, eSheetEvent::ItemClicked, &Me::OnClickPart);
    Draws(&Me::ShowRewards, {ID::UI_POINT_REWARD_RECEIVE_NOTICE});
    BindSheetEvent(rewards.sheet, eSheetEvent::ItemNotify, &Me::OnTakeStep);
}
void GUI_BattlePowerPopup::OnOpened(const Param&) {
    m_group = -1;
    Show(fx_SheetChange, false);
    lbl_AllBattlePower->text = FullAmount(CUserBattlePower::GetBattlePower());  // until the server has answered
}

// The player's places in the rankings

void GUI_BattlePowerPopup::OnRefreshed(const Param&, bool) {
    m_asksForRanks = true;
    Show(sheet_BattlePower, false);
}
void GUI_BattlePowerPopup::OnLoop() {  // asks at most once a second, however often it opens
    static DateTime s_asked;
    const DateTime now = RealTimer::UtcNow();
    if (!m_asksForRanks || now - s_asked < 1s) return;
    std::vector<std::int32_t> rankings;
    for (const PartLook& part : kParts) rankings.push_back(RankingOf(part));
    SendHandle::SendGS_RANK_SIMPLE_REQ(std::move(rankings));
    m_asksForRanks = false;
    s_asked = now;
}
void GUI_BattlePowerPopup::OnRanked(const proto::GS_RANK_SIMPLE_ACK&) {
    std::vector<Part> rows;
    std::int64_t total = 0;
    for (const PartLook& part : kParts) {
        const auto& ranking = Global::RankingManager().GetRanking(RankingOf(part));
        rows.push_back({.titleKey = part.titleKey,
                        .icon = part.icon,
                        .power = ranking.myRankingPoint,
                        .place = ranking.myRankCur,
                        .gained = ranking.Risen()});
        total += ranking.myRankingPoint;
    }
    lbl_AllBattlePower->text = FullAmount(total);
    Show(sheet_BattlePower, true);
    sheet_BattlePower->SetItems<Block>(std::move(rows));
    sheet_BattlePower->SetViewPositionToItemAt(0);
}
void GUI_BattlePowerPopup::Block::OnUpdatedBlock(const Part& part) {
    constexpr int kLast = 200;  // the first place that isn't shown as a number
    lbl_Title->text = Util::Text(part.titleKey);
    Util::SpriteTo(spr_Icon, part.icon);
    lbl_Value->text = FullAmount(part.power);
    Show(spr_Arrow, part.gained != 0);
    Show(spr_NotArrow, part.gained == 0);
    Util::SpriteTo(spr_Arrow, part.gained > 0 ? "SPR_RANKING_UP" : "SPR_RANKING_DOWN");
    Show(lbl_Rank, part.place != 0);
    lbl_Rank->text = part.place < kLast ? Util::TextFormat("COMMON_RANKING_MY_RANKING", part.place)
                                        : Util::TextFormat("COMMON_RANKING_OVER", kLast);
}
void GUI_BattlePowerPopup::OnClickPart() {
    GUI_RankWindow::OpenUI(GUI_RankWindow::DETAIL);
    Close();
}

// Rewards for the highest battle power

static Rows<COMMON_MISSION_EVENT_INFO::tagREWARD> Groups() {
    const auto& table = COMMON_MISSION_EVENT_INFO::Instance();
    return table.GetCollectREWARD(COMMON_MISSION_EVENT_INFO::DEFAULT_BATTLE_POWER_GROUPID);
}
static std::vector<PointStep> StepsAt(int number) {
    const auto groups = Groups();
    if (number < 0 || number >= static_cast<int>(groups.size())) return {};
    return StepsOf(
        COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(groups[static_cast<std::size_t>(number)].RewardKIND),
        EnumResourcePoint::BattlePowerMax);
}
GUI_BattlePowerPopup::Group GUI_BattlePowerPopup::GroupAt(int number) {
    Group group{number, StepsAt(number)};
    for (int before = number - 1; before >= 0 && group.begin == 0; --before) {
        if (const auto steps = StepsAt(before); !steps.empty()) group.begin = steps.back().points;
    }
    return group;
}
GUI_BattlePowerPopup::Group GUI_BattlePowerPopup::CurrentGroup() {  // the first group with a reward that isn't taken
    const auto isOpen = [](const PointStep& step) { return step.state != AchievementRewardState::Finished; };
    const int count = static_cast<int>(Groups().size());
    int number = 0;
    while (number < count && std::ranges::none_of(StepsAt(number), isOpen)) ++number;
    return GroupAt(number);
}

// When the last reward of a group is taken, the next group comes a little later, so that the reward can fly first.
void GUI_BattlePowerPopup::ShowRewards() {
    const Group current = CurrentGroup();
    if (m_change) return ShowGroup(GroupAt(m_group));
    if (m_group < 0 || m_group == current.number) return ShowGroup(current);
    ShowGroup(GroupAt(m_group));
    m_change = run(ChangeGroup());
}
void GUI_BattlePowerPopup::ShowGroup(const Group& group) {
    m_group = group.number;
    Show(go_NoReward, group.steps.empty());
    Show(rewards.sheet, !group.steps.empty());
    rewards.Show(group.steps, User::ResourcePointContainer().GetAmount(EnumResourcePoint::BattlePowerMax), group.begin);
}
Routine GUI_BattlePowerPopup::ChangeGroup() {
    constexpr std::string_view kEffect = "fx_ui_battlepowerpopup_start";
    Show(fx_SheetChange, true);
    fx_SheetChange->play(kEffect);
    co_await seconds(CurrentGroup().steps.empty() ? 0.5 : 0.6);
    ShowGroup(CurrentGroup());
    co_await WaitForAnimator(fx_SheetChange, std::string(kEffect));
    Show(fx_SheetChange, false);
}
void GUI_BattlePowerPopup::OnTakeStep(PointStep& step) {
    AskOnceFor<proto::GS_POINT_REWARD_ACK>(static_cast<std::uint64_t>(step.step), SendHandle::SendGS_POINT_REWARD_REQ,
                                           static_cast<std::int32_t>(EnumResourcePoint::BattlePowerMax),
                                           static_cast<std::int32_t>(step.group), static_cast<std::int32_t>(step.step));
}

static const Named<GUI_BattlePowerPopup> s_named;

}  // namespace game
