// A class for each kind of departure. DepartureMode::Of, at the end, creates them.
#include <algorithm>
#include <cmath>

#include "core/SceneChangeManager.h"
#include "core/content/GuildBuildingKind.h"
#include "core/time/GameTimer.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "requests/FunnelLog.h"
#include "ui/troops/DepartureMode.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "world/battle/DistrictBattle.h"

namespace game {
namespace {

using Heroes = std::vector<Ptr<const HeroObj>>;
using Kind = EnumCategory;

// Null both for targets that aren't monsters and for monsters without a row, so callers need a
// single check.
const COMMON_MONSTER_INFO::tagTABLE* MonsterOf(const ObjID& target) {
    if (target.Category() != Kind::Monster) return nullptr;
    return COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(target.KIND()));
}
// Invalid stands for "no monster", which lets callers compare types without looking at the row
// first.
EnumMonsterType TypeOf(const ObjID& target) {
    const auto* const monster = MonsterOf(target);
    return monster ? static_cast<EnumMonsterType>(monster->Type) : EnumMonsterType::Invalid;
}

std::string NameTag(const std::string& guild, const std::string& name,
                    EnumNameTagTarget target = EnumNameTagTarget::Default) {
    return Util::MakeNameTagText("", guild, name, TagLook{EnumNameTagType::Field_UI, target});
}
// An object without valid data gives an empty target: no name, no backdrop, and the camera stays.
DepartureTarget TargetOf(const Util::FieldObjectInfoForUI& object) {
    if (!object.IsValid) return {};
    // Anyone who is neither the player nor an ally is shown as an enemy.
    const bool isFriend = object.TagTarget == EnumNameTagTarget::Me || object.TagTarget == EnumNameTagTarget::Ally;
    // Without a camera preset both camera fields stay empty. A march is followed only if the
    // object also asks for tracing.
    const bool isSeen = object.CamPresetType != DepartureWindowCamPresetType::NONE;
    return {.name = NameTag(object.GuildNick, object.Name, object.TagTarget),
            .level = object.Level,
            .isEnemy = !isFriend,
            .backdrop = DepartureTarget::Backdrop::World,
            .view = isSeen ? object.CamTargetID : ObjID(),
            .followed = isSeen && object.IsCamTracing ? object.CamTracingTargetID : ObjID()};
}

// How much the heroes can carry home: after a fight only a part, and more with buffs.
std::int64_t LoadOf(const ObjID& target, const Heroes& heroes) {
    // Stays 1 for gathering, where the full labor counts. The constants for fights are in
    // ten-thousandths: 5,000 would give 0.5, and heroes with a labor of 2,000 together would carry
    // 1,000 before buffs.
    double rate = 1;
    EnumCategory purpose{};
    if (TypeOf(target) == EnumMonsterType::Empire) {
        rate = COMMON_CONST_INFO::LOOTING_BPRATE_PLUNDER_CORPS_LOADAGE * 0.0001;
        // The purpose picks the buffs that count below: those for attacks on players or those for
        // gathering.
        purpose = Kind::ToAttackUser;
    } else if (target.Category() == Kind::IsleUser) {
        rate = COMMON_CONST_INFO::LOOTING_BPRATE_PLUNDER_PVP_LOADAGE * 0.0001;
        purpose = Kind::ToAttackUser;
    } else if (target.Category() == Kind::IsleResource ||
               (target.Category() == Kind::GuildBuilding &&
                Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND())))) {
        purpose = Kind::ToCollectResource;
    } else {
        // Nothing is carried home from other targets, and 0 tells the caller so.
        return 0;
    }
    std::int64_t sum = 0;
    for (const auto& hero : heroes) sum += hero->GetBaseLabor();
    const std::uint64_t effect = BuffContents::EffectID(EnumBuffCategory::Loadage, purpose);
    // The rate is applied before the buffs, and the fraction is cut off in between.
    return BuffContents::GetTroopQuantity(heroes, effect, static_cast<std::int64_t>(static_cast<double>(sum) * rate));
}

