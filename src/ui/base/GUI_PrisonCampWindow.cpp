/*
 * Lists the prisoners of the camp together with its free and still locked places, and sends the
 * player's decisions about them. Cells carry just a prisoner's id or a level, and each block looks
 * the prisoner up again when it draws or ticks, so times and states come from the current data.
 * Changed data rebuilds the whole list, while a short timer refreshes the times of visible rows.
 * Button clicks come back through the sheet to one handler, which checks the prisoner's state
 * again before it asks the server.
 */
#include "ui/base/GUI_PrisonCampWindow.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "core/time/GameTimer.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_BUILDING_POWCAMP_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/buffs/BuffContents.h"
#include "net/proto/GS_PLUNDER.h"
#include "requests/Base.h"
#include "ui/messages/ToastMessage.h"
#include "world/camera/TerritoryFocus.h"
#include "world/sound/SoundManager.h"

namespace game {

using PlunderPtr = Ptr<const PlunderObj>;
// Serves as the building kind, as the key into the building table and, cast to a number, as the
// position that the camera moves to.
static constexpr eBuildingKind kCamp = eBuildingKind::POWCAMP;

void GUI_PrisonCampWindow::OnBuilt() {
    using Me = GUI_PrisonCampWindow;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_PLUNDER, ID::DATA_BASE_INFO_BUILDING});
    BindSheetEvent(sheet_list, eSheetEvent::ItemNotify, &Me::OnButton);
    BindControlEvent(btn_AcquireAll, &Me::OnClick_AcquireAll);
    // Shorter than a second, so that a shown countdown does not visibly skip one and the collect
    // button wakes up soon after the waiting time ends.
    Every(400ms, &Me::Tick);
}
void GUI_PrisonCampWindow::OnOpened(const Param&) {
    sheet_list->ClearAllItems();  // the list begins at its top again
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .fullScreen = false});
    Util::MovToTerritoryBuildingPosition(kCamp, static_cast<std::int32_t>(kCamp));
    m_view.Enter(*this, BuildingContainer::IDOf(kCamp), "DM_Cam_Pow");
}
std::string GUI_PrisonCampWindow::MainTitle() const {
    return Util::Text("BASE_KIND_104_NAME");
}

// The cells

static std::int64_t CellsAt(std::int64_t level) {
    // Reads the camp's hero capacity at any level, not just the current one, which lets Cells()
    // look ahead. A missing row or property counts as 0 places, and of several values the first is
    // used.
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kCamp), level);
    const auto cells =
        row ? row->Properties.GetValues(ObjID::MakeContentID(EnumBuffCategory::Capacity, EnumCategory::Hero))
            : List<ObjID>();
    return cells.empty() ? 0 : ObjIDAnalyzer::GetPropertyValue(cells.front());
}
static const auto* HeroRow(const PlunderObj& prisoner) {
    return COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(prisoner.HeroID.KIND()));
}
static ObjID LaborOf(const PlunderObj& prisoner) {  // the resource that the prisoner's work brings; Value1: how much
    const auto* const hero = HeroRow(prisoner);
    // The yield depends on the hero's rarity and the prisoner's level. If the hero, the row or its
    // resource is missing, the result is an empty id.
    const auto* const row = hero ? COMMON_BUILDING_POWCAMP_INFO::Instance().GetTABLE(hero->Rare, prisoner.LV) : nullptr;
    return row && !row->LaborResource.empty() ? row->LaborResource.front() : ObjID();
}
static std::int64_t BailOf(const PlunderObj& prisoner) {
    // The first reward is the bail; a prisoner without rewards counts as 0.
    return prisoner.Rewords.empty() ? 0 : prisoner.Rewords.front().Value1();
}

// Prisoners come first, those who are bailed out before the others, and in each group the most worthwhile. Then come
// free cells, and cells that higher levels of the camp add.
std::vector<GUI_PrisonCampWindow::Cell> GUI_PrisonCampWindow::Cells() const {
    std::vector<PlunderPtr> prisoners;
    for (const auto& [id, prisoner] : User::PlunderContainer().Repository()) prisoners.push_back(prisoner);
    // Sorts downwards by state first and amount second, so amounts are compared within one state
    // only. Bails of 300 and 500 and a labor of 900 come out as 500, 300, 900. Equal pairs keep
    // the order of the repository.
    std::ranges::stable_sort(prisoners, std::ranges::greater(), [](const PlunderPtr& prisoner) {
        const bool isBail = prisoner->State == EnumAtkPlunderState::Bail;
        return std::pair(prisoner->State, isBail ? BailOf(*prisoner) : LaborOf(*prisoner).Value1());
    });
    std::vector<Cell> cells;
    for (const PlunderPtr& prisoner : prisoners) cells.push_back({.prisoner = prisoner->MyObjID});
    const auto camp = User::BuildingContainer().FindBuilding(kCamp);
    // Without the camp there is no capacity to work with, so the list ends after the prisoners.
    if (!camp) return cells;

    std::int64_t most = CellsAt(camp->BuildingLevel);
    // With 5 places, 3 prisoners held and 1 bailed out, the list has 4 prisoner cells and, as only
    // 3 count here, 2 free ones. When held reaches the capacity, the loop adds none.
    const std::int64_t held = User::PlunderContainer().GetPlunderCount();  // bailed out heroes take none
    for (std::int64_t free = held; free < most; ++free) cells.emplace_back();
    const auto* const look = camp->GetDefaultQDT();
    for (int level = camp->BuildingLevel + 1; look && level <= look->MaxLevel; ++level) {
        // Adds one cell for each level that raises the capacity, not one for each place. If levels
        // 4 to 7 hold 4, 6, 6 and 8 and the camp is at level 4, cells appear for levels 5 and 7.
        // Raising most each time is what skips level 6.
        if (CellsAt(level) <= most) continue;
        most = CellsAt(level);
        cells.push_back({.openLevel = level});
    }
    return cells;
}

