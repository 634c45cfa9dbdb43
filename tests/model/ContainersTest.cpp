// Tests what all containers of the account have in common. What only one of them does is tested beside it.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "core/EnumNames.h"
#include "core/events/GameEventHandler.h"
#include "data/LocalStore.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/ClassTable.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/ChronicleStepContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/LabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/battles/UserRankContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/field/BookMarkContainer.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/loading/ContentSteps.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "model/missions/WorldMissionHistoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/BlockContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/PushOptionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/ShieldLogContainer.h"
#include "model/player/SystemNoticeContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserListContainer.h"
#include "model/player/UserVIPData.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitSocketContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_ACHIEVEMENT.h"
#include "net/answer/INFO_ATTENDANCE.h"
#include "net/answer/INFO_BASE.h"
#include "net/answer/INFO_BLOCK.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_CITY.h"
#include "net/answer/INFO_MAIL.h"
#include "net/answer/INFO_NOTICEINFO.h"
#include "net/answer/INFO_PRIVATE.h"
#include "net/answer/INFO_RANKING.h"
#include "net/answer/INFO_SEARCH.h"
#include "net/answer/INFO_SNIPERMODE.h"
#include "net/answer/INFO_USERBASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_ACHIEVEMENT.h"
#include "net/proto/INFO_ATTENDANCE.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_BLOCK.h"
#include "net/proto/INFO_CITY.h"
#include "net/proto/INFO_MAIL.h"
#include "net/proto/INFO_NOTICEINFO.h"
#include "net/proto/INFO_PRIVATE.h"
#include "net/proto/INFO_RANKING.h"
#include "net/proto/INFO_SEARCH.h"
#include "net/proto/INFO_SNIPERMODE.h"
#include "net/proto/INFO_USERBASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Gives each test an empty account and listens to everything the containers tell. Try puts one
// record through a container's whole life and leaves it there; ExpectEmpty later checks that
// destroying the account cleared it. The two share m_tried, so both have to be used within the
// same test.
struct Containers : LocalStore {
    // The old account goes first and the event handler is reset next, so that the listeners
    // attached afterwards hear only what the test itself causes.
    Containers() {
        User::DestroyInstance();
        GameEventHandler::Instance().Reset();
        // Hears every event, whatever its id, and counts it by name. The id is copied into a
        // string because the map has to own its keys.
        const auto listen = [this](std::string_view eventID, const EventParam&) { ++m_heard[std::string(eventID)]; };
        GameEventHandler::Instance().Dispatcher().AttachWholeListener(listen, eEventPriority::Normal);
        const auto update = [this](const EventIDs&) { m_isUpdated = true; };
        GameEventHandler::Instance().Updater().AttachWholeListener(update, eEventPriority::Normal);
    }
    // The listeners point to this fixture, so the handler is reset while its members still exist,
    // and before the account is destroyed, which might otherwise tell them something.
    ~Containers() override {
        GameEventHandler::Instance().Reset();
        User::DestroyInstance();
    }