// Tells the server how far new players get: the target, the distance, and the heroes who set out.
void LogDeparture(const ObjID& target, const ObjID& from, const ObjID& to, const SquadDeck& deck) {
    const auto start = Field::FieldObjectContainer().GetGlobalObjectData(from);
    const auto end = Field::FieldObjectContainer().GetGlobalObjectData(to);
    // The straight line between the two positions, 0 if either object isn't found: offsets of 3
    // and 4 give 5.
    const double distance = start && end ? std::hypot(start->PosX - end->PosX, start->PosY - end->PosY) : 0;
    // The list starts with the distance, followed by three numbers per hero: kind, highest command
    // points and the squad's control points. Two heroes make 7 numbers. Squads without hero or
    // data are left out whole, so the groups of three stay aligned.
    std::vector<std::int64_t> facts{static_cast<std::int64_t>(distance)};
    for (const ObjID& id : deck.Squads()) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(id);
        const auto squad = User::SquadContainer().GetData(id);
        if (hero && squad)
            facts.insert(facts.end(), {hero->Kind(), hero->GetMaxCommandPoint(), squad->GetControlPoint()});
    }
    Util::SendFunnelLog(ObjID(target.ContentID(), 2), std::move(facts));
}

// Marches on the field map

class FieldMode : public DepartureMode {
protected:
    // Shared by marches, rallies and outposts. Monsters have their own limit of places; other
    // targets, also an empty one, get the limit for fights between players. How many of them are
    // open depends on the player, not on the target.
    static DeckRules RulesFor(const ObjID& target, const ObjID& host) {
        const bool isMonster = target.Category() == Kind::Monster;
        return {.kind = DeckRules::Field,
                .slots = isMonster ? COMMON_CONST_INFO::BATTLE_NONEPVP_SQUAD_SLOT_MAX
                                   : COMMON_CONST_INFO::BATTLE_PVP_SQUAD_SLOT_MAX,
                .openSlots = Util::GetBattleSquadSlotCount(),
                .host = host};
    }
};

// A march from one of the player's places to a field object. Most answers depend on the task kind,
// and for a plain move also on who is at the target now, so they are worked out at each call and
// can change while the window is open.
class MarchMode final : public FieldMode {
public:
    explicit MarchMode(const FieldDeparture& march) : m_march(march) {}

    std::string_view Title() const override {
        return IsReturn() ? "COMMON_UI_FIELD_RESOURCE_BUTTON_COMEBACK" : DepartureMode::Title();
    }
    // The order matters: return and support are settled by the task kind, gathering by the state
    // of the target, and what remains is an attack or a rally.
    std::string_view Button() const override {
        if (IsReturn()) return "COMMON_UI_OUTPOST_BUTON_RETURN";
        if (m_march.kind == EnumFieldTaskKind::SquadSupport) {
            // Support for one's own object means staying there; for someone else's it is help,
            // with another text.
            const bool isMine = Field::FieldObjectContainer().IsMyFieldObject(m_march.targetID);
            return isMine ? "COMMON_UI_OUTPOST_HERO_STAY" : "GUILD_UI_STRING_03";
        }
        if (IsGathering()) return "COMMON_UI_FIELD_RESOURCE_BUTTON_GATHER";
        const bool isRally = m_march.rally != EnumFieldTaskRally::Single;
        return isRally && m_march.kind == EnumFieldTaskKind::Move ? "COMMON_HERO_STATE_RALLY_WAITING"
                                                                  : DepartureMode::Button();
    }
    bool IsPeaceful() const override {
        // Must cover the same cases as the early returns in Button, or a peaceful text would
        // appear on a red button.
        return IsReturn() || m_march.kind == EnumFieldTaskKind::SquadSupport || IsGathering();
    }
    // The host is the place where the march was opened, also for a return, where Send uses that
    // place as the target.
    DeckRules Rules() const override { return RulesFor(m_march.targetID, m_march.startID); }
    DepartureTarget Target() const override {
        using UI = Util::FieldObjectInfoForUI::UIType;
        return TargetOf(Util::MakeFieldObjectUIData_FieldObject(m_march.targetID, UI::UI_00));
    }
    // Made from the content, not from the single object, so targets with the same content share
    // the player's saved choices.
    ObjID Content() const override { return ObjID(m_march.targetID.ContentID()); }

