/*
 * Builds two armies of squads, stores the edits and sends both to the server for a test battle.
 * Load copies the saved data into the members, the Show methods draw from those and from
 * LocalData, and the handlers change the members before Save writes them back. Save also reads the
 * monster field, so that field must be filled before anything saves. A unit row does not touch the
 * army itself: it corrects its own id and notifies the popup, which writes it into the squad.
 */
#include "ui/debug/GUI_DebugBattlePopup.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/math/Random.h"
#include "core/text/Format.h"
#include "core/text/JsonRecord.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/loading/QdtManager.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "requests/Battles.h"
#include "ui/debug/DebugTools.h"
#include "ui/debug/GUI_DebugBattleBuffPopup.h"
#include "ui/debug/GUI_DebugPopup.h"
#include "ui/debug/SubmitWhenLeft.h"
#include "ui/system/GUIScene.h"

namespace game {

// The position of a name is its MonsterType value. OnMonsterType stores that position and
// ShowMonster looks the name up by it, so both lists must keep the same order.
static constexpr std::string_view kMonsterTypes[] = {"Map Setting", "Monster", "District", "Forgotten"};
// Number of unit rows drawn for a squad, whether filled or not. The empty ones are where new units
// are typed in.
static constexpr std::size_t kOrders = 21;

// Saved data

namespace {
// The three numbers from which an ObjID can be built again. Stored reads them and Restored passes
// them to the constructor in the same order.
struct StoredUnit {
    std::uint64_t ContentID = 0, DatabaseID = 0, Third = 0;
    JSON_RECORD(ContentID, DatabaseID, Third)
};
using StoredTroop = std::vector<std::vector<StoredUnit>>;
struct StoredTemplate {
    std::string Name;
    StoredTroop Troops;
    JSON_RECORD(Name, Troops)
};
}  // namespace

static StoredTroop Stored(const GUI_DebugBattlePopup::Troop& troop) {
    StoredTroop stored;
    for (const auto& squad : troop) {
        auto& units = stored.emplace_back();
        for (const ObjID& unit : squad) units.push_back({unit.ContentID(), unit.DatabaseID(), unit.ReservedID()});
    }
    return stored;
}
static GUI_DebugBattlePopup::Troop Restored(const StoredTroop& stored) {
    GUI_DebugBattlePopup::Troop troop;
    for (const auto& units : stored) {
        auto& squad = troop.emplace_back();
        for (const StoredUnit& unit : units) squad.emplace_back(unit.ContentID, unit.DatabaseID, unit.Third);
    }
    return troop;
}

void GUI_DebugBattlePopup::Load() {
    using Local = LocalData;
    m_troops = {Restored(Util::JsonToObjectList<std::vector<StoredUnit>>(Local::BattleDebugAllySquads.Value())),
                Restored(Util::JsonToObjectList<std::vector<StoredUnit>>(Local::BattleDebugEnemySquads.Value()))};
    // Saved data may hold fewer squads, or none on first use. The fixed size is what makes
    // Edited()[m_squad] valid for each row of the squad sheet.
    for (Troop& troop : m_troops) troop.resize(MAX_TROOP_COUNT);
    m_statScales = {Util::JsonToObjectList<float>(Local::BattleDebugAllyStats.Value()),
                    Util::JsonToObjectList<float>(Local::BattleDebugEnemyStats.Value())};
    // Refilling the list invalidates pointers that Selected() gave out earlier. m_template is an
    // index and is left as it is.
    m_templates.clear();
    for (auto& stored : Util::JsonToObjectList<StoredTemplate>(Local::BattleDebugTemplateSquads.Value())) {
        m_templates.push_back({std::move(stored.Name), Restored(stored.Troops)});
    }
}
void GUI_DebugBattlePopup::Save() {
    LocalData::BattleDebugAllySquads = Util::ObjectToJson(Stored(m_troops[0]));
    LocalData::BattleDebugEnemySquads = Util::ObjectToJson(Stored(m_troops[1]));
    LocalData::BattleDebugAllyStats = Util::ObjectToJson(m_statScales[0]);
    LocalData::BattleDebugEnemyStats = Util::ObjectToJson(m_statScales[1]);
    std::vector<StoredTemplate> templates;
    for (const Template& each : m_templates) templates.push_back({each.Name, Stored(each.Troops)});
    LocalData::BattleDebugTemplateSquads = Util::ObjectToJson(templates);

    const std::string text = inputMonsterKind->value;  // "kind, level"
    const auto parts = Split(text, ',');
    const auto number = [&](std::size_t part) {
        // A part that is absent or not a number counts as 0, so an empty field gives kind 0 and
        // level 0.
        return part < parts.size() ? ParseNumber<int>(Trim(parts[part])).value_or(0) : 0;
    };
    const int kind = number(0), level = number(1);
    LocalData::BattleDebugMonsterKind = kind;
    // A kind without a level uses the kind as its level: "5" is stored as 5 and 5, "5, 3" as 5 and
    // 3. With a kind below 1 the level stays as read.
    LocalData::BattleDebugMonsterLevel = kind >= 1 && level == 0 ? kind : level;
}

// The window

void GUI_DebugBattlePopup::OnBuilt() {
    using Me = GUI_DebugBattlePopup;
    for (const std::string_view type : kMonsterTypes) popupMonsterType->items.emplace_back(type);
    sides.Bind(this, &Me::OnSide);
    sides.Tab(0)->SetTitleText("Ally");
    sides.Tab(1)->SetTitleText("Enemy");
    BindSheetEvent(sheetTroop, eSheetEvent::ItemClicked, &Me::OnSelectSquad);
    BindSheetEvent(sheetSquad, eSheetEvent::ItemNotify, &Me::OnUnitChanged);
    ReceiveGameEvent(&Me::OnBuffChanged);
    BindControlEvent(btnClose, [this] { Close(); });
    BindControlEvent(btnRunBattle, &Me::OnRunBattle);
    BindControlEvent(btnDeploy, &Me::OnDeploy);
    BindControlEvent(btnBuff, &Me::OnBuff);
    BindControlEvent(btnReset, &Me::OnReset);
    BindControlEvent(btnTemplateAdd, &Me::OnTemplateAdd);
    BindControlEvent(btnTemplateDelete, &Me::OnTemplateDelete);
    BindControlEvent(btnTemplateSave, &Me::OnTemplateSave);
    BindControlEvent(btnTemplateLoad, &Me::OnTemplateLoad);
    BindControlEvent(popupMonsterType, &Me::OnMonsterType);
    BindControlEvent(popupTemplate, &Me::OnTemplateChosen);
    SubmitWhenLeft::Listen(*inputMonsterKind, {this, &Me::SaveAndShow});
    SubmitWhenLeft::Listen(*inputTemplateName, {this, &Me::OnTemplateName});
    // The toggles bypass Save: each writes its setting as soon as it changes. The handler refers
    // to the LocalData member itself, not to a local of this method, so it stays valid after
    // OnBuilt returns.
    const auto keep = [this](const Ref<Toggle>& toggle, CacheValue<bool>& setting) {
        BindControlEvent(toggle, [toggle, &setting] { setting = toggle->value; });
    };
    keep(toggleDisplayTheSelectedUnit, LocalData::BattleDebug_DisplayTheSelectedUnit);
    keep(toggleMaxDeploy, LocalData::BattleDebug_MaxDeploy);
    keep(toggleRefreshBattleQdtOfServer, LocalData::BattleDebug_RefreshBattleQdtOfServer);
    keep(toggleServerBattleOn, LocalData::BattleDebug_ServerBattleOn);
    keep(toggleReplay, LocalData::BattleDebug_Replay);
}
void GUI_DebugBattlePopup::OnOpened(const Param&) {
    toggleDisplayTheSelectedUnit->value = LocalData::BattleDebug_DisplayTheSelectedUnit.Value();
    toggleMaxDeploy->value = LocalData::BattleDebug_MaxDeploy.Value();
    toggleRefreshBattleQdtOfServer->value = LocalData::BattleDebug_RefreshBattleQdtOfServer.Value();
    toggleServerBattleOn->value = LocalData::BattleDebug_ServerBattleOn.Value();
    toggleReplay->value = LocalData::BattleDebug_Replay.Value();
    Load();
    // No template is chosen after opening, so the template buttons other than Add do nothing until
    // one is picked.
    m_template = -1;
    popupTemplate->value = "";
    sides.Select(0);
}
void GUI_DebugBattlePopup::OnRefreshed(const Param&, bool opening) {
    // OnOpened has already loaded the data in this case. A later refresh loads it again, which
    // replaces the members with what was last saved.
    if (opening) return;
    Load();
    ShowAll();
}
void GUI_DebugBattlePopup::SaveAndShow() {
    Save();
    ShowAll();
}
void GUI_DebugBattlePopup::ShowAll() {
    std::vector<SquadData> rows;
    for (std::size_t i = 0; i < MAX_TROOP_COUNT; ++i) rows.push_back({i});
    sheetTroop->SetItems<SquadBlock>(std::move(rows));
    sheetTroop->SetViewPosition(0, 0);
    // Each full redraw goes back to the first squad, so that the unit sheet matches the squad
    // sheet, which has just been scrolled to its top.
    m_squad = 0;
    ShowUnits();
    ShowTemplates();
    ShowMonster();
}
void GUI_DebugBattlePopup::ShowMonster() {
    const int type = LocalData::BattleDebugUseMonsterType, kind = LocalData::BattleDebugMonsterKind;
    const bool isKnown = 0 <= type && type < std::ssize(kMonsterTypes);
    // Only the Monster type shows the level, as in "5, 3". Other types show "5", and the next Save
    // then reads that as level 5.
    inputMonsterKind->value =
        type == Monster ? *Format("{0}, {1}", kind, LocalData::BattleDebugMonsterLevel.Value()) : std::to_string(kind);
    lblMonsterType->text = isKnown ? kMonsterTypes[type] : "???";
    if (isKnown) Show(go_MonsterKind, true);
}
void GUI_DebugBattlePopup::OnSide(int) {
    // While the window opens, ShowMonster has not yet filled the monster field. Saving at that
    // point would replace the stored kind and level with whatever the field happens to hold.
    IsOpening() ? ShowAll() : SaveAndShow();
}
void GUI_DebugBattlePopup::OnMonsterType() {
    const auto chosen = std::ranges::find(kMonsterTypes, std::string_view(*popupMonsterType->value));
    if (chosen == std::end(kMonsterTypes)) return;
    // The type is stored before the redraw but the field still has its old text when Save reads
    // it. Going from Monster to District with "5, 3" therefore keeps level 3 in the saved data,
    // and only the redraw shortens the text to "5".
    LocalData::BattleDebugUseMonsterType = static_cast<int>(chosen - std::begin(kMonsterTypes));
    SaveAndShow();
}

// Squads and their units

void GUI_DebugBattlePopup::OnSelectSquad(SquadData& item) {
    m_squad = item.troopIndex;
    ShowUnits();
}
void GUI_DebugBattlePopup::ShowUnits() {
    const bool isAttacker = sides.Selected() == 0;
    const int type = LocalData::BattleDebugUseMonsterType;
    std::vector<UnitData> rows;
    // The enemy's squads can be edited only when the server does not fill them. For Monster and
    // District the unit sheet stays empty, while the saved enemy squads are kept.
    if (isAttacker || (type != Monster && type != District)) {
        const Squad& squad = Edited()[m_squad];
        // Finds the first hero wherever it stands in the squad. The attacker's rows carry it along
        // so that UnitName can compare each unit with it; the enemy's rows get an empty id.
        const auto hero =
            std::ranges::find(squad, EnumCategory::Hero, [](const ObjID& unit) { return unit.Category(); });
        for (std::size_t order = 0; order < kOrders; ++order) {
            rows.push_back({isAttacker, order, order < squad.size() ? squad[order] : ObjID(),
                            isAttacker && hero != squad.end() ? *hero : ObjID()});
        }
    }
    sheetSquad->SetItems<UnitBlock>(std::move(rows));
}
void GUI_DebugBattlePopup::OnUnitChanged(UnitData& item) {
    Squad& squad = Edited()[m_squad];
    if (item.order < squad.size()) {
        squad[item.order] = item.unitID;
    } else {
        // A unit entered further down is added right behind the last one. With two units in the
        // squad, an entry in row 10 lands in row 3, which the redraw then shows.
        squad.push_back(item.unitID);
    }
    Save();
    ShowUnits();
}

void GUI_DebugBattlePopup::SquadBlock::OnUpdatedBlock(const SquadData& item) {
    lblTroop->text = *Format("Sqaud {0}", item.troopIndex + 1);
}

// Brings a unit into the permitted range: count and level are at least 1, a hero's grade is at
// least 1, and other categories have grade 0. A Soldier typed with grade 4 and count 0 comes out
// with grade 0 and count 1.
static ObjID MakeUnit(EnumCategory category, std::int64_t kind, int grade, int level, int count) {
    grade = category == EnumCategory::Hero ? std::max(grade, 1) : 0;
    return ObjID(category, kind)
        .ModValue2(std::max(count, 1))
        .ModUnitLevel(std::max(level, 1))
        .ModUnitGradeLevel(grade);
}
static std::string Coloured(const std::string& text, bool isMarked) {
    return isMarked ? "[ff00ff]" + text + "[-]" : text;
}
// Returns an empty name for an empty row and a red notice when the tables lack the kind or, for a
// hero, the grade. In the attacker's squads it also marks units that break the squad's rules, but
// marked units are still kept and sent.
static std::string UnitName(const GUI_DebugBattlePopup::UnitData& item) {
    const ObjID& unit = item.unitID;
    const auto kind = static_cast<std::int64_t>(unit.KIND());
    if (kind == 0 || !unit.IsUnit()) return "";
    const std::string unknown = "[ff0000]Invalid Kind[-]";
    if (unit.Category() == EnumCategory::Hero) {
        const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
        const auto* const grade = COMMON_HERO_INFO::Instance().GetGRADE(kind, unit.GetUnitGradeLevel(),
                                                                        COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
        if (!hero || !grade) return unknown;
        // A hero belongs in the first row, so one with order 1 or higher is marked.
        const std::string name = Coloured(Util::Text(hero->Name), item.isAttacker && item.order > 0);
        const auto* const skill = grade->GetActiveSkill(EnumBattle::BATTLE_TEST);
        return skill ? *Format("{0} ({1})", name, Util::Text(skill->Name)) : name;
    }
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row) return unknown;
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(item.heroID.KIND()));
    // A unit fits if the squad has a known hero whose UnitType is the unit's category. A boss does
    // not fit with any hero, and without a hero nothing fits.
    const bool fits = hero && hero->UnitType == unit.Category() && unit.Category() != EnumCategory::Boss;
    return Coloured(Util::Text(row->GetName()), item.isAttacker && !fits);
}