    // `isFound` looks for the record's object in another way than by its id.
    template <class Proto, class Self, class Key, class Obj, class Event, class Record>
    void Try(TDefaultObjContainer<Self, Key, Obj, Event>& base, const Record& record,
             const std::function<bool()>& isFound = {}) {
        // Only Proto is named by the caller. The other types are deduced from the container's base
        // class, and Self gives the name that failures print and that ExpectEmpty looks for in
        // m_tried.
        const std::string name = engine::plainName(typeid(Self));
        SCOPED_TRACE(name);
        m_tried.insert(name);
        // Back to the container's own type, so that the calls below reach methods which the
        // container declares itself, not just those of its base.
        auto& container = static_cast<Self&>(base);
        // The opened record points into these bytes, so they have to live until the last use of it
        // at the end of this method.
        const auto bytes = ToBytes(record);
        const auto* const told = Open<Proto>(bytes);
        ASSERT_TRUE(told);
        for (int i = 0; i < 2; ++i) {  // the second time, the container already has the record
            m_heard.clear();
            // Upsert returns how many records it took, not how many were new, so it is 1 in both
            // rounds. A Count of 1 in the second round shows that the object was updated and not
            // stored twice.
            EXPECT_EQ(container.Upsert(*told), 1);
            EXPECT_EQ(container.Count(), 1);
            // A container may tell of one change once or not at all, but not repeatedly. The
            // lookup adds a 0 for an event that wasn't heard, so it needs no check of its own.
            EXPECT_LE(m_heard[std::string(Event::ID)], 1);
            if (isFound) EXPECT_TRUE(isFound());
            // Cleared after the Upsert, so that the flag can only come from InvokeEvents. This
            // shows that the change was queued for the updater in the second round too, when the
            // record was already known.
            m_isUpdated = false;
            GameEventHandler::Instance().Updater().InvokeEvents();
            EXPECT_TRUE(m_isUpdated);
        }
        m_heard.clear();
        // The id is worked out from the record by the container itself. If that gave another key
        // than the one Upsert stored it under, the object would stay and Count would still be 1.
        container.Remove(container.ExportObjID(*told));
        EXPECT_EQ(container.Count(), 0);
        EXPECT_LE(m_heard[std::string(Event::ID)], 1);
        // Containers that also sort their objects by kind, owner or type have to take them out of
        // those lists as well; otherwise a lookup would still return an object that has been
        // removed.
        if (isFound) EXPECT_FALSE(isFound());
        // Puts the record back, so that the account isn't empty when it is destroyed at the end of
        // the test. Without this, the check by ExpectEmpty would prove nothing.
        container.Upsert(*told);
    }
    // Called for every entry of Contents.def. An entry without Repository() isn't a container of
    // this sort, and the code for it is dropped at compile time, as it need not have a Count. A
    // container that is added to the list but never passed to Try fails here by name, so a new one
    // can't be forgotten.
    template <class Content>
    void ExpectEmpty(const Content& content) {
        if constexpr (requires { content.Repository(); }) {
            const std::string name = engine::plainName(typeid(Content));
            EXPECT_TRUE(m_tried.contains(name)) << name;
            EXPECT_EQ(content.Count(), 0) << name;
        }
    }

    // How often each event was heard since the map was last cleared. Try clears it before each
    // change that it counts.
    std::map<std::string, int> m_heard;
    std::set<std::string> m_tried;
    bool m_isUpdated = false;
};