void GUI_PrisonCampWindow::ShowAll() {
    // The id tells prisoner cells apart and the level tells locked cells apart; free cells have
    // neither and share the same pair.
    sheet_list->ShowItems<Block>(Cells(), [](const Cell& cell) { return std::pair(cell.prisoner, cell.openLevel); });
    // Counts the whole repository, bailed out heroes included, unlike the count that Cells() uses
    // for free places. The shown number can therefore be higher than the places taken.
    const auto count = User::PlunderContainer().Repository().size();
    SetUsable(btn_AcquireAll, count > 0);
    if (const auto camp = User::BuildingContainer().FindBuilding(kCamp)) {
        _lbl_PrisonerQuantity->text =
            Util::TextFormat("BASE_UI_POWCAMP_DETAIL_DESC_04", count, CellsAt(camp->BuildingLevel));
    }
}
void GUI_PrisonCampWindow::Tick() {
    // Rows outside the viewport are skipped; they get their times from OnUpdatedBlock when they
    // are drawn.
    for (const int row : sheet_list->GetItemsInViewport()) {
        if (Block* const block = sheet_list->GetSheetBlockHandler<Block>(row)) block->ShowTimes();
    }
}

void GUI_PrisonCampWindow::Block::OnInitialized() {
    // The value given here arrives as the second argument of OnButton, which is how one handler
    // tells the three buttons apart.
    NotifyOnClick(btn_release, Button::Release);
    NotifyOnClick(btn_obtain, Button::Obtain);
    NotifyOnClick(btn_bail, Button::Bail);
}
void GUI_PrisonCampWindow::Block::OnUpdatedBlock(const Cell& cell) {
    // A cell is in one of three states: a prisoner, a place that a later level opens, or, when
    // neither holds, a free place. The groups below are switched from these two flags, which also
    // resets a block that showed another state before.
    const bool isHeld = !cell.prisoner.IsEmpty(), isToCome = cell.openLevel > 0;
    for (SceneObject* const part : {&slot->wrapper->object(), go_groupHero.get(), go_groupButton.get()})
        Show(part, isHeld);
    Show(go_heroBG, !isHeld);
    Show(go_groupLock, isToCome);
    Show(go_groupEmpty, !isHeld && !isToCome);
    lbl_lockLV->text = Util::TextFormat("COMMON_UI_BUILDING_LV", cell.openLevel);
    const auto prisoner = User::PlunderContainer().GetData(cell.prisoner);
    if (prisoner) ShowPrisoner(*prisoner);
    // Fills in the times at once rather than at the next tick. For a cell without a prisoner it
    // returns early.
    ShowTimes();
}
void GUI_PrisonCampWindow::Block::ShowPrisoner(const PlunderObj& prisoner) {
    const auto* const hero = HeroRow(prisoner);
    if (!hero) return;
    // The state splits the buttons into two sets: a bailed out hero offers just the bail, any
    // other prisoner offers work and release.
    const bool isBail = prisoner.State == EnumAtkPlunderState::Bail;
    Show(go_groupImprisionNotice, !isBail);
    Show(go_releaseNotice, isBail);
    Show(btn_bail, isBail);
    Show(btn_obtain, !isBail);
    Show(btn_release, !isBail);
    const ObjID labor = LaborOf(prisoner);
    // The amount shown includes the player's bonuses, while the sort order in Cells() uses the
    // plain table value.
    const auto gain = BuffContents::Building.GetBuffedReward(
        BuffContents::EffectID(EnumBuffCategory::CollectResource, EnumCategory::Prisoner), ContentValue(labor));
    Util::SetIcon(spr_ObtainResource, labor);
    lbl_ObtainValue->text = std::to_string(gain.Value);
    // Without rewards the label stays blank instead of showing the 0 that BailOf would give.
    lbl_cost->text = prisoner.Rewords.empty() ? "" : std::to_string(BailOf(prisoner));

    lbl_heroName->text = Util::Text(hero->Name);
    lbl_UserLv->text = std::to_string(prisoner.OwnerLV);
    lbl_userName->text = Util::MakeNameTagText("", prisoner.GuildNickName, "") + " " + Util::Text(prisoner.Name);
    slot->Show(
        ShownHero(static_cast<std::int64_t>(prisoner.HeroID.KIND()), static_cast<std::int32_t>(prisoner.LV),
                  {static_cast<std::int32_t>(prisoner.GradeLV), static_cast<std::int32_t>(prisoner.GradePiece)}));
    (*slot)->ShowTypeStatus(false);
    (*slot)->SetEnemyBG();
}
static bool IsRested(const PlunderObj& prisoner) {  // the prisoner can be put to work
    // A time below 1 means that no waiting time is set, so the prisoner is ready at once;
    // otherwise the moment must have passed.
    return prisoner.NextLaborTime < 1 || GameTimer::IsPastTime(prisoner.NextLaborTime);
}
void GUI_PrisonCampWindow::Block::ShowTimes() {
    const Cell* const cell = GetItemData();
    // The prisoner may have left the container since the list was built, and a block may have no
    // data, so both are tested at each tick.
    const auto prisoner = cell ? User::PlunderContainer().GetData(cell->prisoner) : nullptr;
    if (!prisoner) return;
    const bool isRested = IsRested(*prisoner);
    SetUsable(btn_obtain, isRested);
    Show(go_obtain, isRested);
    Show(go_inActiveObtain, !isRested);
    lbl_inActiveObtainTime->text = Util::GameTimeSpanToDigitalString(prisoner->NextLaborTime);
    release.Update(prisoner->StartTime, prisoner->CompleteTime);
}

