/*
 * Lists the operations that are on offer, running or completed, and shows the chosen one with the
 * button that its state allows. m_chosen holds the kind of that operation; ShowAll rebuilds the
 * list, makes sure that m_chosen names a row in it and then draws the details. A fast timer keeps
 * times, order and buttons current through ShowWork, and a slower one updates the cost of new
 * offers. The click handlers send the requests, and the events for changed, cancelled or refreshed
 * missions lead back to ShowAll.
 */
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"

#include <algorithm>
#include <utility>

#include "core/content/Defines.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_UNIT.h"
#include "requests/Missions.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/tooltips/ToolTip.h"

namespace game {
using enum EnumMissionState;

std::string GUI_SecretOperationListInfoWindow::MainTitle() const {
    return Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_02");
}
void GUI_SecretOperationListInfoWindow::OnBuilt() {
    using Me = GUI_SecretOperationListInfoWindow;
    m_sheetOperations->m_selectStyle = UISheet::eStyle::SingleSelect;
    Draws(&Me::ShowAll);
    RefreshOn({ID::UI_OPERATION_MISSION_CANCEL, ID::UI_OPERATION_MISSION_REFRESH}, &Me::ChooseFirst);
    // Kept apart from the two events above, because an update of the missions does not have to
    // drop the player's choice.
    RefreshOn({ID::DATA_BASE_INFO_UNIT_MISSION}, &Me::OnMissions);
    ReceiveGameEvent(&Me::OnBegun);
    Every(100ms, &Me::ShowWork);
    Every(500ms, &Me::ShowRenewal);
    BindSheetEvent(m_sheetOperations, eSheetEvent::ItemClicked, &Me::OnClickOperation);
    BindControlEvent(m_secretMissionInfo->button_ready, &Me::OnClickReady);
    BindControlEvent(m_secretMissionInfo->button_cancel, &Me::OnClickCancel);
    BindControlEvent(m_secretMissionInfo->button_receive, &Me::OnClickReceive);
    BindControlEvent(m_btnRenewal, &Me::OnClickRenewal);
    BindControlToOnPlaySfx(m_btnRenewal, Defines::SFX_UI_BUTTON_PURCHASE);
}
void GUI_SecretOperationListInfoWindow::OnOpened(const Param&) {
    // Taken at opening, so that OnMissions has something to compare the first update with.
    m_started = Started();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}
void GUI_SecretOperationListInfoWindow::OnClosed(bool) {
    m_secretMissionInfo->effect.Show("");
    // Must change together with the effect: if it stayed true, ShowDetails would take the effect
    // as still playing and not start it at the next opening.
    m_hasEffect = false;
}
void GUI_SecretOperationListInfoWindow::ChooseFirst() {
    // 0 stands for no choice, so ShowAll falls back to the first row.
    m_chosen = 0;
    ShowAll();
}
// A login brings the same missions again, and the player is still about to do something with the chosen one.
void GUI_SecretOperationListInfoWindow::OnMissions() {
    const auto now = Started();
    // The exchange stores the new snapshot and returns the old one. If mission 101 was
    // MissionProcessing in both, the choice stays; if it is now MissionCompleted, or a mission
    // came or went, the first row is chosen.
    std::exchange(m_started, now) == now ? ShowAll() : ChooseFirst();
}
std::map<std::int64_t, EnumMissionState> GUI_SecretOperationListInfoWindow::Started() {
    std::map<std::int64_t, EnumMissionState> started;
    for (const auto& mission : User::UnitMissionContainer().GetUnitMissions()) {
        started[mission->Kind] = mission->SentState;
    }
    return started;
}
void GUI_SecretOperationListInfoWindow::ShowAll() {
    ShowRenewal();
    ShowOperations();
    const auto isChosen = [&](const ItemData& row) { return row.Kind() == m_chosen; };
    // Needs the rows that ShowOperations has just set. If the chosen kind is no longer among them,
    // the max turns a negative index into 0, the first row.
    const int place = std::max(m_sheetOperations->FindItemIndexByData<ItemData>(isChosen), 0);
    const auto* const row = m_sheetOperations->GetItemData<ItemData>(place);
    // With an empty list, row is null: m_chosen becomes 0 and nothing is selected.
    m_chosen = row ? row->Kind() : 0;
    m_sheetOperations->SelectItemAt(row ? place : -1);
    m_sheetOperations->SetViewPositionToItemAt(place);
    ShowDetails();
}

// All operations

// Completed operations come first, then those on offer, then running ones; in each group the highest level first.
static auto RankOf(const SecretOperation& operation) {
    const EnumMissionState state = operation.State();
    // The groups are 10,000 apart, so the level decides only inside a group: completed at level 5
    // gives 30,005, on offer at level 20 gives 20,020, running at level 40 gives 10,040. Negated,
    // they sort in that order, and equal levels go by KIND.
    const int group = state == MissionCompleted ? 30'000 : state == MissionProcessing ? 10'000 : 20'000;
    return std::pair(-(operation.row->BuildLV + group), operation.row->KIND);
}
void GUI_SecretOperationListInfoWindow::ShowOperations() {
    std::vector<ItemData> rows;
    const auto center = User::BuildingContainer().OperationCenter();
    for (const std::uint64_t kind : center ? center->GetUnitMissionList() : std::vector<std::uint64_t>()) {
        // Kinds without a table row have to be dropped here, because RankOf reads operation.row
        // without a check.
        const bool isKnown = SecretOperation(static_cast<std::int64_t>(kind)).row != nullptr;
        if (isKnown) rows.push_back({{ObjID(EnumCategory::Mission, kind)}});
    }
    std::ranges::sort(rows, {}, [](const ItemData& row) { return RankOf(SecretOperation(row.Kind())); });
    m_sheetOperations->ShowItems<Block>(std::move(rows), &ItemData::Kind);
}
static std::string TimeLeft(const SecretOperation& operation) {
    return Util::TimeSpanToDigitalString(operation.mission ? operation.mission->RemainedTime() : 0);
}
void GUI_SecretOperationListInfoWindow::Block::OnUpdatedBlock(const ItemData& row) {
    const SecretOperation operation(row.Kind());
    if (!operation.row) return;
    const EnumMissionState state = operation.State();
    Util::SpriteTo(m_sprMain, operation.row->SlotSpritePortraitKey);
    m_lblTitle->text = Util::Text(operation.row->SimpleTextKey);
    Util::SetLevelUI(m_lblLevel, m_lblLevelBG, operation.row->BuildLV, Util::LevelPlate::Type02);
    m_goComplete->setActive(state == MissionCompleted);
    m_goProgress->setActive(state == MissionProcessing);
    ShowText(m_lblProgressTime, state == MissionProcessing ? TimeLeft(operation) : "");
}
void GUI_SecretOperationListInfoWindow::ShowWork() {
    const auto& missions = User::UnitMissionContainer();
    const SecretOperation chosen(m_chosen);
    // Catches a mission that has run out since the last draw; the effect and m_shown are only
    // brought up to date by ShowDetails.
    if (chosen.row && chosen.State() != m_shown) ShowDetails();
    if (missions.GetUnitMissions().empty()) return;
    // The whole list is rebuilt, not only its times, because a mission that completes moves to
    // another group.
    ShowOperations();
    if (chosen.row) ShowButtons(chosen);
}
void GUI_SecretOperationListInfoWindow::OnClickOperation(ItemData& row) {
    m_chosen = row.Kind();
    ShowDetails();
}

// The chosen operation

std::string OperationHeroLevelText(std::int64_t kind) {
    const std::int64_t level = UnitMissionContainer::GetRequirementHeroLevel(kind);
    return Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_27") + " [FFB700]" + Util::GetTextLevel(level) + "[-]";
}
void GUI_SecretOperationListInfoWindow::ShowDetails() {
    const SecretOperation operation(m_chosen);
    if (!operation.row) return;
    Details& at = *m_secretMissionInfo;
    const auto& row = *operation.row;
    Util::SpriteTo(at.spr_mainTitle, row.SpritePortraitKey);
    at.lbl_mainTitle->text = Util::GetTextLevel(row.BuildLV) + " " + Util::Text(row.NameTextKey);
    at.lbl_mainSubTitle->text = OperationHeroLevelText(m_chosen);
    at.lbl_InfoDesc->text = Util::Text(row.InfoDesc);

    std::vector<Face> heroes, recommended;
    for (const ObjID& hero : operation.mission ? operation.mission->JoinUnit_list : std::vector<ObjID>()) {
        const auto kind = static_cast<std::int64_t>(hero.KIND());
        if (User::HeroContainer().FindHeroByKind(kind)) heroes.push_back({kind});
    }
    // An offer has no heroes yet, so it gets one entry per hero needed, which FaceBlock draws as
    // empty.
    if (!operation.mission) heroes.resize(static_cast<std::size_t>(operation.Heroes()));
    for (const ObjID& hero : row.AddLimitations) recommended.push_back({static_cast<std::int64_t>(hero.KIND())});
    std::vector<Reward> rewards;
    for (const ObjID& reward : row.Rewards) rewards.push_back({{reward}});
    at.sheetList_heros->SetItems<FaceBlock>(std::move(heroes));
    at.sheetList_recommandHeros->SetItems<FaceBlock>(std::move(recommended));
    at.sheetList_rewards->SetItems<RewardBlock>(std::move(rewards));
    at.sheetList_heros->SetViewPositionToItemAt(0);
    ShowButtons(operation);

    m_shown = operation.State();
    const bool isWorking = m_shown == MissionProcessing;
    // An effect that is already on is left alone, so that a redraw does not restart it. This also
    // keeps the start effect from OnBegun when the details are drawn while the mission is running.
    // In other states the empty key ends the effect, and m_hasEffect turns false.
    if (!isWorking || !m_hasEffect) at.effect.Show(isWorking ? "FX_UI_SECRETOPERATION_PROCESSING" : "");
    m_hasEffect = isWorking;
}
void GUI_SecretOperationListInfoWindow::FaceBlock::OnUpdatedBlock(const Face& face) {
    Show(m_sprHero, face.hero != 0);
    Show(m_sprEmpty, face.hero == 0);
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(face.hero);
    if (row) Util::SpriteTo(m_sprHero, row->RoundPortraitSpriteKey);
}
// The tooltip callback keeps its own copy of the key, because the reward passed in may no longer
// exist when the slot is clicked.
void GUI_SecretOperationListInfoWindow::RewardBlock::OnUpdatedBlock(const Reward& reward) {
    m_itemSlot->Show(reward._TutorialKey);
    (*m_itemSlot)->BindButtonEvent({*this, [this, reward = reward._TutorialKey] {
                                        Util::OpenSimpleTooptlp(reward, m_itemSlot.object());
                                    }});
}
// Runs from ShowDetails and again on each ShowWork tick while missions exist, so that buttons and
// times follow the state without the face and reward lists being set again.
void GUI_SecretOperationListInfoWindow::ShowButtons(const SecretOperation& operation) {
    const Details& at = *m_secretMissionInfo;
    const EnumMissionState state = operation.State();
    Show(at.button_ready, state == SecretOperation::kOffered);
    Show(at.button_cancel, state == MissionProcessing);
    Show(at.button_receive, state == MissionCompleted);
    at.lbl_missionTime->text = Util::TimeSpanSecToDigitalString(operation.Seconds());
    at.lbl_remainTime->text = TimeLeft(operation);
}
void GUI_SecretOperationListInfoWindow::OnBegun(const UI_OPERATION_MISSION_START& begun) {
    // If ShowDetails has already put up the processing effect, the start effect comes too late and
    // is skipped. The details show one operation, so a start of another one is ignored.
    if (begun.missionKind != m_chosen || m_hasEffect) return;
    m_secretMissionInfo->effect.Show("FX_UI_SECRETOPERATION_START");
    m_hasEffect = true;
}
void GUI_SecretOperationListInfoWindow::OnClickReady() {
    LeaveFor(DisplayID<GUI_SecretOperationDetailInfoWindow>(), {},
             GUI_SecretOperationDetailInfoWindow::PARAM{m_chosen});
}
void GUI_SecretOperationListInfoWindow::OnClickCancel() {
    const SecretOperation operation(m_chosen);
    if (!operation.mission) return;
    Ask(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_07"), &GUI_SecretOperationListInfoWindow::CallOff,
        operation.mission->MyObjID);
}
void GUI_SecretOperationListInfoWindow::CallOff(ObjID mission) {
    // The question may stay open until the mission has ended, so the mission is looked up again by
    // the id that was passed along.
    const auto running = User::UnitMissionContainer().GetData(mission);
    if (!running || running->State() != MissionProcessing) return;  // it has ended, and its reward would be lost
    AskOnce<proto::GS_UNIT_MISSION_CANCEL_ACK>(SendHandle::SendGS_UNIT_MISSION_CANCEL_REQ, mission);
}
void GUI_SecretOperationListInfoWindow::OnClickReceive() {
    const SecretOperation operation(m_chosen);
    if (!operation.mission) return;
    AskOnce<proto::GS_UNIT_MISSION_REWARD_ACK>(SendHandle::SendGS_UNIT_MISSION_REWARD_REQ, operation.mission->MyObjID);
}

// New offers

void GUI_SecretOperationListInfoWindow::ShowRenewal() {
    const auto center = User::BuildingContainer().OperationCenter();
    if (!center) return;
    const OperationRenewal renewal = GetOperationRenewal();
    // Goes first: for a free renewal, the text and color below are written over the cost. In the
    // other order the player would see a price.
    ShowCost(m_lblRenewalCost, renewal.gold, EnumResourcePoint::Gold);
    if (renewal.isFree) {
        m_lblRenewalCost->text = Util::Text("COMMON_UI_FREE");
        Util::LabelColorTo(m_lblRenewalCost, FONT_COLOR::WHITE_1);
    }
    ShowText(m_lblRenewalTime, renewal.isFree ? ""
                                              : Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_24") + " " +
                                                    Util::TimeSpanSecToDigitalString(renewal.secondsLeft));
    // With no mission on standby the button is unusable, even if the renewal is free.
    SetUsable(m_btnRenewal, center->GetStandbyUnitmissionCount() > 0);
}
void GUI_SecretOperationListInfoWindow::OnClickRenewal() {
    // Read again at the click, since the renewal may have become free after the last draw; the
    // gold is tested only if it has not.
    const OperationRenewal renewal = GetOperationRenewal();
    if (!renewal.isFree && !User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, renewal.gold)) {
        return MessageBox::ShowGotoResourceRequirement<GUI_SecretOperationListInfoWindow>(EnumResourcePoint::Gold);
    }
    AskOnce<proto::GS_UNIT_MISSION_REFRESH_ACK>(SendHandle::SendGS_UNIT_MISSION_REFRESH_REQ);
}

static const Named<GUI_SecretOperationListInfoWindow> s_named;

}  // namespace game
