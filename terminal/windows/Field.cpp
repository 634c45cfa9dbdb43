/*
 * Rewords drafts of the windows about the map, marches, cities and servers, mostly to name places,
 * states and owners that the game shows by position, lines or marks. The two tables at the end
 * pair a window or row type with its function, and where functions share a name, such as TellWay,
 * TellMarch and TellCity, that type picks the overload. Most of them work on the draft alone, with
 * facts from the game's model. AddServers also looks through the other displays, and leaves
 * touches behind that run later.
 */
#include <algorithm>

#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/rows/IQDT.h"
#include "data/shown/FieldObjectInfoForUI.h"
#include "data/shown/NameTag.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/FieldObjectUIData.h"
#include "model/player/Requirements.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/buttons/RadioObjects.h"
#include "ui/field/GUI_BattleInfoPopup3.h"
#include "ui/field/GUI_BookmarkPopup.h"
#include "ui/field/GUI_CityForcePostWindow.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_CityListWindow.h"
#include "ui/field/GUI_CityRequestWindow.h"
#include "ui/field/GUI_CityWindow.h"
#include "ui/field/GUI_GuildMoveUserIslePopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/field/GUI_OutpostBuildPopup.h"
#include "ui/field/GUI_SearchPopup.h"
#include "ui/field/GUI_SectorOpen.h"
#include "ui/field/GUI_ServerList.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/field/GUI_UserFieldBattleWindow.h"
#include "ui/field/MarchSide.h"
#include "ui/guild/GUI_GuildMemberBattleWindow.h"
#include "ui/hud/GUI_HUDServerInfo_1.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/camera/GameCameraController.h"

