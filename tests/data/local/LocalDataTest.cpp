/*
 * Exercises the stored settings as a whole: typed access, the names they are stored under,
 * separation by account and user, upgrades of old data, and recovery after a kill. Restart stands
 * between writing and reading wherever a value has to come from the store and not from memory.
 * Version and graphics upgrades happen during that restart, so those tests first plant an old
 * state, then restart and look at the result.
 */
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <set>
#include <thread>

#include "data/LocalStore.h"
#include "data/local/Encryption.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "engine/Device.h"

namespace game {
namespace {

struct LocalDataTest : LocalStore {};

TEST_F(LocalDataTest, ReadsAndWritesLikeVariables) {
    EXPECT_EQ(LocalData::SelectedGuildListNationality, -1);
    EXPECT_EQ(LocalData::Language, "ENG");
    EXPECT_TRUE(LocalData::SupportAssetShowDirection);
    EXPECT_EQ(LocalData::Graphic_Quality, EnumGraphicQuality::END);

    LocalData::ServerID = 7;
    LocalData::Language = std::string_view("KOR");
    LocalData::SaveHQSelectItem = ObjID(5, -1, 3);
    LocalData::FrameQuality = eFrameQuality::FastDefined;
    LocalData::ShowDebugPopup = true;
    Restart();
    // Arithmetic and the copy into a string below check that a setting converts to its value type
    // without an explicit call.
    EXPECT_EQ(LocalData::ServerID + 1, 8);
    const std::string language = LocalData::Language;
    EXPECT_EQ(language, "KOR");
    // The third part of the ID, 3, is not kept: the value comes back equal to one built from the
    // first two parts.
    EXPECT_EQ(LocalData::SaveHQSelectItem, ObjID(5, -1));
    EXPECT_EQ(LocalData::FrameQuality, eFrameQuality::FastDefined);
    // This setting was true before the restart, so it lasts only for the session.
    EXPECT_FALSE(LocalData::ShowDebugPopup);
    // A quality of Maximum is not handed back as such but reads as NormalDefined, even without a
    // restart.
    LocalData::FrameQuality = eFrameQuality::Maximum;
    EXPECT_EQ(LocalData::FrameQuality, eFrameQuality::NormalDefined);

    LocalData::Reset();
    EXPECT_EQ(LocalData::Language, "ENG");
    EXPECT_EQ(LocalData::LocalDataVersion, LocalData::DataVersion);
}

TEST_F(LocalDataTest, StoresEachValueUnderANameOfItsOwn) {
    LocalData::AccountID = "abc";
    LocalData::UserID = 1234;
    EXPECT_EQ(LocalData::Language.KeyFullName(), "Language");
    EXPECT_EQ(LocalData::UserID.KeyFullName(), "Live_UserID");
    // The name contains the account but not the user, so all characters of an account share the
    // value. The start time below has both abc and 1234 in its name and is kept for each
    // character.
    EXPECT_EQ(LocalData::ServerID.KeyFullName(), "Live_AccountIDLive_abc_ServerID");
    EXPECT_EQ(LocalData::ServerStartTime.KeyFullName(), "Live_abc_1234_GameServerBootupTime");
    EXPECT_EQ(LocalData::MakeAuthServerKey(EnumAuthServerType::QA, "AuthUrl"), "QA_AuthUrl");

    std::set<std::string> names;
// The list of settings is expanded once more with a LOCAL of this test's own, so a newly added
// setting is covered by itself. The insertion fails for a name that is already in the set, which
// would mean two settings overwriting each other.
#define LOCAL(scope, type, name, ...) EXPECT_TRUE(names.insert(LocalData::name.KeyFullName()).second) << #name;
#include "data/local/LocalData.def"
#undef LOCAL
}

TEST_F(LocalDataTest, GivesEachPlayerHisOwn) {
    // The account and user have to be set before Initialize, as they are part of the names under
    // which the other values are found.
    const auto logIn = [](std::string_view account, std::int64_t user) {
        LocalData::AccountID = account;
        LocalData::UserID = user;
        LocalData::Initialize();
    };
    logIn("abc", 1);
    LocalData::ServerID = 7;
    LocalData::ChatTabIdx = 2;
    LocalData::SetChatRoomName(5, "Friends");
    LocalData::RecordMissionKIND(12);
    LocalData::AddBeginningLog(3, 1);
    LocalData::SetEventWindowOpenTabCategory(4, false);
    LocalData::ForgottenInfoActiveCnt = 2;

    LocalData::UserID = 2;  // takes effect at once, as when the player changes the character
    // Values kept per character fall back to their defaults for user 2, while ServerID and
    // ForgottenInfoActiveCnt keep what user 1 wrote.
    EXPECT_EQ(LocalData::ChatTabIdx, 0);
    EXPECT_EQ(LocalData::GetChatRoomName(5), "");
    EXPECT_FALSE(LocalData::IsContainCutScene(12));
    EXPECT_FALSE(LocalData::IsContainLog(3, 1));
    EXPECT_TRUE(LocalData::GetEventWindowOpenTabCategory(4));
    EXPECT_EQ(LocalData::ServerID, 7);
    EXPECT_EQ(LocalData::ForgottenInfoActiveCnt, 2);

    // User 1 exists under both accounts. The server is unset for xyz, so the user number alone
    // does not select the data.
    logIn("xyz", 1);
    EXPECT_EQ(LocalData::ServerID, 0);
    logIn("abc", 1);
    EXPECT_EQ(LocalData::ChatTabIdx, 2);
    EXPECT_EQ(LocalData::GetChatRoomName(5), "Friends");
    EXPECT_TRUE(LocalData::IsContainCutScene(12));
    EXPECT_TRUE(LocalData::IsContainLog(3, 1));
    EXPECT_FALSE(LocalData::IsContainLog(3, 2));
    EXPECT_FALSE(LocalData::GetEventWindowOpenTabCategory(4));

    LocalData::ResetAccountInfo();
    EXPECT_EQ(LocalData::AccountID, "");
    EXPECT_EQ(LocalData::GetAccountID(EnumAuthServerType::Live), "");
    EXPECT_EQ(LocalData::UserID, 0);
}

// Settings of an old version, or with no version at all, are wiped at the start. If the version
// entry is there but damaged, they are kept, since damage does not prove that they are old.
TEST_F(LocalDataTest, WipesOldSettingsButNoneThatLostTheirVersion) {
    // Entries are stored under encrypted names, so the raw entry can only be reached through the
    // encrypted form of its name.
    const std::string key = Encryption::Encrypt("LocalDataVersion");
    struct Case {
        const char* name;
        std::function<void()> change;
        bool kept;
    };
    const Case cases[] = {
        {"current", [] {}, true},
        {"old", [] { LocalData::LocalDataVersion = 1; }, false},
        {"from before there were versions", [&] { engine::preferences().remove(key); }, false},
        {"unreadable version", [&] { engine::preferences().set(key, "damaged"); }, true},
        {"version lost to the disk",
         [&] {
             // Flipping one bit in the last occurrence of the name damages that entry on disk.
             // This differs from removing it, which leaves a sound file without a version.
             std::string file = File();
             file[file.rfind(key)] ^= 1;
             Write("preferences", file);
         },
         true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The reset also writes the current version, so each case starts from the same state and
        // differs only by its own change.
        LocalData::Reset();
        LocalData::ChatTabIdx = 3;
        c.change();
        // The second start shows that the first one left a current version behind: kept values are
        // not wiped later, and wiped ones do not return.
        for (int start = 0; start < 2; ++start) {
            Restart();
            EXPECT_EQ(LocalData::ChatTabIdx, c.kept ? 3 : 0);
            EXPECT_EQ(LocalData::LocalDataVersion, LocalData::DataVersion);
        }
    }
}

TEST_F(LocalDataTest, MovesOldGraphicsSettings) {
    // Stored versions 0 and 2 lose the chosen quality and go back to END, while 1 and 3 keep LOW.
    // The iPhone check below uses version 1 again, which there does lose it.
    const std::pair<int, EnumGraphicQuality> cases[] = {
        {0, EnumGraphicQuality::END},
        {1, EnumGraphicQuality::LOW},
        {2, EnumGraphicQuality::END},
        {3, EnumGraphicQuality::LOW},
    };
    for (const auto& [version, quality] : cases) {
        SCOPED_TRACE(version);
        LocalData::Graphic_Quality = EnumGraphicQuality::LOW;
        LocalData::LocalGraphicSettingVersion = version;
        Restart();
        EXPECT_EQ(LocalData::Graphic_Quality, quality);
    }
    engine::device().platform = engine::Platform::IPhone;
    LocalData::LocalGraphicSettingVersion = 1;
    Restart();
    EXPECT_EQ(LocalData::Graphic_Quality, EnumGraphicQuality::END) << "an iPhone is rated anew";
    engine::device().platform = engine::Platform::Android;
    // The old power saving switch is turned into a frame quality: after the restart it is off and
    // SlowDefined stands in its place.
    LocalData::PowerSaving = true;
    Restart();
    EXPECT_FALSE(LocalData::PowerSaving);
    EXPECT_EQ(LocalData::FrameQuality, eFrameQuality::SlowDefined);
}

// The counter lies in shared memory because a killed child can't report how far it came. Anonymous
// memory starts as zeros, so the count begins at 0. It is raised only after both writes of a step,
// so whatever it counts must be found in the store.
TEST_F(LocalDataTest, SurvivesAKillAtAnyMoment) {
    // Each child process starts and counts up. Some are killed during the start, some while they rewrite the file.
    auto* const done = static_cast<std::atomic<int>*>(
        ::mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    LocalData::AccountID = "abc";
    LocalData::UserID = 9;
    for (int round = 0; round < 60; ++round) {
        const int start = *done;
        const pid_t child = ::fork();
        if (child == 0) {
            Restart();
            for (int i = start + 1; i < start + 1'000'000; ++i) {
                // The length varies up to 2999 spaces, which makes the file grow quickly and need
                // rewriting. The number stands first, so atoi can read it back and stop at the
                // spaces.
                LocalData::SetChatRoomName(i % 10, std::to_string(i) + std::string(i % 3000, ' '));
                LocalData::AccountNo = i;
                *done = i;
            }
            ::_exit(0);
        }
        // The delays spread over the range without random numbers: once something was counted,
        // round 3 waits 23757 % 20000 = 3757 microseconds. Before that, the longest wait is 59 *
        // 7919 = 467221.
        const int longest = *done ? 20'000 : 500'000;  // a busy machine lets the child start late
        std::this_thread::sleep_for(std::chrono::microseconds(round * 7919 % longest));
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        // The parent still holds the values from before the fork, so it has to read the file anew
        // to see what the child left.
        Restart();
        EXPECT_FALSE(engine::preferences().damaged());
        EXPECT_EQ(LocalData::AccountID, "abc");
        EXPECT_EQ(LocalData::UserID, 9);
        // A kill between storing AccountNo and raising the counter leaves the store one step
        // ahead. A lower number would be a lost write.
        EXPECT_TRUE(LocalData::AccountNo == *done || LocalData::AccountNo == *done + 1) << LocalData::AccountNo.Value();
        // Ten rooms are written in turn, but only the last nine numbers are certain. With 25
        // counted, rooms 7 to 9 and 0 to 5 must hold 17 to 25, while room 6 may hold 16 or already
        // 26. Numbers start at 1, hence the lower bound.
        for (int i = std::max(*done - 8, 1); i <= *done; ++i) {
            EXPECT_EQ(std::atoi(LocalData::GetChatRoomName(i % 10).c_str()), i);
        }
    }
    // Without this the test would also pass if each child was killed before its first write.
    EXPECT_GT(*done, 0);
    ::munmap(done, sizeof *done);
}

}  // namespace
}  // namespace game
