/*
 * Runs whole patches against the fixture's local server, with real files in a temporary folder,
 * and compares how each run ends with the outcome expected. A run goes from Start() through many
 * frames until the finish callback fills outcome; the tests then look at the installed files, the
 * progress and the log. The folder outlives a run within a test, so a further Run() shows what the
 * client makes of the state that the one before left behind.
 */
#include <sys/resource.h>

#include <csignal>

#include "PatchFixture.h"

namespace game {
namespace {

struct LauncherTest : PatchFixture {};

TEST_F(LauncherTest, PatchesFromNothingThenFindsItselfUpToDateThenFetchesTheDifference) {
    EXPECT_EQ(Run(), kSuccess);
    EXPECT_EQ(percent, 100);
    EXPECT_TRUE(std::ranges::any_of(
        takeLog(), [](const std::string& line) { return line.find("pack Install Size : ") != line.npos; }));
    EXPECT_EQ(Installed(), data);
    EXPECT_GT(Progress().totalDownloadSize, 0);

    EXPECT_EQ(Run(), kSuccess);
    // Success alone would not tell an idle run from a repeated patch; a total of zero does.
    EXPECT_EQ(Progress().totalDownloadSize, 0);

    // c.txt belongs to the old version as well, so an unchanged write time shows that the next run
    // installed the difference only.
    const auto unchanged = std::filesystem::last_write_time(folder + "c.txt");
    ASSERT_TRUE(server.Faults().Add("newer"));
    EXPECT_EQ(Run(), kSuccess);
    EXPECT_EQ(ReadFile(folder + "newer.txt").Why(), "");
    EXPECT_EQ(std::filesystem::last_write_time(folder + "c.txt"), unchanged);
    EXPECT_TRUE(std::filesystem::is_empty(folder + "pack"));
}

TEST_F(LauncherTest, ASecondStartTakesThePlaceOfTheFirst) {
    // The first run gets this many frames of about a millisecond before the second start, which
    // therefore meets it at different stages: at 0 before its first frame, at 40 much further on
    // or already ended.
    for (const int frames : {0, 1, 10, 40}) {
        SCOPED_TRACE(frames);
        std::filesystem::remove_all(folder);
        Start();
        for (int i = 0; i < frames && !outcome; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            step();
        }
        EXPECT_EQ(Run(), kSuccess);
        EXPECT_EQ(Installed(), data);
        // Equal sums show that nothing counted by the abandoned run has got into the progress of
        // the second.
        EXPECT_EQ(Progress().totalProcessedSize, Progress().totalSize);
    }
}

TEST_F(LauncherTest, FaultsEndInARetryOrAMessageAndTheNextRunHeals) {
    using enum ERRORLEVEL;
    const Outcome noSettings{ERR_LOADSYSTEMINFO, "StartInfo File Load Error!"},
        gaveUp{ERR_TIMEOUT, "Download File Timeout!!"}, badList{ERR_URLFILE, "UI_FILE_PARSING_ERROR"},
        notInstalled{ERR_INSTALLFAILED, "[1/1] Install Pack... Failed!(1_2.zip)"};
    struct Case {
        const char* fault;
        Outcome outcome;
        // Seconds for each frame while the run waits. At 0.5 a timeout passes in a thirtieth of
        // the frames that 1/60 would need.
        double whileWaiting = 1.0 / 60;
    };
    // One fault can end both ways, depending on the number behind the equals sign: corrupt:zip=5
    // is still overcome by retries, corrupt:zip=6 ends the run.
    const Case cases[] = {
        {"refuse", noSettings},
        {"status:systeminfo:500", noSettings},
        {"stall:systeminfo:5", noSettings, 0.5},
        {"status:final.version:500", kSuccess},
        {"status:final.version:500=99", gaveUp, 0.5},
        {"stall:final.version:5", kSuccess},
        {"stall:final.version:5=99", gaveUp, 0.5},
        {"status:info/1.txt:404", badList},
        {"stall:info/1.txt:5=99", {ERR_TIMEOUT, "Check Pack List Timeout!!"}, 0.5},
        {"standstill", badList},
        {"bad-pack", badList},
        {"cut:zip:100", kSuccess},
        {"cut:zip:100=99", gaveUp, 0.5},
        {"stall:zip:100", {ERR_NETWORKEXCEPTION, "[1/1] Download 1_2.zip...Failed!"}, 0.5},
        {"drip:zip:100", {ERR_NETWORKEXCEPTION, "[1/1] Download 1_2.zip...Failed!"}, 0.5},
        {"corrupt:zip=5", kSuccess},
        {"corrupt:zip=6", {ERR_FILEBROKEN, "[1/1] Download 1_2.zip...File is Broken!"}},
        {"wrong-size", {ERR_STOPED_THREAD, "isInstallEnd = true, [Task: Task_InstallPack]"}},
        {"bad-file", notInstalled},
        {"settings", notInstalled},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fault);
        std::filesystem::remove_all(folder);
        ASSERT_TRUE(server.Faults().Add(c.fault));
        EXPECT_EQ(Run(c.whileWaiting), c.outcome);
        EXPECT_FALSE(std::filesystem::exists(folder + "../outside.txt"));
        // The fault has to go before the next run, but the folder stays, so that this run must
        // cope with whatever the failed one left there.
        server.Faults().Clear();
        EXPECT_EQ(Run(), kSuccess);
        EXPECT_EQ(Installed(), data);
    }
}

TEST_F(LauncherTest, AFullDiskEndsTheRunAndHarmsNothing) {
    // A write beyond RLIMIT_FSIZE raises SIGXFSZ, which would end the test program. Once the
    // signal is ignored, the write fails with an error that the patcher can report.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // b.bytes has 300,000 bytes, three times this limit, so it can't be written. The hard limit
    // keeps its old value, as a process without privileges could not raise it again.
    const rlimit limit{100'000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
    // The outcomes are only stored here and compared once the old limit is back, so that reporting
    // a failure is not subject to it.
    const Outcome failed = Run();
    device().freeDiskMB = 0.1;
    const Outcome full = Run();  // the packs are there already, so nothing has to be downloaded
    device().freeDiskMB = 1000;
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_EQ(failed, (Outcome{ERRORLEVEL::ERR_INSTALLFAILED, "[1/1] Install Pack... Failed!(1_2.zip)"}));
    EXPECT_EQ(full, (Outcome{ERRORLEVEL::ERR_IOEXCEPTION, "Disk Full"}));
    // A file that could not be written whole must not be left under its final name.
    EXPECT_FALSE(std::filesystem::exists(folder + "map/main/b.bytes"));
    EXPECT_EQ(Run(), kSuccess);
    EXPECT_EQ(Installed(), data);
}

}  // namespace
}  // namespace game
