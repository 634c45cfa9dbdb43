#include <algorithm>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/InventoryContainer.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/heroes/GUI_DirectingGachaWindow.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/heroes/GUI_HeroLevelUpPopup.h"
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"
#include "ui/heroes/GUI_SkillEnhancePopup.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/heroes/HeroCoreView.h"
#include "ui/heroes/HeroRise.h"
#include "ui/items/ListedContent.h"
#include "ui/system/GUIScene.h"

namespace game {

// The hero camp

static const CampHero* ChosenHero(const GUI_HeroCampWindow2& window) {  // null: none
    const auto heroes = window.sheetHeroList->GetAllItemDatas<CampHero>();
    const auto chosen = std::ranges::find_if(heroes, [](const CampHero* hero) { return hero->isSelected; });
    return chosen == heroes.end() ? nullptr : *chosen;
}
static auto DataOf(const CampHero* shown) {
    return shown ? User::HeroContainer().GetData(shown->id) : nullptr;
}

// Behind a hero's level stands the highest that he can reach. Only its colour tells whether that is for the grade that
// the player looks at.
static void TellLevel(const GUI_HeroCampWindow2& window, PartDraft& part) {
    const auto hero = DataOf(ChosenHero(window));
    const auto& grades = *window.grades.panel;
    const bool looksAhead = grades.m_btnGradeUp->object().active() && grades.m_labelUpgradeComplete->text.empty();
    std::string* const level = part.Of(*window.details.panel->lblLevelVal);  // "Level 3 / 10"
    if (level && level->find('/') != level->npos) {
        const bool isHighest =
            hero && level->ends_with(" " + std::to_string(COMMON_HERO_INFO::Instance().GetHeroMaxLevel(hero->Kind())));
        *level += " " + (isHighest     ? Said("(the highest level of all)")
                         : !looksAhead ? Said("(the most so far)")
                                       : *Format(Said("(the most at grade {0})"), grades.browser.Step().Grade));
    }
    const auto experience = std::ranges::find(part.texts, "MAX", &Draft::Text::words);
    if (experience == part.texts.end()) return;
    experience->words = Said("(the highest level of all)");
    std::erase_if(part.things, [](const Thing& thing) { return thing.ownName == "btnLevelUp_Disable"; });
}

// A player who pays gems for a level may not know that he has an item for it in his bag.
static std::string LevelsInBag(const HeroObj& hero) {
    std::string books;
    for (const auto& [id, held] : User::InventoryContainer().Repository()) {
        const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        if (!item || Util::LevelsOf(*item).highest <= hero.Level) continue;
        const std::int64_t count = User::InventoryContainer().GetItemCount(id.ContentID());
        Append(books, Util::Text(item->Name) + " " + std::to_string(count), ", ");
    }
    return books;
}
static void TellBooks(const GUI_HeroCampWindow2& window, PartDraft& part) {
    const auto hero = DataOf(ChosenHero(window));
    const bool costsGems = std::ranges::count(part.things, "btnLevelUp_UseGem", &Thing::ownName) > 0;
    const std::string books = hero && costsGems ? LevelsInBag(*hero) : "";
    if (!books.empty()) part.Tell(*Format(Said("In your bag, for a level without gems: {0}"), books));
}

// The list of heroes shows the new grade only after the player has seen what it brings, so this corrects the list.
static void TellGrade(const GUI_HeroCampWindow2& window, PartDraft& part) {
    MarkGrade(window.grades.panel->browser.Step().Grade, part);
    const CampHero* const shown = ChosenHero(window);
    const auto hero = DataOf(shown);
    for (RowDraft& row : part.rows) {
        if (!hero || !row.isChosen || row.things.empty()) continue;
        std::string& name = row.things.front().name;
        const std::string old = *Format(Said("grade {0}"), shown->shown.grade.Grade);
        const std::size_t at = name.find(old);
        if (at != name.npos) name.replace(at, old.size(), *Format(Said("grade {0}"), hero->GradeLevel));
    }
    // The price of an improvement stands in a window of its own. This list only shows what the player has.
    std::string* const prices = part.HeadingOf(*window.grades.panel->needs.sheet);
    if (prices && window.grades.panel->m_goSkillEnhanceTilte->active()) *prices = Said("For better skills you have:");
}

// After a new grade, only pictures show what has changed about the skills.
static void NameRisenSkills(const GUI_HeroCampWindow2& window, PartDraft& part) {
    for (int i = 0; i < HeroRise::kSkills; ++i) {
        const auto& skill = window.rise.panel->GradeUpSkills[static_cast<std::size_t>(i)];
        Thing* const thing = part.Of(*skill.button);
        const auto* const risen = window.rise.SkillAt(i);
        const auto look = risen ? Util::GetSkillViewData(risen->skill) : std::nullopt;
        if (!thing || !look) continue;
        std::string state = skill.goLock->active() ? Said("closed") : thing->name;
        if (state.starts_with("Lv.")) state = *Format(Said("Level {0}"), state.substr(3));
        if (risen->isExplore) state.insert(0, Said("for expeditions") + " | ");
        thing->name = *Format(Said("About {0}"), Util::Text(look->name)) + " | " + state;
    }
}

// When the player first sees a hero's cores, they unlock one after the other, and then their levels count up.
static bool IsShowingCores(const GUI_HeroCampWindow2& window) {
    const HeroCoreView& cores = window.coreView;
    const CampHero* const chosen = ChosenHero(window);
    const auto hero = chosen ? User::HeroContainer().GetData(chosen->id) : nullptr;
    for (std::size_t i = 0; hero && cores.goThirdCore->active() && i < HeroCoreView::kCores; ++i) {
        const HeroCoreView::Core& core = cores.listThirdCoreValues[i];
        if (!Util::IsCoreOpen(*hero, HeroCoreView::TypeOf(i))) continue;
        const int level = Util::ProgressOf(*hero, HeroCoreView::TypeOf(i)).level;
        if (core.sprLock->active() || core.lblCore->text != std::to_string(level)) return true;
    }
    return false;
}
static void TellMoves(const GUI_HeroCampWindow2& window, PartDraft& part) {
    part.isTyping = window.rise.IsGrowing() || window.equipment.IsTelling() || IsShowingCores(window);
    const auto isGain = [](const Draft::Text& text) {  // it disappears by itself
        return !text.from.empty() && text.from.front()->name.starts_with("lblStats");
    };
    for (const Draft::Text& text : part.texts) {
        if (isGain(text)) part.news.push_back(text.words);
    }
    std::erase_if(part.texts, isGain);
}
static void TellCamp(const GUI_HeroCampWindow2& window, PartDraft& part) {
    TellLevel(window, part);
    TellBooks(window, part);
    TellGrade(window, part);
    NameRisenSkills(window, part);
    TellMoves(window, part);
    // How many levels a piece of the hero's equipment shall gain.
    AddSlider(window, GUIScene::Instance()->GetDisplay<GUI_HeroCampWindow2>()->equipment.panel->levels, part);
}

// The bar

static ObjID ItemAmong(List<ObjID> prices) {  // the last item; empty: the price has none
    ObjID item;
    for (const ObjID& price : prices) {
        if (price.Category() == EnumCategory::Item) item = price;
    }
    return item;
}
// The item that a hero takes to join the player. Empty: he takes shards, or nothing.
static ObjID PriceOfHero(std::int64_t kind) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetTABLE(kind, 1);
    return row ? ItemAmong(row->Consumptions) : ObjID();
}
// The window still shows the price for joining when the player has the hero.
static void TellPrice(const GUI_BarWindow& window, PartDraft& part) {
    if (window.page->go_HireComp->active()) {
        part.Hide(*window.page->lbl_require);
        return part.Tell(Said("You have this hero"));
    }
    std::string* const price = part.Of(*window.page->lbl_require);
    const std::string_view toJoin = SaidWords("To join (you have / it takes):");
    for (const auto& hero : COMMON_HERO_INFO::Instance().GetDEFAULT()) {  // only a picture shows what he takes
        if (price && Util::Text(hero.Name) == std::string(window.page->lbl_HeroName->text))
            price->insert(toJoin.size(), " " + NameOfContent(PriceOfHero(hero.KIND)));
    }
}
static void TellShownGrade(const GUI_BarWindow& window, PartDraft& part) {
    const auto isLit = [](const Sprite* star) {
        return star->isVisible() && star->object().name.starts_with("m_listTierActive");
    };
    MarkGrade(std::ranges::count_if(window.object().getAll<Sprite>(), isLit), part);
}

