// Opens every window for a player who owns a lot: 500 items, 100 pieces of equipment, 50 heroes, 200 mails of each
// kind, 100 friends in the guild and 300 products in the shop. On the field map the player has an outpost, an enemy and
// marches. Our own small servers answer the windows' requests. What counts is the longest frame: the one in which a
// window opens, or one of those after it, in which answers come. The label names the slowest windows, and those that
// close at once.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <set>
#include <thread>

#include "WindowParams.h"
#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/events/GameEventHandler.h"
#include "core/system/File.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "core/time/RealtimeTimerManager.h"
#include "core/time/TimerBase.h"
#include "data/assets/ResourcesEx.h"
#include "data/loading/TableLayout.h"
#include "data/loading/TblSingleton.h"
#include "data/local/LocalData.h"
#include "data/shown/QdtText.h"
#include "engine/Application.h"
#include "engine/Named.h"
#include "engine/Plugin.h"
#include "engine/Preferences.h"
#include "engine/Test.h"
#include "events/jobs/SubSequentJobManager.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/MyGuild.h"
#include "model/loading/NetGameDataLoader.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/INFO_BATTLE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SCOUT.h"
#include "net/messages/Nested.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_FIELD.h"
#include "peer/GameServer.h"
#include "peer/shop/ShopSite.h"
#include "peer/shop/StoreSite.h"
#include "platform/login/TargetServerController.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Guild.h"
#include "requests/Session.h"
#include "terminal/phone/PhonePlugins.h"
#include "tools/TableWriter.h"
#include "ui/debug/DebugWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/hud/BillboardDisplay.h"
#include "ui/system/GUIScene.h"

