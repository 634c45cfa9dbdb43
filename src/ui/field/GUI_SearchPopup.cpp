/*
 * Lets the player choose a kind of target, one target of that kind and a base to search from, and
 * sends the search. The tab decides the rest: ChooseTab brings back its stored target, ShowAll
 * redraws tabs, targets and starts, and ShowPoints switches the search buttons and the countdown.
 * Search turns the choice into a request and leaves a copy in the radar container, from which the
 * search button window can repeat it. The Suppression tab differs throughout: it starts from the
 * player's own base, shows no points and sends another kind of request.
 */
#include "ui/field/GUI_SearchPopup.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_SEARCH_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingObj.h"
#include "model/base/FirstContentsContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/RadarSearch.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NextPoint.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// What sets one tab apart from another: the category that its target ids are built with, the marks
// its blocks can carry, and the setting that keeps its last target. The setting is held by
// reference, so assigning to it in OnClosed changes the stored value itself.
struct TabKind {
    EnumCategory category;
    bool hasGrades, hasFirstKill;
    CacheValue<int>& lastTarget;
};
// The tab number is the index into this table, so the rows must stand in the order of the tab
// numbers, with None after the last of them.
static const TabKind kTabs[] = {
    {EnumCategory::Monster, true, false, LocalData::RaderLastSearchIndex_Monster},
    {EnumCategory::Monster, true, false, LocalData::RaderLastSearchIndex_EliteMonster},
    {EnumCategory::Monster, false, true, LocalData::RaderLastSearchIndex_NpcBase},
    {EnumCategory::IsleResource, false, false, LocalData::RaderLastSearchIndex_ResourceIsland},
    {EnumCategory::IsleExploreMonster, false, false, LocalData::RaderLastSearchIndex_ExploreMonster},
};
// Null for None and for numbers out of range, which a stored tab may be; callers have to test for
// it.
static const TabKind* KindOf(int tab) {
    return tab >= 0 && tab < GUI_SearchPopup::None ? &kTabs[tab] : nullptr;
}
// Missions without a tab of their own give None, and Begin then falls back to the tab that was
// open last time.
static int TabOf(EnumMissionCategory mission) {
    using enum EnumMissionCategory;
    switch (mission) {
        case HeroExpGet:
        case KillMonster:
        case KillMonsterHero:
        case KillMonsterSoldier:
        case KillMonsterVehicle:
        case KillMonsterAircraft:
        case ResourceAcquireMonster:
        case KillMonsterRally:
            return GUI_SearchPopup::Monster;
        case KillElite:
        case KillEliteHero:
        case KillEliteSoldier:
        case KillEliteVehicle:
        case KillEliteAircraft:
        case ResourceAcquireElite:
        case KillEliteRally:
            return GUI_SearchPopup::EliteMonster;
        case KillEmpire:
        case KillEmpireSoldier:
        case KillEmpireVehicle:
        case KillEmpireAircraft:
        case ResourceAcquireEmpire:
        case KillEmpireRally:
            return GUI_SearchPopup::NpcBase;
        case CollectResource:
            return GUI_SearchPopup::ResourceIsland;
        default:
            return GUI_SearchPopup::None;
    }
}
// A button's position is not its tab number; the table translates between them. A button without a
// row gives None, is hidden by ShowAll and ignores clicks.
static int TabOfButton(int button) {
    const auto* const row = CLIENT_SEARCH_INFO::Instance().GetTAB(button);
    return row ? row->Type : GUI_SearchPopup::None;
}

