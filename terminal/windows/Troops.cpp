#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/troops/DepartureMode.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "ui/troops/GUI_UnitMixPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"
#include "ui/troops/UnitsAtHome.h"
#include "world/battle/ExploreStage.h"

namespace game {

static bool HasMoreHeroesElsewhere(const ObjID& start) {
    const int heroes = GUI_BattleInfoPopup3::CountHeroes(start);
    return std::ranges::any_of(Field::FieldObjectContainer().MyIsles(), [&](const auto& isle) {
        return GUI_BattleInfoPopup3::CountHeroes(isle->MyObjID) > heroes;
    });
}

// The client counts troops as they are. What helps his in a fight decides it, too.
static void TellForecast(const GUI_SquadDepartureWindow& window, SeenPart& part) {
    std::vector<ObjID> squads, units;
    for (const auto* const place : window.object().getAll<GUI_SquadDepartureWindow::DeckBlock>()) {
        if (!place->LinkedWithItem() || !place->GetItemData()->hero) continue;
        const auto& led = place->GetItemData()->units.units;
        squads.push_back(place->GetItemData()->squad);
        units.insert(units.end(), led.begin(), led.end());
    }
    const auto* const march = std::get_if<FieldDeparture>(&window.Departure());
    if (std::holds_alternative<DistrictDeparture>(window.Departure()))
        part.texts.push_back(Said("Two full squads win this fight."));
    if (std::holds_alternative<ForgottenLabDeparture>(window.Departure())) return;
    const double help = HelpInFight(units);
    const std::string words(SaidWords("Battle power of these squads:"));
    const auto power = static_cast<double>(CUserBattlePower::CalcSquadsDepartureBattlePower(squads));
    for (std::string& text : part.texts) {
        if (text.starts_with(words)) text = words + " " + Util::WholeAmount(static_cast<std::int64_t>(power * help));
    }
    const ObjID target = march ? march->targetID : ObjID();
    const auto* const monster = target.Category() == EnumCategory::Monster
                                    ? COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(target.KIND()))
                                    : nullptr;
    const bool isOfPlayer =
        target.Category() == EnumCategory::IsleUser || target.Category() == EnumCategory::IsleOutpost;
    if (isOfPlayer && march->kind == EnumFieldTaskKind::Move && !squads.empty())
        part.texts.push_back(Said("You win unless scouts find more battle power there."));
    if (target.Category() == EnumCategory::IsleUser && march->kind == EnumFieldTaskKind::Move &&
        march->rally == EnumFieldTaskRally::Single)
        part.texts.push_back(Said("They may fire a missile at you, which costs some soldiers."));
    if (march && march->rally == EnumFieldTaskRally::RallyMember)  // into a city of his guild
        part.texts.push_back(Said("While they stand guard there, you can't lead a joint attack."));
    if (!monster) return;
    using namespace BuffContents;  // he may know its weak spots
    const BuffValue left = GetBuffValue({target.ContentID(), EffectID(EnumBuffCategory::MaxLife)});
    const auto inner = static_cast<double>(CUserBattlePower::CalcSquads_InnerBattlePower(squads));
    const auto inFight = static_cast<std::int64_t>(inner * help / left.Buff(1));
    const auto prediction = Predict(inFight, monster->BattleMapKind);
    std::erase(part.texts, OneLine(window.lbl_Predict->text));
    if (prediction.empty()) return;
    const bool isJoint = march->rally != EnumFieldTaskRally::Single;
    part.texts.push_back(OneLine(Util::Text(prediction)) + (isJoint ? Mark("without those who come along") : ""));
    const bool isLost = prediction.find("_UNDER") != prediction.npos;
    if (!isLost) return;
    const auto theirs = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(monster->BattleMapKind)->PredictionPoint;
    part.texts.push_back(*Format(Said("You have {0}% of the strength that a win takes"), inFight * 100 / theirs));
    if (!window.button.Current()) return;
    std::string warning = Said(isJoint ? "Without those who come along you lose this fight." : "You lose this fight.");
    if (HasMoreHeroesElsewhere(march->startID)) warning += " " + Said("More heroes wait at another start.");
    Warn(part, *window.button.Current(), warning);
}

// Only their help tells it, in one of its sentences.
static std::string StrengthOfCities() {
    const std::string help = OneLine(Util::Text("HELP_CITY_INFO_TEXT"));
    const std::size_t number = help.find_first_of("0123456789"), before = help.rfind(". ", number);
    const std::size_t begin = before == help.npos ? 0 : before + 2;
    return number == help.npos ? "" : help.substr(begin, help.find(". ", number) - begin);
}

