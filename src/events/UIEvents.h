// Events that tell open windows what came of the player's requests, and events between windows.
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {
// Declared only, since a shared_ptr member can hold an incomplete type. Code that reads the
// object's members has to include its definition.
struct CommanderShowObj;

// Rewards and missions. An id among rewards carries its amount in Value1.

struct UI_PACKAGE_OPEN {
    // Static, so a subscriber can name the event by its type alone, without having an instance.
    static constexpr std::string_view ID = GameEvent::ID::UI_PACKAGE_OPEN;
    // Must be spelled out, because the other constructor suppresses the implicit one. The declared
    // constructors also mean that this struct is no aggregate: unlike the other events here, it
    // can't be filled with designated initializers.
    UI_PACKAGE_OPEN() = default;
    // `all` is expected to include the lucky rewards, since their amounts are subtracted from it.
    UI_PACKAGE_OPEN(const std::vector<ObjID>& all, const std::vector<ObjID>& lucky);
    // Whoever fills these fields directly, after default construction, bypasses the subtraction
    // and has to keep the lucky amounts out of rewards himself.
    std::vector<ObjID> rewards, luckyRewards;  // what luck added is only in luckyRewards
};
struct UI_GACHA_UPDATE {  // a purchase brought tickets for a draw
    static constexpr std::string_view ID = GameEvent::ID::UI_GACHA_UPDATE;
    // The amount is the mapped value here, not the key's Value1 as in the reward lists.
    std::map<ObjID, std::int64_t> PurchaseItemList;  // how many of each item
};
struct UI_ATTENDANCE_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_ATTENDANCE_REWARD;
    // A map holds one step per type: a second step for the same type replaces the first through
    // operator[], but is ignored by insert.
    std::map<std::int64_t, std::int64_t> AttendanceType_Step;  // the step that was rewarded, by type
};
struct UI_MISSION_REWARD_RECEIVE {
    static constexpr std::string_view ID = GameEvent::ID::UI_MISSION_REWARD_RECEIVE;
    // The empty braces give the value zero without naming an enumerator, so the enum's full
    // definition isn't needed for it.
    EnumMissionType type{};
    std::int64_t KIND = 0;
    std::vector<ObjID> items;
    bool IsADReward = false;  // for watching an advert
};
struct UI_POINT_REWARD_RECEIVE_NOTICE {  // also raised as UI_POINT_BONUS_REWARD_RECEIVE_NOTICE
    // Both ids come with the same fields, none of which says which id was raised. A receiver that
    // must tell them apart has to go by the id it was called for.
    static constexpr std::string_view ID = GameEvent::ID::UI_POINT_REWARD_RECEIVE_NOTICE;
    std::int32_t groupID = 0, serialID = 0;
};
struct UI_EXPLORE_BATTLE_POINT_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_EXPLORE_BATTLE_POINT_REWARD;
    std::int64_t StepKIND = 0;
};
struct UI_SUPPRESSION_CHAPTER_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_SUPPRESSION_CHAPTER_REWARD;
    std::int64_t RewardKIND = 0;
};
struct UI_FORGOTTENLAB_DAILY_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_FORGOTTENLAB_DAILY_REWARD;
    std::int64_t RewardKIND = 0;
};
struct UI_FORGOTTENLAB_FIRST_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_FORGOTTENLAB_FIRST_REWARD;
    // A stage, where the daily and point events carry a reward. All three are plain 64-bit
    // integers, so the compiler won't notice if one is passed for another.
    std::int64_t StageKIND = 0;
};
struct UI_FORGOTTENLAB_POINT_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::UI_FORGOTTENLAB_POINT_REWARD;
    std::int64_t RewardKIND = 0;
};
struct UI_GUILD_FESTIVAL_POINT_REWARD {
    // The constant's name differs from the struct's. Take the id from this member rather than
    // deriving it from the struct's name, or the subscription and the event won't match.
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD;
    std::int64_t RewardKIND = 0;
};
struct UI_BUILDING_EVENT_REWARD_RECEIVE {
    static constexpr std::string_view ID = GameEvent::ID::UI_BUILDING_EVENT_REWARD_RECEIVE;
    eBuildingKind buildingKind{};
    std::int32_t buildingLV = 0;  // the highest level among such buildings
};
struct UI_ROULETTE_PURCHASE_NOTICE {
    static constexpr std::string_view ID = GameEvent::ID::UI_ROULETTE_PURCHASE_NOTICE;
    std::vector<ObjID> RouletteRewards;
};
struct UI_SHOW_GUILD_TAX_GAIN_EFFECT {
    static constexpr std::string_view ID = GameEvent::ID::UI_SHOW_GUILD_TAX_GAIN_EFFECT;
    ObjID TargetOID;  // the field object that the tax came from
    // One amount per resource, iterated in ascending order of the enum's values and not in the
    // order of insertion.
    std::map<EnumResourcePoint, std::int64_t> dicTax;
};

// Chat

enum class ChatTab { NORMAL, GUILD, LANGUAGE, PERSONAL, END };