// The player may have seen the item that he pays for heroes in the bar only among other rewards. This hero may be a
// reward, too, which has cost nothing.
static void TellPriceOf(const GUI_DirectOfficerWindow& window, PartDraft& part) {
    const auto isHere = [&](const HeroRow& row) {
        return Util::Text(row.Name) == std::string(window.lbl_heroName->text);
    };
    const auto heroes = COMMON_HERO_INFO::Instance().GetDEFAULT();
    const auto hero = std::ranges::find_if(heroes, isHere);
    const ObjID price = hero == heroes.end() ? ObjID() : PriceOfHero(hero->KIND);
    if (price.IsEmpty()) return;
    part.Tell(*Format(Said("Price in the bar: {0} {1}. You have {2}."), NameOfContent(price), price.Value1(),
                      User::InventoryContainer().GetItemCount(price.ContentID())));
}
// The price follows the choice of heroes. It goes into the button's name, so that nobody pays more than he has read.
static void TellCost(const GUI_HealPopup& window, PartDraft& part) {
    const std::string amounts = OneLine(window.lbl_Cost->shownText());  // "3,000 / 99"
    if (Thing* const heal = part.Of(*window.btn_Heal))
        heal->name += " " + *Format(Said("for {0} dollars"), amounts.substr(amounts.rfind(' ') + 1));
}
static void TellDone(const GUI_SkillEnhanceDetailPopup& step, PartDraft& part) {
    if (step.btn_Enhance->isEnabled() || !step.btn_Cancel->isEnabled()) return;  // the server hasn't answered yet
    part.Tell(Said("It is done."));
    part.Hide(*step.btn_Cancel);
}
static void TellDraws(const GUI_GachaResultWindow& drawn, PartDraft& part) {  // the rewards come one after the other
    part.isTyping = !drawn.btn_OK->object().active();
}
static void TellScene(const GUI_DirectingGachaWindow& draws, PartDraft& part) {
    part.isPlaying = draws.IsFolded();
}

