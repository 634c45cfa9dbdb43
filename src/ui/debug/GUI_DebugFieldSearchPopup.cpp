/*
 * Lets a developer choose category, target, starting point and whether allies count, sends this to
 * the server and lists the answers. Choices are read as row indexes, so m_targets and m_starts
 * need one entry per row in the same order. A new search stores the choices in the player's radar
 * container; searching again sends the stored ones with the next layer. Examined objects arrive in
 * OnAnswer and found ones through ShowFound, and ShowSectors draws the sectors that these two have
 * stored.
 */
#include "ui/debug/GUI_DebugFieldSearchPopup.h"

#include <algorithm>
#include <cmath>

#include "core/EnumNames.h"
#include "core/text/Format.h"
#include "core/time/GameTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_SEARCH.h"
#include "requests/Field.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static constexpr std::string_view kAny = "없음";

// Returns the sheet, so that the caller can select a row as soon as the new rows are in.
static UISheet& Choice(const Ref<UISheet>& sheet, std::vector<GUI_DebugFieldSearchPopup::ItemData> rows) {
    sheet->SetItems<GUI_DebugFieldSearchPopup::Block>(std::move(rows));
    sheet->SetViewPosition(0, 0);
    return *sheet;
}

void GUI_DebugFieldSearchPopup::OnBuilt() {
    using Me = GUI_DebugFieldSearchPopup;
    // One index is later read from each of these three sheets, so they allow a single selection.
    // The two result sheets are only filled.
    for (UISheet* sheet : {&*sheetSelectCategory, &*sheetSelectTarget, &*sheetSelectSearchCenter}) {
        sheet->m_selectStyle = UISheet::eStyle::SingleSelect;
    }
    btnIncludeAlly->allowOnClickEventWhenDisabled = true;  // it only looks disabled, while allies are left out
    BindSheetEvent(sheetSelectCategory, eSheetEvent::ItemSelected, &Me::OnCategory);
    BindControlEvent(btnClose, &Me::Close, false);
    BindControlEvent(btnNewSearch, &Me::OnClickNewSearch);
    BindControlEvent(btnSearchAgain, &Me::OnClickSearchAgain);
    BindControlEvent(btnReset, &Me::OnClickReset);
    BindControlEvent(btnIncludeAlly, [this] { SetIncludesAlly(!m_includesAlly); });
    BindControlEvent(btnVisualizeResultSector, &Me::ShowSectors);
    BindControlEvent(btnCloseVisualize, [this] { goVisualizeTool->setActive(false); });
    ReceivePacket(&Me::OnAnswer);
}
void GUI_DebugFieldSearchPopup::OnOpened(const Param&) {
    // Without a remembered tap, the first one after opening is not refused.
    m_lastClick.reset();
    goVisualizeTool->setActive(false);
    // The rows must keep the order of SearchCategory, since the selected index is compared with
    // its values.
    Choice(sheetSelectCategory, {{"NONE"}, {"몬스터"}, {"거대생체병기"}, {"약탈자군단"}, {"자원지"}});
    // The first entry is an empty id for the row "없음". Each isle then goes into both lists, so row
    // 2 of the sheet belongs to m_starts[2].
    m_starts = {ObjID()};
    std::vector<ItemData> starts{{std::string(kAny)}};
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) {
        const bool isOutpost = isle->MyObjID.Category() == EnumCategory::IsleOutpost;
        m_starts.push_back(isle->MyObjID);
        starts.push_back({*Format("{0}\n({1},{2})", isOutpost ? "전초기지" : "본진", isle->PosX, isle->PosY)});
    }
    Choice(sheetSelectSearchCenter, std::move(starts));
    // This comes last because it selects rows, which must exist by then.
    OnClickReset();
}
void GUI_DebugFieldSearchPopup::OnClosed(bool) {
    auto& radar = User::RaderSearchContainer();
    // Only the running search is dropped; the choices in `selected` are left alone.
    radar.nowSearching.reset();
    radar.searching = {};
}
void GUI_DebugFieldSearchPopup::OnClickReset() {
    m_foundSectors.clear();
    m_startSector = 0;
    Choice(sheetResult01, {});
    Choice(sheetResult02, {});
    sheetSelectSearchCenter->SelectItemAt(0);
    sheetSelectCategory->SelectItemAt(NONE);
    OnCategory();  // called directly, since the sheet reports no selection while the popup opens
    SetIncludesAlly(false);
}
void GUI_DebugFieldSearchPopup::SetIncludesAlly(bool includes) {
    m_includesAlly = includes;
    SetUsable(btnIncludeAlly, includes);
}