void GUI_DebugBattlePopup::UnitBlock::OnInitialized() {
    for (const EnumCategory type :
         {EnumCategory::NoneCategory, EnumCategory::Hero, EnumCategory::Soldier, EnumCategory::Vehicle,
          EnumCategory::Aircraft, EnumCategory::Boss, EnumCategory::Artillery}) {
        popupUnitType->items.push_back(EnumText(type));
    }
    popupUnitType->onChange.add({this, &UnitBlock::OnEdited});
    for (Input* input : {&*inputUnitKind, &*inputUnitGrade, &*inputUnitLevel, &*inputUnitCount}) {
        SubmitWhenLeft::Listen(*input, {this, &UnitBlock::OnEdited});
    }
    btnClear->onClick.add({this, &UnitBlock::OnClear});
}
void GUI_DebugBattlePopup::UnitBlock::OnUpdatedBlock(const UnitData& item) {
    const ObjID& unit = item.unitID;
    // Filling the controls can set off their change handlers. The flag makes OnEdited ignore that;
    // otherwise it would commit a mix of new values and those of the unit shown before.
    m_isWriting = true;
    lblOrder->text = std::to_string(item.order + 1);
    popupUnitType->value = EnumText(unit.Category());
    inputUnitKind->value = std::to_string(unit.KIND());
    inputUnitGrade->value = std::to_string(unit.GetUnitGradeLevel());
    inputUnitLevel->value = std::to_string(std::max(unit.GetUnitLevel(), 1));
    inputUnitCount->value = std::to_string(std::max<std::int64_t>(unit.Value2(), 1));
    lblUnitName->text = UnitName(item);
    m_isWriting = false;
}
void GUI_DebugBattlePopup::UnitBlock::OnEdited() {
    if (m_isWriting) return;
    // Unreadable and negative numbers become 0 here, and MakeUnit raises them where at least 1 is
    // needed.
    const auto number = [](const Input& input) { return std::max(ParseNumber<int>(*input.value).value_or(0), 0); };
    const auto category = ParseEnum<EnumCategory>(*popupUnitType->value).value_or(EnumCategory::NoneCategory);
    Commit(ObjID(category, number(*inputUnitKind))
               .ModValues(number(*inputUnitGrade) << 16 | (number(*inputUnitLevel) & 0xFFFF), number(*inputUnitCount)));
}
void GUI_DebugBattlePopup::UnitBlock::Commit(const ObjID& unit) {
    UnitData* const item = GetItemData();
    if (!item) return;
    const ObjID corrected = MakeUnit(unit.Category(), static_cast<std::int64_t>(unit.KIND()), unit.GetUnitGradeLevel(),
                                     unit.GetUnitLevel(), static_cast<int>(unit.Value2()));
    // Leaving a field of an empty row without entering a kind must not add a unit to the squad.
    const bool isEmptyStill = item->unitID.IsEmpty() && corrected.ContentID() == 0;
    // Nothing has to be stored, but the typed text may differ from the corrected value. If the
    // count is 1 and 0 is typed, the id stays equal and the redraw puts the 1 back.
    if (corrected == item->unitID || isEmptyStill) return OnUpdatedBlock(*item);
    item->unitID = corrected;
    // Reaches OnUnitChanged, which saves and builds the rows anew, so item should not be used
    // after this call.
    SendEventToSheet(nullptr, 1);
}