namespace game {
namespace {

// The sample tables have few rows. In these tables each row gets so many copies, of other kinds.
constexpr std::pair<std::string_view, int> kCopies[] = {
    {"COMMON_ITEM_INFO", 60},       {"CLIENT_ITEM_INFO", 60},    {"COMMON_HERO_INFO", 100}, {"COMMON_MISSION_INFO", 10},
    {"COMMON_ITEM_EQUIP_INFO", 20}, {"COMMON_PACKAGE_INFO", 20}, {"COMMON_BUFF_INFO", 20},
};
// The distance between a row's number and that of its next copy: copy 3 of kind 201 is 3,000,201.
// GetRich computes kinds in the same way, so both must use this constant. Kinds in the samples
// have to stay below it, or copies could fall on other rows.
constexpr int kNextCopy = 1'000'000;

// Goes through the sample line by line, keeps each line, and puts the copies of a row right behind
// it. Only the number at the start of a row changes, so copies share all other values with their
// original.
std::string WithCopies(const std::string& sample, int copies) {
    std::string more, section;
    for (std::size_t at = 0, end = 0; at < sample.size(); at = end + 1) {
        // The last line may lack a line break; find then gives npos, and the end of the text is
        // taken instead. The loop's step moves past the end and stops.
        end = std::min(sample.find('\n', at), sample.size());
        const std::string line = sample.substr(at, end - at);
        if (line.starts_with('[')) section = line;
        more += line + '\n';
        // Gives 0 for lines that don't start with a number, such as headings and empty lines, so
        // these get no copies.
        const int kind = std::atoi(line.c_str());
        for (int i = 1; kind > 0 && section == "[TABLE]" && i <= copies; ++i) {
            // Keeps the rest of the row from its first space on, so a row needs a space after its
            // kind. With two copies, "201 5" is followed by "1000201 5" and "2000201 5".
            more += std::to_string(kind + i * kNextCopy) + line.substr(line.find(' ')) + '\n';
        }
    }
    return more;
}
// Works in two passes: first the texts of all tables, then PostLoad. A table's PostLoad may thus
// look into any other loaded table, whatever their order in AllTables. The fixed texts come last.
void LoadTables() {
    const std::filesystem::path assets = std::filesystem::path(assetsFolder());
    const auto all = AllTables();
    for (std::size_t number = 0; number < all.size(); ++number) {
        auto sample = ReadFile(assets / "tables" / (std::string(all[number]->name) + ".txt"));
        // A table without a sample file is left out, and the second pass asks ValidInstance before
        // it touches an instance.
        if (!sample) continue;
        for (const auto& [table, copies] : kCopies) {
            if (table == all[number]->name) sample = WithCopies(*sample, copies);
        }
        TblRepository::Instance(number).LoadText(WriteTableText(*all[number], *sample), all[number]->name);
    }
    for (std::size_t number = 0; number < all.size(); ++number) {
        if (TblRepository::ValidInstance(number)) TblRepository::Instance(number).PostLoad();
    }
    QdtText::RegistFixedTextFiles();
    QdtText::LoadAllRegisted();
}

struct InGame : Stage {
    InGame() : Stage({.IsInGame = true}) {}
};
struct Clocks : Component {  // does in each frame what the game's own loop does
    void update() override {
        RealTimer::Instance().Update();
        GameTimer::Instance().Update();
        // The order counts: this call passes on the time that the line before has just brought up
        // to date. Events are invoked last, so those raised by this frame's messages can still go
        // out in the same frame.
        TimerBase::Updater::Instance().Update(GameTimer::Now());
        RealtimeTimerManager::Instance().Update();
        NetGame::Instance().Update();
        GameEventHandler::Instance().Updater().InvokeEvents();
    }
};

// Hands an answer straight to the handler registered for its protocol number, without server or
// socket. The handler gets a root that points into the local bytes, so they have to live until it
// returns. The null stands where a packet's error would be.
template <class Message>
void Receive(const Message& message) {
    const auto bytes = ToBytes(message);
    OnRecvHandle::Find(Message::kProtocol)(Root(bytes), nullptr);
}

// Each number can be set by itself while the others keep their defaults. OpensAList does so with
// all but the pieces.
struct Wealth {
    int items = 500, pieces = 100, heroes = 50, mails = 200, friends = 100, products = 300;
};

// Holds a whole game session for its lifetime: folder, servers, scene and a logged-in player. It
// changes global state of the game, so only one may exist at a time; the destructor undoes this
// before the next benchmark makes its own.
struct RichPlayer {
    const Wealth wealth;
    // Read while members are initialized, hence before the constructor's body sets the new folder.
    // The destructor needs it to go back.
    const std::string oldFolder = dataFolder();
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "rich_player";
    // Declared before the two sites because they are built with its payments, and destroyed after
    // them for the same reason.
    peer::GameServer server;
    peer::StoreSite store{server.Payments()};
    peer::ShopSite shop{server.Payments(), peer::ShopSite::Range::Whole};
    // Its handlers reach store and shop through this object, so it is declared after them and is
    // destroyed before them.
    peer::WebServer web{
        {{"/platform/store/", [this](auto& asked, auto& faults) { return store.Answer(asked, faults); }},
         {"/shop/", [this](auto& asked, auto& faults) { return shop.Answer(asked, faults); }}}};
    GUIScene* scene = nullptr;

