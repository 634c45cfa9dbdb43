// What a view tells each kind of plate over its object. kClass names the class that shows the plate, and that class
// calls the struct its PARAM.
//     plates.Keep(this, isOnScreen, Plate::Name{.AlwaysShowName = false});
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "engine/SceneObject.h"

namespace game::Plate {

// Everywhere

struct NoticeIcon {
    static constexpr std::string_view kClass = "GUI_HUDNoticeIcon";
    eWorldObjectOrder operation{};
    std::uint64_t productKind = 0;      // of the hero, unit, item or treasure
    std::vector<std::int64_t> listIDs;  // timed tasks that need help, or the stage of a suppression
    bool isAimLoop = true;              // its animation draws attention
    bool isDimd = false, isCheck = false;
    int readyBattleNumber = 0;  // with FieldReadyBattle: the march's place in the queue of battles
};

struct TimedTask {
    static constexpr std::string_view kClass = "GUI_HUDTimedTaskPlate";
    std::int64_t timedTaskID = 0;             // a task of the player; 0: use the members below
    std::int64_t BeginTime = 0, EndTime = 0;  // time span of anything else that goes on there
    std::optional<float> fPercent;            // progress from 0 to 1, shown as "45.7%"
    std::optional<float> fTime;               // seconds, shown instead of the percentage
};

struct WarTalk {
    static constexpr std::string_view kClass = "GUI_HUDWarTalk";
    enum class EnumTalkUIType { Default, Sprite, OnlyText, OnlyText_Custom };
    std::string SpriteKey;  // the portrait; empty: only the text is shown
    std::string Message;    // key of the text
    EnumTalkUIType UIType = EnumTalkUIType::Default;
};

// On the field map

struct Name {
    static constexpr std::string_view kClass = "GUI_HUDNamePlate";
    bool AlwaysShowName = true;     // else only while the object is selected
    bool isCheckLoopState = false;  // hides the name while the camera is far away
    bool isMyGuildRaidMonster = false;
    float HPRate = 0;  // health of that monster, from 0 to 1
};

struct MarchTalk {
    static constexpr std::string_view kClass = "GUI_HUDTimedTaskReady";
    enum class UIType {
        NONE,
        MONSTER_BATTLE_WAIT,   // the seconds until a battle begins
        EMPIRE_SUBTITLE,       // what a monster says about the march between it and the player
        GUILD_RESOURCE_DOUBLE  // appears and disappears by turns
    };
    UIType eUIType = UIType::NONE;
    ObjID id;                 // of the march
    bool attackedMe = false;  // the monster marches, not the player
};

struct Bonus {
    static constexpr std::string_view kClass = "GUI_HUDBonus";
    enum SpriteType : std::uint32_t { None, Times, Percent };
    std::string spriteKey;
    std::uint32_t spriteObjType = None;
};

struct SiegeTime {
    static constexpr std::string_view kClass = "GUI_HUDTimeCountPlate";
    bool isOverIcon = false;  // over an icon of the far field map, the plate grows with the distance
};

struct MissileHit {
    static constexpr std::string_view kClass = "GUI_HUDMissileHit";
    engine::Vec3 position{};
    std::string strTextKey;
    int nValue = 0;
};

struct RegionChange {
    static constexpr std::string_view kClass = "GUI_HUD_Field_BubbleText";
    enum class BubleTextType { Buble_UnLockRegion, Buble_LimitRegion, Buble_NONE };
    BubleTextType eType = BubleTextType::Buble_NONE;
};

struct IconMark {
    static constexpr std::string_view kClass = "GUI_HUD_Field_Headup";
};

struct Bookmark {
    static constexpr std::string_view kClass = "GUI_HUD_Field_BookMark";
};

struct Server {  // a server on the globe
    static constexpr std::string_view kClass = "GUI_HUDServerInfo_1";
    EnumGameServerType eServerType{};
    std::uint64_t nServerID = 0;
};

struct RallyBattle {
    static constexpr std::string_view kClass = "GUI_HUDUnionPlate";
    ObjID attackingTaskID;  // the rally's march
};

// In the home base

struct BuildingName {
    static constexpr std::string_view kClass = "GUI_HUDTerritoryNamePlate";
    bool isShown = false;  // shows or hides the name at once, without fading
};

struct Level {
    static constexpr std::string_view kClass = "GUI_HUDLevelPlate";
    bool showUpgrade = false;
};

struct Work {
    static constexpr std::string_view kClass = "GUI_HUDTimedTaskNotice";
    std::int64_t timedTaskID = 0;
    EnumCategory iconCategory{};  // of what is made
    std::int64_t iconKind = 0;
    std::optional<float> fPercent, fTime;  // instead of a task: progress from 0 to 1, and seconds
};

struct FreeFinish {
    static constexpr std::string_view kClass = "GUI_HUDVIPAssignIcon";
    std::int64_t timedTaskID = 0;
};

struct Harvest {
    static constexpr std::string_view kClass = "GUI_HUDResource";
    eBuildingKind buildingKind{};
    float harvestRate = 0;  // how full its gauge is
};

struct Production {
    static constexpr std::string_view kClass = "GUI_HUDResourceProduction";
    int value = 0;
    EnumResourcePoint resource{};  // if set, its picture is shown instead of the value
};

struct NewUnits {
    static constexpr std::string_view kClass = "GUI_HUDProductionNotice";
    std::string Name;
    int Count = 0;
    EnumCategory Category{};
    std::int64_t KIND = 0;
};

struct District {
    static constexpr std::string_view kClass = "GUI_HUDDistrict";
};

struct Unlock {
    static constexpr std::string_view kClass = "GUI_HUDUnlock";
    bool openable = false;
    eBuildingKind kind{};           // the building; none for a district
    std::function<void()> ClickCB;  // for a district: called at the first touch
};

struct PuppetNotice {
    static constexpr std::string_view kClass = "GUI_HUDNoticePuppetIcon";
    enum class HUDType {
        None,
        BarrackOfficerReward,
        HeroHudICon,
        NanoModeActiveICon,
        RunWayIcon,
        HarborEvent,
        NanoDefenceMode
    };
    HUDType hudtype = HUDType::None;
    std::uint64_t productKind = 0;  // of the hero, or of the harbour's event
    float hudSize = 1;
    engine::Ref<engine::SceneObject> OwnerObecjt;  // for a monster or a runway: a touch calls this object's OnClick
    int newCount = 0;                              // rewards that wait
    bool isNoCount = false;                        // shows only a mark, without that number
};

struct PuppetTalk {
    static constexpr std::string_view kClass = "GUI_HUDPuppetTalk";
    enum class ShowType { Normal, Sprite };
    std::string Message;
    float Size = 1;
    std::int64_t HeroKIND = 0;
    ShowType UIType = ShowType::Normal;
    bool isBigBG = true, isOffset = false;
};

// In battle

struct SquadLeader {
    static constexpr std::string_view kClass = "GUI_HUDHeadUPIcon";
    ObjID hero, squadID;
    bool IsPlayer = false;  // on the player's side
};

struct Loot {
    static constexpr std::string_view kClass = "GUI_HUDBattleRewardDirector";
    std::vector<ObjID> rewards;  // of a structure that has just been destroyed
};

}  // namespace game::Plate