namespace game {

// The little map shows the player's base, his outposts and the target only as pictures. All rows of the window are
// rewards.
static void NameStarts(const GUI_BattleInfoPopup3& window, PartDraft& part) {
    const ObjID target = window.Target();
    const std::string name = target.IsEmpty() ? Said("Free ground") : NameOnField(target);
    // Level 0 stands for none and is left out of the sentence. Free ground has no field object to
    // ask, so it gets 0 without the lookup.
    const int level =
        target.IsEmpty()
            ? 0
            : Util::MakeFieldObjectUIData_FieldObject(target, Util::FieldObjectInfoForUI::UIType::UI_00).Level;
    if (target.IsEmpty()) part.Tell(Said("They build an outpost, and stay there until you call them home."));
    part.TellFirst(*Format(Said("They go to: {0}"), name) +
                   (level > 0 ? ", " + Said("level") + " " + std::to_string(level) : ""));
    for (RowDraft& row : part.rows) {
        for (Thing& thing : row.things) thing.name += " " + Said("(for a win)");
    }
    // The attack button goes first, because the places to start from may lie on either side of it.
    std::ranges::stable_partition(part.things,
                                  [&](const Thing& thing) { return thing.object == &window.btnGoAttack->object(); });
    // This has to come after the partition, which moves the things about: a pointer taken from Of
    // before it could end up at another button. Slots and starts share an index, and the bound
    // covers both, so with 2 starts only slots 0 and 1 are read.
    for (std::size_t i = 0; i < std::min<std::size_t>(window.Starts().size(), GUI_BattleInfoPopup3::kStarts); ++i) {
        const auto& slot = window.listStartPosUI[i];
        Thing* const start = part.Of(*slot.btn);
        if (!start) continue;
        const std::string place =
            slot.goIsleUserRoot->active() ? Within("Your base") : OneLine(window.Starts()[i].name);
        // The whole name is replaced, so a chosen start needs its mark put on here. The player's
        // base, 12 km away with 3 heroes, reads "Start from Your base: 12 km away, heroes there:
        // 3".
        start->name = *Format(Said("Start from {0}: {1} km away, heroes there: {2}"), place,
                              window.Starts()[i].distance, window.Starts()[i].heroes) +
                      (start->isChosen ? Mark("chosen") : "");
    }
}

// On the globe each server has a plate, which turns to the front when it is touched.
static void AddServers(const GUI_ServerList&, PartDraft& part) {
    // The plates are displays of their own, not parts of the server list, so they are looked for
    // among all displays.
    for (GUIDisplayBase* const window : GUIScene::Instance()->Displays()) {
        const auto* const plate = dynamic_cast<const GUI_HUDServerInfo_1*>(window);
        if (!plate || !plate->IsOpened()) continue;
        for (const auto* server : {&plate->m_WarServer, &plate->m_NormalServer}) {
            // The touch keeps its own copy of this reference, because it runs long after the loop.
            // It tests the copy first, and returns false if the button is gone by then.
            const Ref<Button> button = (*server)->m_btnServer;
            if (!server->object().active()) continue;
            part.things.push_back({OneLine((*server)->m_lblName->text), "Server",
                                   [button] {
                                       if (button) button->click();
                                       return bool(button);
                                   },
                                   &button->object()});
        }
    }
}
static void TellGarrison(const GUI_CityForcePostWindow& city, PartDraft& part) {
    // Only an empty list needs words. With nobody there, the button that calls the troops home has
    // nothing to do.
    if (city.sheet_SquadSummary->ItemCount() > 0) return;
    part.Tell(Said("No troops stay there at present."));
    part.Hide(*city.btn_ComebackHome);
}

// While cities are chosen, hides the buttons that would lead away from the choice.
static void KeepChoice(const GUI_CityRequestWindow&, PartDraft& part) {
    // Before the first choice there is nothing to lose by leaving, so the buttons stay.
    if (std::ranges::none_of(part.rows, &RowDraft::isChosen)) return;
    for (RowDraft& row : part.rows)
        std::erase_if(row.things, [](const Thing& thing) { return thing.object->name == "btn_Coord"; });
}

// Tells which kind of bookmark is chosen: only the looks of the buttons show it.
static void TellChoice(const GUI_BookmarkPopup& places, PartDraft& part) {
    const auto mark = [&part](const RadioObjects& radio, const auto& buttons) {
        // The place of a button in the array is also its number in the radio group. Buttons that
        // the draft doesn't hold are passed over.
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            Thing* const kind = part.Of(*buttons[i]);
            if (kind && radio.IsOn(static_cast<int>(i))) MarkChosen(*kind);
        }
    };
    mark(*places.radio_register, places.btn_arrayRegisterType);
    mark(*places.radio_iconGuild, places.btn_arrayIconGuildType);
    // Opened without a touch on the map, the window is about the cell in the middle of the view. For a large object,
    // that may be another cell than the one that the map names.
    const Vec3 middle = GameCameraController::CamGroundPosition();
    // The casts cut off fractions, so 512.9 becomes 512. The search below needs an exact match, so
    // the position is written by the game's own function and put on one line first. If no text
    // matches, nothing is added.
    const std::string looksAt = Util::GetTextPosition(static_cast<int>(middle.x), static_cast<int>(middle.z));
    const auto place = std::ranges::find(part.texts, OneLine(looksAt), &Draft::Text::words);
    if (place != part.texts.end()) place->words.insert(0, Said("The middle of what you see:") + " ");
}