// Every container goes through the same steps in Try with one record of its own type. A lookup is
// passed as well where the container finds its objects by something other than their id. The
// records stay behind, and the end of the test destroys the account and walks through the list of
// contents to see that nothing is left.
TEST_F(Containers, TakeARecordForgetItAndEndWithTheAccount) {
    using namespace answer;
    // A lab record holds only its kind and level. The lookup by category further down needs this
    // row, which puts kind 1 into category 2.
    LoadSample<COMMON_LAB_INFO>("[TABLE]\nKIND LV Category\n1 1 2\n");
    // One time far in the past and one far in the future, so that a record with a period is
    // running now and doesn't end during the test.
    constexpr std::int64_t kLongAgo = 1'000, kNever = 4'000'000'000'000;
    const ObjID thing(EnumCategory::Item, 7), hero(EnumCategory::Hero, 7, 1), squad(EnumCategory::Squad, 0, 3);
    const ObjID soldier(EnumCategory::Soldier, 4), place(EnumCategory::Monster, 2, 9);
    // The category is auto because both EnumCategory and EnumPassCategory are passed. The cast is
    // needed since the records hold content ids as signed numbers, and braces don't allow a
    // narrowing conversion.
    const auto contentID = [](auto category, int kind) {
        return static_cast<std::int64_t>(ObjID::MakeContentID(category, kind));
    };

    // The player
    Try<proto::INFO_ASSET>(User::ResourcePointContainer(), INFO_ASSET{.KIND = 1, .Value = 5});
    // The mark is also looked for in the collection of its type, which must be empty again once
    // the only mark is gone.
    Try<proto::INFO_NEWMARK>(User::NewMarkContainer(),
                             INFO_NEWMARK{.NewMarkID = ObjID(EnumNewMark::Hero, 5), .Value = 1},
                             [] { return !User::NewMarkContainer().GetCollection(EnumNewMark::Hero).empty(); });
    Try<proto::INFO_BOOKMARK>(User::BookMarkContainer(), INFO_BOOKMARK{.GameObjID = place});
    Try<proto::INFO_NOTICEINFO>(User::SystemNoticeContainer(), INFO_NOTICEINFO{.NoticeID = 1, .EndTime = kNever});
    Try<proto::INFO_BLOCK>(User::BlockContainer(), INFO_BLOCK{.BlockType = 1, .EndTime = kNever});
    Try<proto::INFO_ADVERTISE_REWARD>(User::AdHistoryContainer(), INFO_ADVERTISE_REWARD{.AdvertiseRewardID = thing});
    Try<proto::INFO_SHIELD_LOG>(User::ShieldLogContainer(), INFO_SHIELD_LOG{.ShieldID = 1});
    Try<proto::INFO_USERBASE>(User::UserListContainer(), INFO_USERBASE{.UserID = 7});
    Try<proto::INFO_RANKING_RANKUSER>(User::UserRankContainer(), INFO_RANKING_RANKUSER{.RankKIND = 1, .UserObjID = 7});

    // The base
    Try<proto::INFO_BUILDING>(User::BuildingContainer(),
                              INFO_BUILDING{.BuildingID = BuildingContainer::IDOf(eBuildingKind::FARM, 51), .LV = 1},
                              [] { return User::BuildingContainer().FindBuilding(51) != nullptr; });
    // Counts by category, which works only through the lab table loaded above.
    Try<proto::INFO_LAB>(User::LabContainer(), INFO_LAB{.KIND = 1, .LV = 1},
                         [] { return User::LabContainer().GetLearnedKindCount(eLabCategory::Battle) == 1; });
    Try<proto::INFO_ATTENDANCE>(User::AttendanceContainer(), INFO_ATTENDANCE{.KIND = 1, .CurrStep = 2});
    Try<proto::INFO_DISTRICT>(User::DistrictContainer(), INFO_DISTRICT{.KIND = 1});
    Try<proto::INFO_FORGOTTENLAB>(User::ForgottenLabContainer(), INFO_FORGOTTENLAB{.KIND = 1, .ClearGrade = 2});
    Try<proto::INFO_ACHIEVEMENT>(
        User::AchievementContainer(),
        INFO_ACHIEVEMENT{.ContentID = contentID(EnumCategory::Achievement, 3), .DataBaseID = 1, .RewardFlags = true},
        [&] {
            return User::AchievementContainer().Get_RewardState(ObjID::MakeContentID(EnumCategory::Achievement, 3)) ==
                   AchievementRewardState::Finished;
        });
    Try<proto::INFO_AtkPlunder>(User::PlunderContainer(), INFO_AtkPlunder{.PlunderID = hero});
    Try<proto::INFO_FIRST_CONTENT>(
        User::FirstContentsContainer(), INFO_FIRST_CONTENT{.ContentID = contentID(EnumCategory::Monster, 3)},
        [] { return User::FirstContentsContainer().GetCountByCategory(EnumCategory::Monster) == 1; });
    Try<proto::INFO_EMOTION>(User::EmotionContainer(), INFO_EMOTION{.ObjID = thing, .Type = 1, .LineIndex = 77}, [] {
        return !User::EmotionContainer().GetSpawnList(static_cast<EnumEmotionType>(1)).empty();
    });
    Try<proto::INFO_CHRONICLE_STEP>(User::ChronicleStepContainer(), INFO_CHRONICLE_STEP{.KIND = 1});

    // Items, heroes and troops
    Try<proto::INFO_ITEM>(User::InventoryContainer(), INFO_ITEM{.ItemID = thing, .Count = 3},
                          [&] { return User::InventoryContainer().GetItem(thing.ContentID()) != nullptr; });
    // Both inventories take the same type of record, so this one gets an id of the category
    // Equipment, while the one before it gets a plain item.
    Try<proto::INFO_ITEM>(User::EquipInventoryContainer(),
                          INFO_ITEM{.ItemID = ObjID(EnumCategory::Equipment, 7, 1), .Count = 1});
    Try<proto::INFO_EQUIPMENT_SLOT>(
        User::EquipmentSlotContainer(),
        INFO_EQUIPMENT_SLOT{.ItemID = ObjID(EnumCategory::Equipment, 7, 1), .LV = 1, .Installed = 1}, [] {
            // Lookups are joined by "or", here and for heroes, tasks and missions. After the
            // Upsert one hit is enough, but after the removal all of them have to come back empty,
            // so this catches any single list that keeps the object.
            const auto& worn = User::EquipmentSlotContainer();
            return worn.GetDataByPos(0) || !worn.GetCollectionSetGroup(0).empty();
        });
    Try<proto::INFO_CUSTOMIZING>(User::CustomizingContainer(), INFO_CUSTOMIZING{.KIND = 1});
    Try<proto::INFO_COMMANDER_SKIN>(User::CommanderSkinContainer(), INFO_COMMANDER_SKIN{.SkinType = 1, .KIND = 1});
    // The hero is known by his kind, 7, by his squad, whose number 3 is also the last part of the
    // squad's id, and by the equipment he wears. Removing him must end all three.
    Try<proto::INFO_HERO>(User::HeroContainer(),
                          INFO_HERO{.HeroID = hero, .LV = 1, .SquadID = 3, .Equipments = {thing}}, [&] {
                              const auto& heroes = User::HeroContainer();
                              return heroes.FindHeroByKind(7) || heroes.GetHeroBySquadID(squad) ||
                                     !heroes.GetEquipmentOwnerHero(thing).IsEmpty();
                          });
    // The units are counted by category as well, so the sum of 5 soldiers must drop when their
    // record goes. A sum kept beside the records would show its mistakes here.
    Try<proto::INFO_UNIT>(User::UnitContainer(),
                          INFO_UNIT{.ContentID = static_cast<std::int64_t>(soldier.ContentID()), .Count = 5},
                          [] { return User::UnitContainer().GetCount(EnumCategory::Soldier) == 5; });
    Try<proto::INFO_UNIT_STAT>(User::UnitStatContainer(), INFO_UNIT_STAT{.ContentID = 5, .UnitEnhanceLv = 1});
    Try<proto::INFO_UNIT_SOCKET>(User::UnitSocketContainer(), INFO_UNIT_SOCKET{.ContentID = 5},
                                 [] { return User::UnitSocketContainer().GetSocket(EnumCategory(), 0) != nullptr; });
    Try<proto::INFO_SQUAD>(User::SquadContainer(), INFO_SQUAD{.GameObjID = squad, .HostID = place},
                           [&] { return User::SquadContainer().IsExistSquadInHostID(place); });
    // A task can be asked for by the object it works on, by that object's category and by its
    // acceleration. Its end lies far ahead, so it is still running at every check.
    Try<proto::INFO_TIMEDTASK>(User::UserTimedTaskManager(),
                               INFO_TIMEDTASK{.TaskUID = 5, .GameObjID = hero, .EndTime = kNever, .Acceleration = 3},
                               [&] {
                                   const auto& tasks = User::UserTimedTaskManager();
                                   return tasks.Contains(hero) || tasks.Contains(EnumCategory::Hero) ||
                                          tasks.Contains(static_cast<EnumAcceleration>(3));
                               });

    // What the player does
    Try<proto::INFO_MISSION>(User::MissionContainer(),
                             INFO_MISSION{.MissionObjID = ObjID(EnumCategory::Mission, 4, 1),
                                          .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)},
                             [] {
                                 const auto& missions = User::MissionContainer();
                                 return missions.GetMission(4) ||
                                        !missions.FindMissionsByType(EnumMissionType()).empty();
                             });
    Try<proto::INFO_UNIT_MISSION>(
        User::UnitMissionContainer(),
        INFO_UNIT_MISSION{.MissionObjID = ObjID(EnumCategory::UnitMission, 4, 1), .KIND = 4, .State = 2},
        [] { return User::UnitMissionContainer().GetUnitMissionByKind(4) != nullptr; });
    // The plain number asks by kind, 4, and not by the full id under which the record was sent.
    Try<proto::INFO_TRIGGEREVENT>(
        User::TriggerEventContainer(),
        INFO_TRIGGEREVENT{.TriggerEventObjID = ObjID(EnumCategory::TriggerEvent, 4, 1), .State = 2},
        [] { return User::TriggerEventContainer().GetData(std::uint64_t{4}) != nullptr; });
    Try<proto::INFO_TUTORIAL>(User::TutorialContainer(),
                              INFO_TUTORIAL{.ContentsID = contentID(EnumCategory::Tutorial, 4), .State = 1});
    Try<proto::INFO_WORLD_MISSION>(User::WorldMissionContainer(),
                                   INFO_WORLD_MISSION{.WorldMissionID = ObjID(EnumCategory::Mission, 4), .State = 2});
    Try<proto::INFO_WORLD_MISSION_HISTORY>(
        User::WorldMissionHistoryContainer(),
        INFO_WORLD_MISSION_HISTORY{.WorldMissionID = ObjID(EnumCategory::Mission, 4), .State = 1});
    Try<proto::INFO_SUPPRESSION_CLEAR>(User::SuppressionContainer(), INFO_SUPPRESSION_CLEAR{.KIND = 1});
    Try<proto::INFO_SNIPERMODE>(User::SniperModeContainer(), INFO_SNIPERMODE{.GroupKIND = 1});
    Try<proto::INFO_BUILDING_DESC_NANOMODE>(User::MachineGunModeContainer(), INFO_BUILDING_DESC_NANOMODE{.KIND = 1});

    // Events, mail and the field
    Try<proto::INFO_MISSION_SCHEDULE>(
        User::MissionScheduleContainer(),
        INFO_MISSION_SCHEDULE{.GroupID = static_cast<int>(EnumEventCategory::SpecialEvent), .KIND = 4, .DataBaseID = 1},
        [] {
            return User::MissionScheduleContainer().GetServerScheduleObj(EnumEventCategory::SpecialEvent) != nullptr;
        });
    // The event list is asked for by the group, 1, which the record carries in a field apart from
    // its id. Kind is a value of SortedBy that "using enum" makes visible.
    Try<proto::INFO_SCHEDULE>(
        User::MissionUserScheduleContainer(),
        INFO_SCHEDULE{.ScheduleObjID = ObjID(EnumCategory::Mission, 4, 1), .State = 2, .GroupID = 1}, [] {
            using enum MissionUserScheduleContainer::SortedBy;
            return !User::MissionUserScheduleContainer()
                        .Get_UserScheduleEventList(static_cast<EnumUserScheduleEvent>(1), Kind)
                        .empty();
        });
    Try<proto::INFO_SPECIAL_EVENT_SCHEDULE>(User::SpecialEventScheduleContainer(),
                                            INFO_SPECIAL_EVENT_SCHEDULE{.GroupID = 1, .KIND = 4, .DataBaseID = 1}, [] {
                                                return User::SpecialEventScheduleContainer().GetSpecialEventObj(
                                                           static_cast<EnumSpecialEvent>(1)) != nullptr;
                                            });
    Try<proto::INFO_POINT_REWARD>(User::PointRewardContainer(), INFO_POINT_REWARD{.KIND = 1, .SerialIDs = {1}});
    Try<proto::INFO_PASS_REWARD>(User::PassRewardContainer(),
                                 INFO_PASS_REWARD{.ContentID = contentID(EnumPassCategory::Battle, 1), .Rewards = {1}});
    // The current week isn't sent as such; it has to follow from the weekly record, whose
    // HistoryNum is 2, and must no longer be 2 without that record.
    Try<proto::INFO_SEASON_PASS_HISTORY>(
        User::SeasonPassHistoryContainer(),
        INFO_SEASON_PASS_HISTORY{
            .Season = 1, .Type = static_cast<int>(EnumSeasonPassMissionType::Weekly), .HistoryNum = 2},
        [] { return User::SeasonPassHistoryContainer().CurrentWeeks() == 2; });
    Try<proto::INFO_GUILD_FESTIVAL_USER_POINT_REWARD>(User::GuildFestivalPointRewardContainer(),
                                                      INFO_GUILD_FESTIVAL_USER_POINT_REWARD{.RewardKIND = 1});
    Try<proto::INFO_MAIL>(User::MailContainer(), INFO_MAIL{.MailID = 1, .BeginTime = kLongAgo, .EndTime = kNever});
    Try<proto::INFO_MAIL_DETAIL>(User::MailDetailContainer(), INFO_MAIL_DETAIL{.MailID = 1});
    Try<proto::INFO_CITY_REWARD>(User::CityRewardContainer(), INFO_CITY_REWARD{.CityID = place});
    Try<proto::INFO_SEARCH>(User::RaderSearchContainer(), INFO_SEARCH{.GameObjID = place});
    Try<proto::INFO_PRIVATE_PAWN>(User::PrivatePawnContainer(),
                                  INFO_PRIVATE_PAWN{.GameObjID = ObjID(EnumCategory::IsleExploreMonster, 1, 1),
                                                    .State = static_cast<int>(EnumPrivatePawnState::Active)});

    // Each container still holds the record that Try put back. Whatever User returns from here on
    // belongs to a new account, so anything found in it must have survived outside the old one.
    User::DestroyInstance();
