// The patcher may be killed at any moment. To test this, the test program starts itself again and kills that process.
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <random>

#include "PatchFixture.h"

namespace game {
namespace {

// How many patches are killed. A thousand take some minutes.
int Kills() {
    // Five rounds without the variable. A text that isn't a number gives 0, and then no round
    // runs.
    const char* const wanted = std::getenv("PATCH_KILLS");
    return wanted ? std::atoi(wanted) : 5;
}

// The process to be killed. It is disabled so that a usual run skips it; RunAndKill starts it by
// name and passes the folder and the address in the environment.
TEST(PatchToKill, DISABLED_Runs) {
    reset();
    auto& handler = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandler>();
    QPatch::Launcher::Instance().PatchOnceMK2(std::getenv("PATCH_FOLDER"), std::getenv("PATCH_URL"), handler);
    // It doesn't look whether the patch is done, as it expects to be killed. The limit ends it
    // after some 20 seconds or more if nobody does.
    for (int frames = 0; frames < 20'000; ++frames) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::step();
    }
}

struct KilledPatch : PatchFixture {
    // Set while the server answers and read in a loop that only sleeps, so it has to be atomic.
    std::atomic<bool> hasBegun = false;
    static Files ManyFiles() {  // too small for the question before a large download
        Files files;
        // The fixed seed gives the same files in each run, so only the moments of the kills vary.
        std::mt19937 random(1);
        for (int i = 0; i < 200; ++i) {
            // Spreads the files over seven folders: number 10 becomes "qdt/3/10".
            std::string& content = files["qdt/" + std::to_string(i % 7) + "/" + std::to_string(i)];
            for (int size = static_cast<int>(random() % 2'000); size > 0; --size) content += std::to_string(random());
        }
        return files;
    }
    // The order of these members matters: patch is made from files, and the server answers from
    // patch.
    const Files files = ManyFiles();
    const Files patch = WritePatch({{.from = 1, .until = 2, .files = files, .packs = 3}});
    peer::WebServer patchServer{
        {{"/", [this](auto& asked, auto&) {
              hasBegun = true;
              // The keys have no leading slash, so "/a.zip" is looked up as "a.zip".
              const auto found = patch.find(asked.target.substr(1));
              return found == patch.end() ? peer::WebServer::Answer{404} : peer::WebServer::Answer{200, found->second};
          }}}};

    // The delay counts from the first request, so that the kill falls into the patching and not
    // into the start of the program. The process is waited for at the end, so it can't write into
    // the folder any more when the next one starts.
    void RunAndKill(std::chrono::microseconds delay) {
        // Named strings, because the list of settings below only points into them.
        const std::string folderSetting = "PATCH_FOLDER=" + folder, urlSetting = "PATCH_URL=" + patchServer.Url(""),
                          temporary = "TMPDIR=" + testing::TempDir();  // where the test cleans up after the process
        const char* const words[] = {"client_tests", "--gtest_filter=PatchToKill.DISABLED_Runs",
                                     "--gtest_also_run_disabled_tests", nullptr};
        // These are the whole environment of the new process, as it inherits no other variables.
        const char* const settings[] = {folderSetting.c_str(), urlSetting.c_str(), temporary.c_str(), nullptr};
        hasBegun = false;
        pid_t victim = 0;
        ASSERT_EQ(posix_spawn(&victim, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(words),
                              const_cast<char**>(settings)),
                  0);
        while (!hasBegun) std::this_thread::sleep_for(std::chrono::microseconds(100));
        std::this_thread::sleep_for(delay);
        ::kill(victim, SIGKILL);
        ::waitpid(victim, nullptr, 0);
    }
};

TEST_F(KilledPatch, TheNextStartEndsWithTheRightFiles) {
    address = patchServer.Url("");
    std::mt19937 random(std::random_device{}());
    for (int i = 0; i < Kills(); ++i) {
        // Emptied once for each round and not between its kills, so each later start meets what
        // the killed one left.
        std::filesystem::remove_all(folder);
        std::string delays;
        // Rounds 0, 1 and 2 kill one, two and three processes, and then it begins again with one.
        for (int victim = 0; victim <= i % 3; ++victim) {  // in some rounds, the next starts are killed, too
            const std::chrono::microseconds delay(random() % 200'000);
            delays += " " + std::to_string(delay.count());
            RunAndKill(delay);
        }
        // The delays are random in each run, so a failure has to name them.
        SCOPED_TRACE("killed after" + delays);
        ASSERT_EQ(Run(), kSuccess);
        const Files installed = Installed();
        // Compared both ways: nothing may be left over from a killed patch, and no file may be
        // missing or differ.
        for (const auto& [path, content] : installed) EXPECT_TRUE(files.contains(path)) << path;
        for (const auto& [path, content] : files)
            EXPECT_TRUE(installed.contains(path) && installed.at(path) == content) << path;
        if (HasFailure()) break;
    }
}

}  // namespace
}  // namespace game