// Rows

// The item that the hero's next grade takes, which needn't be shards. Empty: he has the highest grade.
static ObjID PriceOfGrade(const BarHero& hero) {
    const Util::HeroStep next = Util::GetHeroGrade(hero.kind, hero.step);
    const auto* const row =
        next == hero.step ? nullptr : COMMON_HERO_INFO::Instance().GetGRADE(hero.kind, next.Grade, next.Piece);
    return row ? ItemAmong(row->Consumptions) : ObjID();
}
static void TellGuest(const GUI_BarMainWindow::Block& guest, RowDraft& row) {
    const BarHero& hero = *guest.GetItemData();
    row.TellOnly(OneLine(guest.lbl_HeroName->text));
    row.Tell(*Format(Said("leads {0}"), Within(PlainWords(guest.spr_Boarding->spriteName))));
    if (hero.isOwned) row.Tell(*Format(Said("yours, grade {0}"), hero.step.Grade));
    const ObjID taken = hero.isOwned ? PriceOfGrade(hero) : hero.piece.IsEmpty() ? PriceOfHero(hero.kind) : hero.piece;
    const std::string price =
        Said(hero.isOwned ? "the next grade takes (you have / it takes):" : "joins you for (you have / it takes):");
    if (!taken.IsEmpty())
        row.Tell(*Format("{0} {1} {2}/{3}", price, NameOfContent(taken),
                         User::InventoryContainer().GetItemCount(taken.ContentID()), taken.Value1()));
    if (COMMON_HERO_INFO::Instance().GetHeroPieceKindByHeroKind(hero.kind) <= 0)
        row.Hide(*guest.btn_GoGachaWindow);  // no draw brings shards of this hero
}
static void TellSkill(const GradeSkillSheet::Block& block, RowDraft& row) {
    const auto& skill = *block.GetItemData();
    row.TellOnly(OneLine(block.lblLevelName->text));
    if (skill.isExplore) row.Tell(Said("for expeditions"));  // another skill has the same name
    if (skill.showsLevel) row.Tell(Said("Level") + " " + std::to_string(skill.skill.Value1()));
    if (skill.enhance > 0) row.Tell(*Format(Said("improved: {0}"), skill.enhance));
    if (skill.isLocked) row.Tell(*Format(Said("opens with grade {0}"), skill.newAddedGrade));
    row.isNew = false;  // here the mark means that the grade adds it
}
static void NameSkill(const GUI_SkillEnhancePopup::SkillBlock& block, RowDraft& row) {
    const auto look = Util::GetSkillViewData(block.GetItemData()->SkillID);
    if (look) row.TellFirst(Util::Text(look->name));
}
static void TellPupil(const GUI_HeroLevelUpPopup::Block& pupil, RowDraft& row) {
    row.isChosen |= pupil.GetItemData()->isSelected;
}

extern const std::vector<WindowTeller> kHeroesWindows = {
    Reads<GUI_HealPopup>(&TellCost),          Reads<GUI_BarWindow>(&TellPrice),
    Reads<GUI_BarWindow>(&TellShownGrade),    Reads<GUI_DirectOfficerWindow>(&TellPriceOf),
    Reads<GUI_HeroCampWindow2>(&TellCamp),    Reads<GUI_SkillEnhanceDetailPopup>(&TellDone),
    Reads<GUI_GachaResultWindow>(&TellDraws), Reads<GUI_DirectingGachaWindow>(&TellScene)};
extern const std::vector<RowTeller> kHeroesRows = {
    Reads<GUI_BarMainWindow::Block>(&TellGuest), Reads<GradeSkillSheet::Block>(&TellSkill),
    Reads<GUI_SkillEnhancePopup::SkillBlock>(&NameSkill), Reads<GUI_HeroLevelUpPopup::Block>(&TellPupil)};

}  // namespace game