    std::int64_t BattleMap() const override {
        const auto* const monster = MonsterOf(m_march.targetID);
        // 0 means that no battle map is known; Predict and StrongestEnemies then look for a row 0.
        return monster ? monster->BattleMapKind : 0;
    }
    // Targets that aren't monsters have the type Invalid and so get no prediction.
    bool IsPredicted() const override {
        const EnumMonsterType type = TypeOf(m_march.targetID);
        return type == EnumMonsterType::Normal || type == EnumMonsterType::Elite || type == EnumMonsterType::Empire;
    }
    std::string Hint() const override;
    std::int64_t Load(const Heroes& heroes) const override { return LoadOf(m_march.targetID, heroes); }
    RelayAttacks Relays() const override { return RelayAttacksOf(m_march); }

    bool AsksHowLongToWait() const override { return m_march.rally == EnumFieldTaskRally::RallyLeader; }
    bool Send(GUI_SquadDepartureWindow& window, const SquadDeck& deck, const DepartureChoices& choices) const override {
        // For a return, start and target are swapped: the squads belong to the player's base.
        const ObjID from = IsReturn() ? m_march.targetID : m_march.startID;
        const ObjID to = IsReturn() ? m_march.startID : m_march.targetID;
        // The request is built inside the callback, from the deck and choices at the moment of
        // sending.
        const bool isAsked = window.AskOnce<proto::GS_FIELD_TASK_CREATE_ACK>([&] {
            return SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.startID = from,
                                                             .targetID = to,
                                                             .kind = m_march.kind,
                                                             .troopSkinKIND = choices.troopSkinKind,
                                                             .squadIDs = deck.Squads(),
                                                             .rally = m_march.rally,
                                                             .relayActionKIND = choices.relayKind,
                                                             .rallyWaitTimeType = choices.rallyWaitTime,
                                                             .rallyAutoStart = choices.rallyStartsItself});
        });
        if (!isAsked) return false;
        // Logged after the request went out, so an attempt that couldn't be sent isn't counted.
        // The ends are the swapped ones for a return.
        LogDeparture(m_march.targetID, from, to, deck);
        // For the leader of a rally the window isn't closed here.
        if (m_march.rally != EnumFieldTaskRally::RallyLeader) window.Leave();
        return true;
    }