// Contents.def is a list of CONTENT(name) entries and is included wherever something has to be
// done for all of them. The macro is undefined afterwards because Account gives it another
// meaning.
#define CONTENT(name) ExpectEmpty(User::name());
#include "model/Contents.def"
#undef CONTENT
    // The table is shared by all tests, so the rows of this one must not stay behind.
    COMMON_LAB_INFO::DestroyInstance();
}

// Gives a line such as "LabContainer 1", or nothing for an empty container and for contents that
// aren't containers. New containers therefore don't change the expected text as long as the test
// sends them no records.
template <class Content>
std::string CountOf(const char* name, const Content& content) {
    if constexpr (requires { content.Repository(); }) {
        // The brackets matter: name is a plain pointer and can't be added to a literal, so the
        // string has to be built on the right first.
        if (content.Count() > 0) return name + (" " + std::to_string(content.Count())) + "\n";
    }
    return {};
}
// Sums up the account as text, with the containers in the order of Contents.def. Two accounts can
// then be compared with one check, and a failure shows which line differs. The castle's level and
// a buff are added because they are worked out from records and could go wrong while all counts
// are right.
std::string Account() {
    std::string account;
#define CONTENT(name) account += CountOf(#name, User::name());
#include "model/Contents.def"
#undef CONTENT
    // Asks how much life soldiers of kind 1 gain. In the test below this comes from a lab skill,
    // so it also shows whether a buff was applied more than once.
    const BuffQuery life{.target = ObjID::MakeContentID(EnumCategory::Soldier, 1),
                         .effect = BuffContents::EffectID(EnumBuffCategory::MaxLife)};
    return account + "castle " + std::to_string(User::CastleLevel()) + "\nlife " +
           std::to_string(User::CUserBuffManager().GetBuffValue(life).ADD);
}

