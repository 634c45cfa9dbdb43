/*
 * Draws the chosen operation and turns clicks on heroes and places into a team, which the mission
 * button sends. ShowAll reads the operation, rebuilds m_places from m_chosen or from the heroes
 * already sent, and calls Draw for the lists and the bonus. A change of the choice updates
 * m_chosen and m_places together and then calls Draw. A timer runs ShowTime, which counts down and
 * calls ShowAll again when the state differs from the one drawn. Methods that need the operation
 * look it up by its kind when they run, so no mission pointer is kept between calls.
 */
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/heroes/HeroContainer.h"
#include "requests/Missions.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum EnumMissionState;

static constexpr std::string_view kChoiceSound = Defines::SFX_UI_BUTTON_CLICK_02;

std::string GUI_SecretOperationDetailInfoWindow::MainTitle() const {
    return Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_02");
}
void GUI_SecretOperationDetailInfoWindow::OnBuilt() {
    using Me = GUI_SecretOperationDetailInfoWindow;
    hero_sheetList->m_useStaticControlCallback = hero_deckList->m_useStaticControlCallback = false;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    Every(500ms, &Me::ShowTime);
    BindSheetEvent(hero_sheetList, eSheetEvent::ItemClicked, &Me::OnClickHero);
    BindSheetEvent(hero_deckList, eSheetEvent::ItemClicked, &Me::OnClickPlace);
    BindControlEvent(btn_auto, &Me::OnClick_AutoFormation);
    BindControlEvent(btn_mission, &Me::OnClick_MissionButton);
    BindControlEvent(btn_help, &Me::OnClick_Help);
}
void GUI_SecretOperationDetailInfoWindow::OnOpened(const Param& param) {
    m_chosen.clear();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None, .baseParam = param});
}
void GUI_SecretOperationDetailInfoWindow::OnClosed(bool forced) {
    if (forced) return;  // no window may open while its stage ends
    if (GameFlow::IsAt(StageType::StageTerritory)) {
        HistoryManager::Instance().UndoUIHistory();
    } else {
        HistoryManager::Instance().ClearUIStack();
    }
}

// The operation