// Templates

GUI_DebugBattlePopup::Template* GUI_DebugBattlePopup::Selected() {
    return 0 <= m_template && m_template < std::ssize(m_templates) ? &m_templates[static_cast<std::size_t>(m_template)]
                                                                   : nullptr;
}
void GUI_DebugBattlePopup::ShowTemplates() {
    // Templates can be used for the player's army at all times, but for the enemy only when its
    // squads come from the map setting.
    const bool isShown = sides.Selected() == 0 || LocalData::BattleDebugUseMonsterType == MapSetting;
    Show(go_Template, isShown);
    if (!isShown) return;
    popupTemplate->items.clear();
    for (const Template& each : m_templates) popupTemplate->items.push_back(each.Name);
    inputTemplateName->value = Selected() ? Selected()->Name : "???";
}
void GUI_DebugBattlePopup::OnTemplateChosen() {
    // The list hands back only text, so the template is found by its name, and the first match is
    // taken.
    const auto chosen = std::ranges::find(m_templates, *popupTemplate->value, &Template::Name);
    if (chosen == m_templates.end()) return;
    m_template = static_cast<int>(chosen - m_templates.begin());
    ShowTemplates();
}
void GUI_DebugBattlePopup::OnTemplateName() {
    if (!Selected() || Selected()->Name == *inputTemplateName->value) return;
    Selected()->Name = *inputTemplateName->value;
    Save();
    ShowTemplates();
}
void GUI_DebugBattlePopup::OnTemplateAdd() {
    std::string name;
    // Counting starts at the number of templates and goes up until the name is free: with two
    // templates it tries New_03 first, then New_04 if that exists.
    auto number = m_templates.size();
    do name = *Format("New_{0:D2}", ++number);
    while (std::ranges::count(m_templates, name, &Template::Name) > 0);
    m_templates.push_back({name});
    Save();
    ShowTemplates();
}
void GUI_DebugBattlePopup::OnTemplateDelete() {
    if (!Selected()) return;
    // m_template keeps its value, so the template that moves up becomes the chosen one. If index 2
    // of three is deleted, the index is past the end and nothing is chosen.
    m_templates.erase(m_templates.begin() + m_template);
    Save();
    ShowTemplates();
}
void GUI_DebugBattlePopup::OnTemplateSave() {
    if (!Selected()) return;
    // Copies the squads, so later edits to the army leave the template as it was.
    Selected()->Troops = Edited();
    SaveAndShow();
}
void GUI_DebugBattlePopup::OnTemplateLoad() {
    if (!Selected()) return;
    Edited() = Selected()->Troops;
    // A template may have fewer squads, and one just added has none. The army must be back at its
    // full size before SaveAndShow draws the first squad.
    Edited().resize(MAX_TROOP_COUNT);
    SaveAndShow();
}