// Loads the same login data four times: into an empty account, again on top of it, then in reverse
// order on top of it, and in reverse order into an empty one. The summary must stay the same, so
// loading must neither add up what is already there nor depend on another content having been
// loaded before.
TEST_F(Containers, HoldTheSameHoweverOftenThePlayerEnters) {
    LoadSample<COMMON_BUFF_INFO>(
        "[TABLE]\nKIND Type Recipient BuffTarget Properties\n"
        "10 Passive Own (Soldier) (MaxLife.0:ADD:7)\n");
    // Lab 1 grants buff 10, which adds 7 to the life of the player's own soldiers. The player has
    // that lab at level 1, hence "life 7"; applied twice, it would be 14.
    LoadSample<COMMON_LAB_INFO>("[TABLE]\nKIND LV Category Skills\n1 1 2 (Buff.10)\n");
    constexpr std::int64_t kNever = 4'000'000'000'000;
    // The description is auto because each kind of building has its own type for it, which is
    // turned into bytes here.
    const auto building = [](eBuildingKind kind, const auto& description) {
        return answer::INFO_BUILDING{
            .BuildingID = BuildingContainer::IDOf(kind), .LV = 1, .Status = 2, .Description = ToBytes(description)};
    };
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER), hero(EnumCategory::Hero, 7, 1);
    // Attendances, achievements, forgotten lab records and plunders have no list of their own in
    // this message. They come inside the descriptions of their buildings, so loading the buildings
    // has to fill those containers too. The task on the castle names level 2 but is still running,
    // so the castle must be counted with level 1.
    const auto bytes = ToBytes(answer::INFO_BASE{
        .Item = {{.ItemID = ObjID(EnumCategory::Item, 7), .Count = 3}},
        .Building = {building(eBuildingKind::HEAD_QUARTER,
                              answer::INFO_BUILDING_DESC_CASTLE{.Attendance = {{.KIND = 1}, {.KIND = 2}},
                                                                .Achievement = {{.ContentID = 5}}}),
                     building(eBuildingKind::FORGOTTENLAB,
                              answer::INFO_BUILDING_DESC_FORGOTTENLAB{.Records = {{.KIND = 1}}}),
                     building(eBuildingKind::POWCAMP,
                              answer::INFO_BUILDING_DESC_POWCAMP{.Plunders = {{.PlunderID = hero}}})},
        .Lab = {{.KIND = 1, .LV = 1}},
        .Hero = {{.HeroID = hero, .LV = 1}},
        .TimedTask = {{.TaskUID = 1, .GameObjID = castle, .EndTime = kNever, .Acceleration = 7, .LV = 2}},
        .Mission = {{.MissionObjID = ObjID(EnumCategory::Mission, 4), .State = 2}}});
    // Points into bytes, which therefore has to outlive the last call of enter.
    const auto& data = *static_cast<const proto::INFO_BASE*>(Root(bytes));
    // Not const, since the order is reversed further down. The lambda holds it by reference and so
    // follows the new order by itself.
    auto contents = EnumValues<EnumUserContents>();
    const auto enter = [&] {
        for (const auto content : contents) {
            // Some contents may have no step of their own, and for these the pointer is null.
            if (const auto* const step = FindContentStep(content)) step->Load(data);
        }
        return Account();
    };
    const std::string first = enter();
    // The counts can be followed from the message: three buildings, two attendances from the
    // castle's description, and one each of the others. Containers that got nothing are left out.
    EXPECT_EQ(first,
              "LabContainer 1\nBuildingContainer 3\nInventoryContainer 1\nAttendanceContainer 2\nHeroContainer 1\n"
              "ForgottenLabContainer 1\nUserTimedTaskManager 1\nMissionContainer 1\nAchievementContainer 1\n"
              "PlunderContainer 1\ncastle 1\nlife 7");
    EXPECT_EQ(enter(), first);
    std::ranges::reverse(contents);
    EXPECT_EQ(enter(), first) << "in whatever order the server sends it";
    // So far the reversed order only met an account that was already full. Starting from an empty
    // one shows that no step relies on objects which only a later step would create.
    User::DestroyInstance();
    EXPECT_EQ(enter(), first);
    COMMON_LAB_INFO::DestroyInstance();
    COMMON_BUFF_INFO::DestroyInstance();
}

}  // namespace
}  // namespace game