struct UI_CHATROOM_CREATED {
    static constexpr std::string_view ID = GameEvent::ID::UI_CHATROOM_CREATED;
    std::int64_t RoomID = 0;
};
struct UI_CHATROOM_INFO_GET {
    static constexpr std::string_view ID = GameEvent::ID::UI_CHATROOM_INFO_GET;
    std::int64_t RoomID = 0;
};
struct UI_CHATPOPUP_PLAYER_KICKED {  // raised as UI_CHATPOPUP_LEAVE_ROOM when the player chose to leave
    // Nothing in the fields tells a kick from a voluntary leave; only the id under which the event
    // is raised does.
    static constexpr std::string_view ID = GameEvent::ID::UI_CHATPOPUP_PLAYER_KICKED;
    std::int64_t RoomID = 0;
};
struct UI_CHATROOM_PERSONAL {
    static constexpr std::string_view ID = GameEvent::ID::UI_CHATROOM_PERSONAL;
    std::int64_t TargetUserID = 0;
};
struct UI_CHAT_TAB_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::UI_CHAT_TAB_CHANGED;
    ChatTab tab = ChatTab::NORMAL;
    // On by default, so an event that sets nothing but the tab also asks for the first room.
    bool SelectFirstRoom = true;
};
struct UI_OPEN_CHATPOPUP_PERSONAL {
    static constexpr std::string_view ID = GameEvent::ID::UI_OPEN_CHATPOPUP_PERSONAL;
    std::int64_t TargetUserID = 0;
    std::string TargetUserName;
};
struct UI_VOICECHAT_ERROR {
    static constexpr std::string_view ID = GameEvent::ID::UI_VOICECHAT_ERROR;
    std::string error;
};
struct UI_VOICECHAT_SPEECH_DETECTED {
    static constexpr std::string_view ID = GameEvent::ID::UI_VOICECHAT_SPEECH_DETECTED;
    // The voice chat events identify a user by name, while the text chat events above use numeric
    // ids.
    std::string userName;
    // The event reports both edges: true when speech begins, false when it ends. A receiver that
    // handles only true would leave its indicator on.
    bool isSpeaking = false;
};
struct UI_VOICECHAT_USER_MUTED {
    static constexpr std::string_view ID = GameEvent::ID::UI_VOICECHAT_USER_MUTED;
    std::string userName;
    bool isMuted = false;
};
struct UI_VOICECHAT_VOICE_QUALITY_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::UI_VOICECHAT_VOICE_QUALITY_CHANGED;
    std::string userName;
    double audioEnergy = 0;
};

// Mail

struct UI_MAIL_DELETE {
    static constexpr std::string_view ID = GameEvent::ID::UI_MAIL_DELETE;
    // Unsigned, whereas mailID in UI_MAIL_STATE_CHANGE is signed. Comparing the two converts the
    // signed one, so a negative value would become a huge positive one.
    std::vector<std::uint64_t> lst_DeleteIDs;
};
struct UI_MAIL_STATE_CHANGE {
    // The id has LOCK in its name and the struct hasn't, so a search for the struct's name won't
    // find the constant.
    static constexpr std::string_view ID = GameEvent::ID::UI_MAIL_LOCK_STATE_CHANGE;
    std::int64_t mailID = 0;
    bool isLock = false;
};

// Equipment, commander and guild

struct UI_EQUIPMENT_UPGRADE {
    static constexpr std::string_view ID = GameEvent::ID::UI_EQUIPMENT_UPGRADE;
    ObjID equipmentObjID;
};
struct UI_EQUIPMENT_AWAKENUPGRADE {
    static constexpr std::string_view ID = GameEvent::ID::UI_EQUIPMENT_AWAKENUPGRADE;
    ObjID equipmentObjID;
    // An attempt can fail and still be reported, so receivers must check this before they
    // celebrate. It reads as failure unless the sender sets it.
    bool awakenSuccess = false;
};
struct UI_COMMANDER_EQUIPMENT_UPGRADE {
    static constexpr std::string_view ID = GameEvent::ID::UI_COMMANDER_EQUIPMENT_UPGRADE;
    ObjID equipmentObjID;
    // The old and new states travel together, so a receiver can show the change without having
    // remembered the earlier values.
    std::int64_t prevLV = 0, prevExp = 0;
    std::int64_t currLV = 0, currExp = 0;
};
struct UI_INFO_TARGETUSER_DATA {
    static constexpr std::string_view ID = GameEvent::ID::UI_INFO_TARGETUSER_DATA;
    // Shared ownership lets a receiver keep the data after the event is gone; const keeps
    // receivers from changing it for one another. Null unless the sender sets it.
    std::shared_ptr<const CommanderShowObj> pCommanderShowObj;
};
struct UI_GUILD_CELEBRATE_POPUP {
    static constexpr std::string_view ID = GameEvent::ID::UI_GUILD_CELEBRATE_POPUP;
    bool bGuildCreate = false;  // false: the player joined the guild
};
struct UI_GUILD_RECOMMEND_POPUP {
    static constexpr std::string_view ID = GameEvent::ID::UI_GUILD_RECOMMEND_POPUP;
    std::int32_t infoIndex = 0;  // for CLIENT_GUILD_INFO::GetRecommendTextKey
};
struct UI_GUILD_ROLE_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::UI_GUILD_ROLE_CHANGED;
    // User ids are unsigned here but signed in the chat events, so convert explicitly before
    // comparing them.
    std::uint64_t PrevUserID = 0, CurUserID = 0;
    std::uint64_t RoleKIND = 0;
};
struct UI_SERVER_INVASION_USER_DELETE {
    static constexpr std::string_view ID = GameEvent::ID::UI_SERVER_INVASION_USER_DELETE;
    std::uint64_t UserID = 0;
};