// Rebuilds the targets of the chosen category and selects the first row again, so that an index
// from a longer list cannot point past the end of m_targets.
void GUI_DebugFieldSearchPopup::OnCategory() {
    const int category = sheetSelectCategory->GetSelectedItemIndex();
    // The entry with kind and level 0 belongs to the first row, "없음".
    m_targets = {{}};
    std::vector<ItemData> rows{{std::string(kAny)}};
    if (category == ISLERESOURCE) {
        for (const auto& resource : COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE()) {
            m_targets.push_back({resource.KIND, resource.Level});
            rows.push_back({*Format("{0}\nLV:{1}", Util::Text(resource.Name), resource.Level)});
        }
    } else if (category != NONE) {
        for (const auto& monster : COMMON_MONSTER_INFO::Instance().GetTABLE()) {
            if (monster.Type != category) continue;  // the categories have the numbers of the monster types
            m_targets.push_back({monster.KIND, monster.Level});
            rows.push_back({*Format("LV:{0}", monster.Level)});
        }
    }
    Choice(sheetSelectTarget, std::move(rows)).SelectItemAt(0);
}

// Searches

bool GUI_DebugFieldSearchPopup::MayAsk() {
    const TimeSpan now = GameTimer::Now();
    // A refused tap does not renew the time, so the wait counts from the last accepted one: after
    // a tap at 0 ms, one at 300 ms is refused and one at 600 ms passes.
    if (m_lastClick && now < *m_lastClick + 500ms) {
        ToastMessage::Show("연타로 인한 에러 방지");
        return false;
    }
    m_lastClick = now;
    return true;
}
// The choices come from the radar container and not from the sheets, so changes made in the window
// have no effect until a new search stores them.
static void Search(std::uint32_t layer, bool isNew) {
    const auto& selected = User::RaderSearchContainer().selected;
    SendHandle::SendGS_FIELD_DEBUG_SEARCH_REQ({.category = selected.category,
                                               .kind = selected.kind,
                                               .level = selected.level,
                                               .startObjID = selected.startObjID,
                                               .includeAlly = selected.includeAlly,
                                               .layer = layer,
                                               .isNewSearch = isNew});
}
void GUI_DebugFieldSearchPopup::OnClickNewSearch() {
    const int category = sheetSelectCategory->GetSelectedItemIndex();
    // MayAsk stands first and notes the time, so a tap without a category also starts the half
    // second.
    if (!MayAsk() || category == NONE) return;
    const Target& target = m_targets[static_cast<std::size_t>(sheetSelectTarget->GetSelectedItemIndex())];
    // Must be stored before the call of Search, which reads the choices back from here.
    User::RaderSearchContainer().selected = {
        .category = category == ISLERESOURCE ? EnumCategory::IsleResource : EnumCategory::Monster,
        .kind = target.kind,
        .level = target.level,
        .startObjID = m_starts[static_cast<std::size_t>(sheetSelectSearchCenter->GetSelectedItemIndex())],
        .includeAlly = m_includesAlly};
    Search(0, true);
}
void GUI_DebugFieldSearchPopup::OnClickSearchAgain() {
    const auto& radar = User::RaderSearchContainer();
    // After layer 2 this asks for layer 3. The request counts as new only if the container holds
    // no results.
    if (MayAsk()) Search(radar.LastSearchLayer + 1, radar.Count() == 0);
}

// Results

static std::int64_t DistanceTo(int x, int y) {
    const User& user = User::Instance();
    // The straight distance loses its fraction: 3 and 4 fields away gives 5, while 1 and 1 gives
    // 1.
    return static_cast<std::int64_t>(std::hypot(user.PosX - x, user.PosY - y));
}
// The sector's id contains its coordinates, which GetSx and GetSy take out. Callers pass the
// number of rows so far, so the numbering starts at 0.
static std::string Describe(std::size_t number, int x, int y, std::int64_t sector) {
    const auto id = static_cast<std::uint64_t>(sector);
    return *Format("{0}번 좌표 ({1},{2})\n섹터 좌표 ({3},{4})\n거리 {5}km", number, x, y, ObjID::GetSx(id),
                   ObjID::GetSy(id), DistanceTo(x, y));
}
static std::string Reason(EnumFieldSearchFailReason reason) {
    using enum EnumFieldSearchFailReason;
    switch (reason) {
        case None:
            return "검색성공";
        case Failed_Null:
            return "NULL";
        case Failed_Status:
            return "Delete/Disabled 상태";
        case Failed_OtherSummoned:
            return "다른 유저가 소환";
        case Failed_HasObserver:
            return "Observer 있음";
        case Failed_EmpireEmpty:
            return "약탈자 : 병력없음";
        case Failed_NotSuperReward:
            return "배율보상 타겟아님";
        case Failed_LockRegion:
            return "잠금영역 내부";
        default:
            return EnumText(reason);
    }
}