protected:
    std::optional<DepartureRefusal> RefuseTarget() const override {
        using How = DepartureRefusal::How;
        const auto object = Field::FieldObjectContainer().GetData(m_march.targetID);
        if (!object) return DepartureRefusal{Util::Text("E_FIELD_OBJECT_NOT_FOUND"), How::Leave};
        // A player's base can move while the window is open. It still exists then, so its cell is
        // compared with the one the march was opened for.
        const bool isBase = m_march.targetID.Category() == Kind::IsleUser;
        if (isBase && object->Cell() != m_march.targetCell)
            return DepartureRefusal{Util::Text("COMMON_MESSAGE_FAIL_LOCATION_TAEGET"), How::Leave};
        return {};
    }
    std::optional<DepartureRefusal> RefuseBattle() const override {
        const ObjID& target = m_march.targetID;
        // Cities and their towers can be attacked only during a siege. A city that isn't found is
        // refused in the same way, in a box instead of a toast.
        if (target.Category() == Kind::City || target.Category() == Kind::CityTower) {
            const auto city = Util::FindCity(target);
            if (city && city->IsDuringSiegeWar()) return {};
            return DepartureRefusal{Util::Text("E_FIELD_EVENT_CITY_NOT_RUN"), DepartureRefusal::How::Box};
        }
        const auto monster = Field::FieldObjectContainer().GetData<FODMonster>(target);
        // Targets that aren't monsters have no further conditions here.
        if (!monster) return {};
        // A march found with true refuses the attack even on a monster that several may attack at
        // once.
        if (Util::GetFieldWorkByTargetMonster(target, true)) {
            return DepartureRefusal{Util::Text("COMMON_SYSTEM_MESSAGE_ALREADY_BATTLE")};
        }
        // The wider search, with false, counts only against monsters that admit a single attack.
        if (!monster->IsMultiAttackable() && Util::GetFieldWorkByTargetMonster(target, false)) {
            return DepartureRefusal{Util::Text("COMMON_SYSTEM_MESSAGE_ALREADY_OTHERS_BATTLE")};
        }
        return {};
    }

private:
    bool IsReturn() const { return m_march.kind == EnumFieldTaskKind::SquadReturn; }
    bool IsGathering() const;
    const FieldDeparture m_march;
};

// A march gathers if the place is free or friends are there. Where an enemy gathers, it fights.
bool MarchMode::IsGathering() const {
    const ObjID& target = m_march.targetID;
    // Rally and support marches have kinds or a state of their own; of the task kinds, a plain
    // move alone can turn into gathering.
    if (m_march.kind != EnumFieldTaskKind::Move) return false;
    const auto object = Field::FieldObjectContainer().GetData(target);
    // An object that isn't loaded counts as not gathering, so Button falls back to the attack text
    // until RefuseTarget reports the loss.
    if (!object) return false;
    if (target.Category() == Kind::GuildBuilding) {
        // A guild's resource building is gathered from by its own members. The test for 0 keeps a
        // player without a guild from matching a building whose guild number is 0 as well.
        return Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND())) && User::GuildDBID() != 0 &&
               object->GuildID == static_cast<std::int64_t>(User::GuildDBID());
    }
    const auto resource = std::dynamic_pointer_cast<const FODIsleResource>(object);
    if (!resource) return false;
    // A free place needs no look at the marches. States other than free or taken by a user,
    // handled next, don't allow gathering.
    if (resource->Status == EnumIsleResourceState::StatusFree) return true;
    if (resource->Status != EnumIsleResourceState::StatusUser) return false;
    // Looks at the marches that are collecting here now. Several can be present, so both flags are
    // gathered over the whole list before the decision.
    bool isMineThere = false, isFriendThere = false;
    for (const auto& march :
         Field::FieldTaskContainer().GetDataByTargetID(target, EnumFieldTaskState::CollectResource)) {
        isMineThere |= Util::IsMyFieldTask(*march);
        isFriendThere |= Util::IsGuildFieldTask(*march);
    }
    // A march of one's own at the place rules out gathering, even beside friends. Without one, a
    // guild member's march is enough. A gold mine needs no friend there: if strangers alone are
    // collecting, it still counts as gathering.
    return !isMineThere && (isFriendThere || Util::IsGoldMine(target));
}