// Field map

struct UI_CLICK_FIELDOBJECT {
    static constexpr std::string_view ID = GameEvent::ID::UI_CLICK_FIELDOBJECT;
    ObjID fieldObjectID;
};
struct UI_SHOW_FIELD_SELECT_MENU {  // an object on the field map was selected or deselected
    static constexpr std::string_view ID = GameEvent::ID::UI_SHOW_FIELD_SELECT_MENU;
    // No field says whether the object was selected or deselected; a receiver has to learn that
    // from elsewhere.
    ObjID TargetOID;
};
struct UI_NAMETAG_SCOUNTINFO_CHANGE {
    static constexpr std::string_view ID = GameEvent::ID::UI_NAMETAG_SCOUNTINFO_CHANGE;
    ObjID TargetOID;
};

// Shops, arena and operations

struct UI_MARKET_PURCHASE {
    static constexpr std::string_view ID = GameEvent::ID::UI_MARKET_PURCHASE;
    // UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE has the same field; the separate types and ids keep
    // purchases in the two markets apart.
    ObjID updateItem;
};
struct UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE {
    static constexpr std::string_view ID = GameEvent::ID::UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE;
    ObjID updateItem;
};
struct UI_UPDATE_GLOBAL_PVP_BATTLE_REPLAY_LIST {
    static constexpr std::string_view ID = GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_REPLAY_LIST;
    bool isAttack = false;
};
struct UI_SEASON_PASS_PURCHASE {
    static constexpr std::string_view ID = GameEvent::ID::UI_SEASON_PASS_PURCHASE;
    std::int32_t Season = 0;
    bool BuffState = false;
};
struct UI_OPERATION_MISSION_START {
    static constexpr std::string_view ID = GameEvent::ID::UI_OPERATION_MISSION_START;
    // Only 32 bits, unlike the 64-bit KIND fields elsewhere. A 64-bit variable put in braces is a
    // narrowing conversion and won't compile without a cast.
    std::int32_t missionKind = 0;
};
struct UI_OPERATION_MISSION_CANCEL {
    static constexpr std::string_view ID = GameEvent::ID::UI_OPERATION_MISSION_CANCEL;
    // Cancelling names an object while starting names a kind, so the two events can't be paired by
    // comparing their fields.
    ObjID unitMissionObj;
};

// Screens

struct UI_NPC_MODEL_ACTION_EVENT {  // a request of a window succeeded, and the figure in the window reacts
    static constexpr std::string_view ID = GameEvent::ID::UI_NPC_MODEL_ACTION_EVENT;
    // A view owns no text, and copying the event doesn't copy the characters. They must outlive
    // each copy, as those of a string literal do.
    std::string_view ownerType;  // the window's class
};

// _First (0) and _Max (8) are bounds, not phases. The phases are the values 1 to 7 between them,
// so a new one belongs before _Max.
enum class eLoadingCategory {
    _First,
    INITIAL,
    Authorize,
    PATCH,
    QDT,
    NetLoading,
    LoadScene,
    InitGame,
    _Max,
};
struct UI_TITLE_LOADING_PROGRESS {
    static constexpr std::string_view ID = GameEvent::ID::UI_TITLE_LOADING_PROGRESS;
    // The bound serves as "not set", since it is no real phase.
    eLoadingCategory category = eLoadingCategory::_Max;
    // A fraction: half done is 0.5, not 50.
    float percent = 0;  // 1: complete
    std::string log;
};

// The underscored names are markers around two groups, so a slot's group follows from its range:
// FlashSale (9) lies between _TOP_BEGIN_ (1) and _TOP_END_ (12), WorldCity (18) between
// _CENTER_BEGIN_ (13) and _CENTER_END_ (19). A new slot must go inside its group's markers.
enum class eDynamicSlotCategory {  // of the main screen's right menu
    None,
    _TOP_BEGIN_,
    Advertise,
    MainShop,
    OneDallarShop,
    Weekly,
    NewPlayerEvent,
    ExploreBattle,
    NewbiePass,
    FlashSale,
    LimitedShop,
    Cut,
    _TOP_END_,
    _CENTER_BEGIN_,
    CityOccupation,
    InvaderDefense,
    InvaderRaid,
    ServerInvasion,
    WorldCity,
    _CENTER_END_,
};
struct UI_POPUP_CLOSE {
    static constexpr std::string_view ID = GameEvent::ID::UI_POPUP_CLOSE;
    // None means that the closed popup belongs to no slot.
    eDynamicSlotCategory ecategory = eDynamicSlotCategory::None;
};

}  // namespace game