void GUI_DebugFieldSearchPopup::ShowFound(const Ptr<const SearchTargetObj>& nearest) {
    auto found = User::RaderSearchContainer().GetSearchTargetListSorted();
    // The rest is already sorted, so inserting at the front keeps the order without another sort.
    if (nearest) found.insert(found.begin(), nearest);
    std::vector<ItemData> rows;
    m_foundSectors.clear();
    for (const auto& each : found) {
        rows.push_back({Describe(rows.size(), each->PosX, each->PosY, each->SectorID)});
        // Kept in the order of the rows, because Mark gives its points to the first sectors.
        m_foundSectors.push_back(each->SectorID);
    }
    Choice(sheetResult01, std::move(rows));
}
void GUI_DebugFieldSearchPopup::OnAnswer(const proto::GS_FIELD_DEBUG_SEARCH_ACK& message) {
    // Answers to further layers leave the examined list and the starting sector of the last new
    // search in place.
    if (!message.IsNewSearch()) return;
    m_startSector = message.StartSectorID();
    std::vector<const proto::INFO_SEARCH_DEBUG*> seen;
    for (const auto& record : message.SearchDebugTarget()) seen.push_back(&record);
    // Distances are whole numbers, so 5.2 and 5.9 are equal here; the stable sort keeps such
    // records in the order of the message.
    std::ranges::stable_sort(seen, {}, [](const auto* record) { return DistanceTo(record->PosX(), record->PosY()); });
    std::vector<ItemData> rows;
    for (const auto* record : seen) {
        const auto reason = static_cast<EnumFieldSearchFailReason>(record->FailedReason());
        std::string text =
            Describe(rows.size(), record->PosX(), record->PosY(), record->SectorID()) + "\n" + Reason(reason);
        // Only a record without a reason for failure keeps the normal colour.
        const bool isTaken = reason == EnumFieldSearchFailReason::None;
        rows.push_back({isTaken ? std::move(text) : Util::MakeLabelColorBBCodeText(text, FONT_COLOR::RED_1)});
    }
    Choice(sheetResult02, std::move(rows));
}

static void Mark(const std::vector<Ref<Sprite>>& points, const std::vector<std::int64_t>& sectors, const Sprite& map) {
    constexpr int kSectorSize = 10;
    std::vector<std::pair<int, int>> places;  // the nearest first, and each once
    for (const std::int64_t sector : sectors) {
        const auto id = static_cast<std::uint64_t>(sector);
        const std::pair<int, int> place(ObjID::GetSx(id), ObjID::GetSy(id));
        // Several objects can share a sector. Sectors A, A, B take two points, which leaves more
        // points for other places.
        if (std::ranges::find(places, place) == places.end()) places.push_back(place);
    }
    auto place = places.begin();
    for (const Ref<Sprite>& point : points) {
        // Points left over are hidden, which also removes marks of an earlier call. Places beyond
        // the number of points are not drawn: of 25 places, 20 points show the first 20.
        point->object().setActive(place != places.end());
        if (place == places.end()) continue;
        // Half the map's size is subtracted because sector 0 lies at the edge, not at the middle.
        // With a map 1000 wide, sector 30 lands at 30 * 10 - 500 = -200.
        point->object().localPosition = {static_cast<float>(place->first * kSectorSize - map.width / 2),
                                         static_cast<float>(place->second * kSectorSize - map.height / 2), 0};
        ++place;
    }
}
// Draws what the last answers stored and asks for nothing itself. Later results move the points
// only when this runs again.
void GUI_DebugFieldSearchPopup::ShowSectors() {
    goVisualizeTool->setActive(true);
    Mark(listPointRed, m_foundSectors, *sprMapBG);
    Mark(listPointGreen, {m_startSector}, *sprMapBG);
}

static const Named<GUI_DebugFieldSearchPopup> s_named;

}  // namespace game