std::string MarchMode::Hint() const {
    const EnumMonsterType type = TypeOf(m_march.targetID);
    // Past this line the target has one of these two types, which TypeOf returns only if the row
    // exists; the next line relies on that.
    if (type != EnumMonsterType::Normal && type != EnumMonsterType::Elite) return {};
    const std::int32_t enemy = MonsterOf(m_march.targetID)->AttributeClass;
    const auto& classes = COMMON_BATTLE_VALUE::Instance();
    // Class 0 means that the monster has none, and then there is nothing to advise.
    const auto* const enemyClass = enemy ? classes.GetUNITATTRIBUTE(enemy) : nullptr;
    if (!enemyClass) return {};
    // Takes the first class in table order that is listed as better than the enemy's, so the hint
    // names one class even if several would do.
    for (const auto& better : classes.GetUNITATTRIBUTE()) {
        if (std::ranges::find(better.BetterThan, enemy) == better.BetterThan.end()) continue;
        return Util::TextFormat("COMMON_BATTLE_PREDICTION_TYPEADVANTAGE1", Util::Text(better.AttributeTextKey),
                                Util::Text(enemyClass->AttributeTextKey));
    }
    return {};
}

// Joins a rally that someone else leads. The squads march to the meeting place, while the rules,
// saved choices and load follow the rally's final target.
class RallyMode final : public FieldMode {
public:
    explicit RallyMode(const RallyDeparture& rally) : m_rally(rally) {}

    std::string_view Button() const override { return "COMMON_ASSEMBLE_PARTY"; }
    DeckRules Rules() const override { return RulesFor(m_rally.targetID, m_rally.startID); }
    DepartureTarget Target() const override {
        using UI = Util::FieldObjectInfoForUI::UIType;
        // Looked up by the rally and not by its target, unlike a single march.
        return TargetOf(Util::MakeFieldObjectUIData_FieldTask(m_rally.rallyID, false, UI::UI_00));
    }
    ObjID Content() const override { return ObjID(m_rally.targetID.ContentID()); }
    std::int64_t Load(const Heroes& heroes) const override { return LoadOf(m_rally.targetID, heroes); }

    std::vector<std::string> Questions(const SquadDeck& deck) const override {
        const auto interval =
            CalcMoveInterval(m_rally.kind, deck.Heroes(), m_rally.startID, m_rally.meetingID, m_rally.targetID);
        // Late if the march would have to have started before now: with an end at 1,000 and a
        // march of 300 the latest start is 700, so at 750 the player is asked and at exactly 700
        // isn't. If the march time can't be worked out, nothing is asked.
        const bool isLate = interval && m_rally.endTime - *interval < GameTimer::Now().count();
        return isLate ? std::vector{Util::Text("COMMON_UI_WARNING_RALLY_DESC")} : std::vector<std::string>();
    }
    bool Send(GUI_SquadDepartureWindow& window, const SquadDeck& deck, const DepartureChoices& choices) const override {
        const bool isAsked = window.AskOnce<proto::GS_FIELD_TASK_RALLY_JOIN_ACK>([&] {
            return SendHandle::SendGS_FIELD_TASK_RALLY_JOIN_REQ(m_rally.rallyID, m_rally.startID, m_rally.meetingID,
                                                                choices.troopSkinKind, deck.Squads());
        });
        if (!isAsked) return false;
        // The distance runs to the meeting place, which is where these squads go, while the
        // content logged is that of the rally's target.
        LogDeparture(m_rally.targetID, m_rally.startID, m_rally.meetingID, deck);
        window.Leave();
        return true;
    }

private:
    const RallyDeparture m_rally;
};

// Founds an outpost at a cell that the player has named. There is no field object at that cell
// yet, so the target is described from the departure itself and has no view for the camera.
class OutpostMode final : public FieldMode {
public:
    explicit OutpostMode(const OutpostDeparture& outpost) : m_outpost(outpost) {}

