/*
 * Names the monster that still has to be beaten before the wanted one, and starts a search for it
 * at the cost of search points. NextToBeat works out that monster from the unmet requirements and
 * the player's victories. ShowWanted and Search each call it afresh, so the text and the search
 * follow the player's progress without a stored result. ShowPoints runs on its own timer and
 * renews the points, the countdown and the search buttons.
 */
#include "ui/field/GUI_CountNoticePopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/NextPoint.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Field.h"

namespace game {

using MonsterRow = COMMON_MONSTER_INFO::tagTABLE;
static const MonsterRow* RowOf(const ObjID& monster) {
    return COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(monster.KIND()));
}

void GUI_CountNoticePopup::OnBuilt() {
    using Me = GUI_CountNoticePopup;
    NeedParam(m_param);
    Draws(&Me::ShowWanted, {ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    Draws(&Me::ShowPoints, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    search.Bind(
        *this, [this] { Search(); }, [this] { return Param(m_param); });
    // Runs twice a second, so a countdown in whole seconds lags by about half a second at most.
    Every(500ms, &Me::ShowPoints);
}

// The monster that the player has to beat next before he can attack this one; of several types the lowest comes first.
// Null: none is required, or he has beaten all there are.
static const MonsterRow* NextToBeat(const ObjID& monster) {
    const MonsterRow* lacking = nullptr;
    Util::CheckVerifyMonsterRequirements(monster, [&](const ObjID& requirement, bool isMet) {
        const bool isMonster = requirement.Category() == EnumCategory::Monster;
        // Requirements that are met or aren't monsters give null here and are passed over below.
        const MonsterRow* const row = isMonster && !isMet ? RowOf(requirement) : nullptr;
        // The strict comparison keeps the first of equal types: of types 3, 1 and 1, the first
        // with type 1 remains.
        if (row && (!lacking || row->Type < lacking->Type)) lacking = row;
    });
    if (!lacking) return nullptr;
    const auto& monsters = COMMON_MONSTER_INFO::Instance();
    // The required level may be far off, so the answer is the step after the closest monster
    // beaten. If level 10 is required and the closest beaten is level 6, it is the one that
    // follows level 6. With none beaten, it is the first of that type.
    const auto beaten = User::FirstContentsContainer().GetLowClosestLVMonsterData(lacking->Type, lacking->Level);
    return beaten ? monsters.GetNextLevelMonsterData(static_cast<std::int64_t>(ObjID::GetKIND(beaten->MyObjID)))
                  : monsters.GetFirstLevelMonsterData(static_cast<EnumMonsterType>(lacking->Type));
}
void GUI_CountNoticePopup::ShowWanted() {
    // Once no monster is lacking, the notice has no purpose and closes, also when this happens
    // while it is open.
    if (!Util::CheckVerifyMonsterRequirements(m_param.monster).existMonsterLack) return Close();
    const MonsterRow* const wanted = NextToBeat(m_param.monster);
    // NextToBeat can return null; the description is then left as it is.
    if (wanted)
        Util::TextFormatTo(m_labelDesc, "MONSTER_LEVEL_LIMIT_NOTICE_01", wanted->Level, Util::Text(wanted->Name));
}
void GUI_CountNoticePopup::ShowPoints() {
    const std::int64_t points = User::ResourcePointContainer().GetAmount(SearchButtons::kPoint);
    m_labelPoint->text = Util::Text("BASE_UI_RADAR_DETAIL_DESC_02") + " : " + std::to_string(points);
    const bool isFull = points >= User::GetResourcePointCapacity(SearchButtons::kPoint);
    // With full points no next point is on its way, so the time that one point takes is shown
    // instead of a countdown. If there is no time to tell, the label is blank.
    const auto left =
        isFull ? Util::TimeForAPoint(SearchButtons::kPoint) : Util::TimeToNextPoint(SearchButtons::kPoint);
    m_labelPointChargeTime->text = left ? Util::TimeSpanToDigitalString(*left) : "";
    search.Show();
}

void GUI_CountNoticePopup::Search() {
    const MonsterRow* const wanted = NextToBeat(m_param.monster);
    if (!wanted) return;
    // A reference, so the choice is written into the shared container and stays there even if the
    // request isn't sent.
    auto& selected = User::RaderSearchContainer().selected;
    selected = {.category = EnumCategory::Monster,
                .kind = wanted->KIND,
                .level = wanted->Level,
                .startObjID = User::Instance().IsleObjID};
    // Sends the very values just stored, so the stored choice and the request can't differ.
    const bool isSent = SendHandle::SendGS_FIELD_SEARCH_REQ({.category = selected.category,
                                                             .kind = selected.kind,
                                                             .level = selected.level,
                                                             .startObjID = selected.startObjID,
                                                             .isNewSearch = true});
    if (isSent) Close();  // otherwise an earlier search is still under way
}

static const Named<GUI_CountNoticePopup> s_named;

}  // namespace game