// On the little map, only a line leads from a tower to its city, which may belong to the player's guild.
static void TellCityOf(const GUI_CityInfomationWindow& tower, PartDraft& part) {
    const auto city = Util::FindCity(tower.CityOrTower());
    // A window about the city itself finds that same city, and needs no line about it. Only a
    // tower has an id that differs from its city's.
    if (!city || city->MyObjID == tower.CityOrTower()) return;
    const std::string name = NameOnField(city->MyObjID);
    part.Tell(city->GuildNick.empty() ? *Format(Said("Its city: {0}"), name)
                                      : *Format(Said("Its city: {0}, held by [{1}]"), name, OneLine(city->GuildNick)));
}
static void TellOutpost(const GUI_OutpostBuildPopup&, PartDraft& part) {
    part.Tell(Said("Squads can start from there, too, and stay there until you call them home."));
}
static void TellDistrict(const GUI_SectorOpen& land, PartDraft& part) {  // without the list of all districts
    part.title = OneLine(land.m_lbl_Title->text);
    part.TellOnly(OneLine(land.m_lbl_Dec->text));
}
static void HideMarks(const GUI_CityListWindow&, PartDraft& part) {  // the rows lead to the same cities
    std::erase_if(part.things, [](const Thing& mark) { return mark.ownName.find("btnCitys") != std::string::npos; });
}
static void TellWay(const FieldCell& target, PartDraft& part) {
    part.Tell(*Format(Said("It goes to {0}"), TellPlace(target)));
}
static void TellWay(const GUI_MoveUserIslePopup& move, PartDraft& part) {
    if (!move.IsReturn()) TellWay(move.Target(), part);
}
static void TellWay(const GUI_GuildMoveUserIslePopup& move, PartDraft& part) {
    TellWay(move.Target(), part);
}

// Rows

static void HideUnknownPower(const MarchSide& side, RowDraft& row) {  // that of a monster is unknown
    // Compares the shown text, so only a bare "0" counts. Both kinds of march rows call this for
    // each of their two sides.
    if (side.lbl_BattlePower->text == "0") row.Hide(*side.lbl_BattlePower);
}
static void TellMarch(const GUI_UserFieldBattleWindow::Block& march, RowDraft& row) {
    HideUnknownPower(*march.ally, row);
    HideUnknownPower(*march.enemy, row);
    // One of the two labels is about to go, so both must be in the draft. If one is missing, the
    // other has to stay.
    if (!row.Of(*march.lbl_Title) || !row.Of(*march.lbl_TimedTask)) return;                  // mostly they say the same
    const bool isLate = OneLine(march.lbl_TimedTask->text).find(" -") != std::string::npos;  // its clock has run out
    // A clock such as "Arrives in -00:05" has a space before its minus, so it is dropped and the
    // title stays. Otherwise the running clock tells more, and the title goes.
    row.Hide(isLate ? *march.lbl_TimedTask : *march.lbl_Title);
}
static void TellMarch(const GUI_GuildMemberBattleWindow::Block& march, RowDraft& row) {
    HideUnknownPower(*march.ally, row);
    HideUnknownPower(*march.enemy, row);
}
static void TellBenefit(const GUI_CityInfomationWindow::BenefitBlock& benefit, RowDraft& row) {
    for (const Label* const take : benefit.btn_Receive->object().getAll<Label>()) {
        if (!row.Of(*take)) continue;
        row.Hide(*take);  // the reward is taken, so this button does nothing
        // The label must be hidden before this, or the mark could land on it instead of on the
        // text that remains. Calling back() on an empty list is undefined, hence the test.
        if (!row.texts.empty()) row.texts.back().words += Mark("taken");
    }
    if (benefit.GetItemData()->kind == GUI_CityInfomationWindow::Benefit::Daily) row.BeginWith(Said("Each day") + ": ");
}
static void TellTower(const GUI_CityInfomationWindow::TowerSkillBlock& skill, RowDraft& row) {
    if (skill.GetItemData()->isUsed && !row.texts.empty()) row.texts.back().words += Mark("chosen");
}
static void NameDailyReward(const ObjID& city, const Label& told, RowDraft& row) {  // the game only describes it
    std::string* const text = row.Of(told);
    // Changes the text in place, one reward after another, so each search also sees the names put
    // in before it.
    for (const ObjID& reward : Util::CityRowOf(city)->GetDailyReward()) {
        const auto known = Util::GetItemNameAndDesc(reward);
        const std::string description = known ? OneLine(known->szDesc) : "";
        // An empty description would be found at place 0 and put the name in front of the text, so
        // it is ruled out. A match thus needs a known item, and its title can be read below. With
        // the title "Wood" and the amount 500, the description gives way to "Wood 500".
        const std::size_t at = text && !description.empty() ? text->find(description) : std::string::npos;
        if (at != std::string::npos)
            text->replace(at, description.size(), *Format("{0} {1}", known->szTitle, reward.Value1()));
    }
}
static void TellCity(const GUI_CityListWindow::Block& block, RowDraft& row) {
    NameDailyReward(block.GetItemData()->city, *block.lbl_CityInfo, row);
}
static void TellCity(const GUI_CityRequestWindow::Block& block, RowDraft& row) {
    const ObjID& city = block.GetItemData()->city;
    NameDailyReward(city, *block.lbl_CityInfo, row);
    if (block.go_Completed->active()) row.Tell(Said("reserved"));
    // Looks the city up among those that the guild holds. The row may carry this note and
    // "reserved" together.
    if (std::ranges::count(Util::GetGuildCitys(User::Instance().GuildID), city) > 0)
        row.Tell(Said("your guild holds it, and defends it"));
}
static void TellCity(const GUI_CityWindow::Block& city, RowDraft& row) {
    for (Thing& thing : row.things) {
        // canReceive is about the whole city, so the test of the slot keeps the mark off the row's
        // other things.
        if (city.GetItemData()->canReceive && IsWithin(*thing.object, city.itemSlot_DailyReward.object()))
            thing.name += Mark("to take");
    }
}
static void TellCondition(const GUI_ServerRequirementsInfoPopup::Block& condition, RowDraft& row) {
    row.BeginWith(WhetherDone(condition.GetItemData()->isMet));
}
static void TellTarget(const GUI_SearchPopup::TargetBlock& target, RowDraft& row) {
    const ObjID& id = target.GetItemData()->id;
    if (Util::CheckVerifyMonsterRequirements(id).existMonsterLack) row.Tell(Said("beat weaker ones first"));
    if (IsHunted(id)) row.Tell(Said("for your mission"));
}
static void TellStart(const GUI_SearchPopup::StartBlock& start, RowDraft& row) {
    // Sets the flag both ways: a start with an id can be touched, and one without is only read
    // out.
    row.onlyTells = start.GetItemData()->id.IsEmpty();  // an outpost that the player doesn't have
}

