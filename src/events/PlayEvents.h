// Events of the player's troops, heroes, items and progress that aren't changes of the data itself.
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {
// Both are only declared here to spare their headers: a shared_ptr can hold an incomplete type,
// and a scoped enum without a stated base is an int, so AddData can take it by value. Giving the
// enum another base at its definition would clash with this line.
struct HeroShowObj;
enum class eObjContainerProcess;

// Troops and heroes

struct UNIT_ASSIGN_DIRECT {  // a building has finished units
    static constexpr std::string_view ID = GameEvent::ID::UNIT_ASSIGN_DIRECT;
    // The units gained are curCount minus prevCount: 40 before and 55 after means 15 new ones. A
    // count whose step was never reported stays 0, so without the PreProcess step all 55 would
    // look new.
    struct AssignPack {
        std::int32_t prevCount = 0, curCount = 0;
    };
    // Notes how many such units the player has, before (PreProcess) and after (PostUpserted) the new ones.
    void AddData(eObjContainerProcess step, const ObjID& unit, std::int32_t count);
    // The pair keeps equal kinds of different categories apart. It sorts by category first, so a
    // loop over the map meets the kinds of one category together.
    std::map<std::pair<EnumCategory, std::uint64_t>, AssignPack> AssignPacks;  // by category and kind
};
struct SQUAD_UPDATE {
    static constexpr std::string_view ID = GameEvent::ID::SQUAD_UPDATE;
    std::vector<ObjID> squadIDs;
    // One flag covers the whole list, so squads that differ in it need separate events.
    bool unregistered = false;
};
// Unlike SQUAD_UPDATE it has no unregistered flag, so a receiver can't learn from it that a squad
// was unregistered.
struct SQUAD_UPDATE_AUTO {
    static constexpr std::string_view ID = GameEvent::ID::SQUAD_UPDATE_AUTO;
    std::vector<ObjID> squadIDs;
};
struct SQUAD_SKIN_UI_UPDATE {
    static constexpr std::string_view ID = GameEvent::ID::SQUAD_SKIN_UI_UPDATE;
    std::int32_t SetSkinKIND = 0;
};
struct AFTER_CONTENT_HERO_ASSGIN_SQUAD {  // heroes joined the player
    static constexpr std::string_view ID = GameEvent::ID::AFTER_CONTENT_HERO_ASSGIN_SQUAD;
    std::vector<ObjID> HeroIDs;
};
struct HERO_INFO_ACK_COMPLETE {
    static constexpr std::string_view ID = GameEvent::ID::HERO_INFO_ACK_COMPLETE;
    // Sharing ownership keeps the object alive for as long as a receiver holds a copy of the
    // event; const stops receivers from changing it for each other.
    std::shared_ptr<const HeroShowObj> pHeroShowObj;
};

// Items and rewards. An id among rewards carries its amount in Value1.

struct USE_ITEM_EVENT {
    static constexpr std::string_view ID = GameEvent::ID::USE_ITEM_EVENT;
    ObjID UseItemID;
    bool bApplyCustomizing = false;
};
struct DISPATCH_GACHA_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_GACHA_REWARD;
    std::int64_t GachaKind = 0;
    std::int32_t GachaCount = 0;
    std::vector<ObjID> RewardList, LuckyRewardList;
};
struct DISPATCH_NANOMODE_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_NANOMODE_REWARD;
    std::vector<ObjID> RewardList;
};
// Carries the same data as DISPATCH_NANOMODE_REWARD; only the ID tells a receiver which of the two
// rewards it got.
struct DISPATCH_SUPPRESSION_SWEEP_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_SUPPRESSION_SWEEP_REWARD;
    std::vector<ObjID> RewardList;
};
struct SHOP_BONUSREWARD_REFRESH {
    // The ID's constant has a DISPATCH_ prefix that the struct lacks, so search for both names
    // when looking for receivers.
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_SHOP_BONUSREWARD_REFRESH;
    std::int32_t Index = 0;  // which of the package's rewards
    // Index counts within this package, so a receiver has to compare both fields.
    std::int32_t PackageKind = 0;
};
struct UPDATE_COMMANDER_EQUIPLOCK {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_COMMANDER_EQUIPLOCK;
    ObjID id;
};

// Progress

struct DISPATCH_HIDE_BUILDING_LV {
    static constexpr std::string_view ID = GameEvent::ID::DISPATCH_HIDE_BUILDING_LV;
    bool IsShow = false;
};
struct START_HOT_TIME_EVENT {
    // The constant's name differs from the struct's; receivers have to register under this one.
    static constexpr std::string_view ID = GameEvent::ID::UI_HOTTIME_TIMETASK_EVENT;
    ObjID HotTime_EventID;
};
struct TRIGGEREVENT_COMPLETE_CONDITION {
    static constexpr std::string_view ID = GameEvent::ID::TRIGGEREVENT_COMPLETE_CONDITION;
    ObjID TriggerEventID;
};
struct INSERT_CHAPTER_MISSION_UNLOCK {
    static constexpr std::string_view ID = GameEvent::ID::INSERT_CHAPTER_MISSION_UNLOCK;
    // This is 32 bits wide, while MissionKIND in the start event below has 64, so passing a value
    // from there to here narrows it.
    std::int32_t kind = 0;
};
struct INSERT_CHAPTER_MISSION_START {
    static constexpr std::string_view ID = GameEvent::ID::INSERT_CHAPTER_MISSION_START;
    std::int64_t MissionKIND = 0;
};
struct DATA_BASE_INFO_STORY {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_STORY;
    // A key alone doesn't mean that the item still exists: check its value first. One event can
    // mix updates and removals, but holds each id once.
    std::map<ObjID, bool> updatedItemDic;  // true: removed
};
struct UPDATE_UI_NEWMARK_INFO {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_UI_NEWMARK_INFO;
    std::vector<EnumNewMark> newMarkList;
};
struct UPDATE_FREE_TUTORIAL_DATA {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_FREE_TUTORIAL_DATA;
    std::int64_t TutorialKIND = 0;
    bool IsFinish = false;
};
struct GUILD_HELP_REQUEST {  // members were asked to speed up these timed tasks
    static constexpr std::string_view ID = GameEvent::ID::GUILD_HELP_REQUEST;
    std::vector<std::int64_t> listIDs;
};

// Developer tools

struct DEBUG_BATTLE_BUFF_VALUE_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::DEBUG_BATTLE_BUFF_VALUE_CHANGED;
    TeamSide eTeamSide = TeamSide::TEAM_SIDE_FIRST;
    EnumStatType eStatType = EnumStatType::STAT_DAMAGE;
    // The default is the neutral value rather than 0, so an event raised without setting it asks
    // for no change.
    std::int32_t BuffValue = 10'000;  // 10000: as without the buff
};
struct DEBUG_BATTLE_UNIT_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::DEBUG_BATTLE_UNIT_CHANGED;
    TeamSide teamSide = TeamSide::TEAM_SIDE_FIRST;
    // Both start at -1, which is no position in a list, so the sender has to set them to point at
    // a unit's place.
    std::int32_t squadIndex = -1, order = -1;
    ObjID unitID;
};
// Has no order field, unlike DEBUG_BATTLE_UNIT_CHANGED: the side and the squad's index alone say
// where the hero belongs.
struct DEBUG_BATTLE_UNIT_HERO_KIND_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::DEBUG_BATTLE_UNIT_HERO_KIND_CHANGED;
    TeamSide teamSide = TeamSide::TEAM_SIDE_FIRST;
    std::int32_t squadIndex = -1;
    ObjID unitID;
};

}  // namespace game