    explicit RichPlayer(const Wealth& wealth) : wealth(wealth), server({.refuses = true, .rewardsAttendance = true}) {
        // Comes first, so that what LocalData and the later steps write lands in the temporary
        // folder and not in the one used before.
        setDataFolder(folder);
        LocalData::Initialize();
        LoadTables();
        reset();
        (new SceneObject("clocks"))->add<Clocks>();
        scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
        step();
        scene->InitMessageControlSystem();
        NetGame::Instance().Reset(true);
        NetGame::Instance().Regist();
        phone::InstallPlugins(web.Url("/platform/"));
        setPlugin("AuthPlugin", {{"IsLoggedIn", [](auto&) -> PluginValue { return true; }},
                                 {"GetCurrentAuthType", [](auto&) -> PluginValue { return 1; }}});
        // These steps build on each other. GetRich reads the guild's id and GoOut the player's
        // base and position, and both exist only after Enter has logged in and created the guild.
        Enter();
        GetRich();
        GoOut();
        OpenShop();
        SubSequentJobManager::Reset();  // else notices of new things wait for a stage that never comes
        step();
    }
    ~RichPlayer() {
        PaymentManager::Reset();
        S3URL::WasServerURL.clear();
        NetGame::Instance().Reset(true);
        reset();
        // The preferences are emptied and closed while the temporary folder is still in use. Only
        // then does the data folder change back, and the temporary one is deleted last.
        preferences().removeAll();
        closePreferences();
        setDataFolder(oldFolder);
        std::filesystem::remove_all(folder);
    }
    template <class Ready>
    static void Until(const Ready& ready) {
        // Tests first, so a condition that already holds costs no frame. Otherwise each try sleeps
        // a millisecond and runs one frame, in which Clocks lets NetGame take in answers; without
        // that step no answer would be handled. After 5,001 tries, thus at least five seconds, it
        // throws instead of hanging.
        for (int tries = 0; !ready(); ++tries) {
            if (tries > 5000) throw std::runtime_error("the player didn't get into the game");
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            step();
        }
    }
    void Enter() {
        LocalData::AccountNo = 1;
        LocalData::UserID = 7;
        // The server issues the key itself, for the same account and user as set above, so the
        // login request can present a key that the server knows.
        LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});
        RuntimeData::NetDataStateInfo.GameStarted = true;
        StageManager::ChangeStage<InGame>();
        // Each stage of the login is awaited before the next request goes out: stage, connection,
        // login, game data, guild. A request sent too early would meet a state that isn't ready
        // for it.
        Until([] { return StageManager::IsUpdateState(); });
        NetGame::Instance().ConnectServer("127.0.0.1", server.Port());
        Until([] { return NetGame::Instance().IsOpen(); });
        SendHandle::SendGS_LOGIN_REQ();
        Until([] { return RuntimeData::GameServerLogined; });
        NetGameDataLoader::Instance().RequestAllNetGameData();
        Until([] { return NetGameDataLoader::Instance().IsLoadedAll(); });
        // GetRich gives the id of this guild to the friends, so there must be one before it runs.
        SendHandle::SendGS_GUILD_CREATE_REQ("FOX", "Foxes", "Come in", 1, 1, 1, 1);
        Until([] { return MyGuild::Exists(); });
    }
    void OpenShop() {
        S3URL::WasServerURL = web.Url("/shop");
        TargetServerController::IsDone = true;
        LocalData::AccountID = "1001";
        PaymentManager::RequestBillingType();
        PaymentManager::RequestProductInfo();
        // Both requests above are answered by the small web server in later frames, so the store
        // is awaited before products are added to it.
        Until([] { return PaymentManager::ReadyStore(); });
        // The products go directly into the shop and not through a server. Their kinds start above
        // kNextCopy: product 7 is 1,000,007. Each offer ends an hour from now, long enough to
        // outlast the measurement.
        for (int kind = 1; kind <= wealth.products; ++kind) {
            ExEventPackageInfo event;
            event.EndTime = RealTimer::UtcNow() + std::chrono::hours(1);
            const ServerShopPackageInfoEx row{
                .CASHPACK_KIND = kNextCopy + kind, .PACKAGE_KIND = kNextCopy + kind, .GROUP_CODE = 6000};
            PaymentManager::PackageShop().Add({.row = row, .event = &event});
        }
    }
    // Builds the answers a server would send and passes them to Receive, so the game's own
    // handlers fill its model. All kinds are computed to fall on rows that LoadTables has made.
    void GetRich() {
        answer::GS_BASE_ASSET_UPDATE_NFY assets;
        // Mails use this value as it is, while timed tasks multiply it by 1000 again. The two
        // kinds of times must not be mixed.
        const std::int64_t now = RealTimer::UtcNow().time_since_epoch().count() / 1000;
        for (int i = 0; i < wealth.items; ++i) {
            constexpr int kKinds[] = {1, 2, 101, 201, 935001, 935002, 935003, 934010, 934011, 934013};
            // Ten kinds take turns, and every 20 items the next copy of them begins: item 47 gets
            // 934010 + 2 * 1,000,000 = 2,934,010. A thousand items reach copy 49, within the 60
            // that kCopies asks for. More than 1,200 would leave the table.
            const int kind = kKinds[i % 10] + i / 20 * kNextCopy;
            assets.Items.push_back({.ItemID = ObjID(EnumCategory::Item, kind, 1000 + i), .Count = i + 1});
        }
        for (int i = 0; i < wealth.pieces; ++i) {
            // Two kinds alternate, and the copy changes every five pieces: piece 13 is 2,009,351.
            // A hundred pieces reach copy 19 of the 20 there are, so a greater number of pieces
            // needs more copies in kCopies.
            const int kind = 9350 + i % 2 + i / 5 * kNextCopy;
            assets.Items.push_back({.ItemID = ObjID(EnumCategory::Equipment, kind, 2000 + i), .Count = 1});
        }
        for (int i = 0; i < wealth.heroes; ++i) {
            // Ten heroes from kind 3 to 12, then their next copies: hero 25 is 2,000,008. The long
            // list of 1,000 heroes ends at copy 99, just within the 100 copies of the hero table.
            // Levels go round from 1 to 3.
            const int kind = i % 10 + 3 + i / 10 * kNextCopy;
            assets.Heroes.push_back({.HeroID = ObjID(EnumCategory::Hero, kind, 3000 + i), .LV = 1 + i % 3});
        }
        // Needs at least one hero. The reference stays valid below, since only the list of tasks
        // grows from here on.
        answer::INFO_HERO& wounded = assets.Heroes.front();
        wounded.OperationState = static_cast<std::int32_t>(EnumHeroState::Wounded);
        const auto work = [&](const ObjID& on, EnumAcceleration kind) {
            // The number comes from the size before the insertion, so the tasks are numbered 1, 2,
            // 3 and so on without a counter of their own.
            assets.TimedTask.push_back({.TaskUID = static_cast<std::int64_t>(assets.TimedTask.size()) + 1,
                                        .GameObjID = on,
                                        .BeginTime = now * 1000,
                                        .EndTime = now * 1000 + 3'600'000,
                                        .Acceleration = static_cast<std::int16_t>(kind)});
        };
        // Goes with the state set above: the wounded hero is also the one under repair.
        work(wounded.HeroID, EnumAcceleration::Repair);
        for (const auto kind : {eBuildingKind::FARM, eBuildingKind::INN})
            work(BuildingContainer::IDOf(kind), EnumAcceleration::Upgrade);
        work(User::ObjID(), EnumAcceleration::ShieldRestriction);
        // Sent only now, since assets has to be complete: heroes, their states and the tasks on
        // them arrive in one message.
        Receive(assets);
        answer::GS_GUILD_MEMBER_ACK members{.GuildID = MyGuild::GuildID()};
        for (int i = 0; i < wealth.friends; ++i) {
            // Friends have users from 100 on, which keeps them apart from the player, who is user
            // 7. Ranks go round from 1 to 4: friend 6 is user 106 with rank 3.
            members.GuildMemberInfo.push_back(
                {.UserInfo = answer::INFO_USER{.UserID = 100 + i, .GuildID = MyGuild::GuildID(), .LV = 5},
                 .Rank = 1 + i % 4});
        }
        Receive(members);
        // Each category gets its own answer with the full number of mails, so the default of 200
        // makes 600 in all.
        for (const auto category : {EnumMailCategory::Notice, EnumMailCategory::Message, EnumMailCategory::Report}) {
            answer::GS_MAIL_INFO_ACK mails{.Category = static_cast<int>(category)};
            for (int i = 0; i < wealth.mails; ++i) {
                // The category takes the thousands, so ids stay distinct for up to 1,000 mails of
                // a category, which is the most that OpensAList asks for. In a category with value
                // 2, mail 5 gets id 2005. Each mail begins one unit before the previous one, so no
                // two in a category have the same time.
                mails.Mail.push_back({.MailID = static_cast<int>(category) * 1000 + i,
                                      .Category = static_cast<int>(category),
                                      .Type = static_cast<int>(EnumMail::Notice),
                                      .BeginTime = now - i,
                                      .EndTime = now + 100'000,
                                      .Rewards = {ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, 100)},
                                      .Properties = R"({"Title":{"Value":"Hi"},"Contents":{"Value":"A gift."}})"});
            }
            Receive(mails);
        }
    }
    // Puts an outpost, an enemy and marches on the field map, and brings reports. WindowParams.cpp uses their ids.
    static void GoOut() {
        const ObjID base = User::Instance().IsleObjID, enemy(EnumCategory::IsleUser, 0, 8);
        const ObjID outpost(EnumCategory::IsleOutpost, 1, 101);
        // Comes before the marches, because these name the base as attacker and the enemy as
        // defender. The base stands where the login placed the player; the two others have fixed
        // places.
        Receive(answer::GS_FIELD_OBJECT_NFY{
            .FieldObjects = {{.GameObjID = base,
                              .OwnerID = User::ObjID(),
                              .Pos_X = User::Instance().PosX,
                              .Pos_Y = User::Instance().PosY,
                              .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.Name = "Kim", .LV = 9}},
                             {.GameObjID = enemy,
                              .OwnerID = ObjID(EnumCategory::User, 0, 8),
                              .Pos_X = 130,
                              .Pos_Y = 80,
                              .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.Name = "Lee", .LV = 9}},
                             {.GameObjID = outpost,
                              .OwnerID = User::ObjID(),
                              .Pos_X = 130,
                              .Pos_Y = 70,
                              .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{
                                  .Name = "Plum",
                                  .LV = 1,
                                  .Status = static_cast<int>(EnumOutpostStatus::Active),
                                  .HP = 500,
                                  .HPMAX = 500,
                                  .Number = 1}}}});
        const std::int64_t now = GameTimer::Now().count();
        // Makes one record of a march from base to enemy and stores it under the given number. The
        // number is part of the id, so a second march with the same number would not be a march of
        // its own.
        const auto march = [&](int number, EnumFieldTaskState state) {
            const ObjID id(EnumCategory::FieldTask, EnumFieldTaskKind::Move, number);
            answer::INFO_FIELD_TASK record{.GameObjID = id,
                                           .OwnerID = User::ObjID(),
                                           .State = static_cast<int>(state),
                                           .AttackerID = base,
                                           .DefenderID = enemy,
                                           .BeginTime = now,
                                           .EndTime = now + 3'600'000,
                                           .Path = answer::INFO_PATH{}};
            // Only a march that waits for its rally carries a description. It names the player as
            // leader and this very march as the leader's, so the rally needs no other record.
            if (state == EnumFieldTaskState::WaitRally) {
                record.RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader);
                record.Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{
                    .RallyInfo = {{.LeaderID = User::ObjID(), .LeaderFieldTaskID = id}}});
            }
            // The record goes straight into the container as a nested message. The temporary bytes
            // live until the end of this statement, so the pointer into them holds during Upsert,
            // but not afterwards.
            Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(record)));
        };
        march(1, EnumFieldTaskState::GoToTarget);
        march(2, EnumFieldTaskState::WaitRally);

        const answer::INFO_BATTLE_MEMBER fighter{.MemberID = User::ObjID(),
                                                 .UserInfo = answer::INFO_USER{.UserID = 7, .Name = "Kim"}};
        // The player stands on both sides, which fills both lists of the report with one record.
        const answer::INFO_BATTLE_DESC battle{.WinSide = 1, .Attacker = {fighter}, .Defender = {fighter}};
        const answer::INFO_SCOUT_RESULT_DATA seen{
            .Result = answer::INFO_SCOUT_RESULT_TROOP_DATA{
                .ScoutTarget = answer::INFO_SCOUT_MEMBER_DATA{.GameObjID = enemy, .Name = "Lee"}}};
        // The description is a report turned into bytes, and Type tells which kind of report they
        // hold, so the two must be changed together.
        Receive(answer::GS_MAIL_DETAIL_INFO_ACK{
            .MailDetails = {
                {.MailID = 1, .Type = static_cast<int>(EnumMail::BattleUser), .Description = ToBytes(battle)},
                {.MailID = 2, .Type = static_cast<int>(EnumMail::ScoutUser), .Description = ToBytes(seen)}}});
    }
};