void GUI_SearchPopup::OnBuilt() {
    using Me = GUI_SearchPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    Draws(&Me::ShowPoints, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    for (std::size_t i = 0; i < m_TabButtons.size(); ++i) {
        m_TabButtons[i]->allowOnClickEventWhenDisabled = true;  // all tabs but the chosen one only look disabled
        BindControlEvent(m_TabButtons[i], &Me::OnClickTab, static_cast<int>(i));
    }
    for (Buttons& buttons : listExecUIData) buttons.search.Bind(*this, [this] { Search(); });
    BindControlToOnPlaySfx(toggleIncludeAlly, kClickSound);
    BindSheetEvent(sheet_searchList, eSheetEvent::ItemClicked, &Me::OnClickTarget);
    BindSheetEvent(sheet_startObj, eSheetEvent::ItemClicked, &Me::OnClickStart);
    // The countdown moves on without any change of data, so it is redrawn on a timer.
    Every(500ms, &Me::ShowPoints);
}
void GUI_SearchPopup::Begin() {
    m_start = User::Instance().IsleObjID;
    // Unlike the tab and the target, this choice is not kept from one opening to the next.
    toggleIncludeAlly->value = true;
    const int wanted = TabOf(m_param.mission);
    ChooseTab(wanted != None ? wanted : LocalData::RaderLastSearchTab.Value());
}
void GUI_SearchPopup::OnClosed(bool) {
    LocalData::RaderLastSearchTab = m_tab;
    // Only the tab open at the end has its target stored. ChooseTab reads the stored value each
    // time, so a target picked in one tab is forgotten when the player looks into another and
    // comes back.
    if (const TabKind* const kind = KindOf(m_tab)) kind->lastTarget = m_target;
}

// What to search for

void GUI_SearchPopup::ChooseTab(int tab) {
    const TabKind* const kind = KindOf(tab);
    m_tab = tab;
    m_target = kind ? kind->lastTarget.Value() : 0;
    const auto* const target = CLIENT_SEARCH_INFO::Instance().GetTABLE(m_tab, m_target);
    // The stored target may have lost its row or been switched off in the table, in which case the
    // choice falls back to target 0.
    if (!target || !target->Valid) m_target = 0;
    if (m_tab == Suppression) m_start = User::Instance().IsleObjID;
}
void GUI_SearchPopup::OnClickTab(int button) {
    const int tab = TabOfButton(button);
    if (tab == None) return;
    ChooseTab(tab);
    ShowAll();
    // ShowAll does not touch the search buttons. Without this call they would still fit the
    // previous tab until the next tick of the timer.
    ShowPoints();
}
void GUI_SearchPopup::ShowAll() {
    std::size_t current = 0;
    // Counting down lets the first button win if several lead to the same tab; if none does,
    // button 0 counts as current. The test comes before the decrement, so with 5 buttons the index
    // runs from 4 to 0 and the unsigned value never wraps inside the loop.
    for (std::size_t i = m_TabButtons.size(); i-- > 0;) {
        const int button = static_cast<int>(i), tab = TabOfButton(button);
        Show(m_TabButtons[i], tab != None);
        if (tab == None) continue;
        m_TabButtons[i]->SetTitleText(Util::Text(CLIENT_SEARCH_INFO::Instance().GetTAB(button)->Name));
        if (tab == m_tab) current = i;
    }
    for (std::size_t i = 0; i < m_TabButtons.size(); ++i) SetUsable(m_TabButtons[i], i == current);
    ShowTargets();
    // Needs the rows that ShowTargets has just set. It is done here and not in ShowTargets, so a
    // click on a target does not make the list jump.
    sheet_searchList->SetViewPositionToItemAt(m_target);
    ShowStarts();
    Show(go_freeSearchRemainCount, m_tab != Suppression);
    Show(go_freeSearchDetail, m_tab == Suppression);
}

void GUI_SearchPopup::ShowTargets() {
    std::vector<std::variant<Target, Gap>> rows;
    const TabKind* const kind = KindOf(m_tab);
    for (const auto& row : CLIENT_SEARCH_INFO::Instance().GetContainerTABLE(m_tab)) {
        const int index = static_cast<int>(row.Index);
        if (!kind) break;
        // A row that is switched off still takes up a place, so the rows behind it do not move up.
        if (!row.Valid) {
            rows.push_back(Gap{index});
            continue;
        }
        const ObjID id(kind->category, row.KIND);
        const auto& beaten = User::FirstContentsContainer();
        rows.push_back(Target{.index = index,
                              .id = id,
                              .level = row.Level,
                              .nameKey = row.Name,
                              .spriteKey = row.PortraitSpriteKey,
                              .grade = kind->hasGrades ? beaten.GetGrade(id.ContentID()) : -1,
                              .isFirstKill = kind->hasFirstKill && beaten.DidFirstKill(id),
                              .isChosen = index == m_target});
    }
    const auto indexOf = [](const auto& row) { return row.index; };
    // Targets and gaps are different types in one list, so the index is read through a visitor,
    // and gaps are sorted in among the targets.
    std::ranges::stable_sort(rows, {}, [&](const auto& row) { return std::visit(indexOf, row); });
    // The tab is part of the key, because indexes repeat between tabs: row 3 of one tab must not
    // pass for row 3 of another.
    sheet_searchList->ShowItems<TargetBlock, GapBlock>(
        std::move(rows), [tab = m_tab](const auto& row) { return std::pair(tab, row.index); });
}
void GUI_SearchPopup::OnClickTarget(Target& target) {
    m_target = target.index;
    // Each row carries its own chosen mark, so the rows are built anew to take it from the old
    // target and give it to the new one.
    ShowTargets();
}
void GUI_SearchPopup::TargetBlock::OnUpdatedBlock(const Target& target) {
    // A grade of -1 means that the tab has no grades, and hides all three places. Grade 0 shows
    // three empty places, and grade 2 fills the first two.
    const bool hasGrades = target.grade >= 0;
    for (int i = 0; i < 3; ++i) {
        Show(spr_clearGradeBG[static_cast<std::size_t>(i)], hasGrades);
        Show(spr_clearGrade[static_cast<std::size_t>(i)], i < target.grade);
    }
    Show(obj_level, target.level > 0);
    lbl_level->text = std::to_string(target.level);
    lbl_name->text = Util::Text(target.nameKey);
    Show(go_FirstKill, target.isFirstKill);
    Util::SpriteTo(spr_portrait, target.spriteKey);
    Show(obj_Selected, target.isChosen);
}
const GUI_SearchPopup::Target* GUI_SearchPopup::Chosen() const {
    return sheet_searchList->GetItemData<Target>(m_target);
}

// Where to search from

void GUI_SearchPopup::ShowStarts() {
    constexpr std::size_t kPlaces = 4;
    std::vector<Start> starts;
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) starts.push_back({isle->MyObjID});
    // False sorts before true, so the player's base comes first and the others follow by database
    // id, which keeps their order steady between redraws.
    std::ranges::stable_sort(starts, {}, [](const Start& start) {
        return std::pair(start.id.Category() != EnumCategory::IsleUser, start.id.DatabaseID());
    });
    // Fills up to four places with empty entries: a base and one outpost leave two empty. A longer
    // list is not cut.
    if (starts.size() < kPlaces) starts.resize(kPlaces);
    for (std::size_t i = 0; i < starts.size(); ++i) {
        Start& start = starts[i];
        start.place = static_cast<int>(i);
        const bool isBase = start.id.Category() == EnumCategory::IsleUser;
        start.isDimmed = start.id.IsEmpty() || (m_tab == Suppression && !isBase);
        start.isChosen = start.id == m_start;
    }
    // The place serves as the key because the empty entries share the same id.
    sheet_startObj->ShowItems<StartBlock>(std::move(starts), &Start::place);
}
void GUI_SearchPopup::OnClickStart(Start& start) {
    if (start.id.IsEmpty() || !Chosen()) return;
    // In this tab the start is already the base, so a click never changes it; picking anything
    // else only explains why.
    if (m_tab == Suppression) {
        if (start.id.Category() != EnumCategory::IsleUser) {
            ToastMessage::Show(Util::Text("유저 기지 기준의 탐색만 가능합니다."));
        }
        return;
    }
    m_start = start.id;
    ShowStarts();
}
void GUI_SearchPopup::StartBlock::OnUpdatedBlock(const Start& start) {
    std::string name, icon = "SPR_PORT_OUTPOST_ROUND_EMPTY";
    if (!start.id.IsEmpty()) {
        const auto info =
            Util::MakeFieldObjectUIData_GlobalFieldObject(start.id, Util::FieldObjectInfoForUI::UIType::UI_NameTag);
        name = info.Name;
        icon = info.IconKey;
    }
    Show(goName, !name.empty());
    lbl_name->text = name;
    spr_portrait->grayscale = start.isDimmed;
    Util::SpriteTo(spr_portrait, icon);
    Show(goSelected, start.isChosen);
}

