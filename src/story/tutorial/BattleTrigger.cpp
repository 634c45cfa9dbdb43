/*
 * Translates the conditions and actions set up for a battle trigger into records for the battle
 * library. Each record pairs the part's type with a block of bytes: DataOf picks the struct for
 * that type, fills it from the part's numbered values and targets, and ToBytes packs it. What an
 * index means depends on the type, so a setting can be understood only through its case here. The
 * tutorial's trigger step calls Record for each part when it inserts the trigger. Ids in the
 * settings are read from text by readSetting.
 */
#include "story/tutorial/BattleTrigger.h"

#include <algorithm>

#include "engine/Named.h"
#include "world/battle/BattleTables.h"

namespace game {
using namespace request;

// Reads an id written as one number or as a list. Missing words become 0 and words after the third
// are dropped, so "5" gives ObjID(5, 0, 0). If neither form can be read, id stays unchanged.
bool readSetting(ObjID& id, std::string_view text) {
    std::vector<std::uint64_t> words;
    std::uint64_t only = 0;
    if (engine::readSetting(only, text)) words = {only};
    // The list is tried only if the text wasn't a single number.
    if (words.empty() && !engine::readSetting(words, text)) return false;
    words.resize(3);
    id = ObjID(words[0], words[1], words[2]);
    return true;
}

// Narrows to the 32 bits of the records without a check; larger values lose their upper bits.
static std::int32_t Int(std::int64_t value) {
    return static_cast<std::int32_t>(value);
}
static std::int32_t Kind(const ObjID& id) {
    return static_cast<std::int32_t>(id.KIND());
}
static std::int32_t Side(const ObjID& id) {
    return static_cast<std::int32_t>(id.Sx());
}
// Takes two values in a row as a place on the ground and leaves the third coordinate 0: first = 3
// reads the values 3 and 4.
static INFO_VECTOR Place(const TriggerPart& part, std::size_t first) {
    return {static_cast<float>(part.GetValue(first)), static_cast<float>(part.GetValue(first + 1)), 0};
}
// Five places, in every second target from `first` on.
static std::vector<INFO_VECTOR> Places(const TriggerPart& part, std::size_t first) {
    std::vector<INFO_VECTOR> places;
    // Starts and destinations of a skill take turns in the targets: first = 0 reads 0, 2, 4, 6 and
    // 8, and first = 1 reads 1, 3, 5, 7 and 9. Missing places aren't left out, so the result has
    // five entries.
    for (std::size_t i = first; i < first + 10; i += 2) {
        const ObjID at = part.GetTarget(i);
        // Sz goes second and Sy third, unlike their order in the id. This agrees with Place, which
        // also keeps the third coordinate for what isn't on the ground plane.
        places.push_back({static_cast<float>(at.Sx()), static_cast<float>(at.Sz()), static_cast<float>(at.Sy())});
    }
    return places;
}
// Drops the ids whose kind is 0, so unused slots don't reach the library as targets. The list may
// end up empty.
static std::vector<ObjID> WithKind(std::vector<ObjID> ids) {
    std::erase_if(ids, [](const ObjID& id) { return id.KIND() == 0; });
    return ids;
}

static std::vector<std::uint8_t> DataOf(const TriggerCondition& it) {
    const ObjID target = it.GetTarget(0);
    const auto value = [&](std::size_t index) { return Int(it.GetValue(index)); };
    switch (it.m_eCondition) {
        using enum EnumTriggerCondition;
        case CONDITION_EXIST:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_EXIST_DATA{target, value(0)});
        case CONDITION_DESTROY:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_DESTROY_DATA{target});
        case CONDITION_DESTROY_COUNT:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_DESTROY_COUNT_DATA{target, value(0)});
        case CONDITION_ARRIVAL:
            return ToBytes(
                INFO_COMBAT_TRIGGER_CONDITION_ARRIVAL_DATA{target, Place(it, 0), static_cast<float>(it.GetValue(2))});
        case CONDITION_ATTACK_COUNT:
            // Values 0 and 1 together form the content id of the attacker or weapon slot in the
            // record; value 2 is passed on as a plain number.
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_ATTACK_COUNT_DATA{
                target, ObjID(ObjID::MakeContentID(it.GetValue(0), it.GetValue(1))), value(2)});
        case CONDITION_HEALTH:
            // Value 0 is in percent and the record takes a fraction: 50 becomes 0.5.
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_HEALTH_DATA{target, static_cast<float>(it.GetValue(0)) * 0.01f,
                                                                     static_cast<std::int16_t>(it.GetValue(1))});
        case CONDITION_BUFF_COUNT:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_BUFF_COUNT_DATA{
                target, ObjID(EnumCategory::BattleBuff, it.GetValue(0)), value(1)});
        case CONDITION_FLAG_CHECK:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_FLAG_CHECK_DATA{value(0), it.GetValue(1) != 0});
        case CONDITION_LP_FULL:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_LPFULL_DATA{Side(target), Kind(it.GetTarget(1))});
        case CONDITION_TIME:
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_TIME_DATA{value(0)});
        case CONDITION_DISTANCE:
            // The limit is value 2, although the values 0 and 1 aren't used here.
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_DISTANCE_DATA{WithKind({target, it.GetTarget(1)}),
                                                                       static_cast<float>(it.GetValue(2))});
        case CONDITION_STAGE:
            // The first two values change places: the record begins with value 1, followed by
            // value 0.
            return ToBytes(INFO_COMBAT_TRIGGER_CONDITION_STAGE_DATA{value(1), value(0), value(2)});
        default:
            // A type without a case gives an empty block. Record still passes the type on, just
            // without data.
            return {};
    }
}