    std::string_view Button() const override { return "COMMON_UI_BUTTON_BUILD"; }
    bool IsPeaceful() const override { return true; }
    // The empty target isn't a monster, so RulesFor gives the limit of places for fights between
    // players.
    DeckRules Rules() const override { return RulesFor({}, m_outpost.startID); }
    DepartureTarget Target() const override {
        const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(1, 1);
        return {.name = NameTag("", m_outpost.name, EnumNameTagTarget::Me),
                .level = 1,
                .isEnemy = false,
                .portrait = DepartureTarget::Portrait::Building,
                .sprite = row ? std::string(row->PortraitSpriteKey) : "",
                .backdrop = DepartureTarget::Backdrop::Full};
    }
    // Empty, so the player's choices aren't saved, and Assign sends no funnel log for this
    // departure.
    ObjID Content() const override { return {}; }
    // Only founds the outpost. The squads leave once it exists: GUI_SquadDepartureWindow::OnOutpostFounded.
    bool Send(GUI_SquadDepartureWindow& window, const SquadDeck&, const DepartureChoices&) const override {
        // The result tells whether the request went out, not whether the outpost exists.
        return window.AskOnce<proto::GS_FIELD_CREATE_OUTPOST_ACK>([&] {
            return SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(m_outpost.cell.x, m_outpost.cell.y, m_outpost.name,
                                                               m_outpost.nameNumber);
        });
    }

private:
    const OutpostDeparture m_outpost;
};

// Battles at home

class DistrictMode final : public DepartureMode {
public:
    using Row = COMMON_DISTRICT_INFO::tagDISTRICTBATTLE;
    // Keeps a reference to the table's row, so the row has to outlive the mode. Make checks that
    // it exists, which is why no method here tests for it.
    explicit DistrictMode(const Row& row) : m_row(row) {}

    DeckRules Rules() const override {
        // The number of open places comes from the district, not from the player's progress. No
        // host is set, so IsFullOfHeroes compares the deck with the player's whole hero count.
        return {.kind = DeckRules::District,
                .slots = COMMON_CONST_INFO::BATTLE_NONEPVP_SQUAD_SLOT_MAX,
                .openSlots = m_row.SlotCount,
                .requiredHeroes = {m_row.RequireHero.begin(), m_row.RequireHero.end()}};
    }
    // Here the castle unlocks nothing: the district fixes the number of places. The place is
    // therefore ignored, and a text appears only after a tap.
    std::string LockText(int, bool isNotice) const override {
        return isNotice ? Util::TextFormat("COMMON_SECTOR_SQUAD_SLOT_LOCKED", m_row.SlotCount) : std::string();
    }
    DepartureTarget Target() const override {
        return {.name = NameTag("", Util::TextFormat(m_row.Name, m_row.KIND)),
                .backdrop = DepartureTarget::Backdrop::World,
                .view = Content()};
    }
    ObjID Content() const override { return ObjID(Kind::District, m_row.KIND); }
    std::int64_t BattleMap() const override { return m_row.BattleMapKind; }

    // Unlike the other modes, this one hands the squads straight to DistrictBattle and waits for
    // no answer, so it reports success each time.
    bool Send(GUI_SquadDepartureWindow&, const SquadDeck& deck, const DepartureChoices&) const override {
        LogDeparture(Content(), {}, {}, deck);
        DistrictBattle::Squads squads;
        for (const ObjID& id : deck.Squads()) {
            const auto hero = User::HeroContainer().GetHeroBySquadID(id);
            const auto squad = User::SquadContainer().GetData(id);
            // Skipping happens before a group is added, so no empty group of fighters reaches the
            // battle.
            if (!hero || !squad) continue;
            auto& fighters = squads.emplace_back();
            // The hero goes first in the group, with grade and level written into the id; the
            // units follow in the squad's own order.
            fighters.push_back(
                ObjID(Kind::Hero, hero->MyObjID.KIND()).ModUnitGradeLevel(hero->GradeLevel).ModUnitLevel(hero->Level));
            for (const ObjID& unit : squad->GetUnitList()) fighters.push_back(unit.ModValues(1, unit.Value1()));
        }
        DistrictBattle::Start(static_cast<std::int32_t>(m_row.KIND), squads);
        return true;
    }

private:
    const Row& m_row;
};

