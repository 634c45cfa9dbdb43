/*
 * Lists the player's heroes, lets him choose one, and hands that hero with the computed levels to
 * GUI_HeroLevelUpDetailPopup. The choice lives in m_hero, and ShowAll rebuilds the rows, the
 * explanation and the button from it. ShowAll also fills m_item, which ChoiceOf and Levels rely
 * on. A tap on a wounded hero starts the Heal routine instead, which chooses him once he is well.
 * Tick redraws every second and drops a choice that no longer holds.
 */
#include "ui/heroes/GUI_HeroLevelUpPopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "ui/controls/Controls.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroLevelUpDetailPopup.h"
#include "ui/system/Closed.h"

namespace game {

void GUI_HeroLevelUpPopup::OnBuilt() {
    using Me = GUI_HeroLevelUpPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO});
    BindSheetEvent(sheet_List, eSheetEvent::ItemClicked, &Me::OnClickHero);
    sheetRequirements.Bind(*this, [this] { return Param(m_param); });
    BindControlEvent(btn_Use, &Me::OnClickUse);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_HEROLEVELUP_ITEM);
    Every(1s, &Me::Tick);
}
void GUI_HeroLevelUpPopup::OnRefreshed(const Param& param, bool) {
    // A refresh without a parameter leaves the list where the player has scrolled it.
    if (param) sheet_List->SetViewPositionToItemAt(0);
}

void GUI_HeroLevelUpPopup::ShowAll() {
    const ItemRow* const item = COMMON_ITEM_INFO::Instance().GetTABLE(m_param.ItemKind);
    // Must be set before the loop, because ChoiceOf compares each hero's level with
    // m_item.highest.
    m_item = item ? Util::LevelsOf(*item) : Util::ItemLevels();
    lbl_Title->text = item ? Util::Text(item->Name) : "";
    lbl_Dec->text = item ? Util::TextFormat("COMMON_HERO_LEVEL_UP_TEXT", m_item.highest) : "";

    std::vector<ItemData> rows;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        rows.push_back(
            {.id = id,
             .hero = *hero,
             .use = Util::MakeUserHeroUseState({.HeroID = id,
                                                .IsCheckHeroState = true,
                                                .CheckHostID = User::Instance().IsleObjID,
                                                .CheckFlagMask = EnumHeroUseStateFlag::HeroState_Wounded |
                                                                 EnumHeroUseStateFlag::HeroState_Imprisoned}),
             .choice = ChoiceOf(*hero),
             .isSelected = id == m_hero});
    }
    // Free heroes come first, then wounded ones, then the rest; within a group the higher level
    // leads, and the kind settles ties. Free heroes of levels 5 and 9, a wounded one of 12 and one
    // over the limit at 30 appear as 9, 5, 12, 30.
    std::ranges::sort(rows, {}, [](const ItemData& row) {
        const int order = row.choice == Choice::Free ? 0 : row.choice == Choice::Wounded ? 1 : 2;
        return std::tuple(order, -row.hero.level, row.hero.kind);
    });
    sheet_List->ShowItems<Block>(std::move(rows), &ItemData::id);
    ShowLevels();
}
void GUI_HeroLevelUpPopup::Block::OnUpdatedBlock(const ItemData& item) {
    heroSlot->Show(item.hero, {.use = item.use});
    (*heroSlot)->SetChecked(item.isSelected);
    // Only the level limit is dimmed here; wounds and imprisonment reach the slot through
    // item.use.
    if (item.choice == Choice::OverLevel) (*heroSlot)->SetDimmed(true);
}

// What the chosen hero would get

