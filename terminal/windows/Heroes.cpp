#include <algorithm>
#include <cctype>
#include <optional>

#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/InventoryContainer.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/items/ListedContent.h"
#include "ui/sheets/UISheet.h"

namespace game {

const CampHero* ChosenHero(const GUI_HeroCampWindow2& window) {
    const auto heroes = window.sheetHeroList->GetAllItemDatas<CampHero>();
    const auto chosen = std::ranges::find_if(heroes, [](const CampHero* hero) { return hero->isSelected; });
    return chosen == heroes.end() ? nullptr : *chosen;
}
static bool IsHighest(const GUI_HeroCampWindow2& window, std::string_view level) {  // "Level 3 / 10"
    const CampHero* const shown = ChosenHero(window);
    const auto hero = shown ? User::HeroContainer().GetData(shown->id) : nullptr;
    return hero && level.ends_with(" " + std::to_string(COMMON_HERO_INFO::Instance().GetHeroMaxLevel(hero->Kind())));
}

// Who pays gems for a level may not know that he carries one.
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

// Behind his level stands how far he gets, which another colour marks as that of the grade that is looked at. And what
// a new grade has changed is shown by the skills' pictures.
static void TellRise(const GUI_HeroCampWindow2& window, SeenPart& part) {
    const std::string level = *Format(Said("Level {0}"), OneLine(window.details.panel->lblLevelVal->text));
    const auto told = std::ranges::find(part.texts, level);
    const bool isLimited = told != part.texts.end() && level.find('/') != level.npos;
    const auto& grades = *window.grades.panel;
    const bool looksAhead = grades.m_btnGradeUp->object().active() && grades.m_labelUpgradeComplete->text.empty();
    const std::string most = IsHighest(window, level) ? Said("(the highest level of all)")
                             : !looksAhead            ? Said("(the most so far)")
                                           : *Format(Said("(the most at grade {0})"), grades.browser.Step().Grade);
    if (isLimited) *told += " " + most;
    const auto experience = std::ranges::find(part.texts, "MAX");
    if (experience != part.texts.end()) {
        *experience = Said("(the highest level of all)");
        std::erase_if(part.things, [](const Thing& thing) { return thing.ownName == "btnLevelUp_Disable"; });
    }
    MarkGrade(grades.browser.Step().Grade, part);
    for (SeenRow& row : part.rows) {  // what an improvement takes, its own window tells
        if (grades.m_goSkillEnhanceTilte->active() && row.text == Said("For that you have / it takes:"))
            row.text = Said("For better skills you have:");
    }
    // The list waits until he has seen what the new grade brings.
    const CampHero* const shown = ChosenHero(window);
    const auto hero = shown ? User::HeroContainer().GetData(shown->id) : nullptr;
    const bool costsGems = std::ranges::count(part.things, "btnLevelUp_UseGem", &Thing::ownName) > 0;
    if (const std::string books = hero && costsGems ? LevelsInBag(*hero) : ""; !books.empty())
        part.texts.push_back(*Format(Said("In your bag, for a level without gems: {0}"), books));
    for (SeenRow& row : part.rows) {
        for (Thing& thing : row.things) {
            if (!hero || !thing.name.ends_with("| " + Said("chosen"))) continue;
            const std::string old = *Format(Said("grade {0}"), shown->shown.grade.Grade);
            const std::size_t at = thing.name.find(old);
            if (at != thing.name.npos) thing.name.replace(at, old.size(), *Format(Said("grade {0}"), hero->GradeLevel));
        }
    }
    for (Thing& thing : part.things) {
        for (int i = 0; i < HeroRise::kSkills; ++i) {
            const auto& skill = window.rise.panel->GradeUpSkills[static_cast<std::size_t>(i)];
            if (thing.object != &skill.button->object()) continue;
            const auto* const risen = window.rise.SkillAt(i);
            const auto look = risen ? Util::GetSkillViewData(risen->skill) : std::nullopt;
            std::string state = skill.goLock->active() ? Said("closed") : thing.name;
            if (state.starts_with("Lv.")) state = *Format(Said("Level {0}"), state.substr(3));
            if (look && risen->isExplore) state.insert(0, Said("for expeditions") + " | ");
            if (look) thing.name = *Format(Said("About {0}"), Util::Text(look->name)) + " | " + state;
        }
    }
}

// The price beside them is that of joining him, which is over.
static void TellJoined(const GUI_BarWindow& window, SeenPart& part) {
    const std::string_view toJoin = SaidWords("To join (you have / it takes):");
    if (!window.page->go_HireComp->active()) {  // a picture tells what he takes
        for (const auto& hero : COMMON_HERO_INFO::Instance().GetDEFAULT()) {
            if (Util::Text(hero.Name) != std::string(window.page->lbl_HeroName->text)) continue;
            for (std::string& text : part.texts) {
                if (text.starts_with(toJoin)) text.insert(toJoin.size(), " " + NameOfContent(PriceOfHero(hero.KIND)));
            }
        }
        return;
    }
    std::erase_if(part.texts, [&](const std::string& text) { return text.starts_with(toJoin); });
    part.texts.push_back(Said("You have this hero"));
}

// The player has seen what brought this hero here, if at all, among other things that he got.
static void TellPriceOf(const GUI_DirectOfficerWindow& window, SeenPart& part) {
    const auto isHere = [&](const HeroRow& row) {
        return Util::Text(row.Name) == std::string(window.lbl_heroName->text);
    };
    const auto heroes = COMMON_HERO_INFO::Instance().GetDEFAULT();
    const auto hero = std::ranges::find_if(heroes, isHere);
    const ObjID price = hero == heroes.end() ? ObjID() : PriceOfHero(hero->KIND);
    if (price.IsEmpty()) return;
    part.texts.push_back(*Format(Said("Won for: {0} {1}. You have {2} left."), NameOfContent(price), price.Value1(),
                                 User::InventoryContainer().GetItemCount(price.ContentID())));
}

// Its price follows the choice of heroes, and who touches it should have read the last one.
static void TellCost(const GUI_HealPopup& window, SeenPart& part) {
    const auto heal = std::ranges::find(part.things, &window.btn_Heal->object(), &Thing::object);
    if (heal == part.things.end()) return;
    const std::string amounts = OneLine(window.lbl_Cost->text);  // "3,000 / 99"
    heal->name += " " + *Format(Said("for {0} dollars"), amounts.substr(amounts.rfind(' ') + 1));
}

extern const std::vector<WindowTeller> kHeroesWindows = {
    Reads<GUI_HealPopup>(&TellCost), Reads<GUI_BarWindow>(&TellJoined), Reads<GUI_DirectOfficerWindow>(&TellPriceOf),
    Reads<GUI_HeroCampWindow2>(&TellRise)};

}  // namespace game