// What a search costs

// How many searches the player can save up, by the level of his radar.
static std::optional<std::int64_t> MostSearches() {
    const auto radar = User::BuildingContainer().FindBuilding(eBuildingKind::RADARBASE);
    const auto* const row =
        radar ? COMMON_BUILDING_INFO::Instance().GetTABLE(static_cast<std::int64_t>(eBuildingKind::RADARBASE),
                                                          radar->BuildingLevel, radar->BuildingSubLevel)
              : nullptr;
    // Without a radar or a table row for its level there is no known limit, which ShowPoints
    // treats as one that is never reached.
    if (!row) return std::nullopt;
    constexpr auto kSearches = BuffContents::EffectID(EnumBuffCategory::MaxVolumeFieldSearch);
    return BuffContents::Building.GetBuffedQuantity(kSearches, row->Properties, 1, BuffValue::eModifier::None);
}
void GUI_SearchPopup::ShowPoints() {
    for (std::size_t i = 0; i < listExecUIData.size(); ++i) {
        // One set of buttons is active at a time: the resource tab has its own, and the other tabs
        // share the usual one.
        listExecUIData.objectAt(i).setActive(i == (m_tab == ResourceIsland ? kWithAllies : kUsual));
        listExecUIData[i].search.Show(m_tab == Suppression);
    }
    if (m_tab == Suppression) return;

    constexpr EnumResourcePoint kPoint = SearchButtons::kPoint;
    const std::int64_t points = User::ResourcePointContainer().GetAmount(kPoint);
    lbl_freeSearchRemainCount->text = Util::Text("BASE_UI_RADAR_DETAIL_DESC_09") + " " + std::to_string(points);
    const std::int64_t most = MostSearches().value_or(INT64_MAX);
    // At the limit no point is on its way, so the time for one point is shown instead of a
    // countdown: with a limit of 10, that happens at 10 points or more, while 9 points show the
    // time to the next. If neither gives a time, dashes appear.
    const auto left = points >= most ? Util::TimeForAPoint(kPoint) : Util::TimeToNextPoint(kPoint, most);
    lbl_getFreeSearchRemainTime->text = left ? Util::TimeSpanToDigitalString(*left) : "--:--:--";
}