// A const at namespace scope is visible only in its own file by default, so extern is needed for
// others to use these tables.
extern const std::vector<WindowTeller> kFieldWindows = {
    Reads<GUI_BattleInfoPopup3>(&NameStarts),   Reads<GUI_CityInfomationWindow>(&TellCityOf),
    Reads<GUI_BookmarkPopup>(&TellChoice),      Reads<GUI_CityForcePostWindow>(&TellGarrison),
    Reads<GUI_ServerList>(&AddServers),         Reads<GUI_CityRequestWindow>(&KeepChoice),
    Reads<GUI_OutpostBuildPopup>(&TellOutpost), Reads<GUI_SectorOpen>(&TellDistrict),
    Reads<GUI_CityListWindow>(&HideMarks),      Reads<GUI_MoveUserIslePopup>(&TellWay),
    Reads<GUI_GuildMoveUserIslePopup>(&TellWay)};
extern const std::vector<RowTeller> kFieldRows = {Reads<GUI_UserFieldBattleWindow::Block>(&TellMarch),
                                                  Reads<GUI_GuildMemberBattleWindow::Block>(&TellMarch),
                                                  Reads<GUI_CityInfomationWindow::BenefitBlock>(&TellBenefit),
                                                  Reads<GUI_CityInfomationWindow::TowerSkillBlock>(&TellTower),
                                                  Reads<GUI_CityListWindow::Block>(&TellCity),
                                                  Reads<GUI_CityRequestWindow::Block>(&TellCity),
                                                  Reads<GUI_CityWindow::Block>(&TellCity),
                                                  Reads<GUI_ServerRequirementsInfoPopup::Block>(&TellCondition),
                                                  Reads<GUI_SearchPopup::TargetBlock>(&TellTarget),
                                                  Reads<GUI_SearchPopup::StartBlock>(&TellStart)};

}  // namespace game