// What a march costs has a picture behind its number. Who only fights gathers nothing.
static void TellPurse(const GUI_SquadDepartureWindow& window, SeenPart& part) {
    const std::string have = Said("You have:") + " ";
    const auto purse =
        std::ranges::find_if(part.texts, [&](const std::string& text) { return text.starts_with(have); });
    if (purse != part.texts.end() && purse + 1 != part.texts.end()) {
        // "8000/20000": he may have more of it than that, and needs less.
        const std::string amount = purse->substr(have.size(), purse->find('/') - have.size());
        *purse = have + *(purse + 1) + " " + amount;
        part.texts.erase(purse + 1);
    }
    const auto* const march = std::get_if<FieldDeparture>(&window.Departure());
    const bool isPeaceful =
        march && (march->kind == EnumFieldTaskKind::SquadReturn || march->kind == EnumFieldTaskKind::SquadSupport);
    if (isPeaceful || OneLine(window.lblAttackerTotalLaborPower->text) == "0")
        std::erase_if(part.texts, [](const std::string& text) {
            return text.starts_with(SaidWords("Room for what they gather:"));
        });
    if (march && march->rally == EnumFieldTaskRally::RallyMember) {  // others have called, or his guild holds it
        for (Thing& thing : part.things) {
            if (thing.name == OneLine(Util::Text("COMMON_HERO_STATE_RALLY_WAITING")))
                thing.name = Said("Send them there");
        }
    }
    if (march && march->kind == EnumFieldTaskKind::City && march->rally == EnumFieldTaskRally::RallyLeader) {
        const std::string attack = OneLine(Util::Text("COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK"));
        for (Thing& thing : part.things) {  // as against players
            if (thing.name.starts_with(attack))
                thing.name.replace(0, attack.size(), OneLine(Util::Text("COMMON_HERO_STATE_RALLY_WAITING")));
        }
        part.texts.push_back(StrengthOfCities());
    }
    if (march && march->kind == EnumFieldTaskKind::SquadReturn &&
        !User::SquadContainer().IsExistSquadInHostID(march->startID))
        part.texts.push_back(Said("None of your squads is at this outpost."));
    const auto* const rally = std::get_if<RallyDeparture>(&window.Departure());
    const ObjID target = march ? march->targetID : rally ? rally->targetID : ObjID();
    const bool isMonster = target.Category() == EnumCategory::Monster;  // whose reward doesn't depend on that
    if (!isMonster && target.Category() != EnumCategory::IsleUser) return;
    for (std::string& text : part.texts) {
        const std::string gathered(SaidWords("Room for what they gather:"));
        if (text.starts_with(gathered))
            text.replace(0, gathered.size(),
                         Said(isMonster ? "Room for plunder, besides the reward for a win:" : "Room for plunder:"));
    }
}

// The factory counts it by the second, these windows by the hit.
static void TellEachHit(SeenPart& part) {
    for (const char* const damage :
         {"BATTLE_STAT_INFORMATION_035", "BATTLE_STAT_INFORMATION_036", "BATTLE_STAT_INFORMATION_037"}) {
        const std::string name = *Format(Said("These troops: {0}"), Util::Text(damage));
        std::ranges::replace(part.texts, name, name + " " + Said("(of each hit)"));
    }
}

// Only full squads tell it.
static void TellLeadership(const GUI_UnitProductWindow& factory, SeenPart& part) {
    for (const auto* const row : factory.object().getAll<GUI_UnitProductWindow::UnitBlock>()) {
        if (!row->LinkedWithItem() || !row->IsSelected()) continue;
        const std::int64_t each = Util::GetCommandCostPerUnit(row->GetItemData()->unit.ContentID());
        part.texts.push_back(*Format(Said("Leadership for each: {0}"), each));
    }
}

// The most that he can pay for is chosen at first, which may be all that he has.
static void TellPrice(const GUI_UnitProductWindow& factory, SeenPart& part) {
    const auto order = std::ranges::find(part.things, &factory.btnProduct->object(), &Thing::object);
    std::string price;
    for (const Need* const need : factory.needs.sheet->GetAllItemDatas<Need>()) {
        if (need->isCost)
            Append(price, OneLine(Util::GetNameFrom(need->id)) + " " + Util::WholeAmount(need->needed), ", ");
    }
    if (order == part.things.end() || price.empty()) return;
    const std::string words = " " + *Format(Said("{0} of them, and pay: {1}"), factory.count.Count(), price);
    order->name.insert(std::min(order->name.find(" ("), order->name.size()), words);
}

// Why nobody can be trained further.
static void TellLock(const GUI_UnitMixPopup& training, SeenPart& part) {
    const ObjID next = training.After();
    const UnitStock stock = StockOf(next);
    if (!stock.isOpen) {
        part.texts.push_back(Util::TextFormat(HousingKey(next.Category(), "06"), stock.openLevel));
    } else if (training.lblSliderCount->text == "--") {
        part.texts.push_back(Said("Only those at home can go on, and all of them are in squads."));
    }
}

extern const std::vector<WindowTeller> kTroopsWindows = {
    Reads<GUI_SquadDepartureWindow>(&TellPurse),
    Reads<GUI_SquadDepartureWindow>(&TellForecast),
    Reads<GUI_UnitProductWindow>(&TellLeadership),
    Reads<GUI_UnitProductWindow>(&TellPrice),
    Reads<GUI_UnitMixPopup>(&TellLock),
    Reads<GUI_UnitReinforcePopup>([](const GUI_UnitReinforcePopup&, SeenPart& part) { TellEachHit(part); }),
    Reads<GUI_UnitReinforceResultPopup>(
        [](const GUI_UnitReinforceResultPopup&, SeenPart& part) { TellEachHit(part); })};

}  // namespace game
