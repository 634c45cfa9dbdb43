// Sends a player all his data when he logs in, in five groups.
#include <initializer_list>

#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Request.h"
#include "net/proto/GS_BASE.h"
#include "peer/Clock.h"
#include "peer/Faults.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/Told.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Builder.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/base/Laboratory.h"
#include "peer/base/Plots.h"
#include "peer/base/SecretService.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Arena.h"
#include "peer/events/Adverts.h"
#include "peer/events/Challenges.h"
#include "peer/events/EventNews.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Invasion.h"
#include "peer/field/Reports.h"
#include "peer/field/Survey.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/heroes/Infirmary.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/ItemAnswers.h"
#include "peer/items/Purse.h"
#include "peer/missions/Chronicle.h"
#include "peer/missions/MissionBook.h"
#include "peer/missions/StoryTeller.h"
#include "peer/missions/Tutorials.h"
#include "peer/player/Accounts.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/Strength.h"
#include "peer/player/Tactics.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/Veterans.h"

namespace peer {

using namespace game;
using Group = eLoaderGroup::ENUM;

static void AddTo(answer::INFO_BASE& data, std::initializer_list<EnumUserContents> contents) {
    for (const EnumUserContents content : contents) data.Contents.push_back(static_cast<int>(content));
}
static void AddBase(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    AddTo(data, {Building, TimedTask, Lab, Attendance, Achievement, UnitMission, AtkPlunder, Unit, UnitStat, UnitSocket,
                 Hero, Squad});
    data.Unit = me.squads->Reserve();
    data.Squad = me.squads->All();
    for (const auto& squad : data.Squad) data.Hero.push_back(squad.Heroes[0]);
    data.Building = Buildings(me);
    me.told->castle = CastleLevel(me);
    data.TimedTask = me.builder->Work(GameTimeMS(me));
    for (const auto& more : {me.laboratory->Work(GameTimeMS(me)), me.barrack->Work(), me.arsenal->Work(),
                             me.plots->Work(GameTimeMS(me)), me.boosts->Work(GameTimeMS(me)), me.infirmary->Work()}) {
        data.TimedTask.insert(data.TimedTask.end(), more.begin(), more.end());
    }
    for (const auto& work : me.secrets->Work(GameTimeMS(me))) data.TimedTask.push_back(work);
    data.UnitStat = me.veterans->Figures();
    data.UnitSocket = me.veterans->Sockets();
    data.Lab = me.laboratory->Levels(GameTimeMS(me));
    for (const auto& learned : LearnedForGood(me)) data.Lab.push_back(learned);
}
static void AddItems(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    AddTo(data, {Inventory});
    data.Item = me.range->Items();
    data.Item.push_back(me.builder->Accelerators());
    data.Item.push_back(me.profile->Medals());
    data.Item.push_back(me.secrets->Weapon());
    data.Item.push_back({.ItemID = kPassport, .Count = kPassports - kMove * me.world.accounts.Moves(me.id)});
    for (const auto& more : {me.camp->Items(), me.bag->Items(), me.boosts->Items()}) {
        data.Item.insert(data.Item.end(), more.begin(), more.end());
    }
    AddTo(data, {EquipInventory});
    data.EquipItem = me.bag->Pieces();
    for (const auto& squad : me.squads->All()) {
        for (const auto& piece : me.squads->Arms().Pieces(squad.Heroes[0])) data.EquipItem.push_back(piece);
    }
}
static void AddMissions(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    AddTo(data, {Mission, Schedule, MissionSchedule});
    data.Schedule = me.firstWeek->Events(NowMS() / 1000);
    data.MissionSchedule = Schedules(me);
    AddTo(data, {TriggerEvent});
    data.TriggerEvent = me.stories->All(CastleLevel(me));
    AddTo(data, {ServerChronicle, WorldMission, WorldMissionHistory});
    data.ChronicleInfo = me.chronicle->Info();
    data.ChronicleStep = Chronicle::Steps();
    data.WorldMission = me.chronicle->Missions(NowMS() / 1000);
    data.WorldMissionHistory = me.chronicle->Taken();
    data.Mission = me.missions->All();
    for (const auto& more : {me.firstWeek->Missions(NowMS() / 1000), me.season->Missions()}) {
        data.Mission.insert(data.Mission.end(), more.begin(), more.end());
    }
    AddTo(data, {SeasonPassHistory, PassEvent});
    data.SeasonPassHistory = me.season->Season(HasSeasonPlus(me));
    data.PassEvent = {me.season->Taken(), me.challenges->TakenTiers(), me.firstWeek->TakenTiers()};
}
static void AddPlayer(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    AddTo(data, {User, Asset, ContentStates, District, FieldTask});
    data.Commander = {{.HeroModelID = 1, .CurrPreset = 1}};
    for (const EnumContentState state : {EnumContentState::GLOBAL_PVP, EnumContentState::EXPLORE_ENTER})
        data.ContentStates.push_back({.ContentStateID = static_cast<std::uint32_t>(state)});
    data.UserGameObject = me.map->AlwaysKnown();
    for (const auto& outpost : me.map->Outposts()) data.UserGameObject.push_back(outpost);
    data.FieldTask = MarchesNow(me);
    for (auto& march : data.FieldTask) {  // the client only offers to lead battles that begin while the player is there
        if (IsFought(march)) march.State = static_cast<int>(EnumFieldTaskState::BattleStartWait);
    }
    data.User = {Self(me)};
    AddTo(data, {ServerInvasion, ShieldLog});
    data.ShieldLog = peer::ShieldLog(me);
    data.InvasionInfo = Invasion::Now(NowMS() / 1000, me.world.startTime);
    data.Commander[0].LV = me.career->Level();
    data.Commander[0].HeroModelID = me.profile->model;
    data.Commander[0].ImageID = me.profile->picture;
    data.Commander[0].ImageUpdateTime = me.profile->pictureTime;
    AddTo(data, {Commander});
    data.Commander[0].CurrPreset = me.tactics->Slot();
    data.Commander[0].Preset = me.tactics->Slots();
}
static void AddRest(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    AddTo(data, {FirstContents});
    data.FirstContents = me.reports->All();
    data.District = me.grounds->Districts(CastleLevel(me));
    me.told->districts = data.District.size();
    AddTo(data, {Emotion});
    data.Emotion = me.grounds->Found(GameTimeMS(me));
    me.told->found = data.Emotion.empty() ? ObjID() : ObjID(data.Emotion.front().ObjID);
    const auto more = me.range->Assets();
    data.Asset.insert(data.Asset.end(), more.begin(), more.end());
    data.UserBookmarks = me.survey->Places();
    for (const auto& asset : {me.survey->Searches(), me.camp->Points(), me.missions->Points(), me.missions->DayPoints(),
                              me.profile->Points(), me.season->Points(), me.season->DayPoints(), me.war->Asset()}) {
        data.Asset.push_back(asset);
    }
    for (const auto& points : {me.challenges->Points(), me.firstWeek->Points()})
        data.Asset.insert(data.Asset.end(), points.begin(), points.end());
    AddTo(data, {PointReward, AdHistory});
    data.PointRewards = TakenSteps(me);
    data.AdHistory = me.adverts->All();
    AddTo(data, {VIP, Customizing, CommanderSkin, UserBookmark, ChatRoomName});
    data.VIP = {me.profile->Honour()};
    if (me.profile->alarms) {
        AddTo(data, {Environment});
        data.Environment = {{.PushOption = answer::INFO_PUSHOPTION{.ActivePushOption = *me.profile->alarms}}};
    }
    data.Customizing = me.profile->Skins();
    data.CommanderSkin = {me.profile->Worn()};
    for (const auto& asset : Supplies(me)) data.Asset.push_back(asset);
    for (const auto& asset : me.fair->Assets()) data.Asset.push_back(asset);
    for (const auto& asset : me.boosts->Points()) data.Asset.push_back(asset);
    for (const auto& asset : me.career->Points()) data.Asset.push_back(asset);
    me.told->power = PowerNow(me);
    for (const auto& asset : me.told->power.Assets()) data.Asset.push_back(asset);
    data.Asset.push_back(MostPower(me));
    for (const auto& asset : me.bag->Trades()) data.Asset.push_back(asset);
    for (const auto& asset : {me.arena->Tickets(NowMS() / 1000), me.arena->Coins()}) data.Asset.push_back(asset);
    data.EquipmentSlot = me.bag->Worn();
    AddTo(data, {GlobalPVP});
    data.GlobalPVP = me.arena->UnderWay(NowMS() / 1000);
}
static void AddTutorials(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    if (me.tutorials->isUntaught) return;
    AddTo(data, {Tutorial});
    data.Tutorial = {Learned(kFirstTutorial), Learned(kMachineGunTutorial)};
    if (me.tutorials->isRunwayClean) data.Tutorial.push_back(Learned(kRunwayTutorial));
}
static void AddGuild(Player& me, answer::INFO_BASE& data) {
    using enum EnumUserContents;
    // The login names these contents even without a guild: the client may still show one that the player has left.
    AddTo(data, {EnumUserContents::Guild, GuildMember, GuildFestivalPointReward});
    if (!me.guilds->HasPlayer()) return;
    data.Guild = {GuildNow(me)};
    data.GuildMember = MeetMembers(me);
    for (const std::int64_t kind : me.fair->RewardedPoints()) {
        data.GuildFestivalPointReward.push_back({.RewardKIND = kind});
    }
}

static std::vector<std::uint8_t> Bomb() {  // gzip data can be concatenated: some 100 KB unpack to 100 MB
    const auto zeros = Util::GZipHelper::Compress(std::vector<std::uint8_t>(1 << 20));
    std::vector<std::uint8_t> bomb;
    for (int i = 0; i < 100; ++i) bomb.insert(bomb.end(), zeros.begin(), zeros.end());
    return bomb;
}

Answers OnRequest::GS_BASE_INFOEX_REQ(Player& me, const proto::GS_BASE_INFOEX_REQ& asked) {
    const auto wanted = static_cast<Group>(asked.Group());
    Faults& faults = me.world.faults;
    IntroducePlayer(me);
    Answers answers;
    const auto missing = faults.Take("group-missing"), twice = faults.Take("group-twice");
    const auto content = faults.Take("content");
    for (const Group group : {Group::Building, Group::Inventory, Group::Mission, Group::Etc, Group::Guild}) {
        const int number = static_cast<int>(group);
        if ((wanted != Group::__FINISHED && wanted != group) || missing == number) continue;
        answer::INFO_BASE data;
        if (group == Group::Building) AddBase(me, data);
        if (group == Group::Inventory) AddItems(me, data);
        if (group == Group::Mission) AddMissions(me, data);
        if (group == Group::Guild) AddGuild(me, data);
        if (group == Group::Etc) {
            AddPlayer(me, data);
            AddRest(me, data);
            if (content) data.Contents.push_back(*content);
            AddTutorials(me, data);
        }
        auto packed = Util::GZipHelper::Compress(ToBytes(data));
        if (faults.Take("gzip-broken")) packed.resize(packed.size() / 2);
        if (faults.Take("gzip-bomb")) packed = Bomb();
        answers.push_back(Make(answer::GS_BASE_INFOEX_ACK{.Group = number, .Data = packed}));
        if (twice == number) answers.push_back(answers.back());
    }
    return answers;
}

}  // namespace peer