// A battle in the laboratory, where squads need no units of their own: Refuse and Assign both make
// an exception for this kind. The stage's row may be missing, so the methods that read it check
// first.
class ForgottenLabMode final : public DepartureMode {
public:
    explicit ForgottenLabMode(const ForgottenLabDeparture& lab)
        : m_stage(lab.stageKind), m_row(COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(lab.stageKind)) {}

    std::string_view Title() const override { return "BASE_KIND_009_NAME"; }
    DeckRules Rules() const override {
        // The stage travels with the rules because FillDeck needs it to choose heroes for this
        // stage.
        return {.kind = DeckRules::Laboratory,
                .slots = COMMON_CONST_INFO::BATTLE_NONEPVP_SQUAD_SLOT_MAX,
                .openSlots = Util::GetBattleSquadSlotCount(),
                .stage = m_stage};
    }
    DepartureTarget Target() const override {
        DepartureTarget target{.portrait = DepartureTarget::Portrait::Person,
                               .backdrop = DepartureTarget::Backdrop::Full};
        // Without a row the target still has its portrait kind and backdrop, but no name,
        // difficulty or sprite.
        if (!m_row) return target;
        using Texts = COMMON_FORGOTTENLABORATORY_INFO;
        target.name = NameTag("", Util::TextFormat(Texts::FLOOR_FORMAT_TEXT_KEY, m_row->FloorNum));
        // The difficulty number is first put into the key, and the finished key is then looked up
        // as a text.
        target.difficulty = Util::Text(*Format(Texts::DIFFICULTY_TEXT_KEY_FORMAT, m_row->LevelOfDifficulty));
        target.sprite = m_row->PortraitBIGSpriteKey;
        return target;
    }
    ObjID Content() const override { return ObjID(Kind::ForgottenLab, m_stage); }
    std::int64_t BattleMap() const override { return m_row ? m_row->BattleMapKind : 0; }
    bool IsPredicted() const override { return true; }

    bool Send(GUI_SquadDepartureWindow& window, const SquadDeck& deck, const DepartureChoices&) const override {
        const bool isAsked = window.AskOnce<proto::GS_FORGOTTENLAB_BATTLE_START_ACK>(
            [&] { return SendHandle::SendGS_FORGOTTENLAB_BATTLE_START_REQ(m_stage, deck.Squads(), false); });
        // The cover is put up only once the request is out. Otherwise it would hide the window
        // although no battle had been asked for.
        if (isAsked) SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_FORGOTTON_LAB);
        return isAsked;
    }

private:
    const std::int64_t m_stage;
    const COMMON_FORGOTTENLABORATORY_INFO::tagTABLE* const m_row;
};

std::unique_ptr<DepartureMode> Make(const FieldDeparture& march) {
    return std::make_unique<MarchMode>(march);
}
std::unique_ptr<DepartureMode> Make(const RallyDeparture& rally) {
    return std::make_unique<RallyMode>(rally);
}
std::unique_ptr<DepartureMode> Make(const OutpostDeparture& outpost) {
    return std::make_unique<OutpostMode>(outpost);
}
std::unique_ptr<DepartureMode> Make(const DistrictDeparture& district) {
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(district.kind);
    // A district without a battle row gives null, which callers of Of have to treat as a departure
    // that this window can't show.
    return row ? std::make_unique<DistrictMode>(*row) : nullptr;
}
std::unique_ptr<DepartureMode> Make(const ForgottenLabDeparture& lab) {
    return std::make_unique<ForgottenLabMode>(lab);
}
std::unique_ptr<DepartureMode> Make(const SuppressionDeparture&) {
    return nullptr;  // suppression has a window of its own
}

}  // namespace

// The departure's type picks the Make overload at compile time. A new alternative in the variant
// therefore needs its own Make above, or this line won't compile.
std::unique_ptr<DepartureMode> DepartureMode::Of(const SquadDeparture& departure) {
    return std::visit([](const auto& wanted) { return Make(wanted); }, departure);
}

}  // namespace game