static ObjID NextUnit(EnumCategory category, std::uint64_t after, int count) {
    // The first pass looks for a kind above the given one and the second starts over from 0. With
    // kinds 1, 2 and 3 visited in that order, 2 leads to 3, and 3 finds nothing in the first pass
    // and leads to 1.
    for (const std::uint64_t previous : {after, std::uint64_t{0}}) {  // after the last one comes the first again
        std::int64_t next = 0;
        QdtManager::ForEachUnit(category, [&](const IQDTBattleUnit& unit) {
            if (unit.GetKIND() > static_cast<std::int64_t>(previous)) next = unit.GetKIND();
            // Ends the walk at the first match, since going on would overwrite it with later
            // kinds.
            return next != 0;
        });
        if (next) return MakeUnit(category, next, 0, 1, count);
    }
    return {};
}
static ObjID NextHero(EnumCategory unitCategory, std::uint64_t after) {
    for (const std::uint64_t previous : {after, std::uint64_t{0}}) {
        for (const auto& hero : COMMON_HERO_INFO::Instance().GetDEFAULT()) {
            if (hero.UnitType == unitCategory && hero.KIND > static_cast<std::int64_t>(previous)) {
                return MakeUnit(EnumCategory::Hero, hero.KIND, 1, 1, 1);
            }
        }
    }
    return {};
}
void GUI_DebugBattlePopup::CreateTemplate(EnumCategory unitCategory, int troopCount, int unitCount) {
    // The number in the name is the total head count, the hero counted as one: 20 squads of 150
    // units give 20 * 151 = 3020.
    Template made{*Format("{0} {1}", unitCategory, troopCount * (unitCount + 1))};
    ObjID hero, unit;
    for (int i = 0; i < troopCount; ++i) {
        hero = NextHero(unitCategory, hero.KIND());
        unit = NextUnit(unitCategory, unit.KIND(), unitCount);
        Squad& squad = made.Troops.emplace_back();
        for (const ObjID& each : {hero, unit}) {
            // NextHero and NextUnit return an empty id if the category has no entry. It is left
            // out, so the squad may hold just one of the two or nothing.
            if (!each.IsEmpty()) squad.push_back(each);
        }
    }
    m_templates.push_back(std::move(made));
    Save();
}