void GUI_SearchPopup::Search() {
    const Target* const target = Chosen();
    if (m_tab == Suppression) {
        // Checked before the target, so the player gets the message even with nothing chosen. Both
        // early exits leave the popup open.
        if (!Global::ContentStateManager().GetContentStateActive(EnumContentState::EXPLORE_ENTER)) {
            return void(ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_COMINGSOON")));
        }
        if (!target) return;
        SendHandle::SendGS_EXPLORE_MONSTER_CREATE_REQ(static_cast<std::int64_t>(target->id.KIND()));
        return Close();
    }
    // Searching from the base stage leads out to the field, so the move must be possible first.
    // The check shows its own alarm, and the popup stays open.
    if (GameFlow::IsAt(StageType::StageTerritory) && !Util::CheckFieldMoveAndShowAlarm()) return;
    if (target) {
        // Kept in the container, not just sent, because the search button window reads this
        // selection when the player searches on. In these tabs a missing target sends nothing and
        // leaves the old selection alone, but the popup still closes.
        auto& selected = User::RaderSearchContainer().selected;
        selected = {.category = target->id.Category(),
                    .kind = static_cast<std::int64_t>(target->id.KIND()),
                    .level = target->level,
                    .startObjID = m_start,
                    .includeAlly = toggleIncludeAlly->value};
        Util::SendMonsterSearchRequest({.category = selected.category,
                                        .kind = selected.kind,
                                        .level = selected.level,
                                        .startObjID = selected.startObjID,
                                        .includeAlly = selected.includeAlly});
    }
    Close();
}

static const Named<GUI_SearchPopup> s_named;

}  // namespace game