static std::vector<std::uint8_t> DataOf(const TriggerAction& it) {
    const ObjID target = it.GetTarget(0);
    const auto value = [&](std::size_t index) { return Int(it.GetValue(index)); };
    const auto isSet = [&](std::size_t index) { return it.GetValue(index) != 0; };
    switch (it.m_eAction) {
        using enum EnumTriggerAction;
        case ACTION_CREATE: {
            // Value 5 has two meanings. For a hero it is the squad's category and the unit count
            // is 0; for other units it is the count and the category is 0. A 3 thus means category
            // 3 or three units.
            const bool isHero = it.GetTarget(1).Category() == EnumCategory::Hero;
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_CREATE_DATA{.TeamSide = Side(target),
                                                                  .SquadID = it.GetTarget(2),
                                                                  .SquadCategory = isHero ? value(5) : 0,
                                                                  .UnitID = it.GetTarget(1),
                                                                  .UnitCount = isHero ? 0 : value(5),
                                                                  .Pos = Place(it, 0),
                                                                  .RotZDegree = static_cast<float>(it.GetValue(2)),
                                                                  .MovePos = Place(it, 3),
                                                                  .MoveDelay = value(6),
                                                                  .LineNum = value(7),
                                                                  .BattleType = value(8),
                                                                  .HeroDamage = value(9),
                                                                  .HeroHealth = value(10)});
        }
        case ACTION_DESTROY:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_DESTROY_DATA{target});
        case ACTION_MOVE:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_MOVE_DATA{target, Place(it, 0), isSet(2)});
        case ACTION_USE_SKILL:
            // The targets 0 to 9 are taken up by the places, which is why side, hero and target
            // follow at 10, 11 and 12.
            return ToBytes(
                INFO_COMBAT_TRIGGER_ACTION_SKILL_DATA{.TeamSide = Side(it.GetTarget(10)),
                                                      .HeroKind = Kind(it.GetTarget(11)),
                                                      .TargetID = it.GetTarget(12),
                                                      .SkillID = ObjID(EnumCategory::BattleSkill, it.GetValue(0)),
                                                      .SkillCount = value(1),
                                                      .SkillStartPos = Places(it, 0),
                                                      .SkillDestPos = Places(it, 1)});
        case ACTION_BUFF_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_BUFF_DATA{
                target, ObjID(EnumCategory::BattleSkill, it.GetValue(0)),
                ObjID(EnumCategory::BattleBuff, it.GetValue(1)), it.GetValue(2), value(3)});
        case ACTION_UNIT_HOLD_SET:
            // The flag is value 2. The tutorial's trigger step reads the same index to notice a
            // release, so the two must change together.
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_HOLD_DATA{target, isSet(2)});
        case ACTION_CONTROL_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_CONTROL_DATA{target});
        case ACTION_GAMEOVER_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_GAMEOVER_DATA{value(0)});
        case ACTION_TRIGGER_REMOVE:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_REMOVE_TRIGGER_DATA{it.GetValue(0)});
        case ACTION_FLAG_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_FLAG_DATA{value(0), isSet(1)});
        case ACTION_AUTOMOVE_SET:
            // The flag is turned around: a value of 0 sends true.
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_AUTOMOVE_DATA{!isSet(0)});
        case ACTION_LP_SET:
            // Value 0 is in thousandths here, not in percent as for the health condition: 500
            // becomes 0.5.
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_LP_CHARGE_DATA{
                Side(target), Kind(it.GetTarget(1)), static_cast<float>(it.GetValue(0)) * 0.001f, value(1)});
        case ACTION_COLLISION_SET:
            // Takes all targets that have a kind, not just the first. The flag is value 6.
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_COLLISION_DATA{value(0), WithKind(it.m_TargetInfos), isSet(6)});
        case ACTION_SCRIPT_ORDER:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_SCRIPT_DATA{target, isSet(0)});
        case ACTION_UNIT_FLAG_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_UNIT_FLAG_DATA{target, value(0), isSet(1)});
        case ACTION_ROTATION_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_ROTATION_DATA{target, value(0)});
        case ACTION_BASEORDER_SET:
            return ToBytes(INFO_COMBAT_TRIGGER_ACTION_BASEORDER_DATA{target, value(0)});
        default:
            return {};
    }
}

INFO_COMBAT_TRIGGER_CONDITION_DATA TriggerCondition::Record() const {
    // The type and its data come from the same setting, so the tag fits the layout of the bytes.
    return {m_eCondition.value, DataOf(*this)};
}
INFO_COMBAT_TRIGGER_ACTION_DATA TriggerAction::Record() const {
    return {m_eAction.value, DataOf(*this)};
}

static const engine::Named<TriggerCondition> s_condition;
static const engine::Named<TriggerAction> s_action;

}  // namespace game
