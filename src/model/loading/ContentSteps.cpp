/*
 * Puts the player's state, which the server sends as one INFO_BASE, into the containers and
 * managers that hold it. kSteps pairs kinds of content with functions that take this data, and
 * FindContentStep hands out a pair, so the caller decides which steps run and in what order. Many
 * steps are just Fill, which replaces a container's records; the Load functions do what needs more
 * than that. Steps share User, Field and MyGuild, so some rely on another having run before.
 */
#include "model/loading/ContentSteps.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/LabContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/events/WorldWarManager.h"
#include "model/field/BookMarkContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "model/missions/WorldMissionHistoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/ContentStateManager.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/PushOptionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/RoleManager.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserVIPData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitSocketContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "net/proto/INFO_BASE.h"
#include "requests/Chat.h"

namespace game {

using Data = proto::INFO_BASE;

// The common case: a list of records replaces what a container holds.
template <auto Records, auto Container>
static void Fill(const Data& data) {
    // Without Clear(), things lost since the last load would remain: a container with A and B that
    // now gets only B must end with B alone. An empty list therefore empties the container.
    auto& container = Container();
    container.LockGameEvent([&] {
        container.Clear();
        container.Upsert((data.*Records)());
    });
}
// For contents that arrive later, by messages of their own.
static void Nothing(const Data&) {}

// Without a chronicle record the times and steps stay as they were. With one, Fill replaces the
// steps, even by an empty list.
static void LoadServerChronicle(const Data& data) {
    const auto* const chronicle = data.ChronicleInfo();
    if (!chronicle) return;
    User& user = User::Instance();
    user.ChronicleStartTime = chronicle->StartTime();
    user.ChronicleTimePer = chronicle->TimePer();
    user.UserChronicleJoinTime = chronicle->JoinTime();
    Fill<&Data::ChronicleStep, &User::ChronicleStepContainer>(data);
}

// The user's data is set first and the field looked up last, because InitFieldLookup takes its
// position from User. Field objects are stored without clearing the container first, unlike the
// locked regions.
static void LoadUser(const Data& data) {
    if (!data.UserGameObject().empty()) User::Instance().SetIsleData(data.UserGameObject()[0]);
    User::UserBaseData().LockGameEvent([&] {
        if (!data.User().empty()) User::UserBaseData().SetData(data.User()[0]);
        if (!data.Commander().empty()) User::UserBaseData().SetData(data.Commander()[0]);
    });
    Global::RoleManager().GrantBuffs();  // titles may have arrived before the player's data
    Fill<&Data::LockRegion, &Field::LockRegionManager>(data);
    Field::FieldObjectContainer().Upsert(data.UserGameObject());
    // Nothing below this return runs when the player is already on the field, so whatever each
    // load needs belongs above it.
    if (GameFlow::IsAt(StageType::StageField)) return;  // the player goes on looking where he was
    Field::Instance().InitFieldLookup({User::Instance().PosX, User::Instance().PosY}, EnumLODType::LOD_1);
}

// While the connection was lost, the player may have been thrown out of his guild, or let into one.
static void TellOfGuild(const ObjID& before, const ObjID& now) {
    auto& hub = GameEventHandler::Instance();
    // Going from one guild to another has both ids set and adds QUIT, then JOIN. The same id
    // before and after, or none both times, adds neither.
    if (before == now) return;
    if (!before.IsEmpty()) hub.AddUpdatedEvent(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT);
    if (!now.IsEmpty()) hub.AddUpdatedEvent(GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN);
}
// User gets the new guild while MyGuild still holds the old one, and TellOfGuild compares the two.
// It must therefore run before MyGuild::Clear(). GuildID is emptied at the start so that a missing
// record counts as having no guild.
static void LoadGuild(const Data& data) {
    const bool hasGuild = !data.Guild().empty();
    User::Instance().GuildID = {};
    if (hasGuild) User::Instance().SetGuildData(data.Guild()[0]);
    TellOfGuild(MyGuild::GuildID(), User::Instance().GuildID);
    MyGuild::Clear();
    if (!hasGuild) return;
    MyGuild::SetData(data.Guild()[0]);
}
// Has to run after LoadGuild, which clears MyGuild and would otherwise do so after the members
// were stored.
static void LoadGuildMembers(const Data& data) {
    MyGuild::SetMembers(data.GuildMember());
}

// Unlike Fill, this doesn't clear first, so tasks that are already held aren't dropped here for
// being absent from the data.
static void LoadFieldTasks(const Data& data) {
    Field::FieldTaskContainer().LockGameEvent([&] { Field::FieldTaskContainer().Upsert(data.FieldTask()); });
}
// The inventory reads these tasks too: an item's usable count is one lower while a task works on
// it, so Count() can change here without a new item record.
static void LoadTimedTasks(const Data& data) {
    User::UserTimedTaskManager().LockGameEvent([&] { User::UserTimedTaskManager().Reload(data.TimedTask()); });
}

static void LoadInventory(const Data& data) {
    Fill<&Data::Item, &User::InventoryContainer>(data);
    // Must come after Fill, so that the treasures of the first load are taken as known and not
    // announced. The flag is never set back; on a later load, elements that grew in between show
    // as changed.
    User::InventoryContainer().SetTreasureDataInited();
    // Raised last, so that listeners who read the inventory find the new items.
    Raise(GameEvent::ID::DATA_BASE_INFO_ITEM_CLEAR);
}

// Only the presets are taken from the commander record here; LoadUser passes the same record to
// UserBaseData. Without a record the presets stay, but the equipment slots are replaced either
// way.
static void LoadCommander(const Data& data) {
    if (!data.Commander().empty()) {
        const auto& commander = data.Commander()[0];
        auto& presets = User::CommanderPresetContainer();
        presets.LockGameEvent([&] { presets.Set(commander.Preset(), commander.CurrPreset()); });
    }
    Fill<&Data::EquipmentSlot, &User::EquipmentSlotContainer>(data);
}

// A missing record leaves the earlier VIP data in place, where Fill would have emptied it.
// LoadEnvironment does the same.
static void LoadVIP(const Data& data) {
    if (data.VIP().empty()) return;
    User::UserVIPData().LockGameEvent([&] { User::UserVIPData().SetData(data.VIP()[0]); });
}

static void LoadEnvironment(const Data& data) {
    if (!data.Environment().empty()) User::PushOptionContainer().SetData(data.Environment()[0]);
}

static void LoadAdHistory(const Data& data) {
    Fill<&Data::AdHistory, &User::AdHistoryContainer>(data);
    // Confirmed adverts come in a list of their own and are cleared by a call of their own before
    // the new ones go in.
    User::AdHistoryContainer().ClearConfirmedAD();
    for (const auto& advert : data.ConfirmedAd()) User::AdHistoryContainer().InsertConfirmedAD(advert);
}

// Missions that are still the same keep their guides.
static void LoadMissions(const Data& data) {
    auto& missions = User::MissionContainer();
    // An empty list goes to Clear(), so Refresh() is called only when there are missions to take
    // over.
    missions.LockGameEvent([&] { data.Mission().empty() ? missions.Clear() : missions.Refresh(data.Mission()); });
}

static void LoadSeasonPass(const Data& data) {
    auto& season = User::SeasonPassHistoryContainer();
    // OrEmpty stands in for a record that wasn't sent, so SetSeasonPass runs on each load and not
    // only when there is a season.
    season.LockGameEvent([&] { season.SetSeasonPass(proto::OrEmpty(data.SeasonPassHistory())); });
}
static void LoadWorldWar(const Data& data) {
    WorldWarManager::Instance().UpdateScheduleInfo(data.WorldWarInfo());
}
// The season is updated whether or not a battle is going on, but the matches only when the record
// names a field task. With an empty id the function returns before Clear(), and the matches held
// stay.
static void LoadGlobalPVP(const Data& data) {
    const auto* const record = data.GlobalPVP();
    if (!record) return;
    auto& pvp = GlobalPvpBattleManager::Instance();
    pvp.battleFieldTaskID = record->FieldTaskID();
    if (record->SeasonInfo()) pvp.UpdateSeasonInfo(*record->SeasonInfo());
    if (pvp.battleFieldTaskID.IsEmpty()) return;
    pvp.matches.Clear();
    if (record->DefenderInfo()) pvp.matches.Upsert(*record->DefenderInfo());
}
static void LoadServerInvasion(const Data& data) {
    ServerInvasionManager::Instance().Load(data.InvasionInfo());
}

// Takes nothing from the data; the nickname is asked for with a request of its own.
static void LoadChatRoomName(const Data&) {
    SendHandle::SendGetChatRoomNickname();
}

// Fill takes its list and its container as template arguments, so each combination is a function
// with the same signature as the Load functions. Contents with Nothing are listed too, which lets
// FindContentStep tell them from unknown ones. A second row for the same content would not be
// found, as the search stops at the first.
static constexpr ContentStep kSteps[] = {
    {EnumUserContents::Inventory, LoadInventory},
    {EnumUserContents::EquipInventory, Fill<&Data::EquipItem, &User::EquipInventoryContainer>},
    {EnumUserContents::ServerChronicle, LoadServerChronicle},
    {EnumUserContents::User, LoadUser},
    {EnumUserContents::Asset, Fill<&Data::Asset, &User::ResourcePointContainer>},
    {EnumUserContents::Customizing, Fill<&Data::Customizing, &User::CustomizingContainer>},
    {EnumUserContents::CommanderSkin, Fill<&Data::CommanderSkin, &User::CommanderSkinContainer>},
    {EnumUserContents::Commander, LoadCommander},
    {EnumUserContents::Building, Fill<&Data::Building, &User::BuildingContainer>},
    {EnumUserContents::Unit, Fill<&Data::Unit, &User::UnitContainer>},
    {EnumUserContents::UnitStat, Fill<&Data::UnitStat, &User::UnitStatContainer>},
    {EnumUserContents::UnitSocket, Fill<&Data::UnitSocket, &User::UnitSocketContainer>},
    {EnumUserContents::Lab, Fill<&Data::Lab, &User::LabContainer>},
    {EnumUserContents::Attendance, Nothing},
    {EnumUserContents::Achievement, Nothing},
    {EnumUserContents::Hero, Fill<&Data::Hero, &User::HeroContainer>},
    {EnumUserContents::District, Fill<&Data::District, &User::DistrictContainer>},
    {EnumUserContents::TimedTask, LoadTimedTasks},
    {EnumUserContents::UnitMission, Nothing},
    {EnumUserContents::Squad, Fill<&Data::Squad, &User::SquadContainer>},
    {EnumUserContents::FieldTask, LoadFieldTasks},
    {EnumUserContents::Guild, LoadGuild},
    {EnumUserContents::GuildMember, LoadGuildMembers},
    {EnumUserContents::Tutorial, Fill<&Data::Tutorial, &User::TutorialContainer>},
    {EnumUserContents::TriggerEvent, Fill<&Data::TriggerEvent, &User::TriggerEventContainer>},
    {EnumUserContents::VIP, LoadVIP},
    {EnumUserContents::FirstContents, Fill<&Data::FirstContents, &User::FirstContentsContainer>},
    {EnumUserContents::NewMark, Fill<&Data::NewMark, &User::NewMarkContainer>},
    {EnumUserContents::Environment, LoadEnvironment},
    {EnumUserContents::PointReward, Fill<&Data::PointRewards, &User::PointRewardContainer>},
    {EnumUserContents::Schedule, Fill<&Data::Schedule, &User::MissionUserScheduleContainer>},
    {EnumUserContents::MissionSchedule, Fill<&Data::MissionSchedule, &User::MissionScheduleContainer>},
    {EnumUserContents::Mission, LoadMissions},
    {EnumUserContents::ForgottenLab, Nothing},
    {EnumUserContents::ForgottenLabPointReward, Nothing},
    {EnumUserContents::ExploreBattle, Nothing},
    {EnumUserContents::ExploreClearPointStep, Nothing},
    {EnumUserContents::AtkPlunder, Nothing},
    {EnumUserContents::Purchase, Nothing},
    {EnumUserContents::AdHistory, LoadAdHistory},
    {EnumUserContents::ShieldLog, Fill<&Data::ShieldLog, &User::ShieldLogContainer>},
    {EnumUserContents::PayingLv, Nothing},
    {EnumUserContents::CSMailHistory, Nothing},
    {EnumUserContents::SVMailHistory, Nothing},
    {EnumUserContents::MailShareHistory, Nothing},
    {EnumUserContents::ContentStates, Fill<&Data::ContentStates, &Global::ContentStateManager>},
    {EnumUserContents::Emotion, Fill<&Data::Emotion, &User::EmotionContainer>},
    {EnumUserContents::GuildFestivalPointReward,
     Fill<&Data::GuildFestivalPointReward, &User::GuildFestivalPointRewardContainer>},
    {EnumUserContents::GlobalPVP, LoadGlobalPVP},
    {EnumUserContents::SpecialEvent, Fill<&Data::SpecialEventSchedule, &User::SpecialEventScheduleContainer>},
    {EnumUserContents::ServerInvasion, LoadServerInvasion},
    {EnumUserContents::WorldWarSchedule, LoadWorldWar},
    {EnumUserContents::PassEvent, Fill<&Data::PassEvent, &User::PassRewardContainer>},
    {EnumUserContents::SeasonPassHistory, LoadSeasonPass},
    {EnumUserContents::ChatRoomName, LoadChatRoomName},
    {EnumUserContents::WorldMission, Fill<&Data::WorldMission, &User::WorldMissionContainer>},
    {EnumUserContents::WorldMissionHistory, Fill<&Data::WorldMissionHistory, &User::WorldMissionHistoryContainer>},
    {EnumUserContents::UserBookmark, Fill<&Data::UserBookmarks, &User::BookMarkContainer>},
};

// The pointer leads into the static table, so it stays valid for the whole run and the caller must
// not free it. Null means that the content has no row, which callers must check before use.
const ContentStep* FindContentStep(EnumUserContents content) {
    const auto* const step = std::ranges::find(kSteps, content, &ContentStep::content);
    return step == std::end(kSteps) ? nullptr : step;
}

}  // namespace game
