/*
 * Builds one row for each hero that the table doesn't hide from the bar, using the player's own
 * hero where he has one. ShowHeroes makes and sorts the rows, and Block draws them. PassTime
 * redraws the visible rows every second, which keeps the remaining training time current. A tap
 * hands the shown hero to the bar and closes the list.
 */
#include "ui/heroes/GUI_HeroListPopup.h"

#include <algorithm>

#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"

namespace game {

void GUI_HeroListPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HeroListPopup::ShowHeroes);
    Every(1s, &GUI_HeroListPopup::PassTime);
    BindSheetEvent(sheet_List, eSheetEvent::ItemClicked, &GUI_HeroListPopup::OnClickHero);
}
void GUI_HeroListPopup::OnRefreshed(const Param&, bool) {
    sheet_List->SelectItemAt(0);
    sheet_List->SetViewPositionToItemAt(0);
}

void GUI_HeroListPopup::ShowHeroes() {
    const auto bar = User::BuildingContainer().FindBuilding(eBuildingKind::BAR);
    // Null without a bar or without a matching task there; then no row gets an end time.
    const auto hired =
        bar ? User::UserTimedTaskManager().First(bar->MyObjID, &UserTimedTaskObj::AccelerationOfProduct) : nullptr;
    std::vector<ItemData> rows;
    for (const HeroRow& row : COMMON_HERO_INFO::Instance().GetHeroList()) {
        if (row.HideInPUB) continue;
        // A hero whom the player lacks is shown at level 1, grade 1, with no pieces.
        ItemData item{.hero = ShownHero(row.KIND, 1, {1, 0})};
        if (const auto own = User::HeroContainer().FindHeroByKind(row.KIND)) {
            item.hero = *own;
            item.isOwned = true;
        } else if (hired && hired->WorkingKind == row.KIND) {
            item.hiredAt = hired->EndTime;
        }
        rows.push_back(item);
    }
    // Descending order puts true before false, and the stable sort keeps the table's order within
    // both groups.
    std::ranges::stable_sort(rows, std::greater(), &ItemData::isOwned);
    sheet_List->SetItems<Block>(std::move(rows));
}
void GUI_HeroListPopup::Block::OnUpdatedBlock(const ItemData& item) {
    heroSlot->Show(item.hero);
    (*heroSlot)->SetDimmed(!item.isOwned);
    // Under one second the text is left out, so a finished training shows no time.
    if (item.hiredAt > 0 && Util::GetRemainedTime(item.hiredAt) >= 1s) {
        (*heroSlot)->UpdateLevelUpState(Util::GameTimeSpanToStringFully(item.hiredAt));
    }
}

void GUI_HeroListPopup::OnClickHero(ItemData& item) {
    const ShownHero& hero = item.hero;
    // Passes on the level and grade as listed, so a hero not owned opens at level 1.
    GUI_BarMainWindow::OpenPage(GUI_BarWindow::PARAM{hero.kind, hero.level, hero.grade.Grade, hero.grade.Piece},
                                m_param.HeroKind);
    Close();
}

static const Named<GUI_HeroListPopup> s_named;

}  // namespace game