// Buttons

void GUI_PrisonCampWindow::OnButton(Cell& cell, int button) {
    const ObjID id = cell.prisoner;
    const auto prisoner = User::PlunderContainer().GetData(id);
    // Plays before the checks, so the click is heard even if the prisoner is already gone and
    // nothing else happens.
    if (button == Block::Release) SoundManager::Play_SFX(kClickSound);
    if (!prisoner) return;
    const bool isBail = prisoner->State == EnumAtkPlunderState::Bail;
    if (button == Block::Bail) {
        // The list may lag behind the data, so a bail is collected only if the state still says so
        // and the hero is known.
        if (!isBail || prisoner->HeroID.IsEmpty()) return;
        // Names the answer to collecting from all prisoners beside its own, since
        // OnClick_AcquireAll can settle the same bail.
        AskOnceFor<proto::GS_PLUNDER_BAIL_REWARD_ACK, proto::GS_PLUNDER_EXPLOIT_ACK>(
            id.DatabaseID(), SendHandle::SendGS_PLUNDER_BAIL_REWARD_REQ, id);
    } else if (prisoner->State != EnumAtkPlunderState::Usual) {
        // From here on the prisoner must be in the usual state, which keeps release and work away
        // from a hero whose bail has been paid.
        return;
    } else if (button == Block::Release) {
        // Release cannot be taken back by this window, so it goes through a question first; the id
        // is passed along, not the cell, as the list may be rebuilt meanwhile.
        Ask(Util::Text("BASE_UI_POWCAMP_DETAIL_DESC_21"), Util::Text("BASE_UI_POWCAMP_DETAIL_DESC_05"),
            &GUI_PrisonCampWindow::Release, id);
    } else if (IsRested(*prisoner)) {
        // Checked again here because the button's look is refreshed by the timer and can be a
        // moment behind.
        AskOnceFor<proto::GS_PLUNDER_LABOR_ACK, proto::GS_PLUNDER_EXPLOIT_ACK>(
            id.DatabaseID(), SendHandle::SendGS_PLUNDER_LABOR_REQ, id);
    }
}
void GUI_PrisonCampWindow::Release(ObjID prisoner) {
    // Looks the prisoner up afresh, since time has passed while the question was open.
    const auto held = User::PlunderContainer().GetData(prisoner);
    if (!held || held->State != EnumAtkPlunderState::Usual) return;  // a bail paid meanwhile would be lost
    AskOnceFor<proto::GS_PLUNDER_PAROLE_ACK>(prisoner.DatabaseID(), SendHandle::SendGS_PLUNDER_PAROLE_REQ, prisoner);
}
void GUI_PrisonCampWindow::OnClick_AcquireAll() {
    // The button is usable as soon as there is any prisoner, so this test decides whether
    // something can be collected. If not, the player gets a message and no request is sent.
    if (User::PlunderContainer().Exists([](const PlunderObj& prisoner) { return prisoner.CanCollect(); })) {
        AskOnce<proto::GS_PLUNDER_EXPLOIT_ACK, proto::GS_PLUNDER_LABOR_ACK, proto::GS_PLUNDER_BAIL_REWARD_ACK>(
            SendHandle::SendGS_PLUNDER_EXPLOIT_REQ);
    } else {
        ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_ERROR_GET_ALL_FORCED_LABOR"));
    }
}

static const Named<GUI_PrisonCampWindow> s_named;

}  // namespace game