Ptr<const HeroObj> GUI_HeroLevelUpPopup::Hero() const {
    return m_hero.IsEmpty() ? nullptr : User::HeroContainer().GetData(m_hero);
}
// The level is tested first, so it outweighs the hero's state. With a highest level of 20, a
// wounded hero of level 20 is OverLevel, and a tap on him doesn't open the healing.
GUI_HeroLevelUpPopup::Choice GUI_HeroLevelUpPopup::ChoiceOf(const HeroObj& hero) const {
    return hero.Level >= m_item.highest                  ? Choice::OverLevel
           : hero.HeroState == EnumHeroState::Wounded    ? Choice::Wounded
           : hero.HeroState == EnumHeroState::Imprisoned ? Choice::Imprisoned
                                                         : Choice::Free;
}
Util::LevelsByItem GUI_HeroLevelUpPopup::Levels() const {
    const auto hero = Hero();
    // Relies on the order of Choice: Free and OverLevel pass, Wounded and Imprisoned don't.
    // OverLevel passes so that GetLevelsByItem still supplies the limit by which ShowLevels picks
    // its text.
    const bool isThere = hero && hero->GetQDTTABLE() && ChoiceOf(*hero) <= Choice::OverLevel;
    return isThere ? Util::GetLevelsByItem(*hero, m_item) : Util::LevelsByItem();
}
void GUI_HeroLevelUpPopup::ShowLevels() {
    // The first index is found.limit, so its values must match the order of these rows. The second
    // is 0 without levels and 1 with them: limit 1 with 3 levels gives DESC_03 with the number 3
    // filled in.
    static constexpr std::string_view kTexts[][2] = {
        {"COMMON_HERO_LEVEL_UP_DESC_01", "COMMON_HERO_LEVEL_UP_DESC_02"},   // without a limit: no levels, or all
        {"COMMON_HERO_LEVEL_UP_DESC_04", "COMMON_HERO_LEVEL_UP_DESC_03"},   // his grade is the limit: none, or some
        {"COMMON_HERO_LEVEL_UP_DESC_06", "COMMON_HERO_LEVEL_UP_DESC_05"}};  // no further levels: none, or some
    const auto hero = Hero();
    const Util::LevelsByItem found = Levels();
    const bool isCaught = hero && ChoiceOf(*hero) == Choice::Imprisoned;
    const std::string_view text = isCaught ? "COMMON_HERO_LEVEL_UP_DESC_07" : kTexts[found.limit][found.levels > 0];
    lbl_CanExecDesc->text = found.levels > 0 ? Util::TextFormat(text, found.levels) : Util::Text(text);
    SetUsable(btn_Use, found.levels > 0);

    // The requirements appear only when Levels names a grade; otherwise the sheet keeps its old
    // content, hidden with its parent.
    Show(goRequirements, !found.grade.IsEmpty());
    if (found.grade.IsEmpty()) return;
    Need need = NeedOf(found.grade, hero.get());
    need.leads = need.hasArrow = false;  // the hero's grade is raised in the camp, not here
    sheetRequirements.Show({need});
}

void GUI_HeroLevelUpPopup::OnClickHero(ItemData& item) {
    // A hero who is already chosen skips the healing, so that a second tap can still take back the
    // choice.
    if (item.choice == Choice::Wounded && item.id != m_hero) {
        // Ends an earlier wait, which could otherwise replace the choice later on.
        m_healing.stop();
        m_healing = run(Heal(item.id));
        return;
    }
    m_healing.stop();  // the player has chosen another one
    m_hero = item.id == m_hero ? ObjID() : item.id;
    ShowAll();
}
// Opens the healing popup, waits until it has closed, and chooses the hero only if he is well by
// then.
Routine GUI_HeroLevelUpPopup::Heal(ObjID hero) {
    // Lists the windows to return to, this popup first with its parameter, then the others without
    // one. It holds copies, so it doesn't depend on this popup's members: with A and B in
    // listClosePrefabID the order is this popup, A, B.
    const auto below = [own = MessageBox::WayBack{PrefabID(), Param(m_param)}, others = m_param.listClosePrefabID] {
        std::vector<MessageBox::WayBack> way = {own};
        for (const std::string& id : others) way.push_back({id, {}});
        return way;
    };
    co_await Closed(Open<GUI_HealPopup>({.hero = hero, .windowsBelow = below}));
    const auto isWounded = [hero] {
        const auto now = User::HeroContainer().GetData(hero);
        return now && now->HeroState == EnumHeroState::Wounded;
    };
    if (isWounded() && Util::HealingOf(hero)) co_return;  // the player has left the popup without healing him
    // The server first reports that the healing is over, and only then that the hero is well.
    co_await until([isWounded, end = frame().realTime + 5] { return !isWounded() || frame().realTime > end; });
    // The wait also ends at its deadline, so the state is checked once more; a hero who is still
    // wounded or gone is not chosen.
    if (isWounded() || !User::HeroContainer().GetData(hero)) co_return;
    m_hero = hero;
    ShowAll();
}
// Redraws each second because heroes change while the list is open. An imprisoned hero stays
// chosen, so that ShowLevels can explain why he gets nothing.
void GUI_HeroLevelUpPopup::Tick() {
    const auto hero = Hero();
    if (!hero || hero->HeroState == EnumHeroState::Wounded) m_hero = {};
    ShowAll();
}

void GUI_HeroLevelUpPopup::OnClickUse() {
    // Counted anew at the tap, since the hero may have changed after the last redraw.
    const std::int64_t levels = Levels().levels;
    if (levels < 1) return;
    if (Open<GUI_HeroLevelUpDetailPopup>({m_hero, m_param.ItemKind, levels})) Close();
}

static const Named<GUI_HeroLevelUpPopup> s_named;

}  // namespace game