// Buttons for both armies

void GUI_DebugBattlePopup::OnDeploy() {
    static constexpr std::array kTypes{EnumCategory::Soldier, EnumCategory::Vehicle, EnumCategory::Aircraft};
    // heroes[i] collects the kinds for kTypes[i]. Heroes of other unit types and those with
    // HideInPUB set are not used.
    std::array<std::vector<std::int64_t>, kTypes.size()> heroes;
    for (const auto& hero : COMMON_HERO_INFO::Instance().GetDEFAULT()) {
        const auto type = std::ranges::find(kTypes, hero.UnitType);
        if (type != kTypes.end() && !hero.HideInPUB) {
            heroes[static_cast<std::size_t>(type - kTypes.begin())].push_back(hero.KIND);
        }
    }
    for (Troop& troop : m_troops) {
        std::size_t type = 0;
        for (Squad& squad : troop) {
            squad.clear();
            if (heroes[type].empty()) continue;
            const int count = kTypes[type] == EnumCategory::Soldier ? MAX_SOLDIER_COUNT : MAX_MECHANIC_COUNT;
            // Replaces what was in the squad, on both sides. The hero is drawn at random from
            // those matching the unit type, and the same hero may turn up in several squads.
            squad = {MakeUnit(EnumCategory::Hero, heroes[type][RandomBelow(heroes[type].size())], 1, 1, 1),
                     MakeUnit(kTypes[type], 1, 0, 1, count)};
            type = (type + 1) % kTypes.size();
        }
    }
    SaveAndShow();
}
void GUI_DebugBattlePopup::OnReset() {
    m_troops.fill(Troop(MAX_TROOP_COUNT));
    // An empty list stands for factor 1 throughout, because OnBuffChanged and the buff window fill
    // in absent entries with the base value.
    m_statScales = {};
    Save();
    // Must come after Save, which would overwrite it with the kind still in the field. ShowMonster
    // then has to fill the field before the tab change, since OnSide saves from it again.
    LocalData::BattleDebugMonsterKind = 1;
    ShowMonster();
    sides.Select(0);
}
void GUI_DebugBattlePopup::OnClosed(bool) {
    GuiScene()->CloseDisplay<GUI_DebugBattleBuffPopup>();  // only this window stores its numbers
    GUI_DebugPopup::Init();
    DebugTools::ReopenMenu();
}
void GUI_DebugBattlePopup::OnBuff() {
    Open<GUI_DebugBattleBuffPopup>();
}
void GUI_DebugBattlePopup::OnBuffChanged(const DEBUG_BATTLE_BUFF_VALUE_CHANGED& changed) {
    auto& scales = m_statScales[changed.eTeamSide == TeamSide::TEAM_SIDE_ATTACKER ? 0 : 1];
    const auto stat = static_cast<std::size_t>(changed.eStatType);
    // Entries below the changed stat are filled with factor 1. If the list is empty and stat 3
    // changes to 12000, it becomes 1, 1, 1, 1.2.
    if (scales.size() <= stat) scales.resize(stat + 1, 1);
    scales[stat] = static_cast<float>(changed.BuffValue) * 0.0001f;
    Save();
}