// Makes one object of every registered class for a moment, since only a real object can be asked
// by dynamic_cast whether it is a window. Billboards and the debug windows are displays too, but
// are left out.
std::vector<std::string> WindowNames() {
    std::vector<std::string> names;
    for (ClassInfo* info : NamedClass::All()) {
        auto& probe = *new SceneObject(info->name, &templates());  // nothing wakes there
        Component& component = probe.add(*info);
        const bool isWindow = dynamic_cast<GUIDisplayBase*>(&component) &&
                              !dynamic_cast<BillboardDisplay*>(&component) && !dynamic_cast<DebugWindow*>(&component) &&
                              !dynamic_cast<DebugPopup*>(&component);
        if (isWindow) names.push_back(info->name);
        // Ends the component as well, so the answer and the name have to be taken before.
        destroyNow(probe);
    }
    // Gives every run the same order of windows, whatever the order of registration.
    std::ranges::sort(names);
    return names;
}

// Measures the processor time of this thread only, since other programs use the machine, too.
double Milliseconds(const auto& work) {
    // Seconds and nanoseconds are joined to milliseconds: 2 s and 500,000 ns make 2000.5. Sleeping
    // and the work of other threads don't count in this clock.
    const auto now = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

// Main screen windows are spared by the first call and closed by the second; then the displays are
// cleaned up and time passes. Thus a window doesn't add its cost to the frames of the next one.
void Close(GUIScene& scene) {
    scene.CloseAllWindowExceptMainScreenWindows();
    scene.CloseDefaultMainScreenWindows();
    scene.CleanUpAllDisplays();
    pass(1, 0.1);
}
struct Opened {
    double longestFrame;
    bool stays;  // false: it closes at once, as many windows do that have nothing to show
};
Opened Open(GUIScene& scene, const std::string& window, const Param& param) {
    Ref<GUIDisplayBase> display;
    // Opening and the first frame are measured as one, because the player sees them as a single
    // delay.
    double longest = Milliseconds([&] {
        display = scene.OpenDisplay(window, param);
        step();
    });
    for (int frames = 0; frames < 20; ++frames) {  // time for the server's answers
        // Lies outside the measured work. It gives the servers a moment to answer, so that the
        // frames after it can take the answers in.
        std::this_thread::sleep_for(std::chrono::microseconds(200));
        longest = std::max(longest, Milliseconds([] { step(); }));
    }
    // The state is read after all the frames, so a window that closes on a late answer counts as
    // closed, too. So does one for which no display came back.
    return {longest, display && display->IsOpened()};
}

// These windows rightly close at once, since this player has nothing that they could show.
constexpr std::string_view kSilent[] = {
    "GUI_AlertBgScreen",              // nobody attacks the player
    "GUI_BattleInterventionPopup",    // no march is about to fight a monster
    "GUI_BookmarkModifiedPopup",      // no bookmark
    "GUI_BookmarkPopup",              // the field map isn't open
    "GUI_ChatMamberPopup",            // no chat room of the player's own
    "GUI_ConstructionOverTimePopup",  // no hired builder who would leave too early
    "GUI_ConstructionSlotNewPopup",   // no builder is sold
    "GUI_CountNoticePopup",           // no monster that the player may not attack yet
    "GUI_GlobalPvpBattleLog",         // no battle in the arena
    "GUI_GuildRecommendWindow",       // no guild is recommended
    "GUI_NewbiePassPopup",            // no pass for beginners
    "GUI_PointPurchasePopup",         // no points of a pass are sold
    "GUI_SecretsafeGet",              // no new treasure
    "GUI_ToastMessageGadget",         // nothing to tell
    "GUI_ToolTip_Character",          // no product to recommend
    "GUI_ToolTip_Character_Mini",
    "GUI_UnitReinforcePopup",  // no unit that can be reinforced
    "GUI_VideoTalk",           // no film with texts
    "GUI_VVIPnoticePopup"      // no such notice
};

// Opens all windows in turn, once per iteration, for one player who stays the same throughout. The
// results are in the counters and the label; the time of an iteration also includes closing and
// sleeping.
void OpensEachWindow(benchmark::State& state) {
    RichPlayer player({});
    std::map<std::string, std::vector<double>> times;
    std::set<std::string> closed;
    const auto names = WindowNames();
    std::vector<ObjID> rewards;
    // A hundred rewards of 20 kinds, each five times: reward 45 has kind 201 + 5 * 1,000,000 =
    // 5,000,201.
    for (int i = 0; i < 100; ++i) rewards.push_back(ObjID(EnumCategory::Item, 201 + i % 20 * kNextCopy, 5));
    auto params = WindowParams(rewards);
    for (auto _ : state) {
        for (const std::string& name : names) {
            const Opened opened = Open(*player.scene, name, params[name]);
            times[name].push_back(opened.longestFrame);
            // Windows in kSilent are expected to close; the set holds the others, each once,
            // however often it closed. An entry in kSilent thus hides a window from the label.
            if (!opened.stays && std::ranges::find(kSilent, name) == std::end(kSilent)) closed.insert(name);
            Close(*player.scene);
        }
    }
    std::vector<std::pair<double, std::string>> slowest;
    for (auto& [name, all] : times) {
        // Takes the median, so one disturbed frame doesn't decide. With nine values it is index 4,
        // the fifth smallest. Only that element is in its sorted place afterwards, which is enough
        // here.
        std::ranges::nth_element(all, all.begin() + all.size() / 2);
        slowest.emplace_back(all[all.size() / 2], name);
    }
    // Pairs compare by time first, so the slowest come to the front, where the label takes them
    // from.
    std::ranges::sort(slowest, std::greater());
    state.counters["windows"] = static_cast<double>(names.size());
    state.counters["closed at once"] = static_cast<double>(closed.size());
    state.counters["over 5 ms"] =
        static_cast<double>(std::ranges::count_if(slowest, [](const auto& it) { return it.first > 5; }));
    std::string label;
    for (const std::string& name : closed) label += name + "=closed ";
    for (std::size_t i = 0; i < std::min<std::size_t>(slowest.size(), 12); ++i) {
        // Five characters are cut, not rounded: 12.345678 becomes "12.34".
        label += slowest[i].second + "=" + std::to_string(slowest[i].first).substr(0, 5) + " ";
    }
    state.SetLabel(label);
}
// The number of iterations is fixed, as each one opens all windows. Being odd, it gives the median
// a true middle value.
BENCHMARK(OpensEachWindow)->Name("Windows/each, of a rich player")->Iterations(9)->Unit(benchmark::kMillisecond);

// The same list, short and long: only the rows in view should cost time.
void OpensAList(benchmark::State& state, const char* window) {
    const int rows = static_cast<int>(state.range(0));
    // All lists but the pieces get the same length. The ids and copies in GetRich suffice for
    // 1,000 rows, so a longer list needs changes there first.
    RichPlayer player({.items = rows, .heroes = rows, .mails = rows, .friends = rows, .products = rows});
    for (auto _ : state) {
        player.scene->OpenDisplay(window);
        step();
        // Only opening and the first frame are timed. Closing is paused out, but has to happen, or
        // the next iteration would find the window already open.
        state.PauseTiming();
        pass(0.1);
        Close(*player.scene);
        state.ResumeTiming();
    }
}
// Ten rows and a thousand: if only visible rows cost time, both results are close to each other. A
// cost for each row would show as a clear gap.
BENCHMARK_CAPTURE(OpensAList, bag, "GUI_InventoryWindow")->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpensAList, mails, "GUI_MailBoxWindow")->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpensAList, shop, "GUI_ShopWindow")->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpensAList, heroes, "GUI_HeroCampWindow2")->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpensAList, guild, "GUI_GuildWindow")->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