void GUI_SecretOperationDetailInfoWindow::ShowAll() {
    const SecretOperation operation(m_param.missionKind);
    m_shown = operation.State();
    ShowMission(operation);
    // Once a mission exists, its JoinUnit_list is what counts. Leftover picks would otherwise
    // stand in front of the same heroes, which would then be drawn twice.
    if (operation.mission) m_chosen.clear();
    m_places = m_chosen;
    for (const ObjID& hero : operation.mission ? operation.mission->JoinUnit_list : std::vector<ObjID>()) {
        const auto kind = static_cast<std::int64_t>(hero.KIND());
        if (User::HeroContainer().FindHeroByKind(kind)) m_places.push_back(kind);
    }
    // Only lengthens: with 3 heroes needed and kinds 11 and 12 chosen, m_places becomes 11, 12, 0.
    // The max keeps a team larger than Heroes() from being cut off.
    m_places.resize(std::max(m_places.size(), static_cast<std::size_t>(operation.Heroes())));
    Draw();
    hero_sheetList->SetViewPositionToItemAt(0);
    hero_deckList->SetViewPositionToItemAt(0);
}
void GUI_SecretOperationDetailInfoWindow::Draw() {
    ShowHeroes();
    ShowPlaces();
    ShowBonus();
}
// Uses the last slots, so that unused ones are at the start.
static void ShowRewards(const BoundGroups<ItemSlot>& slots, List<ObjID> rewards) {
    // With 4 slots and 2 rewards, first is 2: slots 0 and 1 get an empty ObjID, slots 2 and 3 get
    // rewards 0 and 1. With 5 rewards, first is 0 and the fifth reward is not shown.
    const std::size_t shown = std::min(rewards.size(), slots.size()), first = slots.size() - shown;
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i].Show(i < first ? ObjID() : rewards[i - first]);
}
void GUI_SecretOperationDetailInfoWindow::ShowMission(const SecretOperation& operation) {
    if (!operation.row) return;
    lbl_missionBtn->text = Util::Text(m_shown == MissionProcessing  ? "COMMON_UI_BUTTON_OPERATION_CANCEL"
                                      : m_shown == MissionCompleted ? "COMMON_UI_BUTTON_OPERATION_COMPLETE"
                                                                    : "COMMON_UI_BUTTON_OPERATION_START");
    spr_missionBtn->spriteName = m_shown == MissionCompleted ? "Win32_Button_03" : "Win32_Button_04";
    lbl_title->text = Util::Text(operation.row->NameTextKey);
    lbl_missionTime->text = Util::TimeSpanSecToDigitalString(operation.Seconds());
    lbl_requirement->text = OperationHeroLevelText(m_param.missionKind);
    ShowRewards(itemSlot, operation.row->Rewards);
}
void GUI_SecretOperationDetailInfoWindow::ShowTime() {
    const SecretOperation operation(m_param.missionKind);
    if (!operation.mission) return;
    // ShowAll comes first because it updates m_shown and writes the full duration to
    // lbl_missionTime; while the mission still runs, the countdown must then overwrite that.
    if (operation.State() != m_shown) ShowAll();
    if (m_shown == MissionProcessing)
        lbl_missionTime->text = Util::TimeSpanToDigitalString(operation.mission->RemainedTime());
}
void GUI_SecretOperationDetailInfoWindow::ShowBonus() {
    const SecretOperation operation(m_param.missionKind);
    if (!operation.row) return;
    ShowRewards(bonusItemSlot, operation.row->AddRewards);
    const bool isEarned = std::ranges::any_of(m_chosen, [&](auto hero) { return operation.IsRecommended(hero); });
    for (std::size_t i = 0; i < bonusItemSlot.size(); ++i) {
        if (!bonusItemSlot.objectAt(i).active()) continue;
        bonusItemSlot[i]->SetBonus(true);
        bonusItemSlot[i]->SetDimmed(!isEarned);
    }
}
void GUI_SecretOperationDetailInfoWindow::OnClick_Help() {
    MessageBox::Show(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_06"),
                     Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_18"));
}

// The player's heroes

using HeroChoice = GUI_SecretOperationDetailInfoWindow::ItemData;
std::int64_t HeroChoice::Kind() const {
    return hero->Kind();
}
bool HeroChoice::IsAway() const {
    using enum EnumHeroState;
    // Completed is left out here and added by IsBusy, so a hero in that state can be picked by
    // hand but is passed over by the automatic choice.
    return state == Wounded || state == Imprisoned || state == Processing;
}
// Sorts into bands 100,000 apart: 500,000 for free and recommended heroes, 400,000 for other free
// ones, 300,000 and 200,000 for busy ones, 100,000 and 0 for those below the level. Inside a band
// the level weighs most, then the grade, then Rare(). A free recommended hero with level 40, grade
// 3 and a Rare() of 2 gets 500,000 + 2 + 40,000 + 300 = 540,302. The value is negated so that the
// highest comes first, and equal values are ordered by kind.
static auto RankOf(const HeroChoice& row) {
    const int group = row.isTooLow ? (row.isRecommended ? 100'000 : 0)
                                   : (row.IsBusy() ? 300'000 : 500'000) - (row.isRecommended ? 0 : 100'000);
    const std::int64_t value = group + row.hero->Rare() + row.hero->Level * 1000 + row.hero->GradeLevel * 100;
    return std::pair(-value, row.Kind());
}
bool GUI_SecretOperationDetailInfoWindow::IsChosen(std::int64_t hero) const {
    return std::ranges::find(m_chosen, hero) != m_chosen.end();
}
void GUI_SecretOperationDetailInfoWindow::ShowHeroes() {
    const SecretOperation operation(m_param.missionKind);
    const std::int64_t level = UnitMissionContainer::GetRequirementHeroLevel(m_param.missionKind);
    const auto center = User::BuildingContainer().OperationCenter();
    std::vector<ItemData> rows;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // A hero sent on an operation counts as Processing, whatever its own HeroState says.
        // Without an operation center, the hero's own state is used.
        const bool isOnOperation = center && center->CheckInOperationByHero(id.KIND());
        rows.push_back({.hero = hero,
                        .state = isOnOperation ? EnumHeroState::Processing : hero->HeroState,
                        .isChosen = IsChosen(hero->Kind()),
                        .isRecommended = operation.IsRecommended(hero->Kind()),
                        .isTooLow = hero->Level < level});
    }
    // OnClick_AutoFormation takes heroes from the top of this list, so the order decides its
    // choice as well as what the player sees.
    std::ranges::sort(rows, {}, RankOf);
    hero_sheetList->ShowItems<Block>(std::move(rows), &ItemData::Kind);
}
void GUI_SecretOperationDetailInfoWindow::Block::OnUpdatedBlock(const ItemData& row) {
    using namespace EnumHeroUseStateFlag;
    constexpr std::uint64_t kShown = HeroState_UnitMission_Processing | HeroState_Wounded | HeroState_Imprisoned;
    heroSlot->Show(*row.hero, {.use = Util::MakeHeroUseState(row.state, kShown)});
    Show(sprSelect, row.isChosen);
    goRecommandRoot->setActive(row.isRecommended);
    goDimmedRoot->setActive(row.isTooLow);
    const HeroRow* const look = row.hero->GetQDTDEFAULT();
    lblName->text = look ? Util::Text(look->Name) : "";
    lblName->color = Util::GetHeroRareColor(row.hero->Rare());
    lblTeamName->text = look ? Util::Text(look->AffiliationTextKey) : "";
}
void GUI_SecretOperationDetailInfoWindow::OnClickHero(ItemData& row) {
    if (IsBegun()) return;
    if (row.IsAway()) return void(ToastMessage::Show(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_08")));
    if (row.isTooLow) {
        const std::int64_t level = UnitMissionContainer::GetRequirementHeroLevel(m_param.missionKind);
        return void(ToastMessage::Show(Util::TextFormat("BASE_UI_OPERATION_CENTER_DETAIL_DESC_16", level)));
    }
    // Copied out first, since Draw replaces the rows that the reference may point into.
    const std::int64_t hero = row.Kind();
    if (IsChosen(hero)) return Remove(hero);
    const auto free = std::ranges::find(m_places, 0);
    if (free == m_places.end()) return;
    *free = hero;
    // The order of choice can differ from the order of the places. With places 11, 0, 13 and
    // choice 11, 13, picking 14 gives places 11, 14, 13 but choice 11, 13, 14.
    m_chosen.push_back(hero);
    SoundManager::Play_SFX(kChoiceSound);
    Draw();
}
void GUI_SecretOperationDetailInfoWindow::Remove(std::int64_t hero) {
    std::erase(m_chosen, hero);
    // The place is set to 0 instead of being erased, so the other heroes stay where they are and
    // m_places keeps its length.
    std::ranges::replace(m_places, hero, 0);
    Draw();
}
void GUI_SecretOperationDetailInfoWindow::OnClick_AutoFormation() {
    SoundManager::Play_SFX(kChoiceSound);
    std::vector<std::int64_t> best;
    for (const ItemData* const row : hero_sheetList->GetAllItemDatas<ItemData>()) {
        if (best.size() < m_places.size() && !row->isTooLow && !row->IsBusy()) best.push_back(row->Kind());
    }
    if (best.empty()) {
        return void(ToastMessage::ShowFirst(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_30")));
    }
    // If the best heroes are already chosen, their places are left as the player arranged them.
    if (IsBegun() || std::ranges::all_of(best, [this](std::int64_t hero) { return IsChosen(hero); })) return;
    // Has to be copied before the resize, which pads with 0: two heroes for three places give
    // m_chosen 11, 12 and m_places 11, 12, 0.
    m_chosen = best;
    best.resize(m_places.size());
    m_places = best;
    Draw();
}

// The chosen heroes

void GUI_SecretOperationDetailInfoWindow::ShowPlaces() {
    const SecretOperation operation(m_param.missionKind);
    std::vector<DeckPlace> places;
    for (const std::int64_t hero : m_places) {
        places.push_back({static_cast<int>(places.size()), hero, hero != 0 && operation.IsRecommended(hero)});
    }
    hero_deckList->ShowItems<PlaceBlock>(std::move(places), &DeckPlace::number);
}
void GUI_SecretOperationDetailInfoWindow::PlaceBlock::onDisable() {
    taken.Show("");
    rare.Show("");
}
void GUI_SecretOperationDetailInfoWindow::PlaceBlock::OnUpdatedBlock(const DeckPlace& place) {
    const auto hero = User::HeroContainer().FindHeroByKind(place.hero);
    const HeroRow* const row = hero ? hero->GetQDTDEFAULT() : nullptr;
    go_heroRoot->setActive(row != nullptr);
    go_emptyRoot->setActive(row == nullptr);
    go_recommandRoot->setActive(row && place.isRecommended);
    // Empty keys go out before the early return below, so a block that is reused for a free place
    // drops the effects of the hero it showed before.
    taken.Show(row ? "FX_UI_SQUAD_SET_HERO" : "");
    rare.Show(row ? Util::GetHeroRareEffectKey(row->Rare, Util::HeroCard::Upper) : "");
    if (!row) return;
    Util::SpriteTo(spr_hero, row->UpperPortraitSpriteKey);
    Util::SpriteTo(spr_heroType, Util::GetBattleUnitBranchSpriteKey(row->UnitType));
    lbl_level->text = std::to_string(hero->Level);
    stars.Show({hero->GradeLevel, hero->GradePiece});
    const std::string_view background = Util::GetHeroBGSpriteKey(row->Rare, Util::HeroCard::Upper);
    Show(spr_occupationBG, !background.empty());
    Util::SpriteTo(spr_occupationBG, background);
}
void GUI_SecretOperationDetailInfoWindow::OnClickPlace(DeckPlace& place) {
    if (!IsBegun() && place.hero != 0) Remove(place.hero);
}
void GUI_SecretOperationDetailInfoWindow::OnClick_MissionButton() {
    const SecretOperation operation(m_param.missionKind);
    if (operation.State() == MissionProcessing) {
        return Ask(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_07"), &GUI_SecretOperationDetailInfoWindow::CallOff,
                   operation.mission->MyObjID);
    }
    if (operation.State() == MissionCompleted) {
        if (SendHandle::SendGS_UNIT_MISSION_REWARD_REQ(operation.mission->MyObjID)) Close();
        return;
    }
    if (operation.mission) return;
    // Each place must be filled. The empty test matters for an operation with no places, where
    // comparing 0 with 0 would let an empty team through.
    if (m_chosen.empty() || m_chosen.size() != m_places.size()) {
        return void(ToastMessage::ShowFirst(Util::Text("BASE_UI_OPERATION_CENTER_DETAIL_DESC_12")));
    }
    std::vector<ObjID> heroes;
    for (const std::int64_t kind : m_chosen) {
        if (const auto hero = User::HeroContainer().FindHeroByKind(kind)) heroes.push_back(hero->MyObjID);
    }
    if (!SendHandle::SendGS_UNIT_MISSION_REQ(static_cast<std::int32_t>(m_param.missionKind), heroes)) return;
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_OPERATION);
    Close();
}
void GUI_SecretOperationDetailInfoWindow::CallOff(ObjID mission) {
    // Looked up again by id, as the mission may have been completed or removed between the
    // question and the player's answer.
    const auto running = User::UnitMissionContainer().GetData(mission);
    if (!running || running->State() != MissionProcessing) return;  // it has ended, and its reward would be lost
    if (SendHandle::SendGS_UNIT_MISSION_CANCEL_REQ(mission)) Close();
}

static const Named<GUI_SecretOperationDetailInfoWindow> s_named;

}  // namespace game