// Works on a copy, so the army in the window keeps its gaps. Units go first and squads after, so
// that a squad holding only cleared rows is dropped too. Later squads move up: if the second is
// empty, the third is sent as the second.
static GUI_DebugBattlePopup::Troop Fighting(GUI_DebugBattlePopup::Troop troop) {
    for (auto& squad : troop) {
        std::erase_if(squad, [](const ObjID& unit) {
            return unit.Category() == EnumCategory::NoneCategory || unit.KIND() == 0 || unit.Value1() < 1 ||
                   unit.Value2() < 1;
        });
    }
    std::erase_if(troop, [](const auto& squad) { return squad.empty(); });
    return troop;
}
void GUI_DebugBattlePopup::OnRunBattle() {
    const int kind = LocalData::BattleDebugMonsterKind, level = LocalData::BattleDebugMonsterLevel;
    if (kind < 1) return;
    Save();  // may overwrite the saved level, which was therefore read before
    const Troop user = Fighting(m_troops[0]);
    // The player's army needs at least one usable unit. The enemy's may be empty, as its squads
    // can come from the server.
    if (user.empty()) return;
    const bool isSent =
        SendHandle::SendGS_BATTLE_TEST_REQ({.userTroop = user,
                                            .monsterTroop = Fighting(m_troops[1]),
                                            .userStats = m_statScales[0],
                                            .monsterStats = m_statScales[1],
                                            .type = LocalData::BattleDebugUseMonsterType,
                                            .kind = kind,
                                            .level = level,
                                            .refreshQDT = LocalData::BattleDebug_RefreshBattleQdtOfServer,
                                            .serverBattleOn = LocalData::BattleDebug_ServerBattleOn,
                                            .maxDeployCount = LocalData::BattleDebug_MaxDeploy ? MAX_DEPLOY_COUNT : 0});
    // If the request was not sent, the window stays open and the battle can be started again.
    if (isSent) Close();
}

static const Named<GUI_DebugBattlePopup> s_named;

}  // namespace game
